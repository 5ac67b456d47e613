// The player on the stand-in server: what he is, what he owns, and what he can pay.
import type { Id, pbSingleGodWeapon, SignetInfo, stSingleCardInfo } from '#gen/net';
import { TblCard, TblEquip, TblExp, TblItem, TblVIP } from '#gen/tables';
import { ItemEm, ItemPos } from '../src/define/ItemEm.ts';
import { ResTypeEm } from '../src/define/ResTypeEm.ts';
import { BASE_WEALTH, WealthDefine as W } from '../src/define/WealthDefine.ts';
import { EntityCard } from '../src/logic/entity/EntityCard.ts';
import { heroAttrs } from '../src/logic/entity/hero/growth.ts';
import { covered, type Need } from '../src/logic/entity/hero/needs.ts';
import type { CmdIn, CmdOut, Draft } from '../src/net/net.ts';
import { gearAttrs } from '../src/render/heroes/gear.ts';
import { getBackItems } from '../src/render/heroes/givenBack.ts';
import { type AttrPair, type IdCount, row, rows } from '../src/tables/rows.ts';
import { AttrKind } from '../src/utils/AttrKind.ts';
import { AttrUtils } from '../src/utils/AttrUtils.ts';
import { DAY } from '../src/utils/calendar.ts';
import { Bag, type Item, Refusal } from './Bag.ts';
import { type Hero, type Me, stand } from './feature.ts';
import { type Goods, type Sum, sums } from './goods.ts';
import { newLord } from './lords.ts';
import { upTo } from './pack.ts';
import { open, sell, use } from './uses.ts';
import { pieceOf, Worn } from './Worn.ts';

/** What the client can show as won. */
type Prize = Exclude<Goods, { wealth: number }>;

/** What was chosen for a price in heroes. */
type CardPay = Pick<CmdOut['3.56'], 'Parm1OnlyId' | 'Parm2OnlyId' | 'Parm2Item'>;
/** The resource by which all lords grow. */
const LORD_EXP = 16;
/** Premium currency for a unit of money. */
const RATE = 10;

/** The place for a spirit treasure, and how many stars open it. */
const [TREASURE, TREASURE_STARS] = [4, 6];

/** Reckoned once for each stage of a hero, since his power is told after every command. */
const grown = new Map<string, AttrPair[]>();
/** By the same rules as on his screen; `more` is what others add. */
export function scoreOf({ cardid, lev = 1, insqua = 0, task = 0 }: Omit<Hero, 'cardonlyid'>, more: readonly AttrPair[] = []) {
  const stage = `${cardid} ${lev} ${insqua} ${task}`;
  const own = grown.get(stage) ?? heroAttrs(cardid, { Lev: lev, GLev: insqua, Task: task });
  grown.set(stage, own);
  return AttrKind.GetFightScoreByAttrArray(AttrUtils.together(own, more, lev));
}

/** Somebody else's hero, with all that his player has. */
export const powerOf = (hero: Hero & { strength?: number }) => Math.round(scoreOf(hero) * (hero.strength ?? 1));

/** A hero by himself, as the client knows him: what he wears is kept elsewhere. */
export function cardOf({ cardid, lev = 1, insqua = 0, task = 0, danyao = [], juexue = [] }: Hero) {
  const pellets = danyao.map(({ itemid = 0, itemcount = 0 }) => ({ itemid, itemcount, id: itemid, cnt: itemcount, mark: 0 }));
  return new EntityCard({ cardid, lev, insqua, task, danyao: pellets, juexue: juexue as EntityCard['JueXue'] });
}

