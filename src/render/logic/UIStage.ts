// The panel stack in service: it can also set the open panels aside, and bring them back as they were.

import type { Node } from '../../engine/node.ts';
import type { View } from '../../engine/scene.ts';
import { onForget } from '../../frame/once.ts';
import { type Commander, drop, hideHome, type Lay, StageMgr } from './StageMgr.ts';

/** What was set aside, to come back as it was. */
interface Aside {
  easy: Lay[];
  shaded: Lay[];
  nodes: { node: Node; layer: Node }[];
}

export class UIStage extends StageMgr {
  #storedItemStack: Aside[] = [];
  /** Panels that led to another one: they are back when the player closes that. */
  #left: (Aside & { until: View })[] = [];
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
    for (const { cmder, isOpen } of this.#left.splice(0).flatMap(({ easy }) => easy)) if (isOpen) cmder.TurnOff();
  }
  #leave(opener: Commander, until: View) {
    this.#leads = false;
    const lays = this.inTheWay(opener);
    if (!lays.length) return;
    const views = lays.map(({ view }) => view);
    this.#left.push({ ...this.#setAside(lays, views), until });
    for (const view of views) hideHome(view, false);
  }
  #comeBack() {
    const left = this.#left.pop();
    if (!left) return;
    this.#bringBack(left);
    for (const { view, isOpen } of left.easy) if (isOpen) hideHome(view, true);
  }
  /** Takes panels from the stack, and nodes from the stage, without telling their managers. */
  #setAside(lays: readonly Lay[], nodes: readonly Node[]): Aside {
    for (const { tween } of lays) tween?.complete();
    const take = (stack: Lay[]) => lays.filter((lay) => drop(stack, lay));
    const aside = {
      easy: take(this.m_SimpleCloseLay),
      shaded: take(this.m_WithShieldLay),
      nodes: nodes.flatMap((node) => (node.parent ? { node, layer: node.parent } : [])),
    };
    for (const node of nodes) node.remove();
    return aside;
  }
  /** What was closed meanwhile stays closed. */
  #bringBack({ easy, shaded, nodes }: Aside) {
    const restore = (stack: Lay[], lays: Lay[]) => stack.push(...lays.filter((lay) => lay.isOpen && !stack.includes(lay)));
    restore(this.m_SimpleCloseLay, easy);
    restore(this.m_WithShieldLay, shaded);
    for (const { node, layer } of nodes) if (!node.destroyed && this.m_LayPosDic.get(node)?.isOpen !== false) layer.add(node);
    this.ChkUpdateLayShield();
  }
  override OpenByMe(view: View, mgr: Commander) {
    const waits = () => this.#left.some(({ easy }) => easy.some((lay) => lay.view === view && lay.isOpen));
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
  /** Sets all open panels aside, and whatever lies between them; `exceptUi` stays where it is. */
  storeFloatsToStack(exceptUi: readonly Node[] = []) {
    if (!this.m_SimpleCloseLay.length) return;
    const lays = [...new Set([...this.m_SimpleCloseLay, ...this.m_WithShieldLay])];
    const held = new Set(lays.flatMap(({ view }) => view.parent ?? []));
    const nodes = [...held].flatMap(({ children }) => children).filter((node) => !exceptUi.includes(node));
    this.#storedItemStack.push(this.#setAside(lays, nodes));
  }
  /** Brings back what was set aside last. */
  ReOpenFloats() {
    const set = this.#storedItemStack.pop();
    if (set) this.#bringBack(set);
  }
  override closeAbove(mgr: Commander) {
    super.closeAbove(mgr);
    for (const { easy } of [...this.#storedItemStack, ...this.#left]) super.closeAbove(mgr, easy);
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
