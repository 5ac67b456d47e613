// What the entries of the home screen open, and what the actions do that tables name by number. Features add their own.
import { TplGetItem } from '#gen/tables';
import type { CellKids, zhujiemian1UI, zhujiemianxiaUI } from '#gen/ui';
import { GlobalRef } from '#refs';
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import { row } from '../../tables/rows.ts';
import { FlowTextUtils } from '../../utils/FlowText.ts';
import { LT } from '../../utils/StrUtils.ts';

/** A control of the home screen, of the bar below it, or of the player's header on many screens. */
export type HomeEntry = keyof (zhujiemian1UI & zhujiemianxiaUI & CellKids['RoleHeadBox']);
type Open = () => unknown;
/** Gets the item whose use leads there. */
type Act = (item?: EntityItem) => unknown;
const entries = new Map<string, Open>(),
  actions = new Map<number, Act>();

/** Says that something is still to come. */
export function notYet(name = ''): false {
  FlowTextUtils.message((name && `${name}：`) + LT(100140));
  return false;
}
/** `homeEntries({ btnMail: () => MgrMail.getMe().TurnOn() })` */
export function homeEntries(own: { readonly [N in HomeEntry]?: Open }) {
  for (const [name, open] of Object.entries(own)) entries.set(name, open);
}
/** Opens what stands behind an entry; `otherwise` does where no feature has taken it. */
export function openEntry(name: string, title?: string, otherwise: Open = () => notYet(title)) {
  return (entries.get(name) ?? otherwise)() !== false;
}

export const GameAction = {
  add(own: Readonly<Record<number, Act>>) {
    for (const [action, act] of Object.entries(own)) actions.set(Number(action), act);
  },
  /** Goes where an action leads, if its function is open to the player. */
  doAction(action: number, item?: EntityItem): boolean {
    const way = row(TplGetItem, { id: action });
    if (way?.funid && GlobalRef.s_FOpen?.LayCanOpen(way.funid) === false) return false;
    const act = actions.get(action);
    return act ? act(item) !== false : notYet(way?.desc);
  },
};