/** What a player has. His client is told of each change at once. */
export class Player {
  vip = 0;
  /** A bit for each rank whose pack he has bought. */
  vipGifts = 0;
  /** What he has paid, ever and today, in premium currency at the usual rate. */
  paid = 0;
  paidToday = 0;
  /** What counts towards the next VIP level without having been paid: it came with a level that was given. */
  #honours = 0;
  readonly amounts = new Map<number, number>([[W.WT_DENGJI, 1]]);
  /** Resources that no kind of wealth holds. */
  readonly coins = new Map<number, number>();
  readonly bag: Bag;
  readonly worn: Worn;
  readonly heroes: Hero[] = [];
  /** The id given last: none is given twice, since other shares keep what they know of a hero by it. */
  #lastHero = 1000;
  /** What other shares tell with the base values: `facts.push(() => ({ logindays: 3 }))`. */
  readonly facts: (() => Draft<CmdIn['2.12']>)[] = [];
  /** What other shares take back from a hero who leaves. */
  readonly farewells: ((hero: Hero) => void)[] = [];
  /** The same for one who begins anew, and keeps what does not ask for levels. */
  readonly rebirths: ((hero: Hero) => void)[] = [];
  /** By the type of an item: what has a bag of its own, kept by another share. */
  readonly elsewhere = new Map<number, (id: number, cnt: number) => void>();
  /** How often he has paid for more room for heroes. */
  placesBought = 0;
  /** Draws from the best pool since he last took a present for them. */
  recruits = 0;
  /** The first lord is there from the start. */
  readonly lords: Draft<pbSingleGodWeapon>[] = [newLord(10001, 15)];
  /** Seals that are not worn. */
  readonly seals: SignetInfo[] = [];
  #lastSeal = 0;
  /** As whom he shows himself. */
  readonly look;
  /** What was taken for their ranks, and for the favour of their maids. */
  readonly lordAwards: Pick<Draft<CmdIn['3.27']>, 'gradeawardgot' | 'awardgot'> = {};
  readonly me: Me;

