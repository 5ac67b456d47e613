// Chiyou on the stand-in server. He can be tried for free; a tester has him challenged or chased.
import type { pbCYSelfInfo } from '#gen/net';
import { TblOperTip, TblQuanju, TplBoss, TplchiyouFmt } from '#gen/tables';
import { GlobalID, HOUR, InsMapType, rows, set } from '#kit';
import { type Me, stand } from '#stand/feature';
import { guards } from '#stand/fight/army';
import { fight } from '#stand/fight/Fight';
import { fights } from '#stand/fights';
import { testing } from '#stand/gm';
import { wait } from '#stand/ground';
import { figure } from '#stand/models';
import { sample, upTo } from '#stand/pack';
import { people, sideOf } from '#stand/people';
import { replays } from '#stand/replays';
import { Ask, FIGHTS, RECORDS, State } from './rules.ts';

const GROUND = 34_000;
const LEVELS = 5;
const MODEL = 102_301;
figure(MODEL, { name: '董卓', camp: 4, job: 1, quality: 5, size: 1.2 });
for (const lev of upTo(LEVELS)) {
  const { insID } = wait(GROUND + lev, InsMapType.IMT_ChiYou, { as: '董卓', name: '蚩尤', level: 30 + 15 * lev });
  // The guards are read after wait has set up their ground. Each becomes card_pos, joined by a
  // bar, and the same line-up serves challenge and chase. The level given to wait is 45 for the
  // first Chiyou and 105 for the fifth.
  const lineUp = guards(insID)
    .map(({ card, pos }) => `${card}_${pos}`)
    .join('|');
  sample(TplchiyouFmt, { index: lev, FightInfo: lineUp, ChaseInfo: lineUp });
  sample(TplBoss, {
    index: lev,
    lev,
    model: MODEL,
    cp: 60_000 * lev,
    skill: '50021_1|50022_1',
    rwd: `701001_${20_000 * lev}|207015_1`,
    killRwd: `701002_${100 * lev}`,
    chaseRwd: `701001_${50_000 * lev}|400101_${5 * lev}`,
  });
}
sample(
  TblQuanju,
  { id: 445, value: 1, desc: '蚩尤挑战次数' },
  { id: 446, value: 3, desc: '蚩尤追击次数' },
  { id: 462, value: 3, desc: '蚩尤试炼次数' },
);
const Refused = { closed: 1, attempts: 2 } as const;
sample(TblOperTip, { id: '2.108.1', desc: '当前无法挑战' }, { id: '2.108.2', desc: '次数已用完' });

/**
 * A function, since the counters are raised in place and a shared object would carry old counts
 * into the next day.
 */
const fresh = (): pbCYSelfInfo => ({ slfighttime: 0, fighttimeused: 0, cfighttimeused: 0 });
class Chiyou {
  level = 1;
  state: number = State.free;
  until = 0;
  used = fresh();
  readonly #seen: Record<number, ReturnType<typeof briefsOf>> = {};
  constructor(readonly me: Me) {}
  get insID() {
    return GROUND + this.level;
  }
  /** Some have tried him already, and some were called to it. */
  records(state: number) {
    // Made at the first request for a state and then kept, as briefsOf stores replays and would
    // store more at each call. The free state takes the first three people, any other the next
    // three.
    const others = (this.#seen[state] ??= briefsOf(this, state === State.free ? 0 : 3));
    return [...this.own.filter((one) => one.state === state).flatMap(({ brief }) => brief), ...others];
  }
  readonly own: { state: number; brief: ReturnType<typeof briefsOf> }[] = [];
  keep(record: Parameters<typeof briefOf>[1]) {
    // Notes the present state and, through briefOf, the present level, so it has to run before
    // begin raises the level.
    this.own.push({ state: this.state, brief: [briefOf(this, record)] });
  }
}
function briefOf({ me, level }: Chiyou, record: ReturnType<typeof fight>) {
  const kept = me.of(replays);
  const brief = kept.find(kept.keep(RECORDS, record))!.brief;
  // The record gets Chiyou's level on the right side, from which the client works out his power.
  return { ...brief, rightPlayer: { ...brief.rightPlayer, level } };
}
function briefsOf(boss: Chiyou, first: number) {
  const { me, insID: ins } = boss;
  // first also sets the seeds: 0 gives 1 to 3, and 3 gives 4 to 6.
  return me
    .of(people)
    .others.slice(first, first + 3)
    .map((person, n) => briefOf(boss, fight(sideOf(person), { places: guards(ins) }, { ins, seed: first + n + 1, rounds: 10 })));
}

export const chiyou = stand<Chiyou>((me) => ({
  state: new Chiyou(me),
  // A new day gives back the attempts; level, state and kept fights stay.
  day: (s) => set(s, { used: fresh() }),
  sync: {
    '2.106': ({ level: cylev, state: cyfightstate, until: limitendtime, used: selfinfo }) => ({
      cylev,
      cyfightstate,
      limitendtime,
      selfinfo: { ...selfinfo },
      godonlyid: me.who.onlyId,
    }),
  },
  on: {
    '2.107'({ optype }, s, push) {
      const rules = FIGHTS[s.state];
      const answer = (thecode: number) => push('2.108', { onlyid: me.who.onlyId, optype, thecode });
      if (optype === Ask.records)
        return push('2.108', { onlyid: me.who.onlyId, optype, cache1: s.records(State.free), cache2: s.records(State.challenge) });
      // The request has to fit the present state, and outside free tries the time must not be
      // over. The attempt is counted after both refusals and before the fight.
      if (rules?.ask !== optype || (s.state !== State.free && me.now >= s.until)) return answer(Refused.closed);
      if (s.used[rules.used] >= GlobalID.getVal(rules.most)) return answer(Refused.attempts);
      s.used[rules.used]++;
      return begin(s, me);
    },
  },
}));
/** Whoever wins a challenge meets a stronger one the next time; also a lost fight brings something. */
function begin(s: Chiyou, me: Me) {
  const { rwd = [], killRwd = [], chaseRwd = [] } = rows(TplBoss, { lev: s.level })[0] ?? {};
  const { insID, state } = s;
  // A loss brings the first entry of rwd, 20,000 of 701001 at level 1, and in a chase too.
  const consolation = rwd.slice(0, 1);
  const server = me.of(fights);
  const record = server.record(insID, { anyway: state === State.chase });
  s.keep(record);
  server.await(insID, record, {
    goods: state === State.chase ? chaseRwd : [...rwd, ...killRwd],
    lost: consolation,
  });
  // insID was taken earlier, so the goods above belong to the ground just fought on; the level
  // stops at 5.
  if (record.win && state === State.challenge) s.level = Math.min(LEVELS, s.level + 1);
  me.push('7.11', record);
}
testing('首领', {
  name: '蚩尤',
  notice: '输入状态：0试炼，1挑战，2追击，3休战',
  // Empty or unreadable input becomes 0. The end is set an hour ahead in any state, though free
  // tries do not look at it.
  run: (input, me) => set(me.of(chiyou), { state: Number(input) || 0, until: me.now + HOUR }),
});
