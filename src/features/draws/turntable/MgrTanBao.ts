// The treasure turntable.
import type { CmdIn, Wheel, WheelLog } from '#gen/net';
import { TplTurnTable, TplTurnTableRwd } from '#gen/tables';
import { zhuanpanUI } from '#gen/ui';
import {
  askCost,
  askOnce,
  ButtonIdDefine,
  by,
  ClockStr,
  Cmd,
  CommonColor,
  clock,
  cStr,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalRef,
  greyWhileAsked,
  html,
  type IdCount,
  isAsked,
  isUnlocked,
  LayGotItm,
  LT,
  lacks,
  MgrCmn,
  mayEnter,
  once,
  rows,
  sendOnce,
  showIcon,
} from '#kit';
import { Dial, prizeOf } from './Dial.ts';
import { WinLog } from './WinLog.ts';

export const OpType = { Ref: 0, QueryDo: 1, Claim: 2, Logs: 3 } as const;
/** By type, which is also the tab. A wheel's dot lights from `enough` of its `item` on. */
const WHEELS = [
  { fun: 0, spins: true, turns: 15, again: '再来15次', item: 206033, enough: 12, dot: 'RedEm_Zhuanpan2' },
  { fun: FunctionID.FID_HiLevZhuanpan, spins: true, turns: 10, again: '再来10次', item: 206034, enough: 9, dot: 'RedEm_Zhuanpan3' },
  { fun: FunctionID.FID_Sbzhuanpan, spins: false, turns: 10, again: '再来10次', item: 206116, enough: 10, dot: 'RedEm_Zhuanpan4' },
] as const;
const WHEEL = 'turntable';
const DIVINE = 2;
const YB = 2;
/** Free places in the bag that a multi-turn asks for. */
const ROOM = 8;
/** The pointer rests on the prize for so long before it is shown. */
const PAUSE_FRAMES = 20;
/** So often it looks, in milliseconds, whether the server is done with a turn and has said nothing. */
const LOOKS = 1000;

/** Whether a wheel turns for the player by now; who wants to turn it is told why not. */
const turns = (type: number, tell = false) => {
  const fun = WHEELS[type]?.fun;
  return fun !== undefined && (tell ? mayEnter : isUnlocked)(fun);
};
const isAffordable = ({ item, enough }: (typeof WHEELS)[number], type: number) =>
  GlobalData.GetBag.GetItemCnt(item) >= enough && (type !== DIVINE || turns(type));

/** Three wheels of prizes, each with its own tokens, a refresh that is free now and then, and rewards for luck. */
export class MgrTanBao extends MgrCmn<zhuanpanUI> {
  static getMe = once(() => new MgrTanBao(zhuanpanUI));
  m_TableDic = new Map<number, Wheel>();
  m_RecDic = new Map<number, readonly WheelLog[]>();
  m_Points = 0;
  /** The wheel that is shown. */
  m_LastIdx = 0;
  /** The wheel that the opener wants, -1 for none. */
  m_OpenIdx = -1;
  /** From the request of a turn until its prizes are shown; nothing may give them away before. */
  m_bIsTurn = false;
  m_bIsRefresh = false;
  /** Of the last request of a turn: 1 for one alone and 2 for many, whether the pointer is to spin, and its server second. */
  m_Type = 1;
  m_bPlaySK = true;
  m_SvrTime = 0;
  /** Won, and waiting for the pointer. */
  m_GotItms: readonly IdCount[] = [];
  /** The dots call the player until he has looked at a wheel that day. */
  ShowRed = true;
  _awaitRec = false;
  m_Timer = this.clock('labTime', ClockStr, (left) => this.SetSkinImg(left <= 0));
  #dial: Dial | undefined;
  /** The next drawing lays the prizes out one by one. */
  #fills = false;

