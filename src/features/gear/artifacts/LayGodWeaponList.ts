// The artifact that a hero carries, and those that he could.
import { fairybagUI } from '#gen/ui';
import { cell, type EntityItem, GlobalRef, once, showIcon, TipsCmn, takeOff, wear } from '#kit';
import { FindLbGodWeapon, idle, levelOf, shownHero, wornBy } from './artifacts.ts';

/**
 * Tells the type checker what this cell is fed with, so that `boxEquip` and `listBag` below must
 * hand over both fields.
 */
declare module '#gen/ui' {
  interface CellRecords {
    RTAbiFBagCell: { equip: EntityItem; worn: boolean };
  }
}
cell('RTAbiFBagCell', (k, { equip, worn }) => {
  const { name = '', type = '' } = FindLbGodWeapon(equip.dwBaseId) ?? {};
  const now = levelOf(equip);
  const icon = showIcon(k.ctn, equip);
  // `worn` stands in the place of `buttons` here: the tip of the worn one has its buttons, that of
  // one in the bag has none.
  if (icon) icon.tap = () => GlobalRef.LayGodWeapon.Open(equip, worn, false);
  k.name.text = `${name}(${type})${equip.param1 ? `+${equip.param1}` : ''}`;
  k.score.text = `战力：${now?.cp ?? 0}`;
  k.attr.array = now?.attr ?? [];
  k.btnInten.visible = worn;
  k.btnInten.tap = () => GlobalRef.LayGodWeaponInten.open(equip);
  k.btnOper.label = worn ? '卸下' : '穿戴';
  k.btnOper.tap = () => {
    // Both functions take the same argument, so one call serves either way. The list closes right
    // after it, without waiting for an answer.
    (worn ? takeOff : wear)({ equip, owner: shownHero(), worn });
    LayGodWeaponList.getMe().TurnOff();
  };
});

export class LayGodWeaponList extends TipsCmn<fairybagUI, { equip?: EntityItem | undefined }> {
  static getMe = once(() => new LayGodWeaponList(fairybagUI));
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw(), '3.184': () => this.Redraw() });
  OpenLay(slot: { equip?: EntityItem | undefined }) {
    return this.open(slot);
  }
  /**
   * What was handed to `OpenLay` is not read: the worn one and the idle ones are looked up anew at
   * each drawing, so a redraw is enough after a change.
   */
  override Draw() {
    const { ui } = this;
    const equip = wornBy(shownHero());
    const others = idle();
    ui.boxEquip.dataSource = equip && { equip, worn: true };
    ui.listBag.array = others.map((item) => ({ equip: item, worn: false }));
    ui.boxNil.visible = !equip && !others.length;
  }
}
