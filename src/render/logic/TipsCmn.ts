// The base of tips.
import { snug } from '../../engine/snug.ts';
import { MgrCmn } from './MgrCmn.ts';
import { layers } from './MgrStage.ts';
import type { LayCfg } from './StageMgr.ts';

/** Room that a tall tip leaves above and below. */
const EDGE = 30;

/** Tells of one thing, above whatever is open, and is as high as what there is to tell. */
export abstract class TipsCmn<U extends object, D> extends MgrCmn<U> {
  override cfg: LayCfg = { free: true };
  m_Data: D | undefined;
  /** Whether it offers what can be done with the thing. */
  m_CanOp = true;

  open(data: D, canOp = true) {
    this.m_Data = data;
    this.m_CanOp = canOp;
    return this.TurnOn();
  }
  abstract Draw(data: D): void;
  override DrawUI() {
    if (!this.m_Data) return;
    this.Draw(this.m_Data);
    this.Resize();
  }
  /** For those who show or hide something later. */
  Resize() {
    const { view } = this;
    if (!view?.parent) return;
    snug(view, layers.float.height - 2 * EDGE);
    view.fit(view.parent);
  }
}
