// The maids of the lords: their favour grows by gifts, brings rewards, and makes all lords stronger.
import type { CmdIn } from '#gen/net';
import { TplMaid, TplMaidFavor } from '#gen/tables';
import { AttrKind, type AttrPair, AttrUtils, GlobalID, once, row } from '#kit';
import { LORDS, lordOf } from '../lords.ts';

/** Global value: favour comes in steps of so much. */
const STEP = 525;
/** Global value: what each gives. */
const GAIN = 526;
/** Global value: the most that they give. */
const CAP = 527;
/** The favour of the row that closes a list. */
const NEVER = 999_999_999;

export const maidOf = (relic: number) => row(TplMaid, { relic });
/** Where her favour leads: the closing row tells which attributes there are at all. */
export const levels = (lord: number) => (row(TplMaidFavor, { id: lord }) && row(TplMaidFavor, lord)) || [];
/** What she has reached; nothing below the first level. */
export const levelAt = (lord: number, favour: number) => levels(lord).findLast(({ exp }) => exp <= favour && exp < NEVER);
/** Levels that pay. */
export const rewards = (lord: number) => levels(lord).filter(({ exp, rwditem }) => exp < NEVER && rwditem.length);

interface Loved {
  index: number;
  maidlovevalue: number;
}
/** As much as she can: more favour brings nothing. */
export const isLoved = ({ index, maidlovevalue: favour }: Loved) =>
  favour >= GlobalID.getVal(CAP) && !levels(index).some(({ exp }) => exp > favour && exp < NEVER);
export function favourAttrs({ index, maidlovevalue: favour }: Loved): AttrPair[] {
  const steps = Math.floor(Math.min(favour, GlobalID.getVal(CAP)) / GlobalID.getVal(STEP)) || 0;
  const gains = AttrKind.GetStrToPair(GlobalID.getStrVal(GAIN)).map(({ type, value }) => ({ type, value: value * steps }));
  return AttrKind.AddAttrsByArray([], [...gains, ...(levelAt(index, favour)?.overbuff ?? [])]);
}
export function bindFavour() {
  AttrUtils.bindFuncExt('lord', () => LORDS.map(lordOf).flatMap(favourAttrs));
  AttrUtils.bindFuncExt('shownLord', (_, { displayInfo } = {}) => (displayInfo?.leadcardinfo?.godweapons ?? []).flatMap(favourAttrs));
}

/** Which rewards the player has had, by the favour that they ask for. */
export class Claimed {
  static getMe = once(() => new Claimed());
  readonly #awards = new Map<number, readonly number[]>();
  /** Lords that are not told of keep theirs. */
  sync(awards: CmdIn['3.27']['awardgot']) {
    for (const { lordindex, gotvals } of awards) this.#awards.set(lordindex, gotvals);
  }
  of(lord: number): readonly number[] {
    return this.#awards.get(lord) ?? [];
  }
  waits({ index, maidlovevalue }: Loved) {
    return rewards(index).some(({ exp }) => exp <= maidlovevalue && !this.of(index).includes(exp));
  }
}
