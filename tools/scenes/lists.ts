// What scrolls or turns pages: lists, panels, tabs.
import { type Block, most, spot } from './block.ts';
import { stem, wide } from './names.ts';
import { inline } from './room.ts';
import type { Item } from './source.ts';
import { type Context, inside, isText, shelf, within } from './units.ts';

/** Settings with which a scene itself says where its list is, and how wide. */
const OWN_PLACE = /^(centerX|left|right|[A-Z].*)$/;
/**
 * Counts only on a screen; elsewhere a list that neither fills nor is told to grow is a strip
 * whatever its name.
 */
const STRIP = /star|cost|lev$|rwd|reward|skill|show|prev|tab|priv|chlg|boss|free|battle/;
/** Lists: a strip of rewards keeps one line, attributes a few, some as many as their scene says; all others take the free height. */
export function list(i: Item, w: number, cx: Context): Block {
  const s = stem(i.set?.like ?? i.name);
  const loose = cx.cells.of(i, 0, i.cols);
  const gap = loose.fills ? 8 : 10;
  const wanted = i.cols ?? 0;
  // The narrowest a cell may get, which decides how many columns fit. With w 400, a cell 120 wide
  // and no told count, this is 106, and floor(410 / 116) gives 3 columns. A told count is only a
  // ceiling, so a narrow list gets fewer.
  const least = loose.fills ? (loose.kids.length > 5 ? 270 : 200) : cx.strict && wanted ? 40 : Math.min(loose.w, wanted > 4 ? 92 : 106);
  const cols = Math.min(wanted || (loose.fills ? 1 : 99), Math.max(1, Math.floor((w + gap) / (least + gap))));
  const each = (w - gap * (cols - 1)) / cols;
  // The first measure had no width to go by. Cells that fill, or that stand in more than two told
  // columns, are measured again at the share just worked out.
  const c = cx.cells.of(i, loose.fills || wanted > 2 ? each : 0, i.cols);
  const low = c.form === 'low';
  const screen = cx.kind === 'screen';
  const grows = Boolean(i.set?.grow);
  const strip = !c.fills && !grows && (!screen || (!(cx.sole && cx.paged) && STRIP.test(s)));
  const few = low && (!screen || /attr|abi|buff|add/.test(s));
  const said = Number(i.set?.lines ?? 0);
  // A number here fixes the height; at 0 the list can still grow, and `said` only sets the lines
  // it starts with.
  const told = cx.embeds && c.form === 'tile' && !strip ? 0 : said; // on a full screen tiles have at least so many
  const lines = said || (few ? (cx.tight ? 2 : 3) : strip || c.fills || cx.tight ? 1 : 2);
  const first = c.fills && !strip ? Math.min(c.h, 320) : c.h;
  const onPaper = screen && !cx.panel && ['tile', 'low'].includes(c.form);
  const look = onPaper && cx.dark ? 'tray' : onPaper && !strip && !cx.open ? 'shelf' : 'list';
  const h = lines * first + (lines - 1) * gap;
  // Counted anew from the real cell width, since `least` stops at 106: cells 150 wide in w 400
  // give floor(410 / 160) = 2, not 3. A cell wider than the list gives 0, hence the 1.
  const across = c.fills ? cols : Math.min(cols, Math.floor((w + gap) / (c.w + gap)) || 1);
  return {
    h,
    grow: strip || told || (!screen && !grows) ? 0 : few ? 1 : 4,
    // Rounds a height down so that no line is cut: 350 with lines of 100 and a gap of 10 gives 3 *
    // 110 - 10 = 320. One line is the least.
    whole: (hh) => Math.max(1, Math.floor((hh + gap) / (first + gap))) * (first + gap) - gap,
    put: (x, y, ww, hh) => {
      const used = c.fills ? ww : Math.min(ww, across * (c.w + gap) - gap);
      const high = strip || told ? h : hh;
      const left = cx.align === 'center' ? (ww - used) / 2 : 0;
      // `toTheMiddle` later turns this into settings that centre the strip, so a scene that gives
      // its own place must not get it.
      const middle =
        strip && screen && cx.align === 'center' && !/tab/.test(s) && !Object.keys(i.set ?? {}).some((key) => OWN_PLACE.test(key));
      return [spot(i, x + left, y + (hh - high) / 2, used, high, { look, item: c.key, cols: across, gap, ...(middle && { middle }) })];
    },
  };
}

