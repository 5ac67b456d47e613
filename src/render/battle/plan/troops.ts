// Who fights, and how he is at some moment of the record.
import type { pbCardObjOnMap } from '#gen/net';
import { TblModelConfig, type TplCardFeature } from '#gen/tables';
import { row } from '#kit';
import type { Place } from './cues.ts';

export interface Troop {
  readonly id: number;
  readonly left: boolean;
  readonly lord: boolean;
  readonly card: pbCardObjOnMap;
  /** Place on its side. */
  index: number;
  hp: number;
  shield: number;
  energy: number;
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
/** For motions of which the tables tell no length. */
const USUAL = 400;

export class Troops {
  readonly all = new Map<number, Troop>();
  /** What happened to whom since the last look. */
  readonly touched = new Set<Troop>();

  constructor(cards: readonly pbCardObjOnMap[]) {
    for (const card of cards) this.join(card);
  }
  join(card: pbCardObjOnMap) {
    const { tmpid: id, isplayerteam: left, cardpos: index, nowhp: hp, xsenergy: energy } = card,
      troop: Troop = { id, left, lord: index === -1, card, index, hp, shield: 0, energy };
    this.all.set(id, troop);
    return troop;
  }
  get(id: number) {
    return this.all.get(id);
  }
  /** On the field, and not waiting beside it. */
  onField(id: number) {
    const troop = this.all.get(id);
    return troop && troop.index < 10 && troop.index >= -1 ? troop : undefined;
  }
  find({ left, index }: Place) {
    for (const troop of this.all.values()) if (troop.left === left && troop.index === index) return troop;
    return undefined;
  }
  /** Milliseconds that a figure takes for a motion. */
  lengthOf({ card, lord }: Troop, motion: string): number {
    if (!motion || motion === '0') return 0;
    const model = lord ? card.cardid : (card.feature[0] ?? 0),
      config = model ? row(TblModelConfig, model) : undefined,
      time: unknown = config && Reflect.get(config, motion);
    return typeof time === 'number' && time > 0 ? time : USUAL;
  }
}
