// Who stands where in a tournament: the ranking, what its places win, and the best three, to whom the others bow.
import {
  type Board,
  dayFlag,
  GlobalData,
  type IdCount,
  LT,
  MgrCmn,
  type RankRecord,
  RankWindow,
  sorted,
  type TextName,
  tiersOf,
} from '#kit';
import { type Laureate, Podium } from '../Podium.ts';
import { scored } from '../scores.ts';

/** Up to place `index` this is won. */
interface Prize {
  readonly rank: number;
  readonly index: number;
  readonly showRwd: readonly IdCount[];
  /** What its places are called. */
  readonly desc: string;
}
/** Somebody on the ranking. */
export interface Placed extends Omit<RankRecord, 'type' | 'rank'> {
  readonly points: number;
  readonly power: number;
}
const PLACES = 128;
/** So many prizes are for places that everybody knows by their numbers. */
const NUMBERED = 4;

export abstract class Standings extends MgrCmn {
  #board: Board = { entries: [], own: { rank: 0, val: 0 } };
  /** Whether the player has been to the podium today. */
  readonly #visited: { val: boolean };

  constructor(
    readonly title: TextName | string,
    /** Who may take part in it. */
    readonly func: number,
    readonly prizes: () => readonly Prize[],
    /** Keeps the day of the last visit. */
    key: string,
  ) {
    super();
    this.#visited = dayFlag(key);
  }
  /** Has the server tell the ranking. */
  protected abstract ask(): void;
  protected abstract readonly tops: readonly (Laureate | undefined)[];
  protected abstract bow(place: number): void;

  open() {
    const tiers = tiersOf(
      sorted(this.prizes(), ({ rank }) => rank).map(({ index: rank, showRwd: rwds, desc: name }, n) => ({
        rank,
        rwds,
        ...(n >= NUMBERED && { name }),
      })),
    );
    this.#board = { ...this.#board, title: this.title, caption: LT('积分#100782'), tiers, ask: () => this.ask() };
    RankWindow.getMe().open(this.#board);
  }
  /** The ranking has come, the best first. */
  protected tell(all: readonly Placed[]) {
    const before = this.#board;
    const entries = all.slice(0, PLACES).map((one, n) => ({ ...one, type: 0, rank: n + 1, ...scored(one.points, one.power) }));
    const mine = entries.find(({ guid }) => guid === GlobalData.Only64ID);
    const { points = 0, power = GlobalData.GetFScore() } = mine ?? {};
    this.#board = { ...before, entries, own: { rank: mine?.rank ?? 0, val: points, more: scored(points, power).more } };
    RankWindow.getMe().update(before, this.#board);
  }
  protected openPodium() {
    this.#visited.val = true;
    this.ChkRD();
    Podium.getMe().open({ tops: () => this.tops, worship: (_, place) => this.bow(place) });
  }
  protected get due() {
    return !this.#visited.val;
  }
}