  override on = this.msgs({
    '2.47': () => {
      this.#forget();
      this.OnLvChange();
    },
    UIE_PLevChanged: () => this.OnLvChange(),
    '2.42': ({ point, zhuanpans }) => {
      this.m_TableDic = new Map(zhuanpans.map((wheel) => [wheel.zhanpantype, wheel]));
      this.point = point;
      this.Redraw();
    },
    '2.43': ({ zhuanpantype: type, zhuanpans: wheel }) => {
      if (wheel) this.m_TableDic.set(type, wheel);
      if (type === this.m_LastIdx) this.ReDraw(this.m_bIsRefresh);
      this.m_bIsRefresh = false;
      this.ChkRD();
    },
    '2.45': (result) => {
      this.OnZPRet(result);
      this.ChkRD();
    },
    '2.46': ({ thepoint }) => (this.point = thepoint),
    UIE_ZhuanPanPoint: ({ finalValue }) => (this.point = finalValue),
    '2.50': ({ alllogs }) => {
      this.m_RecDic = new Map(alllogs.map(({ zhuanpantype, logs }) => [zhuanpantype, logs]));
      if (this._awaitRec && this.isOpen) this.OpenRec();
      this._awaitRec = false;
    },
    '28.29': () => {
      this.ShowRed = true;
      this.ChkRD();
    },
    ownedChanged: () => this.ChkRD(),
  });
  override onOpen = this.whileOpen({
    ownedChanged: () => this.DrawHtmAndCost(),
    UIE_MainPLev: () => this.ResetBtnState(),
  });
  override tap = this.taps({
    btn1: () => this.ChkQueryTurn(1),
    btn15: () => this.ChkQueryTurn(15),
    btnRefresh: () => this.#refresh(),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(1, 7),
    btnRecord: () => GlobalRef.PanelRule.OpenLay(this.m_LastIdx, LT('珍稀奖励'), LT('普通奖励#102019')),
    labRecord: () => {
      this._awaitRec = true;
      askOnce(Cmd.turntable, { querytype: OpType.Logs });
    },
  });

