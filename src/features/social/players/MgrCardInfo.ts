// All about a hero who is not the player's: of another player, or of a robot, of whom no more is known than his row.
import type { Id } from '#gen/net';
import { BeastBaseTpl, type TblCard, type TblMonster, TblSkill, TplFateGrid } from '#gen/tables';
import { PK5UI } from '#gen/ui';
import {
  AttrKind,
  type AttrPair,
  AttrUtils,
  by,
  CardCampType,
  type CardData,
  CommonColor,
  CretKind,
  EntityCard,
  EntityItem,
  fitSnugly,
  GetNumArr,
  GetNumArrParm2,
  GlobalRef,
  ItemCopy,
  MgrCmn,
  once,
  QualityDefine,
  row,
  rows,
  type ShownCard,
  set,
  showHead,
  showPicture,
  sorted,
  ToGrade,
  ToLev,
} from '#kit';

/** The kind of place that fate stones have among all that open by level or star. */
const FATE = 0;
/** Where equipment lies. */
const SLOTS = [0, 1, 3, 2];
/** Behind it are both runes. */
const RUNES = [0, 1];
/**
 * Slots in the map of worn pieces, beside the four of SLOTS.
 */
const [TREASURE, ARTIFACT] = [4, 5];
const FOUR = [0, 1, 2, 3];
const STONES = 7;
/**
 * The attribute types in the short list, in which they stand by rising type.
 */
const BASE: readonly number[] = [1, 2, 3, 4];
/** A row's "id_level_slot|…". */
const triples = (text: string) => GetNumArrParm2(text).filter(([id]) => id);

/** What a row says of a hero, in the form in which the server tells of one. */
function dataOf(tpl: TblCard | TblMonster): CardData {
  const data: CardData = { cardid: tpl.id };
  // Rows without this column give the id alone. Of the others, "1001_3_2" in superSkill becomes
  // skill 1001 at level 3 in slot 2; a missing level counts as 1, a missing slot as 0. In rune the
  // second number is the slot, as runes have no level there.
  if (!('superSkill' in tpl)) return data;
  return {
    ...data,
    juexue: triples(tpl.superSkill).map(([skillid = 0, lev = 1, pos = 0]) => ({ skillid, lev, pos })),
    fates: triples(tpl.fate).map(([baseId = 0, level = 1, cellIndex = 0]) => ({ baseId, level, cellIndex, expVal: 0, onlyId: 0 })),
    amulets: triples(tpl.rune).flatMap(([baseid = 0, pos = 0]) => GlobalRef.s_BookMgr.RndData(baseid, pos)),
  };
}
/**
 * An id of 0 means no skill, and a level that the row lacks gives undefined as well; callers must
 * expect that.
 */
const skillAt = (id = 0, level = 1) => (id ? row(TblSkill, id)?.[level] : undefined);
/** Skills that a hero has learned are worth more than their attributes; talents count among those already. */
function bonusOf({ XinDe, FlySkill }: EntityCard) {
  // A skill learned twice counts once, at its highest level: 50 at level 2 and again at level 4
  // adds only the bonus of level 4.
  const best = new Map<number, number>();
  const learned = [...XinDe.map(({ skillid, level }) => [skillid, level] as const), [FlySkill.dwBaseId, FlySkill.dwLevel] as const];
  for (const [id, level] of learned) best.set(id, Math.max(best.get(id) ?? 0, level));
  return [...best].reduce((sum, [id, level]) => sum + (skillAt(id, level)?.bonusCP ?? 0), 0);
}

export class MgrCardInfo extends MgrCmn<PK5UI> {
  static getMe = once(() => new MgrCardInfo(PK5UI));
  override cfg = { free: true };
  m_Obj: ShownCard | undefined;
  /**
   * An empty hero until the first draw, so that the getters below can be asked before that.
   */
  #hero = new EntityCard();
  #worn: ReadonlyMap<number, EntityItem> = new Map();
  #attrs: readonly AttrPair[] = [];
  /** All attributes are listed, and not only the first four. */
  #full = false;

  override tap = this.taps({
    btnAttr: () => {
      this.#full = !this.#full;
      this.#drawAttrs();
    },
  });

