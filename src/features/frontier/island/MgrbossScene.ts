// A monster of the island, seen from close by: what it brings, what it costs, and the way to fight it.
import { xsdMonsterUI } from '#gen/ui';
import { cell, FeatureUtils, GlobalData, GlobalID, type IdCount, once, showFigure, showIcon, TipsCmn } from '#kit';
import { type IslandMonData, percent } from './IslandScene.ts';
import { ELITE, TOKEN } from './rules.ts';

interface Met extends IslandMonData {
  /** The same one, as others have left it by now. */
  now(): IslandMonData | undefined;
  fight(): void;
  /** Arranges the line-up first. */
  arrange(): void;
}
export class MgrbossScene extends TipsCmn<xsdMonsterUI, Met> {
  static getMe = once(() => new MgrbossScene(xsdMonsterUI));
  override onOpen = this.whileOpen({ ownedChanged: () => this.Redraw(), '31.19': () => this.Redraw() });
  override cfg = { free: true, hideSheildTip: true };
  override tap = this.taps({
    btnBuzhen: () => this.m_Data?.arrange(),
    btnChlg: () => this.m_Data?.fight(),
  });
  protected override now(met: Met) {
    const now = met.now();
    return now && { ...met, ...now };
  }
  override Draw({ bossMsg, tbl }: Met) {
    const { ui } = this;
    const token = GlobalID.getVal(TOKEN);
    showFigure(ui.boxModel, FeatureUtils.getUIModel(tbl.zhanshimodel));
    ui.labName.text = tbl.name;
    ui.barHP.width = (bossMsg.nowhp / bossMsg.maxhp || 0) * ui.diHP.width;
    ui.labHP.text = percent(bossMsg);
    ui.listChlg.array = [
      { rwd: tbl.rwdOnce, flag: false },
      { rwd: tbl.rwdKill, flag: true },
    ].filter(({ rwd }) => rwd.length);
    ui.boxcost1.visible = tbl.type === ELITE;
    ui.Icon.itemID = token;
    ui.labcout1.text = `${GlobalData.GetBag.GetItemCnt(token)}/1`;
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    /** For each part of the damage, or with the `flag` for the end of the monster. */
    itemxsdboss: { rwd: readonly IdCount[]; flag: boolean };
  }
}
cell('itemxsdboss', (k, { rwd: [item], flag }) => {
  showIcon(k.ctn, item && { id: item.id, cnt: 1 });
  k.title.visible = flag;
  k.title1.visible = !flag;
  k.labcount.text = flag ? String(item?.cnt ?? '') : '按伤害发放';
});
