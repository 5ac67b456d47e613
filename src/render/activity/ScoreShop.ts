// Where the currencies of events are exchanged: in a window, and on the tab of an event.

import { duihuanUI, ScoreShopUI } from '#gen/ui';
import { provide } from '#refs';
import { once } from '../../frame/once.ts';
import { DAY_MS } from '../../utils/calendar.ts';
import { richText } from '../../utils/StrUtils.ts';
import { PanelIntro } from '../dialogs/PanelIntro.ts';
import { TipBox } from '../dialogs/TipBox.ts';
import { fitSnugly } from '../dialogs/TipsCmn.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';
import { type ActEntry, EndsIn, entryOf } from './ActEntry.ts';
import { RegAct } from './ManagerActivity.ts';
import { MgrActBase } from './MgrActBase.ts';
import { coinsOf, tradesOf } from './trades.ts';

type Counter = Pick<ScoreShopUI, 'listcost' | 'listItem'>;
function draw({ listcost, listItem }: Counter, act: ActEntry, how?: Parameters<typeof tradesOf>[1]) {
  const trades = tradesOf(act, how);
  listcost.array = coinsOf(trades);
  listItem.array = trades;
}

export class ScoreShop extends MgrCmn<ScoreShopUI> {
  static getMe = once(() => new ScoreShop(ScoreShopUI));
  override cfg = { free: true, hideSheildTip: true };
  #act: ActEntry | undefined;
  #title = '';
  #how = { marks: true };
  readonly #time = this.clock('labTime', EndsIn);
  override onOpen = this.whileOpen({
    ownedChanged: () => this.Redraw(),
    '28.22': (b) => {
      if (!this.#act?.take(b)) return;
      this.#time.run(this.#act.left);
      this.Redraw();
    },
  });
  /** Sells the lines of an event; `marks` as for `tradesOf`. */
  openType(_big: number, entry: number, title = '', how = { marks: true }) {
    this.view?.rewind();
    this.#how = how;
    this.#act = entryOf(entry);
    this.#title = title || (this.#act?.tpl.name ?? '');
    return this.#act !== undefined && this.TurnOn();
  }
  override Opened() {
    this.#act?.ask();
  }
  override DrawUI() {
    this.ui.ShopName.text = this.#title;
    if (this.#act) draw(this.ui, this.#act, this.#how);
    fitSnugly(this);
  }
}
provide('a_ScoreShop', ScoreShop.getMe);

/** An event that exchanges; a second one that belongs to it has a window of its own. */
export class MgrZhenHuoActRwd extends MgrActBase<duihuanUI> {
  static getMe = once(() => new MgrZhenHuoActRwd(duihuanUI));
  /** Kinds of events of which the player was told that they end soon. */
  readonly #warned = new Set<number>();
  override onOpen = this.whileOpen({ ownedChanged: () => this.Redraw() });
  override tap = this.taps({
    btnDone: () => this.#shop && ScoreShop.getMe().openType(this.#shop.type, this.#shop.mainID, this.#shop.name, { marks: false }),
    btnTip: () => this.#shop && PanelIntro.getMe().showDescStr(this.#shop.desc),
  });
  get #shop() {
    return this.act.owned[0]?.tpl;
  }
  /** Once it was looked at, it does not call any more. */
  override RedDot() {
    this.tabDot(false);
  }
  override DrawUI() {
    const { btnDone, btnTip } = this.ui;
    draw(this.ui, this.act);
    btnDone.visible = btnTip.visible = this.#shop !== undefined;
    const { tpl, left } = this.act;
    if (this.#warned.has(tpl.subType) || left > DAY_MS) return;
    this.#warned.add(tpl.subType);
    TipBox.STip(richText('活动即将结束，请尽快兑换奖励。'));
  }
}
for (const kind of [3, 141]) RegAct(kind, MgrZhenHuoActRwd.getMe);
