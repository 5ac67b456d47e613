// What all screens of the team arena share: who somebody is, the tier of his points, and what is asked of the server.
import type { Id, TeamRaceLineup, TeamRaceMemberInfo } from '#gen/net';
import { TplTeamArenaLevel, TplTeamArenaRobot } from '#gen/tables';
import {
  askOnce,
  Cmd,
  EntityCard,
  FeatureUtils,
  type FightSide,
  type Image,
  PlatformInterface,
  row,
  rows,
  send,
  sendOnce,
  set,
} from '#kit';
import { robotHeroes } from '../robots.ts';

export const TeamMatchQT = {
  TeamMatchQT_UI: 0,
  TeamMatchQT_Dashen: 1,
  TeamMatchQT_Luxiang: 2,
  TeamMatchQT_Paihang: 3,
  TeamMatchQT_Zudui: 4,
  TeamMatchQT_Tongyi: 5,
  TeamMatchQT_Jujue: 6,
  TeamMatchQT_Quanju: 7,
  TeamMatchQT_Yaoqing: 8,
  TeamMatchQT_Shuaxin: 9,
  TeamMatchQT_Pipei: 10,
  TeamMatchQT_Zhandou: 11,
  TeamMatchQT_Xiangqing: 12,
  TeamMatchQT_Tuichu: 13,
  TeamMatchQT_Weiren: 14,
  TeamMatchQT_Suoding: 15,
  TeamMatchQT_Chongsai: 16,
  TeamMatchQT_Lingjiang: 17,
} as const;
/** Kinds that the server obeys without a word: what has come of them is asked for. */
const SILENT: readonly number[] = [
  TeamMatchQT.TeamMatchQT_Tongyi,
  TeamMatchQT.TeamMatchQT_Jujue,
  TeamMatchQT.TeamMatchQT_Quanju,
  TeamMatchQT.TeamMatchQT_Yaoqing,
  TeamMatchQT.TeamMatchQT_Tuichu,
  TeamMatchQT.TeamMatchQT_Weiren,
  TeamMatchQT.TeamMatchQT_Lingjiang,
];
/** Mere questions: nobody misses their answers after a lost link. Who may join is asked behind a veil: the player invites whom he sees. */
const LOOKS: readonly number[] = [
  TeamMatchQT.TeamMatchQT_UI,
  TeamMatchQT.TeamMatchQT_Dashen,
  TeamMatchQT.TeamMatchQT_Luxiang,
  TeamMatchQT.TeamMatchQT_Paihang,
  TeamMatchQT.TeamMatchQT_Zudui,
  TeamMatchQT.TeamMatchQT_Xiangqing,
];
/** The team that was found: nobody takes it while another one is looked for. */
export const FOES = 'foes';
const NAMES: Readonly<Record<number, string>> = { [TeamMatchQT.TeamMatchQT_Suoding]: FOES, [TeamMatchQT.TeamMatchQT_Chongsai]: FOES };
export function ask(eType: number, parm1: Id = 0, parm2: Id = 0) {
  const go = LOOKS.includes(eType) ? askOnce : sendOnce;
  const went = go(Cmd.team, { eType, parm1, parm2: Number(parm2) }, NAMES[eType]);
  if (SILENT.includes(eType)) send(Cmd.team, { eType: TeamMatchQT.TeamMatchQT_UI });
  return went;
}

/** The highest tier that points reach, or else the lowest. */
export const teamTier = (points: number) => rows(TplTeamArenaLevel).findLast(({ point }) => points >= point) ?? rows(TplTeamArenaLevel)[0];
/** Its picture, or a seal with the first character of its name. */
export function showTeamTier(image: Image, tier: TplTeamArenaLevel | undefined) {
  set(image, { text: tier?.name.slice(0, 1) ?? '', skin: tier?.icon ?? '' });
}

export interface Member {
  readonly name: string;
  /** A look, or the name of a robot's picture. */
  readonly head: number | string;
  readonly frame: number;
  readonly lev: number;
  readonly points: number;
  readonly cp: number;
}
/** The server of robots. */
const NOWHERE = -1;
/** A robot's row, which tells all of him. His number has a minus, unless something else says what he is, and so may the table. */
export const teamRobot = (id: Id, isRobot = id < 0) =>
  isRobot ? (row(TplTeamArenaRobot, Number(id)) ?? row(TplTeamArenaRobot, -Number(id))) : undefined;
export const robotAmong = ({ onlyId, svrPlantId }: TeamRaceMemberInfo) => teamRobot(onlyId, onlyId < 0 || svrPlantId === NOWHERE);
export function memberOf(m: TeamRaceMemberInfo): Member {
  const bot = robotAmong(m);
  if (bot) return { ...bot, frame: 0, lev: bot.level, points: bot.point };
  const name = PlatformInterface.getMe().nearName(m.szName);
  return { name, head: m.headId, frame: m.headFrameId, lev: m.lev, points: m.playVal, cp: m.scoreVal };
}
export function showFace(head: Image, border: Image, member: Pick<Member, 'head' | 'frame'>) {
  FeatureUtils.setHeadIcon(head, member.head);
  FeatureUtils.setCosPortBorder(border, member.frame);
}

/** Somebody's heroes, with his name and power. */
export function lineUpOf(info: TeamRaceLineup | null, bot = teamRobot(info?.onlyid ?? 0)): FightSide {
  if (bot) return { name: bot.name, cp: bot.cp, heroes: robotHeroes(bot.fmt, bot.level) };
  const heroes: EntityCard[] = [];
  for (const { fightpos, cardid, cardlev: lev } of info?.fightobjs ?? [])
    if (fightpos >= 0) heroes[fightpos] = new EntityCard({ cardid, lev });
  return { name: PlatformInterface.getMe().nearName(info?.name ?? ''), cp: info?.fightscore ?? 0, heroes };
}
