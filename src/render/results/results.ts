// How a battle ended: what was won, or how to grow stronger; then back to where the player came from.
import { TplStronger } from '#gen/tables';
import { jiesuan1UI, jiesuan3UI } from '#gen/ui';
import { cell, FightEnding, GameAction, GlobalData, GlobalRef, type IdCount, InsMapType, LOST, LT, once, rows, WON } from '#kit';
import { CalTotDmg } from './damage.ts';

/** Where the damage done to a boss is told. */
const SHOWS_DAMAGE: readonly number[] = [26, 46, 48, 49, 51];

export class LayJieSuan2 extends FightEnding<jiesuan3UI> {
  static getMe = once(() => new LayJieSuan2(jiesuan3UI));
  protected override readonly how = WON;
  #rwds: readonly IdCount[] = [];
  /**
   * Whether the window is closing in order to go on to the next fight; Closed reads it.
   */
  #next = false;
  /**
   * The clock may run out after a button has closed the window; isOpen keeps it from acting then.
   */
  #left = this.clock('labTime', { steps: [[0, 101287]] }, (left) => this.isOpen && !left && this.RunForClose());
  override tap = this.taps({
    btnDone: () => this.TurnOff(),
    btnNext: () => this.#goOn(),
  });

  OpenLay({ rwds }: { rwds: readonly IdCount[] }, type: number, ins = -1) {
    // A result that is still open is closed before its rewards are replaced.
    this.TurnOff();
    this.#rwds = rwds;
    this.show(type, ins);
  }
  override Opened() {
    super.Opened();
    // The same instance serves each victory, so a true left from the last one would make Done
    // count as going on.
    this.#next = false;
    this.#left.run(5000);
  }
  override DrawUI() {
    // The record is looked up only for the kinds of map in SHOWS_DAMAGE; otherwise the damage line
    // stays hidden and nothing is summed.
    const { ui, ins } = this,
      record = ins && SHOWS_DAMAGE.includes(ins.mapActType) ? this.field?.m_LastFight : undefined;
    ui.listRwd.array = [...this.#rwds];
    ui.htmlInsName.html = ins ? LT(100545) + ins.typeName : '';
    for (const banner of [ui.ResultLeft, ui.ResultMid, ui.ResultRight]) banner.visible = this.#rwds.length > 0;
    ui.btnNext.visible = this.field?.nextFight() !== undefined;
    // Reads the visibility set just above, so the two lines must keep this order.
    ui.btnDone.label = LT(ui.btnNext.visible ? 100546 : 100366);
    ui.labRelic.visible = false;
    ui.imgTotalDmg.visible = ui.labTotalDmg.visible = record !== undefined;
    if (record) ui.labTotalDmg.text = LT(100547) + CalTotDmg(record);
  }
  RunForClose() {
    // When time runs out, only a next fight marked auto is started; any other waits for the
    // player's tap, and the window just closes.
    if (this.field?.nextFight()?.auto) this.#goOn();
    else this.TurnOff();
  }
  #goOn() {
    // Must come before TurnOff, since Closed decides by it what happens to the field.
    this.#next = true;
    this.field?.nextFight()?.go();
    this.TurnOff();
  }
  override Closed() {
    const { field } = this,
      open = field?.isOpen === true;
    if (field && this.#next) field.OpenWhenGetMsg = open;
    // The player goes back only from a field that is still open, and not when the next fight
    // follows. This is settled before super.Closed() runs, and AfterVictory comes last on either
    // way out.
    this.back = open && !this.#next;
    super.Closed();
    field?.AfterVictory();
  }
}

export class LayFightFail extends FightEnding<jiesuan1UI> {
  static getMe = once(() => new LayFightFail(jiesuan1UI));
  protected override readonly how = LOST;
  #left = this.clock('labRestT4Close', { steps: [[0, 101287]] }, (left) => this.isOpen && !left && this.TurnOff());
  override tap = this.taps({
    btnConfirm: () => this.close(false),
    btnBack2Sys: () => this.close(true),
  });

  OpenLay(type: number, ins = -1) {
    this.show(type, ins);
  }
  /** The day ended while the player was in the endless trial. */
  WujingCrossDay() {
    this.show(InsMapType.IMT_WuJing);
  }
  override Opened() {
    super.Opened();
    this.#left.run(10_000);
  }
  override DrawUI() {
    const { ui, ins } = this;
    ui.labMapType.text = ins ? LT(100545) + ins.typeName : '';
    // Filtering comes before the cut to four, so entries not yet open take no place. An entry with
    // a funID depends on that function being open, one without on the player's level.
    ui.listStronger.array = rows(TplStronger)
      .sort((a, b) => a.order - b.order)
      .filter(({ funID, lev }) => (funID ? GlobalRef.s_FOpen?.FunOK(funID) : GlobalData.CoinRes.Lev >= lev))
      .slice(0, 4);
  }
  override Closed() {
    // Taken before super.Closed() runs, while the turn to combat waits until after it.
    const { type, field, back } = this,
      idle = type === InsMapType.IMT_ZhengZhan && (back || field?.isOpen);
    super.Closed();
    if (idle) GlobalRef.s_FunEntry?.Turn2Combat();
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTBianQiangBox: TplStronger;
  }
}
export const RTBianQiangBox = cell('RTBianQiangBox', (k, { res, funName, gameActionID }, self) => {
  k.btnAction.skin = res;
  k.labName.text = funName;
  self.tap = () => GameAction.doAction(gameActionID);
});
