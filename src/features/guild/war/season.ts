// What the screens of the war share: tiers of the guilds by the points of their season, members by what they have won for theirs.
import type { pbInsideClanSingle } from '#gen/net';
import { TblGuildDuanwei } from '#gen/tables';
import { GlobalID, type RankRecord, rows, sorted } from '#kit';

/** What can be asked of the server. */
export const Ask = { summary: 0, signUp: 1, guilds: 2, battle: 3, battleMembers: 4, members: 5 } as const;
const BASE = 55;
const USUAL_BASE = 1000;

export const tiers = () => rows(TblGuildDuanwei);
/** Who has no points yet begins with these. */
export const pointsOf = (points: number) => points || GlobalID.getVal(BASE) || USUAL_BASE;
/** Points beyond all tiers count as the first one. */
export const tierOf = (points: number) => tiers().find(({ scoreSec: [from = 0, to = 0] }) => from <= points && points <= to) ?? tiers()[0];

/** No kind of board: the entries say themselves what they count. */
const PLAIN = 0;
/** The best first. */
export const membersOf = (ranks: readonly pbInsideClanSingle[]): RankRecord[] =>
  sorted(ranks, ({ daypoint }) => -daypoint).map(({ display, daypoint }, n) => ({
    type: PLAIN,
    rank: n + 1,
    guid: display?.onlyId ?? 0,
    szName: display?.myname ?? '',
    headId: display?.headId ?? 0,
    headframeid: display?.headframeid ?? 0,
    text: String(daypoint),
  }));
