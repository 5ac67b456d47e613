import type { pbSimpleRankInfoEx } from '#gen/net';
import {
  ActionID,
  cell,
  FeatureUtils,
  FProcMgr,
  GameAction,
  GlobalRef,
  InsMapType,
  idOf,
  LT,
  once,
  PlatformInterface,
  provide,
  showFigure,
  showRank,
  TypeOfFight,
} from '#kit';
import { MgrKFJJ } from './MgrKFJJ.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RTKFJJTarInfo: pbSimpleRankInfoEx;
  }
}
cell('RTKFJJTarInfo', {
  draw(k, { basemsg: who }) {
    if (!who) return;
    showRank(k.imgRank, k.labRank, who.rank + 1);
    k.labName.text = PlatformInterface.getMe().fakeSrvName(who.name);
    k.labCP.text = LT('战力：#100473') + who.fightscore;
    showFigure(k.boxModel, who.bodyid ? FeatureUtils.getCosUIModel(who.bodyid) : undefined);
  },
  empty(k) {
    k.labName.text = LT('虚位以待#100318');
    k.labCP.text = '';
    showRank(k.imgRank, k.labRank, 0, '');
    showFigure(k.boxModel, undefined);
  },
});
provide('s_KF_Race', MgrKFJJ.getMe);
provide(
  's_KF_RaceField',
  once(() => new FProcMgr(InsMapType.IMT_TianTi, { back: () => GlobalRef.s_KF_Race, over: () => MgrKFJJ.getMe().tellResult() })),
);
GameAction.add({
  [ActionID.FID_KuafuLadder]: () => MgrKFJJ.getMe().enter(),
  [ActionID.LadderFight]: ({ value = '' }) => GlobalRef.s_Video?.replayVideo(TypeOfFight.TF_LAD, idOf(value)),
});