  constructor(me: Me) {
    this.me = me;
    const first = me.who.sex ? 0 : LADY;
    this.look = { HeadId: first, BodyId: first, frame: 0 };
    this.bag = new Bag(me);
    this.worn = new Worn(me, this.bag);
  }
  /** Has everybody see him as he is. */
  show() {
    const { who, push } = this.me;
    const { HeadId, BodyId } = this.look;
    const feature = { ...LOOKS, HeadId, BodyId, dwOnlyID: who.onlyId, sex: who.sex, level: this.amount(W.WT_DENGJI), VIPLevel: this.vip };
    push('2.15', { dwTmpId: 1, feature });
  }
  /** What no change of its own is told of. */
  tellBase() {
    base(this, this.me);
  }
  amount(wealth: number) {
    return this.amounts.get(wealth) ?? 0;
  }
  count(id: number) {
    return this.bag.count(id);
  }
  owned(goods: Goods) {
    return sums([goods]).reduce((sum, one) => sum + this.#held(one), 0);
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
  hasRoom(...goods: readonly Goods[]) {
    return this.bag.fits(sums(goods).filter(({ id }) => id && !this.elsewhere.has(row(TblItem, id)?.type ?? 0)));
  }
  give(...goods: readonly Goods[]) {
    this.#tellMailed(this.#add(goods));
  }
  /** Gives, and has the client show it. */
  win(...goods: readonly Prize[]) {
    const mailed = this.#add(goods);
    const infos = goods.map((g) => ({ itemid: 'id' in g ? g.id : ResTypeEm.GetResItemID(g.res), itemcount: g.cnt }));
    this.me.push('28.43', { infos });
    this.#tellMailed(mailed);
  }
  /** Takes the costs and lets him win; or neither, and returns the code of what lacks, be that room in the bag. */
  trade(costs: readonly Goods[], gains: readonly Prize[]): number {
    const refused = this.lacks(...costs) || (this.hasRoom(...gains) ? this.spend(...costs) : Refusal.noRoom);
    if (!refused) this.win(...gains);
    return refused;
  }
  /** Gives back what went to the mail. */
  #add(goods: readonly Goods[]) {
    const before = this.bag.mailed.length;
    for (const g of sums(goods)) this.#change(g, g.cnt);
    return this.bag.mailed.slice(before);
  }
  #tellMailed(mailed: readonly IdCount[]) {
    if (mailed.length) this.me.push('3.178', { items: mailed });
  }
  #held({ id, res, wealth }: Sum) {
    return id ? this.count(id) : res ? (this.coins.get(res) ?? 0) : this.amount(wealth);
  }
  #change(what: Sum, by: number) {
    const { id, res, wealth } = what;
    const value = this.#held(what) + by;
    if (id && by < 0) this.bag.remove(id, -by);
    else if (id) this.#giveItems(id, by);
    else if (res) {
      this.coins.set(res, value);
      this.me.push('13.40', { infos: [{ resid: res, value }] });
    } else if (wealth === W.WT_EXP1) this.#learn(value);
    else this.set(wealth, value);
  }
  set(wealth: number, finalValue: number) {
    const changed = finalValue - this.amount(wealth);
    if (wealth === W.WT_YB) this.spentYB += Math.max(0, -changed);
    this.amounts.set(wealth, finalValue);
    this.me.push('2.2', { type: wealth, finalValue, changed });
  }
  /** An item in the bag, or one that somebody wears. */
  item(id: Id): Item | undefined {
    return this.bag.items().get(id) ?? this.worn.find(id);
  }
  change(id: Id, more: Partial<Item>) {
    const lying = this.bag.items().get(id);
    if (lying) this.bag.lay(Object.assign(lying, more));
    else this.worn.change(id, more);
  }
  recruit(cardid: number, more: Draft<stSingleCardInfo> = {}) {
    const cardinfo: Hero = { lev: 1, ...more, cardid, cardonlyid: ++this.#lastHero };
    this.heroes.push(cardinfo);
    this.me.push('3.46', { cardinfo });
  }

  hero(id: Id | undefined) {
    return this.heroes.find(({ cardonlyid }) => cardonlyid === id);
  }
  lord(id: number | undefined) {
    return this.lords.find(({ index }) => index === id);
  }
  /** Changes a hero. */
  grow(hero: Hero, more: Partial<Hero>) {
    this.me.push('3.46', { cardinfo: Object.assign(hero, more) });
  }
  /**
   * Takes the heroes and items that were chosen for a price, and what it costs besides; or nothing, and returns the code of what is
   * wrong. What the heroes themselves have cost comes back. `hero` is whom it is paid for.
   */
  useUp(needs: readonly Need[], given: CardPay, hero = 0, ...costs: readonly Goods[]): number {
    const ids = [...given.Parm1OnlyId, ...given.Parm2OnlyId];
    const heroes = this.heroes.filter(({ cardonlyid }) => ids.includes(cardonlyid) && cardonlyid !== hero && !this.me.holds(cardonlyid));
    const items = given.Parm2Item.map((id) => ({ id, cnt: 1 }));
    const wanted = needs.reduce((sum, { count }) => sum + count, 0);
    const paid = [...heroes.map(({ cardid: id }) => ({ id })), ...items];
    if (heroes.length < ids.length || paid.length !== wanted || !covered(needs, paid)) return Refusal.impossible;
    const lacking = this.spend(...items, ...costs);
    if (lacking) return lacking;
    this.dismiss(ids);
    this.give(...heroes.flatMap((one) => getBackItems(cardOf(one))));
    return 0;
  }
  /** These heroes are no longer his. */
  dismiss(ids: readonly number[]) {
    for (const id of ids) {
      const at = this.heroes.findIndex((hero) => hero.cardonlyid === id);
      for (const hero of at < 0 ? [] : this.heroes.splice(at, 1)) for (const take of this.farewells) take(hero);
      this.worn.strip(id);
    }
    this.me.push('3.21', { cardonlyid: [...ids] });
  }

  /** Room for heroes. */
  get heroPlaces() {
    return 200 + 10 * this.placesBought;
  }
  /** All facts together. */
  get told(): Draft<CmdIn['2.12']> {
    return Object.assign({}, ...this.facts.map((tell) => tell()));
  }
  /** Premium currency that has left him. */
  spentYB = 0;
  /** All the money that he has spent. */
  get money() {
    return this.paid / RATE;
  }
  /** Buys premium currency, which also raises his VIP level. */
  pay(money: number, yb = RATE * money) {
    this.paid += RATE * money;
    this.paidToday += RATE * money;
    this.give({ wealth: W.WT_YB, cnt: yb });
    const level = rows(TblVIP).findLast((t) => t.recharge <= this.vipExp)?.level ?? 0;
    if (level > this.vip) this.welcome(level);
  }
  get vipExp() {
    return this.paid + this.#honours;
  }
  /** Gives him a VIP level. */
  welcome(dwVipLevel: number) {
    this.vip = dwVipLevel;
    this.#honours = Math.max(this.#honours, (row(TblVIP, { level: dwVipLevel })?.recharge ?? 0) - this.paid);
    this.me.push('2.3', { dwVipLevel });
  }

  /** An item that stands for a hero becomes that hero; seals have a bag of their own. */
  #giveItems(id: number, cnt: number) {
    const tpl = row(TblItem, id);
    const keep = this.elsewhere.get(tpl?.type ?? 0);
    if (keep) keep(id, cnt);
    else if (tpl?.type === ItemEm.ItemEm_Yinzhang)
      for (let n = 0; n < cnt; n++) this.seals.push({ oid: ++this.#lastSeal, baseid: id, intenlev: 0 });
    else if (tpl?.type === ItemEm.ItemEm_Kapai) for (let n = 0; n < cnt; n++) this.recruit(tpl.cardID);
    else this.bag.add(id, cnt);
  }
  /** Each level that is passed brings its reward. */
  #reach(level: number) {
    const before = this.amount(W.WT_DENGJI);
    if (level === before) return;
    this.set(W.WT_DENGJI, level);
    this.give(...rows(TblExp).flatMap((t) => (t.level > before && t.level <= level ? t.upLevRwd : [])));
  }
  /** Raises the level by hand. */
  rise(): number {
    const lev = this.amount(W.WT_DENGJI);
    const need = row(TblExp, lev)?.lvlUpExp ?? Number.POSITIVE_INFINITY;
    if (!row(TblExp, lev + 1) || this.amount(W.WT_EXP1) < need) return 1;
    this.#reach(lev + 1);
    this.set(W.WT_EXP1, this.amount(W.WT_EXP1) - need);
    return 0;
  }
  /** Experience raises the level, unless the player does that himself from this one on. */
  #learn(exp: number) {
    let now = exp;
    let level = this.amount(W.WT_DENGJI);
    for (let t = row(TblExp, level); t && !t.hand && now >= t.lvlUpExp; t = row(TblExp, ++level)) now -= t.lvlUpExp;
    this.#reach(level);
    this.set(W.WT_EXP1, now);
  }
}

