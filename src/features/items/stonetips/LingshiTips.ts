/*
 * Shows the tip of a stone that comes with the server's record, and offers to change or forge it.
 * Open stores the flags and the card id before it opens the tip; Draw fills the panel from the
 * record and ends in UpdataBtn, which turns the flags into visible buttons. The change button
 * reads the stored card id only when it is tapped, so the values of the latest Open count.
 */
import { LingShiTpl } from '#gen/tables';
import { LingshiTipsUI } from '#gen/ui';
import { ActionTip, GameArguments, GlobalRef, once, ornamentBonus, REFINED, row, set } from '#kit';
import type { StoneRecord } from '#refs';
import { drawKind } from './Lingshitip.ts';

/** One stone, with its level and the attributes that were rolled for it. */
export class LingshiTips extends ActionTip<LingshiTipsUI, StoneRecord> {
  static getMe = once(() => new LingshiTips(LingshiTipsUI));
  m_FromBag = true;
  m_HideBtn = false;
  /** Card id of the hero who wears it. */
  m_CardID = 0;

  /**
   * The record's own index and cardid come first; info.pos and m_CardID stand in only when these
   * are undefined, so a slot of 0 is kept.
   */
  override tap = this.taps({
    btnChange: this.lastAction(({ info, index = info.pos, cardid = this.m_CardID }) =>
      GlobalRef.s_Lingshichange.open({ index, equip: info, cardid }),
    ),
    btnforge: this.lastAction((stone) => GlobalRef.s_Lingshiop.open({ ...stone, cardonlyid: GlobalRef.MgrHeroLay.currID })),
  });
  /** Takes the arguments of the other tips of worn things; `hideButtons` alone decides on the buttons. */
  Open(stone: StoneRecord, _showButtons = true, fromBag = true, hero = 0, hideButtons = false) {
    // Set before open, since Draw reads the flags through UpdataBtn.
    this.m_FromBag = fromBag;
    this.m_CardID = hero;
    this.m_HideBtn = hideButtons;
    this.open(stone);
  }
  override Draw(stone: StoneRecord) {
    const { ui } = this;
    const { baseid, onlyid, attr } = stone.info;
    const star = row(LingShiTpl, baseid)?.star ?? 0;
    const base = attr?.baseattr;
    const rolled = attr?.exattrs.filter(({ attrtype }) => attrtype) ?? [];
    const score = GlobalRef.s_CEquipMgr.GetScore(stone);
    ui.boxItem.dataSource = stone;
    drawKind(ui, baseid);
    // Must follow drawKind, which has just written the score of the row; the computed one replaces
    // it only if there is one.
    if (score !== undefined) ui.labCP.text = String(score);
    set(ui.labOnlyID, { text: `${baseid}/${onlyid}`, visible: GameArguments.IsDebug });
    ui.listBaseAttr.array = base?.attrtype ? [{ type: base.attrtype, value: base.attrvalue, QHval: ornamentBonus(stone.info, base) }] : [];
    // An order of 0 falls back to the star of the row, and a nor of 0 to REFINED.
    ui.listRandomAttr.array = rolled.map((attr) => ({
      type: attr.attrtype,
      value: attr.attrvalue,
      QHval: ornamentBonus(stone.info, attr),
      order: attr.order || star,
      nor: attr.nor || REFINED,
    }));
    ui.boxBaseAttr.visible = ui.listBaseAttr.array.length > 0;
    ui.boxRandomAttr.visible = ui.listRandomAttr.array.length > 0;
    ui.imgTipChange.visible = stone.better ?? false;
    ui.imgTipForge.visible = stone.forge ?? false;
    this.UpdataBtn();
  }
  UpdataBtn() {
    const { boxBtn, btnChange, btnforge } = this.ui;
    boxBtn.visible = !this.m_HideBtn;
    btnChange.visible = !this.m_FromBag;
    btnforge.visible = true;
    boxBtn.renderBtns();
  }
}
