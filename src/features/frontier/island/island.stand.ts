// The island on the stand-in server: others hurt its bosses all the time, and every two hours all monsters return.
import { TbIsland, TblItem, TblOperTip, TblQuanju } from '#gen/tables';
import { type CmdIn, type Draft, GlobalID, getHour, HOUR, type IdCount, InsMapType, Parse2Itm, ResTypeEm, rows, set, summed } from '#kit';
import { type Me, stand } from '#stand/feature';
import { guards } from '#stand/fight/army';
import { fights } from '#stand/fights';
import { testing } from '#stand/gm';
import { wait } from '#stand/ground';
import { sample } from '#stand/pack';
import { people, simpleDisplay } from '#stand/people';
import { player } from '#stand/player';
import { thing } from '#stand/rows/items';
import { Ask, BOSS, ELITE, HOURS, IN_BOX, INTERVAL, SPIRIT, TOKEN, TOKENS } from './rules.ts';

/**
 * Id of the token item: an elite fight spends one, and a claim hands out as many as the value
 * under TOKENS says.
 */
const CHALLENGE = 206101;
const RETURNS = 2;
/**
 * Seconds a player has to wait between two fights on the island, whichever monster he picks.
 */
const REST = 20;
sample(TblItem, thing({ id: CHALLENGE, name: '精英挑战令/令牌', quality: 3, useFor: '在凶兽岛挑战一名精英' }));
sample(
  TblQuanju,
  { id: HOURS, strValue: Array.from({ length: 24 / RETURNS }, (_, n) => RETURNS * n).join('_'), desc: '凶兽岛首领刷新时刻' },
  { id: SPIRIT, value: 100, desc: '凶兽岛每日宝箱所需灵气' },
  { id: IN_BOX, strValue: '701002_100|400101_10|207015_1', desc: '凶兽岛每日宝箱' },
  { id: TOKEN, value: CHALLENGE, desc: '精英挑战令' },
  { id: INTERVAL, value: 4 * HOUR, desc: '精英挑战令领取间隔（秒）' },
  { id: TOKENS, value: 3, desc: '精英挑战令领取数量' },
);
const kinds = [
  { type: BOSS, names: ['饕餮', '混沌', '穷奇', '梼杌', '相柳'], as: ['吕布', '董卓', '张角', '华雄', '司马懿'] },
  { type: ELITE, names: ['狰兽', '蛊雕', '朱厌', '肥遗', '毕方', '九婴'], as: ['颜良', '文丑', '贾诩', '张辽', '陆逊', '周瑜'] },
];
sample(
  TbIsland,
  ...kinds.flatMap(({ type, names, as }) =>
    names.map((name, n) => {
      // Bosses get ids 1 to 5 and elites 101 to 106, since BOSS is 0 and ELITE is 1; the same
      // number serves as index.
      const id = 100 * type + n + 1;
      const lev = 62 + 4 * n;
      // The first boss has level 62 and so 60,000 * 62 = 3,720,000 health; the first elite has 900
      // * 62 = 55,800.
      const hp = (type === BOSS ? 60_000 : 900) * lev;
      const { modelId, insID: chapID } = wait(51_000 + id, InsMapType.IMT_ISLAND, { as: as[n]!, name, level: lev, hp });
      const bounty =
        type === BOSS
          ? { rwdOnce: '701001_20000|701025_10', rwdKill: '701002_100' }
          : { rwdOnce: '400101_2', rwdKill: n < names.length - 1 ? '207015_1' : 0 };
      // Every full twentieth of the whole health that a fight takes off is worth one portion of
      // rwdOnce; see fight.
      return { ...bounty, index: id, id, name, type, lev, chapID, hp, model: modelId, zhanshimodel: modelId, rwdPer: hp / 20, rwdLq: 25 };
    }),
  ),
);
const Refused = { fight: 1, gone: 2, token: 3, rests: 4, dead: 6 } as const;
const Denied = { early: 1, spirit: 9, taken: 8 } as const;
const texts = (cmd: string, told: Record<number, string>) => Object.entries(told).map(([code, desc]) => ({ id: `${cmd}.${code}`, desc }));
sample(
  TblOperTip,
  ...texts('31.64', { 1: '进入战斗失败', 2: '该怪物已离开', 3: '精英挑战令不足', 5: '该怪物无法挑战', 6: '该怪物已被击败' }),
  ...texts('31.65', { 0: '领取成功', 1: '尚未到领取时间', 2: '功能未开启', 3: '背包空间不足' }),
  ...texts('31.27', { 8: '今日的灵气宝箱已领取', 9: '灵气不足' }),
);

