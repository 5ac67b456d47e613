// How often something can still be done: so many times are free, more can be bought, and used ones may come back.
import { CommonColor } from '../../define/CommonColor.ts';
import { html, type Words } from '../../engine/markup.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { cStr } from '../../utils/HttpTagUtils.ts';
import { LT, type TextName } from '../../utils/StrUtils.ts';
import { TipBox } from '../dialogs/TipBox.ts';
import { paying } from './CostHtml.ts';
import { askAnew } from './questions.ts';

export interface AttemptRule {
  free: number;
  /** Given on top by events and privileges. */
  extra?: number;
  /** So many can be bought. */
  forSale?: number;
  /** Of the first one that is bought, in premium currency; each further one costs so much more, up to a limit. */
  price?: number;
  dearer?: number;
  dearest?: number;
  /** Buying takes back one that was used, so the server counts that no longer. */
  refills?: boolean;
  /** After so many seconds a used one comes back. */
  returns?: number;
}
/** What is bought, and what is said when nothing is for sale. */
interface Sale {
  /** Stands before the price, and behind it. */
  before?: Words;
  what?: Words;
  title?: string;
  none?: TextName;
  /** Asks anew, as its price has risen since. */
  anew?: () => void;
}
const { CC_Brown_L: WORDS, CC_Lianghuang: PRICE } = CommonColor;
const SIZE = 24;

/** The screen keeps one and follows the server's counts; the server itself counts by the same rules. */
export class Attempts {
  used = 0;
  bought = 0;
  /** When the next used one comes back, in seconds of server time; 0 while none does. */
  backAt = 0;
  /** Read anew each time, since its numbers come from tables. */
  constructor(readonly rule: () => AttemptRule) {}

  get free() {
    return this.rule().free;
  }
  get left() {
    const { free, extra = 0, refills } = this.rule();
    return Math.max(0, free + extra + (refills ? 0 : this.bought) - this.used);
  }
  /** Of those that cost nothing. */
  get freeLeft() {
    const { free, extra = 0 } = this.rule();
    return Math.max(0, free + extra - this.used);
  }
  /** How many purchases the day still allows. */
  get salesLeft() {
    return Math.max(0, (this.rule().forSale ?? 0) - this.bought);
  }
  /** Whether one can be made now: what was not used cannot be taken back. */
  get canBuy() {
    return this.salesLeft > 0 && (!this.rule().refills || this.used > 0);
  }
  /** Of the next one that is bought. */
  get price() {
    const { price = 0, dearer = 0, dearest = Number.POSITIVE_INFINITY } = this.rule();
    return Math.min(dearest, price + dearer * this.bought);
  }
  /** As screens show it. */
  toString() {
    return `${this.left}/${this.free}`;
  }
  /** Asks the player whether he wants one more for its price, or says that there is none. What he bought before may raise it until he agrees:
   *  then he is asked anew. */
  offer(buy: () => void, sale: Sale = {}) {
    const {
      before = LT('是否花费#100853'),
      what = LT('购买&0&次挑战机会？', 1),
      title = LT('购买次数'),
      none = '购买次数已用完#101567',
      anew = () => this.offer(buy, sale),
    } = sale;
    const { price } = this;
    if (!this.canBuy) return FlowTextUtils.messageLocal(none);
    const brown = (words: Words) => cStr(words, WORDS, SIZE);
    const agreed = () => (this.price === price ? paying(price, buy)() : askAnew(anew));
    TipBox.STip(html`${brown(before)}${cStr(price + LT('元宝'), PRICE, SIZE)}${brown(what)}`, agreed, { title });
  }

  // the server's part

  /** Uses one up; false when none is left. */
  use(now = 0) {
    const { returns = 0 } = this.rule();
    if (!this.left) return false;
    this.used++;
    if (returns) this.backAt ||= now + returns;
    return true;
  }
  /** One more has been paid for. */
  buy() {
    this.bought++;
    if (this.rule().refills) this.used--;
    if (!this.used) this.backAt = 0;
  }
  /** Has come back what was due by now. */
  wait(now: number) {
    const { returns = 0 } = this.rule();
    for (; this.backAt && now >= this.backAt; this.backAt = this.used ? this.backAt + returns : 0) this.used--;
  }
  /** A new day has begun. */
  renew() {
    this.used = this.bought = this.backAt = 0;
  }
}
