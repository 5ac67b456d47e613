// What is done with a number of something. One dialog asks for all of them how many.
import { type TblItem, TblSummon } from '#gen/tables';
import {
  askCount,
  EntityItem,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  type IconRecord,
  ItemEm,
  LT,
  Parse2Itm,
  ResTypeEm,
  row,
  send,
} from '#kit';
import { TipRndRwdBox } from './TipRndRwdBox.ts';

const held = (id: number) => GlobalData.GetBag.GetItemCnt(id);

/** Stores an item in the vault, or takes it out again. */
export const TipsVault = {
  open(item: EntityItem) {
    const out = GlobalData.Vault.items.has(item.i64Id),
      word = LT(out ? 100537 : 100536),
      move = (itemnum: number) => send(out ? '3.29' : '3.8', { items: [{ i64id: item.i64Id, itemnum }] });
    if (item.dwCount === 1) move(1);
    else askCount({ item, max: item.dwCount, title: word, ok: word }, move);
  },
};

/** Sells some of a stack, for what each piece returns. */
export const TipSellCardSoul = {
  open(item: EntityItem) {
    const { sellPrice = '0', meltMat = '0', meltItem = '0' } = item.baseInfo ?? {},
      coins = Parse2Itm(meltMat).map(({ id: coin, cnt: num }) => ({ coin, num })),
      items = sellPrice === '0' ? Parse2Itm(meltItem).map(({ id, cnt: num }) => ({ item: id, num })) : [];
    askCount({ item, max: item.dwCount, title: LT(100424), ok: LT(100424), gains: [...coins, ...items] }, (count) =>
      send('3.105', { itemOnlyIds: [item.i64Id], deletenum: [count] }),
    );
  },
};

const CHEST = 999;
/** Uses many pieces at once. */
export const LayBatchUseItm = {
  BatchUse(item: EntityItem) {
    const { type, maxCnt4Batch = 0, useStr = '', reqLev = 0 } = item.baseInfo ?? {},
      most = type === ItemEm.ItemEm_Baoshi ? item.dwCount : maxCnt4Batch, // gems go all at once
      max = Math.max(1, Math.min(most, item.dwCount, type === ItemEm.ItemEm_SuiJiBaoXiang ? CHEST : Number.POSITIVE_INFINITY));
    askCount({ item, max, title: '批量使用', ok: useStr }, (nItemNum) => {
      if (GlobalData.MyLev() < reqLev) FlowTextUtils.messageLocal(200419, reqLev);
      else send('3.26', { nItemID: item.i64Id, nItemNum });
    });
  },
};

/** Experience for a spirit treasure: its screen follows the choice, and gets the old one back if the player leaves. */
export const LayChooseCnt = {
  chosen: 0,
  SetCnt(count: number) {
    this.chosen = Math.max(0, count);
    GlobalRef.s_LingBaoInten?.GetChooseCnt(this.chosen);
  },
  Open({ id }: Pick<TblItem, 'id'>) {
    const owner = GlobalRef.s_LingBaoInten,
      before = this.chosen,
      max = Math.min(held(id), Math.max(0, owner?.expNum ?? 0)),
      redraw = () => {
        owner?.UpdateBar();
        owner?.DrawUI();
      };
    if (!max) return FlowTextUtils.messageLocal(held(id) ? 101833 : 101831);
    askCount(
      {
        item: { id, cnt: 1 },
        max,
        start: before || 1,
        title: '选择数量',
        ok: '使用',
        chosen: (count) => this.SetCnt(count),
        left: () => {
          this.SetCnt(before);
          redraw();
        },
      },
      redraw,
    );
  },
};

/** Opens boxes, each with its keys. */
export const RandomBoxTip = {
  open(box: EntityItem) {
    const tpl = row(TblSummon, { boxID: box.dwBaseId }),
      [key] = Parse2Itm(tpl?.itemCost ?? '');
    if (!tpl || !key) return LayBatchUseItm.BatchUse(box);
    const max = Math.min(tpl.maxUse, held(box.dwBaseId), held(key.id));
    askCount(
      {
        item: box,
        max,
        title: box.baseInfo?.name ?? '',
        ok: '开启',
        cost: { itemID: key.id, cost: key.cnt },
        preview: () => TipRndRwdBox.getMe().open(tpl),
        none: LT(101710),
      },
      (counttype) => send('3.62', { choukatype: tpl.type, counttype }),
    );
  },
};

/** Turns items into others, at a fixed rate. */
export const TipExchangeBox = {
  openLay(source: EntityItem, composes: boolean) {
    const [target = 0, takes = 1, gives = 1] = source.baseInfo?.isDuihuan ?? [],
      made = new EntityItem(target, gives),
      possible = Math.floor(held(source.dwBaseId) / takes),
      stack = made.baseInfo?.overlapCount ?? 1;
    askCount(
      {
        item: made,
        max: Math.max(1, Math.min(possible, stack)), // the server says what lacks
        title: LT(100261),
        ok: LT(composes ? 100696 : 100260),
        cost: { itemID: source.dwBaseId, cost: takes },
        gains: [{ item: target, num: gives }],
      },
      (exchangecount) => send('2.111', { srcitem: source.dwBaseId, exchangecount }),
    );
  },
};

export interface Offer {
  /** Handed back to the shop. */
  index: number;
  item: IconRecord;
  price: number;
  /** The resource that it is paid in; else the item. */
  coin?: number;
  costItem?: number;
  /** Purchases that are left, 0 for any number. */
  limit?: number;
}
/** Asks how many of an offer the player wants; the shop buys them. */
export const CmnShopTip = {
  open({ index, item, price, coin = 0, costItem = 0, limit = 0 }: Offer, buy: (index: number, count: number) => void) {
    const owned = coin ? ResTypeEm.GetOwnResNum(coin) : held(costItem),
      max = Math.min(limit || Number.POSITIVE_INFINITY, price ? Math.floor(owned / price) : Number.POSITIVE_INFINITY);
    askCount(
      {
        item,
        max: Number.isFinite(max) ? max : 1,
        start: 1,
        title: '购买道具',
        ok: '购买',
        cost: { ...(coin ? { coinType: coin } : { itemID: costItem }), cost: price },
      },
      (count) => buy(index, count),
    );
  },
};
