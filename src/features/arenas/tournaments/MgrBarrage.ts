// What players say about the tournaments runs over the middle of the screen, above all else.
import { Backlog, Box, clock, Label, MgrCmn, once, set, stage } from '#kit';

interface Comment {
  desc: string;
  /** It has been seen. */
  show?: boolean;
}
const ON_TOP = 6666;
const NEXT = 1500;
/** Milliseconds in which a comment moves by its speed, however fast the device draws. */
const PACE = 33;
const MOST = 15;
/** What has to wait longer than a minute is no answer any more. */
const WAITING = 40;
const LETTERS: Label['font'] = { size: 42, style: 'body', align: 'left', lines: 1, stroke: 1, strokeColor: '#000000' };
const COLORS = ['#e1d2ba', '#ffe59e', '#bee9ff', '#4bae79', '#ffffff'];
/** Dark ground beside the letters: they are light, for any screen below them. */
const MARGIN = 24;
const any = (count: number) => Math.floor(Math.random() * count);

/** What somebody says, on a ground of its own. */
class Bubble extends Box {
  readonly #label = this.add(set(new Label(), { x: MARGIN, font: LETTERS }));
  constructor() {
    super();
    this.look = 'pill';
  }
  say(text: string) {
    set(this.#label, { text, color: COLORS[any(COLORS.length)]! });
    set<Bubble>(this, { width: this.#label.textWidth + 2 * MARGIN, height: this.#label.textHeight });
  }
}

export class MgrBarrage extends MgrCmn {
  static getMe = once(() => new MgrBarrage());
  readonly #layer = set(new Box(), { name: 'comments', mouseEnabled: false, zOrder: ON_TOP, visible: false });
  readonly #callers = new Set<object>();
  readonly #spare: Bubble[] = [];
  #waiting = new Backlog<Comment>(WAITING);
  #running: { bubble: Bubble; speed: number; row: number }[] = [];
  #rolls = false;

  /** Seen while anybody wants it. */
  ShowByOrder(caller: object, show: boolean) {
    if (show) this.#callers.add(caller);
    else this.#callers.delete(caller);
    stage.add(this.#layer);
    this.#layer.visible = this.#callers.size > 0;
  }
  AddBarr(comment: Comment) {
    if (this.#rolls) this.#waiting.add(comment);
    else this.start([comment]);
  }
  /** Begins anew; what comes later waits behind these. */
  start(comments: readonly Comment[]) {
    for (const { bubble } of this.#running) this.#rest(bubble);
    this.#running = [];
    this.#waiting = new Backlog(WAITING);
    for (const comment of comments) this.#waiting.add(comment);
    this.#rolls = true;
    clock.loop(NEXT, this, this.#next);
    clock.loopFrames(1, this, this.#move);
  }
  #rest(bubble: Bubble) {
    bubble.remove();
    this.#spare.push(bubble);
  }
  #next = () => {
    while (this.#waiting.first?.show) this.#waiting.next();
    const { first: comment } = this.#waiting;
    if (!comment || this.#running.length >= MOST) return;
    const bubble = this.#spare.pop() ?? new Bubble();
    bubble.say(comment.desc);
    const row = this.#freeRow(bubble.height);
    if (row === undefined) return void this.#spare.push(bubble); // it waits for room
    this.#waiting.next();
    set(bubble, { x: stage.width, y: stage.height / 3 + row * bubble.height });
    this.#layer.add(bubble);
    this.#running.push({ bubble, speed: 1 + any(6), row });
  };
  /** One of those in which the last comment has come in whole. */
  #freeRow(height: number) {
    const count = Math.max(1, Math.round(stage.height / 3 / (height || 1)));
    const taken = new Set(this.#running.filter(({ bubble }) => bubble.x + bubble.width >= stage.width).map(({ row }) => row));
    const free = Array.from({ length: count }, (_, n) => n).filter((n) => !taken.has(n));
    return free[any(free.length)];
  }
  #move = () => {
    const gone = this.#running.filter(({ bubble }) => bubble.x + bubble.width < 0);
    for (const { bubble } of gone) this.#rest(bubble);
    if (gone.length) this.#running = this.#running.filter((one) => !gone.includes(one));
    for (const { bubble, speed } of this.#running) bubble.x -= (speed * clock.delta) / PACE;
  };
}
