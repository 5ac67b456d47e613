// Week passes: what is unlocked at once, and a reward for each of seven days. Each kind has its own event.
import { TplReCharge, TplWeekPass } from '#gen/tables';
import { zhoukaUI } from '#gen/ui';
import {
  BitUtils,
  type Claim,
  Cmd,
  type DayTile,
  EconomySrv,
  GlobalData,
  LT,
  MgrSingleActBase,
  once,
  PlatformInterface,
  richText,
  row,
  rows,
  sendOnce,
} from '#kit';
import { KINDS, type Kind, PACK, type Pass, Passes, WEEK } from './Passes.ts';

/** 1 on the day that it began, by the server's calendar. */
const dayOf = (begun: number) => GlobalData.dayNumber - GlobalData.dayNumberOf(begun) + 1;
function dayClaim({ begintime, days }: Pass, index: number): Claim {
  const got = BitUtils.isIndexSet(days, index);
  return { got, can: !got && dayOf(begintime) > index };
}
const waits = (state: Pass) => state.type !== PACK && WEEK.some((index) => dayClaim(state, index).can);
export class WeekPassAct extends MgrSingleActBase<zhoukaUI> {
  /** The window of the first kind. */
  static getMe = once(() => new WeekPassAct(KINDS[0]));
  override cfg = { free: true };
  readonly #passes = Passes.getMe(); // it hears of them first
  constructor(readonly kind: Kind) {
    super(zhoukaUI, { big: [kind.big], listed: true, dot: kind.dot, icon: kind.icon });
  }
  override on = this.msgs({
    '13.60': () => {
      this.ChkRD();
      this.Redraw();
    },
    '28.29': () => this.ChkRD(),
  });
  override tap = this.taps({
    btnGet: () => {
      const [tpl] = this.#rows;
      if (!tpl) return;
      this.#passes.order(tpl.type, this.act?.tpl.mainID ?? 0);
      EconomySrv.rechargeGoods(tpl.rechargeID);
    },
  });
  /** Whoever has bought a pass has seven days of it, also where its event ends before. */
  get #lasts() {
    return this.#passes.kept === this.kind.big;
  }
  override get opened() {
    return super.opened || (this.#lasts && this.CanOpen());
  }
  protected override get known() {
    return super.known || this.#lasts;
  }
  /** The server need not list an event that is over. */
  protected override changed() {
    if (this.events.length || !this.#lasts) super.changed();
    else this.Redraw();
  }
  override ChkRD() {
    this.homeBtn(this.kind.icon, this.opened);
    this.dot(this.opened && this.#passes.held.some(waits), this.kind.dot);
  }
  override InitLay() {
    this.ui.tabPanel.selectHandler = () => this.Redraw();
  }
  override Opened() {
    super.Opened();
    this.ui.tabPanel.selectedIndex = 0;
  }
  override Closed() {
    super.Closed();
    this.#passes.forget();
  }
  get #type() {
    return this.ui.tabPanel.selectedIndex + 1;
  }
  /** The event that sells the pass that is shown, or has sold it. */
  get #event() {
    return super.opened ? this.act : this.#passes.eventOf(this.#type, 1, 2);
  }
  /** Of that pass, in the period of its event: a row for each day. */
  get #rows() {
    return rows(TplWeekPass, { type: this.#type, version: this.#event?.lines[0]?.param3 ?? 0 });
  }
  override DrawUI() {
    const { ui } = this;
    const type = this.#type;
    const days = this.#rows;
    const [first] = days;
    const state = this.#passes.held.find((one) => one.type === type);
    const picture = row(TplWeekPass, { version: this.kind.period })?.pic ?? '';
    const [worth = '', percent = ''] = (first?.icon ?? '').split('|');
    const tile = (index: number): DayTile => {
      const claim = state ? dayClaim(state, index) : { got: false, can: false };
      return {
        ...claim,
        day: index + 1,
        item: days[index]?.dayRwd[0],
        chosen: claim.can,
        ...(claim.can && { tap: () => sendOnce(Cmd.claimWeekCard, { type, getday: index }) }),
      };
    };
    ui.labTitle.text = this.#event?.tpl.name ?? '周卡';
    ui.imgTop.skin = ui.imgRmb.skin = picture;
    ui.boxPass.visible = type !== PACK;
    ui.labNow.visible = ui.listRwds.visible = first !== undefined;
    ui.boxRmb.visible = type === PACK && first !== undefined;
    const forSale = super.opened;
    ui.htmlDesc.html = forSale ? richText('今天是活动第&0&天', dayOf(this.act?.detail?.begintime ?? 0)) : '已购买的周卡仍可领满七天';
    for (const list of [ui.listRwds, ui.listRmbRwd]) {
      list.array = first?.actRwd ?? [];
      list.gray = state !== undefined;
    }
    ui.RmbDesc.html = LT('内含价值&0&元宝的奖励', worth) + (percent && `，超值${percent}`);
    for (const [index, box] of [ui.box0, ui.box1, ui.box2, ui.box3, ui.box4, ui.box5, ui.box6].entries()) box.dataSource = tile(index);
    const price = row(TplReCharge, { id: first?.rechargeID ?? 0 })?.needMoney ?? 0;
    ui.btnGet.label = state ? LT('已购买') : forSale ? PlatformInterface.getMe().RmbDesc(price) : LT('已结束');
    ui.btnGet.disabled = state !== undefined || !first || !forSale;
    for (const [n, tip] of [ui.imgTipPass1, ui.imgTipPass2].entries())
      tip.visible = this.#passes.held.some((one) => one.type === n + 1 && waits(one));
  }
}
