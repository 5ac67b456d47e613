// The event of the die on the stand-in server: a roll pays more cells, the more points it has.
import { ShakeListTpl, TplActivitySub } from '#gen/tables';
import { ActionID, rows } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { Luck, won } from '#stand/luck';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';

const EVENT = 5201;
const PHASE = 1;
const DIE = { id: 430_008, cnt: 1 };
const SCORE = 54;
/** Premium currency that brings a die when it is bought. */
const A_DIE = 60;
const PRIZES = ['701001_20000', '400101_5', '400107_20', '701002_50', '207015_1', '400102_3', '701013_8000', '400106_2', '207012_1'];
const TASKS = [
  { bgRes: ActionID.FID_Chouka, deed: Deed.Recruit, param1: 10, desc: '招募10次' },
  { bgRes: ActionID.FID_JingjiChang, deed: Deed.Arena, param1: 3, desc: '竞技场挑战3次' },
  { deed: Deed.Day, param1: 2, desc: '登录2天' },
];
// Stepping by 5 through nine prizes shares no factor with 9, so the eighteen cells hold each prize
// twice and two neighbours never hold the same one.
sample(ShakeListTpl, ...upTo(18).map((index) => ({ index, phase: PHASE, rwd: PRIZES[(index * 5) % PRIZES.length]!, probability: 100 })));
hold({ mainID: EVENT, type: 52, subType: 1, name: '掷骰寻宝' }, [{ param3: PHASE, param4Desc: A_DIE }], {
  reached: () => false,
  told: 'closed',
});
const score = (me: Me) => me.of(player).owned({ res: SCORE, cnt: 0 });
/**
 * Rows are matched to TASKS by position, subID 1 being the first entry, so reordering TASKS
 * changes which deed a row counts. A subID beyond the list falls back to deed 0.
 */
const progress = ({ subID }: TplActivitySub, me: Me) => me.of(deeds).ever(TASKS[subID - 1]?.deed ?? 0);
// Goals grow with the square of n: 30, 120, 270 and so on up to 1470 for the seventh.
hold(
  { mainID: EVENT + 1, type: 52, subType: 2, ownerType: EVENT, name: '积分奖励' },
  upTo(7).map((n) => ({ param1: 30 * n * n, limitCnt: n === 1 ? 3 : 1, rwd0: n % 2 ? `701002:${50 * n}` : `207012:${n}` })),
  { count: score },
);
// The deed is taken out before the row is built, since progress looks it up in TASKS again.
hold(
  { mainID: EVENT + 2, type: 52, subType: 3, ownerType: EVENT, name: '骰子任务' },
  TASKS.map(({ deed: _, ...task }, n) => ({ ...task, limitCnt: n + 1, rwd0: `${DIE.id}:1` })),
  { reached: (line, me) => progress(line, me) >= line.param1 },
);

export const dice = stand((me) => {
  const p = me.of(player);
  // What was paid before this feature began is the zero mark, so older payments bring no dice.
  const before = p.paid;
  const luck = new Luck();
  const s = { rolls: 0, dice: 0, log: [] as ReturnType<typeof won>[] };
  me.of(events);
  return {
    state: s,
    sync: {
      '28.149': () => ({ rechargeyb: p.paid - before, rechargedicegot: s.dice, totaldicecount: s.rolls }),
      '28.150': () => ({
        taskinfos: rows(TplActivitySub, { mainID: EVENT + 2 }).map((l) => ({ hdsubid: l.subID, taskval: progress(l, me) })),
      }),
    },
    paid() {
      // Counted from the whole sum, so remainders are not lost: 150 paid gives 2 dice, and 30 more
      // makes 180, which is 3 less the 2 already given.
      const earned = Math.floor((p.paid - before) / A_DIE) - s.dice;
      if (earned <= 0) return;
      s.dice += earned;
      p.give({ ...DIE, cnt: earned });
    },
    on: {
      '28.148': () => {
        // A missing die ends the roll here, before luck is drawn or the score and log change.
        const lacking = p.spend(DIE);
        if (lacking) return lacking;
        const points = 1 + Math.floor(luck.next() * 6);
        const cells = rows(ShakeListTpl, { phase: PHASE });
        // Points 1 to 6 draw one to three cells, 5 points giving three. The set drops a cell drawn
        // twice, so a high roll may pay fewer.
        const paid = [...new Set(upTo(Math.ceil(points / 2)).map(() => cells[Math.floor(luck.next() * cells.length)]!))];
        const items = paid.flatMap(({ rwd }) => rwd);
        s.rolls++;
        s.log.push(...items.map((item) => won(me, item)));
        p.give(...items, { res: SCORE, cnt: 10 * points });
        // The erritems field carries the indexes of the winning cells, in the order they were
        // drawn.
        return {
          parm1: points,
          items,
          erritems: paid.map(({ index }) => index),
        };
      },
      '28.151': (_, __, push) => push('28.151', { loginfos: s.log }),
    },
  };
});
export const sampleDice = (p: { give(item: typeof DIE): void }) => p.give({ ...DIE, cnt: 12 });
