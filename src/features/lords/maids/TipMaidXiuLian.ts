// How a lord is to practise, and for which reward.
import { TblItem, TplRelicExp, TplRelicPrac, TplRelicPracWay } from '#gen/tables';
import { xiulian1UI } from '#gen/ui';
import {
  affords,
  cell,
  costOf,
  type EntityLeadrole,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  type IdCount,
  isUnlocked,
  LT,
  once,
  row,
  rows,
  ShowCoinStr,
  ShowOf,
  TipsCmn,
  ToLev,
} from '#kit';

/**
 * Offers a lord the ways to practise and three sizes of reward, and sends what is picked. A tap on
 * a way ends in #choose, which keeps its id and redraws; Draw derives prices and gains from that
 * id and gives each cell a record with its own callback, so the cell renderers never reach into
 * the panel.
 */
interface Way {
  tpl: TplRelicPracWay;
  open: boolean;
  chosen: boolean;
  choose(): void;
}
interface Option {
  words: string;
  price: IdCount | undefined;
  gains: readonly IdCount[];
  go(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    PracWayGrid: Way;
    PracRwdGrid: Option;
  }
}
/**
 * A func of 0 or less asks for no unlocking.
 */
const isOpen = ({ func }: TplRelicPracWay) => func <= 0 || isUnlocked(func);
/** Rewards grow with the days that the server has been there. */
function practiceOf(relic: number, way: number) {
  const all = rows(TplRelicPrac, { relic });
  // The first band that reaches today counts, so the table must list its days in rising order:
  // with bands 7 and 99999, day 7 takes the first and day 8 the second. Past the last band day is
  // undefined, no row matches, and the options show no gains.
  const day = all.find(({ openDay }) => openDay >= GlobalData.SvrOpenDay)?.openDay;
  // Ways are found by position, so each band needs its rows in the order of the way ids, starting
  // at 1.
  return all.filter(({ openDay }) => openDay === day)[way - 1];
}
export const practises = ({ cooldowntime }: EntityLeadrole) => cooldowntime > GlobalData.SvrSecs;
const OPTIONS = ['普通领取', '双倍领取', '多倍领取'] as const;

export class TipMaidXiuLian extends TipsCmn<xiulian1UI, EntityLeadrole> {
  static getMe = once(() => new TipMaidXiuLian(xiulian1UI));
  #way = 0;
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw(), '2.137': () => this.Redraw() });

  #choose(way: TplRelicPracWay) {
    if (isOpen(way)) this.#way = way.id;
    else FlowTextUtils.messageLocal('该修炼方式尚未解锁');
    this.Redraw();
  }
  /** After a lost link he may be at it. */
  protected override now(lord: EntityLeadrole) {
    return practises(lord) ? undefined : lord;
  }
  override Draw({ index, lev, exp, tblChar }: EntityLeadrole) {
    const { ui } = this;
    const ways = rows(TplRelicPracWay);
    // #way starts at 0, which matches no id in a table that counts from 1, so the first way is
    // chosen until the player taps another.
    const way = ways.find(({ id }) => id === this.#way) ?? ways[0];
    const level = row(TplRelicExp, index)?.[lev];
    const next = row(TplRelicExp, index)?.[lev + 1] !== undefined;
    const cost = level?.cost[1] ?? 0;
    // Up to the price of a level the bar aims at that price, beyond it at the limit. With cost 100
    // and limit 300, 80 shows 80/100 and 150 shows 150/300.
    const need = exp <= cost ? cost : (level?.limit ?? 0);
    const practice = way && practiceOf(index, way.id);
    ui.labName.text = tblChar?.name ?? '';
    ui.labLev.text = ToLev(lev);
    ui.imgProg.value = next ? exp / (need || 1) : 1;
    ui.labExp.text = next ? `${exp}/${need}${exp >= cost ? '　可升级' : ''}` : LT('已满级#100528');
    ui.listRwd.array = ways.map((tpl) => ({ tpl, open: isOpen(tpl), chosen: tpl === way, choose: () => this.#choose(tpl) }));
    ui.listWay.array = OPTIONS.map((words, rwd) => ({
      words: LT(words),
      price: [undefined, practice?.reqMoney, practice?.reqMoney1][rwd],
      gains: [practice?.itemGet, practice?.itemGetMul, practice?.itemGetMul1][rwd] ?? [],
      go: () => way && GlobalRef.m_LordLev.SendOp(0, index, way.id, rwd),
    }));
  }
}
cell('PracWayGrid', (k, { tpl, open, chosen, choose }, self) => {
  k.name.text = open ? tpl.name : `${tpl.name}（未解锁）`;
  k.BuffDesc.html = tpl.desc;
  k.selected.visible = chosen;
  self.gray = !open;
  self.tap = choose;
});
cell('PracRwdGrid', (k, { words, price, gains, go }) => {
  const have = price ? GlobalData.GetBag.GetItemCnt(price.id) : 0;
  k.desc.text = words;
  k.gain.text = gains.map(({ id, cnt }) => `${row(TblItem, id)?.name ?? ''}×${ShowCoinStr(cnt)}`).join('　');
  k.price.visible = price !== undefined;
  k.price.text = price ? `${row(TblItem, price.id)?.name ?? ''} ${ShowOf(have, price.cnt)}` : '';
  k.free.tap = () => {
    if (price && !affords(costOf(price))) GlobalRef.GetWayTip.openID(price.id);
    go();
  };
});
