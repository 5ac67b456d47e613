// The best six of a season.
import type { stDwrTopRankDetail } from '#gen/net';
import { TblQuanju } from '#gen/tables';
import { chaofanduanwei2UI } from '#gen/ui';
import { cell, FeatureUtils, GetNumArr, LT, levelAndPower, MgrCmn, once, PlatformInterface, row, showFigure, showRank } from '#kit';
import { ask, KFChaoFanOp, Season } from './Season.ts';
import { Seasons } from './Seasons.ts';

/**
 * Shows the six best players of a chosen season, each with figure, title, level and power. Opening
 * the panel chooses a season, Seasons calls back to send the request, and '31.80' fills #best for
 * DrawUI. The rank is not taken from the server but from the place in its list, so that order must
 * be kept.
 */
type Legend = stDwrTopRankDetail & { readonly rank: number };
declare module '#gen/ui' {
  interface CellRecords {
    RTCFTopCell: Legend;
  }
}
export class PanelKRTopPlayer extends MgrCmn<chaofanduanwei2UI> {
  static getMe = once(() => new PanelKRTopPlayer(chaofanduanwei2UI));
  #seasons: Seasons | undefined;
  #best: readonly stDwrTopRankDetail[] = [];
  override on = this.msgs({
    '31.80': ({ infos }) => {
      this.#best = infos;
      this.Redraw();
    },
  });
  override InitLay() {
    // The callback reads #seasons only when it runs. The constructor does not call it, so the
    // field is set by then.
    this.#seasons = new Seasons(this.ui, () => this.asks('season', () => ask(KFChaoFanOp.KFChaoFanOp_Tops, this.#seasons?.chosen)));
  }
  /** The present season is not over yet. */
  override Opened() {
    // In the first season this asks for 0, which choose raises to 1.
    this.#seasons?.choose(Season.getMe().number - 1);
  }
  override DrawUI() {
    const { ui } = this;
    const titles = GetNumArr(row(TblQuanju, 599)?.desc, '|');
    for (const [n, box] of [ui.boxTop1, ui.boxTop2, ui.boxTop3, ui.boxTop4, ui.boxTop5, ui.boxTop6].entries()) {
      const who = this.#best[n];
      // A title of 0 also gives way to the one set for that place in the table. A place without a
      // player gets no data, and the cell's empty branch clears it.
      box.dataSource = who && { ...who, rank: n + 1, title: who.title || (titles[n] ?? 0) };
    }
  }
}
cell('RTCFTopCell', {
  draw(k, who) {
    showRank(k.imgRank, k.labRank, who.rank);
    showFigure(k.boxModel, FeatureUtils.getCosUIModel(who.nBodyId, false, who.title));
    k.labName.text = PlatformInterface.getMe().fakeSrvName(who.szName);
    k.labCP.text = levelAndPower(who.lev, who.scoreVal);
  },
  empty(k) {
    showRank(k.imgRank, k.labRank, 0, '');
    showFigure(k.boxModel, undefined);
    k.labName.text = LT('虚位以待#100318');
    k.labCP.text = '';
  },
});