/** Seconds after which somebody else hurts a boss. */
const EVERY = 12;
/** After so many such blows it has fallen. */
const FALLS_AFTER = 620;
const VISITORS = 9;
/** Seconds of idling that bring something. */
const IDLES = HOUR;
class Monster {
  mine = 0;
  constructor(
    readonly tpl: TbIsland,
    readonly born: number,
  ) {}
  /**
   * Health is worked out from the time whenever it is asked for, so no timer has to run; only the
   * player's own damage is stored. The index shifts the bosses against each other: the first
   * starts with 300 / 12 = 25 blows of 6,000 behind him and falls 7,140 seconds after his return,
   * the fifth after 5,940, both within the two hours. Elites are hurt by the player alone.
   */
  hpAt(now: number) {
    const { hp, type, index } = this.tpl;
    const blows = type === BOSS ? Math.floor((now - this.born + 300 * index) / EVERY) : 0;
    return Math.max(0, hp - this.mine - blows * Math.ceil(hp / FALLS_AFTER));
  }
}
class Island {
  monsters: Monster[] = [];
  idle = false;
  /** What idling had brought by then was given. */
  reaped = 0;
  awarded = 0;
  boxTaken = false;
  fought = 0;
  /** The player is there, and knows of so much. */
  known: string | undefined;
  constructor(readonly me: Me) {}

