// What every shop shows: its wares, what the player has to pay with, and what brings others or lifts the limits.
import type { shop4UI } from '#gen/ui';
import { type Cost, dayOf, GlobalData, greyWhileAsked, type Markup, midnight, nextWeek, owned, ResTypeEm, ShowCoinStr } from '#kit';
import type { Ware } from './WareTip.ts';

/** What the player sees of his money on every screen. */
const IN_TITLE: readonly (number | undefined)[] = [ResTypeEm.RTE_JINBI, ResTypeEm.RTE_YB];
/** The shop whose goods come and go with the days. */
export const RARE = 10;
/** What lies in a shop: whoever has it drawn anew buys nothing until he sees it. */
export const SHELF = 'shelf';

export interface Counter {
  name: string;
  wares: readonly Ware[];
  /** What is paid there; its amount does not matter. */
  coin?: Cost | undefined;
  /** An item that can be exchanged there, too. */
  also?: number | undefined;
  note?: Markup | undefined;
  /** When it begins anew, in seconds of the server's clock; 0 for never. */
  resets?: number;
  refresh?:
    | {
        label: string;
        price?: Cost;
        /** How often it can still be paid for. */
        left?: string;
        /** When the next free one is there, in seconds; 0 while there are all. */
        nextFree?: number;
        run(): void;
      }
    | undefined;
  odds?: () => void;
}
type Controls = Pick<
  shop4UI,
  | 'boxAlso'
  | 'imgAlso'
  | 'labAlso'
  | 'boxCoin'
  | 'imgCoin'
  | 'labNum'
  | 'listItem'
  | 'btnReset'
  | 'htmlDesc'
  | 'labTimeRef'
  | 'boxCost'
  | 'btnOdds'
  | 'labRefresh'
>;
export function drawCounter(ui: Controls, { wares, coin, also, note, refresh, odds }: Counter) {
  ui.listItem.array = wares;
  greyWhileAsked(SHELF, ui.listItem, ui.btnReset);
  ui.boxCoin.visible = coin !== undefined && !note && !IN_TITLE.includes(coin.coinType);
  if (coin) {
    ui.imgCoin.price = coin;
    ui.labNum.text = ShowCoinStr(owned(coin));
  }
  ui.boxAlso.visible = also !== undefined;
  if (also) {
    ui.imgAlso.itemID = also;
    ui.labAlso.text = ShowCoinStr(owned({ itemID: also, cost: 0 }));
  }
  ui.htmlDesc.html = note ?? '';
  ui.htmlDesc.visible = note !== undefined;
  ui.btnReset.visible = refresh !== undefined;
  ui.btnReset.label = refresh?.label ?? '';
  ui.btnReset.tap = refresh?.run;
  ui.boxCost.dataSource = refresh?.price;
  ui.labRefresh.visible = ui.labTimeRef.visible = refresh?.left !== undefined;
  ui.labTimeRef.text = refresh?.left ?? '';
  ui.btnOdds.visible = odds !== undefined;
  ui.btnOdds.tap = odds;
}
/** The end of the server's day, of its week, or of thirty days, in seconds of its clock. */
export function periodEnd(days: 1 | 7 | 30) {
  const { SvrSecs: now } = GlobalData;
  return days === 7 ? nextWeek(now) : midnight(now, days - (dayOf(now) % days));
}
export const secondsTo = (moment = 0) => (moment ? (moment - GlobalData.SvrSecs) * 1000 : 0);
