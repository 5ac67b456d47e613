// A card whose cover is rubbed off with a finger; the prize lies below it.
import { Cmd, type CmdIn } from '#gen/net';
import { guakaresultUI } from '#gen/ui';
import { affords, lacks, MgrCmn, once, ResTypeEm, type Touch } from '#kit';
import { again, Show } from '../Show.ts';
import { Ask, bracketed } from './tickets.ts';

const CARD = { coinType: ResTypeEm.RTE_GUAGUAcard, cost: 1 };
const RADIUS = 26;
/** The finger's way from one hole to the next. */
const STEP = 20;
interface Hole {
  pie: { x: number; y: number; radius: number };
}
const holeAt = (x: number, y: number): Hole => ({ pie: { x, y, radius: RADIUS } });

export class MgrCardresult extends MgrCmn<guakaresultUI> {
  static getMe = once(() => new MgrCardresult(guakaresultUI));
  override cfg = { free: true };
  readonly #show = new Show(this);
  #holes: Hole[] = [];
  #pressed = false;
  /** One card at each opening; one that was refused may be tried again. */
  #asked = false;
  #won: CmdIn['28.166'] | undefined;
  /** Lifts the cover, once the finger is up. */
  #lift: (() => void) | undefined;
  override on = this.msgs({
    '28.166': (b) => this.myNumbers(b),
    '2.6:28.167': ({ code }) => {
      if (code) this.#asked = false;
    },
    '2.47': () => {
      if (!this.isOpen || !this.#asked || this.#won) return;
      if (affords(CARD))
        this.cardNumbers(); // that one may be used up
      else this.TurnOff();
    },
  });
  override onOpen = this.whileOpen({ ownedChanged: () => this.Redraw() });
  override tap = this.taps({ btnMore: () => this.cardNumbers() });
  cardNumbers() {
    this.#won = this.#lift = undefined;
    this.#asked = this.#pressed = false;
    this.#holes = [];
    if (this.isOpen) this.Redraw();
    else this.TurnOn();
  }
  override InitLay() {
    const { guaJiang } = this.ui;
    guaJiang.on('press', (touch) => {
      this.#pressed = true;
      this.#holes.push(holeAt(...guaJiang.fromStage(touch.x, touch.y)));
      this.#cover();
      if (this.#asked) return;
      this.#asked = true;
      this.#show.ask(Cmd.scratchCards, { type: Ask.scratch });
    });
    guaJiang.on('move', (touch) => this.#pressed && this.#rub(touch));
    guaJiang.on('release', () => {
      this.#pressed = false;
      this.#lift?.();
    });
  }
  /** However fast the finger is, it leaves one stroke. */
  #rub(touch: Touch) {
    const { guaJiang } = this.ui;
    const [x, y] = guaJiang.fromStage(touch.x, touch.y);
    const from = this.#holes.at(-1)?.pie ?? { x, y };
    const way = Math.hypot(x - from.x, y - from.y);
    for (let at = STEP; at <= way; at += STEP)
      this.#holes.push(holeAt(from.x + ((x - from.x) * at) / way, from.y + ((y - from.y) * at) / way));
    if (way >= STEP) this.#cover();
  }
  #cover() {
    this.ui.guaJiang.mask = { inverse: true, shapes: [...this.#holes] };
  }
  /** The prize shows through the holes at once; the cover goes when the finger is up. */
  myNumbers(won: CmdIn['28.166']) {
    const items = won.items;
    this.#won = won;
    this.#show.play(
      items,
      (over) => {
        this.#lift = over;
        if (!this.#pressed) over();
      },
      again(false, () => lacks(CARD) || this.cardNumbers(), CARD),
    );
    this.Redraw();
  }
  override DrawUI() {
    const { myNums, listRmbRwd, guaJiang, labFoot, btnMore } = this.ui;
    const won = this.#won;
    const items = won?.items ?? [];
    const { cellWidth, spaceX } = listRmbRwd;
    const width = items.length * (cellWidth + spaceX) - spaceX;
    myNums.text = won ? bracketed(won.number) : '';
    listRmbRwd.array = items;
    listRmbRwd.x = Math.max(0, (guaJiang.width - width) / 2);
    guaJiang.visible = !won || this.#show.runs;
    labFoot.visible = guaJiang.visible;
    btnMore.visible = !guaJiang.visible && affords(CARD);
    this.#cover();
  }
}
