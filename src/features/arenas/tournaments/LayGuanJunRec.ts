// A match: who stands where on both sides, what can be bet on it, and its fights to watch again.
import type { CmdIn, Id } from '#gen/net';
import { guanjunsai2UI } from '#gen/ui';
import { cell, clock, EntityCard, fitSnugly, GlobalRef, LT, MgrCmn, once, send, showPicture, VideoOperType } from '#kit';
import type { Fighter, Game, Hero, LineUp, Match, Side } from './Match.ts';

/** What the player can do about the outcome of a match. */
export interface Bets {
  /** So many are for either side. */
  readonly popularity?: readonly [number, number];
  /** The side that he has bet on. */
  readonly side?: Side | undefined;
  /** Nothing more can be added. */
  readonly closed?: boolean;
  bet(side: Side): void;
  list(): void;
}
export interface Shown {
  readonly match: Match;
  /** What goes on, and until when, in seconds of server time. */
  readonly phase?: { readonly name: string; readonly ends: number } | undefined;
  readonly bets?: Bets | undefined;
  /** The line-up that fights in the player's own match. */
  readonly lineUp?: number;
  /** What tells exactly how both sides stand. */
  readonly asks?: '16.62' | '31.91';
}
declare module '#gen/ui' {
  interface CellRecords {
    RaceBox: { readonly fighter: Fighter | undefined; readonly won: boolean | undefined };
    MatchGame: Game & { readonly number: number; readonly score: string; readonly rounds: number | undefined; watch(): void };
  }
}
const MOVES = 1000;

export class LayGuanJunRec extends MgrCmn<guanjunsai2UI> {
  static getMe = once(() => new LayGuanJunRec(guanjunsai2UI));
  #source: () => Shown | undefined = () => undefined;
  /** Told for one match. */
  #lineUps: { match: Id; sides: readonly LineUp[] } = { match: 0, sides: [] };
  /** Rounds by records; nothing while one is on its way. */
  readonly #rounds = new Map<Id, number | undefined>();
  readonly #time = this.clock('labTime', { steps: [[0, '[hour]:[mm]:[ss]#101882']] });
  override on = this.msgs({
    '16.62': (told) => this.#learn(told),
    '31.91': (told) => this.#learn(told),
    '2.72': ({ recordindex, fightrecord }) => {
      if (!this.#rounds.has(recordindex) || !fightrecord) return;
      this.#rounds.set(recordindex, fightrecord.newroundsize);
      this.Redraw();
    },
  });
  override onOpen = this.whileOpen({ formatrefresh: () => this.Redraw() });
  override tap = this.taps({
    btnFormat: () => GlobalRef.s_FormationMgr?.Open(this.#source()?.lineUp ?? 0),
    btnQuizLeft: () => this.#source()?.bets?.bet(0),
    btnQuizRight: () => this.#source()?.bets?.bet(1),
    btnRecord: () => this.#source()?.bets?.list(),
    btnLook: () => this.#watch(false),
    btnData: () => this.#watch(true),
  });

  /** `source` is asked at each change; without a match the window closes. */
  Show(source: () => Shown | undefined) {
    this.#source = source;
    return source() !== undefined && this.TurnOn();
  }
  shows(source: () => Shown | undefined) {
    return this.isOpen && this.#source === source;
  }
  get match() {
    return this.#source()?.match;
  }
  override Opened() {
    this.#lineUps = { match: 0, sides: [] };
  }
  #watch(statistics: boolean) {
    const { match } = this;
    const [game] = match?.games ?? [];
    if (game) match?.watch(game.record, statistics);
  }
  #learn({ leftside, rightside }: CmdIn['16.62']) {
    const sides = [leftside, rightside].map((side) => {
      const heroes: Hero[] = [];
      for (const { cardinfo, cardpos, isafcard } of side?.cardinfos ?? []) {
        if (!cardinfo || isafcard) continue;
        heroes[cardpos] = Object.assign(new EntityCard({ cardid: cardinfo.cardid, cardlev: cardinfo.cardlev }), { display: cardinfo });
      }
      return heroes;
    });
    this.#lineUps = { ...this.#lineUps, sides };
    this.Redraw();
  }
  #ask({ match, asks }: Shown) {
    if (match.id === this.#lineUps.match) return;
    this.#lineUps = { match: match.id, sides: [] };
    if (asks) send(asks, { battletmpid: match.id });
  }

