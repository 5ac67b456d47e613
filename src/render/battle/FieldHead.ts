// What stands around a battlefield: who fights whom, the round, and the skills that the lords have chosen.
import type { pbCardObjOnMap, pbFightResult, pbFightSideInfo } from '#gen/net';
import { TblSkill as Skills, type TblSkill, TplRelicSkill } from '#gen/tables';
import type { zhandouUI } from '#gen/ui';
import { CretKind, FeatureUtils, GlobalID, GlobalRef, type Image, LT, row } from '#kit';
import { type LordSkill, playEff } from './cells.ts';

/**
 * LONG_FIGHT is the key under which `round` looks up its threshold, not a count of rounds. CHOSEN
 * is the number of slots each lord gets, filled or not.
 */
const LONG_FIGHT = 273,
  CHOSEN = 4;
interface Slot {
  rsTpl: TplRelicSkill;
  skill: TblSkill;
  /** The round in which it was cast last, 0 for none. */
  cast: number;
}
/**
 * `draw` has to come first, since it fills the map of lords that `round` and `cast` work on. A
 * skill's index in `slots` is also the index of its cell in the list, so empty slots keep their
 * place.
 */
export class FieldHead {
  #round = 0;
  /** By the lord's unit. */
  #lords = new Map<number, { left: boolean; slots: (Slot | undefined)[] }>();
  constructor(readonly ui: zhandouUI) {}

  draw({ carobjs, leftside, rightside }: pbFightResult, names: readonly [string, string]) {
    const { ui } = this,
      { labMyName, labTargetName, imgMyPort, imgTargetPort, boxMyFmt, boxFoeFmt, btnMyFmt, btnFoeFmt } = ui;
    [labMyName.text, labTargetName.text] = names;
    ui.labLeftTroop.text = ui.labRightTroop.text = '';
    for (const [left, side, port, box, button] of [
      [true, leftside, imgMyPort, boxMyFmt, btnMyFmt],
      [false, rightside, imgTargetPort, boxFoeFmt, btnFoeFmt],
    ] as const) {
      // Positions 0 to 9 count towards the camps; the lord stands at -1 and is left out. A card
      // without a known template gives camp 0.
      const cards = carobjs.filter((card) => card.isplayerteam === left && card.cardpos >= 0 && card.cardpos < 10),
        camps = cards.map(({ cardid }) => CretKind.GetCardOrMonLoaderBase(cardid)?.camp ?? 0);
      head(port, side, cards[0]);
      for (const [n, image] of Object.values<Image>(box.ui).entries()) {
        image.visible = n < camps.length;
        image.about = { camp: camps[n] ?? 0 };
      }
      // Each `draw` replaces the tap, so the button opens the camps of the fight drawn last.
      button.tap = () => GlobalRef.LayCampAbi?.OpenLay(camps);
    }
    // Without this, lords of the fight before would still be drawn beside the new ones.
    this.#lords.clear();
    for (const { tmpid, cardpos, castorder, isplayerteam: left } of carobjs)
      if (cardpos === -1) this.#lords.set(tmpid, { left, slots: chosen(castorder) });
    this.#drawSkills();
  }
  round(n: number, most: number) {
    const { imgRound, labRound, imgTipArena } = this.ui,
      long = GlobalID.getVal(LONG_FIGHT);
    this.#round = n;
    imgRound.visible = true;
    labRound.text = `${LT(100297)}${n}/${most}${LT(100549)}`;
    // With a threshold of 10 the tip is hidden in round 10 and shown from round 11; a threshold of
    // 0 keeps it hidden.
    imgTipArena.visible = long > 0 && n > long;
    this.#drawSkills();
  }
  /** Strength of both sides for what their lords cast. */
  tili(left: number, right: number) {
    this.ui.labEnergy1.text = String(left);
    this.ui.labEnergy2.text = String(right);
  }
  /** A lord casts: the skill rests for its rounds. */
  cast(who: number, skill: TblSkill) {
    // An unknown unit gets no slots, so `findIndex` gives -1, `slot` is undefined and nothing
    // changes.
    const { left, slots } = this.#lords.get(who) ?? { slots: [] },
      at = slots.findIndex((slot) => slot?.skill.id === skill.id),
      slot = slots[at];
    if (!slot) return;
    slot.cast = this.#round;
    this.#drawSkills();
    const cell = (left ? this.ui.listRS1 : this.ui.listRS2).cells[at];
    if (cell) playEff(cell);
  }
  /**
   * This only hides: the lords stay in the map, and a later `round` shows their skill boxes again.
   */
  clear() {
    const { ui } = this;
    for (const box of [ui.imgRound, ui.boxRs1, ui.boxRs2, ui.imgTipArena, ui.imgMyAlters, ui.imgFoeAlters]) box.visible = false;
  }
  #drawSkills() {
    const { boxRs1, boxRs2, listRS1, listRS2 } = this.ui;
    for (const { left, slots } of this.#lords.values()) {
      (left ? boxRs1 : boxRs2).visible = true;
      (left ? listRS1 : listRS2).array = slots.map((slot, n): LordSkill => {
        if (!slot) return { lock: String(n + 1) };
        const { rsTpl, skill, cast } = slot;
        // Cast in round 3 with a `cd` of 2, a skill rests 2, then 1 in round 4 and 0 from round 5
        // on.
        return { rsTpl, skill, rests: cast ? Math.max(0, cast + skill.cd - this.#round) : 0 };
      });
    }
  }
}
const chosen = (order: readonly number[]) =>
  Array.from({ length: CHOSEN }, (_, n): Slot | undefined => {
    // A missing or zero entry, or one whose skill has no row at that level, leaves its slot
    // undefined, which is drawn as locked.
    const rsTpl = order[n] ? row(TplRelicSkill, order[n]) : undefined,
      [id = 0, level = 1] = rsTpl?.skillInfo ?? [],
      skill = id ? row(Skills, id)?.[level] : undefined;
    return rsTpl && skill ? { rsTpl, skill, cast: 0 } : undefined;
  });
/** A player's portrait, or that of the first whom he sends. */
function head(image: Image, side: pbFightSideInfo | null, card: pbCardObjOnMap | undefined) {
  // The first card's icon stands in only when the side has neither a head nor a name.
  const icon = !side?.headid && !side?.playername && card ? CretKind.GetCardOrMonLoaderBase(card.cardid)?.icon : '';
  FeatureUtils.setHeadIcon(image, icon || (side?.headid ?? 0));
}
