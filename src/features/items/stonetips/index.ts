// What the tips of spirit stones offer and need.
import type { CardLingShi } from '#gen/net';
import { type EntityItem, provide } from '#kit';
import './cells.ts';
import { LingshiTips, Lingshitip } from './tips.ts';

declare module '#refs' {
  /** A stone as the server tells it, with the item that shows it; a worn one also with its slot and its hero's card id. */
  interface StoneRecord {
    readonly info: CardLingShi;
    readonly infos: EntityItem;
    readonly index?: number;
    readonly cardid?: number;
  }
}
provide('LingshiTips', LingshiTips.getMe);
provide('Lingshitip', Lingshitip.getMe);
