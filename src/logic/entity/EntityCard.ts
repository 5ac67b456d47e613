// A hero: one the player owns, or one that a screen shows.
import type {
  AssistSkill,
  CardFateItem,
  CardJueXue,
  CardLingShi,
  CardXinDe,
  Id,
  stBaseItemInfo,
  stOnlyIdInfo,
  stSingleCardInfo,
} from '#gen/net';
import { LingShiTpl, TblCard, TblMonster, type TblShiYong, TplCardLev, TplCardQua } from '#gen/tables';
import { GlobalRef, type HeroExt } from '#refs';
import { IsMonsterCard } from '../../define/CretKind.ts';
import { ResTypeEm } from '../../define/ResTypeEm.ts';
import { set } from '../../engine/set.ts';
import { type AttrPair, row } from '../../tables/rows.ts';
import { AttrKind } from '../../utils/AttrKind.ts';
import { AttrUtils } from '../../utils/AttrUtils.ts';
import { sorted } from '../../utils/by.ts';
import { EntityItem } from './EntityItem.ts';
import { EntitySkill } from './EntitySkill.ts';
import { DisMiss } from './hero/DisMiss.ts';
import type { DisplayHero } from './hero/display.ts';
import { SkyBook } from './hero/SkyBook.ts';

declare module '#refs' {
  /** What a mode of play notes on its heroes; each mode adds its own fields. */
  interface HeroExt {
    hpnow?: number;
    hpMax?: number;
    /** The same, as some modes name them. */
    nowHP?: number;
    maxHP?: number;
    hprate?: number;
  }
}
/** A hero as the server tells him, or as much of him as is known. Those with `tryUse` are lent, and made after a row. */
export interface CardData extends Partial<stSingleCardInfo> {
  tryUse?: boolean;
  tryUseLB?: TblShiYong;
  endtick?: number;
}
/** A worn ornament, with the item that shows it. */
export interface Ornament extends CardLingShi {
  data: EntityItem;
}

/** Monsters are shown as heroes, too: their id tells them apart. */
export class EntityCard {
  /** What he was last made from; a copy of him is made from the same. */
  Data!: CardData;
  /** 0 for a hero who is only shown. */
  OnlyID!: number;
  CardID!: number;
  Lev!: number;
  /** Grade within the star. */
  GLev!: number;
  /** Star tasks that are done, a bit each. */
  Task!: number;
  /** The chosen beast, 0 for none, with its grade and level. */
  selgm!: number;
  gmgradelev!: number;
  gmlv!: number;

  FlySkill!: EntitySkill;
  JueXue!: CardJueXue[];
  XinDe!: CardXinDe[];
  Assists!: AssistSkill[];
  /** How much likelier he comes to assist, in hundredths of a percent. */
  assistodds!: number;
  Fates!: CardFateItem[];
  rune!: SkyBook[];
  lsitms!: Ornament[];
  /** What he has eaten, by kind. */
  Pellet!: stBaseItemInfo[];
  /** Unique ids of his deputies, with their places. */
  sisCards!: stOnlyIdInfo[];

  /** Lent until `endtick`, and made after a row. */
  isTryUse!: boolean;
  TryUseLb: TblShiYong | undefined;
  endtick!: number;

  locked = false;
  disposed = false;
  /** Sits in the crystal, and has his level from there. */
  isSJ = false;
  /** Came just now, and was not looked at yet. */
  isNew = false;
  /** He stands for one of the player's heroes, with a health or a level of his own. */
  isCopy = false;
  /** Whose he is, when another player lends him. */
  playerOnlyID: Id = 0;
  /** Gear of a hero who is not the player's. */
  disInfo: DisplayHero | undefined;
  ext: HeroExt = {};

  constructor(data: CardData = {}) {
    this.UpdateHeroInfo(data);
  }
  UpdateHeroInfo(data: CardData) {
    this.Data = data;
    this.OnlyID = data.cardonlyid ?? 0;
    this.CardID = data.cardid ?? 0;
    this.Lev = data.lev || data.cardlev || this.#monster?.level || 0;
    this.GLev = data.insqua || data.cardqualev || 0;
    this.Task = data.task ?? 0;
    this.selgm = data.selgm ?? 0;
    this.gmgradelev = data.gmgradelev ?? 0;
    this.gmlv = data.gmlv ?? 0;
    this.FlySkill = new EntitySkill(data.immortskillid, data.immortskilllev);
    this.JueXue = data.juexue ?? [];
    this.XinDe = data.xindeinfos?.map((insight) => ({ ...insight, level: insight.level || 1 })) ?? []; // they have one level, told or not
    this.Assists = data.assistfightinfo?.skills?.filter(({ skillid }) => skillid) ?? []; // one that was taken off may still be told
    this.assistodds = data.assistfightinfo?.alternateodds ?? 0;
    this.Fates = data.fates ?? [];
    this.rune = data.amulets?.map((rune) => new SkyBook(rune)) ?? [];
    this.lsitms = data.lsitms?.map((o) => ({ ...o, pos: row(LingShiTpl, o.baseid)?.pos ?? o.pos, data: new EntityItem(o.baseid) })) ?? [];
    this.Pellet = data.danyao ?? [];
    this.sisCards = data.siscards ?? [];
    this.isTryUse = data.tryUse ?? false;
    this.TryUseLb = data.tryUseLB;
    this.endtick = data.endtick ?? 0;
  }
  dispose() {
    this.disposed = true;
  }
  /** Why he may not be used up, 0 for no reason. */
  DisMiss(tip = false, ignore = 0, go?: () => void) {
    return DisMiss(this, tip, ignore, go);
  }

