// The victory on a stage of the campaign.
import { TblAutoHunting } from '#gen/tables';
import { jiesuan2UI } from '#gen/ui';
import { FightEnding, GlobalRef, type IdCount, InsMapType, once, row, WON } from '#kit';
import { Hunt } from './Hunt.ts';

/** A stage of the campaign is won: the next one waits. */
export class LayFZZOverride extends FightEnding<jiesuan2UI> {
  static getMe = once(() => new LayFZZOverride(jiesuan2UI));
  protected override readonly how = WON;
  #items: readonly IdCount[] = [];
  #next = false;
  #hunt = Hunt.getMe();
  /**
   * The callback also tests isOpen, so a countdown that reaches zero after the window has gone
   * does not call TurnOff a second time.
   */
  #left = this.clock('labCloseCD', { steps: [[0, 101289]] }, (left) => this.isOpen && !left && this.TurnOff());
  override tap = this.taps({
    btnBack: () => this.TurnOff(),
    btnConfirm: () => {
      // Set ahead of TurnOff because Closed reads it to tell "on to the next fight" from "back to
      // the idle battle".
      this.#next = true;
      GlobalRef.s_Combat?.ReqZhengZhan();
      this.TurnOff();
    },
  });

  showInfo(items: readonly IdCount[], ins = -1) {
    this.#items = items;
    this.show(InsMapType.IMT_ZhengZhan, ins);
  }
  override Opened() {
    super.Opened();
    this.#next = false;
    this.ui.labCloseCD.text = '';
    // Row stage - 1 decides: while Hunt stands at stage 12, the jump flag of row 11 makes the
    // window close by itself after ten seconds. Without the flag it waits for a tap.
    if (row(TblAutoHunting, { id: this.#hunt.stage - 1 })?.jump) this.#left.run(10_000);
  }
  override DrawUI() {
    const { ui, ins } = this,
      { finished } = this.#hunt;
    ui.labMapType.text = ins?.typeName ?? '';
    ui.listItems.array = [...this.#items];
    ui.boxHuntInfo.visible = !finished;
    ui.btnBack.visible = finished;
  }
  override Closed() {
    // Read before super.Closed(), so both branches below judge the field as it was on entry.
    const { field } = this,
      open = field?.isOpen === true;
    if (field && this.#next) field.OpenWhenGetMsg = open;
    if (this.#next) this.type = 0; // the next fight plays on the same field
    super.Closed();
    if (!this.#next && open) GlobalRef.s_FunEntry?.Turn2Combat();
  }
}
