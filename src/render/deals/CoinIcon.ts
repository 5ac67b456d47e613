// The small picture of a currency or an item beside an amount; a tap tells what it is.
import { TblItem } from '#gen/tables';
import { GlobalRef } from '#refs';
import { ResTypeEm } from '../../define/ResTypeEm.ts';
import { Image } from '../../engine/controls.ts';
import { kinds } from '../../engine/kinds.ts';
import { row } from '../../tables/rows.ts';
import type { Cost } from './CostHtml.ts';

declare module '#gen/ui' {
  interface Classes {
    CoinIcon: CoinIcon;
  }
}
export class CoinIcon extends Image {
  #coin = 0;
  #item = 0;
  #tell = () => {
    const item = this.#coin ? ResTypeEm.GetResItemID(this.#coin) : this.#item;
    if (item) GlobalRef.TipItm?.openId(item);
  };
  override tap: Image['tap'] = this.#tell;
  /** Whether a tap tells what it is; else what it lies on gets the tap. */
  get _tip() {
    return this.tap === this.#tell;
  }
  set _tip(on: boolean) {
    this.tap = on ? this.#tell : undefined;
  }
  /** A resource; it takes the place of an item. */
  get coinType() {
    return this.#coin;
  }
  set coinType(resource: number) {
    this.#coin = resource;
    if (!resource) return;
    this.#item = 0;
    this.skin = ResTypeEm.GetResItemSmallIconStr(resource);
  }
  get itemID() {
    return this.#item;
  }
  set itemID(item: number) {
    this.#item = item;
    if (!item) return;
    this.#coin = 0;
    this.skin = row(TblItem, item)?.smallIcon ?? '';
  }
  /** What a price is paid in. */
  set price({ itemID = 0, coinType = 0 }: Omit<Cost, 'cost'>) {
    this.itemID = itemID;
    this.coinType = coinType;
  }
}
kinds.control('CoinIcon', CoinIcon);
