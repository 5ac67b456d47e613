// The wheel as the player sees it: prizes in a circle, and the pointer in their middle.
import type { WheelSlot } from '#gen/net';
import { TblItem } from '#gen/tables';
import type { zhuanpanUI } from '#gen/ui';
import { clock, type Node, row, set, showIcon } from '#kit';

const LAP = 360;
const HALF = LAP / 2;
/** Milliseconds for a degree, once the first two laps are over. */
const PACE = 1.5;
const BRAKING = 540;
const FILL_FRAMES = 5;
const SLOT_SCALE = 0.9;

/** Nothing for a slot that is empty, or whose item nobody knows. */
export const prizeOf = (slot: WheelSlot | undefined) =>
  slot?.itemid && row(TblItem, slot.itemid) ? { id: slot.itemid, cnt: slot.intemcount } : undefined;

/** The angles at which the pointer begins to brake and at which it rests, on its way from one angle to a slot's. */
export function approach(from: number, goal: number): [brakes: number, rests: number] {
  const extraLap = from === goal || (goal < HALF ? from < goal : from + HALF > goal);
  if (extraLap) return [from > HALF ? ((goal + HALF) % LAP) + LAP : goal + HALF, goal + LAP];
  const rests = goal > from ? goal : goal + LAP;
  return [rests - HALF, rests];
}

export class Dial {
  /** The prizes are being laid out one by one. */
  m_IsPlaying = false;
  readonly #holders: readonly Node[];
  readonly #pointer: Node;

  constructor({ icon0, icon1, icon2, icon3, icon4, icon5, icon6, icon7, imgPoint }: zhuanpanUI) {
    this.#holders = [icon0, icon1, icon2, icon3, icon4, icon5, icon6, icon7];
    this.#pointer = imgPoint;
  }
  /** Shows all prizes at once; those that cannot be won again are grey. */
  SetGray(slots: readonly WheelSlot[]) {
    this.#endFill();
    for (const [n, holder] of this.#holders.entries()) {
      this.#show(holder, slots[n]);
      clock.stop(holder);
      set(holder, { alpha: 1, scaleX: SLOT_SCALE, scaleY: SLOT_SCALE });
    }
  }
  /** Lays them out one after the other. */
  PlaySK(slots: readonly WheelSlot[]) {
    this.SetGray([]);
    if (!slots.length) return;
    this.m_IsPlaying = true;
    let next = 0;
    clock.loopFrames(FILL_FRAMES, this, () => {
      const holder = this.#holders[next];
      if (holder) {
        this.#show(holder, slots[next]);
        set(holder, { alpha: 0, scaleX: 1.4, scaleY: 1.4 });
        clock.tween(holder, { alpha: 1, scaleX: SLOT_SCALE, scaleY: SLOT_SCALE }, 100, 'backOut');
      }
      if (++next >= slots.length) this.#endFill();
    });
  }
  /** Clockwise from the top. */
  GetRotation(slot: number) {
    return (slot * LAP) / this.#holders.length;
  }
  /** Two fast laps, then on to the slot. */
  StartPlay(slot: number, arrived: () => void) {
    const pointer = this.#pointer;
    const from = pointer.rotation;
    const [brakes, rests] = approach(from, this.GetRotation(slot));
    const rest = () => {
      pointer.rotation %= LAP;
      arrived();
    };
    const brake = () => {
      pointer.rotation = brakes;
      clock.tween(pointer, { rotation: rests }, BRAKING, { ease: 'quadOut', done: rest });
    };
    const slowDown = () => {
      pointer.rotation = from;
      if (brakes > from) clock.tween(pointer, { rotation: brakes }, (brakes - from) * PACE, { done: brake });
      else brake();
    };
    clock.tween(pointer, { rotation: from + 2 * LAP }, 720, { done: slowDown });
  }
  stop() {
    this.#endFill();
    clock.stop(this.#pointer);
    this.#pointer.rotation %= LAP;
  }

  #show(holder: Node, slot: WheelSlot | undefined) {
    showIcon(holder, prizeOf(slot));
    holder.gray = slot?.limit ?? false;
  }
  #endFill() {
    clock.clear(this);
    this.m_IsPlaying = false;
  }
}
