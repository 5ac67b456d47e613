// A lost fight against Chiyou, which brings something all the same.
import { boss3UI } from '#gen/ui';
import { FightEnding, fitSnugly, type IdCount, InsMapType, LOST, once, showSpoils } from '#kit';

const PER_ROW = 5;

export class LayCYFail extends FightEnding<boss3UI> {
  static getMe = once(() => new LayCYFail(boss3UI));
  protected override readonly how = LOST;
  #rewards: readonly IdCount[] = [];
  override tap = this.taps({ btnReturn: () => this.leave('mode'), btnSure: () => this.TurnOff() });

  Open(rewards: readonly IdCount[], ins: number) {
    // The prizes are handed over in a callback, so show decides when they replace those of an
    // earlier fight; DrawUI reads them from the field.
    this.show(InsMapType.IMT_ChiYou, ins, () => {
      this.#rewards = rewards;
    });
  }
  override DrawUI() {
    const { ui } = this;
    ui.boxRwd.visible = this.#rewards.length > 0;
    showSpoils(ui.listRwd, this.#rewards, PER_ROW);
    // Comes last, when the prize box and its list are already set.
    fitSnugly(this);
  }
}
