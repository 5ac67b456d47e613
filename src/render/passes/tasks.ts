// Tasks that earn points for a pass, by the day and by the week. What is done is claimed by itself while the pass runs.

import type { CmdIn } from '#gen/net';
import { Cmd } from '#gen/net';
import { TblTimeZL } from '#gen/tables';
import { listen, raise } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { LoginDefine } from '../../logic/logon/LoginDefine.ts';
import { send } from '../../net/net.ts';
import { type IdCount, rows } from '../../tables/rows.ts';
import { BitUtils } from '../../utils/BitUtils.ts';
import { sorted } from '../../utils/by.ts';
import type { Claim } from '../windows/helpers.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';

export interface PassTask extends Claim {
  key: string;
  tpl: { name: string; desc: string; rwd: readonly IdCount[] };
  count: number;
  goal: number;
  /** The action that leads to where it is worked on. */
  way: number;
  /** How often the server has told of it, where each time asks again for what is still not claimed. */
  told?: number;
  ask(): void;
}
/** What is done comes first, what is claimed last; then what is reached sooner. */
export const tasksInOrder = (tasks: readonly PassTask[]) =>
  sorted(
    tasks,
    ({ got, can }) => (got ? 2 : can ? 0 : 1),
    ({ goal }) => goal,
  );

/** Where a message tells of each group of tasks. */
const GROUPS = { 10: 'info', 50: 'info2', 78: 'info3', 82: 'info4' } as const;
export type TaskGroup = keyof typeof GROUPS;
interface Told {
  round: number;
  bitlog: number;
  /** By what is counted. */
  counts: Map<number, number>;
}
class TaskBook extends MgrCmn {
  static getMe = once(() => new TaskBook());
  told = new Map<string, Told>();
  override on = this.msgs({
    '13.52': (b) => {
      for (const [group, field] of Object.entries(GROUPS)) for (const sum of b[field]) this.#keep(group, sum);
      raise('passChanged');
    },
    '13.53': ({ fromtype, type, trigger, num }) => {
      this.told.get(`${fromtype}/${type}`)?.counts.set(trigger, num);
      raise('passChanged');
    },
  });
  #keep(group: string, { type, round, bitlog, info }: CmdIn['13.52']['info'][number]) {
    this.told.set(`${group}/${type}`, { round, bitlog, counts: new Map(info.map((i) => [i.trigger, i.num])) });
  }
}
/** The tasks of a group, as they stand whenever asked: 1 for those of the day, 2 for those of the week. */
export function tasksOf(group: TaskGroup, type: number): () => PassTask[] {
  const book = TaskBook.getMe();
  return () => {
    const told = book.told.get(`${group}/${type}`);
    if (!told) return [];
    return rows(TblTimeZL, { mainid: group, type, round: told.round }).map((tpl) => {
      const { taskID: order, value: goal, action: way } = tpl;
      const count = told.counts.get(tpl.reqType) ?? 0;
      const got = BitUtils.isIndexSet(told.bitlog, order);
      const ask = () => send(Cmd.claimPassTask, { type, order, fromType: group });
      return { key: `${type}/${told.round}/${order}`, tpl, count, goal, way, got, can: !got && count >= goal, ask };
    });
  };
}
/** Claims each finished task once; when it begins anew, or the link was lost, once more. */
export class AutoClaim {
  #asked = new Map<string, number>();
  constructor() {
    listen('2.47', () => this.#asked.clear());
  }
  run(tasks: readonly PassTask[]) {
    if (LoginDefine.road === 'entering') return; // all that waits is claimed once he is in
    for (const { key, can, told = 0, ask } of tasks) {
      if (can && this.#asked.get(key) !== told) ask();
      if (can) this.#asked.set(key, told);
      else this.#asked.delete(key);
    }
  }
}
