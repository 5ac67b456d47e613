/*
 * Opens a window for the next stage in s_FightBook: open() stores the rewards first, because
 * Opened() draws them from that field.
 */
import { hdggzjUI } from '#gen/ui';
import { appear, GlobalRef, type IdCount, MgrCmn, once } from '#kit';

/** Shows the stage that is due, and what it gives. */
export class GgzjNotice extends MgrCmn<hdggzjUI> {
  static getMe = once(() => new GgzjNotice(hdggzjUI));
  override cfg = { free: true };
  #rewards: readonly IdCount[] = [];
  override tap = this.taps({
    btnCharge: () => {
      this.TurnOff();
      GlobalRef.s_FightBook.TurnOn();
    },
  });
  open(rewards: readonly IdCount[]) {
    this.#rewards = rewards;
    this.TurnOn();
  }
  override Opened() {
    const { ui } = this;
    ui.Showimg.skin = GlobalRef.s_HDEntry.getimg();
    // Without a next stage the name stays empty.
    ui.labBoss.text = GlobalRef.s_FightBook.next?.nameBoss ?? '';
    ui.rwds.array = this.#rewards;
    ui.rwds.refresh();
    appear(ui.rwds);
  }
}
