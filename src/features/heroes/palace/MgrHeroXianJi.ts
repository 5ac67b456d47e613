// Sacrifice: heroes are given up for what they have cost.
import { yingxiongshendianzi2UI } from '#gen/ui';
import {
  CardCampType,
  campTabs,
  type EntityCard,
  EntityCardMgr,
  FlowTextUtils,
  GlobalID,
  GlobalRef,
  growthOf,
  LT,
  once,
  Places,
  sorted,
  spare,
  TabPage,
} from '#kit';
import { giveUp, showLeft } from './giveUp.ts';

const MOST = 15;
/** Heroes below this star are given up without much thought. */
const GOOD = 4;
/** The global value that tells how many of three stars stay in each camp. */
const KEEP = 492;
/**
 * Only a canBack of exactly 0 bars him here, and nothing may hold him.
 */
const free = (hero: EntityCard) => hero.Tpl?.canBack !== 0 && hero.DisMiss() === 0;
const himself = (hero: EntityCard) => hero;

/**
 * Every change of the choice goes through #choose, which replaces the list and redraws. The
 * buttons then hand that list to showLeft or giveUp, while btnAll works out its own and leaves the
 * choice alone.
 */
export class MgrHeroXianJi extends TabPage<yingxiongshendianzi2UI> {
  static getMe = once(() => new MgrHeroXianJi(yingxiongshendianzi2UI, { father: 's_ShenDian', box: 'boxContent', index: 1 }));
  #chosen: readonly EntityCard[] = [];
  readonly #places = new Places();
  #camp = () => CardCampType.CardCampType_ALL as number;

  /** Who is gone, or needed elsewhere by now, is no longer among the chosen. */
  #follow = () => this.#choose(this.#chosen.flatMap(({ OnlyID }) => EntityCardMgr.getMe().FindByOnlyID(OnlyID) ?? []).filter(free));
  /**
   * All three can replace or remove heroes, so the chosen are looked up again by OnlyID. The list
   * marks them by identity, and an old object would no longer be found in it.
   */
  override onOpen = this.whileOpen({ bagRefresh: this.#follow, formatrefresh: this.#follow, cardrefresh: this.#follow });
  override tap = this.taps({
    btnAuto: () => this.#auto(),
    btnUndo: () => this.#choose([]),
    btnAll: () => this.#allWeak(),
    btnDetail: () => this.#withChosen(showLeft),
    btnDone: () => this.#withChosen(giveUp),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(1, 3),
  });
  override InitLay() {
    // Another camp empties the choice, so nobody stays chosen whom the list does not show.
    this.#camp = campTabs(this.ui.tabBelong, () => this.#choose([]));
  }
  override BeforeTurnOn() {
    this.#places.forget();
    this.ui.tabBelong.selectedIndex = 0;
  }
  /**
   * With -1 left behind, the 0 set before the next opening is a change of the index again.
   */
  override Closed() {
    this.ui.tabBelong.selectedIndex = -1;
  }
  /**
   * The free ones come first and the weakest of them foremost; #auto relies on this when it cuts
   * its list.
   */
  get #heroes() {
    return sorted(
      EntityCardMgr.getMe().GetCampCards(this.#camp()),
      (hero) => hero.DisMiss() !== 0,
      (hero) => hero.Star,
      (hero) => hero.Camp,
      (hero) => hero.CardID,
      (hero) => hero.Cp,
    );
  }
  #withChosen(go: (heroes: readonly EntityCard[]) => void) {
    if (this.#chosen.length) go(this.#chosen);
    else FlowTextUtils.messageLocal('请先选择要献祭的英雄');
  }
  #choose(heroes: readonly EntityCard[]) {
    this.#chosen = heroes;
    this.Redraw();
  }
  /** Who is held by something tells what it is. */
  #toggle(hero: EntityCard) {
    // Asked first, so that a chosen hero can be taken out even when the choice is full.
    if (this.#chosen.includes(hero)) this.#choose(this.#chosen.filter((one) => one !== hero));
    else if (!hero.Tpl?.canBack) FlowTextUtils.messageLocal('该英雄无法献祭');
    else if (hero.DisMiss(true)) return;
    else if (this.#chosen.length >= MOST) FlowTextUtils.message(LT('最多选择') + MOST + LT('个'));
    else this.#choose([...this.#chosen, hero]);
  }
  /**
   * Replaces the choice instead of adding to it. The cut comes last, so up to 15 heroes are taken
   * from the weak end; if there are none, the choice is emptied.
   */
  #auto() {
    const weak = spare(
      this.#heroes.filter((hero) => hero.Star < GOOD && free(hero)),
      himself,
    ).slice(0, MOST);
    if (!weak.length) FlowTextUtils.messageLocal('没有可以自动选择的英雄');
    this.#choose(weak);
  }
  #allWeak() {
    // False sorts first, so heroes without growth stand in front, where the cut below takes them.
    const heroes = sorted(this.#heroes.filter(free), (hero) => growthOf(hero) !== ''); // of equals, the raised ones are kept
    const keep = GlobalID.getVal(KEEP);
    // Heroes of chaos with three stars are left out, while those with fewer are taken from every
    // camp. Only the camp of the open tab is looked at.
    const threes = CardCampType.CardCampType_CAMPARRAY.filter((camp) => camp !== CardCampType.CardCampType_HUNDUN).flatMap((camp) => {
      const own = heroes.filter((hero) => hero.Star === 3 && hero.Camp === camp);
      // With 7 heroes and 5 to keep, the first 2 go. With 3 the difference is -2, and without the
      // 0 as lower limit slice would still take one.
      return own.slice(0, Math.max(0, own.length - keep));
    });
    const weak = spare([...heroes.filter(({ Star }) => Star < 3), ...threes], himself);
    // The limit of 15 does not apply here: all that were found go at once.
    if (weak.length) giveUp(weak, true);
    else FlowTextUtils.messageLocal('没有可以一键献祭的英雄');
  }
  override DrawUI() {
    const { ui } = this;
    const heroes = this.#places.keep(this.#heroes, ({ OnlyID }) => OnlyID);
    ui.listCard.array = heroes.map((of) => ({ of, chosen: this.#chosen.includes(of), choose: () => this.#toggle(of) }));
    ui.imgNil.visible = !heroes.length;
    ui.labCount.text = String(heroes.length);
    // Counts the held ones too, so it can be higher than what #auto is able to take.
    ui.labStarNum.text = String(heroes.filter(({ Star }) => Star < GOOD).length);
    ui.labNum.text = `${this.#chosen.length}/${MOST}`;
    ui.btnDone.gray = ui.btnDetail.gray = !this.#chosen.length;
    ui.btnUndo.visible = this.#chosen.length > 0;
    ui.btnAuto.visible = !ui.btnUndo.visible;
  }
}
