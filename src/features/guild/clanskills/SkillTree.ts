// What members learn for the heroes of each job: a chain of nodes, and behind it skills for fights between players.
import type { CmdIn } from '#gen/net';
import { TblSkill, TplClanSkill } from '#gen/tables';
import { type AttrPair, affords, type Cost, costOf, GlobalID, type IdCount, lacks, once, ResTypeEm, row, rows, summed } from '#kit';

export const SkillKind = { node: 0, fight: 1 } as const;
export const JOBS = [0, 1, 2, 3] as const;
/** Skills for fights that strengthen, by their numbers. */
export const PASSIVE = [1, 2, 3, 4] as const;
/** Those that are used. */
export const ACTIVE = [5, 6] as const;
/** Global value: the level from which on the tree is open. */
const OPENS_AT = 191;
/** Global values: what the first reset of either kind costs, and the least for a later one. */
const Reset = { firstNodes: 192, firstFights: 193, least: 194 };
const GOLD = 1;
/** Types of resources are lower than ids of items. */
const FIRST_ITEM = 100;

const stepKey = (job: number, kind: number, order: number, level: number) => `${job} ${kind} ${order} ${kind ? level : 0}`;
const steps = once(() => new Map(rows(TplClanSkill).map((tpl) => [stepKey(tpl.type, tpl.acton, tpl.order, tpl.lev), tpl])));

/** What the next step takes. */
export const costsOf = ({ cost1, cost2 }: TplClanSkill): Cost[] => [...cost1.map(costOf), ...cost2.map(costOf)];
/** What a step lets heroes do in fights. */
export const skillOf = ({ skillEn }: TplClanSkill) => skillEn && row(TblSkill, skillEn.id)?.[skillEn.cnt];
/** What is asked before everything that was learned is given up. */
export interface Resetting {
  job: number;
  kind: number;
  price: number;
  back: readonly IdCount[];
}

export class SkillTree {
  told: CmdIn['6.113'] | undefined;

  /** How many nodes of a job's chain are lit. */
  lit(job: number) {
    return this.told?.normalskillorders[job] ?? 0;
  }
  /** A node by its number from 1. */
  node(job: number, order: number) {
    return steps().get(stepKey(job, SkillKind.node, order, 0));
  }
  /** How long the chain is. */
  length(job: number) {
    return rows(TplClanSkill, { type: job, acton: SkillKind.node }).length;
  }
  level(job: number, skill: number) {
    return this.told?.pvpskillinfos.find(({ jobtype, skillid }) => jobtype === job && skillid === skill)?.level ?? 0;
  }
  fight(job: number, skill: number, level: number) {
    return steps().get(stepKey(job, SkillKind.fight, skill, level));
  }
  topLevel(job: number, skill: number) {
    return Math.max(0, ...rows(TplClanSkill, { type: job, acton: SkillKind.fight, order: skill }).map(({ lev }) => lev));
  }
  next(job: number, skill: number) {
    return this.fight(job, skill, this.level(job, skill) + 1);
  }
  /** Skills for fights open behind this many nodes. */
  get opensAt() {
    return GlobalID.getVal(OPENS_AT);
  }
  opened(job: number) {
    return this.lit(job) >= this.opensAt;
  }

  /** The lowest of a job's strengthening skills. */
  #least(job: number) {
    const levels =
      this.told?.pvpskillinfos.flatMap(({ jobtype, skillid, level }) => (jobtype === job && skillid < ACTIVE[0] ? level : [])) ?? [];
    return levels.length ? Math.min(...levels) : 0;
  }
  /** Whether the other skills are far enough for a step. */
  allows({ type: job, acton, needFloor, needJob, needAll }: TplClanSkill) {
    if (acton === SkillKind.node) return JOBS.every((one) => this.lit(one) >= needFloor);
    const others = JOBS.filter((one) => one !== job && this.#least(one) >= needAll);
    return this.#least(job) >= needJob && others.length >= 2;
  }
  /** Whether the player can take a step now. */
  can(step: TplClanSkill | undefined) {
    return step !== undefined && this.allows(step) && affords(...costsOf(step));
  }
  /** Whether only the price stands between the player and a step; if so, he is told what lacks. */
  lacksFor(step: TplClanSkill | undefined) {
    return step !== undefined && this.allows(step) && lacks(...costsOf(step));
  }
  canLight(job: number) {
    return this.can(this.node(job, this.lit(job) + 1));
  }
  canFight(job: number) {
    return this.opened(job) && [...PASSIVE, ...ACTIVE].some((skill) => this.can(this.next(job, skill)));
  }

  resetNodes(job: number): Resetting {
    const node = this.node(job, this.lit(job));
    const price = this.told?.normalskillresetcount[job] ? (node?.resetCost?.value ?? 0) : GlobalID.getVal(Reset.firstNodes);
    return { job, kind: SkillKind.node, price, back: node?.resetBack ?? [] };
  }
  /** All that the levels took comes back, but for half of the gold. */
  resetFights(job: number): Resetting {
    const learned = [...PASSIVE, ...ACTIVE].flatMap((skill) =>
      Array.from({ length: this.level(job, skill) }, (_, n) => this.fight(job, skill, n + 1) ?? []).flat(),
    );
    const sum = learned.reduce((all, { resetCost }) => all + (resetCost?.value ?? 0), 0);
    const again = this.told?.pvpskillresetcount[job];
    const paid = summed(learned.flatMap(({ cost1, cost2 }) => [...cost1.map(({ type, value }) => ({ id: type, cnt: value })), ...cost2]));
    return {
      job,
      kind: SkillKind.fight,
      price: again ? Math.max(sum, GlobalID.getVal(Reset.least)) : GlobalID.getVal(Reset.firstFights),
      back: paid.map(({ id, cnt }) =>
        id < FIRST_ITEM ? { id: ResTypeEm.GetResItemID(id), cnt: id === GOLD ? Math.floor(cnt / 2) : cnt } : { id, cnt },
      ),
    };
  }
  /** What the chain adds to each hero of a job. */
  attrs(job: number, lit = this.lit(job)): readonly AttrPair[] {
    return this.node(job, lit)?.attrs ?? [];
  }
}
