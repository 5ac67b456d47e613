// Sales of equipment.
import type { Id } from '#gen/net';
import { fuwenqianghua3UI, zhuangbeichushou1UI } from '#gen/ui';
import {
  type AttrPair,
  Cmd,
  type EntityItem,
  FmtHtm2,
  GlobalData,
  html,
  type IdCount,
  ItemEm,
  ItemTool,
  LT,
  noted,
  once,
  ResTypeEm,
  raisedOf,
  richText,
  sendOnce,
  TipsCmn,
} from '#kit';

/** From this quality on, the player has a moment to think before he can confirm. */
export const PRECIOUS = 3;
const THINK = 3000;
/** What is asked of the server, of several things that it does with lords' equipment. */
const SELL_ALL = 3;

const coins = (money: readonly AttrPair[] = [], times = 1): IdCount[] =>
  money.map(({ type, value }) => ({ id: ResTypeEm.GetResItemID(type), cnt: value * times }));
/** Each kind once. */
const summed = (gains: readonly IdCount[]) =>
  ItemTool.srv2Client(
    gains.filter(({ cnt }) => cnt > 0),
    true,
  );
/** The price, what its levels have cost, and the gem in it. */
const worth = ({ baseInfo, szTpl, gemTpl, dwCount }: EntityItem): IdCount[] => [
  ...coins(baseInfo?.sellPrice && [baseInfo.sellPrice], dwCount),
  ...(szTpl?.backItem ?? []),
  ...(gemTpl ? [{ id: gemTpl.id, cnt: 1 }] : []),
];
const some = (items: readonly EntityItem[]) => (items.length ? items : undefined);

/** Shows what pieces of equipment bring, and sells them. The player's record takes them out of the bag when the server agrees. */
export class ManagerItemSell extends TipsCmn<zhuangbeichushou1UI, readonly EntityItem[]> {
  static getMe = once(() => new ManagerItemSell(zhuangbeichushou1UI));
  override onOpen = this.whileOpen({ ownedChanged: () => this.drawAnew() });
  #wait = this.clock('btnSell', { steps: [[0, '出售([s]秒)']], end: '出售' }, (left) => {
    this.ui.btnSell.disabled = left > 0;
  });

  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnSell: this.lastAction((items) => this.sellStacks(items)),
  });
  open4Sell(items: readonly EntityItem[]) {
    this.open(items);
  }
  sellStacks(items: readonly EntityItem[]) {
    this.sellItems(
      items.map((i) => i.i64Id),
      items.map((i) => i.dwCount),
    );
  }
  sellItems(itemOnlyIds: Id[], deletenum = itemOnlyIds.map(() => 1)) {
    sendOnce(Cmd.sellItems, { itemOnlyIds, deletenum }, `item ${itemOnlyIds}`);
  }
  protected override now(items: readonly EntityItem[]) {
    return some(items.flatMap(({ i64Id }) => GlobalData.GetBag.items.get(i64Id) ?? []));
  }
  override Opened() {
    const precious = this.m_Data?.some((i) => (i.baseInfo?.quality ?? 0) >= PRECIOUS) ?? false;
    this.ui.labTip.visible = precious;
    this.#wait.run(precious ? THINK : 0);
  }
  override Draw(items: readonly EntityItem[]) {
    const { labDesc, listItems } = this.ui;
    const count = items.reduce((sum, { dwCount }) => sum + dwCount, 0);
    labDesc.html = html`${LT('是否出售')}${count}${LT('件装备？出售后可获得：')}${noted(raisedOf(items))}`;
    listItems.array = summed(items.flatMap(worth));
  }
}

/** All of the lords' equipment in the bag goes at once. */
export class LordEquipSellTip extends TipsCmn<fuwenqianghua3UI, readonly EntityItem[]> {
  static getMe = once(() => new LordEquipSellTip(fuwenqianghua3UI));
  override onOpen = this.whileOpen({ ownedChanged: () => this.drawAnew() });

  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnResolve: this.lastAction(() => sendOnce(Cmd.forge, { optype: SELL_ALL })),
  });
  override open() {
    return super.open([]);
  }
  /** What has come into the bag since is sold, too. */
  protected override now() {
    return some(GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).filter((i) => i.baseInfo?.subType === ItemEm.ItemEm_Sub_LordEquip));
  }
  override Draw(items: readonly EntityItem[]) {
    const { labTitle, htmltem, listItems, btnResolve } = this.ui;
    const raised = raisedOf(items);
    htmltem.html = html`${FmtHtm2(richText('是否出售背包中的全部主公装备？出售后可获得：'))}${noted(raised, raised.length ? '强化不会返还' : '')}`;
    labTitle.text = btnResolve.label = LT('出售');
    listItems.array = summed(items.flatMap((i) => coins(i.baseInfo?.meltMat, i.dwCount)));
  }
}
