// A match: who stands where on both sides, what can be bet on it, and its fights to watch again.
import type { CmdIn, Id, pbFightResult } from '#gen/net';
import { guanjunsai2UI } from '#gen/ui';
import {
  Cmd,
  cell,
  clock,
  EntityCard,
  fitSnugly,
  GlobalRef,
  LT,
  MgrCmn,
  momentText,
  once,
  ShowPower,
  send,
  showPicture,
  VideoOperType,
} from '#kit';
import type { Fighter, Game, Hero, LineUp, Match, Side } from './Match.ts';

/** What the player can do about the outcome of a match. */
export interface Betting {
  /** So many are for either side. */
  readonly popularity?: readonly [number, number];
  /** The side that he has bet on. */
  readonly side?: Side | undefined;
  /** What he stakes, a resource, and how much of it he has. */
  readonly purse: { readonly coin: number; readonly held: number };
  /** Nothing more can be added. */
  readonly closed?: boolean;
  /** Bets are taken now: until then the buttons rest, and say so. */
  readonly open: boolean;
  /**
   * Can be called while `open` is false, since the buttons are then only gray and not disabled.
   * Whoever implements it has to deal with that case.
   */
  bet(side: Side): void;
  list(): void;
}
/** What goes on, and until when, in seconds of server time. */
export interface Phase {
  readonly name: string;
  readonly ends: number;
}
/** A match as it was, which stays as it is. */
export interface Past {
  readonly match: Match;
  readonly bets?: Betting;
  /** What tells exactly how both sides stand. */
  readonly asks?: '16.62' | '31.91';
}
/** A match that goes on, and changes with its tournament. */
export interface Live extends Past {
  readonly phase: Phase;
  /** The line-up that fights, in the player's own match. */
  readonly lineUp?: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    RaceBox: { readonly fighter: Fighter | undefined; readonly won: boolean | undefined };
    MatchGame: Pick<Game, 'winner'> & {
      readonly number: number;
      readonly score: string;
      readonly rounds: number | undefined;
      /** When it was fought, in seconds of server time. */
      readonly time: number | undefined;
      watch(): void;
    };
  }
}
const MOVES = 1000;
/**
 * One fight as its record tells it. `sides` serves as a fallback for line-ups that nobody has told
 * exactly.
 */
interface Fought {
  readonly winner: Side;
  readonly rounds: number;
  readonly time: number;
  readonly sides: readonly LineUp[];
}
function foughtIn({ win, newroundsize: rounds, fighttime: time, carobjs }: pbFightResult): Fought {
  // The player's team of the record goes to the left, and `win` makes that side, 0, the winner;
  // both must keep the same orientation.
  const sides: Hero[][] = [[], []];
  // Heroes are stored by position, so cardpos 0 and 4 give an array of length 5 with three holes.
  // Negative positions are skipped.
  for (const { isplayerteam, cardpos, cardid, cardlev } of carobjs)
    if (cardpos >= 0) sides[isplayerteam ? 0 : 1]![cardpos] = new EntityCard({ cardid, cardlev });
  return { winner: win ? 0 : 1, rounds, time, sides };
}

/**
 * Keeps a function that yields the match, never the match itself, and calls it anew at every draw
 * and tap. What the match lacks is asked for while drawing: exact line-ups by #ask, fights by
 * #drawGames. The answers fill #lineUps and #fights and cause a redraw, so both methods must
 * remember what they have asked, or drawing and asking would go round without end.
 */
