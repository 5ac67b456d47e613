// Which functions of the game are open to the player.
import { TplFuncOpen } from '#gen/tables';
import {
  CRedDot,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalRef,
  InsMapType,
  LT,
  MapSwitchUtils,
  MgrCmn,
  once,
  PlatformInterface,
  raise,
  row,
  rows,
  ToLev,
  ToXing,
} from '#kit';

/** What may keep a function closed. A condition that its row leaves out never does. */
const closed = {
  soon: (t: TplFuncOpen) => Boolean(t.openSoon),
  days: (t: TplFuncOpen) => t.daysOpen >= GlobalData.SvrOpenDay,
  level: (t: TplFuncOpen) => t.dwOpenLevel > GlobalData.MyLev(),
  world: (t: TplFuncOpen) => t.worldLev > GlobalData.WorldLevel,
  vip: (t: TplFuncOpen) => t.reqVip > GlobalData.VipLev,
  star: (t: TplFuncOpen) => t.maxStar > GlobalRef.s_CardBagMgr.maxStar,
  stage: (t: TplFuncOpen) => t.needPass > 0 && t.needPass >= GlobalData.NowStageId,
};
const conditions = Object.values(closed);
const ChkOpenState = (tpl: TplFuncOpen) => !conditions.some((closes) => closes(tpl));
const CanRunGuide = () => MapSwitchUtils.isInAct(InsMapType.IMT_ZhuCheng) && !GlobalRef.s_YinDao.NowGuide;
const dayText = (t: TplFuncOpen) => LT('开服第') + (t.daysOpen + 1) + LT('天开启');
const levelText = (t: TplFuncOpen) => t.dwOpenLevel + LT('级开启');
const stageText = (t: TplFuncOpen) => t.needPass + LT('关后开启');
const vipText = (t: TplFuncOpen) => `vip${t.reqVip}${LT('开启')}`;

/** Opens functions as the player goes on, and names what still lacks for the others. */
export class MgrFunOpen extends MgrCmn {
  static getMe = once(() => new MgrFunOpen());
  /** The player's level is known. */
  m_bInited = false;
  /** The channel knows that the player is in. */
  _initEvts = false;
  m_LBArr: { readonly tpl: TplFuncOpen; opened: boolean }[] = [];
  /** A guide that waits until the player is at home and no other one runs. */
  m_WaitGuide = 0;

  override on = this.msgs({
    LoadingStage1Comp: () => {
      this.m_LBArr = rows(TplFuncOpen).map((tpl) => ({ tpl, opened: false }));
    },
    '7.16': () => {
      this.m_bInited = false;
      this.IninCon();
    },
    '28.29': () => this.ChkAll(),
    glevChange: () => this.ChkAll(),
    UIE_MapChanged: () => this.later(this.ChkSysGuideAwaitting), // he may only pass through home
    UIE_MainPlayerAttChange: () => this.#changed(),
    UIE_MainPLev: () => {
      this.#changed();
      GlobalRef.f_FunPre.updateShowList();
    },
    UIE_VipLevChange: () => this.#changed(),
  });

  /** Silent: what hides or greys out asks this. */
  FunOK(id: number): boolean {
    if (!id || !this.m_bInited) return !id;
    const tpl = row(TplFuncOpen, id);
    return !tpl || ChkOpenState(tpl);
  }
  /** Asked when the player wants in: says what lacks, unless `tip` is off. */
  LayCanOpen(id: number, tip = true): boolean {
    const tpl = row(TplFuncOpen, id);
    const why = tpl ? this.#why(tpl) : '';
    if (tip) FlowTextUtils.message(why);
    if (!why && tip && !FlowTextUtils.silent) GlobalRef.sys_guide.visited(id);
    return !why;
  }
  #why(t: TplFuncOpen): string {
    if (closed.soon(t)) return LT('敬请期待#100140');
    if (closed.days(t)) return t.funcName + dayText(t);
    if (closed.level(t)) return t.funcName + levelText(t);
    if (closed.world(t)) return LT('&0&需要世界等级达到&1&开启', t.funcName, ToLev(t.worldLev));
    if (closed.vip(t)) return t.funcName + LT('需要达到#100634') + vipText(t);
    if (closed.star(t)) return t.funcName + LT('需要拥有过') + ToXing(t.maxStar) + LT('英雄开启');
    return closed.stage(t) ? t.funcName + stageText(t) : '';
  }
  /** What stands on the lock of a closed function. */
  OpenDesc(id: number): string {
    const t = row(TplFuncOpen, id);
    if (!t) return '';
    if (closed.level(t)) return levelText(t);
    if (closed.soon(t)) return LT('敬请期待#100140');
    if (closed.days(t)) return id === FunctionID.FID_RewardBoss ? LT('开服天数不足') : dayText(t);
    if (closed.vip(t)) return vipText(t);
    return closed.stage(t) ? stageText(t) : '';
  }

  /** The first level that is heard of makes the gate ready; later ones may open something. */
  #changed() {
    if (this.m_bInited) this.ChkAll();
    else this.IninCon();
  }
  /** What is open at this moment is no news, and starts no guide. */
  IninCon() {
    if (this.m_bInited || !GlobalData.MyLev()) return;
    this.m_bInited = true;
    if (!this._initEvts) PlatformInterface.getMe().PlatEvt_Login();
    this._initEvts = true;
    raise('UIE_ConInited');
    for (const f of this.m_LBArr) f.opened = this.FunOK(f.tpl.funcID);
    CRedDot.unlocked();
  }
  /** What has opened since shows itself by its guide. */
  ChkAll() {
    for (const f of this.m_LBArr) {
      if (f.opened) continue;
      f.opened = this.FunOK(f.tpl.funcID);
      if (f.opened && f.tpl.idAfterOpen) this.ChkSysGuide(f.tpl.idAfterOpen);
    }
    CRedDot.unlocked();
  }
  ChkSysGuide(guide: number) {
    if (CanRunGuide()) GlobalRef.s_YinDao.AddGuide(guide);
    else this.m_WaitGuide = guide;
  }
  ChkSysGuideAwaitting = () => {
    const guide = this.m_WaitGuide;
    if (!guide || !CanRunGuide()) return;
    this.m_WaitGuide = 0;
    GlobalRef.s_YinDao.AddGuide(guide);
  };
}
