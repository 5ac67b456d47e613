// The panel stack in service: it can also set the open panels aside, and bring them back as they were.

import type { Node } from '../../engine/node.ts';
import type { View } from '../../engine/scene.ts';
import { onForget } from '../../frame/once.ts';
import { layers } from './MgrStage.ts';
import { type Commander, drop, hideHome, type Lay, StageMgr } from './StageMgr.ts';

interface Stored {
  easyCloseUi: Lay[];
  shieldUI: Lay[];
  /** All that their layers held, in order. */
  map: Map<Node, Node[]>;
}

/** Panels that led to another one: they are back when the player closes that. */
interface Left {
  lays: { lay: Lay; shaded: boolean }[];
  until: View;
}

export class UIStage extends StageMgr {
  #storedItemStack: Stored[] = [];
  #left: Left[] = [];
  #leads = false;
  #makesRoom = false;
  #waitStoreItems = new Map<View, { once: boolean; exceptUi: readonly Node[] }>();

  /** The next time that panels make room and this one is open, they are set aside instead; with `once` only the very next time. */
  addWaitStoreItem(view: View, once: boolean, exceptUi: readonly Node[] = []) {
    this.#waitStoreItems.set(view, { once, exceptUi });
  }
  /** Runs what a button leads to: the panels that make room for it are back once the player closes it. */
  leadTo<T>(go: () => T): T {
    this.#leads = true;
    try {
      return go();
    } finally {
      this.#leads = false;
    }
  }
  /** The player goes elsewhere by himself, and does not come back. */
  forgetLeft() {
    for (const { lay } of this.#left.splice(0).flatMap(({ lays }) => lays)) if (lay.isOpen) lay.cmder.TurnOff();
  }
  #leave(opener: Commander, until: View) {
    this.#leads = false;
    const lays = this.inTheWay(opener).map((lay) => ({ lay, shaded: this.m_WithShieldLay.includes(lay) }));
    if (lays.length) this.#left.push({ lays, until });
    for (const { lay } of lays) {
      lay.tween?.complete();
      for (const list of [this.m_SimpleCloseLay, this.m_WithShieldLay]) drop(list, lay);
      lay.view.remove();
      hideHome(lay.view, false);
    }
  }
  /** What was closed meanwhile stays closed. */
  #comeBack() {
    for (const { lay, shaded } of this.#left.pop()?.lays ?? []) {
      if (!lay.isOpen) continue;
      this.m_SimpleCloseLay.push(lay);
      if (shaded) this.m_WithShieldLay.push(lay);
      layers.float.add(lay.view);
      hideHome(lay.view, true);
    }
    this.ChkUpdateLayShield();
  }
  override OpenByMe(view: View, mgr: Commander) {
    const waits = () => this.#left.some(({ lays }) => lays.some(({ lay }) => lay.view === view && lay.isOpen));
    while (waits()) this.m_LayPosDic.get(this.#left.at(-1)!.until)?.cmder.TurnOff();
    super.OpenByMe(view, mgr);
  }
  override CloseByMe(view: View) {
    super.CloseByMe(view);
    if (!this.#makesRoom && this.#left.at(-1)?.until === view) this.#comeBack();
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
    this.#makeRoom(opener, excepts);
  }
  #makeRoom(opener: Commander | undefined, excepts: readonly Node[]) {
    const { view } = opener ?? {};
    if (!view) this.forgetLeft();
    else if (this.#leads) this.#leave(opener!, view);
    this.#makesRoom = true;
    try {
      super.CloseFloats(opener, excepts);
    } finally {
      this.#makesRoom = false;
    }
    const last = this.#left.at(-1);
    if (last && view && !this.m_LayPosDic.get(last.until)?.isOpen) last.until = view;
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
    this.#left = [];
    this.#waitStoreItems.clear();
    super.reset();
  }
}
export const stageMgr = new UIStage();
onForget(() => stageMgr.reset());
