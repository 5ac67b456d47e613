// An ornament is made after a recipe, out of two materials.
import { DuiHuanTpl } from '#gen/tables';
import { lingshidazaoUI } from '#gen/ui';
import { Cmd, cell, costOf, EntityItem, GlobalRef, once, row, sendOnce, set, showIcon, TipsCmn } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    RTEquipOp2: EntityItem;
  }
}
cell('RTEquipOp2', (k, item) => {
  const icon = showIcon(k.ctn, item);
  if (icon) icon.tap = () => GlobalRef.Lingshitip.openlay(item, true);
  k.name.text = item.baseInfo?.name ?? '';
});

/** Opened for the item that names the recipe. */
export class LingShidazao extends TipsCmn<lingshidazaoUI, EntityItem> {
  static getMe = once(() => new LingShidazao(lingshidazaoUI));
  /**
   * A code of 0 means that it was made, and the window closes; any other code leaves it open.
   */
  override onOpen = this.whileOpen({
    '2.6:3.156': ({ code }) => code || this.TurnOff(),
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  override tap = this.taps({ btnUp: () => sendOnce(Cmd.makeOrnament, { idx: this.#recipe?.index ?? 0, num: 1 }) });
  /**
   * Undefined when the item's changeType has no row; Draw then shows neither result nor cost.
   */
  get #recipe() {
    return row(DuiHuanTpl, this.m_Data?.baseInfo?.changeType ?? 0);
  }
  override Draw({ swhislev, swlev, swskillinfo, gems }: EntityItem) {
    const { rwd: [made] = [], type = [] } = this.#recipe ?? {};
    // Previews the result with what the opened item already carries: its swhislev, swlev,
    // swskillinfo and gems are laid over a new item of the made kind, so the opened one is not
    // changed.
    this.ui.OldEquip.dataSource = made && set(new EntityItem(made.id), { swhislev, swlev, swskillinfo, gems });
    this.ui.boxCost.dataSource = type.map(costOf);
  }
}