  /**
   * A new hero starts with the short list of attributes, whatever was chosen for the last one.
   */
  OpenCardLay(shown: ShownCard) {
    this.m_Obj = shown;
    this.#full = false;
    this.TurnOn();
  }
  /** The piece that he wears in a slot; suits are counted by it. */
  FindEquip(slot: number) {
    return this.#worn.get(slot);
  }
  /** Whoever is shown, if he wears that fate stone. */
  FateInCard(stone: Id) {
    return this.#hero.Fates.some(({ onlyId }) => onlyId === stone) ? this.m_Obj : undefined;
  }
  /**
   * The hero stays here after closing, so isOpen has to be asked, or the skill of somebody no
   * longer shown would be told.
   */
  get shenqi() {
    return this.isOpen ? { skillid: this.#hero.FlySkill.dwBaseId } : undefined;
  }

  override DrawUI() {
    const { m_Obj: shown, ui } = this;
    if (!shown) return;
    const { display, onlyId } = shown;
    // A real player's hero has data or at least an owner's id; otherwise the row is all there is,
    // and pieces, attributes and power come from it.
    const live = Boolean(display || onlyId);
    const tpl = shown.tpl ?? CretKind.GetCardOrMonLoaderBase(display?.cardid ?? 0);
    // The data is spread into a new object, so the ids replaced here do not change the display
    // that was handed in.
    const hero = (this.#hero = new EntityCard(display ? { ...display, cardonlyid: 0, siscards: [] } : tpl && dataOf(tpl)));
    // Keyed by the slot in equipInfo. Pieces without it are left out, and of two in one slot the
    // later one stays.
    this.#worn = new Map(this.#pieces(live, tpl).flatMap((item) => (item.equipInfo ? [[item.equipInfo.index, item]] : [])));
    // For a player's hero the attributes are computed from his data, with the owner's if given;
    // for a row they are just what it lists.
    this.#attrs = live
      ? AttrUtils.getFinalAttr('shownHero', { ...display, cardid: hero.CardID, cardlev: hero.Lev }, true, {
          ...(shown.owner && { displayInfo: shown.owner }),
        })
      : AttrKind.AddAttrsByArray([], tpl?.attrs ?? []);
    // The power of a player's hero is the score of his attributes plus the skill bonus. A row
    // tells its own, or gives false, which hides the label.
    const power = live ? AttrKind.GetFightScoreByAttrArray(this.#attrs) + bonusOf(hero) : tpl && 'cp' in tpl && tpl.cp;
    ui.labPower.visible = ui.labCP.visible = Boolean(power); // rows of heroes have none
    ui.labCP.text = String(power || 0);
    this.#drawHead(hero);
    this.#drawSkills(hero);
    this.#drawWorn(hero);
    this.#drawAttrs();
    ui.pContain.scrollBar.value = 0;
  }
  /**
   * Items that are entities already are used as they are, others are turned into one. A row only
   * lists ids parted by "|", each of which becomes a fresh item.
   */
  #pieces(live: boolean, tpl: TblCard | TblMonster | undefined) {
    const equips = this.m_Obj?.display?.equips ?? [];
    if (live) return equips.map((item) => (item instanceof EntityItem ? item : ItemCopy.Copy(item)));
    return tpl && 'equip' in tpl ? GetNumArr(tpl.equip, '|').map((id) => new EntityItem(id)) : [];
  }
  #drawHead(hero: EntityCard) {
    const { ui } = this;
    const color = QualityDefine.GetColorBigIn(hero.Quality);
    showHead(ui.imgHead, hero.LB?.icon, { camp: hero.Camp });
    showPicture(ui.imgQua, QualityDefine.GetTouXiangKuangIconByQua(hero.Quality));
    showPicture(ui.imgType, CardCampType.getCampIconName(hero.Camp));
    set(ui.labName, { text: hero.Name, color });
    // Needs the name's text to be set already, as it stands right behind it: a name at x 100 and
    // 60 wide puts the grade at 160.
    set(ui.labGrade, { text: hero.GLev ? `·${ToGrade(hero.GLev)}` : '', color, x: ui.labName.x + ui.labName.textWidth });
    set(ui.labLev, { text: hero.Lev ? ToLev(hero.Lev) : '', color: this.m_Obj?.display?.iscrystalslothero ? CommonColor.CC_P_Lju : '' });
    // Only some rows have a job's name; the others show their pos.
    ui.labType.text = hero.LB && 'jobName' in hero.LB ? hero.LB.jobName : (hero.LB?.pos ?? '');
    ui.listStar.Star = hero.Star;
  }
  #drawAttrs() {
    // Types of the panel that the hero has nothing of, so that the full list shows them with 0
    // instead of leaving them out.
    const lacking = AttrKind.s_AttrOnPanel
      .filter((type) => !this.#attrs.some((attr) => attr.type === type))
      .map((type) => ({ type, value: 0 }));
    // The label names what the next tap will show, not what is seen now.
    this.ui.btnAttr.label = this.#full ? '基础属性' : '全部属性';
    // The filter makes a new array, so sorting in place leaves #attrs as it was.
    this.ui.listAttr.array = this.#full
      ? AttrKind.GetRoundAttrNotSort([...this.#attrs, ...lacking])
      : this.#attrs.filter(({ type }) => BASE.includes(type)).sort(by(({ type }) => type));
    // The two lists differ in length, so the window is fitted after each switch and not only on
    // opening.
    fitSnugly(this);
  }
  #drawSkills(hero: EntityCard) {
    const { ui } = this;
    const { baseInfo } = hero.FlySkill;
    // Keeps the slots: skills at 0 and 2 fill the first and third of four entries, and the others
    // have no baseInfo.
    const inSlots = (skills: readonly { pos: number; id: number; level: number }[]) =>
      FOUR.map((slot) => {
        const skill = skills.find(({ pos }) => pos === slot);
        return { baseInfo: skill && skillAt(skill.id, skill.level) };
      });
    ui.listSkill.array = hero.skillsInShort;
    ui.boxSupers.visible = hero.JueXue.length > 0;
    ui.boxXinde.visible = hero.XinDe.length > 0;
    ui.listSuperSkill.array = inSlots(hero.JueXue.map(({ skillid: id, lev: level, pos }) => ({ id, level, pos })));
    // These carry no slot of their own; their order in the list stands for it, so a fifth would
    // not be shown.
    ui.listXindeSkill.array = inSlots(hero.XinDe.map(({ skillid: id, level }, pos) => ({ id, level, pos })));
    ui.boxImmortal.visible = Boolean(baseInfo);
    ui.imgXs.skin = baseInfo?.resID ?? '';
    // Becomes undefined without such a skill, which also takes away the tap of the hero before.
    ui.imgXs.tap = baseInfo && (() => GlobalRef.SkillTips.open({ baseInfo, act: true }));
    ui.XsLev.text = baseInfo ? `${baseInfo.name} ${ToLev(baseInfo.level)}` : '';
    const beast = rows(BeastBaseTpl, { id: hero.selgm, order: hero.gmgradelev })[0];
    ui.BoxBeast.visible = Boolean(hero.selgm && beast);
    // Each text holds a skill's id, its level and the grade from which it is active, 0 if left
    // out. With grade 3 asked for and the beast at 2, the skill is listed but not active. Skills
    // without a row are skipped.
    ui.Beastlist.array = (beast?.showskill ?? []).flatMap((text) => {
      const [id, level, grade = 0] = GetNumArr(text);
      const tpl = skillAt(id, level);
      return tpl ? { baseInfo: tpl, act: hero.gmgradelev >= grade } : [];
    });
  }
  #drawWorn(hero: EntityCard) {
    const { ui } = this;
    const cardid = hero.CardID;
    // A missing rune stays as undefined, so that the second does not move into the first place.
    const runes = RUNES.map((place) => hero.rune.find(({ pos }) => pos === place));
    const opens = new Map(rows(TplFateGrid, { type: FATE }).map(({ gid, id }) => [gid, id]));
    const jewels = [TREASURE, ARTIFACT].map((slot) => this.#worn.get(slot));
    // Ordered by the id of the grid's row, not by the cell: if cell 5 has id 2 and cell 3 has id
    // 4, the stone in 5 comes first. A cell without a row counts by its own number.
    const stones = sorted(hero.Fates, ({ cellIndex }) => opens.get(cellIndex) ?? cellIndex);
    // Six entries: slots 0, 1, 3, 2 and then both runes. Empty ones are kept, so each piece has
    // its fixed position.
    ui.listEquip.array = [...SLOTS.map((slot) => this.#worn.get(slot)), ...runes].map((item) => ({ item, cardid }));
    ui.listJewel.array = jewels.map((item) => ({ item, cardid }));
    for (const [slot, box] of [ui.LINGSHI0, ui.LINGSHI1, ui.LINGSHI2, ui.LINGSHI3].entries())
      box.dataSource = { stone: hero.lsitms.find(({ pos }) => pos === slot) };
    // Filled from the front up to seven, without gaps between the stones.
    ui.listFate.array = Array.from({ length: STONES }, (_, n) => ({ stone: stones[n] }));
    // what he has nothing of is no row of empty places
    ui.boxJewels.visible = jewels.some(Boolean);
    ui.boxStones.visible = hero.lsitms.length > 0;
    ui.boxFate.visible = stones.length > 0;
  }
}
