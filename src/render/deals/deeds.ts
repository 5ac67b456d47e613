// What the player has asked for and not heard of yet, by what it is about, and the buttons that wait for it.
import type { Node } from '../../engine/node.ts';
import { once } from '../../frame/once.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import type { Lost } from './lost.ts';

export interface Deed {
  readonly cmd: string;
  readonly request: string;
  /** What it is about: by itself, only the very same request. */
  readonly about: string;
  readonly at: number;
  readonly link: number;
  /** He has tapped for it, and sees that it does not happen at once. */
  readonly tapped: boolean;
  /** Its answer is still to come. */
  waits: boolean;
  /** When the player saw its result, as far as is known: with the last news that may tell it, or else with its answer. */
  told: number;
  /** Only another server's answer is still to come: this bars what goes there, but nothing else. */
  afar: boolean;
  /** Until it is answered. Nobody misses the answer to a mere question. */
  lost: Lost | undefined;
}
/** In the order in which they went out. */
export const sent = once(() => new Map<string, Deed>());
const greyed = once(() => new Map<Node, string>());

/** Whether an answer about a thing is on its way. */
export const isAsked = (about: string) => sent().get(about)?.waits === true;
/** When the latest request about it went out, as long as its answer is news. */
export const askedAt = (about: string) => sent().get(about)?.at;
/** Tells him why his tap does nothing yet. */
export const tellSlow = () => FlowTextUtils.message('网络不稳定，请稍候');

const isGrey = (about: string) => isAsked(about) && !sent().get(about)?.afar;
/** After each change of what waits. */
export function grey(about: string) {
  for (const [button, its] of greyed()) {
    if (button.destroyed) greyed().delete(button);
    else if (its === about) button.waits = isGrey(about);
  }
}
/** Keeps buttons grey, and out of play, while an answer about a thing is on its way. */
export function greyWhileAsked(about: string, ...buttons: readonly Node[]) {
  for (const button of buttons) {
    greyed().set(button, about);
    button.waits = isGrey(about);
  }
}
/** What a button waits for. */
export const greyedFor = (button: Node) => greyed().get(button);
