// What the tips of spirit stones offer and need.
import type { CardLingShi } from '#gen/net';
import { type EntityItem, ItemEm, itemTips, provide, type Told } from '#kit';
import type { StoneRecord } from '#refs';
import './cells.ts';
import { LingshiTips } from './LingshiTips.ts';
import { Lingshitip } from './Lingshitip.ts';

declare module '#refs' {
  /** A stone as the server tells it, with the item that shows it; a worn one also with its slot and its hero's card id. */
  interface StoneRecord {
    readonly info: CardLingShi;
    readonly infos: EntityItem;
    readonly index?: number;
    readonly cardid?: number;
    /** There is a better one for its place, and something to make of it. */
    readonly better?: boolean;
    readonly forge?: boolean;
  }
}
/** Whether the server's record of the stone came with it. */
const isStone = (told: Told): told is Told & StoneRecord => Boolean(told.info && told.infos);
provide('LingshiTips', LingshiTips.getMe);
provide('Lingshitip', Lingshitip.getMe);
itemTips.add({
  [ItemEm.ItemEm_Sub_Lingshi]: (item, { told, hide }) =>
    isStone(told) ? LingshiTips.getMe().Open(told, false, true, 0, true) : Lingshitip.getMe().openlay(item, hide),
});