const starOf = ({ cardid }: Hero) => row(TblCard, { id: cardid })?.star ?? 0;
const JADE_PACK = 5;
const JADE = 48;
/** The look of a woman who has chosen none; that of a man has no number. */
const LADY = 1007;
const LOOKS = { btCretType: 1, isPlayer: true, job: 1, resfeature: [100151, 0, 0, 0, 0] };

/** What the client's record begins with. */
function base(p: Player, { who, now, push }: Me) {
  const amounts = Object.fromEntries(Object.entries(BASE_WEALTH).map(([field, wealth]) => [field, p.amount(wealth)]));
  push('2.12', {
    ...amounts,
    ...p.told,
    i64MaxExp: row(TblExp, p.amount(W.WT_DENGJI))?.lvlUpExp ?? 1,
    onlyid: who.onlyId,
    dwSvrTime: now,
    worldlev: p.amount(W.WT_DENGJI),
    buyherobagcount: p.placesBought,
    finalherobagsize: p.heroPlaces,
    gaojichoukacount: p.recruits,
    rolecreatetime: Math.ceil((now - who.born) / DAY),
    rolecreatets: who.born,
    histopstar: Math.max(0, ...p.heroes.map(starOf)),
  });
}
/** What a client that comes in hears otherwise: by the base values, and by the ladder. */
const TOLD: readonly number[] = [...Object.values(BASE_WEALTH), W.WT_LSCORE];
/** Tells a client that comes in all that the player is and has; then it follows the changes. */
function enter(p: Player, me: Me) {
  const { who, push } = me;
  const { amounts } = p;
  push('2.13', { svropendate: who.zone.opened });
  p.show();
  base(p, me);
  for (const [type, finalValue] of amounts) if (!TOLD.includes(type)) push('2.2', { type, finalValue });
  push('13.40', { infos: [...p.coins].map(([resid, value]) => ({ resid, value })) });
  p.bag.enter();
  p.worn.enter();
  push('3.45', { cards: p.heroes, heroExp: p.amount(W.WT_CARDEXP) });
}

