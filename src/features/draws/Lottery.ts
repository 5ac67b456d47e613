// What the windows of lotteries have in common: an event, and others that belong to it, such as its ladder and its packs.
import type { CmdIn } from '#gen/net';
import type { TplActivityMain, TplActivitySub } from '#gen/tables';
import type { Cell } from '#gen/ui';
import {
  ActEntry,
  type Cost,
  coinPacks,
  DrawLog,
  type Drawn,
  GlobalData,
  type GoalsHow,
  idsOf,
  type Label,
  LT,
  lacks,
  ladderOf,
  ManagerCardTableRwd,
  MgrSingleActBase,
  type Node,
  type Pack,
  PanelRMBGift,
  packsIn,
  showIcon,
  sorted,
} from '#kit';
import { Show } from './Show.ts';

/** What an event sells: lines without a condition that name packs sell those for money, the others what they give, for currency or nothing. */
export function packsOf(event: ActEntry | undefined): Pack[] {
  if (!event) return [];
  const lists = ({ type, plain }: TplActivitySub) => type === 0 && idsOf(plain).length > 0;
  const { lines } = event;
  return [
    ...coinPacks(
      event,
      lines.filter((line) => !lists(line) && line.rwd0.length > 0),
    ),
    ...lines.filter(lists).flatMap((line) => packsIn(line.plain)),
  ];
}
export const openPacks = (title: string, event: () => ActEntry | undefined, desc = '') =>
  PanelRMBGift.getMe().open({ title, desc, packs: () => packsOf(event()) });

/** A ladder of so many draws, in the popup that claims it; unless told, one that begins anew. */
export const openLadder = (
  event: ActEntry | undefined,
  drawn: () => number,
  caption = '',
  tip = LT('累计抽取达到目标次数即可领取奖励，全部达成后进入下一轮'),
  how?: GoalsHow,
) =>
  event &&
  ManagerCardTableRwd.getMe().open(() => {
    const { round, count, goals } = ladderOf(event, drawn(), how);
    return { count, goals, caption: caption || LT('第#100297') + round + LT('轮累计次数：'), tip };
  });

/** Who has won what of late; the server need not name the player himself. */
export function showLog(own: readonly Drawn[], all?: readonly Drawn[]) {
  DrawLog.getMe().openByme(
    own.map((one) => ({ ...one, playername: GlobalData.name })),
    all,
  );
}

/** The price of one draw and of ten; the first shows nothing where it is free. */
export function showPrices(
  { boxCost1, boxCost10 }: { boxCost1: Cell<'CostHtml'>; boxCost10: Cell<'CostHtml'> },
  price: (times: number) => Cost,
  free: boolean,
) {
  boxCost1.dataSource = price(1);
  boxCost1.visible = !free;
  boxCost10.dataSource = price(10);
}

/** What a ladder gives next, and how far the player is; a tap on its picture tells what it is, unless that lies on a button. */
export function showNext(
  { icon, count, progress }: { icon: Node; count: Label; progress: Label },
  { rwd0: [reward] = [], param1: due = 0 }: Partial<Pick<TplActivitySub, 'rwd0' | 'param1'>> = {},
  reached = 0,
) {
  count.text = reward && reward.cnt > 1 ? `×${reward.cnt}` : '';
  progress.text = `${Math.min(reached, due)}/${due}`;
  return showIcon(icon, reward && { ...reward, cnt: 1 });
}

export abstract class Lottery<U extends object = object> extends MgrSingleActBase<U> {
  readonly show = new Show(this);
  /** The lottery itself, then what belongs to it. */
  parts: readonly ActEntry[] = [];
  /** The server says that there is something to be had. */
  #said = false;

  protected override changed() {
    super.changed();
    const { act, parts } = this;
    this.parts = act ? [act, ...this.others(act).map((tpl) => parts.find((part) => part.tpl === tpl) ?? new ActEntry(tpl))] : [];
    for (const part of this.parts.slice(1)) part.ask();
  }
  protected override told(b: CmdIn['28.22']) {
    super.told(b);
    if (this.parts.slice(1).some((part) => part.take(b))) this.Redraw();
  }
  /** What belongs to it: all other events that the server lists, in the order of their ids, unless told. */
  protected others({ tpl: own }: ActEntry): readonly TplActivityMain[] {
    const listed = this.events.map(({ tpl }) => tpl);
    return sorted(listed, ({ mainID }) => mainID).filter((tpl) => tpl !== own);
  }
  /** The one of a kind. */
  part(kind: number) {
    return this.parts.find(({ tpl }) => tpl.subType === kind);
  }
  /** Opens what brings the things that its draws take. */
  protected bring?(): void;
  /** Whether the player lacks what a draw takes; he is told what, and led to what brings it. */
  protected short(...costs: readonly Cost[]) {
    const short = lacks(...costs);
    if (short) this.bring?.();
    return short;
  }
  /** What calls for it besides: a free draw, or things to draw with. */
  protected get calls() {
    return false;
  }
  protected override light(said = this.#said) {
    this.#said = said;
    super.light(said || this.calls);
  }
  /** Whether the server says that there is something to be had in a part. */
  dotOf(part: ActEntry | undefined) {
    return this.events.some(({ tpl, dot }) => dot && tpl === part?.tpl);
  }
}
