// Rewards for stages that the player has passed.
import { TplStageRwd } from '#gen/tables';
import { type CellKids, zhandou7UI } from '#gen/ui';
import { Cmd, cell, GlobalRef, type IconRecord, LT, MgrCmn, once, PlatformInterface, rows, sendOnce, set, sorted, ToLev } from '#kit';
import { type Adventure, Hunt } from './Hunt.ts';
import { Ask } from './rules.ts';

/** A step of the campaign, or one of the army flag. */
interface StageStep {
  tpl: Pick<TplStageRwd, 'id' | 'reqStage' | 'rwdInfo'>;
  got: boolean;
  /** Taken through an advertisement. */
  adGot: boolean;
}
interface FlagStep {
  treeIndex: number;
  /** The next step that can be claimed. */
  curIndex: number;
  reqLev: number;
  curLev: number;
  rwd: readonly IconRecord[];
  hasGet: boolean;
  /** It is the next one. */
  next: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTStageCellRwd: StageStep | FlagStep;
    RTStageCellRwdAD: StageStep;
  }
}
const AD_KIND = 5;

export class MgrZZReward extends MgrCmn<zhandou7UI> {
  static getMe = once(() => new MgrZZReward(zhandou7UI));
  override cfg = { free: true, hideSheildTip: true };
  /** What can be claimed comes first, what was claimed last. */
  m_Data: readonly StageStep[] = [];
  readonly #hunt = Hunt.getMe();
  override on = this.msgs({
    '7.16': (info) => this.#sync(info),
    '2.121': ({ thecode }) => {
      const ads = GlobalRef.MgrLayADPrize;
      if (!thecode && ads.isOpen) ads.UpdateLay();
    },
  });

  get insInfo() {
    return this.#hunt.info;
  }
  stageData(id: number) {
    return this.m_Data.find(({ tpl }) => tpl.id === id);
  }
  GotedReward(id: number) {
    return (this.insInfo?.ggstepindex ?? 0) >= id;
  }
  #sync({ stepprize, finishedroundindex }: Adventure) {
    const isGot = (id: number) => stepprize.includes(id) || this.stageData(id)?.got === true; // none is given back
    const steps = rows(TplStageRwd).map((tpl) => ({ tpl, got: isGot(tpl.id), adGot: false }));
    this.m_Data = sorted(
      steps,
      ({ got }) => Number(got),
      ({ tpl }) => tpl.reqStage,
    );
    const next = this.m_Data.find(({ got }) => !got);
    this.dot(next !== undefined, 'RedEm_CJ1');
    this.dot(next !== undefined && finishedroundindex >= next.tpl.reqStage, 'RedEm_CJ2');
    this.Redraw();
    GlobalRef.MgrLayADPrize.UpdateLay();
  }
  override Opened() {
    this.ui.listRwds.scrollTo(0);
  }
  override DrawUI() {
    this.ui.listRwds.array = this.m_Data;
  }
}

type Kids = CellKids['RTStageCellRwd'];
/** Draws what all steps show alike; returns whether it is reached. */
function showStep(k: Omit<Kids, 'labGotTip'>, step: StageStep | FlagStep) {
  const flag = 'treeIndex' in step;
  const [have, need] = flag ? [step.curLev, step.reqLev] : [Hunt.getMe().passed, step.tpl.reqStage];
  k.labReqDesc.text = LT('达到#100574') + (flag ? ToLev(need) : need + LT('关#100330'));
  k.labProg.text = `${have}/${need}`;
  k.prog.value = have >= need ? 1 : have / need;
  k.listItems.array = flag ? step.rwd : step.tpl.rwdInfo;
  k.btnGoto.visible = have < need;
  k.btnGoto.tap = () => (flag ? GlobalRef.LayRwdArmyFlag.TurnOff() : GlobalRef.BattleSwitch.Turn2Combat());
  return have >= need;
}
cell('RTStageCellRwd', (k, step) => {
  const flag = 'treeIndex' in step;
  const reached = showStep(k, step);
  const got = flag ? step.hasGet : step.got;
  set(k.btnGet, { visible: reached && !got, disabled: flag && !step.next });
  k.labGotTip.visible = reached && got;
  k.btnGet.tap = () =>
    flag
      ? sendOnce(Cmd.claimGardenStep, { index: step.curIndex })
      : sendOnce(Cmd.campaign, { opttype: Ask.AOT_STEPPRIZE, param: step.tpl.id });
});
/** In the panel of advertisements: whichever step is tapped, the first that is left is taken. */
cell('RTStageCellRwdAD', (k, step) => {
  const channel = PlatformInterface.getMe();
  const reached = showStep(k, step);
  k.btnAD.visible = reached && !step.adGot && channel.CanShowAD;
  set(k.btnGet, { visible: reached && step.adGot, disabled: true, label: LT('已领取#100254') });
  k.btnAD.tap = () => {
    const index = GlobalRef.MgrLayADPrize.AdIdx;
    if (index) channel.ShowPlatAD(AD_KIND, LT('关卡奖励'), () => sendOnce(Cmd.claimStepByAd, { index }));
  };
});
