// A hero whom the game lends for a while: his tab among the events, and the popup that tells of him.
import { TblJewel, TplActivityMain } from '#gen/tables';
import { wujiangshiyongUI, xianshizi15UI } from '#gen/ui';
import {
  ActEntry,
  clock,
  EntityCard,
  EntityItem,
  FeatureUtils,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  LT,
  ManagerActivity,
  MgrActBase,
  MgrCmn,
  once,
  provide,
  RegAct,
  row,
  showFigure,
  take,
} from '#kit';

const DAY = 86400_000;
const LEAST_LEVEL = 20;
const DELAY = 1000;
/** The first number of an event's first line is his card. */
const heroOf = (act: ActEntry) => new EntityCard({ cardid: Number.parseInt(act.lines[0]?.plain ?? '0', 10) });

export class MgrFreeCard extends MgrActBase<xianshizi15UI> {
  static getMe = once(() => new MgrFreeCard(xianshizi15UI));
  override tap = this.taps({
    btnGet: () => {
      const [line] = this.act.lines;
      if (line) take(line, 1);
      this.tabDot(false);
    },
  });
  /** For this kind of event the server counts where it marks lines elsewhere. */
  get #got() {
    return (this.act.detail?.awardedBit ?? 0) >= (this.act.lines[0]?.limitCnt ?? 1);
  }
  override RedDot() {
    this.tabDot(!this.#got);
  }
  override DrawUI() {
    const { ui } = this;
    const hero = heroOf(this.act);
    showFigure(ui.boxModel, FeatureUtils.getUIModel(hero.ModelUI));
    ui.listSkill.array = hero.showSkills;
    ui.labName.text = hero.Name;
    ui.btnGet.disabled = this.#got;
    ui.btnGet.label = LT(this.#got ? '已领取#100254' : '领取试用');
    ui.imgTip.visible = !this.#got;
  }
}
/** Opens by itself when the server names an event with its heroes. */
export class LayFreeCardTip extends MgrCmn<wujiangshiyongUI> {
  static getMe = once(() => new LayFreeCardTip(wujiangshiyongUI));
  #act: ActEntry | undefined;
  readonly #time = this.clock('labTime', { steps: [[0, '[hour]:[mm]:[ss]#100973']] }, (left) => left || this.TurnOff());
  override on = this.msgs({
    '3.194': ({ updatecards, openmainid }) => {
      if (this.isOpen) this.ui.btnGet.disabled ||= updatecards.length > 0;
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
      if (treasure) GlobalRef.TipLingBao?.Open(new EntityItem(treasure.id), false, false);
      else FlowTextUtils.messageLocal('该英雄暂无灵宝');
    },
  });
  #tell(entry: number) {
    const tpl = row(TplActivityMain, entry);
    if (!tpl) return;
    this.#act = new ActEntry(tpl);
    clock.once(DELAY, this, () => this.TurnOn());
  }
  get #left() {
    const { stayTime = 0, mainID = 0 } = this.#act?.tpl ?? {};
    return stayTime * DAY - ManagerActivity.getMe().getOATime(mainID);
  }
  override CanOpen() {
    return this.#act !== undefined && GlobalData.MyLev() >= LEAST_LEVEL && this.#left > 0 && !GlobalRef.PanelChapionTop3?.isOpen;
  }
  override Opened() {
    this.ui.btnGet.disabled = false;
    this.#time.run(this.#left);
  }
  override DrawUI() {
    const { ui } = this;
    const hero = this.#act && heroOf(this.#act);
    if (!hero) return;
    showFigure(ui.boxModel, FeatureUtils.getUIModel(hero.ModelUI));
    ui.listSkill.array = hero.showSkills;
  }
}
RegAct(154, MgrFreeCard.getMe);
provide('LayFreeCardTip', LayFreeCardTip.getMe);
