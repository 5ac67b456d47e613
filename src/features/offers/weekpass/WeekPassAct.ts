// Week passes: what is unlocked at once, and a reward for each of seven days. Each kind has its own event.
import type { CmdIn } from '#gen/net';
import { TplActivityMain, TplReCharge, TplWeekPass } from '#gen/tables';
import { zhoukaUI } from '#gen/ui';
import {
  ActivityDefine as A,
  ButtonIdDefine as B,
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
  playerFlag,
  type RedType,
  richText,
  row,
  rows,
  sendOnce,
} from '#kit';

const WEEK = [0, 1, 2, 3, 4, 5, 6];
/** The third tab sells a single pack. */
const PACK = 3;
interface Kind {
  big: number;
  icon: number;
  dot: RedType;
  /** Rows of this period have its picture. */
  period: number;
}
export const KINDS: readonly Kind[] = [
  { big: A.AD_WEEKBOOK, icon: B.BID_Zhouka_Shenshi, dot: 'RedEm_zhouka1', period: 1 },
  { big: A.AD_WEEKMINGGE, icon: B.BID_Zhouka_LieMing, dot: 'RedEm_Zhouka2', period: 2 },
  { big: A.AD_WEEKBAOSHI, icon: B.BID_Zhouka_Baoshi, dot: 'RedEm_Zhouka3', period: 3 },
  { big: A.AD_WeekCardLinShi, icon: B.BID_WeekCard_LinShi, dot: 'RedEm_zhouka5', period: 5 },
  { big: A.AD_WeekCardShenBing, icon: B.BID_WeekCard_ShenBing, dot: 'RedEm_zhouka6', period: 6 },
  { big: A.AD_WeekCardDuoBao, icon: B.BID_WeekCard_duobao, dot: 'RedEm_zhouka8', period: 9 },
  { big: A.AD_WeekShenShou, icon: B.BID_WeekCard_shenshou, dot: 'RedEm_zhouka9', period: 10 },
];
type State = CmdIn['13.60']['infos'][number];
/** 1 on the day that it began, by the server's calendar. */
const dayOf = (begun: number) => GlobalData.dayNumber - GlobalData.dayNumberOf(begun) + 1;
function dayClaim({ begintime, days }: State, index: number): Claim {
  const got = BitUtils.isIndexSet(days, index);
  return { got, can: !got && dayOf(begintime) > index };
}
const waits = (state: State) => state.type !== PACK && WEEK.some((index) => dayClaim(state, index).can);
const lasts = ({ type, days }: State) => type !== PACK && WEEK.some((index) => !BitUtils.isIndexSet(days, index));
export class WeekPassAct extends MgrSingleActBase<zhoukaUI> {
  /** The window of the first kind. */
  static getMe = once(() => new WeekPassAct(KINDS[0]!));
  override cfg = { free: true };
  #states: readonly State[] = [];
  /** The period of the passes that are to be claimed: they do not tell whose they are, but only while an event is on can its own be bought. */
  readonly #sold: { val: number };
  constructor(readonly kind: Kind) {
    super(zhoukaUI, { big: [kind.big], listed: true, dot: kind.dot, icon: kind.icon });
    this.#sold = playerFlag(`weekPass${kind.big}`);
  }
  override on = this.msgs({
    '13.60': ({ infos }) => {
      this.#states = infos;
      this.ChkRD();
      this.Redraw();
    },
    '28.29': () => this.ChkRD(),
  });
  override tap = this.taps({
    btnGet: () => {
      const [tpl] = this.#rows;
      if (tpl) EconomySrv.rechargeGoods(tpl.rechargeID);
    },
  });
  /** Whoever has bought a pass has seven days of it, also where its event ends before. */
  get #lasts() {
    return this.#sold.val > 0 && this.#states.some(lasts); // ~ "13.59" is answered after the event, too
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
  get #period() {
    return this.act?.lines[0]?.param3 ?? (this.#sold.val || this.kind.period);
  }
  override ChkRD() {
    if (super.opened) this.#sold.val = this.#states.some(lasts) ? this.#period : 0;
    this.homeBtn(this.kind.icon, this.opened);
    this.dot(this.opened && this.#states.some(waits), this.kind.dot);
  }
  override InitLay() {
    this.ui.tabPanel.selectHandler = () => this.Redraw();
  }
  override Opened() {
    super.Opened();
    this.ui.tabPanel.selectedIndex = 0;
  }
  get #type() {
    return this.ui.tabPanel.selectedIndex + 1;
  }
  /** Of the pass that is shown, in the period that runs: a row for each day. */
  get #rows() {
    return rows(TplWeekPass, { type: this.#type, version: this.#period });
  }
  override DrawUI() {
    const { ui } = this;
    const type = this.#type;
    const days = this.#rows;
    const [first] = days;
    const state = this.#states.find((one) => one.type === type);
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
    ui.labTitle.text = this.act?.tpl.name ?? row(TplActivityMain, { type: this.kind.big })?.name ?? '';
    ui.imgTop.skin = ui.imgRmb.skin = picture;
    ui.boxPass.visible = type !== PACK;
    ui.boxRmb.visible = type === PACK;
    const forSale = super.opened;
    ui.htmlDesc.html = forSale ? richText('今天是活动第&0&天', dayOf(this.act?.detail?.begintime ?? 0)) : '已购买的周卡仍可领满七天';
    for (const list of [ui.listRwds, ui.listRmbRwd]) {
      list.array = first?.actRwd ?? [];
      list.gray = state !== undefined;
    }
    ui.RmbDesc.html = LT('内含价值&0&元宝的奖励', worth) + (percent && `，超值${percent}`);
    for (const [index, box] of [ui.box0, ui.box1, ui.box2, ui.box3, ui.box4, ui.box5, ui.box6].entries()) box.dataSource = tile(index);
    ui.btnGet.label = state
      ? LT('已购买')
      : PlatformInterface.getMe().RmbDesc(row(TplReCharge, { id: first?.rechargeID ?? 0 })?.needMoney ?? 0);
    ui.btnGet.disabled = state !== undefined || !first || !forSale;
    for (const [n, tip] of [ui.imgTipPass1, ui.imgTipPass2].entries())
      tip.visible = this.#states.some((one) => one.type === n + 1 && waits(one));
  }
}
