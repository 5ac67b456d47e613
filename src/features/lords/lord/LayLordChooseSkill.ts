// With his next rank a lord learns one of three techs: the player says which, and pays for the rank.
import type { TplRelicSkill } from '#gen/tables';
import { keji6UI } from '#gen/ui';
import { Cmd, cell, type EntityLeadrole, FlowTextUtils, LT, once, sendOnce, showStatuses, TipsCmn } from '#kit';
import { skillIn } from '../techs.ts';
import { rankPrice } from './growth.ts';

/**
 * Offers the techs that the opener hands in, marks one, and sends it with the request for the next
 * rank. Each cell record carries a `choose` closure that stores its tech in #chosen and redraws,
 * so the mark, name, description and statuses follow that one field. Confirming closes the window
 * at once, and so does a '3.27' that shows the rank as reached.
 */
const BUFFS_HEIGHT = 200;
interface Choice {
  tpls: readonly TplRelicSkill[];
  relic: EntityLeadrole;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTCharSkillCell: { tpl: TplRelicSkill; chosen: boolean; choose(): void };
  }
}
export class LayLordChooseSkill extends TipsCmn<keji6UI, Choice> {
  static getMe = once(() => new LayLordChooseSkill(keji6UI));
  #chosen: TplRelicSkill | undefined;

  override onOpen = this.whileOpen({
    '2.2': () => this.Redraw(),
    itemCmdUpdateBagItem: () => this.Redraw(),
    '3.27': () => this.#isOver && this.TurnOff(),
  });
  override tap = this.taps({ btnConfirm: () => this.QueryDone(), btnCancel1: () => this.TurnOff() });

  /** He has the rank by now. */
  get #isOver() {
    const { tpls: [tech] = [], relic } = this.m_Data ?? {};
    // A first tech with charGrade 4 keeps the window open while gradelev is 3 and closes it at 4.
    // With no techs at all the answer is false.
    return tech !== undefined && tech.charGrade <= (relic?.gradelev ?? 0);
  }
  QueryDone() {
    const { m_Data: { relic } = {} } = this;
    if (!relic || !this.#chosen) return FlowTextUtils.message(LT('请先选择一项科技'));
    sendOnce(Cmd.raiseLordRank, { godweaponindex: relic.index, techid: this.#chosen.id });
    this.TurnOff();
  }
  override Opened() {
    // The window is a single instance, so this also replaces what was chosen at an earlier
    // opening, perhaps for another lord.
    this.#choose(this.m_Data?.tpls[0]);
  }
  #choose(tech: TplRelicSkill | undefined) {
    this.#chosen = tech;
    this.Redraw();
  }
  override Draw({ tpls, relic }: Choice) {
    const { ui } = this;
    const tech = this.#chosen;
    ui.listSkill.array = tpls.map((tpl) => ({ tpl, chosen: tpl === tech, choose: () => this.#choose(tpl) }));
    ui.boxCost.dataSource = rankPrice(relic);
    ui.labName.text = tech ? `【${tech.name}】` : '';
    ui.htmlDesc.html = tech?.desc ?? '';
    showStatuses(ui, tech && skillIn(tech), BUFFS_HEIGHT);
  }
}
cell('RTCharSkillCell', (k, { tpl, chosen, choose }, self) => {
  k.imgIcon.skin = tpl.icon;
  k.labName.text = tpl.name;
  k.selected.visible = chosen;
  self.tap = choose;
});
