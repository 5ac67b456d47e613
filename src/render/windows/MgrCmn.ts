// The base of every feature's manager.
import { clock } from '../../engine/clock.ts';
import { type Button, type Control, type Html, type Label, type Node, RadioGroup } from '../../engine/controls.ts';
import type { Scene, View } from '../../engine/scene.ts';
import type { Touch } from '../../engine/touch.ts';
import { GlobalRef, type Slots } from '../../frame/GlobalRef.ts';
import { listen, listenAll, type Msgs } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { CRedDot, type RedType } from '../../logic/RedDot.ts';
import { mayEnter } from '../../logic/unlocked.ts';
import { askAgain, sentBy } from '../../net/net.ts';
import { Countdown, type LeftRule } from './Countdown.ts';
import { clickAreaOf, surround, tapsBeside } from './clickArea.ts';
import { ImgApe } from './ImgApe.ts';
import { settingsOf } from './kept.ts';
import type { Commander, LayCfg } from './StageMgr.ts';
import { stageMgr } from './UIStage.ts';
import { UntilClosed } from './UntilClosed.ts';

/** Controls of a view by kind. */
export type Named<U, K> = { [N in keyof U]: U[N] extends K ? N : never }[keyof U];
export type Taps<U> = { [N in Named<U, Node>]?: () => void };
/** Where a child panel stands: in a box of its father's view. */
export interface Place {
  father: keyof Slots;
  box: string;
}

/** The player has come into the game, or back into it. */
const BACK = '2.47';
/** The server has begun another day. */
const NEW_DAY = '28.29';
/** So often a panel that waits looks whether the player is free. */
const BUSY = 1000;
/** By scene, the proxy of the view that its single managers share. */
const s_ProxyCreatedDic = once(() => new Map<string, unknown>());
/** By scene, those managers. */
const s_ViewLoadedH = once(() => new Map<string, { OnLayLoaded(view: View): void }[]>());

/** Base of every feature's manager: what it hears, its view, how that opens and closes. */
export abstract class MgrCmn<U extends object = object> implements Commander {
  on: Msgs = {};
  /** Heard only while the panel is open. */
  onOpen: Msgs = {};
  tap: Taps<U> = {};
  /** How its view stands on the stage. */
  cfg: LayCfg = {};
  /** Whether it shares its view with the other single managers of the scene; each has to set every control anew as it opens. */
  single = false;
  /** An atlas that must be in before the view is shown. Without one, the view is there as soon as it is asked for. */
  atlas = '';
  /** The function that has to be open to the player first. */
  fun: number = 0;
  /** It tells of its day alone: at midnight it closes, with the window that it stands in and all that has opened over that. */
  endsWithDay = false;
  view: View<U> | undefined;
  readonly untilClosed = new UntilClosed();
  #proxy: ImgApe<U> | undefined;
  #father: MgrCmn | undefined;
  #timers: Countdown[] = [];
  #hiders = new Set<object>();
  /** It is to open as soon as its view has loaded. */
  #pending = false;
  /** What it asked the server as it opened, and since then of each kind last: for a tab, by a search, by an arrow. */
  #asked: ReturnType<typeof sentBy> = [];
  #askedSince = new Map<object | string, ReturnType<typeof sentBy>>();
  /** A child panel that opens when this one has. */
  #waitingChild: Pick<MgrCmn, 'TurnOn'> | undefined;

  constructor(
    readonly scene?: Scene<U>,
    readonly place?: Place,
  ) {}
  boot() {
    const { scene } = this;
    listenAll(this.on);
    this.MgrInit();
    if (scene && this.single) s_ViewLoadedH().set(scene.name, [...(s_ViewLoadedH().get(scene.name) ?? []), this]);
  }
  MgrInit() {}
  /** Turns to what comes before this panel, and says so: a fight of its mode that is still on, an offer that waits. */
  detour: () => boolean | undefined = () => false;
  /** A question, without any effect but the words that tell why not. */
  CanOpen() {
    return mayEnter(this.fun);
  }
  /** The shared view of its scene was built, for whichever manager. */
  OnLayLoaded(_view: View<U>) {}
  /** Once, when the view is there. */
  InitLay() {}
  /** Before a closed panel comes to sight. */
  BeforeTurnOn() {}
  /** After each opening, also of a panel that is open already. */
  Opened() {}
  /** The panel has come to rest. */
  TweenOverOp() {}
  /** The player is back from what lay over the panel, or over its window. */
  uncovered() {}
  /** The player tapped beside the panel. */
  click2Close() {
    this.TurnOff();
  }
  Closed() {}
  DrawUI() {}
  ChkRD() {}

