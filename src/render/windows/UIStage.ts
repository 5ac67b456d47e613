// The panel stack in service: it can also set the open panels aside, and bring them back as they were.

import { clock } from '../../engine/clock.ts';
import type { Node } from '../../engine/node.ts';
import type { View } from '../../engine/scene.ts';
import { onForget } from '../../frame/once.ts';
import { layers } from './MgrStage.ts';
import { type Commander, drop, hideHome, type Lay, StageMgr } from './StageMgr.ts';

/** What was set aside, from bottom to top. Panels that close meanwhile leave it. */
type Aside = { readonly node: Node; readonly layer: Node }[];
/** Takes a node out of what was set aside, and puts others in its place. */
function swap(aside: Aside, out: Node, ...others: Aside) {
  const at = aside.findIndex(({ node }) => node === out);
  return at < 0 ? [] : aside.splice(at, 1, ...others);
}

export class UIStage extends StageMgr {
  #storedItemStack: Aside[] = [];
  /** By the open panel that lies upon them: panels that led to it. They are back when the player closes that. */
  readonly #left = new Map<View, Aside>();
  #leads = false;
  /** Panels close to make room for this one, which then lies upon what they lay upon. */
  #heir: View | undefined;
  readonly #waitStoreItems = new Map<View, { once: boolean; exceptUi: readonly Node[] }>();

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
  /**
   * For what opens only with an answer: it leads there as it would have now, and not at all if the panel in front has closed by then, or if the
   * player has turned from the bare screen to another window.
   */
  uponAnswer<A extends unknown[]>(open: (...told: A) => unknown) {
    const { view, cmder } = this.m_SimpleCloseLay.at(-1) ?? {};
    const leads = this.#leads;
    const asked = clock.now;
    return (...told: A) => {
      if (cmder ? !this.isOpen(view, cmder) : this.hasTurnedSince(asked)) return;
      if (leads) this.leadTo(() => open(...told));
      else open(...told);
    };
  }
  /** The player goes elsewhere by himself, and does not come back. */
  forgetLeft() {
    const waiting = this.#laysOf([...this.#left.values()].flat());
    this.#left.clear();
    for (const { cmder, isOpen } of waiting) if (isOpen) cmder.TurnOff();
  }
  /** The player turns to a fight, and from there back to where he began it: what has led to that waits on. */
  turnToFight() {
    const left = [...this.#left];
    this.#left.clear();
    this.turnTo();
    for (const [front, aside] of left) this.#left.set(front, aside);
  }
  /** From a fight he has not come back to where he began it, but opens another window. */
  #isElsewhere(window: View) {
    return [...this.#left.keys()].some((front) => front !== window && !this.m_LayPosDic.get(front)?.isOpen);
  }
  get #asides() {
    return [...this.#storedItemStack, ...this.#left.values()];
  }
  #laysOf(nodes: Aside) {
    return nodes.flatMap(({ node }) => this.m_LayPosDic.get(node) ?? []);
  }
  /**
   * The player is led to a window that is open already: nothing that lay over it stays in his way. Where it waits for him, it opens anew, upon
   * what has led to it.
   */
  ledTo(window: Commander) {
    const { view } = window;
    if (!this.#leads || !view || !this.isOpen(view, window)) return;
    this.closeAbove(window, true);
    if (!window.cfg.free && this.#upon(view)) window.TurnOff();
  }
  /** The panel that lies upon this one since that led to it. */
  #upon(view: Node) {
    for (const [front, left] of this.#left) if (left.some(({ node }) => node === view)) return front;
    return undefined;
  }
  /** Takes nodes from the stage, and panels from the stack, without telling their managers. */
  #setAside(nodes: readonly Node[]): Aside {
    for (const node of nodes) this.m_LayPosDic.get(node)?.tween?.complete();
    const stays = (node: Node) => this.m_LayPosDic.get(node)?.isOpen !== false;
    const aside = nodes.flatMap((node) => (node.parent && stays(node) ? { node, layer: node.parent } : []));
    for (const lay of this.#laysOf(aside)) for (const stack of [this.m_SimpleCloseLay, this.m_WithShieldLay]) drop(stack, lay);
    for (const { node } of aside) node.remove();
    return aside;
  }
  #bringBack(aside: Aside) {
    for (const { node, layer } of aside) if (!node.destroyed) layer.add(node);
    for (const lay of this.#laysOf(aside)) {
      this.enlist(lay);
      hideHome(lay.view, true);
    }
    this.ChkUpdateLayShield();
    this.uncover();
  }
  #addLeft(front: View, more: Aside) {
    if (more.length) this.#left.set(front, [...(this.#left.get(front) ?? []), ...more]);
  }
  override vacate(view: View, next: Commander) {
    const lay = this.m_LayPosDic.get(view);
    if (lay && lay.cmder !== next && this.#upon(view)) lay.cmder.TurnOff();
    super.vacate(view, next);
  }
  /** One that waits is wanted: it comes to the front if it can stand over others, else these close until it is there. */
  override OpenByMe(view: View, mgr: Commander) {
    for (let front = this.#upon(view); front; front = this.#upon(view)) {
      if (mgr.cfg.free) this.#bringBack(swap(this.#left.get(front)!, view));
      else {
        this.m_LayPosDic.get(front)?.cmder.TurnOff();
        this.CloseByMe(front); // also where a fault has kept it from opening
      }
    }
    super.OpenByMe(view, mgr);
  }
  /** What led to it takes its place, wherever that is. */
  override CloseByMe(view: View) {
    const { children } = layers.float;
    const above = children.slice(children.indexOf(view) + 1);
    super.CloseByMe(view);
    const left = this.#left.get(view) ?? [];
    this.#left.delete(view);
    for (const aside of this.#asides) if (swap(aside, view, ...left).length) return;
    if (this.#heir) return this.#addLeft(this.#heir, left);
    if (!left.length) return;
    const stays = above.filter((node) => node.parent === layers.float && this.m_LayPosDic.get(node)?.isOpen !== false);
    this.#bringBack([...left, ...stays.map((node) => ({ node, layer: layers.float }))]);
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
    const { view } = opener ?? {};
    if (!view || this.#isElsewhere(view)) this.forgetLeft();
    if (view && this.#leads) this.#leave(view, this.inTheWay(opener, excepts));
    const before = this.#heir;
    this.#heir = view;
    try {
      super.CloseFloats(opener, excepts);
    } finally {
      this.#heir = before;
    }
  }
  #leave(front: View, lays: readonly Lay[]) {
    this.#leads = false;
    this.#addLeft(front, this.#setAside(lays.map(({ view }) => view)));
    for (const { view } of lays) hideHome(view, false);
  }
  /** Sets all open panels aside, and whatever lies between them; `exceptUi` stays where it is. */
  storeFloatsToStack(exceptUi: readonly Node[] = []) {
    if (!this.m_SimpleCloseLay.length) return;
    const held = new Set([...this.m_SimpleCloseLay, ...this.m_WithShieldLay].flatMap(({ view }) => view.parent ?? []));
    const nodes = [...held].flatMap(({ children }) => children).filter((node) => !exceptUi.includes(node));
    this.#storedItemStack.push(this.#setAside(nodes));
  }
  /** Brings back what was set aside last. */
  ReOpenFloats() {
    const set = this.#storedItemStack.pop();
    if (set) this.#bringBack(set);
  }
  override closeAbove(mgr: Commander, all = false) {
    super.closeAbove(mgr, all);
    for (const aside of this.#asides) super.closeAbove(mgr, all, this.#laysOf(aside));
  }
  override reset() {
    this.#storedItemStack = [];
    this.#left.clear();
    this.#waitStoreItems.clear();
    super.reset();
  }
}
export const stageMgr = new UIStage();
onForget(() => stageMgr.reset());
