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

/** What the server last told of all passes, by their type. */
class PassStates extends MgrCmn {
  static getMe = once(() => new PassStates());
  byType = new Map<number, CmdIn['13.39']['info'][number]>();
  override on = this.msgs({
    '13.39': ({ info }) => {
      this.byType = new Map(info.map((state) => [state.type, state]));
      raise('passChanged');
    },
  });
}
export interface PassLevel {
  pass: Pass;
  tpl: TblReward;
  before: TblReward | undefined;
  next: TblReward | undefined;
}
export class Pass {
  /** Its points are a kind of wealth, or the days that it runs; `cyclic` ones have other levels in each cycle. */
  constructor(
    readonly type: number,
    readonly points: number | (() => number),
    readonly cyclic = true,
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
    const tpls = rows(TblReward, { type: this.type, ...(this.cyclic && { grade: this.state?.step || 1 }) });
    return tpls.map((tpl, n) => ({ pass: this, tpl, before: tpls[n - 1], next: tpls[n + 1] }));
  }
  /** What is taken of a level; where it has no such reward, nothing is left to take. */
  taken({ order, free, rmb }: TblReward) {
    const { nawardfreelog = 0, nawardlog = 0 } = this.state ?? {};
    return {
      free: !free.length || BitUtils.isIndexSet(nawardfreelog, order),
      paid: !rmb.length || BitUtils.isIndexSet(nawardlog, order),
    };
  }
  claimable(tpl: TblReward) {
    const { free, paid } = this.taken(tpl);
    return this.state !== undefined && this.score >= tpl.con && (!free || (this.bought && !paid));
  }
  get waits() {
    return this.levels.some(({ tpl }) => this.claimable(tpl));
  }
  /** Claims whatever there is. */
  OneKey() {
    const order = this.levels.flatMap(({ tpl }) => (this.claimable(tpl) ? tpl.order : []));
    if (order.length) sendOnce(Cmd.claimPass, { type: this.type, order });
  }
}
declare module '#refs' {
  interface UiEvents {
    /** The server told how passes stand, or what their events and tasks are. */
    passChanged: undefined;
  }
}
