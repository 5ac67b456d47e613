// Events for spirit treasures: one becomes another, or gives its level to another.
import type { Id } from '#gen/net';
import { TplJewelTrans } from '#gen/tables';
import { lingbaozhihuanUI } from '#gen/ui';
import {
  Cmd,
  type Cost,
  cell,
  costOf,
  costWords,
  type EntityItem,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  LHelp,
  LT,
  lacks,
  MgrActBase,
  once,
  Parse2Itm,
  richText,
  rows,
  sendOnce,
  showDesc,
  showIcon,
  sorted,
  TipBox,
  takeOff,
} from '#kit';
import { TreasurePicker } from './TreasurePicker.ts';
import { at, follow, heroOf, isTreasure, treasures, wearer } from './treasures.ts';

/** The global value that names the treasure to which levels go. */
const TARGET = 406;
/** They never take part. */
const COMMON = [400141, 400142, 10300100];

interface Side {
  title: string;
  /** Nothing where the player has still to choose. */
  item: EntityItem | undefined;
  tap(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    TreasureSide: Side;
  }
}
// Draws one half of the screen, for both events. Without an item the plus is shown and the name
// asks for a choice. The level is added to the name from 1 on: level 8 gives the name with +8,
// level 0 the bare name.
cell('TreasureSide', (k, { title, item, tap }, self) => {
  showIcon(k.ctn, item);
  const hero = item && heroOf(item);
  if (!item) k.ctn.look = 'none';
  k.title.text = title;
  k.plus.visible = !item;
  k.name.text = item ? `${item.baseInfo?.name ?? ''}${item.param1 ? `+${item.param1}` : ''}` : '请选择';
  k.hero.text = hero ? `(${hero.name}${LT('专属)')}` : '';
  self.tap = tap;
});
/** What is exchanged for what, by item; of several rows the last one counts. */
const targets = () => new Map(rows(TplJewelTrans).map((tpl) => [tpl.itemID, tpl]));
const rowOf = (item: Pick<EntityItem, 'dwBaseId'>) => targets().get(item.dwBaseId);

/** Two treasures side by side, what it costs, and the deed. */
abstract class TreasureEvent extends MgrActBase<lingbaozhihuanUI> {
  /** The player's own, by its unique id. */
  protected own: Id = 0;
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw() });
  /**
   * Looked up by id at each read, so a treasure that has left the bag becomes undefined here and
   * counts as not chosen.
   */
  protected get source() {
    return GlobalData.GetBag.items.get(this.own);
  }
  protected choose(item: EntityItem) {
    this.own = item.i64Id;
    this.Redraw();
  }
  override Closed() {
    this.own = 0;
  }
}

/**
 * Turns a treasure into another kind for a price. Two pickers fill the sides, #exchange sends the
 * request after a question, and an answer with code 1 clears both sides.
 */
