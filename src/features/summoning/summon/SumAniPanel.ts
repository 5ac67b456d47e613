// The reveal of drawn heroes: a film, then the cards turn over one by one, and the best heroes take the whole screen.
import type { stNoticeCode } from '#gen/net';
import { TblItem, TblSummon } from '#gen/tables';
import { type CellKids, zhaohuan4UI } from '#gen/ui';
import {
  appear,
  cell,
  clock,
  Draws,
  drawCost,
  EntityCard,
  ESoundNames,
  GlobalRef,
  LT,
  MgrCmn,
  type Node,
  once,
  PlatformInterface,
  playerFlag,
  ResUtils,
  row,
  set,
  showHero,
} from '#kit';
import { LayHeroSummon } from './LayHeroSummon.ts';
import { MgrcardTips } from './MgrcardTips.ts';

declare module '#gen/ui' {
  interface CellRecords {
    SummonAniBox: Card;
    SummonOneBox: Card;
  }
}
/** Lies on its face until it is turned over. */
interface Card {
  readonly hero: EntityCard;
  open: boolean;
  /** Whether a tap tells of the hero: not before all lie open. */
  told: boolean;
}
/** What a draw brought, as far as it is shown here. */
export type Drawn = Pick<stNoticeCode, 'nParam1' | 'nParam2' | 'errItems'>;

const FILM = '10001.mp4';
/** The cards are dealt before the first one turns. */
const DEALT = 700;
const HALF_TURN = 100;
/** From this star on a hero is announced. */
const GREAT = 5;
const TEN = 10;
const { ZM_SINGLE, ZM_TEN, ZM_NOR, ZM_SP, ZM_VIDEO } = ESoundNames;
const sound = (name: string) => GlobalRef.s_Sound.PlayEffVoice(name);

/** Who has watched one draw to its end may skip the others. */
const watched = () => playerFlag('summonWatched');
/** Whether the player wants to skip them all. */
export const skipsAll = () => playerFlag('SKSUMM');
export const canSkip = () => watched().val > 0;

export class SumAniPanel extends MgrCmn<zhaohuan4UI> {
  static getMe = once(() => new SumAniPanel(zhaohuan4UI));
  override cfg = { free: true, noTween: true, strict4Close: true };
  #drawn: Drawn = { nParam1: 0, nParam2: 0, errItems: [] };
  #cards: readonly Card[] = [];
  /** Whether the player can do the same again from here. */
  #repeats = false;

  override tap = this.taps({
    btnClose: () => this.TurnOff(),
    btnSure: () => {
      const { nParam1: pool, nParam2: times } = this.#drawn;
      this.TurnOff();
      Draws.getMe().again(pool, times >= TEN);
    },
  });
  /** With `at once` there is neither film nor turning. */
  open(drawn: Drawn, { repeats = true, atOnce = false } = {}) {
    const show = () => {
      this.#drawn = drawn;
      this.#repeats = repeats;
      this.#cards = drawn.errItems
        .slice(0, TEN)
        .flatMap((item) => row(TblItem, Number(item))?.cardID || [])
        .slice(0, drawn.errItems.length < TEN ? 1 : TEN)
        .map((cardid) => ({ hero: new EntityCard({ cardid, lev: 1 }), open: atOnce, told: atOnce }));
      this.TurnOff();
      if (this.TurnOn() && !atOnce) this.#deal();
    };
    if (atOnce) return show();
    GlobalRef.s_SummonMgr.DoEffSummon(() => {
      sound(ZM_VIDEO);
      PlatformInterface.getMe().playVideo(FILM, show, true, canSkip());
    });
  }
  override InitLay() {
    this.view?.on('tap', () => canSkip() && this.#cards.some(({ told }) => !told) && this.#end());
  }
  override DrawUI() {
    const { ui } = this;
    const { nParam1: type, nParam2: times } = this.#drawn;
    const pool = row(TblSummon, { type });
    const cost = type && pool ? drawCost(pool, times >= TEN) : undefined;
    for (const list of [ui.listCards, ui.listOne]) list.visible = list === this.#list;
    this.#list.array = this.#cards;
    ui.btnSure.visible = this.#repeats;
    ui.btnSure.label = LT(times >= TEN ? '再来10次' : '再来一次');
    ui.boxPrice.visible = this.#repeats && cost !== undefined;
    ui.boxCost.dataSource = cost;
    ui.btnClose.x = this.#repeats ? 0 : (ui.boxRepeat.width - ui.btnClose.width) / 2;
  }
  /** One alone is larger. */
  get #list() {
    return this.#cards.length === 1 ? this.ui.listOne : this.ui.listCards;
  }
  #deal() {
    ResUtils.playSkEffect(this.ui.boxFlash, '11090');
    appear(this.#list);
    sound(this.#cards.length > 1 ? ZM_TEN : ZM_SINGLE);
    this.untilClosed.once(DEALT, () => this.#turn(0), 'deal');
  }
  /** Turns one card over, and then the next. */
  #turn(n: number) {
    const card = this.#cards[n];
    const box = this.#list.cell(n);
    if (!card || !box) return this.#end();
    const great = card.hero.Star >= GREAT;
    const next = () => this.isOpen && !card.told && this.#turn(n + 1);
    const turned = () => (great && !card.told ? LayHeroSummon.getMe().show(card.hero, next) : next());
    sound(great ? ZM_SP : ZM_NOR);
    this.untilClosed.tween(box, { scaleX: 0 }, HALF_TURN, {
      done: () => {
        card.open = true;
        this.#list.refresh(n);
        if (great) ResUtils.playSkEffect(box, '11096');
        this.untilClosed.tween(box, { scaleX: 1 }, HALF_TURN, { done: turned });
      },
    });
  }
  #end() {
    watched().val = 1;
    GlobalRef.s_SummonMgr.Redraw(); // which offers to skip from now on
    for (const card of this.#cards) set(card, { open: true, told: true });
    this.untilClosed.clear('deal');
    for (const cell of this.#list.cells) {
      clock.stop(cell); // it may stand on its edge
      cell.scaleX = 1;
    }
    this.#list.refresh();
  }
}
/** The better the hero, the brighter he shines. */
const SHINES = ['11084', '11083'];
function draw(k: Pick<CellKids['SummonAniBox'], 'imgBg' | 'boxEff'>, card: Node, { hero, open, told }: Card, self: Node) {
  k.imgBg.visible = !open;
  card.visible = open;
  card.mouseEnabled = false;
  self.tap = told ? () => MgrcardTips.getMe().open(hero) : undefined;
  const shine = open && SHINES[Math.min(hero.Star, GREAT) - GREAT + 1];
  k.boxEff.visible = Boolean(shine);
  if (shine) ResUtils.playBtnEff(k.boxEff, shine, 'texiao', true);
}
cell('SummonAniBox', (k, card, self) => {
  k.card.dataSource = card.hero;
  draw(k, k.card, card, self);
});
cell('SummonOneBox', (k, card, self) => {
  showHero(k, card.hero, k.card);
  draw(k, k.card, card, self);
});
