/*
 * Invites the player to try a hero. A 3.194 message that names an event makes #tell keep it and
 * wait a moment before opening, and CanOpen holds the conditions for that. While the popup is open
 * the same message serves as news of the hero's arrival instead.
 */
import { TblJewel, TplActivityMain } from '#gen/tables';
import { wujiangshiyongUI } from '#gen/ui';
import {
  ActEntry,
  clock,
  DAY_MS,
  EntityItem,
  FeatureUtils,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  LT,
  ManagerActivity,
  MgrCmn,
  once,
  row,
  showFigure,
  take,
} from '#kit';
import { heroOf, skillsOf } from './MgrFreeCard.ts';

const LEAST_LEVEL = 20;
const DELAY = 1000;
/** Opens by itself when the server names an event with its heroes. */
export class LayFreeCardTip extends MgrCmn<wujiangshiyongUI> {
  static getMe = once(() => new LayFreeCardTip(wujiangshiyongUI));
  #act: ActEntry | undefined;
  /**
   * Runs on what #left gives at opening; at 0 the popup closes itself.
   */
  readonly #time = this.clock('labTime', { steps: [[0, '[hour]:[mm]:[ss]#100973']] }, (left) => left || this.TurnOff());
  override on = this.msgs({
    '3.194': ({ updatecards, openmainid }) => {
      // A button once disabled stays so, whatever a later message brings. An open popup takes no
      // new invitation.
      if (this.isOpen) this.#drawTaken(this.ui.btnGet.disabled || updatecards.length > 0);
      else if (openmainid) this.#tell(openmainid);
    },
  });
  override tap = this.taps({
    btnGet: () => {
      const [line] = this.#act?.lines ?? [];
      if (line) take(line, 1);
    },
    btnView: () => {
      const treasure = this.#act && row(TblJewel, { card: heroOf(this.#act).Sign });
      if (treasure) GlobalRef.TipLingBao.Open(new EntityItem(treasure.id), false, false);
      else FlowTextUtils.messageLocal('该英雄暂无灵宝');
    },
  });
  #tell(entry: number) {
    const tpl = row(TplActivityMain, entry);
    if (!tpl) return;
    this.#act = new ActEntry(tpl);
    clock.once(DELAY, this, () => this.whenFree(() => this.TurnOn()));
  }
  get #left() {
    const { stayTime = 0, mainID = 0 } = this.#act?.tpl ?? {};
    // What remains of the event's stay, given in days, after the time getOATime reports. Without
    // an event stayTime is 0.
    return stayTime * DAY_MS - ManagerActivity.getMe().getOATime(mainID);
  }
  override CanOpen() {
    return this.#act !== undefined && GlobalData.MyLev() >= LEAST_LEVEL && this.#left > 0 && !GlobalRef.PanelChapionTop3.isOpen;
  }
  override Opened() {
    // Frees the button from the last time, since the handler of 3.194 goes by its state.
    this.#drawTaken(false);
    this.#time.run(this.#left);
  }
  #drawTaken(taken: boolean) {
    const { btnGet, labWhere } = this.ui;
    btnGet.disabled = taken;
    btnGet.label = LT(taken ? '已领取#100254' : '领取试用');
    labWhere.text = taken ? '已加入英雄列表，可上阵试炼塔' : '领取后可上阵试炼塔';
  }
  override DrawUI() {
    const { ui } = this;
    const hero = this.#act && heroOf(this.#act);
    if (!hero) return;
    showFigure(ui.boxModel, FeatureUtils.getUIModel(hero.ModelUI));
    ui.listSkill.array = skillsOf(hero);
  }
}
