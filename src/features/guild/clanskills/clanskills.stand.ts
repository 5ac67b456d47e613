// Skills of the guild on the stand-in server.
import { TblCard, TblQuanju, TblSkill, TplClanSkill } from '#gen/tables';
import { row } from '#kit';
import { type Me, stand } from '#stand/feature';
import { resources } from '#stand/goods';
import { guilds } from '#stand/guilds';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { ClanResult as R } from '../results.ts';
import { ACTIVE, JOBS, PASSIVE, type Resetting, SkillKind, SkillTree } from './SkillTree.ts';

const GOLD = 1;
const YB = 2;
const CONTRIBUTION = 6;
/**
 * The opttype that asks for a reset; other values raise a skill.
 */
const RESET = 1;
const BOOK = 400101;
const LAYERS = 10;
const LAYER = 6;
const LEVELS = 10;
const SKILL_LEVELS = 5;
/** What a layer raises, node by node: attribute and amount. */
const RAISES = [
  [1, 300],
  [2, 60],
  [3, 40],
  [4, 2],
  [5, 50],
  [6, 50],
] as const;
/**
 * Two for each job in order: job 1 has the third and fourth, with ids 842 and 843.
 */
const ARTS = ['破军', '坚守', '烈焰', '寒冰', '铁壁', '反震', '回春', '护佑'];
/**
 * One for each node of a layer, all joined on node 1; the first four also serve the strengthening
 * skills.
 */
const PICTURES = ['仙桃', '宝剑', '盾牌', '战靴', '铠甲', '战旗'];
/**
 * Gives the total after so many nodes, not the gain of the last. With 8 lit, one layer is full and
 * two nodes of the next are lit, so attributes 1 and 2 count twice and the rest once:
 * 1_600|2_120|3_40|4_2|5_50|6_50.
 */
const attrsAt = (lit: number) =>
  RAISES.flatMap(([type, amount], n) => {
    const times = Math.floor(lit / LAYER) + Number(lit % LAYER > n);
    return times ? `${type}_${times * amount}` : [];
  }).join('|');

// Skills for fights open after two full layers, 12 nodes.
sample(TblQuanju, { id: 191, value: 2 * LAYER });
for (const job of JOBS) {
  // Ids of a job don't collide: for job 1 nodes run from 2001 to 2060, and a skill adds 100 times
  // its number plus the level, so skill 1 at level 1 is 2101.
  const id = 1000 * (job + 1);
  sample(
    TplClanSkill,
    ...upTo(LAYERS * LAYER).map((order) => ({
      id: id + order,
      type: job,
      acton: SkillKind.node,
      order,
      attrs: attrsAt(order),
      desc: `点亮后同职业英雄全部提升 ${order - 1}/${LAYERS * LAYER}`,
      ...(order === 1 && { pic: PICTURES.join('|') }),
      needFloor: Math.max(0, LAYER * (Math.ceil(order / LAYER) - 3)),
      cost1: `${GOLD}_${5000 * order}|${CONTRIBUTION}_${5 + 2 * order}`,
      resetCost: `${YB}_${20 + 5 * order}`,
      resetBack: `701001_${2500 * order * order}|701005_${order * order}`,
    })),
    ...PASSIVE.flatMap((order) =>
      [0, ...upTo(LEVELS)].map((lev) => ({
        id: id + 100 * order + lev,
        type: job,
        acton: SkillKind.fight,
        order,
        lev,
        pic: PICTURES[order - 1]!,
        needJob: Math.max(0, lev - 2),
        needAll: Math.max(0, lev - 4),
        resetCost: `${YB}_${10 * lev}`,
        ...(lev && {
          attrs: `${RAISES[order - 1]![0]}_${RAISES[order - 1]![1] * lev}`,
          cost1: `${GOLD}_${50_000 * lev}|${CONTRIBUTION}_${40 * lev}`,
        }),
      })),
    ),
    ...ACTIVE.flatMap((order, n) =>
      upTo(SKILL_LEVELS).map((lev) => ({
        id: id + 100 * order + lev,
        type: job,
        acton: SkillKind.fight,
        order,
        lev,
        needJob: 2 * lev,
        needAll: lev,
        resetCost: `${YB}_${30 * lev}`,
        cost1: `${CONTRIBUTION}_${100 * lev}`,
        cost2: `${BOOK}_${10 * lev}`,
        skillEn: `${840 + 2 * job + n}_${lev}`,
      })),
    ),
  );
}
sample(
  TblSkill,
  ...ARTS.flatMap((name, n) =>
    upTo(SKILL_LEVELS).map((level) => ({
      id: 840 + n,
      name,
      level,
      resID: name,
      effSum: `与其他玩家战斗时，伤害提升{c:29794f ${2 * level}%}`,
    })),
  ),
);

