// What the server tells of the player's team and of his way into a match; the screens draw it.
import type { Id, pbFWTeamMember } from '#gen/net';
import { Cmd, type CmdIn, type CmdOut, type Draft, FlowTextUtils, GlobalData, MgrCmn, momentIn, once, send, sendOnce } from '#kit';
import { Ask, News, Period } from './rules.ts';

/** These only ask how things stand. */
const QUESTIONS: readonly number[] = [Ask.team, Ask.hall, Ask.ranks];
/** Asks about the team, in the player's name. */
export const ask = (opttype: number, more: Draft<CmdOut['31.49']> = {}) =>
  (QUESTIONS.includes(opttype) ? send : sendOnce)(Cmd.flagTeam, { playeronlyid: GlobalData.Only64ID, opttype, ...more });

export class FlagTeam extends MgrCmn {
  static getMe = once(() => new FlagTeam());
  #me: CmdIn['31.52'] | undefined;
  #team: CmdIn['31.50'] | undefined;
  invitations = 0;
  period: number = Period.none;
  /** When that began, in seconds. */
  since = 0;
  override on = this.msgs({
    '31.50': (b) => {
      this.#team = b;
    },
    '31.51': ({ inviterinfos }) => {
      this.invitations = inviterinfos.length;
    },
    '31.52': (b) => {
      const period = b.curCombatInfo?.matchPeriod ?? (b.synctype === News.matches ? Period.matches : Period.none);
      if (period === Period.deploys && period !== this.period) FlowTextUtils.message('夺旗匹配成功，请准备');
      if (period !== this.period) [this.period, this.since] = [period, momentIn(0)];
      this.#me = b;
      this.invitations = b.invitedlistsize;
      if (b.synctype === News.left) ask(Ask.team);
    },
  });
  get score() {
    return this.#me?.seasonscore ?? 0;
  }
  get CanJoin() {
    return this.#me?.isablejoin !== false;
  }
  /** The player's heroes who are on some vehicle. */
  get DeployCards(): readonly number[] {
    return this.#me?.deployedcardonlyids ?? [];
  }
  /** He has said so, and waits for the others. */
  get isReady() {
    return this.#me?.curCombatInfo?.isReadyEnterRoom === true;
  }
  /** Put together for a battle. */
  get isBattleTeam() {
    return this.#team?.iscombatteam === true;
  }
  get #members(): readonly pbFWTeamMember[] {
    return this.#team?.teaminfo?.members ?? [];
  }
  get own() {
    return this.#members.find(({ playeronlyid }) => playeronlyid === GlobalData.Only64ID);
  }
  /** The other members. */
  get teamArr() {
    return this.#members.filter(({ playeronlyid }) => playeronlyid !== GlobalData.Only64ID);
  }
  /** Who commands a vehicle of the player's side, other than himself. */
  mateOf({ commanderonlyid }: { commanderonlyid: Id }) {
    return this.teamArr.find(({ playeronlyid }) => playeronlyid === commanderonlyid);
  }
  leads(member: pbFWTeamMember | undefined) {
    return member !== undefined && member.playeronlyid === this.#team?.teaminfo?.leaderonlyid;
  }
  commands(player: Id, vehicle: number) {
    const all = this.#team?.teaminfo?.commanderinfos ?? [];
    return all.some(({ vehicleindex, commanderonlyid }) => vehicleindex === vehicle && commanderonlyid === player);
  }
}
