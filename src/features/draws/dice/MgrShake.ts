// A board of prizes and a die: each roll wins some of them, and points that lead to further rewards.
import { Cmd, type CmdIn } from '#gen/net';
import { ShakeListTpl } from '#gen/tables';
import { ShakeOnceUI } from '#gen/ui';
import {
  ActivityDefine,
  affords,
  askOnce,
  ButtonIdDefine,
  CommonColor,
  clock,
  cStr,
  GlobalRef,
  html,
  LT,
  ladderOf,
  once,
  ResTypeEm,
  rows,
  ShowCoinStr,
  showPicture,
} from '#kit';
import { Lottery, openLadder, showLog, showNext } from '../Lottery.ts';
import { Ring } from '../Ring.ts';
import type { Scene } from '../Show.ts';

const PRICE = { itemID: 430_008, cost: 1 };
/**
 * The points are a resource the player owns, so they come from his holdings and not from the
 * message 28.149.
 */
const SCORE = 54;
const CELLS = 18;
/** Rolls after which the player need not watch any more. */
const KNOWS = 5;
/** Milliseconds that a falling die shows a face. */
const FACE = 90;
/** How long it falls. */
const FALL = 900;
/** The light stays on a cell for so long. */
const PACE = 60;
/** A look at what was won. */
const LOOK = 600;
const { CC_Brown_L: INK, CC_Lianglv: MARK } = CommonColor;

/**
 * A roll is asked for by Btn_ten and answered by 2.6:28.148, which #rolled turns into cells of the
 * ring and a scene for the show. The standing figures come separately with 28.149. Points and dice
 * are read from what the player owns, so a change there also redraws the window and its dots.
 */
