// The panel of a new level.
import { TblExp, TplFuncOpen } from '#gen/tables';
import { dengjitishengUI } from '#gen/ui';
import {
  CommonColor,
  fitSnugly,
  GlobalData,
  GlobalRef,
  isUnlocked,
  LT,
  MgrCmn,
  once,
  ResUtils,
  row,
  rows,
  showSpoils,
  stageMgr,
  summed,
} from '#kit';

const LIGHT = 11180;
const PER_ROW = 4;
const { CC_Lianglv: GREEN, CC_Lianghong: RED } = CommonColor;
const AMBER = '#a87130';

/** Shows a player who has risen what that brings: rewards, and functions that open. */
export class LayLvChange extends MgrCmn<dengjitishengUI> {
  static getMe = once(() => new LayLvChange(dengjitishengUI));
  override cfg = { free: true };
  /** The level from which he has risen since he was last told, 0 while there is nothing to tell. */
  m_PreLv = 0;
  m_NowLv = 0;

  override on = this.msgs({
    UIE_PLevChanged: ({ oldLv, curLv }) => {
      this.m_PreLv ||= oldLv;
      this.m_NowLv = curLv;
      if (!GlobalRef.s_HandleFight.CurFightLay) this.checkOpen();
    },
  });
  /** What he has risen during battles waits until he comes home. */
  checkOpen() {
    if (this.#passed.some(({ funs: [first = '0'] }) => first !== '0')) this.TurnOn();
    else this.#forget();
  }
  #forget() {
    this.m_PreLv = this.m_NowLv = 0;
  }

  override InitLay() {
    stageMgr.addSpeCmder(this);
    if (this.view) this.view.tap = () => this.TurnOff();
  }
  override Opened() {
    const { ui } = this;
    GlobalRef.LayFightZhengZhan.TurnOff();
    GlobalRef.LayGotEasy.asyncWait(); // what has brought the new level may have won more
    ui.labOldLev.text = String(this.m_PreLv);
    ui.labCurLev.text = String(this.m_NowLv);
    const rewards = this.#passed.flatMap(({ upLevRwd }) => upLevRwd);
    showSpoils(ui.listRwd, summed(rewards), PER_ROW);
    ui.listFunc.array = this.#functions();
    fitSnugly(this);
    ResUtils.playBtnEff(ui.boxEff, LIGHT, 'texiao1')?.on('MComp', () => ResUtils.playSkEffect(ui.boxEff, LIGHT, 'texiao2', true));
  }
  /** Where a battle has closed it he has not read it yet. */
  override Closed() {
    GlobalRef.LayGotEasy.asyncWait(false);
    if (!GlobalRef.s_HandleFight.CurFightLay) this.#forget();
  }

  get #passed() {
    return rows(TblExp).filter(({ level }) => level > this.m_PreLv && level <= this.m_NowLv);
  }
  #functions() {
    const funs = this.#passed.flatMap(({ funs }) => funs);
    return funs.flatMap((funcID) => {
      const fun = row(TplFuncOpen, { funcID });
      if (!fun) return [];
      const [text, color] = this.#state(fun);
      return { imgFun: fun.enableImg, labFun: fun.funcName, labDesc: fun.funcDesc, labCon: { text, color } };
    });
  }
  #state(t: TplFuncOpen): [string, string] {
    if (isUnlocked(t.funcID)) return [LT('新功能'), GREEN];
    if (this.m_NowLv < t.dwOpenLevel) return [t.dwOpenLevel + LT('级开启'), RED];
    if (t.daysOpen && GlobalData.SvrOpenDay <= t.daysOpen) return [LT('第#100297') + (t.daysOpen + 1) + LT('天开启'), RED];
    if (t.worldLev && GlobalData.WorldLevel < t.worldLev) return [LT('世界等级') + t.worldLev + LT('级开启'), RED];
    return [LT('新功能'), AMBER]; // closed for another reason
  }
}
