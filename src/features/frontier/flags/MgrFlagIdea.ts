// What a vehicle does by itself, and who commands it.
import type { pbFWTeamMember, pbFWVehicleDeploySimple } from '#gen/net';
import type { TplFightFlag } from '#gen/tables';
import { DuoQiCeLueUI } from '#gen/ui';
import { cell, FlowTextUtils, GlobalData, LT, once, showVip, TipsCmn } from '#kit';
import { nameOf, showFace } from './cells.ts';
import { ask, FlagTeam } from './FlagTeam.ts';
import { Ask, STRATEGIES } from './rules.ts';

/**
 * Not the vehicle on the board: this one is known before a battle, by its row in the table and the
 * hero put on it.
 */
interface Vehicle {
  car: TplFightFlag;
  /** The player's own hero on it. */
  card: pbFWVehicleDeploySimple | undefined;
}
/**
 * Empty both without a hero and for a `strategyid` that STRATEGIES does not have.
 */
const ideaOf = (card: pbFWVehicleDeploySimple | undefined) => {
  const words = card && STRATEGIES[card.strategyid];
  return words ? LT(words) : '';
};
const crewOn = ({ deployinfos }: pbFWTeamMember, vehicle: number) => deployinfos.find(({ vehicleindex }) => vehicleindex === vehicle);

export class MgrFlagIdea extends TipsCmn<DuoQiCeLueUI, Vehicle> {
  static getMe = once(() => new MgrFlagIdea(DuoQiCeLueUI));
  override cfg = { free: true, hideSheildTip: true };
  /**
   * The button that is marked, -1 for none. It is only the player's choice on this screen; the
   * server hears of it in `#save`.
   */
  #chosen = -1;
  /**
   * Redraws the texts and the mates but leaves the marked button alone, so news of the team does
   * not undo a choice not yet saved.
   */
  override onOpen = this.whileOpen({ '31.50': () => this.Redraw() });
  override tap = this.taps({ btnCancel: () => this.TurnOff(), btnSave: () => this.#save() });

  get #buttons() {
    const { Btn0, Btn1, Btn2, Btn3 } = this.ui;
    return [Btn0, Btn1, Btn2, Btn3];
  }
  /** A second tap takes the choice back. */
  #choose(index: number) {
    this.#chosen = index;
    for (const [n, button] of this.#buttons.entries()) button.selected = n === index;
  }
  #save() {
    if (this.#chosen < 0) return FlowTextUtils.messageLocal('请先选择一种策略');
    // The same order serves two ends: with `param2` it sets the strategy, with `param3` it names a
    // mate, as the appoint button in Draw does.
    ask(Ask.strategy, { param1: this.m_Data?.car.index ?? 0, param2: this.#chosen });
    this.TurnOff();
  }
  override InitLay() {
    // `#chosen` is read at the tap, not when the handlers are made: with button 2 marked, tapping
    // 2 gives -1 and tapping 1 gives 1.
    for (const [n, button] of this.#buttons.entries()) button.tap = () => this.#choose(n === this.#chosen ? -1 : n);
  }
  override Opened() {
    // Starts from the strategy of the player's hero; without a hero the first button is marked.
    this.#choose(this.m_Data?.card?.strategyid ?? 0);
  }
  override Draw({ car, card }: Vehicle) {
    const { ui } = this;
    const flags = FlagTeam.getMe();
    const leads = flags.commands(GlobalData.Only64ID, car.index);
    const mates = flags.teamArr;
    // Looked for among the mates only; undefined means that the player commands it or nobody does.
    const leader = mates.find(({ playeronlyid }) => flags.commands(playeronlyid, car.index));
    // What counts for the vehicle is its commander's strategy: a commanding mate's hero comes
    // first, and the player's own is used if no mate commands.
    const idea = ideaOf(leader ? crewOn(leader, car.index) : card);
    ui.bflTitle.text = `${car.name}策略`;
    ui.LabIdea.text = idea ? `当前：${idea}` : '尚未派出英雄';
    ui.ListTeam.array = mates.map((mate) => ({
      mate,
      idea: ideaOf(crewOn(mate, car.index)),
      leads: mate === leader,
      appoint: leads ? () => ask(Ask.strategy, { param1: car.index, param3: mate.playeronlyid }) : undefined,
    }));
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    FlagIdeaCell: { mate: pbFWTeamMember; idea: string; leads: boolean; appoint: (() => void) | undefined };
  }
}
cell('FlagIdeaCell', (k, { mate: { showinfo }, idea, leads, appoint }) => {
  if (showinfo) {
    showFace(k, showinfo);
    showVip(k.imgVip, showinfo.viplev);
    k.labName.text = nameOf(showinfo);
  }
  k.Idea.text = idea;
  k.leaderImg.visible = leads;
  // `appoint` is there only if the player commands this vehicle, so its absence hides the button
  // and also clears the tap.
  k.btnAppoint.visible = appoint !== undefined;
  k.btnAppoint.tap = appoint;
});