export class MgrShake extends Lottery<ShakeOnceUI> {
  static getMe = once(
    () => new MgrShake(ShakeOnceUI, { big: [ActivityDefine.AD_Shake], listed: true, dot: 'RedEm_Shake', icon: ButtonIdDefine.BID_Shake }),
  );
  /** Points of the last roll. */
  dicenum = 1;
  #told: CmdIn['28.149'] | undefined;
  /**
   * Made in InitLay, so it is undefined before the window is first built, and each use has to
   * allow for that.
   */
  #ring: Ring | undefined;
  override on = this.msgs({
    '28.149': (b) => {
      this.#told = b;
      this.light();
      this.Redraw();
    },
    ownedChanged: () => this.#owned(),
    '13.40': () => this.Redraw(),
    '2.6:28.148': (b) => b.code || this.#rolled(b),
  });
  override onOpen = this.whileOpen({ '28.151': ({ loginfos }) => showLog(loginfos.map((one) => ({ ...one, playername: '' }))) });
  override tap = this.taps({
    // If the player is short of a die, the first call returns something truthy and no roll is
    // sent.
    Btn_ten: () => this.short(PRICE) || this.show.ask(Cmd.rollDice, {}),
    BtnRwd: () => askOnce(Cmd.diceLog, {}),
    BtnShop: () => this.bring(),
    ProBox: () => openLadder(this.#ladder, () => this.#score, '当前积分', '', { whole: true }),
  });
  /** Tasks bring dice. */
  protected override bring() {
    GlobalRef.s_ShakeDice.openlay(this.tasks?.tpl.mainID ?? 0);
  }
  /**
   * The order of the parts matters: the ladder of points is the second and the tasks are the
   * third.
   */
  get #ladder() {
    return this.parts[1];
  }
  get tasks() {
    return this.parts[2];
  }
  get #score() {
    return ResTypeEm.GetOwnResNum(SCORE) ?? 0;
  }
  get #goals() {
    return this.#ladder ? ladderOf(this.#ladder, this.#score, { whole: true }).goals : [];
  }
  /**
   * The first line of the event names the phase whose prizes lie on the board; without an event
   * phase 0 is looked up.
   */
  get #cells() {
    return rows(ShakeListTpl, { phase: this.act?.lines[0]?.param3 ?? 0 });
  }
  protected override get calls() {
    return affords(PRICE);
  }
  #owned() {
    this.light();
    this.Redraw();
  }
  protected override changed() {
    super.changed();
    this.dot(this.dotOf(this.tasks), 'RedEm_Dice');
    this.dot(this.dotOf(this.#ladder), 'RedEm_JIFENN');
  }
  override InitLay() {
    this.#ring = new Ring(this, CELLS);
  }
  override DrawUI() {
    const { ui } = this;
    // Before the server has told anything the figures are 0, which also keeps Btn_pass hidden.
    const { rechargeyb = 0, rechargedicegot = 0, totaldicecount = 0 } = this.#told ?? {};
    const yb = (amount: string) => cStr(amount + LT('元宝'), MARK, 20);
    const dice = (count: number) => cStr(`${LT('骰子')}*${count}`, MARK, 20);
    const ink = (words: string) => cStr(words, INK, 20);
    this.#ring?.show(this.#cells.flatMap(({ rwd }) => rwd[0] ?? []));
    // During a show the falling die sets its own picture. As dicenum already holds the result by
    // then, a redraw would give it away too early.
    if (!this.show.runs) showPicture(ui.Diceimg, `touzi${this.dicenum}.png`);
    ui.boxCost.dataSource = PRICE;
    ui.DescHtml.html = html`${ink(LT('活动期间每充值'))}${yb(this.act?.lines[0]?.param4Desc ?? '')}${ink(LT('，可获得'))}${dice(1)}<br/>${ink(LT('已累计充值'))}${yb(ShowCoinStr(rechargeyb))}${ink(LT('，已获得'))}${dice(rechargedicegot)}`;
    ui.Btn_pass.visible = totaldicecount >= KNOWS;
    this.#drawNext();
  }
  /** The reward to be had, or else the next one. */
  #drawNext() {
    const { icon, num: count, progress } = this.ui;
    const goals = this.#goals;
    // When every reward has been taken the last one stays on show, so the icon does not go blank.
    const next = goals.find(({ can }) => can) ?? goals.find(({ got }) => !got) ?? goals.at(-1);
    const picture = showNext({ icon, count, progress }, next?.tpl, this.#score);
    if (picture) picture.clickEnable = false;
    // Until the details have arrived the list of goals is empty, and would put out a dot that may
    // be right.
    if (this.#ladder?.detail)
      this.dot(
        goals.some(({ can }) => can),
        'RedEm_JIFENN',
      );
  }
  #rolled({ parm1, items, erritems }: CmdIn['2.6']) {
    // The server names rows by their index value, while the ring needs positions. If the rows had
    // the indices 101, 102 and 103, winning 101 and 103 would give [2, 0], highest position first.
    const won = erritems.map((index) => this.#cells.findIndex((one) => one.index === Number(index))).sort((a, b) => b - a);
    this.dicenum = Number(parm1);
    // Without an open window, or with Btn_pass ticked, there is no scene. The ring does not run
    // then, so the next line marks the cells directly.
    this.show.play(items, this.view && !this.ui.Btn_pass.selected ? this.#roll(won) : undefined);
    if (!this.show.runs) this.#ring?.mark(won);
  }
  /**
   * The die and the light on the ring run side by side, and the scene is over a moment after the
   * light is done. The timers and the tween hang on untilClosed, so they do not outlive the
   * window.
   */
  #roll(won: readonly number[]): Scene {
    return (over) => {
      const { Diceimg } = this.ui;
      const began = clock.now;
      const { untilClosed } = this;
      untilClosed.tween(Diceimg, { rotation: 360 }, FALL, {
        ease: 'quadOut',
        done: () => {
          // A full turn looks like none; back at 0, the next roll can turn to 360 again.
          Diceimg.rotation = 0;
        },
      });
      untilClosed.loop(
        FACE,
        () => {
          const gone = clock.now - began;
          const falls = gone < FALL;
          // While it falls, the faces go round in order: after 270 ms, 270 / 90 = 3 gives face 4.
          // From 900 ms on the rolled number shows, and the loop ends itself by its name.
          showPicture(Diceimg, `touzi${falls ? 1 + (Math.floor(gone / FACE) % 6) : this.dicenum}.png`);
          if (!falls) untilClosed.clear('fall');
        },
        'fall',
      );
      // The light moves on every 60 ms; once it has finished, 600 ms remain for a look before the
      // show goes on.
      this.#ring?.run(
        won,
        () => PACE,
        () => untilClosed.once(LOOK, over),
      );
    };
  }
}
