// What the entries of the home screen open, and what the actions do that tables name by number. Features add their own.
import { TplGetItem } from '#gen/tables';
import type { zhujiemian1UI, zhujiemianxiaUI } from '#gen/ui';
import { actionOf, fixed } from '../../define/ActionID.ts';
import type { Button, Control } from '../../engine/controls.ts';
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { mayEnter } from '../../logic/unlocked.ts';
import { row } from '../../tables/rows.ts';
import { LT } from '../../utils/StrUtils.ts';
import { stageMgr } from './UIStage.ts';

type Buttons<U> = { [N in keyof U]: U[N] extends Button ? N : never }[keyof U];
/** These are the home screen's own. */
type Own = 'btnHome' | 'btnAutoHuting' | 'btnExpend' | 'btnActPanel';
/** A button of the home screen, of the bar below it, or of the player's header on many screens. Buildings are actions. */
type HomeEntry = Exclude<Buttons<zhujiemian1UI & zhujiemianxiaUI>, Own> | 'imgAdChlgbook' | 'head' | 'vip';
type Open = () => unknown;
/** What leads to an action: the item that is used, one that is wanted, a link with its value, or a quest of some kind. */
interface Cause {
  item?: EntityItem;
  wanted?: number | undefined;
  value?: string;
  quest?: number;
}
type Act = (cause: Cause) => unknown;
const entries = new Map<string, Open>();
const actions = new Map<number, Act>();

/** Says that something is still to come. */
export function notYet(name = ''): false {
  FlowTextUtils.message((name && `${name}：`) + LT('敬请期待#100140'));
  return false;
}
/** `homeEntries({ btnMail: () => MgrMail.getMe().TurnOn() })`. An icon that nobody takes opens whatever window wanted it shown last. */
export function homeEntries(own: { readonly [N in HomeEntry]?: Open }) {
  for (const [name, open] of Object.entries(own)) entries.set(name, open);
}
/** Opens what stands behind an entry; `otherwise` does where no feature has taken it. */
export function openEntry(name: string, title?: string, otherwise: Open = () => notYet(title)) {
  return (entries.get(name) ?? otherwise)() !== false;
}

/** Runs what a button leads to: the windows that make room for it are back once the player closes it. */
export const leadTo = <T>(go: () => T) => stageMgr.leadTo(go);

/** The function that an action's row names; 0 where features know the action under a number that is fixed. */
const functionOf = (action: number) => (fixed.has(action) && actions.has(action) ? 0 : (row(TplGetItem, { id: action })?.funid ?? 0));
/** What an action does: its function, else what features know under its number. */
const actOf = (action: number) => actions.get(actionOf(functionOf(action))) ?? actions.get(action);

export const GameAction = {
  /** `GameAction.add({ [ActionID.FID_Shangdian]: () => MgrShop.getMe().TurnOn() })` */
  add(own: Readonly<Record<number, Act>>) {
    for (const [action, act] of Object.entries(own)) actions.set(Number(action), act);
  },
  /**
   * What a button does that leads there, and from there back to the window that it stands in; nothing where no way leads, as from what can
   * only be waited for.
   */
  way: (action: number, cause?: Cause) => (actOf(action) ? () => leadTo(() => GameAction.doAction(action, cause)) : undefined),
  /** A button that only leads there is in sight where there is a way. */
  lead(button: Control, action: number, cause?: Cause) {
    button.tap = GameAction.way(action, cause);
    button.visible = button.tap !== undefined;
  },
  /** Goes where an action leads, if its function is open to the player. */
  doAction(action: number, cause: Cause = {}): boolean {
    const fun = functionOf(action);
    if (fun && !mayEnter(fun)) return false;
    const act = actOf(action);
    return act ? act(cause) !== false : notYet(row(TplGetItem, { id: action })?.desc);
  },
};
/** Goes where a link in a text leads: `17` is an action, `17?x` one with a value. */
export function followLink(link: string) {
  const [action = ''] = link.split('?', 1);
  const value = link.slice(action.length + 1);
  return Boolean(Number(action)) && leadTo(() => GameAction.doAction(Number(action), value ? { value } : {}));
}