/** The player's own share. Others pay from it and give into it: `me.of(player).spend({ id: 5, cnt: 2 })`. */
export const player = stand<Player>((me) => ({
  state: new Player(me),
  enter,
  attrs: ({ cardonlyid, cardid }, p) => gearAttrs(p.worn.of(cardonlyid).map(pieceOf), cardid),
  paid({ needMoney, yb, chargeType }, _, p) {
    p.pay(needMoney, 0);
    if (yb) p.win({ res: chargeType === JADE_PACK ? JADE : ResTypeEm.RTE_YB, cnt: yb });
  },
  day(p, me) {
    p.paidToday = 0;
    base(p, me);
  },
  sync: {
    '3.27': ({ lords, lordAwards, coins }) => ({ infos: lords.map((lord) => ({ ...lord, exp: coins.get(LORD_EXP) ?? 0 })), ...lordAwards }),
    '28.34': ({ heroes }) => ({
      infos: upTo(15).map((itemid) => ({ itemid, itemcount: heroes.filter((h) => starOf(h) >= itemid).length })),
    }),
    '9.10': ({ paid, paidToday }) => ({ nMoney: paid, nDayMoney: paidToday }),
    '2.22': ({ vip, vipExp, vipGifts }) => ({ viplevel: vip, vipexp: vipExp, nVipYBPrize: vipGifts }),
  },
  on: {
    '2.135': (_, p) => p.rise(),
    '2.21': ({ i64id }, p) => use(p, i64id, 1, me) || undefined,
    '3.26': ({ nItemID, nItemNum }, p) => use(p, nItemID, nItemNum, me) || undefined,
    '3.6': ({ i64WearId, cardonlyid: roleIndex }, p, push) => {
      const btPos = row(TblEquip, p.bag.items().get(i64WearId)?.dwBaseID ?? 0)?.index ?? 0;
      const star = row(TblCard, { id: p.hero(roleIndex)?.cardid ?? 0 })?.star;
      const sealed = btPos === TREASURE && star !== undefined && star < TREASURE_STARS;
      push('3.19', { nErrorCode: sealed ? Refusal.impossible : p.worn.wear(roleIndex, i64WearId), roleIndex, btPos, i64WearId });
    },
    '3.7': ({ cardonlyid, itemid }, p) => p.worn.takeOff(cardonlyid, itemid),
    '3.17': ({ cardonlyid, i64EquipId }, p) => p.worn.wear(cardonlyid, ...i64EquipId),
    '3.8': ({ items }, p) => p.bag.move(ItemPos.Bag, ItemPos.Vault, items),
    '3.29': ({ items }, p) => p.bag.move(ItemPos.Vault, ItemPos.Bag, items),
    '3.39': ({ dwBaseID, items }, p) => open(p, dwBaseID, items) || undefined,
    '3.105': ({ itemOnlyIds, deletenum }, p) => {
      const counts = itemOnlyIds.map((_, i) => deletenum[i] ?? 1);
      const code = sell(p, itemOnlyIds, counts);
      return { code, deleteitems: itemOnlyIds, erritems: counts };
    },
  },
}));
