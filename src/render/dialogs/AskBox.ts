// The base of boxes that ask the player something.
import { layers } from '../windows/MgrStage.ts';
import { Shield } from '../windows/Shield.ts';
import { TipsCmn } from './TipsCmn.ts';

/** Outside the float layer, the box brings a shield of its own. */
export abstract class AskBox<U extends object, D> extends TipsCmn<U, D> {
  override endsWithDay = true;

  protected override cameOnStage() {
    super.cameOnStage();
    const { view, cfg } = this;
    if (!view?.parent || view.parent === layers.float) return;
    const shield = view.parent.add(new Shield(), view.parent.children.indexOf(view));
    if (cfg.strict4Close) shield.hint.visible = false;
    else shield.tap = () => this.click2Close();
    this.ending(() => shield.destroy());
  }
}
