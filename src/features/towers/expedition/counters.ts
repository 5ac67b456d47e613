// A dealer on the way, and a tavern that lends a hero.
import type { CmdIn, Id } from '#gen/net';
import { TplMyShop } from '#gen/tables';
import { yuanzheng4UI, yuanzheng5UI } from '#gen/ui';
import {
  Cmd,
  cell,
  EntityCard,
  FlowTextUtils,
  GlobalRef,
  inUsualGear,
  LT,
  lacks,
  once,
  row,
  ShowPower,
  sendOnce,
  showIcon,
  TipsCmn,
} from '#kit';

type Goods = CmdIn['2.32']['goods'];
/** Each thing is sold once. */
interface Stall {
  readonly goods: Goods;
  /** The player is there, and may buy. */
  readonly open: boolean;
  readonly door: { readonly label: string; readonly disabled?: boolean; readonly tap: () => void };
  buy(good: Id): void;
  /** Looks again: a lost link may have taken along what was bought last. */
  readonly again?: () => void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTYZGoods: { tpl: TplMyShop; sold: boolean; open: boolean; buy(): void };
    RTYZTravern: EntityCard;
  }
}

export class LayYZShop extends TipsCmn<yuanzheng5UI, Stall> {
  static getMe = once(() => new LayYZShop(yuanzheng5UI));
  override onOpen = this.whileOpen({ '2.47': () => this.m_Data?.again?.() });
  override tap = this.taps({ btnOper: () => this.m_Data?.door.tap() });
  /** The player wants to see what there is. */
  #asked = false;
  ask(subID: number, pos: number) {
    this.#asked = true;
    sendOnce(Cmd.openExpeditionShop, { subID, pos });
  }
  /** The dealer of a place: who goes there may buy, until he leaves. What he has bought last is told after that. */
  SyncData({ subID, pos, goods }: CmdIn['2.32']) {
    if (!this.isOpen && !this.#asked) return;
    this.#asked = false;
    const map = GlobalRef.s_YuanZhengMgr;
    const near = map.ChkCanMoveTo(subID, pos);
    const inside = Boolean(map.GetStageInfo(subID, pos)?.nState);
    this.show({
      goods,
      open: near && inside,
      buy: (good) => sendOnce(Cmd.buyFromExpedition, { goodsID: good }),
      again: () => this.ask(subID, pos),
      door: {
        label: LT(inside ? '离开' : '前往#100265'),
        disabled: !near,
        tap: () => {
          if (inside) {
            if (sendOnce(Cmd.buyFromExpedition, { giveup: true })) this.TurnOff();
            return;
          }
          map.SengMoveMsg(subID, pos);
          this.ask(subID, pos);
        },
      },
    });
  }
  /** Whoever has sold everything is gone. What the player has just bought stays above the shop. */
  show(stall: Stall) {
    if (!stall.goods.some(({ bBuy }) => !bBuy)) return this.TurnOff();
    if (!this.isOpen) return void this.open(stall);
    this.m_Data = stall;
    this.DrawUI();
  }
  override Draw({ goods, open, door, buy }: Stall) {
    const { ui } = this;
    ui.listGoods.array = goods.flatMap(({ i64Id, nIndex, bBuy: sold }) => {
      const tpl = row(TplMyShop, nIndex);
      return tpl ? { tpl, sold, open, buy: () => buy(i64Id) } : [];
    });
    ui.btnOper.label = door.label;
    ui.btnOper.disabled = door.disabled ?? false;
    ui.btnOper.look = open ? 'plain' : 'main'; // who is there has come to buy
  }
}
/** The dealer of another adventure; without goods, those that were told last. */
export class AdventureShop {
  static getMe = once(() => new AdventureShop());
  #goods: Goods = [];
  checkShowGoods({ goods } = { goods: this.#goods }) {
    this.#goods = goods;
    LayYZShop.getMe().show({
      goods,
      open: true,
      buy: (param1) => sendOnce(Cmd.diceAdventure, { opttype: 1, param1 }),
      door: { label: LT('离开'), tap: () => LayYZShop.getMe().TurnOff() },
    });
  }
}
cell('RTYZGoods', (k, { tpl, sold, open, buy }) => {
  const price = { coinType: tpl.costType, cost: tpl.costNum };
  showIcon(k.imgBg, tpl.goodsInfo);
  k.imgBg.gray = sold;
  k.name.text = tpl.name;
  k.boxCost.dataSource = { ...price, bare: true };
  k.imgDis.visible = tpl.discount !== '';
  k.labDis.text = tpl.discount + (Number(tpl.discount) ? '折' : '');
  k.imgSold.visible = sold;
  k.btnBuy.disabled = sold;
  k.btnBuy.gray = sold || !open;
  k.btnBuy.tap = () => {
    if (!open) FlowTextUtils.messageLocal('请先前往该商店');
    else if (!lacks(price)) buy();
  };
});

/** Heroes who would come along, one of them. */
export class HExpdTavernPanel extends TipsCmn<yuanzheng4UI, CmdIn['2.41']> {
  static getMe = once(() => new HExpdTavernPanel(yuanzheng4UI));
  override tap = this.taps({
    btnConfirm: () => {
      const { subId = 0, pos = 0 } = this.m_Data ?? {};
      const chosen = this.ui.listHeros.selectedItem;
      if (!chosen) return FlowTextUtils.messageLocal('请选择要雇佣的英雄');
      GlobalRef.s_YuanZhengMgr.SengMoveMsg(subId, pos, chosen.OnlyID);
      this.TurnOff();
    },
  });
  override InitLay() {
    this.ui.listHeros.selects = true;
  }
  override Opened() {
    super.Opened();
    this.ui.listHeros.selectedIndex = -1;
  }
  override Draw({ subId, infos }: CmdIn['2.41']) {
    this.ui.listHeros.array = infos.flatMap(({ info }) => (info ? inUsualGear(new EntityCard(info)) : []));
    this.ui.btnConfirm.disabled = subId > GlobalRef.s_YuanZhengMgr.curLev + 1;
  }
}
cell('RTYZTravern', (k, hero) => {
  k.boxGrid.dataSource = hero;
  k.boxGrid.mouseEnabled = false; // a tap chooses him
  k.boxGrid.ui.labName.visible = false;
  k.labName.text = hero.Name;
  k.labCP.text = LT('战力：#100303') + ShowPower(hero.Cp);
  k.btnObs.tap = () => GlobalRef.MgrCardInfo.OpenCardLay({ display: hero.disInfo });
});
