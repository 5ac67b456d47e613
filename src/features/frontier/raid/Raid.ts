// What the player has of his treasures, and what it takes to rob the rest.
import type { Id } from '#gen/net';
import { TblItem, type TplRaiderMain, TplRaiderTask } from '#gen/tables';
import {
  askCost,
  askOnce,
  Cmd,
  type CmdIn,
  type CmdOut,
  cStr,
  type Draft,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  html,
  type IdCount,
  LHelp,
  LT,
  once,
  QualityDefine,
  richText,
  row,
  rows,
  sendOnce,
  TipBox,
} from '#kit';

export const Ask = { match: 0, rob: 1, quick: 2, records: 3, avoid: 4, merge: 5, energy: 6, task: 7 } as const;
export const ENERGY = 'energy';
/** What of these is asked for one at a time. */
const NAMES: Readonly<Record<number, string>> = { [Ask.rob]: 'fight', [Ask.energy]: ENERGY };
export const Outcome = { nothing: 0, fragment: 1, lost: 2 } as const;
/** Global values. */
export const Setting = {
  shield: 719,
  shown: 721,
  always: 724,
  won: 726,
  lost: 728,
  most: 731,
  recovers: 732,
  purchases: 733,
  price: 734,
} as const;
/** Stands in for a point of energy. */
export const TOKEN = 206110;

export interface Target {
  fragment: number;
  /** A player, or else a robot. */
  player: Id;
  robot: number;
}
export const itemName = (id: number) => {
  const { name = '', quality = 0 } = row(TblItem, id) ?? {};
  return cStr(name, QualityDefine.GetColorBigIn(quality));
};
export const fragmentsOf = ({ pos1, pos2, pos3, pos4 }: TplRaiderMain) => [pos1, pos2, pos3, pos4].filter((id) => id > 0);
const pair = (setting: number): IdCount => ({ id: GlobalID.getVal(setting), cnt: GlobalID.getVal(setting + 1) });
/** What a robbery brings, as the client shows it. */
export function spoilsOf({ resulttype, pieceid }: { resulttype: number; pieceid: number }): IdCount[] {
  if (resulttype === Outcome.lost) return [pair(Setting.always), pair(Setting.lost)];
  return [pair(Setting.always), ...(resulttype === Outcome.fragment ? [{ id: pieceid, cnt: 1 }] : []), pair(Setting.won)];
}

class Raid {
  base: CmdIn['31.46'] | undefined;
  readonly fragments = new Map<number, number>();
  tasks: CmdIn['31.48'] | undefined;
  /** Tokens are used without a question. */
  readonly usesTokens = { val: false };

  /** Who has a fragment is asked behind a veil: the player robs whom he sees. */
  ask(opttype: number, more: Omit<Draft<CmdOut['31.42']>, 'opttype'> = {}) {
    (opttype === Ask.records ? askOnce : sendOnce)(Cmd.raid, { opttype, ...more }, NAMES[opttype]);
  }
  has(fragment: number) {
    return (this.fragments.get(fragment) ?? 0) > 0;
  }
  /** The server tells when it rose last: since then more has come back. */
  get #back() {
    const { curtili: told = 0, lastrecovertilitick: since = 0 } = this.base ?? {};
    const every = GlobalID.getVal(Setting.recovers);
    const lacks = Math.max(0, GlobalID.getVal(Setting.most) - told);
    const points = since && every ? Math.min(lacks, Math.floor((GlobalData.SvrSecs - since) / every)) : 0;
    return { energy: told + points, next: since && points < lacks ? since + every * (points + 1) : 0 };
  }
  get energy() {
    return this.#back.energy;
  }
  /** When the next point comes, 0 while none lacks. */
  get nextEnergy() {
    return this.#back.next;
  }
  get purchasesLeft() {
    return Math.max(0, GlobalID.getVal(Setting.purchases) - (this.base?.dailybuytili ?? 0));
  }
  get shieldedUntil() {
    return this.base?.avoidfightendtick ?? 0;
  }
  canMerge(tpl: TplRaiderMain) {
    return fragmentsOf(tpl).every((id) => this.has(id));
  }
  /** How far a task has come, and whether it was claimed. */
  progress({ type, index, time }: TplRaiderTask) {
    const val = this.tasks?.typeval.find(({ itemid }) => itemid === type)?.itemcount ?? 0;
    const got = this.tasks?.donetask.includes(index) ?? false;
    return { val, got, can: val >= time };
  }
  get hasPrize() {
    return rows(TplRaiderTask).some((task) => {
      const { got, can } = this.progress(task);
      return can && !got;
    });
  }

  /** Whoever robs a player gives up his own protection; robots do not mind. */
  rob(target: Target, count: number) {
    const go = () => this.#spend(target, count);
    if (target.robot || this.shieldedUntil <= GlobalData.SvrSecs) go();
    else TipBox.STip(richText('您正处于免战状态，掠夺玩家会解除免战，是否继续？'), go);
  }
  #spend({ fragment: param1, player, robot }: Target, param2: number) {
    const go = () => this.ask(Ask.rob, { param1, param2, ...(robot ? { targetrobotid: robot } : { targetonlyid: player }) });
    if (param2 <= this.energy) return go();
    askCost({ desc: richText('体力不足，是否使用夺宝令代替体力？'), tipDesc: LT('本次登录不再提示'), skip: this.usesTokens }, () => {
      if (GlobalData.GetBag.GetItemCnt(TOKEN) + this.energy >= param2) return go();
      this.usesTokens.val = false;
      FlowTextUtils.message(LHelp.TipNeedRes(TOKEN) + LT('不足'));
    });
  }
  /** The server robs until the treasure is complete, or the energy is gone. */
  robAll({ item }: TplRaiderMain) {
    askCost(
      { desc: html`${LT('是否快速掠夺')}${itemName(item)}${LT('的全部碎片？')}`, tipDesc: LT('体力不足时自动使用夺宝令') },
      (ticked) => {
        if (this.energy || GlobalData.GetBag.GetItemCnt(TOKEN)) this.ask(Ask.quick, { param1: item, param2: Number(ticked) });
        else FlowTextUtils.message(LHelp.TipNeedRes(TOKEN) + LT('不足'));
      },
    );
  }
}
export const raid = once(() => new Raid());
