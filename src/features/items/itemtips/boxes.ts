// Boxes that are opened with keys, and items that are exchanged for others.
import { TblItem, TblSummon } from '#gen/tables';
import { boxtips1UI } from '#gen/ui';
import { Cmd, type Counting, CountTip, type EntityItem, GlobalData, GlobalRef, LT, once, row, sendOnce, TipsCmn } from '#kit';
import { LayBatchUseItm } from './LayBatchUseItm.ts';

const held = (id: number) => GlobalData.GetBag.GetItemCnt(id);

/** Shows the best and the rare prizes of a random box. */
export class TipRndRwdBox extends TipsCmn<boxtips1UI, TblSummon> {
  static getMe = once(() => new TipRndRwdBox(boxtips1UI));

  override Draw({ rwdGreat, rwdRare }: TblSummon) {
    const { box1, box2, listItem1, listItem2 } = this.ui;
    listItem1.array = rwdGreat;
    listItem2.array = rwdRare;
    box1.visible = listItem1.array.length > 0;
    box2.visible = listItem2.array.length > 0;
  }
}

const poolOf = (box: EntityItem) => row(TblSummon, { boxID: box.dwBaseId });

/** Opens boxes, each with its keys: to the server that is a draw from the box's pool. */
export class RandomBoxTip extends CountTip<EntityItem> {
  static getMe = once(() => new RandomBoxTip());

  /** A box without a pool needs no key, and is used like any other item. */
  override open(box: EntityItem) {
    return poolOf(box) ? super.open(box) : LayBatchUseItm.getMe().open(box);
  }
  protected override counting(box: EntityItem): Counting {
    const pool = poolOf(box);
    const key = pool?.itemCost;
    const boxes = held(box.dwBaseId);
    const keys = key ? held(key.id) : boxes;
    const max = Math.min(pool?.maxUse ?? 0, boxes, keys);
    return {
      title: '批量使用',
      item: { id: box.dwBaseId, cnt: boxes },
      itemTap: () => GlobalRef.TipItm.openId(box.dwBaseId),
      caption: LT('开启数量：'),
      min: 0,
      max,
      ...(key && { cost: (count) => ({ item: key.id, text: `${count * key.cnt}/${keys}`, short: keys < Math.max(1, count) * key.cnt }) }),
      preview: () => pool && TipRndRwdBox.getMe().open(pool),
      ok: '开启',
      none: LT(max ? '请选择开启数量' : '道具不足，无法开启'),
      done: (counttype) => sendOnce(Cmd.draw, { choukatype: pool?.type ?? 0, counttype }, 'draw'),
    };
  }
}

/** Turns items into others, at a fixed rate. */
export class TipExchangeBox extends CountTip<EntityItem> {
  static getMe = once(() => new TipExchangeBox());
  /** It was reached as a way to make something, not by using the item. */
  checkBtn = false;

  override on = this.msgs({});

  openLay(source: EntityItem, checkBtn: boolean) {
    this.checkBtn = checkBtn;
    this.open(source);
  }
  protected override counting({ dwBaseId: srcitem, baseInfo }: EntityItem): Counting {
    const [target = 0, takes = 1, gives = 1] = baseInfo?.isDuihuan ?? [];
    const owned = held(srcitem);
    const possible = Math.floor(owned / takes);
    return {
      title: LT('提示#100261'),
      item: { id: target, cnt: 1 },
      yields: gives,
      caption: '兑换数量：',
      max: Math.max(1, Math.min(possible, row(TblItem, target)?.overlapCount ?? 1)), // with too few, the server says what lacks
      cost: (count) => ({ item: srcitem, text: `${owned}/${takes * Math.max(1, count)}`, short: !possible }),
      ok: LT(this.checkBtn ? '合成' : '兑换'),
      done: (exchangecount) => sendOnce(Cmd.exchangeItems, { srcitem, exchangecount }, `item ${srcitem}`),
    };
  }
}
