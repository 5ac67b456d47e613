// The window in which the player chooses whom he gives.
import { yingxiongbeibaoUI } from '#gen/ui';
import { GlobalRef } from '#refs';
import { CardCampType } from '../../define/CardCampType.ts';
import { once } from '../../frame/once.ts';
import { EntityCard } from '../../logic/entity/EntityCard.ts';
import { EntityCardMgr } from '../../logic/entity/EntityCardMgr.ts';
import { campsIn } from '../../logic/entity/hero/needs.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { sorted } from '../../utils/by.ts';
import { TipsCmn } from '../dialogs/TipsCmn.ts';
import { tellHeld } from '../windows/helpers.ts';
import { CardUtils } from './CardUtils.ts';
import { campTabs } from './camps.ts';
import './HeroChoice.ts';
import { MAIN } from '../lineups/LineUps.ts';
import type { Payer } from './HeroPrice.ts';
import { Places } from './Places.ts';

interface Choice {
  list(): readonly Payer[];
  chosen: readonly Payer[];
  /** How many are wanted. */
  count: number;
  /** The line above the heroes tells what they are chosen for; it may tell of those who are chosen. */
  desc: string | ((chosen: readonly Payer[]) => string);
  done(chosen: readonly Payer[]): void;
  /** The tie of a hero that does not matter here, as `DisMiss` numbers them. */
  ignore?(hero: EntityCard): number;
  /** Why he cannot be taken, where nothing holds him. */
  refuse?(hero: EntityCard): string | false;
  /** It matters who it is: nobody is chosen for the player. */
  personal?: boolean;
}
type How = Pick<Choice, 'ignore' | 'refuse'> & { best?: boolean | 'of all'; before?: Payer['key'] };
/** Has `DisMiss` warn of star tasks, which are lost with the hero. */
const WARN = 7;
/** Among more than are in sight at once the player looks for one by his camp. */
const MANY = 16;

/** Has `DisMiss` pass over it when somebody fights, has deputies or lies in the crystal. */
export function passedOver({ OnlyID }: EntityCard) {
  const { s_FormationMgr, s_FJGrid, s_Crystal } = GlobalRef;
  if (s_FormationMgr?.IsInFormation(OnlyID) || s_FJGrid?.canHasSisCard(OnlyID)) return 101;
  return s_Crystal?.isAdded(OnlyID) ? 5 : 0;
}
export class HeroPicker extends TipsCmn<yingxiongbeibaoUI, Choice> {
  static getMe = once(() => new HeroPicker(yingxiongbeibaoUI));
  #chosen = new Set<Payer['key']>();
  readonly #places = new Places();

  #camp = (): number => CardCampType.CardCampType_ALL;

