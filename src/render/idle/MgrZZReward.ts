// Rewards for stages that the player has passed.
import { TplStageRwd } from '#gen/tables';
import { zhandou7UI } from '#gen/ui';
import { type CmdIn, cell, FlowTextUtils, GlobalRef, type IconRecord, LT, MgrCmn, once, Parse2Itm, rows, send, ToLev } from '#kit';

/** A step of the campaign, or one of the army flag. */
export interface StageStep {
  tpl: TplStageRwd;
  got: boolean;
  adGot: boolean;
}
export interface FlagStep {
  /**
   * Its presence is what tells a `FlagStep` from a `StageStep` in the cell below, so a `StageStep`
   * must never carry a field of this name.
   */
  treeIndex: number;
  /** The next step that can be claimed. */
  curIndex: number;
  reqLev: number;
  curLev: number;
  rwd: readonly IconRecord[];
  hasGet: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTStageCellRwd: StageStep | FlagStep;
  }
}
const CLAIM = 4;

export class MgrZZReward extends MgrCmn<zhandou7UI> {
  static getMe = once(() => new MgrZZReward(zhandou7UI));
  override cfg = { free: true, hideSheildTip: true };
  m_Data: StageStep[] = [];
  insInfo: CmdIn['7.16'] | undefined;
  override on = this.msgs({
    LoadingStage1Comp: () => {
      this.m_Data = rows(TplStageRwd).map((tpl) => ({ tpl, got: false, adGot: false }));
    },
    '7.16': (info) => this.#sync(info),
    '2.121': ({ thecode }) => FlowTextUtils.StrErr('2.121', thecode),
  });
  /**
   * Searches by id because `#sync` reorders the list, so a position says nothing about the step.
   */
  stageData(id: number) {
    return this.m_Data.find((s) => s.tpl.id === id);
  }
  /** Taken through an advertisement. */
  GotedReward(id: number) {
    // One index covers all steps up to it: with 3, the ids 1 to 3 count as taken and 4 does not.
    return (this.insInfo?.ggstepindex ?? 0) >= id;
  }
  get passed() {
    return this.insInfo?.finishedroundindex ?? 0;
  }
  #sync(info: CmdIn['7.16']) {
    this.insInfo = info;
    // Claimable steps come first, then those not reached, then those taken. With 10 stages passed,
    // steps for 5 (taken), 10 and 20 end up as 10, 20, 5.
    const rank = ({ tpl, got }: StageStep) => (got ? 2 : this.passed >= tpl.reqStage ? 0 : 1);
    // Must run before the sort, which ranks by `got`. A step once marked stays marked, even if a
    // later message leaves it out.
    for (const step of this.m_Data) step.got ||= info.stepprize.includes(step.tpl.id);
    this.m_Data.sort((a, b) => rank(a) - rank(b) || a.tpl.reqStage - b.tpl.reqStage);
    // After the sort the first step speaks for the whole list: if it cannot be claimed, none can,
    // and if it is taken, all are. An empty list lights neither dot.
    const [first] = this.m_Data,
      can = first !== undefined && rank(first) === 0;
    this.dot(first?.got === false, 'RedEm_CJ1');
    this.dot(can, 'RedEm_CJ2', 'RedEm_CJ3');
    this.Redraw();
  }
  override Opened() {
    this.ui.listRwds.scrollTo(0);
  }
  override DrawUI() {
    this.ui.listRwds.array = this.m_Data;
  }
}
export const RTStageCellRwd = cell('RTStageCellRwd', (k, step) => {
  const flag = 'treeIndex' in step ? step : undefined,
    stage = 'tpl' in step ? step : undefined,
    need = flag?.reqLev ?? stage?.tpl.reqStage ?? 0,
    have = flag?.curLev ?? MgrZZReward.getMe().passed,
    got = flag?.hasGet ?? stage?.got ?? false;
  k.labReqDesc.text = LT(100574) + (flag ? ToLev(need) : need + LT(100330));
  k.labProg.text = `${have}/${need}`;
  // A step that needs nothing counts as full, which also avoids dividing by 0.
  k.prog.value = need ? have / need : 1;
  k.listItems.array = flag ? [...flag.rwd] : Parse2Itm(stage?.tpl.rwdInfo ?? '');
  // Progress is tested before `got`, so a step that is not reached offers the way to the battle
  // whatever its mark says.
  (have < need ? k.btnGoto : got ? k.labGotTip : k.btnGet).turnTo();
  // An army flag is claimed by `curIndex`, not by its `treeIndex`; a stage step goes by its table
  // id.
  k.btnGet.tap = () => (flag ? send('7.27', { index: flag.curIndex }) : send('7.14', { opttype: CLAIM, param: stage?.tpl.id ?? 0 }));
  k.btnGoto.tap = () => GlobalRef.s_FunEntry?.Turn2Combat();
});
