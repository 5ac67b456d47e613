// Where the player is: the home city, the idle stage or a mode's battlefield; and what shows only there.

import { TplActHide } from '#gen/tables';
import { InsMapType } from '../../define/BattleDefine.ts';
import { Node } from '../../engine/node.ts';
import { emit } from '../../frame/hub.ts';
import { onForget } from '../../frame/once.ts';
import { row } from '../../tables/rows.ts';

declare module '#refs' {
  interface UiEvents {
    /** The player came to another place. */
    UIE_MapChanged: undefined;
  }
}
/** A window that hides and comes back. */
interface Window {
  readonly isOpen: boolean;
  HideByOrder(caller: object, hide: boolean, open?: boolean): void;
}
type Target = Node | Window;
interface Handlers {
  enter: () => void;
  leave: () => void;
}
const HOME: number = InsMapType.IMT_ZhuCheng;
const IDLE = InsMapType.IMT_GuaJi;
const bound = new Map<number, Set<Target>>();
const handlers = new Map<number, Handlers[]>();
/** Windows that were open when they were hidden. */
const hidden = new Set<Window>();

/** Shows a target, or hides it, as its row says. */
function resolve(target: Target, hideId: number) {
  const tpl = row(TplActHide, hideId);
  if (!tpl) return;
  const acts = tpl.actList.length ? tpl.actList : [IDLE]; // its number alone reads as nothing
  const shown = acts.includes(MapSwitchUtils.mapActID) === Boolean(tpl.showInAct);
  if (target instanceof Node) target.visible = shown;
  else if (shown) target.HideByOrder(bound, false, hidden.delete(target));
  else {
    if (target.isOpen) hidden.add(target);
    target.HideByOrder(bound, true);
  }
}
export const MapSwitchUtils = {
  mapActID: HOME,
  isInAct: (act: number) => MapSwitchUtils.mapActID === act,
  /** The row tells in which places the target shows. */
  bindHideInAct(target: Target, hideId: number) {
    const all = bound.get(hideId) ?? new Set();
    bound.set(hideId, all);
    if (all.has(target)) return;
    all.add(target);
    resolve(target, hideId);
  },
  /** The player comes to the place of an instance, or home. */
  handleMapChange({ mapActType: act }: { mapActType: number } = { mapActType: HOME }) {
    const before = MapSwitchUtils.mapActID;
    if (act === before) return;
    MapSwitchUtils.mapActID = act;
    for (const { leave } of handlers.get(before) ?? []) leave();
    for (const { enter } of handlers.get(act) ?? []) enter();
    for (const [hideId, targets] of bound) for (const target of targets) resolve(target, hideId);
    emit('UIE_MapChanged');
  },
  addInOutActHandler(act: number, enter: () => void, leave: () => void) {
    handlers.set(act, [...(handlers.get(act) ?? []), { enter, leave }]);
  },
};
onForget(() => {
  for (const all of [bound, handlers, hidden]) all.clear();
  MapSwitchUtils.mapActID = HOME;
});