  set point(points: number) {
    this.m_Points = points;
    if (this.isOpen) this.#drawPoints();
    this.ChkRD();
  }
  get #kind() {
    return WHEELS[this.m_LastIdx] ?? WHEELS[0];
  }
  get #wheel() {
    return this.m_TableDic.get(this.m_LastIdx);
  }
  /** What the shown wheel asks of a player of this level: `mul` of item `id` for one turn, `mul1` for many. */
  get m_ItmData() {
    const bands = rows(TplTurnTable, { type: this.m_LastIdx });
    const band = bands.find(({ daycount }) => daycount >= GlobalData.MyLev()) ?? bands.at(-1);
    const { src1: one, src10: many } = band ?? {};
    return band && one && many && { id: one.id, mul: one.cnt, mul1: many.cnt, vip: band.vip, cost: band.cost };
  }
  /** The wins of the shown wheel, the newest first, without the one that the pointer has yet to reach. */
  get m_Recs() {
    const untold = ({ name, timelog }: WheelLog) => this.m_bIsTurn && name === GlobalData.name && timelog >= this.m_SvrTime - 2;
    return (this.m_RecDic.get(this.m_LastIdx) ?? []).filter((win) => !untold(win)).sort(by((win) => -win.timelog));
  }

  OnLvChange() {
    this.homeBtn(ButtonIdDefine.BID_ZhuanPan, isUnlocked(FunctionID.FID_BasicZhuanpan));
    this.ChkRD();
    if (this.isOpen) this.DrawHtmAndCost();
  }
  /** Wheels that the player has tokens for call him until he has looked; while he looks, their tabs go on. */
  override ChkRD() {
    const due = WHEELS.filter(isAffordable);
    for (const wheel of WHEELS) this.dot((this.ShowRed || this.isOpen) && due.includes(wheel), wheel.dot);
    this.dot(this.ShowRed && due.length > 0, 'RedEm_HD_1');
  }
  OpenByIdx(idx: number) {
    if (!turns(idx, true)) return false;
    this.m_OpenIdx = idx;
    return this.TurnOn();
  }
  OpenRec() {
    WinLog.getMe().open(this.m_Recs);
  }

  override InitLay() {
    const { btn1, btn15, btnRefresh } = this.ui;
    greyWhileAsked(WHEEL, btn1, btn15, btnRefresh);
    this.#dial = new Dial(this.ui);
    this.ui.tabTable.selectHandler = (idx) => this.OnChangeTab(idx);
  }
  override Opened() {
    this.ChkRD();
    this.ResetBtnState();
    if (this.m_bIsTurn) return;
    this.ui.tabTable.selectedIndex = this.m_LastIdx = Math.max(0, this.m_OpenIdx);
    this.#fills = true;
  }
  override Closed() {
    const won = this.m_GotItms;
    this.#dial?.stop();
    clock.clear(this);
    this.#endTurn();
    this.m_bIsRefresh = false;
    this.m_OpenIdx = -1;
    this.ChkRD();
    if (won.length) LayGotItm.getMe().OpenLay(won);
  }
  OnChangeTab(idx: number) {
    if (idx < 0 || idx === this.m_LastIdx) return;
    if (turns(idx, true)) {
      this.m_LastIdx = idx;
      this.ReDraw(true);
    } else this.ui.tabTable.selectedIndex = this.m_LastIdx;
  }
  InitTabs(locked: boolean) {
    if (this.view) this.ui.tabTable.mouseEnabled = !locked;
  }
  ResetBtnState() {
    for (const [type, tab] of this.ui.tabTable.items.entries()) tab.gray = !turns(type);
  }

  ReDraw(fill: boolean) {
    this.#fills = fill;
    this.Redraw();
  }
  override DrawUI() {
    const { ui } = this;
    const { spins, turns } = this.#kind;
    const wheel = this.#wheel;
    [ui.ZPbox.visible, ui.SBbox.visible] = [spins, !spins];
    ui.btn15.label = `转${turns}次`;
    this.DrawHtmAndCost();
    this.#drawPoints();
    if (!wheel) return;
    this.m_Timer.runTo(wheel.addfreetime);
    if (!this.m_bIsTurn) this.#drawSlots(wheel);
    this.DrawRewards(wheel);
    this.ShowRed = false;
    this.ChkRD();
  }
  DrawHtmAndCost() {
    const { id: itemID = 0, mul = 0, mul1 = 0 } = this.m_ItmData ?? {};
    this.ui.boxCost1.dataSource = { itemID, cost: mul };
    this.ui.boxCost15.dataSource = { itemID, cost: mul1 };
  }
  SetSkinImg(free: boolean) {
    const { btnRefresh, refreshTip, labTimeTitle, labTime } = this.ui;
    btnRefresh.label = free ? '免费刷新' : '刷新';
    refreshTip.visible = free;
    labTimeTitle.visible = labTime.visible = !free;
  }
  /** The next reward for luck; the last one when all are claimed. */
  DrawRewards({ luckpoint, luckboxstate }: Wheel) {
    const { icon: holder, tipRwd, imgTake, labLuck, progLuck } = this.ui;
    const all = rows(TplTurnTableRwd, { type: this.m_LastIdx });
    const next = all.find(({ index }) => !(luckboxstate & (1 << index)));
    const shown = next ?? all.at(-1);
    const icon = showIcon(holder, shown?.rwd[0]);
    tipRwd.visible = imgTake.visible = next !== undefined && luckpoint >= next.luck;
    labLuck.text = `${luckpoint}/${shown?.luck ?? 0}`;
    progLuck.value = Math.min(1, luckpoint / (shown?.luck || 1));
    if (icon && shown)
      icon.tap = () =>
        this.ChkTurn() || sendOnce(Cmd.turntable, { querytype: OpType.Claim, zhuanpantype: shown.type, parm1: shown.parm }, WHEEL);
  }
  #drawSlots({ items }: Wheel) {
    const { spins } = this.#kind;
    if (spins && this.#fills) this.#dial?.PlaySK(items);
    else this.#dial?.SetGray(spins ? items : []);
    this.#fills = false;
    this.ui.listSB.array = spins
      ? []
      : items.filter(prizeOf).map(({ itemid: id, intemcount: cnt, limit }) => ({ id, cnt, setGray: limit }));
  }
  #drawPoints() {
    this.ui.labPoints.text = `探宝积分 ${this.m_Points}`;
  }

  ChkTurn() {
    return this.m_bIsTurn;
  }
  /** While one is unanswered no other goes out: the server would take money for the second. */
  #refresh() {
    const wheel = this.#wheel;
    const cost = this.m_ItmData?.cost;
    if (!wheel || this.ChkTurn() || isAsked(WHEEL)) return;
    const ask = () => {
      this.m_bIsRefresh = sendOnce(Cmd.turntable, { querytype: OpType.Ref, zhuanpantype: this.m_LastIdx }, WHEEL);
    };
    if (wheel.addfreetime <= GlobalData.SvrSecs) return ask();
    if (cost === undefined || lacks({ coinType: YB, cost })) return;
    const { CC_Brown_L: ink, CC_Lianghuang: price } = CommonColor;
    const desc = html`${cStr(LT('是否花费#100853'), ink, 24)}${cStr(cost + LT('元宝'), price, 24)}${cStr(LT('刷新转盘奖励？'), ink, 24)}`;
    askCost({ desc, cost: { coinType: YB, cost } }, ask);
  }
  ChkQueryTurn(count: number) {
    if (!this.ChkTurn()) this.ChkReqTurnDetail(count);
  }
  /** `count` is 1, or more for all turns that the wheel makes at once; again, the pointer need not `spin`. */
  ChkReqTurnDetail(count: number, spin = true) {
    const issingle = count <= 1;
    const price = this.m_ItmData;
    if (this.#dial?.m_IsPlaying) return FlowTextUtils.messageLocal('正在放置奖励，请稍候');
    if (!price) return;
    if (lacks({ itemID: price.id, cost: issingle ? 1 : price.mul1 })) return;
    if (!issingle && GlobalData.VipLev < price.vip) return FlowTextUtils.message(`vip${price.vip}${LT('开启')}`);
    if (GlobalData.GetBag.leftGrid < (issingle ? 1 : ROOM)) return FlowTextUtils.messageLocal('背包空间不足');
    const body = { querytype: OpType.QueryDo, zhuanpantype: this.m_LastIdx, issingle };
    if (!sendOnce(Cmd.turntable, body, WHEEL, (all) => LayGotItm.getMe().OpenLay(all))) return;
    this.m_Type = issingle ? 1 : 2;
    this.m_bIsTurn = true;
    this.m_bPlaySK = spin;
    this.m_SvrTime = GlobalData.SvrSecs;
    this.InitTabs(true);
    this.untilClosed.loop(LOOKS, () => isAsked(WHEEL) || this.m_GotItms.length || this.OverTurn(), 'turn');
  }
  /** Answers refreshes and claims as well as turns. */
  OnZPRet({ thecode, gotitems, thetype }: CmdIn['2.45']) {
    const won = thecode ? [] : gotitems;
    if (thecode) this.m_bIsRefresh = false;
    if (!this.m_bIsTurn || this.m_GotItms.length) {
      if (won.length) LayGotItm.getMe().OpenLay(won);
      return;
    }
    this.m_GotItms = won;
    const isWon = (prize?: IdCount) => won.slice(0, 2).some(({ id, cnt }) => id === prize?.id && cnt === prize.cnt);
    const slot = this.#wheel?.items.map(prizeOf).findIndex(isWon) ?? -1;
    if (!this.m_bPlaySK || !thetype || !this.#kind.spins || slot < 0) this.OverTurn();
    else this.#dial?.StartPlay(slot, () => clock.onceInFrames(PAUSE_FRAMES, this, () => this.OverTurn()));
  }
  OverTurn() {
    const won = this.m_GotItms;
    const single = this.m_Type === 1;
    const again = {
      label: LT(single ? '再来一次' : this.#kind.again),
      run: () => this.isOpen && this.ChkReqTurnDetail(single ? 1 : 15, false),
    };
    this.#endTurn();
    this.Redraw();
    if (won.length) LayGotItm.getMe().OpenLay(won, { again });
  }
  /** What was asked for before the link was lost stays unanswered. */
  #forget() {
    this.m_bIsRefresh = false;
    if (!this.m_GotItms.length) this.#endTurn();
  }
  #endTurn() {
    this.m_bIsTurn = false;
    this.m_GotItms = [];
    this.untilClosed.clear('turn');
    this.InitTabs(false);
  }
}
