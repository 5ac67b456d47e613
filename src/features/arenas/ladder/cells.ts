// Whom the ladder lets the player challenge.
import type { pbSimpleRankInfoEx } from '#gen/net';
import { cell, FeatureUtils, LT, PlatformInterface, ShowPower, showFigure, showRank } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    RTKFJJTarInfo: pbSimpleRankInfoEx;
  }
}
cell('RTKFJJTarInfo', {
  draw(k, { basemsg: who }) {
    if (!who) return;
    showRank(k.imgRank, k.labRank, who.rank + 1, `第${who.rank + 1}名`);
    k.btnFight.visible = true; // the card takes its taps
    k.labName.text = PlatformInterface.getMe().fakeSrvName(who.name);
    k.labCP.text = LT('战力：#100473') + ShowPower(who.fightscore);
    const figure = who.onlyid ? FeatureUtils.getCosUIModel : FeatureUtils.getUIModel; // robots have a model instead of a look
    showFigure(k.boxModel, who.bodyid ? figure(who.bodyid, true) : undefined);
  },
  empty(k) {
    k.labName.text = LT('虚位以待#100318');
    k.labCP.text = '';
    showRank(k.imgRank, k.labRank, 0, '');
    k.btnFight.visible = false;
    showFigure(k.boxModel, undefined);
  },
});
