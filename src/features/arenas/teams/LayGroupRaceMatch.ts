// The team that was found to fight against, until the player takes it or the time is over.
import type { CmdIn, TeamRaceMemberInfo } from '#gen/net';
import { zudui7UI } from '#gen/ui';
import { cell, FlowTextUtils, GlobalID, greyWhileAsked, LT, MgrCmn, momentIn, once, ShowPower, TimerMode, TimerOfSvr, ToLev } from '#kit';
import { ask, FOES, memberOf, showFace, TeamMatchQT } from './team.ts';

interface Shown {
  readonly member: TeamRaceMemberInfo;
  /** Nobody is to know how strong he is. */
  readonly hide: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    TeamArenaMatchBox: Shown;
  }
}
const SEARCH = 1500;

export class LayGroupRaceMatch extends MgrCmn<zudui7UI> {
  static getMe = once(() => new LayGroupRaceMatch(zudui7UI));
  override cfg = { free: true };
  #offer: CmdIn['31.147'] | undefined;
  /** The teams that were told last: those who are about to fight, once the player has taken the offer. */
  teams: Pick<CmdIn['31.147'], 'leftInfos' | 'rightInfos'> = { leftInfos: [], rightInfos: [] };
  /** The search is shown once for each offer. */
  #found = false;
  /** The offer lapses also while nobody looks at it. */
  readonly #timer = new TimerOfSvr(TimerMode.Down, true);
  override tap = this.taps({
    btnMatch: () => {
      if ((this.#offer?.doVal ?? 0) >= GlobalID.getVal(561)) FlowTextUtils.messageLocal('重新匹配次数已用完');
      else ask(TeamMatchQT.TeamMatchQT_Chongsai);
    },
    btnSure: () => {
      if (ask(TeamMatchQT.TeamMatchQT_Suoding)) this.end();
    },
  });

  override InitLay() {
    greyWhileAsked(FOES, this.ui.btnMatch, this.ui.btnSure);
  }
  override MgrInit() {
    this.#timer.ListenFun = (left) => {
      if (this.isOpen) this.#drawTime();
      if (left <= 0) this.end();
    };
  }
  #drawTime() {
    this.ui.labTime.text = Math.floor(this.#timer.value / 1000) + LT('秒');
  }
  /** Whether an offer waits for the player. */
  get waits() {
    return this.#offer !== undefined;
  }
  OpenLay(offer?: CmdIn['31.147']) {
    if (offer) {
      this.#offer = this.teams = offer;
      this.#found = false;
      this.#timer.runTo(momentIn(offer.secval + SEARCH / 1000));
    }
    if (this.waits) this.TurnOn();
  }
  /** It is taken, or nobody can take it any more. */
  end() {
    this.#offer = undefined;
    this.#timer.EndRun();
    this.TurnOff();
  }
  override DrawUI() {
    const { ui } = this;
    const offer = this.#offer;
    if (!offer) return;
    const shown = (members: readonly TeamRaceMemberInfo[], hidden = 0) => members.map((member, n) => ({ member, hide: n + 1 === hidden }));
    this.#drawTime();
    ui.labCnt.text = String(Math.max(0, GlobalID.getVal(561) - offer.doVal));
    ui.listLeft.array = shown(offer.leftInfos);
    ui.listRight.array = shown(offer.rightInfos, offer.rightHideIndex);
    if (!this.#found) this.untilClosed.effect(ui.boxFindEff, 1074, 'texiao', true);
    this.#reveal(this.#found);
    if (!this.#found) this.untilClosed.once(SEARCH, () => this.#reveal(true), 'search');
  }
  #reveal(found: boolean) {
    const { ui } = this;
    this.#found = found;
    ui.listRight.visible = ui.boxFightCD.visible = found;
    ui.boxFindEff.visible = ui.labFinding.visible = !found;
    ui.btnSure.disabled = ui.btnMatch.disabled = !found;
  }
}
cell('TeamArenaMatchBox', (k, { member, hide }) => {
  const who = memberOf(member);
  showFace(k.imgHead, k.imgBorder, who);
  k.labLev.text = ToLev(who.lev);
  k.labName.text = who.name;
  k.labPoint.text = hide ? LT('积分：？？？') : LT('积分：#100859') + who.points;
  k.labCP.text = hide ? LT('战力：？？？') : LT('战力：#100303') + ShowPower(who.cp);
});