  /** When monsters returned last. */
  get #returned() {
    const { now } = this.me;
    // Cuts the time to the full hour, then goes back to an even one: at 13:25:10 this gives 12:00.
    return now - (now % HOUR) - (getHour(now) % RETURNS) * HOUR;
  }
  get #all() {
    const born = this.#returned;
    // The monsters are replaced on the first look after a return, and the player's damage goes
    // with the old ones. An empty list counts as outdated too, which the test command at the end
    // relies on.
    if (this.monsters[0]?.born !== born) this.monsters = rows(TbIsland).map((tpl) => new Monster(tpl, born));
    return this.monsters;
  }
  find(id: number) {
    return this.#all.find(({ tpl }) => tpl.id === id);
  }
  /** Tells whoever is there what has changed, or everything. */
  tell(refill = false) {
    const { me } = this;
    const { now } = me;
    // Without a known state the player is not on the island, and only a full telling, which his
    // arrival asks for, gets through.
    if (this.known === undefined && !refill) return;
    const mons = this.#all.map((one) => {
      const { id: monid, type: montype, lev: monlv, hp: maxhp } = one.tpl;
      return { monid, montype, monlv, maxhp, nowhp: one.hpAt(now) };
    });
    // The joined health values serve as a fingerprint: as long as no monster's health has changed,
    // nothing is sent.
    const known = mons.map(({ nowhp }) => nowhp).join();
    if (known === this.known && !refill) return;
    this.known = known;
    const sims = refill ? [me.of(people).self, ...me.of(people).near(VISITORS)].map((p) => ({ siminfo: simpleDisplay(p) })) : [];
    // Seconds to the next return: at 13:25:10 it is 12:00 plus two hours less now, 2,090.
    const told: Draft<CmdIn['31.19']> = { refill, sceneinfo: { mons, sims }, nextbossdelta: this.#returned + RETURNS * HOUR - now };
    me.push('31.19', told);
  }
}
const begin = (me: Me) => {
  const s = new Island(me);
  me.of(player).facts.push(() => ({ lastislandprizetime: s.awarded, isauto: s.idle }));
  return s;
};
export const island = stand<Island>((me) => ({
  state: begin(me),
  // Spirit does not outlast the day: whatever is left is taken away in full, and the box can be
  // opened again.
  day(s) {
    s.boxTaken = false;
    const owner = me.of(player);
    const spirit = { res: ResTypeEm.RTE_XSDLQ, cnt: 0 };
    spirit.cnt = owner.coins.get(spirit.res) ?? 0;
    owner.spend(spirit);
  },
  enter: (s) => {
    s.known = undefined;
  },
  sync: {
    '31.19': (s) => void s.tell(),
    '31.38': (s) => ({ isauto: s.idle, lastprizetime: s.awarded, getdayprize: s.boxTaken }),
  },
  on: {
    '31.24'({ querytype, parm1 }, s, push) {
      if (querytype === Ask.enter) {
        s.tell(true);
        reap(s, me);
      }
      if (querytype === Ask.leave) s.known = undefined;
      if (querytype === Ask.idle) {
        // Has to come before the switch is set, because reap goes by the old one and by the old
        // time. After 2.5 hours two are paid; the half hour is lost, as counting starts anew from
        // now.
        reap(s, me);
        set(s, { idle: parm1 === 1, reaped: me.now });
      }
      if (querytype === Ask.claim) push('31.65', { thecode: claim(s, me) });
      if (querytype === Ask.box) return openBox(s, me);
      if (querytype === Ask.fight) fight(s, parm1, me);
      return undefined;
    },
  },
}));
/** Idling brings something for every hour, which the player gets when he comes or stops. */
function reap(s: Island, me: Me) {
  const times = s.idle ? Math.floor((me.now - s.reaped) / IDLES) : 0;
  if (!times) return;
  // Moves on by whole hours only, so a begun hour keeps counting. Whoever arrives after 2.5 hours
  // of idling gets 36,000 of the item and 4 spirit, and half an hour stays on account.
  s.reaped += times * IDLES;
  me.of(player).win({ id: 701001, cnt: 18_000 * times }, { res: ResTypeEm.RTE_XSDLQ, cnt: 2 * times });
}
function claim(s: Island, me: Me) {
  // Before the first claim awarded is 0, so that one passes at once. Success returns 0, which the
  // caller sends as the code just like a refusal.
  if (me.now < s.awarded + GlobalID.getVal(INTERVAL)) return Denied.early;
  s.awarded = me.now;
  me.of(player).win({ id: CHALLENGE, cnt: GlobalID.getVal(TOKENS) });
  return 0;
}
function openBox(s: Island, me: Me) {
  const owner = me.of(player);
  if (s.boxTaken) return Denied.taken;
  // Spirit is only compared with the threshold, not spent; boxTaken is what keeps the box from
  // opening twice in a day.
  if ((owner.coins.get(ResTypeEm.RTE_XSDLQ) ?? 0) < GlobalID.getVal(SPIRIT)) return Denied.spirit;
  s.boxTaken = true;
  owner.win(...Parse2Itm(GlobalID.getStrVal(IN_BOX)));
  return undefined;
}
function fight(s: Island, id: number, me: Me) {
  const monster = s.find(id);
  const refuse = (code: number, parm1 = 0) => me.push('31.64', { code, parm1 });
  const owner = me.of(player);
  // Seconds of rest still to go, sent along with the refusal; zero or less means that he may
  // fight.
  const rests = s.fought + REST - me.now;
  if (!monster) return refuse(Refused.gone);
  const { tpl } = monster;
  const hp = monster.hpAt(me.now);
  const [place] = guards(tpl.chapID);
  if (!hp || !place) return refuse(Refused.dead);
  if (rests > 0) return refuse(Refused.rests, rests);
  // This check spends the token as it runs, so it has to stay the last one: further up, a refusal
  // for a fallen monster or for resting would cost a token as well.
  if (tpl.type === ELITE && owner.spend({ id: CHALLENGE, cnt: 1 })) return refuse(Refused.token);
  let dealt = 0;
  const rec = me.of(fights).record(tpl.chapID, {
    anyway: true,
    foes: { places: [{ ...place, hp }] },
    after: ({ damage }) => {
      // More damage than the monster had health left does not count. The callback has to run
      // before record returns, since dealt is read right after it.
      dealt = Math.min(hp, damage);
    },
  });
  // Even a weak fight earns one portion. Against the first boss a portion stands for 186,000
  // damage, so 400,000 makes two: 40,000 of 701001 and 20 of 701025.
  const times = Math.max(1, Math.floor(dealt / tpl.rwdPer));
  const prizes = tpl.rwdOnce.map(({ id, cnt }) => ({ id, cnt: cnt * times }));
  // The kill reward goes only to a fight that took all the health that was left.
  const kills = dealt >= hp ? tpl.rwdKill : [];
  const told = (items: readonly IdCount[]) => summed(items).map(({ id: itemid, cnt: itemcount }) => ({ itemid, itemcount }));
  monster.mine += dealt;
  s.fought = me.now;
  owner.give(...prizes, ...kills, { res: ResTypeEm.RTE_XSDLQ, cnt: tpl.rwdLq });
  const boss = tpl.type === BOSS;
  me.push('31.64', {
    code: 0,
    rec,
    isboss: boss,
    totdmg: dealt,
    prizeitms: told(boss ? [...prizes, ...kills] : prizes),
    killitms: told(kills),
  });
}

testing('外域', {
  name: '凶兽刷新',
  notice: '岛上的凶兽全部刷新，并结束冷却',
  run: (_, me) => {
    const s = me.of(island);
    // Emptying the list makes the next look build new monsters, and 0 as the last fight ends the
    // rest. tell sends this only if the player is on the island.
    set(s, { monsters: [], fought: 0 });
    s.tell();
  },
});
