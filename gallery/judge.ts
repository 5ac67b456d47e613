// Looks at a filled scene as a player would, and says what is ugly.
import { Button, Html, Input, Label, List, type Node, Panel, Progress, Slider, Tab } from '../src/engine/controls.ts';
import { placed, type View } from '../src/engine/scene.ts';
import { fit, widthsOf } from '../src/engine/text.ts';

export interface Fault {
  what: string;
  /** How much it hurts: 1 is a small thing, 10 a screen that nobody can use. */
  weight: number;
}
interface Seen {
  node: Node;
  left: number;
  top: number;
  right: number;
  bottom: number;
}
const PICTURES = new Set(['item', 'head', 'skill', 'figure', 'coin', 'medal', 'banner', 'stage', 'house', 'city', 'field']);

/** What a view shows is judged, worst first. */
export function judge(whole: View): Fault[] {
  const { frame = '', flags = [] } = whole.layout;
  const isScreen = ['full', 'page'].includes(frame) && !flags.includes('clear');
  const all = [...inSight(whole)];
  const ink = all.filter(({ node }) => showsSomething(node));
  const faults = [...cutTexts(all), ...overlaps(ink)];
  if (frame === 'full' && isScreen) faults.push(...nothingToTap(all)); // a page is left by the tabs of its window
  if (isScreen || frame === 'dialog') faults.push(...emptyGround(whole, ink));
  const once = new Map(faults.map((f) => [f.what, f])); // all cells of a list have the same ones
  return [...once.values()].sort((a, b) => b.weight - a.weight);
}

/** All visible nodes in their places, as far as nothing cuts them off. */
function* inSight(node: Node, window?: Omit<Seen, 'node'>): Generator<Seen> {
  if (!node.visible || node.alpha === 0) return;
  const [x, y] = node.toStage(0, 0);
  const [x2, y2] = node.toStage(node.width, node.height);
  const at = { left: Math.min(x, x2), top: y, right: Math.max(x, x2), bottom: y2 };
  const cut = window && {
    left: Math.max(at.left, window.left),
    top: Math.max(at.top, window.top),
    right: Math.min(at.right, window.right),
    bottom: Math.min(at.bottom, window.bottom),
  };
  if (cut && (cut.right - cut.left < 2 || cut.bottom - cut.top < 2) && node.width > 0) return;
  yield { node, ...(cut ?? at) };
  for (const child of node.children) yield* inSight(child, node.clips || !window ? (cut ?? at) : window);
}
function showsSomething(node: Node) {
  if (node instanceof Label) return node.text !== '';
  if (node instanceof Html) return node.source !== '';
  if (PICTURES.has(node.look)) return true;
  return node instanceof Button || node instanceof Input || node instanceof Progress || node instanceof Slider;
}

function cutTexts(all: readonly Seen[]): Fault[] {
  return all.flatMap(({ node }) => {
    if (node instanceof Label && node.text) {
      const { rows } = fit(node.text, node.width, node.font, widthsOf(node.font));
      if (rows.at(-1)?.endsWith('…') && !node.text.endsWith('…')) return [{ what: `${node.name} cuts its words`, weight: 2 }];
    }
    if (node instanceof Html && node.textHeight > node.height + node.font.size)
      return [{ what: `${node.name} is too low for its words`, weight: 2 }];
    return [];
  });
}

/** Marks lie on their pictures, and what a control holds on the control. */
function overlaps(ink: readonly Seen[]): Fault[] {
  const faults: Fault[] = [];
  const own = ink.filter(({ node }) => !placed.get(node)?.mark);
  for (const [n, a] of own.entries())
    for (const b of own.slice(n + 1)) {
      const across = Math.min(a.right, b.right) - Math.max(a.left, b.left);
      const down = Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top);
      if (across < 6 || down < 6 || a.node.holds(b.node) || b.node.holds(a.node) || rests(a.node, b.node)) continue;
      const share = (across * down) / Math.min(area(a), area(b));
      if (share > 0.15) faults.push({ what: `${a.node.name} and ${b.node.name} overlap`, weight: 3 * share });
    }
  return faults;
}
const area = ({ left, top, right, bottom }: Omit<Seen, 'node'>) => (right - left) * (bottom - top);
/** People stand on their stage, houses on their city, a picture in its frame; words with an outline are made for pictures and bars. */
const rests = (below: Node, above: Node) =>
  ['stage', 'banner', 'city', 'field', 'house'].includes(below.look) ||
  ['figure', 'limb'].includes(above.look) ||
  (above instanceof Label && OUTLINED.has(above.font.style)) ||
  (isFramed(below) && isFramed(above) && above.width > below.width * 0.8);
const OUTLINED = new Set(['bar', 'count', 'dot', 'tag']);
const isFramed = ({ look }: Node) => look === 'item' || look === 'head' || look === 'picture' || look === 'face';

function nothingToTap(all: readonly Seen[]): Fault[] {
  const answers = all.filter(({ node }) => node instanceof Button || node instanceof Tab || node instanceof Input);
  const scrolls = all.some(({ node }) => node instanceof List || node instanceof Panel);
  if (answers.some(({ node }) => !['btnClose', ''].includes(node.name))) return [];
  return [{ what: answers.length ? 'only closes' : 'has nothing to tap', weight: answers.length ? (scrolls ? 0.5 : 2) : 6 }];
}

const STEP = 25;
/** Grounds that are worth looking at. */
const VIEWS = new Set(['dawn', 'glory', 'field']);
/** The largest rectangle in which nothing is seen, as a share of the screen. */
function emptyGround(whole: Node, ink: readonly Seen[]): Fault[] {
  if (VIEWS.has(whole.children[0]?.look ?? '')) return [];
  const [left, top] = whole.toStage(0, 0);
  const columns = Math.floor(whole.width / STEP);
  const rows = Math.floor(whole.height / STEP);
  const free = Array.from({ length: columns }, () => 0);
  let most = 0;
  for (let row = 0; row < rows; row++) {
    const y = top + row * STEP;
    for (let c = 0; c < columns; c++) {
      const x = left + c * STEP;
      const covered = ink.some((s) => s.left < x + STEP && s.right > x && s.top < y + STEP && s.bottom > y);
      free[c] = covered ? 0 : (free[c] ?? 0) + 1;
    }
    most = Math.max(most, widest(free));
  }
  const share = most / (columns * rows);
  return share > 0.22 ? [{ what: `${Math.round(share * 100)}% is empty`, weight: share * 12 }] : [];
}
/** The largest rectangle below a skyline. */
function widest(heights: readonly number[]) {
  let most = 0;
  for (let from = 0; from < heights.length; from++) {
    let low = Number.POSITIVE_INFINITY;
    for (let to = from; to < heights.length; to++) {
      low = Math.min(low, heights[to] ?? 0);
      if (!low) break;
      most = Math.max(most, low * (to - from + 1));
    }
  }
  return most;
}
