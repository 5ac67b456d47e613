// How a battle ended: what was won, or how to grow stronger; then back to where the player came from.
import { TblAutoHunting, TblIns, TplStronger } from '#gen/tables';
import { jiesuan1UI, jiesuan2UI, jiesuan3UI } from '#gen/ui';
import {
  type Button,
  cell,
  GameAction,
  GlobalData,
  GlobalRef,
  type IdCount,
  type Image,
  InsMapType,
  LT,
  MgrCmn,
  once,
  ResUtils,
  row,
  rows,
  stageMgr,
} from '#kit';
import { CalTotDmg } from './damage.ts';
import { Hunt } from './Hunt.ts';
import { MgrFightRec } from './MgrFightRec.ts';
import { MgrFightStatic } from './MgrFightStatic.ts';

/**
 * The controls that the shared Opened works on, so the layout of an ending must have both.
 */
type Ending = { imgEff: Image; btnStatistics: Button };
const WON = { effect: '11009', sound: 'vqty_shengli.mp3' },
  LOST = { effect: '11010', sound: 'vqty_shibai.mp3' };
/** Where the damage done to a boss is told. */
const SHOWS_DAMAGE: readonly number[] = [26, 46, 48, 49, 51];
const NO_STATISTICS = 16;

/** What all endings have in common: one of them is open at a time, and it closes by itself. */
abstract class FightEnding<U extends Ending> extends MgrCmn<U> {
  override cfg = { free: true, noShield: true };
  protected abstract readonly how: typeof WON;
  /** The battlefield that is left when it closes; 0 while it is closed. */
  type = 0;
  /**
   * Row of the stage that was fought; undefined when show got no positive id, and the labels for
   * its name are then left empty.
   */
  protected ins: TblIns | undefined;
  /** The player wants to go back to the mode's own screen. */
  protected back = false;

  override MgrInit() {
    stageMgr.RegFRLay(this);
  }
  /**
   * Stores type and row before TurnOn, because opening and drawing read them. An ins of -1 or 0
   * gives no row.
   */
  protected show(type: number, ins = -1) {
    [this.type, this.ins] = [type, ins > 0 ? row(TblIns, ins) : undefined];
    this.TurnOn();
  }
  /**
   * Looked up from type at each read, so it follows type when that is reset. Code that needs the
   * field while closing must take it before type becomes 0.
   */
  protected get field() {
    return MgrFightRec.getMe().getFieldByType(this.type);
  }
  override Opened() {
    const { imgEff, btnStatistics } = this.ui,
      { effect, sound } = this.how;
    stageMgr.OffOtherFLay(this);
    GlobalRef.s_Sound?.PlayEffVoice(sound);
    // Without a stage row the comparison is undefined against 16, so the button is shown.
    btnStatistics.visible = this.ins?.mapActType !== NO_STATISTICS;
    btnStatistics.tap = () => {
      const record = this.field?.m_LastFight;
      if (record) MgrFightStatic.getMe().OpenStatic(record);
    };
    // Walks over a copy, so that destroying a child cannot disturb the loop. Without this step the
    // effect of an earlier opening would lie under the new one.
    for (const old of [...imgEff.children]) old.destroy();
    const opening = ResUtils.playSkEffect(imgEff, effect, 'tanchu');
    // The second animation waits until the first reports MComp; if the first gave no effect
    // object, it is not started.
    opening?.on('MComp', () => ResUtils.playSkEffect(imgEff, effect, 'xunhuan', true));
  }
  /**
   * The flag has to be set before TurnOff, since Closed hands it to the field.
   */
  protected close(back: boolean) {
    this.back = back;
    this.TurnOff();
  }
  /**
   * Takes the field while type still names it, then resets type, and only after that tells the
   * field to close its screens. A subclass that needs type or field must read them before it calls
   * this.
   */
  override Closed() {
    const { field } = this;
    this.type = 0;
    field?.CloseRelativeLay(this.back);
  }
}

/**
 * A victory with a list of rewards. It leads on to the next fight if the field has one, and #next
 * remembers which way the player or the countdown chose until Closed acts on it.
 */
export class LayJieSuan2 extends FightEnding<jiesuan3UI> {
  static getMe = once(() => new LayJieSuan2(jiesuan3UI));
  protected override readonly how = WON;
  #rwds: readonly IdCount[] = [];
  #next = false;
  /**
   * The countdown ends in RunForClose, so it may start the next fight and not just close. The
   * isOpen test ignores a count that runs out after the window has gone.
   */
  #left = this.clock('labTime', { steps: [[0, 101287]] }, (left) => this.isOpen && !left && this.RunForClose());
  override tap = this.taps({
    btnDone: () => this.TurnOff(),
    btnNext: () => this.#goOn(),
  });

