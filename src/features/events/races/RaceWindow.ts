// The window of a race between servers: who leads, how far the player is, what there is to win and to buy.
import { TplCrossActRwd } from '#gen/tables';
import { huodongzi8UI } from '#gen/ui';
import {
  cell,
  figureOf,
  type Hub,
  idsOf,
  LT,
  leadTo,
  MgrSingleActBase,
  type Msgs,
  moneyPacks,
  PanelRMBGift,
  Parse2Itm,
  PlatformInterface,
  Ranking,
  type RankRecord,
  rows,
  ShowCoinStr,
  showDesc,
  showFigure,
  showRank,
  type TextName,
  tiersOf,
  wordsOf,
} from '#kit';

/** What sets one race apart from the next. */
export interface Race extends Hub {
  /** The board that it is run on, and the type of its prizes. */
  rank: number;
  prizes: number;
  /** Tells how far the player is. */
  counter: (count: (value: number) => void) => Msgs;
  title: string;
  intro: TextName;
  /** Behind the values of the first three. */
  unit: TextName;
  /** Before the player's own value. */
  own?: string;
  packs?: TextName;
  /** Where the race is run. */
  link?: { name: string; go: () => unknown };
}

export class RaceWindow extends MgrSingleActBase<huodongzi8UI> {
  readonly #ranking: Ranking;
  #value = 0;
  constructor(readonly race: Race) {
    super(huodongzi8UI, race);
    this.#ranking = new Ranking(race.rank, { across: true });
    this.on = this.msgs({
      ...race.counter((value) => {
        this.#value = value;
        this.Redraw();
      }),
      '16.2': (b) => {
        if (!this.#ranking.take(b)) return;
        this.#ranking.update(this.#shown);
        this.Redraw();
      },
    });
    this.onOpen = this.whileOpen({ lecgiftchange: () => this.#ranking.ask() });
  }
  override tap = this.taps({
    btnIntro: () => showDesc(this.race.intro),
    labRankDetail: () => this.#ranking.show(this.#shown),
    btnRwd: () => this.#ranking.show(this.#shown, true),
    btnGift: () => PanelRMBGift.getMe().open({ title: wordsOf(this.race.packs ?? ''), packs: () => moneyPacks(this.#packs) }),
    btnStone: () => this.race.link && leadTo(this.race.link.go),
  });
  get #shown() {
    const { prizes: actType, rank: type, title } = this.race;
    return { title: wordsOf(title), val: this.#value, reached: true, tiers: tiersOf(rows(TplCrossActRwd, { actType, type })) };
  }
  /** Its first line tells what is sold, and what there is to win. */
  get #packs() {
    return idsOf(this.act?.lines[0]?.bgRes);
  }
  protected override choose(open: Parameters<MgrSingleActBase['choose']>[0]) {
    return open.find(({ subType }) => subType === 1);
  }
  /** There is nothing to be claimed: it wants attention only until it was opened once. */
  protected override light() {
    super.light(false);
  }
  override Opened() {
    super.Opened();
    this.#ranking.ask();
    this.ChkRD();
  }
  override DrawUI() {
    const { ui, race, act } = this;
    const { entries, tops } = this.#ranking;
    ui.labTitle.text = wordsOf(race.title);
    ui.htmlDesc.html = act?.tpl.desc ?? '';
    ui.listRwd.array = Parse2Itm(act?.lines[0]?.plain ?? '', '|', ':');
    ui.listRank.array = [0, 1, 2].map((n) => ({ rank: n + 1, unit: LT(race.unit), entry: tops[n] }));
    ui.listMore.array = entries.slice(3).map((entry) => ({ ...entry, text: ShowCoinStr(entry.dwValue ?? 0) + LT(race.unit) }));
    ui.labNumTitle.text = wordsOf(race.own ?? '我的积分：');
    ui.labNum.text = ShowCoinStr(this.#value);
    ui.btnGift.visible = race.packs !== undefined && this.#packs.length > 0;
    ui.btnStone.visible = race.link !== undefined;
    if (race.link) ui.btnStone.label = wordsOf(race.link.name);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    YBPayRankTopBox: { rank: number; unit: string; entry: RankRecord | undefined };
  }
}
cell('YBPayRankTopBox', (k, { rank, unit, entry }) => {
  showRank(k.imgRank, undefined, rank);
  showFigure(k.model, entry && figureOf(entry));
  k.labName.text = entry ? PlatformInterface.getMe().unSrvName(entry.szName ?? '') : LT('虚位以待#100318');
  k.labFloor.text = entry?.dwValue ? `[${ShowCoinStr(entry.dwValue)}${unit}]` : '';
});
