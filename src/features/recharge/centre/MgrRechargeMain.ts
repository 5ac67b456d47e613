// The recharge centre: a window whose tabs the table puts in their order, and opens by level.
import { Tplpagecontrol } from '#gen/tables';
import { chongzhiUI } from '#gen/ui';
import { GlobalData, once, owned, type RedType, ResTypeEm, row, ShowCoinStr, sorted, TabFrame, TabPage, tabStrip } from '#kit';

const HOME_ICON = 2;
/** By their rows in the table. */
const TABS = {
  11: 'btnRecharge',
  12: 'btnVip',
  13: 'btnDaily',
  14: 'btnTequan',
  15: 'btnLeichong',
  16: 'btnOneDay',
  18: 'btnWushuang',
  19: 'btnJade',
} as const;
type TabName = (typeof TABS)[keyof typeof TABS];
const controlOf = (tag: string) => row(Tplpagecontrol, Number(Object.entries(TABS).find(([, name]) => name === tag)?.[0]));

export class MgrRechargeMain extends TabFrame<chongzhiUI> {
  static getMe = once(() => new MgrRechargeMain(chongzhiUI, 'tabRecharge'));
  override endsWithDay = true;
  override on = this.msgs({
    '2.47': () => this.homeBtn(HOME_ICON, true),
    UIE_MainPLev: () => this.nav?.refresh(), // also while it is closed: the next button may lead to a tab that is new
    UIE_VipLevChange: () => this.nav?.refresh(),
  });
  override onOpen = this.whileOpen({ ownedChanged: () => this.Redraw() });
  override InitLay() {
    this.ui.btnJade.label = `${ResTypeEm.GetResItemName(ResTypeEm.RTE_PBAOSHI)}充值`;
    const tabs = Object.values(TABS).map((tag) => ({ tag, button: this.ui[tag] }));
    this.nav?.showTabs(sorted(tabs, ({ tag }) => controlOf(tag)?.order ?? 0));
  }
  override DrawUI() {
    const coinType = ResTypeEm.RTE_PBAOSHI;
    this.ui.imgJade.coinType = coinType;
    this.ui.labJade.text = ShowCoinStr(owned({ coinType, cost: 0 }));
  }
  override Opened() {
    const { pTab, tabRecharge, imgArrowL: last, imgArrowR: next, imgTipPrev: lastDot, imgTipNext: nextDot } = this.ui;
    this.later(() => this.ending(tabStrip(pTab, tabRecharge, { next, last, nextDot, lastDot })));
  }
}
/** Its tab is there from a level of the player, and of his rank, on. */
export abstract class RechargePage<U extends object> extends TabPage<U> {
  readonly #calls = new Map<RedType, boolean>();
  override on = this.msgs({ UIE_MainPLev: () => this.#call(), UIE_VipLevChange: () => this.#call() });
  constructor(
    scene: ConstructorParameters<typeof TabPage<U>>[0],
    readonly tag: TabName,
  ) {
    super(scene, { father: 's_RechargeMgr', box: 'boxContent', tag });
  }
  override get offered() {
    const tpl = controlOf(this.tag);
    return tpl !== undefined && GlobalData.MyLev() >= tpl.level && GlobalData.VipLev >= tpl.vip;
  }
  /** No dot calls to a tab that is not there yet. */
  override dot(on: boolean, ...types: RedType[]) {
    for (const type of types) this.#calls.set(type, on);
    this.#call();
  }
  #call() {
    for (const [type, on] of this.#calls) super.dot(on && this.offered, type);
  }
}