  /** His row among the heroes; monsters have none. */
  get Tpl() {
    return this.CardID && !IsMonsterCard(this.CardID) ? row(TblCard, this.CardID) : undefined;
  }
  /** His row, be he hero or monster. */
  get LB() {
    return this.Tpl ?? this.#monster;
  }
  get #monster() {
    return IsMonsterCard(this.CardID) ? row(TblMonster, this.CardID) : undefined;
  }
  /** The same for all stars of a hero. */
  get Sign() {
    return this.Tpl?.sign ?? this.CardID;
  }
  get Name() {
    return this.LB?.name ?? '';
  }
  /** With his title, if he has one. */
  get fullName() {
    return [this.Tpl?.title, this.Name].filter(Boolean).join('·');
  }
  get Star() {
    return this.LB?.star ?? 0;
  }
  get Quality() {
    return this.LB?.quality ?? 0;
  }
  get Camp() {
    return this.LB?.camp ?? 0;
  }
  get job() {
    return this.LB?.job ?? 0;
  }
  /** All that makes him strong, with the percentages that are in it already. */
  get AttrFull(): readonly AttrPair[] {
    return this.#attrs(true);
  }
  get Attrs(): readonly AttrPair[] {
    return this.#attrs(false);
  }
  #attrs(percentages: boolean) {
    if (IsMonsterCard(this.CardID)) return this.#monster?.attrs ?? [];
    if (this.countsAsOwn) return AttrUtils.getFinalAttr('hero', this.OnlyID, percentages);
    const { CardID: cardid, Lev: cardlev, GLev: cardqualev, Task: startask, gmgradelev: gmgradelv, disInfo } = this;
    const { siscards: _, ...told } = this.Data; // ids of his deputies, whom only his owner knows
    return AttrUtils.getFinalAttr('shownHero', { ...told, cardid, cardlev, cardqualev, startask, gmgradelv, ...disInfo }, percentages);
  }
  /** All that the player has counts for him: he is his, or lent to him. */
  get countsAsOwn(): boolean {
    const own = GlobalRef.EntityCardMgr?.getCard(this.OnlyID);
    return own !== undefined && (own === this || this.isCopy);
  }
  /** Fight score, reckoned each time: `sorted` puts many heroes in order by it. */
  get Cp() {
    return AttrKind.GetFightScoreByAttrArray(this.AttrFull);
  }
  get CP2() {
    return this.Cp;
  }
  /** Gold that his levels and grades have cost: the player gets it back when the hero gives them up. */
  get StarCost() {
    const { Lev, GLev } = this;
    const spent = [Lev && row(TplCardLev, Lev)?.totalCost, GLev && row(TplCardQua, GLev)?.totalCostWealth];
    return spent.flatMap((cost) => cost || []).reduce((sum, { type, value }) => sum + (type === ResTypeEm.RTE_JINBI ? value : 0), 0);
  }
  /** Puts the better ones first where power does not count. */
  get strength() {
    return this.Star * 10 + this.Quality;
  }
  get ModelUI() {
    return this.#skin?.modelUI || this.LB?.uiModel || '';
  }
  get ModelScene() {
    return this.#skin?.modelScene || this.LB?.sceneModel || '';
  }
  get #skin() {
    return this.OnlyID && this.Tpl ? GlobalRef.s_CardDisTip?.GetFashionLB(this.Tpl) : undefined;
  }
  /** What he fights with; some skills are not in force before he reaches a grade. Monsters have none. */
  get skills() {
    return (this.Tpl?.skills ?? []).map(([id = 0, level = 1, grade = 0]) => this.#skill(id, level, grade));
  }
  /** Those that screens show of him. */
  get showSkills() {
    const grades = new Map(this.Tpl?.skills.map(([id, , grade]) => [id, grade]));
    return (this.LB?.showSkills ?? []).flatMap(({ id, cnt }) => {
      const { baseInfo, act } = this.#skill(id, cnt, grades.get(id) ?? 0);
      return baseInfo ? { baseInfo, act } : [];
    });
  }
  /** As tips tell them: one of each, by their ids, whatever his grade. */
  get skillsInShort() {
    return sorted(this.showSkills, ({ baseInfo }) => baseInfo.id)
      .filter(({ baseInfo }, n, all) => baseInfo.id !== all[n - 1]?.baseInfo.id)
      .map((skill) => ({ ...skill, act: true }));
  }
  #skill(id: number, level: number, grade: number) {
    return set(new EntitySkill(id, level), { act: grade <= this.GLev });
  }
}
