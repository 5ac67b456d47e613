// A shop and a question how many that ask whatever a test says.
import { TblItem } from '#gen/tables';
import { BuyTip, type Counting, CountTip, type Offer, once } from '#kit';
import { sample } from '#stand/pack';

sample(TblItem, { id: 5003 });
export const item = { id: 5003, cnt: 1 };
export class Use extends CountTip<Counting> {
  static getMe = once(() => new Use());
  protected override counting = (data: Counting) => data;
}
export class Shop extends BuyTip<Offer> {
  static getMe = once(() => new Shop());
  protected override offer = (offer: Offer) => offer;
}
