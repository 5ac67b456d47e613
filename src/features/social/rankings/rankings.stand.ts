// Rankings on the stand-in server: what everybody together has reached, a look at a ranked hero, and the boards of all servers.
import type { pbChartAchPlayerInfo } from '#gen/net';
import { TblOperTip, TblRank, TblRankAch, TplCardPrac } from '#gen/tables';
import { DAY, type Draft, RankEm, row, rows } from '#kit';
import { type Me, stand } from '#stand/feature';
import { guilds } from '#stand/guilds';
import { lines, sample } from '#stand/pack';
import { displayOf, type Person, people } from '#stand/people';
import { player } from '#stand/player';
import { boards, ofCamp } from '#stand/rankings';
import { trial } from '../../events/trial/trial.stand.ts';

const { RankEm_ZhanLi: POWER, RankEm_Lev: LEVEL, RankEm_Wei: FIRST_CAMP, RankEm_AchPoint, RankEm_HD_CardShiLian, RankEm_Tower } = RankEm;
const Ask = { claim: 0, summary: 1, detail: 2, claimAll: 3 };
/**
 * Result codes of a claim. They match the last part of the tip ids 28.1.1 and 28.1.2 below, and 0
 * is success.
 */
const Refused = { got: 1, condition: 2 };
const Cross = { power: 1, guilds: 2, ladder: 3 };
/**
 * Longest list sent for any of these boards except guilds, and the base from which told counts its
 * days.
 */
const SHOWN = 50;
boards.set(RankEm_AchPoint, (p) => (p.isMe ? 120 : p.some(RankEm_AchPoint, 3000)));
boards.set(RankEm_HD_CardShiLian, (p, me) => (p.isMe ? me.of(trial).cleared : p.some(RankEm_HD_CardShiLian, rows(TplCardPrac).length)));
// Types below FIRST_CAMP go to window 1, the rest to window 2, with ids 1 to 9 in this order.
sample(
  TblRank,
  ...[POWER, RankEm_AchPoint, LEVEL, 7, 8, 9, 10, 11, 12].map((type, n) => ({ id: n + 1, type, index: type < FIRST_CAMP ? 1 : 2 })),
);
// Three groups with separate id ranges, from 1, 11 and 21, so ids stay unique across types.
// Rewards grow with the position: the second row of the first group gives 701002_100 and
// 701001_50000.
sample(
  TblRankAch,
  ...[50_000, 80_000, 100_000, 200_000].map((cond, n) => ({
    id: n + 1,
    type: 4,
    cond,
    rankType: POWER,
    desc: `全服首位战力达到${cond}的玩家`,
    reward: `701002_${50 * (n + 1)}|701001_50000`,
  })),
  ...[80, 100, 120, 200].map((cond, n) => ({
    id: n + 11,
    type: 3,
    cond,
    rankType: LEVEL,
    desc: `全服首位达到${cond}级的玩家`,
    reward: `701002_${50 * (n + 1)}`,
  })),
  ...[10, 20, 25, 30].map((cond, n) => ({
    id: n + 21,
    type: 2,
    cond,
    rankType: RankEm_Tower,
    desc: `全服首位通关试炼塔第${cond}层的玩家`,
    reward: `701002_${50 * (n + 1)}|701013_${2000 * (n + 1)}`,
  })),
);
sample(TblOperTip, ...lines('id desc', '28.1.0 领取成功\n28.1.1 奖励已领取\n28.1.2 尚未达成'));

/**
 * Everyone whose value on the milestone's board is at least cond. A board without a value function
 * counts as 0, so nobody reaches it.
 */
const reached = ({ rankType, cond }: TblRankAch, me: Me) =>
  me.of(people).neighbours.filter((p) => (boards.get(rankType)?.(p, me) ?? 0) >= cond);

/**
 * State is the set of claimed milestone ids. It is synced as 28.7, decides which kinds 28.8
 * reports, and is changed only by claim.
 */
export const achievements = stand<Set<number>>((me) => {
  const told = (p: Person, n: number): Draft<pbChartAchPlayerInfo> => ({
    playeronlyid: p.onlyId,
    playername: p.name,
    playerlevel: p.level,
    headid: p.head,
    timetick: me.now - (SHOWN - n) * DAY,
  });
  // Checks for a repeated claim first, then for an unknown or unreached milestone. Only after both
  // is the id recorded and the reward given, so a refusal changes nothing.
  const claim = (got: Set<number>, id: number) => {
    const tpl = row(TblRankAch, id);
    if (got.has(id)) return Refused.got;
    if (!tpl || !reached(tpl, me).length) return Refused.condition;
    got.add(id);
    me.of(player).win(...tpl.reward);
    return 0;
  };
  return {
    state: new Set<number>(),
    sync: { '28.7': (got) => ({ prizegetlog: [...got] }) },
    on: {
      '28.1'({ opttype, chartachindex, arrayindex }, got, push) {
        const tpl = row(TblRankAch, chartachindex);
        if (opttype === Ask.summary)
          return push('28.2', {
            infos: rows(TblRankAch).map((one) => ({
              chartachindex: one.id,
              playerinfo: reached(one, me).slice(0, 1).map(told)[0] ?? null,
            })),
          });
        // An id without a table row gets an empty list rather than no answer.
        if (opttype === Ask.detail)
          return push('28.3', { chartachindex, playerinfos: tpl ? reached(tpl, me).slice(0, SHOWN).map(told) : [] });
        if (opttype === Ask.claim) return { code: claim(got, chartachindex), parm1: opttype, parm2: chartachindex };
        // Tries every id even if one is refused, and returns the highest code: results 0, 1 and 2
        // give 2, though the first was still granted. The leading 0 makes an empty list a success.
        return { code: Math.max(0, ...arrayindex.map((id) => claim(got, id))), parm1: opttype };
      },
      '28.8': (_, got, push) =>
        push('28.8', {
          chartachtypes: [...new Set(rows(TblRankAch).flatMap((tpl) => (!got.has(tpl.id) && reached(tpl, me).length ? tpl.type : [])))],
        }),
      '16.13'({ nType, userOnlyId }, _, push) {
        // An unknown id leads to no person, no best hero, and so to an answer with info null.
        const person = me.of(people).find(userOnlyId);
        const [best] = person ? ofCamp(nType, person) : [];
        const info = person && displayOf(person).formations?.find(({ cardonlyid }) => cardonlyid === best?.cardonlyid);
        push('16.13', { nType, userOnlyId, info: info ?? null });
      },
      '31.84'({ rankType }, _, push) {
        // Both player boards use this one order by power.
        const all = me
          .of(people)
          .ranked(({ power }) => power)
          .slice(0, SHOWN);
        if (rankType === Cross.guilds) return push('31.83', { infos: me.of(guilds).list.map((baseInfo) => ({ baseInfo })) });
        if (rankType === Cross.power)
          return push('31.85', {
            infos: all.map(({ person: p, value }) => ({
              onlyId: p.onlyId,
              szName: p.name,
              headId: p.head,
              headframeid: p.frame,
              val1: value,
            })),
          });
        // Reached by any other rankType as well. Fields are named differently from the power board
        // (onlyid, name), and fightscore is only shown, since the places still follow power.
        return push('31.86', {
          simpleranks: all.map(({ person: p, place }) => ({
            onlyid: p.onlyId,
            name: p.name,
            clanname: p.guild?.name ?? '',
            headid: p.head,
            headframeid: p.frame,
            lev: p.level,
            fightscore: p.some(RankEm.RankEm_KF_Tianti, 2000),
            rank: place,
          })),
        });
      },
    },
  };
});
