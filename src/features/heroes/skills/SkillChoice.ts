// The window in which one of several skills is chosen, and what is done with it there.
import { tianfulingwuUI } from '#gen/ui';
import { type Cost, cell, type EntityCard, type EntitySkill, once, showHead, showSkill, TipsCmn } from '#kit';

/** What a line of the list tells of a skill. */
interface Shown {
  skill: EntitySkill;
  /** The hero has it already, or nobody has learned it yet. */
  gray?: boolean;
  /** It suits the hero. */
  rec?: boolean;
  tip?: boolean;
  /** Who uses it. */
  wearer?: EntityCard | undefined;
}
export interface Choice extends Shown {
  price: readonly Cost[];
  /** The button, and what it does. */
  deed: string;
  go(): void;
  /** Says why it cannot be chosen. */
  refuse?: () => void;
}
interface Listed extends Shown {
  chosen: boolean;
  choose(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    SkillLearnBox: Listed;
  }
}

export class SkillChoice extends TipsCmn<tianfulingwuUI, () => readonly Choice[]> {
  static getMe = once(() => new SkillChoice(tianfulingwuUI));
  #chosen = 0;

  override onOpen = this.whileOpen({
    '3.46': () => this.Redraw(),
    '3.173': () => this.Redraw(),
    itemCmdUpdateBagItem: () => this.Redraw(),
    bagRefresh: () => this.Redraw(),
  });
  override tap = this.taps({ btnLearn: () => this.#current?.go() });

  get #current() {
    const choices = this.m_Data?.() ?? [];
    return choices.find(({ skill, refuse }) => skill.dwBaseId === this.#chosen && !refuse) ?? choices.find(({ refuse }) => !refuse);
  }
  #choose({ refuse, skill }: Choice) {
    if (refuse) return refuse();
    this.#chosen = skill.dwBaseId;
    this.Redraw();
  }
  protected override now(choices: () => readonly Choice[]) {
    return choices().length ? choices : undefined;
  }
  override BeforeTurnOn() {
    this.#chosen = 0;
  }
  override Draw(choices: () => readonly Choice[]) {
    const { ui } = this;
    const current = this.#current;
    const info = current?.skill.baseInfo;
    ui.listSkill.array = choices().map((choice) => ({
      ...choice,
      chosen: choice.skill.dwBaseId === current?.skill.dwBaseId,
      choose: () => this.#choose(choice),
    }));
    showSkill(ui.imgIcon, info);
    ui.labName.text = info?.name ?? '';
    ui.htmlDesc.html = info?.effSum ?? '';
    ui.boxCost.dataSource = current?.price;
    ui.btnLearn.visible = current !== undefined;
    ui.btnLearn.label = current?.deed ?? '';
  }
}
cell('SkillLearnBox', (k, { skill, gray, rec, tip, wearer, chosen, choose }, self) => {
  showSkill(k.icon, skill.baseInfo);
  k.icon.gray = Boolean(gray);
  k.name.text = skill.baseInfo?.name ?? '';
  k.tip.visible = Boolean(tip);
  k.state.visible = Boolean(rec);
  k.select.visible = chosen;
  self.tap = choose;
  k.head.visible = wearer !== undefined;
  if (wearer) showHead(k.head, wearer.LB?.icon, { camp: wearer.Camp });
});
