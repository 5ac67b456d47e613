// The panel stack in service: it can also set the open panels aside, and bring them back as they were.

import type { Node } from '../../engine/node.ts';
import type { View } from '../../engine/scene.ts';
import { onForget } from '../../frame/once.ts';
import { type Commander, type Lay, StageMgr } from './StageMgr.ts';

interface Stored {
  easyCloseUi: Lay[];
  shieldUI: Lay[];
  /** All that their layers held, in order. */
  map: Map<Node, Node[]>;
}

export class UIStage extends StageMgr {
  #storedItemStack: Stored[] = [];
  #waitStoreItems = new Map<View, { once: boolean; exceptUi: readonly Node[] }>();

  /** The next time that panels make room and this one is open, they are set aside instead; with `once` only the very next time. */
  addWaitStoreItem(view: View, once: boolean, exceptUi: readonly Node[] = []) {
    this.#waitStoreItems.set(view, { once, exceptUi });
  }
  override CloseFloats(opener?: Commander) {
    const excepts: Node[] = [];
    let store = false;
    for (const [view, { once, exceptUi }] of this.#waitStoreItems) {
      const open = this.m_SimpleCloseLay.some((lay) => lay.view === view);
      if (open) excepts.push(...exceptUi);
      if (open || once) this.#waitStoreItems.delete(view);
      store ||= open;
    }
    if (store) this.storeFloatsToStack(excepts);
    super.CloseFloats(opener, excepts);
  }
  /** Sets all open panels aside without telling their managers; `exceptUi` stays where it is. */
  storeFloatsToStack(exceptUi: readonly Node[] = []) {
    if (!this.m_SimpleCloseLay.length) return;
    const set: Stored = { easyCloseUi: this.m_SimpleCloseLay.splice(0), shieldUI: this.m_WithShieldLay.splice(0), map: new Map() };
    for (const { view } of [...set.easyCloseUi, ...set.shieldUI]) {
      const { parent } = view;
      if (!parent || set.map.has(parent)) continue;
      set.map.set(parent, [...parent.children]);
      for (const child of [...parent.children]) if (!exceptUi.includes(child)) child.remove();
    }
    this.#storedItemStack.push(set);
  }
  /** Brings back what was set aside last; what was closed meanwhile stays closed. */
  ReOpenFloats() {
    const set = this.#storedItemStack.pop();
    if (!set) return;
    const restore = (list: Lay[], stored: Lay[]) => list.push(...stored.filter((lay) => lay.isOpen && !list.includes(lay)));
    restore(this.m_SimpleCloseLay, set.easyCloseUi);
    restore(this.m_WithShieldLay, set.shieldUI);
    for (const [layer, children] of set.map)
      for (const child of children) if (!child.destroyed && this.m_LayPosDic.get(child)?.isOpen !== false) layer.add(child);
    this.ChkUpdateLayShield();
  }
  override closeAbove(mgr: Commander) {
    super.closeAbove(mgr);
    for (const { easyCloseUi } of this.#storedItemStack) super.closeAbove(mgr, easyCloseUi);
  }
  override reset() {
    this.#storedItemStack = [];
    this.#waitStoreItems.clear();
    super.reset();
  }
}
export const stageMgr = new UIStage();
onForget(() => stageMgr.reset());
