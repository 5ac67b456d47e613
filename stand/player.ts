// The player on the stand-in server: what he is, what he owns, and what he can pay.
import type { Id, pbSingleGodWeapon, stItem, stSingleCardInfo } from '#gen/net';
import { TblCard, TblExp, TblItem, TblVIP, TplSelectBox } from '#gen/tables';
import { ItemEm, ItemPos } from '../src/define/ItemEm.ts';
import { BASE_WEALTH, WealthDefine as W } from '../src/define/WealthDefine.ts';
import { heroAttrs } from '../src/logic/entity/hero/growth.ts';
import type { Draft } from '../src/net/net.ts';
import { Parse2Itm, row, rows } from '../src/tables/rows.ts';
import { AttrKind } from '../src/utils/AttrKind.ts';
import { sorted } from '../src/utils/by.ts';
import { ResTypeEm } from '../src/utils/ResTypeEm.ts';
import { type Me, stand } from './feature.ts';
import { type Goods, resources, type Sum, sums } from './goods.ts';

type Item = Draft<stItem> & Pick<stItem, 'i64ItemID' | 'dwBaseID' | 'dwCount'>;
type Hero = Draft<stSingleCardInfo> & Pick<stSingleCardInfo, 'cardid' | 'cardonlyid'>;

/** Premium currency for a unit of money. */
const RATE = 10;
/** Room for items. */
const GRIDS: Partial<Record<number, number>> = { [ItemPos.Bag]: 800, [ItemPos.Vault]: 100 };

/** Places of a line-up. */
const LINE_UP = 6;

/** By the same rules as on his screen. */
const scoreOf = ({ cardid, lev = 1, insqua = 0, task = 0 }: Hero) =>
  AttrKind.GetFightScoreByAttrArray(
    AttrKind.GetPercentAbiIntoFinal(heroAttrs(cardid, { Lev: lev, GLev: insqua, Task: task }), { final: true, level: lev }),
  );

/** What a player has. His client is told of each change at once. */
export class Player {
  vip = 0;
  /** What he has paid, ever and today, in premium currency at the usual rate. */
  paid = 0;
  paidToday = 0;
  readonly amounts = new Map<number, number>([[W.WT_DENGJI, 1]]);
  /** Resources that no kind of wealth holds. */
  readonly coins = new Map<number, number>();
  readonly places = new Map<number, Map<Id, Item>>([ItemPos.Bag, ItemPos.Vault, ItemPos.Treasure].map((place) => [place, new Map()]));
  readonly heroes: Hero[] = [];
  /** The first lord is there from the start. */
  readonly lords: Draft<pbSingleGodWeapon>[] = [{ index: 10001, onlyid: 2n ** 56n, task: 15, lev: 1, gradelev: 1, rideinfo: { lev: 1 } }];
  #nextItem = 2n ** 60n;
  #me: Me;

  constructor(me: Me) {
    this.#me = me;
  }
  /** Who fights for him: his strongest heroes. */
  get lineUp() {
    return sorted(this.heroes, (hero) => -scoreOf(hero)).slice(0, LINE_UP);
  }
  get power() {
    return this.lineUp.reduce((sum, hero) => sum + scoreOf(hero), 0);
  }
  amount(wealth: number) {
    return this.amounts.get(wealth) ?? 0;
  }
  count(id: number) {
    return this.#stacks(id).reduce((n, i) => n + i.dwCount, 0);
  }

