// Battles on the stand-in server: the campaign's stages and bosses, and what the heroes bring in meanwhile.
import { TblAutoHunting, TblHuntRwd, TplStageBoss, TplStageNoobRwd, TplStageRwd } from '#gen/tables';
import { type IdCount, Parse2Itm, row, WealthDefine } from '#kit';
import { stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { gm } from '#stand/gm';
import { player } from '#stand/player';

/**
 * Keeps one player's place on the road and answers the 7.14 requests by their `opttype`. Idle and
 * quick claims go through `bring`, step and novice rewards through `prize`, and both pay out to
 * `owner` before the answer leaves as 7.15. Stage and boss fights are only begun here; their
 * progress is written in the callback given to `begin`. The 7.16 message is built from the same
 * record, so it shows whatever these branches changed.
 */
const Ask = { idle: 0, quick: 1, fight: 2, step: 4, novice: 5, boss: 6 } as const;
/**
 * All in seconds: an idle claim is capped at twelve hours, and yields count in whole minutes.
 */
const TWO_HOURS = 7200,
  MOST = 43_200,
  EACH = 60,
  FREE = 2,
  NO_USES = 1,
  TOO_EARLY = 11,
  GOT = 12,
  LAST_BOSS = 18,
  GOLD = 1,
  EXP = 3;

interface Road {
  stage: number;
  /** When the heroes began to bring something in. */
  since: number;
  /**
   * Free plays taken, never above `FREE`; the paid ones are counted in `bought`.
   */
  quick: number;
  bought: number;
  steps: number[];
  novice: number[];
  boss: number;
}
export const adventure = stand<Road>((me) => {
  me.of(gm);
  // The start lies four hours back, so a first claim made at once already brings 14,400 seconds,
  // or 240 minutes.
  const s: Road = { stage: 1, since: me.now - 4 * 3600, quick: 0, bought: 0, steps: [], novice: [], boss: 0 },
    owner = me.of(player);
  /** What so many seconds on the stage bring. */
  const bring = (seconds: number) => {
    // Yields are per minute at the current stage: 7,200 seconds make 120 times, and a `goldEff` of
    // 50 gives 6,000. Of the prizes only the third is used: a count of 5 gives 1 + floor(5 * 120 /
    // 100) = 7, and even zero minutes give 1.
    const tpl = row(TblAutoHunting, s.stage),
      times = Math.floor(seconds / EACH),
      [addgold, addexp, heroExp] = [tpl?.goldEff ?? 0, tpl?.expEff ?? 0, tpl?.cardExpEff ?? 0].map((n) => n * times) as [
        number,
        number,
        number,
      ],
      expdetail = { oldlevel: owner.amount(WealthDefine.WT_DENGJI), oldexp: owner.amount(WealthDefine.WT_EXP1), addexp },
      items = Parse2Itm(row(TblHuntRwd, tpl?.prevPrize ?? 0)?.prevPrize ?? '')
        .slice(2, 3)
        .map(({ id, cnt }) => ({ id, cnt: 1 + Math.floor((cnt * times) / 100) }));
    // `expdetail` has to be read before this line, because it reports level and experience as they
    // were before the gain.
    owner.give({ res: GOLD, cnt: addgold }, { res: EXP, cnt: addexp }, { wealth: WealthDefine.WT_CARDEXP, cnt: heroExp }, ...items);
    return { addgold, addheroexp: heroExp, totaltime: seconds, expdetail, items: told(items) };
  };
  const prize = (known: number[], id: number, needs: number | undefined, goods = '') => {
    // Tested first, so a second claim of the same id is refused and pays nothing.
    if (known.includes(id)) return { thecode: GOT };
    // An id without a table row has no `needs` and is refused as too early. At stage 6 five stages
    // are passed, so a need of 5 is met and one of 6 is not.
    if (needs === undefined || s.stage - 1 < needs) return { thecode: TOO_EARLY };
    known.push(id);
    owner.give(...Parse2Itm(goods));
    return { items: told(Parse2Itm(goods)) };
  };
  return {
    state: s,
    sync: {
      '7.16': () => ({
        curroundindex: s.stage,
        finishedroundindex: s.stage - 1,
        starttick: s.since,
        quickdaytimes: s.quick,
        quickdaytimesbuy: s.bought,
        stepprize: s.steps,
        newplayerprize: s.novice,
        lilianbossindex: s.boss,
      }),
    },
    on: {
      '7.14': ({ opttype, param }, _, push) => {
        const answer = (body: object) => push('7.15', { opttype, ...body });
        if (opttype === Ask.idle) {
          // `since` must still hold the old start when the time is worked out. After thirteen
          // hours twelve are paid, and the reset below drops the rest.
          answer(bring(Math.min(MOST, me.now - s.since)));
          s.since = me.now;
        } else if (opttype === Ask.quick) {
          // Free plays go first. After them a truthy result of `spend` means refusal, and the
          // branch leaves before anything is counted or brought.
          if (s.quick < FREE) s.quick++;
          else if (owner.spend({ wealth: WealthDefine.WT_YB, cnt: 50 })) return answer({ thecode: NO_USES });
          else s.bought++;
          answer(bring(TWO_HOURS));
        } else if (opttype === Ask.step) {
          const tpl = row(TplStageRwd, param);
          answer(prize(s.steps, param, tpl?.reqStage, tpl?.rwdInfo));
        } else if (opttype === Ask.novice) {
          const tpl = row(TplStageNoobRwd, param);
          answer(prize(s.novice, param, tpl?.reqStage, tpl?.rwd));
        } else if (opttype === Ask.boss) {
          // Bosses come strictly by id, so the next is one past the count. No row means that the
          // last is beaten; a row whose chapter is not passed means too early.
          const tpl = row(TplStageBoss, { id: s.boss + 1 });
          if (!tpl || s.stage - 1 < tpl.chapterID) return answer({ thecode: tpl ? TOO_EARLY : LAST_BOSS });
          me.of(fights).begin(tpl.insID, {
            goods: Parse2Itm(tpl.rwd),
            told: () => {
              // The count moves in this callback, so starting the fight does not by itself bring
              // the next boss.
              s.boss++;
              return {};
            },
          });
        } else if (opttype === Ask.fight) {
          const tpl = row(TblAutoHunting, s.stage);
          if (!tpl) return answer({ thecode: TOO_EARLY });
          me.of(fights).begin(tpl.insID, {
            goods: Parse2Itm(row(TblHuntRwd, tpl.prevPrize)?.prevPrize ?? ''),
            told: () => {
              // This one step also raises `finishedroundindex`, and with it what `prize` and the
              // bosses allow.
              s.stage++;
              return { expdetail: { oldlevel: owner.amount(WealthDefine.WT_DENGJI) } };
            },
          });
        }
      },
    },
  };
});
/**
 * Renames the fields to those the messages use. It is not the `told` handed to `begin`, which is a
 * callback.
 */
const told = (goods: readonly IdCount[]) => goods.map(({ id: itemid, cnt: itemcount }) => ({ itemid, itemcount }));
