// Matches in a list: the player's own ones, or those that he has bet on.
import { guanjunsai3UI } from '#gen/ui';
import { CommonColor, cell, fitSnugly, MgrCmn, once, showPerson, showPicture } from '#kit';
import { LayGuanJunRec } from './LayGuanJunRec.ts';
import type { Fighter, Match } from './Match.ts';

/** A few words beside somebody, good news or bad. */
export type Note = readonly [text: string, good?: boolean | undefined];
/**
 * One row of the list; notes[0] goes with match.sides[0] and notes[1] with match.sides[1], so a
 * side without words needs undefined in its place.
 */
export interface Entry {
  readonly match: Match;
  /** Of both sides. */
  readonly notes?: readonly (Note | undefined)[];
}
declare module '#gen/ui' {
  interface CellRecords {
    RTGJSRec: Entry;
    MatchSide: { readonly fighter: Fighter | undefined; readonly won: boolean | undefined; readonly note: Note | undefined };
  }
}
export class PanelChapionReport extends MgrCmn<guanjunsai3UI> {
  static getMe = once(() => new PanelChapionReport(guanjunsai3UI));
  override cfg = { free: true, hideSheildTip: true };
  #title = '';
  #entries: readonly Entry[] = [];
  /** The latest come first. */
  OpenLay(title: string, entries: readonly Entry[]) {
    // Both fields are set before TurnOn because DrawUI reads nothing else; the one instance serves
    // every caller, so each opening replaces the whole list.
    this.#title = title;
    this.#entries = entries;
    return this.TurnOn();
  }
  override DrawUI() {
    const { labTitle, listRecord, imgNull } = this.ui;
    labTitle.text = this.#title;
    listRecord.array = this.#entries;
    listRecord.scrollTo(0);
    imgNull.visible = !this.#entries.length;
    fitSnugly(this);
  }
}
/** Watches the only fight of a match, or shows which there are. */
function lookAt(match: Match) {
  const { games, watch } = match;
  const [game] = games;
  if (games.length > 1) return () => void LayGuanJunRec.getMe().Show(() => ({ match }));
  // A match without games gives undefined here, and the row's button is then disabled.
  return game && (() => watch(game.record, false));
}

cell('RTGJSRec', (k, { match, notes = [] }) => {
  const look = lookAt(match);
  k.labYear.text = match.title;
  k.btnLook.disabled = !look;
  k.btnLook.tap = look;
  for (const [n, box] of [k.boxLeft, k.boxRight].entries()) {
    // Undecided has to stay undefined and not become false, or both sides would be marked as
    // losers. With winner 1, the left box (n = 0) gets false and the right one (n = 1) gets true.
    const won = match.winner === undefined ? undefined : match.winner === n;
    box.dataSource = { fighter: match.sides[n], won, note: notes[n] };
  }
});
cell('MatchSide', (k, { fighter, won, note }) => {
  showPerson(
    { imgHead: k.head, imgBorder: k.border, labLev: k.lev },
    { head: fighter?.head, frame: fighter?.frame, lev: fighter?.level ?? 0 },
  );
  k.name.text = fighter?.name ?? '轮空';
  // The picture below is chosen even for an undecided match, where it falls to the losing one;
  // only this line keeps it hidden.
  k.state.visible = won !== undefined;
  showPicture(k.state, won ? 'img_sheng.png' : 'img_bai.png');
  // Without a note the text is empty and good is undefined, which also clears the colour. A note
  // that leaves good out keeps its text and likewise gets no colour.
  const [text, good] = note ?? [''];
  k.labNote.text = text;
  k.labNote.color = good === undefined ? '' : good ? CommonColor.CC_Lianglv : CommonColor.CC_Lianghong;
});
