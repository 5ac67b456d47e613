// The treasure hunt: a tower of floors, whose prizes are won one by one. The grand prize opens the next floor.
import { Cmd, type CmdIn } from '#gen/net';
import { TplCBG, TplReCharge } from '#gen/tables';
import { cangbaogezi3UI, cangbaogeziUI } from '#gen/ui';
import {
  cell,
  costOf,
  EconomySrv,
  FlowTextUtils,
  GlobalRef,
  type IdCount,
  LT,
  lacks,
  MgrActBase,
  MgrCmn,
  once,
  PanelIntro,
  PlatformInterface,
  row,
  rows,
  set,
  showReward,
  TipBox,
  ToChinaNum,
} from '#kit';
import { again, runLight, type Scene, Show } from '../Show.ts';
import { Hunt } from './Hunt.ts';

/** Draws after which the player need not watch any more. */
const KNOWS = 5;
const GRAND = 0;
const GLOWS = 1200;
/** From the place of a prize to the frame around it. */
const FRAME_X = 21;
/** The light makes so many steps at least, and becomes slower: milliseconds from so many steps on. */
const STEPS = 20;
const PACES = [
  [19, 400],
  [16, 200],
  [11, 100],
  [1, 50],
] as const;
const pace = (nth: number) => PACES.find(([from]) => nth > from)?.[1] ?? 0;