/**
 * Keeps what one player has learned and applies the steps and resets that he asks for. The tree
 * reads the message built by tell(), so tell() has to run after levels change and before the tree
 * is asked.
 */
class Learned {
  readonly orders = [0, 0, 0, 0];
  /**
   * Keyed by job and skill, as in "1 5"; a skill that is absent has level 0.
   */
  readonly levels = new Map<string, number>();
  readonly resets = { nodes: [0, 0, 0, 0], fights: [0, 0, 0, 0] };
  /** The rules are those of the screen. */
  readonly tree = new SkillTree();
  constructor(readonly me: Me) {}
  tell() {
    const { orders: normalskillorders, resets } = this;
    // A fresh list each time, unlike the orders, which the message shares with this object.
    const pvpskillinfos = [...this.levels].map(([key, level]) => {
      const [jobtype = 0, skillid = 0] = key.split(' ').map(Number);
      return { jobtype, skillid, level };
    });
    return (this.tree.told = { normalskillorders, pvpskillinfos, normalskillresetcount: resets.nodes, pvpskillresetcount: resets.fights });
  }
  raise(kind: number, job: number, skill: number): number {
    const { tree, me } = this;
    const step = kind === SkillKind.node ? tree.node(job, tree.lit(job) + 1) : tree.next(job, skill);
    if (!step) return R.EC_CLANGUILDSKILL_MAX;
    if (kind !== SkillKind.node && !tree.opened(job)) return R.EC_CLANSKILL_JOBNORMALSKILL;
    if (!tree.allows(step)) return kind === SkillKind.node ? R.EC_CLANSKILL_OTHERORDER : R.EC_CLANSKILL_JOBSKILLLEV;
    // Resources are checked apart from items, so that each shortage gets its own answer. Nothing
    // is taken until spend(), which covers both.
    if (me.of(player).lacks(...resources(step.cost1))) return R.EC_POOL_CONTRI;
    if (me.of(player).spend(...resources(step.cost1), ...step.cost2)) return R.EC_CLANSKILL_NOITEM;
    // Reached only once the price is paid, so a refused step leaves the tree as it was.
    if (kind === SkillKind.node) this.orders[job] = step.order;
    else this.levels.set(`${job} ${skill}`, step.lev);
    return R.EC_CLANSKILL_UPGRADESUCC;
  }
  reset({ job, kind, price, back }: Resetting): number {
    // Nothing to give back means that nothing was learned, and no price is taken.
    if (!back.length) return R.EC_CLANSKILL_NOSKILL;
    if (this.me.of(player).spend({ res: YB, cnt: price })) return R.EC_CLANSKILL_RESETNORES;
    if (kind === SkillKind.node) {
      this.orders[job] = 0;
      // From now on the tree asks the price of a later reset instead of the first one.
      this.resets.nodes[job]!++;
    } else {
      for (const skill of [...PASSIVE, ...ACTIVE]) this.levels.delete(`${job} ${skill}`);
      this.resets.fights[job]!++;
    }
    // The list was worked out before the levels were cleared, so it still covers all of them.
    this.me.of(player).win(...back);
    return R.EC_CLANSKILL_RESETSUCC;
  }
}
export const clanSkills = stand<Learned>((me) => ({
  state: new Learned(me),
  sync: { '6.113': (s) => s.tell() },
  // The count is passed in, so the bonus holds even before the first tell().
  attrs: ({ cardid }, s) => {
    const job = row(TblCard, cardid)?.job ?? 0;
    return me.of(guilds).mine ? s.tree.attrs(job, s.orders[job]) : [];
  },
  on: {
    '6.114'({ clanskilltype, jobtype, skillid, opttype }, s) {
      // Brings the tree up to date first, as a test may have changed the levels directly.
      s.tell();
      if (!me.of(guilds).mine) return R.EC_NOT_CLAN_MEMBER;
      if (opttype !== RESET) return s.raise(clanskilltype, jobtype, skillid);
      return s.reset(clanskilltype === SkillKind.node ? s.tree.resetNodes(jobtype) : s.tree.resetFights(jobtype));
    },
  },
}));
