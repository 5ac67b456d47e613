// Teams of others: the player helps them, and claims his part of what they have sealed.
import { guildfengmo3UI, guildfengmo4UI } from '#gen/ui';
import { CommonColor, cell, claim, cStr, GlobalData, lengthText, MgrCmn, once, ShowPower, set, showPerson, sorted, TipsCmn } from '#kit';
import { Ask, finished, leaderOf, PLACES, placeOf, Sealing, type Team } from './Sealing.ts';

declare module '#gen/ui' {
  interface CellRecords {
    FmTeamCell: Team;
  }
}
/**
 * Names the colours by use; the gathering countdown and a spent help count share one.
 */
const { CC_Lianghong: GATHERS, CC_Lianglv: DONE, CC_Lianghong: NONE_LEFT } = CommonColor;
const SECOND = 1000;

/** The teams that concern the player: first what he has helped with, then what he can join, last what brings him nothing any more. */
function listed(sealing: Sealing): readonly Team[] {
  // True for a team the player joined after the day's rewarded helps were used up: with 3
  // rewarded, a place whose dailyassisttimes is 4 is in vain.
  const vain = (team: Team) => {
    const place = placeOf(team);
    return place !== undefined && !sealing.counts(place);
  };
  // A place that counts keeps its team listed until the reward is claimed, even after the time is
  // up. A team without the player, or one he helps in vain, goes as soon as it is finished.
  const concerns = (team: Team) => {
    const place = placeOf(team);
    return place && sealing.counts(place) ? !place.isawardgot : !finished(team);
  };
  // The keys apply in turn, 0 before 1: a joined team that counts gives 0, 0, one still to be
  // joined 0, 1, and one helped in vain 1, 0. Equal teams go by the earlier end.
  return sorted(
    sealing.teams.filter((team) => leaderOf(team)?.onlyid !== GlobalData.Only64ID && concerns(team)),
    (team) => Number(vain(team)),
    (team) => Number(!placeOf(team)),
    ({ endtime }) => endtime,
  );
}

export class TipsFmHelp extends MgrCmn<guildfengmo3UI> {
  static getMe = once(() => new TipsFmHelp(guildfengmo3UI));
  override cfg = { free: true, hideSheildTip: true };
  readonly #sealing = Sealing.getMe();
  override onOpen = this.whileOpen({
    '6.69': () => this.Redraw(),
    '6.70': () => this.Redraw(),
    '6.71': () => this.Redraw(),
    '6.72': () => this.Redraw(),
    gradedClan: () => this.#sealing.belongs || this.TurnOff(),
  });
  override Opened() {
    this.#sealing.ask(Ask.list);
    // No message arrives when a team's time runs out, so the countdowns, the buttons and the list
    // itself follow the clock by this redraw.
    this.untilClosed.loop(SECOND, () => this.Redraw());
  }
  override DrawUI() {
    const { ui } = this;
    const { helpsLeft, rules } = this.#sealing;
    const teams = listed(this.#sealing);
    ui.listMass.array = teams;
    ui.labNil.visible = !teams.length;
    ui.htmlDesc.html = cStr(`(${helpsLeft}/${rules.helps})`, helpsLeft ? CommonColor.CC_CNum2_OK : NONE_LEFT);
  }
}
/** What a team pays the player. */
class TipsFmRwds extends TipsCmn<guildfengmo4UI, Team> {
  static getMe = once(() => new TipsFmRwds(guildfengmo4UI));
  override Draw(team: Team) {
    // Position 0 gets the leader's reward. Without a place the comparison is undefined !== 0,
    // which is true, so somebody who has not joined sees what a helper gets.
    this.ui.listItems.array = Sealing.getMe().rewards(team.cellinfos.length, placeOf(team)?.grouppos !== 0);
  }
}

cell('FmTeamCell', (k, team) => {
  const sealing = Sealing.getMe();
  const leader = leaderOf(team);
  const place = placeOf(team);
  const gathers = !finished(team);
  const helps = place !== undefined && sealing.counts(place);
  const targetonlyid = leader?.onlyid ?? 0;
  const { playername = '', headid = 0, headframe = 0, level = 0, combatscore = 0 } = leader?.showinfo ?? {};
  k.job.text = `${team.cellinfos.length}/${PLACES}`;
  showPerson({ ...k, imgHead: k.imgIcon }, { head: headid, frame: headframe, lev: level, name: playername });
  k.cp.text = ShowPower(combatscore);
  // A full team is finished before its endtime, so its text shows zero rather than the time that
  // remains.
  set(k.labState, {
    text: lengthText('[hh]:[mm]:[ss]', gathers ? (team.endtime - GlobalData.SvrSecs) * SECOND : 0),
    color: gathers ? GATHERS : DONE,
  });
  // Without a place the player can join; with one that does not count he just sees that he has
  // helped; with one that counts, detail gives way to got once the team is finished.
  k.ast.visible = !place;
  k.asted.visible = place !== undefined && !helps;
  k.ex.visible = helps;
  k.got.visible = helps && !gathers;
  k.detail.visible = helps && gathers;
  k.ast.tap = () => sealing.ask(Ask.join, { targetonlyid });
  k.detail.tap = () => TipsFmRwds.getMe().open(team);
  claim(k.got, { got: place?.isawardgot ?? false, can: true }, () => sealing.ask(Ask.claim, { targetonlyid }));
});
