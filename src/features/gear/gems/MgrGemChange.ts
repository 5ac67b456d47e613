// The gems that fit a piece of equipment: one is put in, or taken out.
import { baoshigenghuanUI } from '#gen/ui';
import { cell, type EntityItem, GlobalRef, LT, once, set, showIcon, sorted, TipsCmn } from '#kit';
import { carvedOf, type Gem, gemOf, MgrGemOp, skillsOf } from './MgrGemOp.ts';

/**
 * One row of the window. The same cell serves the gem inside and those in the bag; `inlaid` picks
 * the label and `choose` brings the matching request.
 */
interface Choice {
  gem: Gem;
  inlaid: boolean;
  choose(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RGBSBag: Choice;
  }
}
cell('RGBSBag', (k, { gem, inlaid, choose }) => {
  const { tpl } = gem;
  const carved = carvedOf(gem);
  const icon = showIcon(k.ctn, gem.data);
  // The last argument hides the buttons of the tip, so from here it only informs.
  if (icon) icon.tap = () => GlobalRef.LayGemTip.open(gem, null, false, false, true);
  k.name.text = tpl?.name ?? '';
  k.score.text = String(tpl?.score ?? 0);
  k.attr.array = [...(tpl?.attr ?? []), ...(carved ? [carved] : [])];
  k.skill.array = skillsOf(gem);
  set(k.btnOper, { label: LT(inlaid ? '卸下#100682' : '镶嵌'), tap: choose });
});

export class MgrGemChange extends TipsCmn<baoshigenghuanUI, EntityItem> {
  static getMe = once(() => new MgrGemChange(baoshigenghuanUI));
  override onOpen = this.whileOpen({ gemsChanged: () => this.Redraw(), '3.28': () => this.Redraw() });

  Open(piece: EntityItem) {
    return this.open(piece);
  }
  /**
   * Sends the request first, then closes this window and the equipment tip, without waiting for
   * the answer.
   */
  #done(run: () => void) {
    run();
    this.TurnOff();
    GlobalRef.TipEquips.TurnOff();
  }
  override Draw(piece: EntityItem) {
    const { ui } = this;
    const gems = MgrGemOp.getMe();
    // The piece may have changed since the window was opened, so its gem is read from the present
    // state; the given piece serves if none is found.
    const now = gems.piece(piece.i64Id) ?? piece;
    const [held] = now.gems;
    const inlaid = held?.gemitemid ? gemOf(held) : undefined;
    const fitting = gems.GetGemBag().filter(({ tpl }) => tpl?.pos === piece.equipInfo?.index);
    ui.boxEquip.dataSource = inlaid && { gem: inlaid, inlaid: true, choose: () => this.#done(() => gems.takeOut(inlaid)) };
    // Highest level first, then the higher id. Among equals the last key is false for a carved
    // gem, and false sorts before true, so carved ones lead.
    ui.listBag.array = sorted(
      fitting,
      ({ tpl }) => -(tpl?.lev ?? 0),
      ({ tpl }) => -(tpl?.id ?? 0),
      (gem) => carvedOf(gem) === undefined,
    ).map((gem) => ({ gem, inlaid: false, choose: () => this.#done(() => gems.inlay(gem.gemonlyid, piece.i64Id)) }));
    ui.imgNil.visible = !fitting.length;
  }
}
