// Days of rewards, as rows and as tiles.
import { TplReCharge } from '#gen/tables';
import type { Cell, CellRecords } from '#gen/ui';
import { GlobalRef } from '#refs';
import { EconomySrv } from '../../logic/plat/EconomySrv.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import { type IdCount, row } from '../../tables/rows.ts';
import { LT } from '../../utils/StrUtils.ts';
import { showIcon } from '../icons/cells.ts';
import { showPicture } from '../icons/pictures.ts';
import { cell } from '../windows/cell.ts';
import { buy, type Claim, claim, claimedLast } from '../windows/helpers.ts';

/** Free ones are claimed, others are bought once the player has come that often. */
export interface SignDay extends Claim {
  /** From 1. */
  readonly day: number;
  readonly rwds: readonly CellRecords['RTIconGridWithName1'][];
  /** What the table says of it. */
  readonly text?: string;
  /** Of a day that is bought. */
  readonly price?: string;
  take(): void;
}
const WEEK = 7;
/** A line of the table behind them: seven days that are free, then as many that are for sale. */
export interface SignLine extends Claim {
  /** From 1. */
  readonly place: number;
  readonly rwds: SignDay['rwds'];
  /** What is paid for it; none for free days. */
  readonly goods: number;
  take(): void;
}
const isPaid = ({ place }: SignLine) => place > WEEK;
/** One of the two pages. What is taken comes last. */
export const signPage = (lines: readonly SignLine[], paid: boolean): SignDay[] =>
  claimedLast(
    lines.filter((line) => isPaid(line) === paid),
    (line) => line,
  ).map(({ place, goods: id, ...line }) => {
    const goods = id ? row(TplReCharge, id) : undefined;
    const day = { ...line, day: ((place - 1) % WEEK) + 1 };
    return goods ? { ...day, price: PlatformInterface.getMe().RmbDesc(goods.needMoney), take: () => EconomySrv.gotoPrepay(goods) } : day;
  });
/** Whether something waits there. */
export const signWaits = (lines: readonly SignLine[], paid: boolean) =>
  lines.some((line) => line.can && !line.got && isPaid(line) === paid);
export interface DayTile extends Claim {
  /** From 1. */
  readonly day: number;
  readonly item: IdCount | undefined;
  readonly chosen?: boolean;
  /** Shown in place of the item's own. */
  readonly picture?: string;
  /** Without it, a tap tells of the item. */
  readonly tap?: (() => void) | undefined;
}
export const tellItem = (item: IdCount | undefined) => item && GlobalRef.SItemTips?.showID(item.id);

declare module '#gen/ui' {
  interface CellRecords {
    HefuSignBox: SignDay;
    PreCardRwdBox: DayTile;
  }
}
export function showSignDay(k: Cell<'HefuSignBox'>['ui'], day: SignDay) {
  const { price, got, can, text = '' } = day;
  const take = () => day.take();
  k.day.text = `${LT('第#100297')}${day.day}${LT('天#100327')}　${text}`;
  k.listItem.array = day.rwds;
  claim(k.btnDone, day, take, k.tip);
  if (price === undefined) return;
  buy(k.btnDone, { price, left: Number(!got) }, take);
  k.btnDone.disabled = got || !can;
}
cell('HefuSignBox', showSignDay);
cell('PreCardRwdBox', (k, { day, item, picture = '', got, can, chosen = false, tap }, self) => {
  const icon = showIcon(k.imgIcon, item);
  k.day.text = LT('第&0&天', day);
  k.num.text = icon?.info?.baseInfo?.name ?? '';
  showPicture(k.imgHero, picture); // ~ 文字2 of the seventh day of a preview names a picture in `ui/baseUI`
  k.imgHero.visible = picture !== '';
  k.imgIcon.visible = !picture;
  k.tip.visible = can && !got;
  k.imgGot.visible = k.imgIcon.gray = got;
  k.selectBox.visible = chosen;
  self.tap = tap ?? (() => void tellItem(item));
});