  /** The result code that tells what lacks, 0 when nothing does. */
  lacks(...costs: readonly Goods[]): number {
    const short = sums(costs).find((c) => this.#held(c) < c.cnt);
    if (!short) return 0;
    return short.id || 1000 + (short.res || ResTypeEm.GetResType(short.wealth));
  }
  /** Takes everything; or nothing when something lacks, and returns the code of that. */
  spend(...costs: readonly Goods[]): number {
    const lacking = this.lacks(...costs);
    if (!lacking) for (const c of sums(costs)) this.#change(c, -c.cnt);
    return lacking;
  }
  give(...goods: readonly Goods[]) {
    for (const g of sums(goods)) this.#change(g, g.cnt);
  }
  /** Gives, and has the client show it. */
  win(...goods: readonly Exclude<Goods, { wealth: number }>[]) {
    this.give(...goods);
    const infos = goods.map((g) => ({ itemid: 'id' in g ? g.id : ResTypeEm.GetResItemID(g.res), itemcount: g.cnt }));
    this.#me.push('28.43', { infos });
  }
  #held({ id, res, wealth }: Sum) {
    return id ? this.count(id) : res ? (this.coins.get(res) ?? 0) : this.amount(wealth);
  }
  #change(what: Sum, by: number) {
    const { id, res, wealth } = what,
      value = this.#held(what) + by;
    if (id && by < 0) this.#takeItems(id, -by);
    else if (id) this.#giveItems(id, by);
    else if (res) {
      this.coins.set(res, value);
      this.#me.push('13.40', { infos: [{ resid: res, value }] });
    } else if (wealth === W.WT_EXP1) this.#learn(value);
    else this.set(wealth, value);
  }
  set(wealth: number, finalValue: number) {
    const changed = finalValue - this.amount(wealth);
    this.amounts.set(wealth, finalValue);
    this.#me.push('2.2', { type: wealth, finalValue, changed });
  }
  recruit(cardid: number, more: Draft<stSingleCardInfo> = {}) {
    const cardinfo: Hero = { lev: 1, ...more, cardid, cardonlyid: 1 + (this.heroes.at(-1)?.cardonlyid ?? 1000) };
    this.heroes.push(cardinfo);
    this.#me.push('3.46', { cardinfo });
  }

  /** Buys premium currency, and becomes an honoured guest by that. */
  pay(money: number, yb = RATE * money) {
    this.paid += RATE * money;
    this.paidToday += RATE * money;
    this.give({ wealth: W.WT_YB, cnt: yb });
    const level = rows(TblVIP).findLast((t) => t.recharge <= this.paid)?.level ?? 0;
    if (level > this.vip) this.welcome(level);
  }
  /** Makes him an honoured guest of a level. */
  welcome(dwVipLevel: number) {
    this.vip = dwVipLevel;
    this.#me.push('2.3', { dwVipLevel });
  }

  /** Some of one stack; refused with a code when there is not so much of it. */
  take(place: number, i64Id: Id, cnt: number): number {
    const item = this.places.get(place)?.get(i64Id);
    if (!item || item.dwCount < cnt || cnt <= 0) return 1;
    item.dwCount -= cnt;
    if (item.dwCount) this.#me.push('3.2', { btPosition: place, item });
    else {
      this.places.get(place)?.delete(i64Id);
      this.#me.push('3.1', { btPosition: place, i64Id });
    }
    return 0;
  }
  /** What a used item is worth grows with its quality. */
  use(i64Id: Id, cnt: number): number {
    const tpl = row(TblItem, this.#bag.get(i64Id)?.dwBaseID ?? 0);
    if (!tpl || this.amount(W.WT_DENGJI) < tpl.reqLev) return 1;
    const refused = this.take(ItemPos.Bag, i64Id, cnt);
    if (!refused) this.win({ res: tpl.getResType || 1, cnt: 100 * cnt * (tpl.quality + 1) });
    return refused;
  }
  /** Opens a box for each gift that is picked, by its place in the box. */
  open(box: number, picks: readonly { id: number; cnt: number }[]): number {
    const gifts = Parse2Itm(row(TplSelectBox, box)?.items ?? ''),
      goods = picks.flatMap((pick) =>
        (pick.cnt > 0 ? gifts.slice(pick.id, pick.id + 1) : []).map(({ id, cnt }) => ({ id, cnt: cnt * pick.cnt })),
      );
    if (!picks.length || goods.length < picks.length) return 1;
    const lacking = this.spend({ id: box, cnt: picks.reduce((n, { cnt }) => n + cnt, 0) });
    if (!lacking) this.win(...goods);
    return lacking;
  }
  /** Some of a stack goes to another place, if there is room. */
  #move(from: number, to: number, id: Id, cnt: number): number {
    const item = this.places.get(from)?.get(id);
    if (!item || this.places.get(to)!.size >= GRIDS[to]!) return 1;
    const refused = this.take(from, id, cnt);
    if (!refused) this.#giveItems(item.dwBaseID, cnt, to);
    return refused;
  }
  moveAll(from: number, to: number, items: readonly { i64id: Id; itemnum: number }[]) {
    return Math.max(0, ...items.map((i) => this.#move(from, to, i.i64id, i.itemnum)));
  }
  /** All of them or none; the answer alone tells what has gone. */
  sell(ids: readonly Id[], counts: readonly number[]): number {
    const prices = ids.map((id, i) => {
      const item = this.#bag.get(id),
        price = item && item.dwCount >= counts[i]! ? resources(row(TblItem, item.dwBaseID)?.sellPrice ?? '') : [];
      return price.map((p) => ({ ...p, cnt: p.cnt * counts[i]! }));
    });
    if (new Set(ids).size < ids.length || prices.some((p) => !p.length)) return 1;
    for (const [i, id] of ids.entries()) {
      const item = this.#bag.get(id)!;
      item.dwCount -= counts[i]!;
      if (!item.dwCount) this.#bag.delete(id);
    }
    this.give(...prices.flat());
    return 0;
  }
  get #bag() {
    return this.places.get(ItemPos.Bag)!;
  }
  #stacks(id: number, place: number = ItemPos.Bag) {
    return [...this.places.get(place)!.values()].filter((i) => i.dwBaseID === id);
  }
  #takeItems(id: number, cnt: number) {
    for (const stack of this.#stacks(id)) {
      const part = Math.min(cnt, stack.dwCount);
      if (part) this.take(ItemPos.Bag, stack.i64ItemID, part);
      cnt -= part;
    }
  }
  #giveItems(id: number, cnt: number, place: number = ItemPos.Bag) {
    const tpl = row(TblItem, id),
      most = tpl?.overlapCount || Number.POSITIVE_INFINITY;
    if (tpl?.type === ItemEm.ItemEm_Kapai) {
      for (let n = 0; n < cnt; n++) this.recruit(tpl.cardID);
      return;
    }
    while (cnt > 0) {
      const item = this.#stacks(id, place).find((i) => i.dwCount < most) ?? { i64ItemID: this.#nextItem++, dwBaseID: id, dwCount: 0 },
        part = Math.min(cnt, most - item.dwCount);
      item.dwCount += part;
      cnt -= part;
      this.places.get(place)!.set(item.i64ItemID, item);
      this.#me.push('3.2', { btPosition: place, item });
    }
  }
  /** Raises the level by hand. */
  rise(): number {
    const lev = this.amount(W.WT_DENGJI),
      need = row(TblExp, lev)?.lvlUpExp ?? Number.POSITIVE_INFINITY;
    if (this.amount(W.WT_EXP1) < need) return 1;
    this.set(W.WT_DENGJI, lev + 1);
    this.set(W.WT_EXP1, this.amount(W.WT_EXP1) - need);
    return 0;
  }
  /** Experience raises the level, unless the player does that himself from this one on. */
  #learn(exp: number) {
    let now = exp;
    for (let lev = this.amount(W.WT_DENGJI), t = row(TblExp, lev); t && !t.hand && now >= t.lvlUpExp; t = row(TblExp, ++lev)) {
      now -= t.lvlUpExp;
      this.set(W.WT_DENGJI, lev + 1);
    }
    this.set(W.WT_EXP1, now);
  }
}