interface Floor {
  tpl: TplCBG;
  /** Where the player is, and what he has won there. */
  now: number;
  won: readonly boolean[];
}
interface Prize extends IdCount {
  grand: boolean;
  won: boolean;
  locked: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    CBGSummonBox: Floor;
    CBGRwdGrid: Prize;
    CBGPrevRound: { turn: number; items: readonly IdCount[] };
  }
}
export class CBGSumAct extends MgrActBase<cangbaogezi3UI> {
  static getMe = once(() => new CBGSumAct(cangbaogezi3UI));
  readonly show = new Show(this);
  /** What is shown: it waits while a draw is out, and until its light has stopped. */
  #shown: CmdIn['28.50'] | undefined;
  #out = false;
  #round = 0;
  /** The floor that the list was moved to. */
  #at = 0;
  override on = this.msgs({
    '2.47': () => {
      this.#out = false;
    },
    '2.6:28.49': (b) => this.#drawn(b),
  });
  override onOpen = this.whileOpen({
    hunted: () => this.Redraw(),
    ownedChanged: () => this.Redraw(),
  });
  override tap = this.taps({
    btnSum: () => this.#dig(),
    btnbale: () => {
      const goods = row(TplReCharge, this.#floor?.bale ?? 0);
      if (goods) EconomySrv.gotoPrepay(goods);
    },
    btnCha: () => CBGPrevTip.getMe().open(rows(TplCBG, { periods: this.#period })),
    btnIntro: () => PanelIntro.getMe().showDescStr(this.act.tpl.desc),
  });
  override MgrInit() {
    Hunt.getMe(); // it listens from the start
  }
  override RedDot() {}
  get #period() {
    return this.act.lines[0]?.param3 ?? 0;
  }
  /** After the last round that one stays, with all its prizes won. */
  get #floors() {
    const last = rows(TplCBG, { periods: this.#period }).at(-1)?.turn ?? 1;
    return rows(TplCBG, { periods: this.#period, turn: Math.min(this.#shown?.curround ?? 1, last) });
  }
  /** Where the player is; nowhere once he has won it all. */
  get #floor() {
    const { curround = 1, curfloor = 1 } = this.#shown ?? {};
    return this.#floors.filter(({ turn }) => turn === curround)[curfloor - 1];
  }
  /** What is dug after a prize: the grand one leads on to the next floor, or the next round. */
  #after(goal: number) {
    const floors = rows(TplCBG, { periods: this.#period });
    const floor = this.#floor;
    return floor && floors[floors.indexOf(floor) + Number(goal === GRAND)];
  }
  /** By place, whether it was won; the bits count from 1. */
  #won({ rwds }: TplCBG) {
    const bits = this.#shown?.awardgotbit ?? 0;
    return rwds.map((_, at) => (bits & (1 << (at + 1))) !== 0);
  }
  override Opened() {
    super.Opened();
    this.#out = false;
  }
  override DrawUI() {
    if (!this.#out && !this.show.runs) this.#shown = Hunt.getMe().told;
    const { ui } = this;
    const shown = this.#shown;
    const floor = this.#floor;
    const floors = this.#floors;
    if (!shown) return;
    const now = floor ? shown.curfloor : floors.length + 1;
    if (floor && this.#round && this.#round < shown.curround) this.untilClosed.once(0, this.#tellRound);
    this.#round = shown.curround;
    ui.labRound.text = LT('第&0&轮#101979', ToChinaNum(floors[0]?.turn ?? 1));
    ui.listRwd.array = [...floors].reverse().map((tpl) => ({ tpl, now, won: this.#won(tpl) }));
    if (this.#at !== now) ui.listRwd.scrollTo(Math.max(0, floors.length - now));
    this.#at = now;
    ui.checkSkip.visible = shown.totaldrawcount >= KNOWS;
    ui.boxCost.visible = floor !== undefined;
    ui.boxCost.dataSource = floor?.coin && costOf(floor.coin);
    set(ui.btnSum, { label: floor ? '探宝' : '已全部获得', disabled: !floor });
    const forSale = floor !== undefined && floor.bale > 0 && !shown.awardgotbit;
    set(ui.btnbale, { visible: forSale, disabled: this.#out || this.show.runs }); // a draw on its way may have opened the floor
  }
  /** After the prize that has ended the last one; in passing to who digs on at once, as the next prize is on its way to him. */
  #tellRound = () => {
    const words = LT('恭喜完成本轮探宝，新的一轮已经开启！');
    const tell = () =>
      this.untilClosed.once(0, () =>
        this.#out || this.show.runs ? FlowTextUtils.message(words) : void TipBox.STip(words, undefined, { only: true }),
      );
    const prizes = GlobalRef.LayGotEasy;
    if (prizes.isOpen) prizes.setCloseFunc(tell);
    else tell();
  };
  #drawn({ code, parm1, items }: CmdIn['2.6']) {
    const goal = Number(parm1) - 1;
    this.#out = false;
    if (code) return this.Redraw();
    const next = this.#after(goal);
    this.show.play(
      items,
      this.view && !this.ui.checkSkip.selected ? this.#run(goal) : undefined,
      next && again(false, () => this.#dig(), next.coin ? costOf(next.coin) : undefined),
    );
  }
  #dig() {
    const coin = this.#floor?.coin;
    if (PlatformInterface.getMe().isOrdering()) return; // it may be this floor that he pays for
    if (!this.show.runs && coin && lacks(costOf(coin))) return GlobalRef.s_CangBaoge.openShop();
    this.#out ||= !this.show.runs;
    this.show.ask(Cmd.drawPavilion, {});
    this.Redraw();
  }
  /** The light runs on the floor that was drawn from, over what was left there. */
  #run(goal: number): Scene {
    return (over) => {
      const floor = this.#floor;
      const box = this.ui.listRwd.cell(this.#floors.length - (this.#shown?.curfloor ?? 1));
      if (!floor || !box) return over();
      const { frame, rwds } = box.ui;
      const left = this.#won(floor).flatMap((won, at) => (won ? [] : at));
      const light = (n: number) => {
        frame.visible = true;
        const at = left[n] ?? 0;
        rwds.reveal(at);
        frame.x = rwds.x + at * rwds.pitch - rwds.scrollBar.value + FRAME_X;
      };
      this.ending(() => {
        frame.visible = false;
      });
      runLight(this, { cells: left.length, goal: left.indexOf(goal), least: left.length > 1 ? STEPS : 1, pace, light }, () => {
        if (goal !== GRAND) return over();
        for (const [at, prize] of rwds.cells.entries()) prize.ui.zhao.visible = left.includes(at);
        this.untilClosed.once(GLOWS, over);
      });
    };
  }
}
cell('CBGSummonBox', (k, { tpl, now, won }) => {
  k.floor.text = `${ToChinaNum(tpl.floor)}层`;
  k.frame.visible = false;
  k.rwds.array = tpl.rwds.map((item, at) => ({
    ...item,
    grand: at === GRAND,
    locked: tpl.floor > now,
    won: tpl.floor < now || (tpl.floor === now && (won[at] ?? false)),
  }));
});
cell('CBGRwdGrid', (k, { id, cnt, grand, won, locked }, self) => {
  showReward({ ctn: k.ctn, name: k.name }, { id, cnt, setGray: won }, self);
  k.super.visible = grand;
  k.lock.visible = locked;
  k.zhao.visible = false;
});

/** The grand prizes of all rounds. */
export class CBGPrevTip extends MgrCmn<cangbaogeziUI> {
  static getMe = once(() => new CBGPrevTip(cangbaogeziUI));
  #floors: readonly TplCBG[] = [];
  open(floors: readonly TplCBG[]) {
    this.#floors = floors;
    this.TurnOn();
  }
  override DrawUI() {
    const rounds = [...new Set(this.#floors.map(({ turn }) => turn))];
    this.ui.listRwds.array = rounds.map((turn) => ({
      turn,
      items: this.#floors.filter((floor) => floor.turn === turn).flatMap(({ rwds }) => rwds[GRAND] ?? []),
    }));
  }
}
cell('CBGPrevRound', (k, { turn, items }) => {
  k.lab.text = LT('第&0&轮#101979', ToChinaNum(turn));
  k.listItem.array = items;
});
