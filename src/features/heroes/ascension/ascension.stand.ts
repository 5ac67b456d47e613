// Ascension on the stand-in server.
import { TblCard, TblIns, TblInsMon, TblOperTip, TplCardStar, TplCardStarTask } from '#gen/tables';
import { BitUtils, InsMapType, priceOf, row } from '#kit';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { lineUps } from '#stand/lineups';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { heroId, tribulation } from '#stand/rows/heroes';
import '#stand/rows/index';
import { monsterId } from '#stand/rows/world';
import { seasonings } from '#stand/seasoned';

/** The client learns of a task as of a new star, with a code of its own. */
const TASK_DONE = 13;
/**
 * Both the check before the tribulation and the fight itself use this number, so they must go on
 * naming the same line-up.
 */
const LINE_UP = 3;
const Refused = { below: 1, tasks: 2, lineUp: 3, nobody: 6, deputy: 7 };
/**
 * The last number of each key is a result code: 7.23.1 to 7.23.3 match below, tasks and lineUp of
 * Refused, and 3.182.1 matches the 1 that a refused choice of skill returns.
 */
const SAID = {
  '3.56.13': '境界提升',
  '3.182.0': '仙术已更换',
  '3.182.1': '该仙术尚未解锁',
  '7.23.0': '0',
  '7.23.1': '英雄星级不足',
  '7.23.2': '星级任务尚未全部完成',
  '7.23.3': '阵容不符合渡劫要求',
  '7.23.7': '副将无法渡劫',
};
sample(TblOperTip, ...Object.entries(SAID).map(([id, desc]) => ({ id, desc })));

/**
 * Stars 11 to 14. The rows below count down from them: star 11 gives mapRes 3 and an 8 as the
 * first argument of monsterId.
 */
const STARS = upTo(4).map((n) => n + 10);
const { IMT_JieShu: mapActType } = InsMapType;
sample(
  TblIns,
  ...STARS.map((star) => ({
    id: tribulation(star),
    name: `${star}星天劫`,
    typeName: '渡劫',
    mapActType,
    combatType: mapActType,
    mapRes: star - 8,
    maxRound: 20,
    bgm: 'zhandou',
  })),
);
sample(
  TblInsMon,
  ...STARS.map((star) => ({
    id: tribulation(star),
    monInfo: `${monsterId(star - 3, 9)}_3|${monsterId(star - 3, 1)}_7|${monsterId(star - 3, 2)}_9`,
  })),
);

/**
 * No hero or an unknown card gives an empty list, so callers can index and count without a check
 * of their own.
 */
const tasksOf = (card = 0) => row(TplCardStar, { id: card })?.task ?? [];

export const ascensionServer = stand(() => ({
  state: {},
  on: {
    '3.55'({ taskID, onlyID, Parm3Item, ...given }, _, push, me) {
      const hero = me.of(player).hero(onlyID);
      // Finished steps are the set bits of one number, filled from the lowest, so their count is
      // also the index of the next task.
      const done = BitUtils.getOneNum(hero?.task ?? 0);
      // A task that was done before or lies further ahead does not match here and is refused with
      // 1.
      const task = tasksOf(hero?.cardid)[done] === taskID ? row(TplCardStarTask, taskID) : undefined;
      const tell = (code: number) => push('2.6', { maincmd: 3, subcmd: 56, code });
      if (!hero || !task) return tell(1);
      // The client names each piece that it pays, so an id may come several times: eight of one
      // item are eight entries.
      if (Parm3Item.length !== task.itemCost3Num || Parm3Item.some((id) => !task.itemCost3.includes(id))) return tell(1);
      const any = Parm3Item.map((id) => ({ id, cnt: 1 }));
      const needs = priceOf(task.cardCost1, task.cardCost2);
      const refused = me.of(player).useUp(needs, given, onlyID, ...task.itemCost1, ...task.itemCost2, ...any);
      // The step is recorded only once the price is paid. With task 3, two steps are done, bit 2
      // is set and 7 results.
      if (!refused) me.of(player).grow(hero, { task: BitUtils.setBit(hero.task ?? 0, done, 1) });
      return tell(refused || TASK_DONE);
    },
    '3.181'({ cardonlyid, immortskillid, immortskilllev }, _, __, me) {
      const hero = me.of(player).hero(cardonlyid);
      // A rise adds one to the card id and empties the tasks, so the card before is asked too:
      // skills earned on the last star stay on offer.
      const cards = [hero?.cardid ?? 0, (hero?.cardid ?? 0) - 1];
      const offered = cards.flatMap(tasksOf).some((id) => row(TplCardStarTask, id)?.optBuff.some((skill) => skill.id === immortskillid));
      if (!hero || !offered) return 1;
      me.of(player).grow(hero, { immortskillid, immortskilllev });
      return 0;
    },
    '7.22'({ cardonlyid }, _, push, me) {
      const hero = me.of(player).hero(cardonlyid);
      const tasks = tasksOf(hero?.cardid);
      const ins = row(TblCard, { id: hero?.cardid ?? 0 })?.riseIns ?? 0;
      const side = me.of(lineUps).saved.get(LINE_UP)?.heroes ?? [];
      if (!hero) return Refused.nobody;
      if (!ins) return Refused.below;
      // Steps are counted against the tasks of his present card, so a star with ten tasks needs
      // ten set bits.
      if (BitUtils.getOneNum(hero.task ?? 0) < tasks.length) return Refused.tasks;
      // He has to stand in the saved line-up himself, with one companion at most.
      if (side.length > 2 || !side.some((one) => one.hero === cardonlyid)) return Refused.lineUp;
      push('7.23', { thecode: 0 });
      const rise = (_: Me, won: boolean) => {
        // A lost fight changes nothing, and he may try again. A won one leads to the next card,
        // whose steps begin at 0.
        if (won) me.of(player).grow(hero, { cardid: hero.cardid + 1, task: 0 });
      };
      const goods = row(TblCard, { id: hero.cardid + 1 })?.riseRwd ?? [];
      me.of(fights).begin(ins, { goods, lineUp: LINE_UP, ended: rise });
      return undefined;
    },
  },
}));
/** One who stands in the middle of his steps, and one before his tribulation. */
seasonings.push((p) => {
  // 2 ** 3 - 1 is 7, three set bits, so the fourth task comes next; the 1023 of the other hero has
  // ten set bits.
  p.recruit(heroId(4001, 11), { lev: 200, insqua: 10, task: 2 ** 3 - 1, selgm: 1, gmgradelev: 3, gmlv: 30 });
  p.recruit(heroId(2002, 11), { lev: 200, insqua: 10, task: 2 ** 10 - 1 });
});
