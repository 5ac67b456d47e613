// Labels and functions that follow an amount.
import { type Label, ShowCoinStr } from '#kit';

type Then = (amount: number) => void;
interface Follower {
  lab: Label | undefined;
  then: Then | undefined;
}
/** Tells labels and functions how much there is of something: at once, and whenever that changes. */
export class Followers {
  #all = new Map<number, Map<object, Follower>>();
  constructor(readonly amount: (of: number) => number) {}

  /** A label, or else a function, follows an amount once however often it asks. */
  add(of: number, lab?: Label, then?: Then) {
    const key = lab ?? then;
    if (!key) return;
    const own = this.#all.get(of) ?? new Map<object, Follower>();
    const follower = { lab, then };
    this.#all.set(of, own.set(key, follower));
    tell(follower, this.amount(of));
  }
  remove(of: number, lab?: Label, then?: Then) {
    const key = lab ?? then;
    if (key) this.#all.get(of)?.delete(key);
  }
  /** One amount has changed, or any of them. */
  refresh(of?: number) {
    for (const id of of === undefined ? this.#all.keys() : [of]) {
      const own = this.#all.get(id);
      if (!own?.size) continue;
      const amount = this.amount(id);
      for (const [key, follower] of own) {
        if (follower.lab?.destroyed) own.delete(key);
        else tell(follower, amount);
      }
    }
  }
}
function tell({ lab, then }: Follower, amount: number) {
  if (lab) lab.text = ShowCoinStr(amount);
  then?.(amount);
}
