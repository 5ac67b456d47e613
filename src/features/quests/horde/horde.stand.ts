// Mini games on the stand-in server: it keeps how far the player has come, and his chests.
import { GCEquipTbl, GCMonsTbl, GecaoTbl, TblGGGame, TblOperTip, TblQuanju } from '#gen/tables';
import { row } from '#kit';
import { stand } from '#stand/feature';
import { model } from '#stand/models';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { HEROES } from '#stand/rows/heroes';

const STAGES = 6;
const LEVELS = 20;
/**
 * Monster numbers are one of these bases plus the stage, so stage 1 has 101, 201 and 301. The
 * monster rows and the stage rows below must use the same sums, or a stage names a monster that
 * has no row.
 */
const MINIONS = 100;
const ELITES = 200;
const BOSSES = 300;
/**
 * The remainder wraps round the list, so a number beyond its end still finds a hero.
 */
const modelOf = (n: number) => {
  const hero = HEROES[n % HEROES.length]!;
  return model(hero.sign, hero).sceneModel;
};
sample(TblGGGame, { id: 1, sort: 1, btnRes: '战场', name: '闯关' });
sample(TblQuanju, { id: 879, value: 3000 }, { id: 880, value: 20 }, { id: 881, value: 5000 }, { id: 882, value: 3000 });
sample(TblQuanju, { id: 883, value: 2500 }, { id: 884, value: 8 });
sample(GCEquipTbl, ...upTo(LEVELS).map((index) => ({ index, spd: 300 + 10 * index, exp: 8 + 4 * index })));
sample(
  GCMonsTbl,
  ...upTo(STAGES).flatMap((stage) => [
    { index: MINIONS + stage, monName: '0', model: modelOf(stage), spd: 110 + 10 * stage, exp: 2, itm: '0' },
    { index: ELITES + stage, monName: '黄巾力士', model: modelOf(10 + stage), spd: 130, eLev: 1 + stage, atkSpd: 200, exp: 12, itm: '1_5' },
    { index: BOSSES + stage, monName: '天公将军', model: modelOf(20 + stage), spd: 100, eLev: 3 + stage, atkSpd: 260, exp: 0, itm: '0' },
  ]),
);
// Lists are written as text, with | between entries and _ inside them. Stage 1 gets the elites
// 5_201|10_201|15_201, a level and a monster each, and the reward 400101_5|701002_20.
sample(
  GecaoTbl,
  ...upTo(STAGES).map((index) => ({
    index,
    model: modelOf(30),
    hp: 20,
    eLev: 2,
    spd: 400,
    respawn: 2 + index,
    max: 16 + 2 * index,
    monid: `${MINIONS + index}`,
    elite: [5, 10, 15].map((lev) => `${lev}_${ELITES + index}`).join('|'),
    bossID: BOSSES + index,
    rwd: `400101_${5 * index}|701002_${20 * index}`,
  })),
);
sample(TblOperTip, { id: '28.189.2', desc: '领取成功' }, { id: '28.189.1', desc: '尚未通关' });

const Ask = { State: 0, Claim: 1, Won: 2 };
const Chest = { Waits: 1, Claimed: 2 };
export const horde = stand<{ best: number; claimed: number[] }>((me) => ({
  state: { best: 0, claimed: [] },
  sync: {
    '28.188': ({ best, claimed }) => ({
      maxLayer: best,
      lvInfo: upTo(best).map((nIndex) => ({ nIndex, isGive: claimed.includes(nIndex) ? Chest.Claimed : Chest.Waits })),
    }),
  },
  on: {
    '28.187'({ opttype, nIndex }, s, push) {
      // Only the very next stage counts. With best at 1, a report of 2 raises it to 2, while a
      // repeated 2 or a leap to 4 changes nothing and gets no answer.
      if (opttype === Ask.Won && nIndex === s.best + 1) s.best++;
      if (opttype !== Ask.Claim) return;
      // This is settled before the stage joins the claimed ones; asked afterwards, a fresh claim
      // would look like a repeated one.
      const can = nIndex <= s.best && !s.claimed.includes(nIndex);
      if (can) {
        s.claimed.push(nIndex);
        me.of(player).win(...(row(GecaoTbl, nIndex)?.rwd ?? []));
      }
      // A refused claim is answered too. The state is the last part of the tip's id: 2 leads to
      // 28.189.2 and 1 to 28.189.1.
      push('28.189', { state: can ? Chest.Claimed : 1, nIndex });
    },
  },
}));
