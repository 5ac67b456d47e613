// What the player writes, by those for whom it is: nobody else is ever sent it, and what did not arrive can be said again.
import { clock } from '../../engine/clock.ts';
import type { Input } from '../../engine/controls.ts';
import { listenAll } from '../../frame/hub.ts';
import { net } from '../../net/net.ts';

/** After a return, what was said may still be told, in milliseconds. */
const SETTLED = 1500;

export class Drafts<P> {
  readonly #begun = new Map<P, string>();
  /** What he has said last, until he hears it himself. */
  #unheard: { readonly place: P; readonly typed: string; readonly link: number } | undefined;

  constructor(
    readonly field: () => Input,
    public place: P,
  ) {}
  /** Once the messages flow. */
  begin() {
    listenAll({
      '2.6:2.9': ({ dwRet }) => (dwRet ? this.#giveBack() : this.heard()),
      '2.47': () => clock.once(SETTLED, this, () => this.#unheard?.link !== net.link && this.#giveBack()), // unless it was written since
    });
  }
  turnTo(place: P) {
    if (place === this.place) return;
    this.field().blur();
    this.#begun.set(this.place, this.field().text);
    this.place = place;
    this.field().text = this.#begun.get(place) ?? '';
  }
  said(place: P, typed: string) {
    if (this.#at(place) === typed) this.#write(place, '');
    this.#unheard = { place, typed, link: net.link };
  }
  heard(place = this.#unheard?.place) {
    if (place === this.#unheard?.place) this.#unheard = undefined;
  }
  clear() {
    this.#begun.clear();
    this.field().text = '';
  }
  #giveBack() {
    const { place, typed = '' } = this.#unheard ?? {};
    this.#unheard = undefined;
    if (place !== undefined && !this.#at(place)) this.#write(place, typed);
  }
  #at(place: P) {
    return place === this.place ? this.field().text : this.#begun.get(place);
  }
  #write(place: P, words: string) {
    if (place === this.place) this.field().text = words;
    else this.#begun.set(place, words);
  }
}
