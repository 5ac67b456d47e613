// The tips of the equipment of heroes and lords, and of divine weapons.
import { daojutips8UI } from '#gen/ui';
import {
  Cmd,
  type EntityItem,
  type EquipSlot,
  FunctionID,
  GetEquipScore,
  GlobalData,
  GlobalRef,
  ItemEm,
  ItemOper,
  isDivine,
  isLords,
  isUnlocked,
  mayEnter,
  once,
  send,
  showDesc,
} from '#kit';
import { EquipSheet, type Piece } from './EquipSheet.ts';

/**
 * Asks whether the item can stack, not how many are held; an item without a table row counts as
 * single.
 */
const stacks = (item: EntityItem) => (item.baseInfo?.overlapCount ?? 1) > 1;

/** Tells of a piece of equipment, and offers what can be done with it where it is. */
export class TipEquips extends EquipSheet {
  static getMe = once(() => new TipEquips(daojutips8UI));

  /**
   * Taking off and changing go through methods, so the lord's tip can override those two and keep
   * this table.
   */
  override tap = this.taps({
    btnTip: this.action((item) =>
      showDesc(
        isDivine(item)
          ? '选择同部位的装备作为材料，可提升神兵的铸灵进度；进度满后可突破为更高阶的神兵。'
          : '1、装备可提升英雄属性，品质越高属性越强。2、集齐同一套装可激活套装属性。',
      ),
    ),
    btnCom: this.action((item) => GlobalRef.s_EquipMerage.openItem(item)),
    btnSkill: this.action(() => GlobalRef.RuneSkillPanelLeadrole.TurnOn()),
    btnInlay: this.action((item) => this.#inlay(item)),
    btnOff: this.lastAction((item) => this.SendTakeOff(item)),
    btnSell: this.lastAction((item) => this.OnClickBtnSell(item)),
    btnTrans: this.lastAction((item) => GlobalRef.s_EquipTrans.open(item)),
    btnChange: this.lastAction((equip) => this.OpenEquipListLay({ index: equip.equipInfo?.index ?? 0, equip, cardid: this.m_HeroID })),
    btnLordSoldAll: this.lastAction(() => GlobalRef.LordEquipSellTip.open()),
  });

  /**
   * The three fields must be set before open(), because Draw reads them to choose buttons, suit
   * count and job rows. By default the piece lies in the bag and is shown for no hero.
   */
  Open(item: Piece, showButtons = true, fromBag = true, _worn = false, hero = 0) {
    this.m_bShowBtn = showButtons;
    this.m_bFromBag = fromBag;
    this.m_HeroID = hero;
    this.open(item);
  }
  override Draw(item: Piece) {
    const { LayObserv, MgrHeroLay } = GlobalRef;
    const { boxBtn } = this.ui;
    super.Draw(item);
    // A piece with no id of its own gets no buttons, whatever the opener allowed.
    boxBtn.visible = this.m_bShowBtn && Boolean(item.i64Id) && !LayObserv.isOpen && !MgrHeroLay.isGem;
    if (boxBtn.visible) this.refreshBtn(item);
  }
  /**
   * Where the piece lies decides most buttons: a hero's worn piece can be taken off or changed,
   * while merging and selling are for the bag.
   */
  refreshBtn(item: Piece) {
    const { ui, m_bFromBag: fromBag } = this;
    const { s_EquipMerage, MgrGem } = GlobalRef;
    const heroes = !isLords(item);
    const takesGem = Boolean(item.equipInfo?.inlayGem);
    ui.btnCom.visible = heroes && fromBag && s_EquipMerage.CanMerage(item.dwBaseId);
    ui.btnSell.visible = fromBag && item.baseInfo?.subType === ItemEm.ItemEm_Sub_Wuqi;
    ui.btnOff.visible = ui.btnChange.visible = heroes && !fromBag;
    ui.changeTip.visible = ui.btnChange.visible && this.Showtip(item);
    ui.btnTrans.visible = heroes;
    // In the bag the button waits until gems are unlocked. On a worn piece it shows earlier, and
    // #inlay checks entry when tapped.
    ui.btnInlay.visible = heroes && takesGem && !stacks(item) && (!fromBag || isUnlocked(FunctionID.FID_SysGem));
    ui.btnLordSold.visible = ui.btnLordSoldAll.visible = !heroes && fromBag;
    this.dot(!fromBag && takesGem && MgrGem.ChkEquipGem(item), 'RedEm_Baoshi12');
    ui.boxBtn.renderBtns();
  }
  /** Whether the player has a better piece for the same slot. */
  Showtip(item: Piece) {
    const { type, index = 0 } = item.equipInfo ?? {};
    if (isLords(item)) return Boolean(GlobalRef.s_Lord.getMaxEquip(index, item));
    const score = GetEquipScore(item);
    const fits = ({ equipInfo }: EntityItem) => equipInfo?.type === type && equipInfo?.index === index;
    // Only a strictly higher score counts: against a piece of 500, another of 500 raises no hint,
    // but 501 does. The piece can therefore never beat itself.
    return [...GlobalData.GetBag.items.values()].some((other) => fits(other) && !isLords(other) && GetEquipScore(other) > score);
  }

  OnClickBtnSell(item: Piece) {
    // A stackable piece goes to a tip of its own; any other is sold as a list of one.
    if (stacks(item)) GlobalRef.TipSellCardSoul.open(item);
    else GlobalRef.ManagerItemSell.open4Sell([item]);
  }
  SendTakeOff(item: Piece) {
    ItemOper.takeOffItem(item);
  }
  OpenEquipListLay(slot: EquipSlot) {
    GlobalRef.LayEquipChange.open(slot);
  }
  /** The tip stays: the list of gems closes it when something has changed. */
  #inlay(item: Piece) {
    if (!mayEnter(FunctionID.FID_SysGem)) return;
    GlobalRef.MgrGemChange.Open(item);
  }
}

/** On the lord's screens: taking off and changing concern the lord who is shown. */
export class EquipTipLeadrole extends TipEquips {
  /**
   * Needs its own getMe, since the inherited one would hand out the plain TipEquips.
   */
  static override getMe = once<TipEquips>(() => new EquipTipLeadrole(daojutips8UI));

  /**
   * The lord's id is read at the moment of the tap, not when the tip was opened.
   */
  override SendTakeOff({ i64Id: itemid }: Piece) {
    send(Cmd.takeOffPiece, { itemid, cardonlyid: GlobalRef.s_Lord.curOnlyid });
  }
  override OpenEquipListLay(slot: EquipSlot) {
    GlobalRef.EquiplistPanelLeadrole.open(slot);
  }
}

/** In the panels that work on a piece: it only tells. */
export class EquipTipTuPo extends TipEquips {
  static override getMe = once(() => new EquipTipTuPo(daojutips8UI));

  /**
   * Draw calls this right after showing the button box, so hiding it here wins even if the opener
   * asked for buttons.
   */
  override refreshBtn() {
    this.ui.boxBtn.visible = false;
  }
}
