// Reads `.ui` sources: a few words a row. README.md beside this file tells what they mean.
import { type Kind, kindOf, type Settings } from './names.ts';

export type Rect = [x: number, y: number, width: number, height: number];
export interface Dot {
  name: string;
  red?: string;
  /** Number of the tab that it sits on. */
  tab?: number;
}
/** A control as its scene names it. */
export interface Item {
  name: string;
  kind: Kind;
  rows: Row[];
  dots: Dot[];
  cell?: string;
  cols?: number;
  tabs?: string[];
  text?: string;
  /** Its scroll hint. */
  more?: string;
  back?: string;
  help?: number;
  red?: string;
  at?: Rect;
  set?: Settings;
  /** States that share its place. */
  or?: Item[];
  /** The screen's one accented button. */
  main?: boolean;
  /** Tabs that are a screen's way around. */
  nav?: boolean;
  /** Of what has an exact place: the page that it is on. */
  page?: Page;
}
/** One of several in a place: which of its box's places, and the how manieth there. */
export interface Page {
  turn: number;
  page: number;
}
export interface Row {
  items: Item[];
  /** Declared for code alone. */
  hidden?: boolean;
  page?: boolean;
  /** Nothing but free height. */
  free?: boolean;
}
export interface Source {
  name: string;
  frame: string;
  title: string | undefined;
  flags: string[];
  /** Look of its ground, where that is not the usual one. */
  ground: string | undefined;
  /** Buttons in the corner of the title. */
  corner: Item[];
  rows: Row[];
}

/** Words on a scene's first line that are no corner buttons. */
const FLAGS = ['noclose', 'free', 'nohint', 'clear'];
/** Grounds that a box may stand on. */
const GROUNDS = ['dawn', 'glory', 'plaque', 'pill', 'field', 'card', 'panel'];
export const fail = (why: string): never => {
  throw new Error(why);
};

export function parse(text: string): Source[] {
  const scenes: Source[] = [];
  let open: { indent: number; rows: Row[] }[] = [];
  for (const line of text.split('\n')) {
    const words = line.trim();
    const indent = line.length - line.trimStart().length;
    if (!words || words.startsWith('#')) continue;
    if (!indent) {
      const scene = heading(words);
      scenes.push(scene);
      open = [{ indent: 0, rows: scene.rows }];
      continue;
    }
    open = open.filter((o) => o.indent < indent);
    if (words === '...') {
      open.at(-1)?.rows.push({ items: [], free: true });
      continue;
    }
    const items = controls(words.replace(/^[-~]/, ''));
    open.at(-1)?.rows.push({ items, hidden: words.startsWith('-'), page: words.startsWith('~') });
    open.push({ indent, rows: items.at(-1)?.rows ?? [] });
  }
  return scenes;
}
/** `shop6 full free "限购商店" btnIntro?100094` */
function heading(text: string): Source {
  const [, name = '', frame = '', rest = ''] = /^(\w+) (\w+)(.*)$/.exec(text) ?? fail(`cannot read "${text}"`);
  const title = /^[^"]*?(?:^|\s)"(.*?)"/.exec(rest)?.[1];
  const words = controls(title === undefined ? rest : rest.replace(`"${title}"`, ''), 'btn');
  return {
    name,
    frame,
    title,
    rows: [],
    flags: words.map((w) => w.name).filter((w) => FLAGS.includes(w)),
    ground: words.find((w) => GROUNDS.includes(w.name))?.name,
    corner: words.filter((w) => !FLAGS.includes(w.name) && !GROUNDS.includes(w.name)),
  };
}

/** `称号+imgTip=Type`: a tab with its own red dot. */
function captionOf(text: string, tab: number, { dots }: Item) {
  const [caption = '', ...own] = text.split('+');
  for (const [name = '', red] of own.map((d) => d.split('='))) dots.push({ name, tab, ...(red && { red }) });
  return caption;
}
/** What may follow a name, in any order. */
const MARKS: readonly (readonly [RegExp, (i: Item, m: string[]) => void])[] = [
  [/\*(\w+)/y, (i, [cell = '']) => void (i.cell = cell)],
  [/\/(\d+)/y, (i, [cols]) => void (i.cols = Number(cols))],
  [/\(([^)]*)\)/y, (i, [names = '']) => void (i.tabs = names.split('|').map((caption, tab) => captionOf(caption, tab, i)))],
  [/"([^"]*)"/y, (i, [text = '']) => void (i.text = text)],
  [/\+(\w+)(?:=(\w+))?/y, (i, [name = '', red]) => void i.dots.push({ name, ...(red && { red }) })],
  [/>(\w+)/y, (i, [more = '']) => void (i.more = more)],
  [/<(\w+)/y, (i, [back = '']) => void (i.back = back)],
  [/\?(\d+)/y, (i, [help]) => void (i.help = Number(help))],
  [/=(\w+)/y, (i, [red = '']) => void (i.red = red)],
  [/@(-?\d+),(-?\d+)(?:,(\d+),(\d+))?/y, (i, [x, y, w = 0, h = 0]) => void (i.at = [Number(x), Number(y), Number(w), Number(h)])],
  [
    /\[([^\]]*)\]/y,
    (i, [all = '']) => void (i.set = Object.fromEntries(all.split(' ').map((p) => [p.split('=')[0], p.split('=')[1] ?? 'on']))),
  ],
];

/** One row: names, each followed by its marks; `a|b` share one place. */
function controls(text: string, usual?: string): Item[] {
  const out: Item[] = [];
  let at = 0;
  let joined = false;
  const take = (re: RegExp) => {
    re.lastIndex = at;
    const m = re.exec(text);
    if (m) at = re.lastIndex;
    return m;
  };
  const inside = () => {
    const from = at;
    for (let depth = 1; depth; at++) {
      if (at >= text.length) fail(`no } in: ${text}`);
      depth += text[at] === '{' ? 1 : text[at] === '}' ? -1 : 0;
    }
    return text.slice(from, at - 1);
  };
  const unread = () => fail(`cannot read "${text.slice(at)}" in: ${text}`);
  while (text.slice(at).trim()) {
    const [, run, from, to, single] = take(/\s*(?:([A-Za-z_]\w*?)(\d+)\.\.(\d+)|(\w+))/y) ?? unread();
    const i: Item = { name: '', kind: 'Box', dots: [], rows: [] };
    let kind = usual;
    for (let more = true; more; ) {
      const named = take(/:(\w+)/y);
      if (named) kind = named[1];
      else if (take(/\{/y)) i.rows = [{ items: controls(inside()) }];
      else
        more = MARKS.some(([re, set]) => {
          const m = take(re);
          if (m) set(i, m.slice(1));
          return m;
        });
    }
    if (at < text.length && !/[\s|]/.test(text[at] ?? '')) unread();
    const names = single ? [single] : Array.from({ length: Number(to) - Number(from) + 1 }, (_, n) => `${run}${Number(from) + n}`);
    const made = names.map((name) => ({ ...i, name, kind: kindOf(name, kind) }));
    const last = out.at(-1);
    if (joined && last) (last.or ??= []).push(...made);
    else out.push(...made);
    joined = Boolean(take(/\|/y));
  }
  return out;
}
