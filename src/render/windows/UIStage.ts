// The panel stack in service: open panels can also wait off the stage, until a replay ends, or until the player comes back to them.
//
// A button leads from the tasks to the arena: the tasks wait, and are the arena's way back. They are there again when the player closes it.
// If the shop takes the place of the arena, that closes, and the shop has its way back. If the arena leads to the shop, it waits in its turn.
import { GlobalRef } from '#refs';
import { clock } from '../../engine/clock.ts';
import type { Node } from '../../engine/node.ts';
import type { View } from '../../engine/scene.ts';
import { onForget } from '../../frame/once.ts';
import { layers } from './MgrStage.ts';
import { type Commander, hideHome, StageMgr } from './StageMgr.ts';

/** Others take the place of one that waits; false where it does not. */
function replace(waiting: Node[], one: Node, others: readonly Node[]) {
  const at = waiting.indexOf(one);
  if (at >= 0) waiting.splice(at, 1, ...others);
  return at >= 0;
}

export class UIStage extends StageMgr {
  /** By window, those that wait for its end, from bottom to top. */
  #waysBack = new Map<View, Node[]>();
  /** The next window that opens is where a button leads. */
  #leads = false;
  /** By replay, the latest last. */
  #storedItemStack: Node[][] = [];
  readonly #waitStoreItems = new Map<View, { once: boolean; exceptUi: readonly Node[] }>();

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
  /** If a button leads to a window that is open already, nothing stays over that. One that waits closes, to open anew upon what leads there. */
  clearWayTo(window: Commander) {
    const { view } = window;
    if (!this.#leads || !view || !this.isOpen(view, window)) return;
    this.closeAbove(window, true);
    if (!window.cfg.free && this.#waitsFor(view)) window.TurnOff();
  }
  /** The player goes elsewhere by himself, and does not come back. */
  forgetWaysBack() {
    const waiting = this.#laysOf([...this.#waysBack.values()].flat());
    this.#waysBack.clear();
    for (const { cmder, isOpen } of waiting) if (isOpen) cmder.TurnOff();
  }
  /** The player turns to a fight. Its window closes, but keeps its way back: he will be there again. */
  turnToFight() {
    const kept = this.#waysBack;
    this.#waysBack = new Map();
    this.turnTo();
    this.#waysBack = kept;
  }
  /** After a fight he opens another window than that where he began it. */
  #isElsewhere(window: View) {
    return [...this.#waysBack.keys()].some((begun) => begun !== window && !this.m_LayPosDic.get(begun)?.isOpen);
  }

  /** Panels make room for a window. Those that lead to it are its way back; others close, and it has theirs. */
  override CloseFloats(opener?: Commander) {
    const excepts = this.#storeAsWanted();
    const { view } = opener ?? {};
    if (!view || this.#isElsewhere(view)) this.forgetWaysBack();
    const inTheWay = () => this.inTheWay(opener, excepts).map((lay) => lay.view);
    if (view && this.#leads) {
      this.#leads = false;
      const panels = inTheWay();
      this.#addWayBack(view, this.#setAside(panels));
      for (const panel of panels) hideHome(panel, false);
    }
    if (view) for (const closing of inTheWay()) this.#addWayBack(view, this.#takeWayBack(closing));
    super.CloseFloats(opener, excepts);
  }
  /** A panel's way back takes its place, be that on the stage or among those that wait. */
  override CloseByMe(view: View) {
    const { children } = layers.float;
    const above = children.slice(children.indexOf(view) + 1);
    super.CloseByMe(view);
    const way = this.#takeWayBack(view);
    for (const waiting of this.#allWaiting) if (replace(waiting, view, way)) return;
    if (way.length) this.#bringBack([...way, ...above.filter(this.#stands)]);
  }
  /** One that waits is wanted: it comes to the front if it can stand over others, else these close until it is there. */
  override OpenByMe(view: View, mgr: Commander) {
    for (let window = this.#waitsFor(view); window; window = this.#waitsFor(view)) {
      if (mgr.cfg.free) {
        replace(this.#waysBack.get(window)!, view, []);
        this.#bringBack([view]);
      } else {
        this.m_LayPosDic.get(window)?.cmder.TurnOff();
        this.CloseByMe(window); // also where a fault has kept it from opening
      }
    }
    if (this.m_LayPosDic.get(view)?.isOpen && !view.parent) GlobalRef.BattleSwitch?.Change2Home(); // it waits for the end of a replay
    super.OpenByMe(view, mgr);
  }
  /** Whoever waits with this view does not come back. */
  override vacate(view: View, next: Commander) {
    const lay = this.m_LayPosDic.get(view);
    if (lay && lay.cmder !== next && this.#waitsFor(view)) lay.cmder.TurnOff();
    super.vacate(view, next);
  }
  override closeAbove(mgr: Commander, all = false) {
    super.closeAbove(mgr, all);
    for (const waiting of this.#allWaiting) super.closeAbove(mgr, all, this.#laysOf(waiting));
  }

  /** Sets all open panels aside, and whatever lies between them; `exceptUi` stays where it is. */
  storeFloatsToStack(exceptUi: readonly Node[] = []) {
    if (!this.m_SimpleCloseLay.length) return;
    this.#storedItemStack.push(this.#setAside(layers.float.children.filter((node) => !exceptUi.includes(node))));
  }
  /** Brings back what was set aside last. */
  ReOpenFloats() {
    const set = this.#storedItemStack.pop();
    if (set) this.#bringBack(set);
  }
  /** The next time that panels make room and this one is open, they are set aside instead; with `once` only the very next time. */
  addWaitStoreItem(view: View, once: boolean, exceptUi: readonly Node[] = []) {
    this.#waitStoreItems.set(view, { once, exceptUi });
  }
  /** Says what is to stay on the stage. */
  #storeAsWanted() {
    const isOpen = (view: View) => this.m_SimpleCloseLay.some((lay) => lay.view === view);
    const wanted = [...this.#waitStoreItems].filter(([view]) => isOpen(view));
    for (const [view, { once }] of this.#waitStoreItems) if (once || isOpen(view)) this.#waitStoreItems.delete(view);
    const stays = wanted.flatMap(([, { exceptUi }]) => exceptUi);
    if (wanted.length) this.storeFloatsToStack(stays);
    return stays;
  }

  get #allWaiting() {
    return [...this.#storedItemStack, ...this.#waysBack.values()];
  }
  /** The window for whose end a panel waits. */
  #waitsFor(panel: Node) {
    return [...this.#waysBack.keys()].find((window) => this.#waysBack.get(window)?.includes(panel));
  }
  #addWayBack(window: View, more: readonly Node[]) {
    if (more.length) this.#waysBack.set(window, [...this.#takeWayBack(window), ...more]);
  }
  #takeWayBack(window: View) {
    const way = this.#waysBack.get(window) ?? [];
    this.#waysBack.delete(window);
    return way;
  }
  #laysOf(nodes: readonly Node[]) {
    return nodes.flatMap((node) => this.m_LayPosDic.get(node) ?? []);
  }
  /** Whether a node lies among the open panels; one that slides out does not. */
  readonly #stands = (node: Node) => node.parent === layers.float && this.m_LayPosDic.get(node)?.isOpen !== false;
  /** Takes nodes from the stage, and panels from the stack, without telling their managers. */
  #setAside(nodes: readonly Node[]) {
    for (const node of nodes) this.m_LayPosDic.get(node)?.tween?.complete();
    const waiting = nodes.filter(this.#stands);
    for (const lay of this.#laysOf(waiting)) this.delist(lay);
    for (const node of waiting) node.remove();
    return waiting;
  }
  #bringBack(waiting: readonly Node[]) {
    for (const node of waiting) if (!node.destroyed) layers.float.add(node);
    for (const lay of this.#laysOf(waiting)) {
      this.enlist(lay);
      hideHome(lay.view, true);
    }
    this.ChkUpdateLayShield();
    this.uncover();
  }
  override reset() {
    this.#storedItemStack = [];
    this.#waysBack.clear();
    this.#waitStoreItems.clear();
    super.reset();
  }
}
export const stageMgr = new UIStage();
onForget(() => stageMgr.reset());
