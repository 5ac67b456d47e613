// The lord of another player: his attributes, what he wears, and the techs that he uses.
import type { pbSingleGodWeapon, stDisplayInfo } from '#gen/net';
import { TblChar, TplRelicSkill } from '#gen/tables';
import { shenqitips1UI } from '#gen/ui';
import { AttrKind, AttrUtils, ItemCopy, once, row, showHead, sorted, TipsCmn, ToGrade, ToLev } from '#kit';
import { skillIn } from '../techs.ts';
import { SLOTS } from './growth.ts';

/**
 * Shows a lord from the server's record of him instead of from the player's own lords. Draw
 * derives attributes, score, gear and techs from that record on each pass, and the one thing kept
 * between passes is whether the long attribute list is unfolded, which btnAttr flips before a
 * redraw.
 */
interface Seen {
  m_LordInfo: pbSingleGodWeapon;
  /** All that is known of his player; some screens are told of the lord alone. */
  display?: stDisplayInfo;
}
const PLACES = [0, 1, 2, 3];

export class TipsRelicObs extends TipsCmn<shenqitips1UI, Seen> {
  static getMe = once(() => new TipsRelicObs(shenqitips1UI));
  /** All attributes are listed, also those that he has nothing of. */
  #all = false;
  override tap = this.taps({
    btnAttr: () => {
      this.#all = !this.#all;
      this.Redraw();
    },
  });
  override BeforeTurnOn() {
    // The single instance is used for one lord after another, so each opening starts with the
    // short list again.
    this.#all = false;
  }
  override Draw({ m_LordInfo: lord, display: displayInfo }: Seen) {
    const { ui } = this;
    const { index: relicID, gradelev: grade, lev, equips, castorder, selectedskills } = lord;
    const tpl = row(TblChar, { relicID, grade });
    const attrs = AttrUtils.getFinalAttr('shownLord', lord, true, displayInfo && { displayInfo });
    const has = new Map(attrs.map(({ type, value }) => [type, Math.round(value)]));
    const worn = equips.map((piece) => ItemCopy.Copy(piece));
    // An id of 0 becomes undefined instead of being dropped, so later techs keep their places.
    const techs = (ids: readonly number[]) => ids.map((id) => (id ? row(TplRelicSkill, { id }) : undefined));
    showHead(ui.imgRelic, tpl?.icon);
    ui.labName.text = tpl?.name ?? '';
    ui.labType.text = tpl?.desc ?? '';
    ui.labLev.text = `${ToLev(lev)}·${ToGrade(grade)}`;
    ui.labCP.text = String(AttrKind.GetFightScoreByAttrArray(attrs));
    ui.listAttr.array = (this.#all ? sorted(AttrKind.s_AttrOnPanel, (type) => type) : AttrKind.s_BaseAttrKinds).map((type) => ({
      type,
      value: has.get(type) ?? 0,
    }));
    ui.btnAttr.label = this.#all ? '收起' : '更多';
    // Pieces are matched by the slot in their equipInfo, not by their order in the message; a free
    // slot gets an undefined item.
    ui.listEquips.array = SLOTS.map((slot) => ({ item: worn.find(({ equipInfo }) => equipInfo?.index === slot) }));
    // Going through PLACES gives four entries however short castorder is: [7, 0] gives the tech
    // with id 7, if the table has it, and three empty places.
    ui.listActSkill.array = PLACES.map((place) => techs(castorder)[place]).map((tech) => tech && { tpl: tech });
    ui.listPsvSkill.array = techs(selectedskills).flatMap((tech) => (tech && !tech.isActive && skillIn(tech) ? { tpl: tech } : []));
    ui.labPsv.visible = ui.listPsvSkill.visible = ui.listPsvSkill.array.length > 0;
  }
}
