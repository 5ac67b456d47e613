// The base of boxes that ask the player something.
import { layers } from './MgrStage.ts';
import { Shield } from './Shield.ts';
import { catchSecondTap } from './secondTap.ts';
import { TipsCmn } from './TipsCmn.ts';

/** Each question is answered once. Outside the float layer, the box brings a shield of its own. */
export abstract class AskBox<U extends object, D> extends TipsCmn<U, D> {
  override single = false;

  /** A tap handler that runs the answer and then closes the box, unless the answer has put the next question into it. */
  protected answer(run: (asked: D) => unknown) {
    return () => {
      const asked = this.m_Data;
      if (!this.isOpen || asked === undefined) return;
      try {
        run(asked);
      } finally {
        if (this.m_Data === asked) {
          this.TurnOff();
          catchSecondTap();
        }
      }
    };
  }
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
