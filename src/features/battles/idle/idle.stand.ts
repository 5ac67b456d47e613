// The campaign on the stand-in server: its stages and bosses, and what the heroes bring in meanwhile.
import { TblAutoHunting, TblHuntRwd, TblVIP, TplCoin, TplStageBoss, TplStageNoobRwd, TplStageRwd, TplStageRwdAd } from '#gen/tables';
import { type CmdIn, type Draft, GlobalID, type IdCount, row, rows, WealthDefine as W } from '#kit';
import { Deed, deeds, reached } from '#stand/deeds';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { testing } from '#stand/gm';
import { type Player, player } from '#stand/player';
import { draws, effects } from '#stand/uses';
import { privilege } from '../../recharge/centre/centre.stand.ts';
import { welfare } from '../../welfare/hub/days.stand.ts';
import { Ask, QUICK_CARD, QUICK_SECS, quickBattles, type Yield, yieldOf } from './rules.ts';

/**
 * Refusals and gains share this shape: a refusal fills in thecode and nothing else, so a reader
 * has to look at thecode before the sums.
 */
type Answer = Draft<CmdIn['7.15']>;
/**
 * quick can also answer with a code from outside this list, the one that spend returns when money
 * is lacking.
 */
const Refused = { noUses: 1, noPrize: 3, tooEarly: 11, got: 12, noLineUp: 16, lastBoss: 18 } as const;
/** Kinds of resources. */
const Res = { gold: 1, exp: 3, heroExp: 8, energy: 17, prestige: 63 } as const;
/** Global settings; `event` is how many more quick battles are for sale while that runs, as it always does here. */
const Setting = { interval: 3, most: 6, event: 283, doubles: 467, heroStage: 837, hero: 838 } as const;
/** An item drops in every so many settlements. */
const DROPS = 30;
/** A stage that is won brings the experience of so many. */
const WON = 15;
const told = (goods: readonly IdCount[]) => goods.map(({ id: itemid, cnt: itemcount }) => ({ itemid, itemcount }));

/**
 * What one player has done on the campaign. passed and boss hold the id last beaten, and the next
 * fight is looked up as that number plus one, so ids without a gap are needed in both tables.
 * Claims and quick battles pay at once through bring; a fight pays later, when the callback handed
 * to fights runs.
 */
class Road {
  passed = 0;
  boss = 0;
  /** When the heroes began to bring something in; nobody is on the road before he has come into the game. */
  since = 0;
  /**
   * Counts since the last change of day. The day handler puts a new object here, so a reference
   * kept across that moment would count into the old one.
   */
  today = { quick: 0, bought: 0, doubled: 0 };
  steps: number[] = [];
  novice: number[] = [];
  /**
   * The highest index claimed; whatever lies at or below it counts as claimed too.
   */
  adStep = 0;
  freeHero = false;
  readonly #owner: Player;

