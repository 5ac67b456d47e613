// Who fights, and how he is at some moment of the record.
import type { pbCardObjOnMap } from '#gen/net';
import { TblModelConfig, type TplCardFeature } from '#gen/tables';
import { set } from '../../../engine/set.ts';
import { row } from '../../../tables/rows.ts';
import { logger } from '../../../utils/log/Logger.ts';
import { given } from './columns.ts';
import type { Bars, Place } from './cues.ts';

export interface Troop extends Bars {
  readonly id: number;
  readonly left: boolean;
  readonly lord: boolean;
  readonly card: pbCardObjOnMap;
  /** Place on its side. */
  index: number;
  /** Not on the field: yet to come in, or replaced. */
  aside: boolean;
  /** The place that it has run to; undefined at home. */
  at?: Place | undefined;
}
declare module '#gen/net' {
  interface pbCardObjOnMap {
    /** Row of the skin that it wears. */
    fashionTpl?: TplCardFeature | undefined;
    /** Skin, and that of a lord's deputy. */
    fashion?: number;
    viceFashion?: number;
  }
}
/** `cardpos` of a lord. */
export const LORD = -1;
/** From here on it is that of an assist hero who waits. */
export const SLOTS = 10;
/** For motions of which the tables tell no length. */
const USUAL = 400;

export class Troops {
  readonly all = new Map<number, Troop>();
  readonly backups: readonly Troop[];
  /** Those whom the action being planned has moved or changed. */
  readonly touched = new Set<Troop>();
  #faults = new Set<string>();

  constructor(cards: readonly pbCardObjOnMap[], backups: readonly pbCardObjOnMap[] = []) {
    for (const card of cards) this.join(card);
    this.backups = backups.map((card) => this.get(card.tmpid) ?? set(this.join(card), { aside: true }));
  }
  join(card: pbCardObjOnMap) {
    const { tmpid: id, isplayerteam: left, cardpos: index, nowhp: hp, xsenergy: energy } = card;
    const troop: Troop = { id, left, lord: index === LORD, card, index, aside: index < LORD || index >= SLOTS, hp, shield: 0, energy };
    this.all.set(id, troop);
    return troop;
  }
  /** Takes a place, from whoever had it. */
  enter(troop: Troop, index: number) {
    const before = this.find({ left: troop.left, index });
    if (before) before.aside = true;
    set(troop, { index, aside: false });
  }
  get(id: number) {
    return this.all.get(id);
  }
  /** Somebody whom the record does not list is a fault of the record. */
  onField(id: number) {
    const troop = this.all.get(id);
    if (!troop) this.fault(`no unit ${id}`);
    return troop?.aside ? undefined : troop;
  }
  find({ left, index }: Place) {
    for (const troop of this.all.values()) if (!troop.aside && troop.left === left && troop.index === index) return troop;
    return undefined;
  }
  /** Milliseconds that a figure takes for a motion. */
  lengthOf({ card }: Troop, motion: string): number {
    if (!given(motion)) return 0;
    const config = row(TblModelConfig, card.feature[0] ?? 0);
    const time: unknown = config && Reflect.get(config, motion);
    return typeof time === 'number' && time > 0 ? time : USUAL;
  }
  /** Logs what is wrong with the record, each thing once a fight. */
  fault(what: string) {
    if (!this.#faults.has(what)) logger.error(`fight record: ${what}`);
    this.#faults.add(what);
  }
}