export class LayGuanJunRec extends MgrCmn<guanjunsai2UI> {
  static getMe = once(() => new LayGuanJunRec(guanjunsai2UI));
  #source: () => Live | Past | undefined = () => undefined;
  /** Told for one match. */
  #lineUps: { match: Id; sides: readonly LineUp[] } = { match: 0, sides: [] };
  /** What records tell of the fights of a match; nothing while one is on its way. */
  readonly #fights = new Map<Id, Fought | undefined>();
  readonly #time = this.clock('labTime', { steps: [[0, '[hour]:[mm]:[ss]#101882']] });
  override on = this.msgs({
    '16.62': (told) => this.#learn(told),
    '31.91': (told) => this.#learn(told),
    '2.72': ({ recordindex, fightrecord }) => {
      // Only records that #drawGames has asked for are kept; an answer for any other is ignored.
      if (!this.#fights.has(recordindex) || !fightrecord) return;
      this.#fights.set(recordindex, foughtIn(fightrecord));
      this.Redraw();
    },
    '2.47': () => {
      for (const [record, fought] of this.#fights) if (!fought) this.#fights.delete(record); // what was lost with the link is asked for again
    },
  });
  override onOpen = this.whileOpen({ formatrefresh: () => this.Redraw(), ownedChanged: () => this.Redraw() });
  override tap = this.taps({
    btnFormat: () => GlobalRef.s_FormationMgr.Open(this.#live?.lineUp ?? 0),
    btnQuizLeft: () => this.#source()?.bets?.bet(0),
    btnQuizRight: () => this.#source()?.bets?.bet(1),
    btnRecord: () => this.#source()?.bets?.list(),
    btnLook: () => this.#watch(false),
    btnData: () => this.#watch(true),
  });

  /** `source` is asked at each change; without a match the window closes. */
  Show(source: () => Live | Past | undefined) {
    // Set before the window turns on, because DrawUI reads it. With no match the new source still
    // replaces the old one, but nothing opens.
    this.#source = source;
    return source() !== undefined && this.TurnOn();
  }
  shows(source: () => Live | Past | undefined) {
    // Compares by identity, so callers must pass the very function they gave to `Show`.
    return this.isOpen && this.#source === source;
  }
  get match() {
    return this.#source()?.match;
  }
  get #live() {
    const shown = this.#source();
    // Tests for the key and not its value: a source must leave `phase` out for a match that is
    // over.
    return shown && 'phase' in shown ? shown : undefined;
  }
  override Opened() {
    // Forgetting the match makes #ask send its question again after each opening, even for the
    // same match. #fights is kept, as fights that are over do not change.
    this.#lineUps = { match: 0, sides: [] };
  }
  #watch(statistics: boolean) {
    const { match } = this;
    // Takes the first game only; the two buttons that lead here are visible just when there is
    // exactly one.
    const [game] = match?.games ?? [];
    if (game) match?.watch(game.record, statistics);
  }
  #learn({ leftside, rightside }: CmdIn['16.62']) {
    const sides = [leftside, rightside].map((side) => {
      const heroes: Hero[] = [];
      for (const { cardinfo, cardpos, isafcard } of side?.cardinfos ?? []) {
        // Cards marked `isafcard` get no place in the line-up.
        if (!cardinfo || isafcard) continue;
        // `display` is added to the card because openHero opens nothing without it.
        heroes[cardpos] = Object.assign(new EntityCard({ cardid: cardinfo.cardid, cardlev: cardinfo.cardlev }), { display: cardinfo });
      }
      return heroes;
    });
    // Keeps the match id that #ask has set. Losing it would make the redraw below ask again, and
    // each answer would lead to another question.
    this.#lineUps = { ...this.#lineUps, sides };
    this.Redraw();
  }
  #ask({ match, asks }: Past) {
    if (match.id === this.#lineUps.match) return;
    // Noted before anything is sent, so later draws do not repeat the question. The empty sides
    // also clear the line-ups of the match shown before.
    this.#lineUps = { match: match.id, sides: [] };
    if (asks) send(asks, { battletmpid: match.id });
  }

