// The stages in which the war gods fight, and how their matches are told.
import type { Id, pbWGFFightInfo, pbWGFFightPlayerInfo, stBaseItemInfo } from '#gen/net';
import { EntityCard, GlobalData, GlobalRef, LT, type TextName, TypeOfFight } from '#kit';
import { type Fighter, type LineUp, type Match, nameOf, SIDES, type Side, titleOf, winnerOf } from './Match.ts';

export const SELECTION = 3;
export const GROUPS = 5;
export const KNOCKOUT = 7;
export const FINAL = 9;
export const SUPREME = 11;
/**
 * A period that is not a key here has no name, and `stageName` then gives an empty string instead
 * of asking `LT`.
 */
const STAGES: Readonly<Record<number, TextName>> = {
  [SELECTION]: '选拔赛',
  [GROUPS]: '小组赛#200515',
  [KNOCKOUT]: '淘汰赛',
  [FINAL]: '总决赛',
  [SUPREME]: '至尊赛#200518',
};
export function stageName(period: number) {
  const name = STAGES[period];
  return name ? LT(name) : '';
}
/**
 * The flag picks which method of `s_Video` is called; both get the same kind and record.
 */
export const watch = (record: Id, statistics: boolean) =>
  GlobalRef.s_Video[statistics ? 'statistics' : 'replay'](TypeOfFight.TF_WARGOD, record);
/** By their places, however many are told. */
const lineUpOf = (cards: readonly stBaseItemInfo[]): LineUp =>
  cards.map(({ itemid: cardid, itemcount: cardlev }) => (cardid ? new EntityCard({ cardid, cardlev }) : undefined));
/**
 * A missing player stays undefined, so `sides` keeps two entries and the other fighter keeps his
 * side.
 */
const fighterOf = (p: pbWGFFightPlayerInfo | undefined): Fighter | undefined =>
  p && {
    name: nameOf(p.playername),
    mine: p.playeronlyid === GlobalData.Only64ID,
    head: p.headid,
    frame: p.headframeid,
    level: p.level,
    power: p.fightscore,
    heroes: lineUpOf(p.cardinfos),
  };
/** What happens in a round that is being fought, `secret`, is told when it is over. */
export function matchOf(info: pbWGFFightInfo, secret: boolean): Match {
  const { fightid: id, period, roundindex, playerinfos, sectioninfos, belongElimiFightPos, belongFinalFigthPos } = info;
  // Emptying the list here hides everything drawn from it at once: `won` counts 0 for both sides,
  // so there is no winner, and `games` is empty.
  const fought = secret ? [] : sectioninfos;
  // Two games decide a match: at 2 to 1 the side with two is the winner, at 1 to 1 `winner` stays
  // undefined. A game without a record still counts here, though `games` leaves it out.
  const won = (side: Side) => fought.filter(({ winside }) => winside === side).length;
  return {
    id,
    title: titleOf(stageName(period), roundindex),
    winner: SIDES.find((side) => won(side) > 1),
    place: period === FINAL ? belongFinalFigthPos : belongElimiFightPos,
    watch,
    kind: TypeOfFight.TF_WARGOD,
    sides: [fighterOf(playerinfos[0]), fighterOf(playerinfos[1])],
    games: fought.flatMap(({ fightrecord: record, winside }) => (record ? [{ record, winner: winnerOf(winside) }] : [])),
  };
}