  constructor(readonly me: Me) {
    this.#owner = me.of(player);
  }
  /**
   * The stage now being worked on, from which the yields are read. With 10 stages, passed 3 gives
   * 4, and passed 10 stays at 10 so that a row is still found.
   */
  get stage() {
    return Math.min(this.passed + 1, rows(TblAutoHunting).length);
  }
  get #level() {
    return this.#owner.amount(W.WT_DENGJI);
  }
  get #vip() {
    return row(TblVIP, { level: this.#owner.vip });
  }
  /** A seasoned player has come as far as fits his level, and has left a boss and a prize of each kind for now. */
  begin() {
    // Takes what passed has reached and drops the last of it, so that one prize or boss stays
    // open; if just one is reached, none counts as taken. It relies on rows in rising order, and
    // on passed being set before the first call.
    const due = <T>(all: readonly T[], needs: (tpl: T) => number) => all.filter((tpl) => needs(tpl) <= this.passed).slice(0, -1);
    // Level 35 gives floor(0.75 * 34) = 25 and level 1 gives 0. Progress that is already there is
    // kept.
    this.passed ||= Math.floor(0.75 * (this.#level - 1));
    // Four hours are waiting for whoever has a stage behind him, five minutes for a beginner. A
    // since other than 0 also tells enter that begin has run.
    this.since = this.me.now - (this.passed ? 4 * 3600 : 300);
    this.boss = due(rows(TplStageBoss), (tpl) => tpl.chapterID).length;
    this.steps = due(rows(TplStageRwd), (tpl) => tpl.reqStage).map(({ id }) => id);
    this.novice = due(rows(TplStageNoobRwd), (tpl) => tpl.reqStage).map(({ id }) => id);
  }

  claim(doubled: boolean): Answer {
    const { me, today } = this;
    // Time beyond the cap brings nothing; the VIP row lengthens the cap, and without such a row
    // the plain setting holds.
    const secs = Math.min(me.now - this.since, GlobalID.getVal(Setting.most) + (this.#vip?.bonusHuntT ?? 0));
    // Past the day's limit a doubled claim is still paid, but singly, and is not counted.
    const doubles = doubled && today.doubled < GlobalID.getVal(Setting.doubles);
    // This comes before the count of doubled claims and before since moves, so asking too early
    // costs neither a doubling nor the time gathered.
    if (secs < GlobalID.getVal(Setting.interval)) return { thecode: Refused.noPrize };
    if (doubles) today.doubled++;
    // The clock restarts from now, not from the last full settlement: with an interval of 5, a
    // claim after 12 seconds pays 2 settlements and the other 2 seconds are gone.
    this.since = me.now;
    me.of(deeds).did(Deed.Idle);
    return this.bring(secs, doubles ? 2 : 1);
  }
  quick(): Answer {
    const { today, me } = this;
    const { freeLeft, left, price } = quickBattles(
      { used: today.quick, bought: today.bought },
      {
        privilege: (kind) => privilege(kind, me),
        meals: me.of(welfare).meals.length,
        event: GlobalID.getVal(Setting.event),
        vip: this.#vip,
      },
    );
    if (!left) return { thecode: Refused.noUses };
    // Free battles go first and are counted apart from bought ones, because the price depends on
    // bought alone. left covers both kinds, so past the check above a battle that is not free can
    // be bought.
    if (freeLeft) today.quick++;
    else {
      const lacking = this.#owner.spend({ wealth: W.WT_YB, cnt: price });
      // bought rises only after the payment went through; otherwise a failed attempt would use up
      // a purchase and raise the next price.
      if (lacking) return { thecode: lacking };
      today.bought++;
    }
    me.of(deeds).did(Deed.Quick);
    // since is left alone, so the chest goes on filling as if nothing had happened.
    return this.bring(QUICK_SECS);
  }
  /** Gives what so many seconds on the stage bring. */
  bring(secs: number, factor = 1): Answer {
    const owner = this.#owner;
    // The factor multiplies settlements, so it doubles the drops as well as the sums. With an
    // interval of 5, 7200 seconds make 1440 settlements and 48 drops, or 2880 and 96 when doubled.
    const times = factor * Math.floor(secs / GlobalID.getVal(Setting.interval));
    const gain = (kind: Yield) => times * this.#yieldOf(kind);
    const [addgold, addheroexp] = [gain('goldEff'), gain('cardExpEff')];
    // Energy stops at the VIP row's maximum: a gain of 50 with 80 of 100 held adds 20. Whoever is
    // already above it gets 0 rather than a loss.
    const addjl = Math.max(0, Math.min(gain('energyEff'), (this.#vip?.maxEnergy ?? 0) - owner.amount(W.WT_OJINGLI)));
    // Goods with a row in TplCoin do not drop; the others enter the draw with a count of 1,
    // whatever the preview says.
    const things = this.#preview.filter(({ id }) => !row(TplCoin, { item: id })).map(({ id }) => ({ id, cnt: 1 }));
    const items = draws(things, Math.floor(times / DROPS), this.me.now);
    const expdetail = this.#learn(gain('expEff'));
    owner.give(
      { res: Res.gold, cnt: addgold },
      { res: Res.heroExp, cnt: addheroexp },
      { res: Res.energy, cnt: addjl },
      { res: Res.prestige, cnt: gain('prestEff') },
      ...items,
    );
    return { addgold, addheroexp, addjl, totaltime: secs, expdetail, items: told(items) };
  }
  /**
   * known is the road's own list, steps or novice, and the claim is written into it. An id without
   * a row arrives with needs undefined and is refused as too early.
   */
  prize(known: number[], id: number, needs: number | undefined, goods: readonly IdCount[] = []): Answer {
    if (known.includes(id)) return { thecode: Refused.got };
    if (needs === undefined || this.passed < needs) return { thecode: Refused.tooEarly };
    known.push(id);
    this.#owner.give(...goods);
    return { items: told(goods) };
  }
  /**
   * After the last stage there is no next row, which is answered like a level that is too low. The
   * callback sets the id fixed at the start, so running it twice would not skip a stage.
   */
  fightStage() {
    const tpl = row(TblAutoHunting, { id: this.passed + 1 });
    if (!tpl || this.#level < tpl.bossChlgLev) return { thecode: Refused.tooEarly };
    return this.#fight(tpl.insID, this.#preview, () => (this.passed = tpl.id));
  }
  fightBoss() {
    const tpl = row(TplStageBoss, { id: this.boss + 1 });
    // A missing row means that no boss is left; a row whose chapterID lies above passed means that
    // he must wait.
    if (!tpl || this.passed < tpl.chapterID) return { thecode: tpl ? Refused.tooEarly : Refused.lastBoss };
    return this.#fight(tpl.insID, tpl.rwd, () => (this.boss = tpl.id));
  }
  /** The record is its answer. */
  #fight(ins: number, goods: readonly IdCount[], won: () => void): Answer | undefined {
    if (!this.#owner.heroes.length) return { thecode: Refused.noLineUp };
    const told = () => {
      // Progress moves first, as both the pushed info and the experience below depend on it: when
      // stage 4 falls, stage becomes 5 and the reward is 15 settlements of stage 5.
      won();
      this.me.push('7.16', this.info); // the screen of the victory reads it
      return { expdetail: this.#learn(WON * this.#yieldOf('expEff')) };
    };
    this.me.of(fights).begin(ins, { goods, told, seed: this.passed + 1 }); // who was beaten has to come back stronger
    return undefined;
  }
  get info(): Draft<CmdIn['7.16']> {
    return {
      curroundindex: this.stage,
      finishedroundindex: this.passed,
      starttick: this.since,
      quickdaytimes: this.today.quick,
      quickdaytimesbuy: this.today.bought,
      ggtimeused: this.today.doubled,
      ggstepindex: this.adStep,
      stepprize: this.steps,
      newplayerprize: this.novice,
      lilianbossindex: this.boss,
    };
  }
  /**
   * Two lookups: prevPrize of the stage is an id in TblHuntRwd, and prevPrize of that row is the
   * list of goods.
   */
  get #preview() {
    return row(TblHuntRwd, { id: row(TblAutoHunting, this.stage)?.prevPrize ?? 0 })?.prevPrize ?? [];
  }
  /** The gold that so many seconds bring. */
  goldOf(secs: number) {
    // Rounded once at the end, where bring counts whole settlements: 12 seconds at an interval of
    // 5 and 10 gold each give 24 here and 20 there.
    return Math.floor((secs / GlobalID.getVal(Setting.interval)) * this.#yieldOf('goldEff'));
  }
  #yieldOf(kind: Yield) {
    return yieldOf(kind, row(TblAutoHunting, this.stage), row(TplStageBoss, { id: this.boss }), this.#vip);
  }
  #learn(addexp: number) {
    // Read before the experience is given, because the client needs the level and bar from which
    // the gain starts.
    const before = { oldlevel: this.#level, oldexp: this.#owner.amount(W.WT_EXP1), addexp };
    this.#owner.give({ res: Res.exp, cnt: addexp });
    return before;
  }
}

/**
 * Both prize rows are looked up whatever is asked; a missing one just leaves its fields undefined.
 * Any opttype without a case starts a stage fight.
 */
function answer(road: Road, opttype: number, id: number, doubled: boolean): Answer | undefined {
  const step = row(TplStageRwd, { id });
  const novice = row(TplStageNoobRwd, { id });
  switch (opttype) {
    case Ask.AOT_GETPRIZENOMAL:
      return road.claim(doubled);
    case Ask.AOT_GETPRIZEQUICK:
      return road.quick();
    case Ask.AOT_STEPPRIZE:
      return road.prize(road.steps, id, step?.reqStage, step?.rwdInfo);
    case Ask.AOT_NEWPLAYERPRIZE:
      return road.prize(road.novice, id, novice?.reqStage, novice?.rwd);
    case Ask.AOT_LILIANBOSS:
      return road.fightBoss();
    default:
      return road.fightStage();
  }
}
// adventure is declared further down, so these functions must not be called while the module is
// still loading.
reached.set(Deed.Stage, (me) => me.of(adventure).passed);
reached.set(Deed.FreeHero, (me) => Number(me.of(adventure).freeHero));
export const adventure = stand<Road>((me) => ({
  state: new Road(me),
  enter: (road) => road.since || road.begin(),
  day: (road) => {
    road.today = { quick: 0, bought: 0, doubled: 0 };
  },
  sync: { '7.16': ({ info }) => info, '2.161': ({ freeHero }) => ({ prizegift: freeHero }) },
  on: {
    '7.14': ({ opttype, param, useggtime }, road, push) => {
      const body = answer(road, opttype, param, useggtime);
      // No body means that a fight has begun, whose result comes by way of fights.
      if (body) push('7.15', { opttype, ...body });
      // the list of steps shows nothing of its own
      if (body?.items && opttype === Ask.AOT_STEPPRIZE) push('28.43', { infos: body.items });
    },
    '2.120': ({ index }, road) => {
      const tpl = row(TplStageRwdAd, { id: index });
      const due = tpl && index > road.adStep && road.passed >= tpl.reqStage;
      if (due) {
        road.adStep = index;
        me.of(player).win(...tpl.rwdInfo);
      }
      return due ? 0 : 1;
    },
    '2.161': (_, road) => {
      // stage is one ahead of passed, so with a setting of 10 the hero is due once stage 10 is
      // won.
      const due = !road.freeHero && road.stage > GlobalID.getVal(Setting.heroStage);
      if (due) me.of(player).recruit(GlobalID.getVal(Setting.hero));
      // A later request finds due false, and ||= keeps the hero marked as taken.
      road.freeHero ||= due;
      return due ? 0 : 1;
    },
  },
}));
effects.push({
  of: ({ id }) => id === QUICK_CARD,
  run(me, cnt) {
    me.of(deeds).did(Deed.Quick, cnt);
    // Cards touch neither the day's counts nor the money. Several used together are settled as one
    // stretch: 3 cards bring 21,600 seconds in a single answer.
    me.push('7.15', { opttype: Ask.AOT_GETPRIZEQUICK, ...me.of(adventure).bring(cnt * QUICK_SECS) });
  },
});

testing('战斗', {
  name: '通关',
  notice: '输入已通过的关卡数',
  run: (input, me) => {
    // Text that is no number counts as 0, and the result is held between 0 and the number of
    // stages. Bosses and claimed prizes stay as they were.
    me.of(adventure).passed = Math.max(0, Math.min(Number(input) || 0, rows(TblAutoHunting).length));
  },
});
testing('战斗', {
  name: '挂机',
  notice: '输入已挂机的分钟数',
  run: (input, me) => {
    me.of(adventure).since = me.now - 60 * (Number(input) || 0);
  },
});
