// Turns an artifact into another one of its quality, which keeps its level.
import { TblItem } from '#gen/tables';
import { xianqihuanhuaUI } from '#gen/ui';
import { Cmd, type EntityItem, FlowTextUtils, GlobalRef, once, rows, sendOnce, TipsCmn, tellHeld } from '#kit';
import { latest } from '../pieces.ts';
import { become, FindLbGodWeapon, shownHero } from './artifacts.ts';

/**
 * Opens the tip without buttons, as it also shows artifacts that the player could get but does not
 * have yet.
 */
const tell = (item: EntityItem) => GlobalRef.LayGodWeapon.Open(item, false, false);

/** It stays open for a further change. */
export class TipsFairyRelist extends TipsCmn<xianqihuanhuaUI, EntityItem> {
  static getMe = once(() => new TipsFairyRelist(xianqihuanhuaUI));
  #chosen = 0;
  override onOpen = this.whileOpen({
    '3.184': ({ thecode }) => {
      if (thecode) return;
      // A refusal leaves the choice as it was; after a success it is cleared, and a new one must
      // be made before the next change.
      this.#chosen = 0;
      this.untilClosed.effect(this.ui.box1, 11097, 'texiao2');
      this.Redraw();
    },
    itemCmdUpdateBagItem: () => this.Redraw(), // what the bag is told of it may come after the answer
  });
  override tap = this.taps({ btnDone: this.action((item) => this.#change(latest(item))) });
  override InitLay() {
    const { listFairy } = this.ui;
    // The item is read before the index is put back to -1, so the list keeps no selection of its
    // own and `chosen` alone marks the cell. An index without an item, such as -1, changes
    // nothing.
    listFairy.selectHandler = (index) => {
      const one = listFairy.array[index]?.item;
      listFairy.selectedIndex = -1;
      if (!one) return;
      this.#chosen = one.dwBaseId;
      this.Redraw();
    };
    tellHeld(listFairy, (held) => tell(held.item));
  }
  override BeforeTurnOn() {
    this.#chosen = 0;
  }
  #change({ i64Id: srcitemonlyid }: EntityItem) {
    // 0 stands for no choice. The gray button does not replace this check, which tells the player
    // what to do.
    if (!this.#chosen) FlowTextUtils.messageLocal('请选择要转换的神器');
    else sendOnce(Cmd.exchangeArtifact, { cardonlyid: shownHero(), targetitemid: this.#chosen, srcitemonlyid }, `piece ${srcitemonlyid}`);
  }
  override Draw(told: EntityItem) {
    const { ui } = this;
    const item = latest(told);
    // Has to come before the list and the button are built, as both read the choice.
    if (item.dwBaseId === this.#chosen) this.#chosen = 0; // it has become that
    const { quality = 0, type = 0, subType = 0 } = item.baseInfo ?? {};
    // Only items that match in quality, type and subtype are offered, without the one it already
    // is.
    const others = rows(TblItem, { quality, type, subType }).filter(({ id }) => id !== item.dwBaseId);
    ui.box1.dataSource = item;
    ui.box1.tap = () => tell(item);
    ui.labCard.text = FindLbGodWeapon(item.dwBaseId)?.type ?? '';
    // Each candidate is a new item with the id and level of the present piece, so its tip shows
    // what the change would give while the piece itself stays untouched.
    ui.listFairy.array = others.map(({ id }) => ({ item: become(id, item), chosen: id === this.#chosen }));
    ui.btnDone.gray = !this.#chosen;
  }
}