export function panel(i: Item, w: number, cx: Context): Block {
  if (!i.rows.length) return { h: 100, grow: 3, put: (x, y, ww, hh) => [spot(i, x, y, ww, hh, { look: shelf(cx, 'host') })] };
  const [first, ...others] = i.rows.length === 1 ? (i.rows[0]?.items ?? []) : [];
  if (first?.kind === 'Tab') return strip(i, first, others, cx);
  const g = cx.arrange(i.rows, w, within(cx, { kind: cx.kind === 'card' ? 'inner' : cx.kind, panel: true }));
  const story = inside(i).every(isText);
  // Plain words ask for their full height, other content for 240 at most. `put` still hands the
  // rows at least `g.h`, so 600 of content in a panel of 240 is laid out 600 high.
  return {
    h: story ? Math.max(g.h, 130) : Math.min(g.h, 240),
    grow: story && !cx.sole ? 0 : 3,
    put: (x, y, ww, hh) => [spot(i, x, y, ww, hh, { look: shelf(cx, 'scroll'), kids: g.put(0, 0, ww, Math.max(g.h, hh)) })],
  };
}
/** Many tabs stand in a strip that scrolls sideways; those that a list makes follow the fixed ones. */
function strip(i: Item, tab: Item, others: readonly Item[], cx: Context): Block {
  const captions = tab.tabs ?? inside(tab).map((k) => k.text ?? '');
  // The longest caption sets the width of all tabs. Eight at 96 make 768 and run past a width of
  // 600, while three are stretched to fill it.
  const each = most(captions, (text) => Math.max(96, wide(text) * 26 + 44));
  const long = (w: number) => Math.max(w, captions.length * each);
  const cellOf = (k: Item) => (k.kind === 'List' ? cx.cells.of(k, 120, 3) : undefined);
  // 64 is the 60 of a tab with 2 free above and below.
  const h = Math.max(
    64,
    most(others, (k) => (cellOf(k)?.h ?? 0) + 4),
  );
  const more = (k: Item, x: number) => {
    const c = cellOf(k);
    return spot(k, x, 2, c ? 3 * (c.w + 8) : 120, h - 4, c ? { look: 'list', item: c.key, cols: 3, gap: 8 } : { look: 'tab' });
  };
  return {
    h,
    grow: 0,
    put: (x, y, w, hh) => [
      spot(i, x, y + (hh - h) / 2, w, h, {
        look: 'scroll',
        kids: [...tabs(tab, cx).put(0, 2, long(w), h - 4), ...others.map((k, j) => more(k, long(w) + 8 + j * 130))],
      }),
    ],
  };
}

/** Tabs with captions may name some of their items: by number, else the last ones. */
export function tabs(i: Item, cx: Context): Block {
  const kids = inside(i);
  // One captioned box is enough; the others then give empty captions, so captions and items keep
  // the same index.
  const own = i.tabs ?? (kids.some((k) => k.kind === 'Box' && k.text) ? kids.map((k) => k.text ?? '') : undefined);
  const n = i.tabs?.length || kids.length || 4;
  // With five captions, two unnumbered items land at 3 and 4, while `item0` takes the first place.
  const at = (k: Item, j: number) => (i.tabs ? Number(k.name.match(/^item(\d+)$/)?.[1] ?? n - kids.length + j) : j);
  const item = (k: Item, j: number, w: number) =>
    spot(k, at(k, j) * w, 0, w, 60, {
      look: 'tab',
      ...(k.rows.length > 0 && { kids: cx.arrange(k.rows, w, inline(cx, { align: 'center' })).put(0, 0, w, 60) }),
    });
  return {
    h: 60,
    grow: 0,
    put: (x, y, w, h) => [
      spot(i, x, y + (h - 60) / 2, w, 60, {
        look: i.nav ? 'nav' : 'tabs',
        ...(own ? { tabs: own } : !kids.length && { tabs: [] }),
        kids: kids.map((k, j) => item(k, j, w / n)),
      }),
    ],
  };
}
