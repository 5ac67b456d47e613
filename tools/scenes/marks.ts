// Marks beside their controls, and what moves when the stage grows.
import type { Spot } from './block.ts';
import { kindOf } from './names.ts';
import type { Dot, Rect } from './source.ts';

/** Red dots, the counts on them and scroll hints become controls of their own beside the one that they belong to. */
export function withMarks(kids: readonly Spot[]): Spot[] {
  const names = new Set(kids.map((k) => k.name));
  return kids.flatMap(({ dots = [], more, ...k }) => {
    const [x, y, w, h] = k.at;
    return [
      { ...k, ...(more && { more }), kids: withMarks(k.kids) },
      ...dots.map((d, n) => dot(d, n, k)),
      ...(more && !names.has(more) ? [mark(more, 'Image', [x + w / 2 - 15, y + h - 14, 30, 20], k, { look: 'more', mark: 'hint' })] : []),
    ];
  });
}
/** It shows only while its owner does. */
const mark = (name: string, kind: string, [x, y, w, h]: Rect, { page, or, hidden }: Spot, about: Partial<Spot>): Spot => ({
  name,
  kind,
  at: [Math.round(x), Math.round(y), Math.round(w), Math.round(h)],
  kids: [],
  mark: 'dot',
  ...about,
  ...(page && { page }),
  ...(or && { or }),
  ...(hidden && { hidden }),
});
function dot({ name, red, tab }: Dot, n: number, owner: Spot) {
  const [x, y, w, h] = owner.at,
    tabs = owner.tabs?.length ?? 1,
    board = owner.exact && h > 150, // houses carry it on the board with their name
    round = owner.look === 'badge' ? w / 10 : 0, // a medal has no corner
    top = board ? y + h - 40 : y - 6 + round,
    right = x + (w * Math.min((tab ?? n) + 1, tabs)) / tabs - (board ? w / 2 - 56 : 4 + 1.5 * round);
  if (kindOf(name) !== 'Label')
    return mark(name, 'Image', [right - 12, top, 24, 24], owner, {
      look: 'dot',
      dot: true,
      ...(red && { red }),
      ...(owner.tabs && { tab: Math.min(tab ?? n, tabs - 1) }),
    });
  return mark(name, 'Label', [right - 18, top, 36, 26], owner, { font: { size: 18, style: 'dot', align: 'center', lines: 1 } });
}

/** Where several lists grow, each does so by whole rows. */
export function wholeRows(kids: readonly Spot[], cells: ReadonlyMap<string, { h: number }>) {
  const growing = (spots: readonly Spot[]): Spot[] => spots.flatMap((k) => (k.kind === 'List' && k.grow && !k.page ? k : growing(k.kids))),
    lists = growing(kids);
  if (lists.length > 1) for (const k of lists) k.step = (cells.get(k.item ?? '')?.h ?? 0) + (k.gap ?? 0);
}

/** Short strips are as wide as their records, and keep to where their middle is. */
export function toTheMiddle(kids: readonly Spot[], width: number) {
  for (const k of kids) {
    const [x, , w] = k.at;
    if (k.middle) k.set = { centerX: String(Math.round(x + w / 2 - width / 2)), ...k.set, AdaptList: 'on', maxW: String(w) };
    delete k.middle;
    toTheMiddle(k.kids, w);
  }
}
/**
 * The stage grows with the window. A control's `tall` tells which share of the growth moves and which stretches it.
 * At exact places, maps stretch with all that stands on them, and so do those that are marked; of all others, the lower ones
 * and what stands below one that stretches keep to the foot.
 * `later` are the same controls on a stage that is `by` higher.
 */
export function taller(kids: readonly Spot[], later: readonly Spot[], by: number, high: number, map = false) {
  const stretches = ({ exact, at: [, y, , h], set }: Spot) => exact && (Boolean(set?.grow) || (y <= 0 && h >= high)),
    ends = kids.filter((k) => k.set?.grow && stretches(k)).map(({ at }) => at[1] + at[3]),
    isLow = ([, y, , h]: Rect) => (ends.length ? y >= Math.min(...ends) : (y + h / 2) / high > 0.6);
  let own: Spot | undefined;
  for (const [n, k] of kids.entries()) {
    const grown = later[n];
    if (!grown) continue;
    if (k.mark !== 'dot') own = k;
    const [, y, , h] = k.at;
    let share = [(grown.at[1] - y) / by, (grown.at[3] - h) / by];
    if (stretches(k)) share = [0, 1];
    else if (k.exact) share = [map ? (y + h / 2) / high : Number(isLow(k.at)), 0];
    else if (own !== k && own?.exact) share = [own.tall?.[0] ?? 0, 0]; // a dot goes with its control
    const [moves = 0, grows = 0] = share.map((v) => Math.round(v * 100) / 100);
    if (moves || grows) k.tall = [moves, grows];
    if (grows || !k.exact) taller(k.kids, grown.kids, by, h, k.exact && !k.set?.grow);
  }
}