export class MgrLBZhiHuan extends TreasureEvent {
  static getMe = once(() => new MgrLBZhiHuan(lingbaozhihuanUI));
  #target = 0;
  override on = this.msgs({ '2.6:28.69': ({ code }) => code === 1 && this.#begin() });
  override tap = this.taps({
    btnTip: () => showDesc('1、选择一件灵宝和想要置换的目标灵宝，消耗道具即可置换。2、…'),
    // The first line of the activity holds gift ids between bars. What is no number is dropped,
    // and so are 0 and empty text: '12|x|30' gives 12 and 30, a missing line gives none.
    btnGift: () =>
      GlobalRef.s_ActMainMgr.OpenRmbGift(
        (this.act.lines[0]?.plain ?? '').split('|').flatMap((id: string) => Number(id) || []),
        LT('置换礼包'),
      ),
    btnTrans: () => this.#exchange(),
  });
  #begin() {
    this.own = this.#target = 0;
    this.Redraw();
  }
  override Closed() {
    super.Closed();
    this.#target = 0;
  }
  #chooseOwn() {
    const worn = () => [...GlobalRef.s_CEquipMgr.equipBag.values()].filter(isTreasure);
    const held = (item: EntityItem) => wearer(item.i64Id).cardonlyid !== undefined;
    TreasurePicker.getMe().open({
      title: '选择原灵宝',
      offer: () =>
        sorted(
          [...treasures(), ...worn()].filter(({ dwBaseId }) => !COMMON.includes(dwBaseId)),
          ({ param1 }) => -param1,
          ({ dwBaseId }) => -dwBaseId,
        ),
      worn: held,
      // A worn one is not chosen: source finds only what lies in the bag, so the player is asked
      // to take it off and has to choose again.
      choose: (item) => {
        const owner = wearer(item.i64Id).cardonlyid;
        if (owner !== undefined) TipBox.STip(richText('该灵宝正在穿戴中，是否卸下？'), () => takeOff({ equip: item, owner, worn: true }));
        else if (item.dwBaseId === this.#target) FlowTextUtils.messageLocal('不能选择相同的灵宝');
        else this.choose(item);
      },
    });
  }
  #chooseTarget() {
    TreasurePicker.getMe().open({
      title: '选择目标灵宝',
      // Made from the table and not from the bag: at() gives each kind a level of 0. Those whose
      // hero is not shown, or for which no hero is found, are dropped.
      offer: () =>
        sorted(
          [...targets().keys()].map((item) => at(item)),
          ({ dwBaseId }) => -dwBaseId,
        ).filter((item) => heroOf(item)?.isShow),
      choose: ({ dwBaseId }) => {
        if (dwBaseId === this.source?.dwBaseId) return FlowTextUtils.messageLocal('不能选择相同的灵宝');
        this.#target = dwBaseId;
        this.Redraw();
      },
    });
  }
  get #price(): Cost[] {
    const { cost, muchcost = '0' } = rowOf({ dwBaseId: this.#target }) ?? {};
    return [...(cost ? [cost] : []), ...Parse2Itm(muchcost, '|', '_')].map(costOf);
  }
  #exchange() {
    // The id, and below it the two kinds, are taken now, because the choice could change before
    // the question is answered. What is sent is then what the words named.
    const { own: itemOnlyId, source } = this;
    if (!source || !this.#target) FlowTextUtils.messageLocal('请先选择灵宝和目标灵宝');
    else if (!lacks(...this.#price)) {
      const { dwBaseId } = source;
      const targetId = this.#target;
      const words = LT('是否消耗&0&，将&1&置换为&2&？', costWords(...this.#price), LHelp.TipNeedRes(dwBaseId), LHelp.TipNeedRes(targetId));
      TipBox.STip(words, () => {
        const isSame = GlobalData.GetBag.items.get(itemOnlyId)?.dwBaseId === dwBaseId; // the last exchange may have come to its end since
        if (isSame) sendOnce(Cmd.exchangeTreasure, { itemOnlyId, targetId }, `treasure ${itemOnlyId}`);
        else FlowTextUtils.messageLocal('请先选择灵宝和目标灵宝');
      });
    }
  }
  override DrawUI() {
    const { ui } = this;
    // Without a source the left side is undefined, which never equals the number of a target, so a
    // target chosen first stays.
    if (this.source?.dwBaseId === this.#target) this.own = this.#target = 0; // it has become that, and the answer was lost
    ui.from.dataSource = { title: '原灵宝', item: this.source, tap: () => this.#chooseOwn() };
    // The preview takes over the level of the source, so a source at 8 shows the target at 8;
    // without a source it is 0.
    ui.into.dataSource = {
      title: '目标灵宝',
      item: this.#target ? at(this.#target, this.source?.param1) : undefined,
      tap: () => this.#chooseTarget(),
    };
    ui.btnTrans.gray = !this.source || !this.#target;
    ui.htmlDesc.html = '置换后保留强化等级'; // ~ "28.69" leaves a treasure its level
    ui.boxCost.dataSource = this.#price;
  }
}

export class MgrLingBaoZhiHuanAC extends TreasureEvent {
  static getMe = once(() => new MgrLingBaoZhiHuanAC(lingbaozhihuanUI));
  override on = this.msgs({
    '28.93': ({ errcode, srcitemonlyid, srcitemnewlev, targetitemonlyid, taritemnewlev }) => {
      if (errcode) return;
      // The message tells levels and nothing of the bars, so both bars are set to 0. This comes
      // before the redraw and before OpenLay, which then work with the new levels.
      follow(srcitemonlyid, srcitemnewlev, 0);
      follow(targetitemonlyid, taritemnewlev, 0);
      this.own = 0;
      this.Redraw();
      const both = [srcitemonlyid, targetitemonlyid].flatMap((id) => GlobalData.GetBag.items.get(id) ?? []);
      if (this.isOpen) GlobalRef.LayGotEasy.OpenLay(both);
    },
  });
  override tap = this.taps({
    btnTip: () => showDesc('1、选择一件已强化的灵宝，可将其强化等级转移到目标灵宝上。2…'),
    btnTrans: () => this.#move(),
  });
  get #target() {
    return GlobalID.getVal(TARGET);
  }
  /** Once its levels have gone, it is none. */
  protected override get source() {
    // A level of 0 makes it undefined, so after a transfer the piece no longer counts as chosen,
    // even if its id is still in own.
    const item = super.source;
    return item?.param1 ? item : undefined;
  }
  /** Copies of the target that nothing was put into. */
  get #fresh() {
    return treasures().filter(({ dwBaseId, param1 }) => dwBaseId === this.#target && !param1);
  }
  #chooseOwn() {
    TreasurePicker.getMe().open({
      title: '选择强化灵宝',
      // Worn treasures are not offered, as treasures() reads the bag. The target itself is left
      // out, and so is what has no row in the exchange table.
      offer: () => treasures().filter((item) => item.param1 > 0 && item.dwBaseId !== this.#target && rowOf(item)),
      choose: (item) => this.choose(item),
    });
  }
  #move() {
    const { own: srcitemonlyid } = this;
    // The first fresh copy receives the levels; with none, copy is undefined and the second
    // message is given. A missing source is told before a missing copy.
    const [copy] = this.#fresh;
    if (!this.source) FlowTextUtils.messageLocal('请先选择灵宝和目标灵宝');
    else if (!copy) FlowTextUtils.messageLocal('背包中没有未强化的目标灵宝');
    else sendOnce(Cmd.transferTreasure, { srcitemonlyid, targetitemonlyid: copy.i64Id }, `treasure ${copy.i64Id}`);
  }
  /**
   * Both events share one layout: here the gift button has no handler and is hidden, and the other
   * button gets its own label.
   */
  override InitLay() {
    this.ui.btnGift.visible = false;
    this.ui.btnTrans.label = '转移';
  }
  override DrawUI() {
    const { ui } = this;
    const target = at(this.#target, this.source?.param1);
    ui.from.dataSource = { title: '原灵宝', item: this.source, tap: () => this.#chooseOwn() };
    ui.into.dataSource = { title: '转移到', item: target, tap: () => GlobalRef.TipLingBao.Open(target) };
    ui.btnTrans.gray = !this.source || !this.#fresh.length;
    ui.htmlDesc.html = this.act.tpl.desc;
    // One copy of the target is shown as the price, and have counts the unraised copies alone:
    // with three copies, one of them raised, it is 2.
    ui.boxCost.dataSource = { itemID: this.#target, cost: 1, have: this.#fresh.length };
  }
}
