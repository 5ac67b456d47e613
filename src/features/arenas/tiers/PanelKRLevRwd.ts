// What each tier brings: once when it is reached, and at the end of the season.
import { TplKRLev } from '#gen/tables';
import { chaofanduanwei4UI } from '#gen/ui';
import { cell, type IdCount, MgrCmn, once, rows } from '#kit';
import { showTier } from './levels.ts';
import { Season } from './Season.ts';

/**
 * Lists the rewards of the tiers, for reaching them on the first tab and for the end of the season
 * on the second. It sends no request: the rewards come from the table and the player's tier from
 * Season, and changing the tab simply draws again.
 */
declare module '#gen/ui' {
  interface CellRecords {
    RTCFLvRwd: { tier: TplKRLev; rwds: readonly IdCount[] };
  }
}
export class PanelKRLevRwd extends MgrCmn<chaofanduanwei4UI> {
  static getMe = once(() => new PanelKRLevRwd(chaofanduanwei4UI));
  override InitLay() {
    this.ui.tabRwdType.selectHandler = () => this.DrawUI();
  }
  override Opened() {
    this.ui.tabRwdType.selectedIndex = 0;
  }
  override DrawUI() {
    const { ui } = this;
    const seasonal = ui.tabRwdType.selectedIndex === 1;
    const own = Season.getMe().tier;
    // The highest tier comes first. The reversal makes a copy, so the table's own order, on which
    // other lookups rely, stays as it is.
    ui.listLevRwd.array = rows(TplKRLev)
      .toReversed()
      .map((tier) => ({ tier, rwds: seasonal ? tier.seasonRwd : tier.levRwd }))
      .filter(({ rwds }) => rwds.length > 0);
    ui.labFirstDesc.visible = !seasonal;
    ui.labSeasonRwd.visible = ui.listMyRwd.visible = seasonal;
    ui.labCurLev.text = own?.name ?? '';
    // Empty as long as the player's tier is not known.
    ui.listMyRwd.array = own?.seasonRwd ?? [];
  }
}
cell('RTCFLvRwd', (k, { tier, rwds }) => {
  showTier(k.imgLev, tier, true);
  k.labLevName.text = tier.name;
  k.listRwd.array = rwds;
});
