// A board that an event ranks its players on: asked for, kept, and shown in the window of all rankings.

import type { CmdIn } from '#gen/net';
import { Cmd } from '#gen/net';
import { TblRank } from '#gen/tables';
import { GlobalData } from '../../logic/GlobalData.ts';
import { send } from '../../net/net.ts';
import { rows } from '../../tables/rows.ts';
import { LT } from '../../utils/StrUtils.ts';
import { type Board, RankWindow, type Tier } from '../people/RankWindow.ts';
import type { RankRecord, TopRecord } from '../people/ranks.ts';

/** The name of an empty place. */
const NOBODY = '0';
interface Shown {
  title?: string;
  /** What is counted, and how much of it the player has while he is not listed. */
  caption?: string;
  val: number;
  /** His place as the event tells it: boards list only so many. */
  place?: number;
  /** Who has reached what the board asks for, but is not listed, counts as well and wins with the last. */
  reached?: boolean;
  tiers?: readonly Tier[];
}
export class Ranking {
  /** Until the server has said who stands there, nobody is known to be missing. */
  told = false;
  entries: Board['entries'] = [];
  /** The first three; places that nobody has taken are free. */
  tops: readonly ((RankRecord & TopRecord) | undefined)[] = [];
  #shown: Board | undefined;
  /** `across`: players of several servers are on it, whose places the server tells; others stand in their order. */
  constructor(
    readonly type: number,
    readonly how: { across?: boolean } = {},
  ) {}

  ask() {
    send(Cmd.ranking, { _type: this.type, onlyid: GlobalData.Only64ID });
  }
  /** False when the answer is of another board. */
  take({ _type: type, retmsgValid, info, tops }: CmdIn['16.2']) {
    if (type !== this.type || !retmsgValid) return false;
    this.told = true;
    this.entries = info.map((entry, n) => ({
      ...entry,
      type,
      rank: (this.how.across && entry.rank) || n + 1,
      szName: entry.szName === NOBODY ? '' : entry.szName,
    }));
    this.tops = this.entries.slice(0, 3).map((entry, n) => (entry.szName ? { ...entry, ...(tops[n] && { disInfo: tops[n] }) } : undefined));
    return true;
  }
  /** The player's own entry; his name may be somebody else's too. */
  get own() {
    return this.entries.find(({ guid }) => guid === GlobalData.Only64ID);
  }
  get place() {
    return this.own?.rank ?? 0;
  }
  board({ title, caption, val, tiers, reached = false, place: told = 0 }: Shown): Board {
    const { own } = this;
    const place = this.place || Math.max(0, told);
    const [row] = rows(TblRank, { type: this.type });
    const counts = reached && !place && row !== undefined && val >= row.limit;
    return {
      entries: this.entries,
      tops: this.tops,
      own: { rank: place, val: own?.dwValue ?? val, ...(counts && { text: LT('已上榜') }) },
      ...(title && { title }),
      ...(caption && { caption }),
      ...(tiers && { tiers }),
      ...(counts && { ownTier: tiers?.at(-1) }),
    };
  }
  /** Opens the window; `prizes`: on what the places win. */
  show(how: Shown, prizes = false) {
    this.#shown = this.board(how);
    return RankWindow.getMe().open(this.#shown, prizes);
  }
  /** A newer answer, while the window still shows this board. */
  update(how: Shown) {
    if (!this.#shown) return;
    const before = this.#shown;
    this.#shown = this.board(how);
    RankWindow.getMe().update(before, this.#shown);
  }
}
