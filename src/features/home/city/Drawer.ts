// The icons of events above the city. Many of them lie in a drawer.
import type { zhujiemian1UI } from '#gen/ui';
import { clock, GlobalRef, type Node, playerFlag, set, type View } from '#kit';
import { Fold } from './Fold.ts';
import { SIDE } from './Icons.ts';
import type { News } from './News.ts';
import { shelve } from './shelves.ts';

const PITCH = { x: 93, y: 109 };
export const SPACE = { SpaceX: PITCH.x - SIDE, SpaceY: PITCH.y - SIDE };
/** A row is as wide as the screen. */
export const PER_ROW = 7;
export const columns = (length: number, num: number, dir: 0 | 1) => Array.from({ length }, () => ({ num, dir }));
/** Above the roofs there are so many in a column, in three columns. */
const COLUMN = 2;
const BESIDE = columns(3, COLUMN, 1);
/** What the drawer leaves free above and below it. */
const BEYOND = 730;
/** Where it goes on, half a row tells so. */
const CUT = 0.5;
/** How far it slides when it closes. */
const SLIDE = 200;
const FLIP_MS = 100;
/** He knows where the icons are that used to stand above the city. */
const knowsDrawer = playerFlag('eventDrawer');
const LEFT_OF_IT = 1;

/** A few icons leave the city free. More can be folded away, and what would cover the city is at first. */
export class Drawer extends Fold {
  #crowded = false;

  constructor(
    readonly view: View,
    readonly ui: zhujiemian1UI,
    readonly news: News,
  ) {
    super([{ node: ui.pBox, y: -SLIDE }], ui.boxTipAct);
    set(ui.boxLT1, { ...SPACE, Cols: BESIDE, changeHandler: this.OnActChanged });
    view.on('resize', this.OnActChanged);
    ui.btnActPanel.tap = () => {
      this.toggle();
      this.OnMouseUpAct();
    };
    ui.imgSysMap.on('tap', () => this.open && this.toggle());
    this.OnActChanged();
  }
  /** It covers the upper half of the city. */
  get open() {
    return this.#crowded && !this.folded;
  }
  /** So much of the city's sky the few icons take that stand there without a drawer, from its left. */
  get skyTaken() {
    if (this.#crowded || this.folded) return 0;
    const { boxLT1 } = this.ui;
    return Math.max(0, ...boxLT1.children.map(({ x }) => 2 * boxLT1.x + x + PITCH.x));
  }
  override toggle() {
    super.toggle();
    GlobalRef.s_FunEntry.placeHints();
  }
  OnActChanged = () => {
    const { btnActPanel, boxLT1, boxShelves, imgActs, pBox } = this.ui;
    const count = boxLT1.children.length;
    const crowded = count > BESIDE.length * COLUMN;
    imgActs.visible = boxShelves.visible = crowded;
    const lines = crowded ? shelve(boxLT1.children, boxShelves, PER_ROW, PITCH) : [0, PITCH.y];
    const cut = lines.findLast((y) => y + CUT * PITCH.y < this.view.height - BEYOND) ?? 0;
    boxLT1.height = lines.at(-1)! + PITCH.y;
    imgActs.height = boxLT1.height + 2 * boxLT1.y;
    pBox.height = cut === lines.at(-1) ? imgActs.height : boxLT1.y + cut + CUT * PITCH.y;
    const turns = crowded !== this.#crowded && crowded !== this.folded;
    this.#crowded = crowded;
    if (turns) this.toggle();
    else GlobalRef.s_FunEntry.placeHints();
    if (crowded && !knowsDrawer.val) this.news.add('drawer', this.#show);
    btnActPanel.visible = count > BESIDE.length || this.folded;
    this.sum();
  };
  /** Says once where the icons are. */
  #show = () => {
    if (knowsDrawer.val) return;
    knowsDrawer.val = 1;
    GlobalRef.SysTipBubble.tip(this.view, this.ui.btnActPanel, '其余活动收在这里', { side: LEFT_OF_IT });
  };
  /** Its button turns over like a card. */
  OnMouseUpAct() {
    const { btnActPanel } = this.ui;
    const back = () => clock.tween<Node>(btnActPanel, { scaleX: 1, scaleY: 1 }, FLIP_MS);
    clock.tween<Node>(btnActPanel, { scaleX: 0 }, FLIP_MS, { done: back });
  }
}
