// A pass: its levels open as points grow. Each has a reward for everybody, and more for whoever has bought the pass.

import type { CmdIn } from '#gen/net';
import { Cmd } from '#gen/net';
import { TblReward } from '#gen/tables';
import { raise } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { rows } from '../../tables/rows.ts';
import { BitUtils } from '../../utils/BitUtils.ts';
import { sendOnce } from '../deals/sendOnce.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';

/** Passes that the server always tells together: those that it leaves out are gone. */
const TOGETHER = [1, 2, 3, 10];
const SKINS = 1000;

/** What the server last told of all passes, by their type. */
class PassStates extends MgrCmn {
  static getMe = once(() => new PassStates());
  readonly byType = new Map<number, CmdIn['13.39']['info'][number]>();
  override on = this.msgs({
    '13.39': ({ info }) => {
      for (const type of this.byType.keys()) if (TOGETHER.includes(type) || type > SKINS) this.byType.delete(type);
      for (const state of info) this.byType.set(state.type, state);
      raise('passChanged');
    },
  });
}
export interface PassLevel {
  pass: Pass;
  tpl: TblReward;
  /** The points or the day that open it. */
  con: number;
  /** Those of its neighbours. */
  before: number | undefined;
  next: number | undefined;
}
export class Pass {
  /**
   * Its points are a kind of wealth, or the days that it runs. A `cyclic` one, as most are, has other levels in each cycle; of a `placed` one a
   * level opens on the day that is its place.
   */
  constructor(
    readonly type: number,
    readonly points: number | (() => number),
    readonly how: { cyclic?: boolean; placed?: boolean } = {},
  ) {
    PassStates.getMe();
  }
  get state() {
    return PassStates.getMe().byType.get(this.type);
  }
  get score() {
    return typeof this.points === 'number' ? GlobalData.CoinRes.GetValue(this.points) : this.points();
  }
  /** Whether a level opens each day. */
  get daily() {
    return typeof this.points === 'function';
  }
  get bought() {
    return Boolean(this.state?.npay);
  }
  get levels(): PassLevel[] {
    const tpls = rows(TblReward, { type: this.type, ...(this.how.cyclic !== false && { grade: this.state?.step || 1 }) });
    const cons = tpls.map(({ con }, n) => (this.how.placed ? n + 1 : con));
    return tpls.map((tpl, n) => ({ pass: this, tpl, con: cons[n] ?? 0, before: cons[n - 1], next: cons[n + 1] }));
  }
  /** What is taken of a level; where it has no such reward, nothing is left to take. */
  taken({ order, free, rmb }: TblReward) {
    const { nawardfreelog = 0, nawardlog = 0 } = this.state ?? {};
    return {
      free: !free.length || BitUtils.isIndexSet(nawardfreelog, order),
      paid: !rmb.length || BitUtils.isIndexSet(nawardlog, order),
    };
  }
  claimable({ tpl, con }: Pick<PassLevel, 'tpl' | 'con'>) {
    const { free, paid } = this.taken(tpl);
    return this.score >= con && (!free || (this.bought && !paid));
  }
  get waits() {
    return this.levels.some((level) => this.claimable(level));
  }
  /** Claims whatever there is. */
  OneKey() {
    const order = this.levels.flatMap((level) => (this.claimable(level) ? level.tpl.order : []));
    if (order.length) sendOnce(Cmd.claimPass, { type: this.type, order });
  }
}
declare module '#refs' {
  interface UiEvents {
    /** The server told how passes stand, or what their events and tasks are. */
    passChanged: undefined;
  }
}
