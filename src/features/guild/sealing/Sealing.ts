// Demons are sealed by teams: who leads one, who has a place in it, and what that brings.
import type { CmdIn, CmdOut, Id, pbGuildFengMoCell, pbGuildFengMoGroup } from '#gen/net';
import { TblStatus } from '#gen/tables';
import {
  askOnce,
  Cmd,
  countStanding,
  type Draft,
  GetNumArr,
  GlobalData,
  GlobalID,
  GlobalRef,
  MgrCmn,
  once,
  Parse2Itm,
  row,
  sendOnce,
} from '#kit';

export type Team = pbGuildFengMoGroup;
export const PLACES = 4;
/** What is asked of the server. */
export const Ask = { create: 0, join: 1, addBot: 2, claim: 3, list: 4, invite: 5, inviteAll: 6, own: 7 } as const;
const QUESTIONS: readonly number[] = [Ask.list, Ask.own];
const Done = { yes: 0, joined: 20 };
/** Global values: what one to four places bring the leader, and those who help him; the buff; the day's numbers. */
const Setting = { leads: 528, helps: 532, buff: 536, numbers: 537 };

export const leaderOf = ({ cellinfos }: Team) => cellinfos.find(({ grouppos }) => grouppos === 0);
export const placeOf = ({ cellinfos }: Team, id: Id = GlobalData.Only64ID) => cellinfos.find(({ onlyid }) => onlyid === id);
/** Nobody can come any more. */
export const finished = ({ endtime, cellinfos }: Team) => endtime <= GlobalData.SvrSecs || cellinfos.length >= PLACES;

/** Knows all teams of the guild before any screen does. */
export class Sealing extends MgrCmn {
  static getMe = once(() => new Sealing());
  told: CmdIn['6.70'] | undefined;
  /** By their leaders. */
  #teams = new Map<Id, Team>();
  /** The team that the player leads. */
  own: Team | undefined;

  override on = this.msgs({
    '6.69': (answer) => this.#answered(answer),
    '6.70': (told) => {
      this.told = told;
      const buff = this.buff;
      if (buff) GlobalRef.s_Fight5.ShowBuff(buff.icon, buff.desc2, told.buffendtick);
    },
    '6.71': ({ groupinfos }) => {
      this.#teams.clear();
      for (const team of groupinfos) this.#file(team);
    },
    '6.72': ({ groupinfo }) => (groupinfo ? this.#file(groupinfo) : this.#forget()), // he may lead none any more
    '28.29': () => this.#forget(),
    gradedClan: () => {
      if (this.belongs) return;
      this.#teams.clear();
      this.#forget();
    },
  });
  override MgrInit() {
    countStanding(() => `${this.startsLeft} ${this.helpsLeft}`);
  }
  #forget() {
    this.#teams.delete(GlobalData.Only64ID);
    this.own = undefined;
  }
  #file(team: Team) {
    const leader = leaderOf(team)?.onlyid;
    if (leader === undefined) return;
    this.#teams.set(leader, team);
    if (leader === GlobalData.Only64ID) this.own = team;
  }
  /** What the player has asked for was done: his teams show it at once. */
  #answered({ opttype, errcode, targetonlyid, groupsize }: CmdIn['6.69']) {
    const team = this.#teams.get(targetonlyid);
    if (!team || (errcode !== Done.yes && errcode !== Done.joined)) return;
    const place = placeOf(team);
    if (opttype === Ask.claim && place) place.isawardgot = true;
    if (opttype === Ask.join && !place)
      team.cellinfos.push({
        onlyid: GlobalData.Only64ID,
        grouppos: -1,
        dailyassisttimes: groupsize,
        isawardgot: false,
        isbot: false,
        showinfo: null,
      });
  }
  ask(opttype: number, more: Draft<CmdOut['6.68']> = {}) {
    (QUESTIONS.includes(opttype) ? askOnce : sendOnce)(Cmd.guildSealing, { opttype, ...more });
  }

  get belongs() {
    return GlobalData.MyClanName !== '';
  }
  invited(id: Id) {
    return this.told?.todayinvited.includes(id) ?? false;
  }
  get teams(): readonly Team[] {
    return [...this.#teams.values()];
  }
  /** How many sealings can be started in a day, how often one can help, and what a bot costs. */
  get rules() {
    const [starts = 0, , helps = 0, , bot = 0] = GetNumArr(GlobalID.getStrVal(Setting.numbers));
    return { starts, helps, bot };
  }
  get startsLeft() {
    return Math.max(0, this.rules.starts - (this.told?.dailycreatetimes ?? 0));
  }
  get helpsLeft() {
    return Math.max(0, this.rules.helps - (this.told?.dailyassisttimes ?? 0));
  }
  get buff() {
    const [id = 0, level = 1] = GetNumArr(GlobalID.getStrVal(Setting.buff));
    return id ? row(TblStatus, id)?.[level] : undefined;
  }
  /** What so many places bring. */
  rewards(places: number, helps: boolean) {
    return Parse2Itm(GlobalID.getStrVal((helps ? Setting.helps : Setting.leads) + Math.max(1, Math.min(places, PLACES)) - 1));
  }
  /** Whoever helps more often than the day rewards gets nothing for it. */
  counts({ grouppos, dailyassisttimes }: pbGuildFengMoCell) {
    return grouppos === 0 || dailyassisttimes <= this.rules.helps;
  }
  claimable(team: Team) {
    const place = placeOf(team);
    return place !== undefined && !place.isawardgot && finished(team) && this.counts(place);
  }
}
