// The base of tips.
import { snug } from '../../engine/snug.ts';
import { raise } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { agreed, type Doubt, unknownYet } from '../deals/questions.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';
import type { LayCfg } from '../windows/StageMgr.ts';

/** Room that a tall tip leaves above and below. */
const EDGE = 30;
const openTips = once(() => new Set<object>());

/** Makes an open panel as high as what there is to tell. */
export function fitSnugly({ view }: Pick<MgrCmn, 'view'>) {
  if (view && !view.stretches) snug(view, EDGE);
}

/** Tells of one thing, above whatever is open, and is as high as what there is to tell. */
export abstract class TipsCmn<U extends object, D> extends MgrCmn<U> {
  override cfg: LayCfg = { free: true };
  m_Data: D | undefined;
  /** Whether it offers what can be done with the thing. */
  m_CanOp = true;
  /** Whether it leaves out the part with its buttons. */
  m_Hide = false;
  #unknown: readonly Doubt[] = [];

  open(data: D, canOp = true, hide = false) {
    this.beginAnew();
    this.m_Data = data;
    this.m_CanOp = canOp;
    this.m_Hide = hide;
    this.#unknown = unknownYet();
    return this.TurnOn();
  }
  /** Where it waits behind what it has led to, that visit is over. */
  protected beginAnew() {
    if (this.isOpen && !this.view?.parent) this.TurnOff();
  }
  /** What it tells of, as that is by now: a subclass looks for it. Once there is none, the tip closes. */
  protected now(data: D): D | undefined {
    return data;
  }
  #renew() {
    if (this.m_Data === undefined) return undefined;
    this.m_Data = this.now(this.m_Data);
    if (this.m_Data === undefined) this.TurnOff();
    return this.m_Data;
  }
  /** A tap handler that gets what the tip shows. */
  protected action(run: (data: D) => unknown) {
    return () => {
      const data = this.isOpen ? this.#renew() : undefined;
      if (data !== undefined) run(data);
    };
  }
  /** The same for a button that closes the tip first. */
  protected lastAction(run: (data: D) => unknown) {
    return this.action((data) => {
      this.TurnOff();
      this.agreed(() => run(data));
    });
  }
  /** Does what the player has said yes to, unless that was under way already when he was asked. */
  protected agreed(run: () => unknown) {
    agreed(this.#unknown, Object.values(this.ui), run);
  }
  abstract Draw(data: D): void;
  override DrawUI() {
    const data = this.#renew();
    if (data === undefined) return;
    this.Draw(data);
    this.Resize();
  }
  /** For those who show or hide something later. */
  Resize() {
    fitSnugly(this);
  }
  protected override cameOnStage() {
    openTips().add(this);
    raise('TipsShown', true);
    this.ending(() => {
      openTips().delete(this);
      raise('TipsShown', openTips().size > 0);
    });
  }
}
