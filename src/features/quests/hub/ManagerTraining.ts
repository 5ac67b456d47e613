// The window that leads to all trials.
import { TplFuncOpen, TplTraining } from '#gen/tables';
import { fubenUI } from '#gen/ui';
import {
  ActionID,
  by,
  CRedDot,
  cell,
  FeatureUtils,
  FunctionID,
  GameAction,
  GlobalData,
  GlobalRef,
  isUnlocked,
  LT,
  MgrCmn,
  once,
  type Panel,
  type RedType,
  row,
  rows,
  set,
  showFigure,
  stageMgr,
  ToXing,
} from '#kit';

/** The model of the old general who shows the way. */
const HOST = 102400;

/** Lists the trials; each of them makes itself known here by the number of its function. */
export class ManagerTraining extends MgrCmn<fubenUI> {
  static getMe = once(() => new ManagerTraining(fubenUI));
  override fun = FunctionID.FID_RiChangIns;
  readonly #modes = new Map<number, { man: Pick<Panel, 'TurnOn'>; dot: RedType }>();
  override onOpen = this.whileOpen({ UIE_MainPLev: () => this.ui.listSys.refresh() });

  /** Has the entry of a function open a window, and wear its red dot. */
  registerSysMan(fun: number, man: Pick<Panel, 'TurnOn'>, dot: RedType) {
    this.#modes.set(fun, { man, dot });
  }
  getRedEm(fun: number): RedType {
    return this.#modes.get(fun)?.dot ?? 'NONE';
  }
  enter(fun: number) {
    if (fun === FunctionID.FID_YuanZheng) GameAction.doAction(ActionID.FID_YuanZheng);
    else this.#modes.get(fun)?.man.TurnOn();
  }
  /** Whoever has done with a trial chooses the next one here, unless another window had led him to it. */
  leave(trial: Pick<Panel, 'TurnOff'>) {
    trial.TurnOff();
    if (!stageMgr.isCovered) this.TurnOn();
  }

  override InitLay() {
    const { Model, listSys } = this.ui;
    const host = FeatureUtils.getUIModel(HOST);
    showFigure(Model, host);
    host.scaleX *= -1;
    listSys.array = rows(TplTraining).sort(by((t) => t.rank));
  }
  override DrawUI() {
    this.ui.listSys.refresh();
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    TrainingCell: TplTraining;
  }
}
cell('TrainingCell', (k, { sysID, sysName, bgRes, desc, rwdPrev }, self) => {
  const hub = ManagerTraining.getMe();
  const { dwOpenLevel = 0, daysOpen = 0, maxStar = 0 } = row(TplFuncOpen, sysID) ?? {};
  const open = isUnlocked(sysID);
  const why = (line: typeof k.lev, lacks: boolean, text: string) => set(line, { visible: lacks, text });
  self.tap = () => hub.enter(sysID);
  CRedDot.DBind(k.imgTip, hub.getRedEm(sysID));
  k.imgBg.skin = bgRes;
  k.imgBg.gray = !open;
  k.labName.text = sysName;
  k.labDesc.html = desc;
  k.listRwd.array = rwdPrev;
  k.listRwd.visible = k.labOf0.visible = open;
  k.imgMask.visible = k.boxWhy.visible = !open;
  why(k.lev, GlobalData.MyLev() < dwOpenLevel, dwOpenLevel + LT('级解锁'));
  why(k.day, GlobalData.SvrOpenDay <= daysOpen, LT('开服第') + (daysOpen + 1) + LT('天开启'));
  why(k.star, GlobalRef.s_CardBagMgr.maxStar < maxStar, LT('需要#101619') + ToXing(maxStar) + LT('英雄开启'));
  k.boxWhy.arrange();
  k.boxWhy.y = k.imgMask.y + (k.imgMask.height - k.boxWhy.height) / 2;
});