  get ui(): U {
    if (!this.view) throw new Error(`${this.constructor.name} has no view before it is first opened`);
    return this.view.ui;
  }
  get isOpen() {
    return stageMgr.isOpen(this.view, this);
  }
  /** The manager whose window this panel belongs to. */
  get master(): MgrCmn | undefined {
    const father = this.#father ?? (this.place && GlobalRef[this.place.father]);
    return father instanceof MgrCmn ? father : undefined;
  }

  /**
   * False when it refuses, or something else comes first; true also when it has to wait for its father or its atlas. Its window comes to the front
   * with it, but not where the window itself turns to it, `asTab`.
   */
  TurnOn(asTab = false): boolean {
    const { scene, master } = this;
    if (!scene || this.detour() || !this.CanOpen()) return false;
    if (!asTab) stageMgr.clearWayTo(windowOf(this));
    if (!this.isOpen && master && !master.isOpen) {
      master.#waitingChild = this;
      if (master.TurnOn()) return true;
      master.#waitingChild = undefined;
      return false;
    }
    const view = (this.#proxy ??= this.#proxyOf(scene)).checkLoadRes(() => this.#pending && this.TurnOn(asTab));
    this.#pending = !view;
    if (view && !this.view) this.#prepare(view);
    if (view) this.#show(view, asTab);
    return true;
  }
  /** Opens as a part of another window, which may be a different one each time. */
  openIn(father: MgrCmn, box: Node) {
    if (this.cfg.uiStage !== box) this.TurnOff();
    this.#father = father;
    this.cfg = { ...this.cfg, uiStage: box };
    return this.TurnOn(true);
  }
  TurnOff() {
    const { master } = this;
    this.#pending = false;
    this.#waitingChild = undefined;
    if (master && master.#waitingChild === this) master.#waitingChild = undefined;
    if (!this.view || !this.isOpen) return;
    stageMgr.CloseByMe(this.view);
    this.replaced();
  }
  SwitchOnOff() {
    if (this.isOpen) this.TurnOff();
    else this.TurnOn();
  }
  /** Hidden while any caller wants it; the last one that lets go has it open again. */
  HideByOrder(caller: object, hide: boolean, updateState = true) {
    if (hide) {
      this.#hiders.add(caller);
      return this.TurnOff();
    }
    this.#hiders.delete(caller);
    if (updateState && !this.#hiders.size) this.TurnOn();
  }
  /** Its view is gone, or shows what another manager wants: all that the panel ran ends. */
  replaced() {
    this.untilClosed.end();
    for (const t of this.#timers) t.stop();
    this.#proxy?.delRef();
    this.Closed();
  }
  /** Draws when there is something to draw on. */
  Redraw() {
    if (this.isOpen) this.DrawUI();
  }
  /** Puts its open view somewhere, to stay there also when the stage changes its size. */
  standAt(x: number, y: number) {
    this.cfg = { ...this.cfg, inPos: { x, y } };
    if (this.view) this.view.rest = { x, y };
  }
  /** Once, at the end of this frame. */
  later(run: () => void) {
    clock.later(this, run);
  }
  /** What nobody has asked for waits until no window lies over the screen, and no fight is on; a later call takes its place. */
  whenFree(run: () => void) {
    if (!stageMgr.isCovered && !GlobalRef.s_HandleFight?.CurFightLay) run();
    else clock.once(BUSY, this, () => this.whenFree(run), { key: 'free' });
  }
  /** Runs when the panel closes. */
  ending(end: () => void) {
    this.untilClosed.add(end);
  }
  dot(on: boolean, ...types: RedType[]) {
    for (const t of types) CRedDot.STip(this, t, on);
  }
  /** Shows or hides an entry of the home screen. */
  homeBtn(id: number, on: boolean) {
    GlobalRef.s_HDEntry?.SetButtonStateMainLay(id, on, this);
  }
  /** Adds to what the base class hears. */
  protected msgs(more: Msgs): Msgs {
    return { ...this.on, ...more };
  }
  protected whileOpen(more: Msgs): Msgs {
    return { ...this.onOpen, ...more };
  }
  protected taps(more: Taps<U>): Taps<U> {
    return { ...this.tap, ...more };
  }
  /** A countdown on texts or buttons; it ends when the panel closes. A base class tells how to find those that its scenes may have. */
  protected clock<K extends Named<U, Label | Html | Button>>(
    on: K | readonly K[] | ((ui: Partial<U>) => readonly (Control | undefined)[]),
    rule: LeftRule,
    tick?: (left: number) => void,
  ) {
    const names = typeof on === 'function' ? [] : ([on].flat() as K[]);
    const find = typeof on === 'function' ? on : (ui: Partial<U>) => names.map((name) => ui[name] as Control | undefined);
    const t = new Countdown(() => find(this.view?.ui ?? {}), rule, tick);
    if (rule.rests) t.rests = () => !stageMgr.isTop(this);
    this.#timers.push(t);
    return t;
  }
  /** Asks for what is shown from now on. Drawn anew, the panel asks that again, in place of what it has asked before of this kind. */
  asks(kind: object | string, ask: () => void) {
    this.#askedSince.delete(kind); // the latest answer comes last
    this.#askedSince.set(kind, sentBy(ask));
  }
  /** Builds the view without showing it, for what runs on it unseen. */
  protected loadView() {
    const view = this.scene && (this.#proxy ??= this.#proxyOf(this.scene)).checkLoadRes(() => {});
    if (view && !this.view) this.#prepare(view);
  }
  /** For base classes: a panel that was closed is on the stage now, and about to draw. */
  protected cameOnStage() {}
  /** For base classes: it has drawn, and the child that waited for it has opened. */
  protected cameToSight() {}

  #proxyOf(scene: Scene<U>) {
    if (!this.single) return new ImgApe(scene, this.atlas);
    const { name } = scene;
    const built = (view: View) => {
      for (const mgr of s_ViewLoadedH().get(name) ?? []) mgr.OnLayLoaded(view);
      s_ViewLoadedH().delete(name);
    };
    const proxy = (s_ProxyCreatedDic().get(name) as ImgApe<U> | undefined) ?? new ImgApe(scene, this.atlas, built);
    s_ProxyCreatedDic().set(name, proxy);
    return proxy;
  }
  #prepare(view: View<U>) {
    const { flags = [] } = view.layout;
    const { master, place } = this;
    this.view = view;
    this.cfg = {
      ...(flags.includes('free') && { free: true }),
      ...(flags.includes('nohint') && { hideSheildTip: true }),
      ...(master && place && { uiStage: (master.ui as Record<string, Node>)[place.box] }),
      ...this.cfg,
    };
    this.InitLay();
    for (const tabs of Object.values(view.ui)) {
      const choose = tabs instanceof RadioGroup && tabs.selectHandler;
      if (choose) tabs.selectHandler = (index) => this.asks(tabs, () => choose(index));
    }
  }
  #show(view: View<U>, asTab: boolean) {
    const { isOpen } = this;
    const window = windowOf(this);
    if (!isOpen) {
      stageMgr.vacate(view, this);
      if (this.cfg.free) view.rewind(); // a dialog begins at its top
      this.#proxy?.addRef();
      this.#obey(view);
      this.BeforeTurnOn();
      this.ending(listenAll(this.onOpen));
      this.ending(listen(BACK, () => this.#refresh()));
      this.ending(listen(NEW_DAY, () => this.#newDay()));
    }
    stageMgr.OpenByMe(view, this);
    if (!asTab && window !== this && window.view) stageMgr.OpenByMe(window.view, window);
    if (!isOpen) this.cameOnStage();
    this.#asked = sentBy(() => this.Opened());
    this.Redraw();
    const child = this.#waitingChild;
    this.#waitingChild = undefined;
    child?.TurnOn();
    if (!isOpen && this.isOpen) this.cameToSight();
  }
  /** Asks once more what it shows, once a frame: a link that was lost may have taken the answers along, and what they said may no longer hold. */
  protected askAgain() {
    askAgain([...this.#asked, ...[...this.#askedSince.values()].flat()]);
  }
  /** Drawing may begin with first values: what the player has set stays. */
  protected drawAnew() {
    const setAgain = settingsOf(this.view?.ui ?? {});
    this.Redraw();
    if (this.isOpen) setAgain();
  }
  /** What answers would have drawn may be known by now. */
  #refresh() {
    this.askAgain();
    this.drawAnew();
  }
  #newDay() {
    if (!this.endsWithDay) return this.#refresh();
    const window = windowOf(this);
    stageMgr.closeAbove(window);
    window.TurnOff();
  }
  /** Until it closes, the view's buttons do what this manager says. */
  #obey(view: View<U>) {
    const close = () => this.TurnOff();
    const controls = view.ui as Record<string, Node | undefined>;
    for (const [name, run] of Object.entries<() => void>({ btnClose: close, djgb: close, ...this.tap })) {
      const control = controls[name];
      if (!control) continue;
      const before = control.tap;
      control.tap = run;
      this.ending(() => {
        if (control.tap === run) control.tap = before;
      });
    }
    if (!clickAreaOf(view)) return;
    this.ending(view.on('tap', (touch: Touch) => this.isOpen && tapsBeside(view, touch) && this.click2Close()));
    if (!this.cfg.noShield || this.cfg.uiStage) return;
    const around = surround(view);
    this.ending(() => around.destroy());
  }
}
/** The window that a page stands in, or the panel itself. */
export const windowOf = (mgr: MgrCmn): MgrCmn => (mgr.master ? windowOf(mgr.master) : mgr);