  override DrawUI() {
    const shown = this.#source();
    const { ui } = this;
    if (!shown) return this.TurnOff();
    this.#ask(shown);
    const { match, bets } = shown;
    const { phase, lineUp } = this.#live ?? {};
    const { winner, games, sides, rounds } = match;
    const seen = this.#fights.get(games[0]?.record ?? 0);
    ui.RoundGrade.text = match.title;
    ui.boxClock.visible = phase !== undefined;
    ui.labRoundPeriod.text = phase?.name ?? '';
    if (phase) this.#time.runTo(phase.ends);
    for (const [n, [box, field]] of [[ui.boxLeft, ui.fmtLeft] as const, [ui.boxRight, ui.fmtRight] as const].entries()) {
      const fighter = sides[n];
      // The player's own side shows his present formation, but only while the match is undecided;
      // afterwards it must show what really fought.
      const now =
        fighter?.mine && winner === undefined && lineUp !== undefined ? GlobalRef.s_FormationMgr.GetHerosInType(lineUp, true) : undefined;
      const told = now ?? this.#lineUps.sides[n];
      const known = fighter?.heroes ?? seen?.sides[n] ?? [];
      box.dataSource = { fighter, won: winner === undefined ? undefined : winner === n };
      // The present formation comes first, then the line-up the server told, then the fighter's
      // own heroes or those of the first record. An empty list counts as not told, so a side
      // without an answer still shows what is known.
      showLineUp(field, told?.length ? told : known, n === 1, lineUp !== undefined && fighter?.mine === true);
    }
    ui.labRound.visible = Boolean(rounds && winner !== undefined);
    ui.labRound.text = `${rounds}${LT('回合#100549')}`;
    this.#drawGames(match);
    ui.btnLook.visible = ui.btnData.visible = games.length === 1;
    ui.btnFormat.visible = lineUp !== undefined && winner === undefined;
    // Betting is over for a match without a phase and for one that has a winner.
    this.#drawBets(bets, !phase || winner !== undefined);
    fitSnugly(this);
  }
  #drawGames({ games, kind, watch }: Match) {
    const { boxGames, listGames } = this.ui;
    boxGames.visible = games.length > 1;
    if (!boxGames.visible) return;
    for (const { record: recordindex } of games) {
      if (kind === undefined || this.#fights.has(recordindex)) continue;
      // The undefined entry marks a request on its way: has() is then true, and redraws do not
      // send it again.
      this.#fights.set(recordindex, undefined);
      send(Cmd.replay, { opttype: VideoOperType.REQ_REPLAY, fightresulttype: kind, recordindex });
    }
    // A winner given by the match goes first; the record only fills in a missing one.
    const winners = games.map(({ record, winner = this.#fights.get(record)?.winner }) => winner);
    // Counts the games a side has won among the first `until`. Winners 0, 1, 0 give the scores
    // 1:0, 1:1 and 2:1. A game whose winner is not yet known counts for neither side and shows no
    // score.
    const won = (side: Side, until: number) => winners.slice(0, until).filter((winner) => winner === side).length;
    listGames.array = games.map(({ record }, n) => ({
      number: n + 1,
      winner: winners[n],
      rounds: this.#fights.get(record)?.rounds,
      time: this.#fights.get(record)?.time,
      watch: () => watch(record, false),
      score: winners[n] === undefined ? '' : `${won(0, n + 1)}:${won(1, n + 1)}`,
    }));
  }
  #drawBets(bets: Betting | undefined, over: boolean) {
    const { ui } = this;
    const { popularity, side, purse, closed, open = false } = bets ?? {};
    const [left, right] = popularity ?? [0, 0];
    // The part of the left side: 30 against 10 gives 0.75. With no bets at all the bar stands in
    // the middle, which also avoids dividing by zero.
    const share = left + right ? left / (left + right) : 0.5;
    ui.boxBets.visible = ui.btnRecord.visible = bets !== undefined;
    if (purse) ui.imgCoin.coinType = purse.coin;
    ui.labHeld.text = String(purse?.held ?? 0);
    ui.boxPop.visible = popularity !== undefined;
    ui.labLeft.text = String(left);
    ui.labRight.text = String(right);
    clock.tween(ui.prgPop, { value: share }, MOVES);
    for (const [n, button] of [ui.btnQuizLeft, ui.btnQuizRight].entries()) {
      button.label = LT(side === n ? '已竞猜' : '竞猜');
      // Disabled for good once the match is over or the bet is made; a round that is not open yet
      // only grays the button.
      button.disabled = over || (closed ?? false);
      button.gray = !open;
    }
  }
}
// A missing fighter is shown as a bye. `won` has three states: undefined hides the mark, while
// true and false choose its picture.
cell('RaceBox', (k, { fighter, won }) => {
  k.name.text = fighter?.name ?? LT('轮空');
  k.cp.text = fighter?.power ? LT('战力：#100303') + ShowPower(fighter.power) : '';
  k.me.visible = fighter?.mine ?? false;
  k.state.visible = won !== undefined;
  showPicture(k.state, won ? 'img_sheng.png' : 'img_bai.png');
});
function showLineUp(field: guanjunsai2UI['fmtLeft'], heroes: LineUp, foes: boolean, own: boolean) {
  const { ui } = field;
  const places = [ui.item0, ui.item1, ui.item2, ui.item3, ui.item4, ui.item5, ui.item6, ui.item7, ui.item8, ui.item9];
  field.dataSource = { heroes, foes, fixed: !own };
  // A tap outside all places gives index -1, so the hero is undefined and openHero does nothing. A
  // hole in the line-up ends the same way.
  field.tap = ({ target }) => openHero(heroes[places.findIndex((place) => place.holds(target))]);
}
function openHero(hero: Hero | undefined) {
  // Heroes built from a fight record carry no `display`, so tapping them opens nothing.
  const { display, LB: tpl } = hero ?? {};
  if (display && tpl) GlobalRef.MgrCardInfo.OpenCardLay({ display, onlyId: display.cardonlyid, tpl });
}
cell('MatchGame', (k, { number, winner, score, rounds, time, watch }) => {
  k.labGame.text = `第${number}局 ${score}`;
  k.labRounds.text = rounds ? rounds + LT('回合#100549') : '';
  k.labTime.text = time ? momentText('[yy]-[momo]-[dd] [hh]:[mm]', time) : '';
  k.imgWon.visible = winner !== undefined;
  // Seen from the left side: winner 0 takes the second picture, 1 the first. Undefined would also
  // take the second, but the line above hides it.
  showPicture(k.imgWon, winner ? 'img_bai.png' : 'img_sheng.png');
  k.btnLook.tap = watch;
});