  override InitLay() {
    const { tabCamp, listCard } = this.ui;
    this.#camp = campTabs(tabCamp, () => this.Redraw());
    tellHeld(listCard, ({ of }) =>
      of instanceof EntityCard ? GlobalRef.s_CardTujianMgr?.OpenTJ(of.CardID) : GlobalRef.SItemTips?.showID(of.dwBaseId),
    );
  }
  override Opened() {
    this.ui.tabCamp.selectedIndex = 0;
  }
  override onOpen = this.whileOpen({
    '3.46': () => this.Redraw(),
    bagRefresh: () => this.Redraw(),
    cardrefresh: () => this.Redraw(),
    formatrefresh: () => this.Redraw(),
  });
  override tap = this.taps({
    btnAuto: () => {
      if (!this.#room) return FlowTextUtils.messageLocal('选择数量已达上限');
      for (const payer of this.#listed) if (this.#room && !this.#held(payer)) this.#chosen.add(payer.key);
      return this.Redraw();
    },
    btnSure: () => {
      const { done, chosen: before } = this.m_Data ?? {};
      const chosen = this.#picked;
      if (!chosen.length && !before?.length) return FlowTextUtils.messageLocal('请先选择英雄#100029');
      this.TurnOff();
      return done?.(chosen);
    },
  });
  #held = ({ of }: Payer) =>
    of instanceof EntityCard && (of.DisMiss(false, this.m_Data?.ignore?.(of)) !== 0 || Boolean(this.m_Data?.refuse?.(of)));
  /** Has the player choose one of his heroes, or nobody. The weakest come first, unless he is chosen to serve: then those who fight
   *  do, and the `best` of them and of the others; or the best 'of all'. */
  pick(
    fits: (hero: EntityCard) => unknown,
    done: (hero: EntityCard | undefined) => void,
    desc: string | ((hero: EntityCard | undefined) => string),
    how: How = {},
  ) {
    this.#pickOne(() => EntityCardMgr.getMe().Cards.filter(fits), done, desc, how);
  }
  /** Has him choose among heroes whom he need not have, by the numbers of their cards; `before` is the one whom he chose last. */
  pickKind(
    cards: () => readonly number[],
    done: (hero: EntityCard | undefined) => void,
    desc: string | ((hero: EntityCard | undefined) => string),
    before = 0,
  ) {
    const heroes = () => cards().map((cardid) => new EntityCard({ cardid, cardonlyid: -cardid })); // nobody else has such an id
    this.#pickOne(heroes, done, desc, { best: true, before: -before });
  }
  #pickOne(
    heroes: () => readonly EntityCard[],
    done: (hero: EntityCard | undefined) => void,
    desc: string | ((hero: EntityCard | undefined) => string),
    { best = false, before, ...how }: How,
  ) {
    const held = (of: EntityCard) => of.DisMiss(false, how.ignore?.(of)) !== 0 || Boolean(how.refuse?.(of));
    const first = (value: number) => (best ? -value : value);
    const list = () =>
      sorted(
        heroes(),
        held,
        (of) => best === true && !CardUtils.getMe().IsInFormation(of.OnlyID, MAIN),
        (of) => first(of.Star),
        (of) => (best ? -of.Lev : 0),
        (of) => of.Camp,
        (of) => of.CardID,
      ).map((of) => ({ key: of.OnlyID, of }));
    const only = ([one]: readonly Payer[]) => one?.of as EntityCard | undefined;
    const line = typeof desc === 'function' ? (chosen: readonly Payer[]) => desc(only(chosen)) : desc;
    this.open({
      list,
      chosen: list().filter(({ key }) => key === before),
      count: 1,
      personal: true,
      desc: line,
      ...how,
      done: (chosen) => done(only(chosen)),
    });
  }
  override BeforeTurnOn() {
    this.#places.forget();
    this.#chosen = new Set(this.m_Data?.chosen.map(({ key }) => key));
  }
  /** Whoever is gone by now, or held by something, is no longer chosen. */
  get #picked() {
    return this.m_Data?.list().filter((payer) => this.#chosen.has(payer.key) && !this.#held(payer)) ?? [];
  }
  /** Those of the camp whose tab is chosen; an item that stands for heroes of several camps is there for each. */
  get #listed() {
    const camp = this.ui.tabCamp.visible ? this.#camp() : CardCampType.CardCampType_ALL;
    const payers = this.#places.keep(this.m_Data?.list() ?? [], ({ key }) => key);
    if (camp === CardCampType.CardCampType_ALL) return payers;
    return payers.filter(({ of }) => campsIn(of instanceof EntityCard ? of.Camp : (of.baseInfo?.cardCamp ?? camp)).includes(camp));
  }
  get #room() {
    return this.#chosen.size < (this.m_Data?.count ?? 0);
  }
  /** Who is held by something stays; the player is told by what, and may set him free. */
  toggle({ key, of }: Payer) {
    const add = () => {
      if (!this.#room) this.#chosen.clear(); // of one alone, the next takes the place
      this.#chosen.add(key);
      this.Redraw();
    };
    const refused = of instanceof EntityCard && this.m_Data?.refuse?.(of);
    if (refused) FlowTextUtils.message(refused);
    else if (this.#chosen.delete(key)) this.Redraw();
    else if (!this.#room && this.m_Data?.count !== 1) FlowTextUtils.messageLocal('选择数量已达上限');
    else if (!(of instanceof EntityCard && of.DisMiss(true, this.m_Data?.ignore?.(of) ?? WARN, add))) add();
  }
  override Draw({ list, count, desc, personal, chosen: before }: Choice) {
    const { ui } = this;
    const chosen = this.#picked;
    this.#chosen = new Set(chosen.map(({ key }) => key));
    ui.labDesc.text = typeof desc === 'function' ? desc(chosen) : desc;
    ui.tabCamp.visible = list().length > MANY;
    ui.listCard.array = this.#listed.map((payer) => ({
      of: payer.of,
      chosen: this.#chosen.has(payer.key),
      held: this.#held(payer),
      choose: () => this.toggle(payer),
    }));
    ui.labNote.visible = ui.listCard.array.length > 0;
    ui.imgNull.visible = !ui.labNote.visible;
    ui.btnAuto.visible = !personal;
    ui.labCnt.text = `${this.#chosen.size}/${count}`;
    ui.btnSure.gray = !chosen.length && !before.length;
  }
}
