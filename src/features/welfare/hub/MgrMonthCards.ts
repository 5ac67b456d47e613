// Cards that pay out every day: two that are bought, and two that come with what was paid in all.
import type { CmdIn } from '#gen/net';
import { TplMonCard, TplMonthCard, TplReCharge } from '#gen/tables';
import { yueka1UI } from '#gen/ui';
import {
  type Claim,
  Cmd,
  cell,
  claim,
  costOf,
  costWords,
  EconomySrv,
  GlobalData,
  GlobalRef,
  type IdCount,
  LT,
  leadTo,
  MgrCmn,
  once,
  raise,
  row,
  rows,
  sendOnce,
  set,
} from '#kit';
import { Tabs, tabOffered } from './tabs.ts';

/** By type, with what kind of goods sells each. */
const BOUGHT = [
  { type: 3, chargeType: 3 },
  { type: 2, chargeType: 2 },
];
const EARNED = [1, 2];
/**
 * The entry of EARNED that ActedMonthCard asks about.
 */
const BIG = 2;
/** What `cardflag` says. */
const Flags = { taken: 1, inactive: 2 };
interface DayCard extends Claim {
  name: string;
  left: string;
  desc: string;
  rwds: readonly IdCount[];
  /** How a player comes to it who does not have it. */
  way?: { label: string; go: () => unknown } | undefined;
  take(): void;
}
export class MgrMonthCards extends MgrCmn<yueka1UI> {
  static getMe = once(() => new MgrMonthCards(yueka1UI));
  #bought: CmdIn['13.21']['info'] = [];
  #earned: CmdIn['13.55']['infos'] = [];
  /**
   * The dot needs a card that can be claimed and was not yet taken today. It is worked out again
   * on payments and level changes too, since the offered tab and the cards may differ afterwards.
   */
  #changed = () => {
    this.dot(tabOffered(Tabs.cards) && this.cards.some(({ got, can }) => can && !got), 'RedEm_Yueka2');
    this.Redraw();
  };
  override on = this.msgs({
    '13.21': ({ info }) => {
      const told = info.map(({ monthcardtype }) => monthcardtype); // other cards come in messages of their own
      // Entries named in the message replace the old ones of the same type and the rest stay, so
      // there is one entry for a type and an empty message leaves the list as it was.
      this.#bought = [...this.#bought.filter(({ monthcardtype }) => !told.includes(monthcardtype)), ...info];
      this.#changed();
    },
    '13.55': ({ infos }) => {
      // Unlike the bought cards, this message replaces the whole list. It must be stored before
      // bigCard is raised, so that a listener asking ActedMonthCard gets the new answer.
      this.#earned = infos;
      this.#changed();
      raise('bigCard');
    },
    Spe_ChongZhiGengxin: this.#changed,
    UIE_MainPLev: this.#changed,
  });
  /** The large card that comes with what was paid is active. */
  get ActedMonthCard() {
    return this.#active(BIG);
  }
  /**
   * A card the server has not told about counts as inactive.
   */
  #active(type: number) {
    const card = this.#earned.find(({ cardtype }) => cardtype === type);
    return card !== undefined && !(card.cardflag & Flags.inactive);
  }
  /**
   * Built anew on every read from the last messages and the tables. Types without a table row
   * yield undefined and drop out of the list.
   */
  get cards(): DayCard[] {
    return [...BOUGHT.flatMap((card) => this.#forSale(card) ?? []), ...EARNED.flatMap((type) => this.#forPaid(type) ?? [])];
  }
  #forSale({ type, chargeType }: (typeof BOUGHT)[number]): DayCard | undefined {
    const { left = 0, todayget: got = false, times = 0 } = this.#bought.find(({ monthcardtype }) => monthcardtype === type) ?? {};
    // A card whose reward was taken today still counts as running when no days are left.
    const runs = left > 0 || got;
    const all = rows(TplMonthCard, { type });
    // While a card runs, its own purchase count picks the tier; otherwise the count the next
    // purchase would reach does. With tiers for 1 and 2 purchases, a lapsed card bought once gives
    // next = 2 and shows tier 2, and one bought five times stays at tier 2. This needs the rows in
    // ascending order of times.
    const next = runs ? times : times + 1;
    const tpl = all.findLast((one) => one.times <= next) ?? all[0];
    const goods = row(TplReCharge, { chargeType });
    if (!tpl) return undefined;
    // The words for an upgrade appear if the next purchase lands exactly on a tier above the
    // first. Without goods to buy there is no way, and the button keeps what claim gives it.
    return {
      name: tpl.name,
      left: runs ? `${LT('剩余：#100563')}${left}${LT('天#100327')}` : `${LT('累计可得')}${tpl.ybTotal?.cnt ?? 0}${LT('元宝')}`,
      rwds: runs ? tpl.ybShow : tpl.rwds,
      got,
      desc: runs
        ? LT('已激活，每日可领取奖励')
        : `${next > 1 && tpl.times === next ? '续购升级：' : ''}购买立得，之后${tpl.days}天每日可领${costWords(...tpl.ybShow.map(costOf))}`,
      can: runs,
      way: runs || !goods ? undefined : { label: goods.name, go: () => EconomySrv.gotoPrepay(goods) },
      take: () => sendOnce(Cmd.claimMonthCard, { type }),
    };
  }
  #forPaid(type: number): DayCard | undefined {
    const tpl = row(TplMonCard, type);
    const card = this.#earned.find(({ cardtype }) => cardtype === type);
    const active = this.#active(type);
    // The message counts in tenths while the table's money is in whole units: 1500 told against a
    // price of 300 reads 150/300. Before the first message the overall total serves instead.
    const paid = (card?.rechargeyb ?? GlobalData.ReChargeData.Total) / 10;
    if (!tpl) return undefined;
    // For an active card of 30 days with a day index of 4, 26 days remain.
    return {
      name: tpl.name,
      rwds: tpl.rwds,
      can: active,
      got: active && ((card?.cardflag ?? 0) & Flags.taken) > 0,
      left: active
        ? `${LT('剩余：#100563')}${tpl.days - (card?.prizegotdayindex ?? 0)}${LT('天#100327')}`
        : `${Math.min(paid, tpl.money)}/${tpl.money}`,
      desc: active ? LT('已激活，每日可领取奖励') : LT('累计充值') + tpl.money + LT('元') + LT('可激活'),
      way: active ? undefined : { label: '去充值', go: () => leadTo(() => GlobalRef.s_YBShopMgr.TurnOn()) },
      take: () => sendOnce(Cmd.claimPrivilegeCard, { cardtype: type }),
    };
  }
  override DrawUI() {
    this.ui.listCard.array = this.cards;
  }
}
declare module '#refs' {
  interface UiEvents {
    /** The large card, without which some funds are not sold, may have come or gone. */
    bigCard: undefined;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    DayCardBox: DayCard;
  }
}
cell('DayCardBox', (k, card) => {
  const { name, left, desc, rwds, way } = card;
  k.name.text = name;
  k.left.text = left;
  k.desc.html = desc;
  k.listItem.array = rwds;
  claim(k.btn, card, () => card.take(), k.tip);
  // Comes after claim on purpose: a card the player does not have gets a button that leads to the
  // purchase instead of a disabled one.
  if (way) set(k.btn, { label: way.label, disabled: false, tap: way.go });
});
