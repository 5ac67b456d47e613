// Growth packs for one hero: the player locks him for the event.
import type { CmdIn } from '#gen/net';
import { TblCard, TplGrowthGift } from '#gen/tables';
import { dingzhichengzhangUI } from '#gen/ui';
import {
  Cmd,
  CommonColor,
  cell,
  cStr,
  EconomySrv,
  EntityCard,
  EntityCardMgr,
  FlowTextUtils,
  HeroPicker,
  html,
  idsOf,
  LT,
  MgrActBase,
  once,
  row,
  rows,
  sendOnce,
  sorted,
  TipBox,
} from '#kit';

interface Offer {
  tpl: TplGrowthGift;
  left: number;
  /** A hero is locked, and has as many stars as it takes. */
  can: boolean;
  locked: boolean;
}
export class CusDevAct extends MgrActBase<dingzhichengzhangUI> {
  static getMe = once(() => new CusDevAct(dingzhichengzhangUI));
  /**
   * The last 28.72 message. Until one arrives, nobody counts as locked and nothing as bought.
   */
  #told: CmdIn['28.72'] | undefined;
  /** Chosen, and not locked yet. */
  SelCard: EntityCard | undefined;
  override on = this.msgs({
    '28.72': (b) => {
      this.#told = b;
      this.Redraw();
    },
    bagRefresh: () => this.Redraw(),
  });
  override tap = this.taps({
    btnLockCus: () => this.#lock(),
    btnRechoose: () => this.#choose(),
    imgSelectedHero: () => this.#choose(),
    boxNobody: () => this.#choose(),
  });
  /**
   * Empty on purpose of the override: this tab sets no dot of its own here.
   */
  override RedDot() {}
  /** The locked hero, by what all his cards have in common; 0 for nobody. */
  get CusHeroBaseID() {
    return this.#told?.herobaseid ?? 0;
  }
  /**
   * Takes the heroId of a pack, which differs by star, and not the sign that all cards of the hero
   * share. A pack that was never bought counts 0.
   */
  BuyNum(hero: number) {
    return this.#told?.infos.find(({ id }) => id === hero)?.cnt ?? 0;
  }
  /** One card of each hero who has such packs, but for those whom the event hides. */
  get #heroes() {
    const hidden = idsOf(this.act.lines[0]?.plain);
    // A later entry of a Map overwrites an earlier one, so the rows are reversed to let the first
    // row of each serType win: of rows for 5, 6 and 7 stars in that order, the 5-star card
    // remains.
    const first = new Map(
      rows(TplGrowthGift, { isCus: 1 })
        .toReversed()
        .map(({ serType, heroId }) => [serType, heroId]),
    );
    return [...first.values()].flatMap((cardid) => (hidden.includes(cardid) ? [] : cardid));
  }
  /**
   * The choice stays on this side until it is locked, so it can be changed freely. After the lock
   * both ways in, the button and the pictures, end at the message.
   */
  #choose() {
    if (this.CusHeroBaseID) return FlowTextUtils.messageLocal('英雄已锁定，无法更换');
    HeroPicker.getMe().pickKind(
      () => this.#heroes,
      (hero) => {
        this.SelCard = hero;
        this.Redraw();
      },
      '选择一名英雄，购买他的成长礼包',
      this.SelCard?.CardID,
    );
  }
  #lock() {
    // Taken once before the question, so the hero who is locked is the one named in it. Nothing is
    // marked as locked here; that waits for the next 28.72.
    const { SelCard } = this;
    if (this.CusHeroBaseID) return FlowTextUtils.messageLocal('英雄已锁定，无法更换');
    if (!SelCard) return FlowTextUtils.messageLocal('请先选择英雄#101474');
    TipBox.STip(`【${SelCard.Name}】${LT('锁定后本次活动中不可更换，是否锁定该英雄？')}`, () =>
      sendOnce(Cmd.lockHeroToRaise, { cardonlyid: SelCard.Sign }),
    );
  }
  override DrawUI() {
    const { ui, SelCard } = this;
    const locked = this.CusHeroBaseID;
    // The locked hero goes before a mere choice. With neither the sign is 0, no packs are looked
    // up, and boxNobody is shown in place of the list.
    const sign = locked || SelCard?.Sign || 0;
    const packs = sign ? rows(TplGrowthGift, { isCus: 1, serType: sign }) : [];
    // Of several cards of this hero the one with the most stars counts. If he owns none, own is
    // undefined and no pack can be bought.
    const [own] = sorted(
      EntityCardMgr.getMe().Cards.filter((hero) => hero.Sign === sign),
      (hero) => -hero.Star,
    );
    // Without a card of his own, a new one made from the first pack's heroId stands in for the
    // picture. It does not enter into can.
    const shown = own ?? (packs[0] && new EntityCard({ cardid: packs[0].heroId }));
    // Each pack asks for the stars of its own card: with a best card of 6 stars, a pack whose
    // heroId has 7 stays gray. The count left stops at 0 even if more were bought than the limit.
    const offers = packs.map((tpl) => ({
      tpl,
      left: Math.max(0, tpl.limitNum - this.BuyNum(tpl.heroId)),
      locked: locked > 0,
      can: locked > 0 && own !== undefined && own.Star >= (row(TblCard, { id: tpl.heroId })?.star ?? 0),
    }));
    ui.boxSelectedCus.dataSource = shown;
    ui.imgSelectedHero.look = shown ? 'none' : 'slot';
    // The key is false for packs still on sale and true for sold-out ones, which puts the latter
    // at the end.
    ui.listCusGoods.array = sorted(offers, ({ left }) => !left);
    (offers.length ? ui.listCusGoods : ui.boxNobody).turnTo();
    ui.btnRechoose.visible = !locked;
    ui.btnLockCus.gray = locked > 0 || !SelCard;
    ui.btnLockCus.label = locked ? '已锁定' : '锁定英雄';
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTChengZhangItm: Offer;
  }
}
const SOME = CommonColor.CC_Lianglv;
cell('RTChengZhangItm', (k, { tpl, left, can, locked }) => {
  k.labDesc.html = tpl.desc;
  k.labRestNum.html = html`${LT('限购')}${cStr(left, SOME)}${LT('次#100354')}`;
  k.listItem.array = tpl.payReward.map((item) => ({ ...item, got: !left, setGray: !left }));
  k.btnBuy.label = left ? tpl.sPrice : LT('已购买');
  k.btnBuy.gray = !can || !left;
  // A gray button still answers taps, so that the player learns the reason. The lock is checked
  // first, because can is false without it and the message about stars would mislead.
  k.btnBuy.tap = () => {
    if (!locked) FlowTextUtils.messageLocal('请先锁定英雄');
    else if (!can) FlowTextUtils.messageLocal('英雄星级不足');
    else if (!left) FlowTextUtils.messageLocal('已售罄#100293');
    else EconomySrv.rechargeGoods(tpl.nrechargeid);
  };
});
