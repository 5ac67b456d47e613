// All kinds of bosses in one place.
import { TplBossEntran, TplFuncOpen } from '#gen/tables';
import { bosslistUI } from '#gen/ui';
import { cell, FeatureUtils, FunctionID, GlobalRef, isUnlocked, lockText, MgrCmn, notYet, once, row, rows, set, showFigure } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    RTBOSSEnter: TplBossEntran;
  }
}
/** Who receives the visitor. */
const HOST = 102300;
const modes = () => {
  const { s_PBoss, s_VBoss, s_MBoss, s_WBoss, RBUIMgr } = GlobalRef;
  return [s_PBoss, s_VBoss, s_MBoss, s_WBoss, RBUIMgr && { TurnOn: () => RBUIMgr.OpenLast(), OpenLast: () => RBUIMgr.OpenLast() }];
};

export class MgrBossList extends MgrCmn<bosslistUI> {
  static getMe = once(() => new MgrBossList(bosslistUI));
  override fun = FunctionID.FID_Bossrukou;
  override cfg = { free: true };
  /** The one that the player has entered last. */
  m_LastType = 0;

  override DrawUI() {
    const { ui } = this;
    const boxes = [ui.bossBox1, ui.bossBox2, ui.bossBox3, ui.bossBox4, ui.bossBox5];
    const entries = rows(TplBossEntran);
    for (const [n, box] of boxes.entries()) {
      box.dataSource = entries[n];
      box.tap = () => this.OnClick(n + 1);
    }
  }
  override InitLay() {
    showFigure(this.ui.boxModel, FeatureUtils.getUIModel(HOST, false));
  }
  OnClick(type: number) {
    this.m_LastType = type;
    const mode = modes()[type - 1];
    if (mode) mode.TurnOn();
    else notYet();
  }
  /** After a fight: the mode stands on top of the others again. */
  TurnOnLast() {
    const opened = this.TurnOn();
    if (opened) modes()[this.m_LastType - 1]?.OpenLast();
    return opened;
  }
}
/** Until it opens, the player reads what it waits for. */
cell('RTBOSSEnter', (k, { desc, rwds, func }, self) => {
  const locked = !isUnlocked(func);
  k.name.text = row(TplFuncOpen, func)?.funcName ?? '';
  k.labDesc.html = desc;
  k.listItems.array = rwds;
  k.listItems.visible = !locked;
  k.listItems.renderHandler = (item) => set(item, { tap: (touch) => self.tap?.(touch) }); // a tap anywhere goes in
  k.imgMask.visible = locked;
  k.open.text = lockText(func);
});