  /**
   * Turns off first, while type and rewards are still those of the previous result, so that
   * closing it does not act on the new ones.
   */
  OpenLay({ rwds }: { rwds: readonly IdCount[] }, type: number, ins = -1) {
    this.TurnOff();
    this.#rwds = rwds;
    this.show(type, ins);
  }
  override Opened() {
    super.Opened();
    this.#next = false;
    this.#left.run(5000);
  }
  override DrawUI() {
    // The damage record is looked up just for the listed stage kinds: 46 shows the total if there
    // is a last fight, 47 hides it, and so does a missing stage row.
    const { ui, ins } = this,
      record = ins && SHOWS_DAMAGE.includes(ins.mapActType) ? this.field?.m_LastFight : undefined;
    ui.listRwd.array = [...this.#rwds];
    ui.htmlInsName.html = ins ? LT(100545) + ins.typeName : '';
    for (const banner of [ui.ResultLeft, ui.ResultMid, ui.ResultRight]) banner.visible = this.#rwds.length > 0;
    ui.btnNext.visible = this.field?.nextFight() !== undefined;
    // Reads the visibility set just above: the label is text 100546 beside a next button and
    // 100366 when this button stands alone.
    ui.btnDone.label = LT(ui.btnNext.visible ? 100546 : 100366);
    ui.labRelic.visible = false;
    ui.imgTotalDmg.visible = ui.labTotalDmg.visible = record !== undefined;
    if (record) ui.labTotalDmg.text = LT(100547) + CalTotDmg(record);
  }
  /**
   * What happens when time runs out: a next fight marked auto is started, anything else just
   * closes.
   */
  RunForClose() {
    if (this.field?.nextFight()?.auto) this.#goOn();
    else this.TurnOff();
  }
  /**
   * Sets #next before TurnOff because Closed decides by it, and starts the fight while type still
   * leads to the field.
   */
  #goOn() {
    this.#next = true;
    this.field?.nextFight()?.go();
    this.TurnOff();
  }
  /**
   * Field and its open state are read first, since the base class resets type and closes the
   * field's screens. AfterVictory then runs last, through the field kept here.
   */
  override Closed() {
    const { field } = this,
      open = field?.isOpen === true;
    if (field && this.#next) field.OpenWhenGetMsg = open;
    // With an open field, done gives back = true, while next gives back = false and leaves
    // OpenWhenGetMsg true instead. With a closed field both end up false.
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
    // Passes no stage, so the row is undefined and the label for its name stays empty.
    this.show(InsMapType.IMT_WuJing);
  }
  override Opened() {
    super.Opened();
    this.#left.run(10_000);
  }
  override DrawUI() {
    const { ui, ins } = this;
    ui.labMapType.text = ins ? LT(100545) + ins.typeName : '';
    // Sorts before cutting, so the four lowest orders that pass are kept. A row with a funID
    // depends on that function being open; one without it depends on level, so lev 30 appears from
    // level 30 on.
    ui.listStronger.array = rows(TplStronger)
      .sort((a, b) => a.order - b.order)
      .filter(({ funID, lev }) => (funID ? GlobalRef.s_FOpen?.FunOK(funID) : GlobalData.CoinRes.Lev >= lev))
      .slice(0, 4);
  }
  /**
   * Whether to return to the campaign is settled before the base class resets type and closes the
   * field's screens; the turn itself comes after that. It needs a campaign fight, and either the
   * wish to go back or a field that is still open.
   */
  override Closed() {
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

/** A stage of the campaign is won: the next one waits. */
export class LayFZZOverride extends FightEnding<jiesuan2UI> {
  static getMe = once(() => new LayFZZOverride(jiesuan2UI));
  protected override readonly how = WON;
  #items: readonly IdCount[] = [];
  #next = false;
  #hunt = Hunt.getMe();
  #left = this.clock('labCloseCD', { steps: [[0, 101289]] }, (left) => this.isOpen && !left && this.TurnOff());
  override tap = this.taps({
    btnBack: () => this.TurnOff(),
    btnConfirm: () => {
      // Must be set before TurnOff, or Closed would take this for a plain return and turn to the
      // campaign screen.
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
    // Emptied by hand because the countdown below does not run for every stage, and a text from an
    // earlier opening would otherwise remain.
    this.ui.labCloseCD.text = '';
    // Looks at the row one below the hunt's current stage: at stage 12 it is row 11. Without that
    // row, or without its jump, the window waits for the player.
    if (row(TblAutoHunting, { id: this.#hunt.stage - 1 })?.jump) this.#left.run(10_000);
  }
  override DrawUI() {
    const { ui, ins } = this,
      { finished } = this.#hunt;
    ui.labMapType.text = ins?.typeName ?? '';
    ui.listItems.array = [...this.#items];
    // Exactly one of the two shows: the hunt box while the hunt goes on, the back button once it
    // is finished.
    ui.boxHuntInfo.visible = !finished;
    ui.btnBack.visible = finished;
  }
  /**
   * Going on and going back part here. With #next, the field's open state is kept in
   * OpenWhenGetMsg and type is cleared early, so the base class no longer looks up this field.
   * Otherwise the base class closes as usual, and the campaign screen follows if the field was
   * open beforehand.
   */
  override Closed() {
    const { field } = this,
      open = field?.isOpen === true;
    if (field && this.#next) field.OpenWhenGetMsg = open;
    if (this.#next) this.type = 0; // the next fight plays on the same field
    super.Closed();
    if (!this.#next && open) GlobalRef.s_FunEntry?.Turn2Combat();
  }
}