const LOOKS = { btCretType: 1, isPlayer: true, job: 1, resfeature: [100151, 0, 0, 0, 0] };

/** What the client's record begins with. */
function base(p: Player, { who, now, push }: Me) {
  const amounts = Object.fromEntries(Object.entries(BASE_WEALTH).map(([field, wealth]) => [field, p.amount(wealth)]));
  push('2.12', {
    ...amounts,
    i64MaxExp: row(TblExp, p.amount(W.WT_DENGJI))?.lvlUpExp ?? 1,
    onlyid: who.onlyId,
    dwSvrTime: now,
    worldlev: p.amount(W.WT_DENGJI),
    finalherobagsize: 200,
    rolecreatetime: Math.ceil((now - who.born) / 86400),
    rolecreatets: who.born,
    histopstar: Math.max(0, ...p.heroes.map(({ cardid }) => row(TblCard, { id: cardid })?.star ?? 0)),
  });
}
/** Tells a client that comes in all that the player is and has; then it follows the changes. */
function enter(p: Player, me: Me) {
  const { who, push } = me,
    { amounts, places } = p;
  push('2.13', { svropendate: who.zone.opened });
  push('2.15', { dwTmpId: 1, feature: { ...LOOKS, dwOnlyID: who.onlyId, sex: who.sex, level: p.amount(W.WT_DENGJI), VIPLevel: p.vip } });
  base(p, me);
  for (const [type, finalValue] of amounts) if (!Object.values<number>(BASE_WEALTH).includes(type)) push('2.2', { type, finalValue });
  push('13.40', { infos: [...p.coins].map(([resid, value]) => ({ resid, value })) });
  push('3.14', { btBagType: 1, btBagCount: GRIDS[ItemPos.Bag]!, nCanMaxSlots: 800 });
  push('3.14', { btBagType: 2, btBagCount: GRIDS[ItemPos.Vault]! });
  for (const [btPosition, items] of places) push('3.3', { btPosition, items: [...items.values()] });
  push('3.45', { cards: p.heroes, heroExp: p.amount(W.WT_CARDEXP) });
}

/** The player's own share. Others pay from it and give into it: `me.of(player).spend({ id: 5, cnt: 2 })`. */
export const player = stand<Player>((me) => ({
  state: new Player(me),
  enter,
  day(p, me) {
    p.paidToday = 0;
    base(p, me);
  },
  sync: {
    '2.10': ({ power }) => ({ FightScore: power }),
    '3.27': ({ lords: infos }) => ({ infos }),
    '9.10': ({ paid, paidToday }) => ({ nMoney: paid, nDayMoney: paidToday }),
  },
  on: {
    '2.135': (_, p) => p.rise(),
    '2.21': ({ i64id }, p) => p.use(i64id, 1),
    '3.26': ({ nItemID, nItemNum }, p) => p.use(nItemID, nItemNum),
    '3.8': ({ items }, p, push) => push('3.8', { thecode: p.moveAll(ItemPos.Bag, ItemPos.Vault, items) }),
    '3.29': ({ items }, p, push) => push('3.29', { thecode: p.moveAll(ItemPos.Vault, ItemPos.Bag, items) }),
    '3.39': ({ dwBaseID, items }, p) => p.open(dwBaseID, items),
    '3.105': ({ itemOnlyIds, deletenum }, p, push) => {
      const counts = itemOnlyIds.map((_, i) => deletenum[i] ?? 1),
        code = p.sell(itemOnlyIds, counts);
      push('2.6', { maincmd: 3, subcmd: 105, code, deleteitems: itemOnlyIds, erritems: counts });
    },
  },
}));
