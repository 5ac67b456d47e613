// The forge for a single piece, wherever it lies.
import { shenbingUI, shenzhuang4UI } from '#gen/ui';
import { type EntityItem, GlobalRef, once, TipsCmn } from '#kit';
import { levelStars } from '../levelStars.ts';
import { findPiece, latest } from '../pieces.ts';
import { levelRows, levelWords, operate, priceOf, Strengthen, stepOf } from './forge.ts';
import { Infusion } from './Infusion.ts';

/**
 * Compared with `parm2` of the reply; replies with another value there leave the weapon as it is.
 */
const INFUSE = 0;

/** A divine weapon devours others. */
export class MgrShenbing extends TipsCmn<shenbingUI, EntityItem> {
  static getMe = once(() => new MgrShenbing(shenbingUI));
  readonly #infusion = new Infusion(this);
  override on = this.msgs({
    '2.6:3.140': ({ code, parm1, parm2, parm3 }) => {
      // A code other than zero means failure. `parm1` is the id of the weapon, and `parm3` its new
      // total, which replaces `nparm` and is not added to it.
      const weapon = code || parm2 !== INFUSE ? undefined : findPiece(parm1);
      if (!weapon) return;
      weapon.nparm = Number(parm3);
      GlobalRef.MgrHeroLay.refresh();
    },
  });
  override onOpen = this.whileOpen({ '2.6:3.140': () => this.#infusion.done(), itemCmdUpdateBagItem: () => this.Redraw() });
  override tap = this.taps({ btnfixsoul: () => this.#infusion.choose(), btnbreak: () => this.#infusion.go() });
  /**
   * `m_Data` is the piece as it was told at opening; `latest` gives its present state, which the
   * infusion is drawn from.
   */
  get piece() {
    return this.m_Data && latest(this.m_Data);
  }
  override BeforeTurnOn() {
    this.#infusion.begin();
  }
  override Draw(weapon: EntityItem) {
    this.ui.boxItem.dataSource = weapon;
    this.#infusion.draw(this.piece);
  }
}
/** A piece rises by a level at a time; the forge hears of it, and says what went wrong. */
export class TipEquipInten extends TipsCmn<shenzhuang4UI, EntityItem> {
  static getMe = once(() => new TipEquipInten(shenzhuang4UI));
  override onOpen = this.whileOpen({
    '3.180': ({ thecode }) => {
      // Zero is success, and only then does the effect play. The redraw below follows in both
      // cases.
      if (!thecode) this.untilClosed.effect(this.ui.boxItem, 11097, 'texiao2');
      this.Redraw();
    },
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  override tap = this.taps({ btnIntens: () => this.m_Data && operate(this.m_Data, Strengthen) });
  override Draw(told: EntityItem) {
    const { ui } = this;
    const piece = latest(told);
    const { szTpl } = piece;
    // There are three cases. Without a step the piece cannot be strengthened, and stars,
    // attributes, the note for a full piece and the button are hidden. A step without `next` is
    // the top: the note shows and the button does not. With `next` it is the other way round.
    const step = stepOf(piece);
    const chance = szTpl?.strSuccessRate ?? '';
    ui.boxItem.dataSource = piece;
    ui.labHisLev.text = levelWords(piece);
    ui.listLev.visible = ui.listAttrs.visible = step !== undefined;
    ui.listLev.array = levelStars(piece.swlev, piece.swhislev);
    ui.listAttrs.array = levelRows(piece);
    // A missing rate has become an empty string above, which hides the line.
    ui.htmlEff.visible = chance !== '';
    ui.htmlEff.html = chance;
    ui.boxCost.dataSource = priceOf(piece);
    ui.labFull.visible = step !== undefined && !step.next;
    ui.btnIntens.visible = step?.next !== undefined;
  }
}