  override DrawUI() {
    const shown = this.#source();
    const { ui } = this;
    if (!shown) return this.TurnOff();
    this.#ask(shown);
    const { match, phase, bets, lineUp } = shown;
    const { winner, games, sides, rounds } = match;
    ui.RoundGrade.text = match.title;
    ui.boxClock.visible = phase !== undefined;
    ui.labRoundPeriod.text = phase?.name ?? '';
    if (phase) this.#time.runTo(phase.ends);
    for (const [n, [box, field]] of [[ui.boxLeft, ui.fmtLeft] as const, [ui.boxRight, ui.fmtRight] as const].entries()) {
      const fighter = sides[n];
      const now =
        fighter?.mine && winner === undefined && lineUp !== undefined ? GlobalRef.s_FormationMgr?.GetHerosInType(lineUp, true) : undefined;
      const told = now ?? this.#lineUps.sides[n];
      box.dataSource = { fighter, won: winner === undefined ? undefined : winner === n };
      showLineUp(field, told?.length ? told : (fighter?.heroes ?? []), n === 1);
    }
    ui.labRound.visible = Boolean(rounds && winner !== undefined);
    ui.labRound.text = `${rounds}${LT('回合#100549')}`;
    this.#drawGames(match);
    ui.btnLook.visible = ui.btnData.visible = games.length === 1;
    ui.btnFormat.visible = lineUp !== undefined && winner === undefined;
    this.#drawBets(bets, winner !== undefined);
    fitSnugly(this);
  }
  #drawGames({ games, kind, watch }: Match) {
    const { boxGames, listGames } = this.ui;
    const won = (side: Side, until: number) => games.slice(0, until).filter(({ winner }) => winner === side).length;
    boxGames.visible = games.length > 1;
    if (!boxGames.visible) return;
    for (const { record: recordindex } of games) {
      if (kind === undefined || this.#rounds.has(recordindex)) continue;
      this.#rounds.set(recordindex, undefined);
      send('2.70', { opttype: VideoOperType.REQ_REPLAY, fightresulttype: kind, recordindex });
    }
    listGames.array = games.map((game, n) => ({
      ...game,
      number: n + 1,
      rounds: this.#rounds.get(game.record),
      watch: () => watch(game.record, false),
      score: game.winner === undefined ? '' : `${won(0, n + 1)}:${won(1, n + 1)}`,
    }));
  }
  #drawBets(bets: Bets | undefined, over: boolean) {
    const { ui } = this;
    const { popularity, side, closed } = bets ?? {};
    const [left, right] = popularity ?? [0, 0];
    const share = left + right ? left / (left + right) : 0.5;
    ui.boxBets.visible = ui.btnRecord.visible = bets !== undefined;
    ui.boxPop.visible = popularity !== undefined;
    ui.labLeft.text = String(left);
    ui.labRight.text = String(right);
    clock.tween(ui.prgPop, { value: share }, MOVES);
    for (const [n, button] of [ui.btnQuizLeft, ui.btnQuizRight].entries()) {
      button.label = LT(side === n ? '已竞猜' : '竞猜');
      button.disabled = over || (closed ?? false);
    }
  }
}
cell('RaceBox', (k, { fighter, won }) => {
  k.name.text = fighter?.name ?? LT('轮空');
  k.cp.text = fighter?.power ? LT('战力：#100303') + fighter.power : '';
  k.state.visible = won !== undefined;
  showPicture(k.state, won ? 'img_sheng.png' : 'img_bai.png');
});
function showLineUp(field: guanjunsai2UI['fmtLeft'], heroes: LineUp, foes: boolean) {
  const { ui } = field;
  const places = [ui.item0, ui.item1, ui.item2, ui.item3, ui.item4, ui.item5, ui.item6, ui.item7, ui.item8, ui.item9];
  field.dataSource = { heroes, foes };
  field.tap = ({ target }) => openHero(heroes[places.findIndex((place) => place.holds(target))]);
}
function openHero(hero: Hero | undefined) {
  const { display, LB: tpl } = hero ?? {};
  if (display && tpl) GlobalRef.MgrCardInfo?.OpenCardLay({ display, onlyId: display.cardonlyid, tpl });
}
cell('MatchGame', (k, { number, winner, score, rounds, watch }) => {
  k.labGame.text = `第${number}局 ${score}`;
  k.labRounds.text = rounds ? rounds + LT('回合#100549') : '';
  k.imgWon.visible = winner !== undefined;
  showPicture(k.imgWon, winner ? 'img_bai.png' : 'img_sheng.png');
  k.btnLook.tap = watch;
});
