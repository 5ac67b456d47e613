// An event as the player stands in it.

import { Cmd, type CmdIn } from '#gen/net';
import { TplActivityMain, TplActivitySub } from '#gen/tables';
import type { Label } from '../../engine/controls.ts';
import { serverTime } from '../../logic/serverTime.ts';
import { send } from '../../net/net.ts';
import { row, rows } from '../../tables/rows.ts';
import { sendOnce } from '../deals/sendOnce.ts';
import { type LeftRule, LeftStr } from '../windows/Countdown.ts';
import type { Claim } from '../windows/helpers.ts';

/** How long an event still goes on. */
export const EndsIn: LeftRule = { ...LeftStr, before: '剩余 ', end: '已结束', late: 3600_000 };
/** Where a view has the time left. */
export const timesIn = ({ labTickAct, labTime }: { labTickAct?: Label; labTime?: Label }) => [labTickAct, labTime];

/** A line of an event: a goal, a step or an offer. */
export interface Goal extends Claim {
  tpl: TplActivitySub;
  /** How far the player is, or how often he has taken it. */
  count: number;
  /** Kind of the event, which tells where its goals are worked on. */
  kind: number;
  /** So many are claimed at once, where the server wants to be told. */
  num?: number;
}
/** How goals are told. `whole`: each as often as it allows, all at once; marks speak only of those that are taken once. */
export interface GoalsHow {
  whole?: boolean;
}
/** Its row, and what the server last told of it. */
export class ActEntry {
  detail: CmdIn['28.22'] | undefined;
  constructor(readonly tpl: TplActivityMain) {}
  /** The events that belong to this one. */
  get owned() {
    return rows(TplActivityMain, { ownerType: this.tpl.mainID }).map((tpl) => new ActEntry(tpl));
  }
  get lines() {
    return rows(TplActivitySub, { mainID: this.tpl.mainID });
  }
  ask() {
    send(Cmd.eventDetail, { mainid: this.tpl.type, subid: this.tpl.mainID });
  }
  /** False when the answer speaks of another event, or refuses. */
  take(b: CmdIn['28.22']) {
    const mine = !b.thecode && b.mainid === this.tpl.type && b.subid === this.tpl.mainID;
    if (mine) this.detail = b;
    return mine;
  }
  /** What the server counts for each line: how often it was taken, how many all players have left. */
  counts(line: TplActivitySub) {
    return this.detail?.infos.find((i) => i.subid === line.subID);
  }
  /** How often the player took a line. */
  taken(line: TplActivitySub) {
    return this.counts(line)?.nAwardedTime || Number(this.marked(line));
  }
  /** Whether the server marks a line as taken. */
  marked(line: TplActivitySub) {
    return this.#bit('awardedBit', line);
  }
  #bit(bits: 'awardedBit' | 'canAwardBit', { subID }: TplActivitySub) {
    return ((this.detail?.[bits] ?? 0) & (1 << (subID - 1))) !== 0;
  }
  /** Its lines with what the player has reached and taken. */
  goals(count = this.detail?.dbindexvalue ?? 0, { whole = false }: GoalsHow = {}): Goal[] {
    return this.lines.map((tpl) => {
      const { limitCnt: num } = tpl;
      const got = whole && num > 1 ? this.taken(tpl) >= num : this.marked(tpl);
      return { tpl, count, kind: this.tpl.subType, got, can: !got && this.#bit('canAwardBit', tpl), ...(whole && { num }) };
    });
  }
  /** Milliseconds until it ends. */
  get left() {
    const { duretime = 0, begintime = 0 } = this.detail ?? {};
    return duretime * 86400_000 - (serverTime.now - begintime) * 1000;
  }
}
export const lineName = ({ mainID, subID }: TplActivitySub) => `line ${subID} of event ${mainID}`;
/** Claims or buys a line, once for a double tap. */
export const take = (line: TplActivitySub, num?: number, thing = lineName(line)) =>
  sendOnce(Cmd.claimEventLine, { mainid: line.mainID, subid: line.subID, ...(num && { num }) }, thing);
export const entryOf = (id: number) => {
  const tpl = row(TplActivityMain, { mainID: id });
  return tpl && new ActEntry(tpl);
};
