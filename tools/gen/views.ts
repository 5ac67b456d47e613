// The layouts of all scenes, and types that know each view's controls and each cell's children.
import { createHash } from 'node:crypto';
import type { Layout, layouts, Placed } from '../../src/engine/layout.ts';
import type { Spot } from '../scenes/block.ts';
import type { CellLayout } from '../scenes/cells.ts';
import { check } from '../scenes/check.ts';
import { COUNTER, compileAll, type SceneLayout } from '../scenes/compile.ts';
import { KINDS } from '../scenes/names.ts';
import { parse } from '../scenes/source.ts';

type Cells = ReadonlyMap<string, CellLayout>;
/** What was generated: the next time, only what has changed since is compiled again. */
export interface Kept {
  layouts: typeof layouts;
  known: Record<string, { hash: string; type: string; natural?: string }>;
}

/** Of equal names the last source counts. `rules` stands for all else that layouts depend on. */
export function views(files: readonly string[], before?: Kept, rules = '') {
  const sources = new Map(
    files.flatMap((text) => [...text.matchAll(/^(\w+) .*(?:\n(?!\w).*)*/gm)]).map(([text, name = '']) => [name, text]),
  );
  const isCell = (name: string) => /^\w+ cell\b/.test(sources.get(name) ?? '');
  const needs = new Map([...sources.keys()].map((name) => [name, closure(name)]));
  /** A scene or cell with all cells that it speaks of. */
  function closure(name: string, found = new Set<string>()) {
    if (!found.has(name)) {
      found.add(name);
      const named = [...(sources.get(name)?.matchAll(/\*(\w+)/g) ?? [])].map(([, cell = '']) => cell);
      for (const cell of [...named, COUNTER]) if (isCell(cell)) closure(cell, found);
    }
    return found;
  }
  const textOf = (names: ReadonlySet<string>) => [...names].map((name) => sources.get(name)).join('\n');
  const hashes = new Map([...needs].map(([name, all]) => [name, createHash('sha1').update(rules).update(textOf(all)).digest('base64')]));
  const stale = [...hashes].flatMap(([name, hash]) => (before?.known[name]?.hash === hash ? [] : name));
  const compiled = compileAll(parse(textOf(new Set(stale.flatMap((name) => [...(needs.get(name) ?? [])])))));
  const scenes = new Map(compiled.scenes.map((s) => [s.name, s]));

  const layouts: Kept['layouts'] = { scenes: {}, cells: {} };
  const known: Kept['known'] = {};
  /** Takes the cells that are shown, and those that these show. */
  const take = (key: string) => {
    const cell = compiled.cells.get(key);
    const layout = layouts.cells[key] ? undefined : cell ? cellLayout(cell) : before?.layouts.cells[key];
    if (layout) within((layouts.cells[key] = layout).kids);
  };
  const within = (kids: readonly Placed[] = []) => {
    for (const k of kids) {
      if (k.item) take(k.item);
      within(k.kids);
    }
  };
  for (const [name, hash] of hashes) {
    const scene = scenes.get(name);
    const cell = compiled.natural.get(name);
    const fresh = scene ?? cell;
    known[name] = fresh
      ? { hash, type: members(fresh.kids, compiled.cells, isCell), ...(cell && { natural: cell.key }) }
      : (before?.known[name] ?? { hash, type: '' });
    const layout = scene ? sceneLayout(scene) : before?.layouts.scenes[name];
    if (layout && !isCell(name)) within((layouts.scenes[name] = layout).kids);
  }
  const shown = new Set(Object.keys(layouts.cells).map((key) => key.split('/')[0]));
  for (const [name, { natural }] of Object.entries(known)) {
    if (!natural || shown.has(name)) continue;
    take(natural);
    if (!layouts.cells[natural] && before) return views(files, undefined, rules); // what showed it in another form is gone
  }

  const faults = [...check(compiled)].flatMap(([key, list]) =>
    key in layouts.scenes || key in layouts.cells ? `${key}: ${list.join('; ')}` : [],
  );
  return {
    layouts,
    known,
    types: types(known, isCell),
    faults,
    count: Object.keys(layouts.scenes).length + Object.keys(layouts.cells).length,
  };
}

const sceneLayout = ({ name, frame, flags, at, ground, kids }: SceneLayout): Layout => ({
  name,
  frame,
  ...(flags.length && { flags }),
  at,
  kids: slim([...ground, ...kids]),
});
const cellLayout = ({ key, form, look, fills, w, h, kids }: CellLayout): Layout => ({
  name: key,
  form,
  ...(look && { look }),
  ...(fills && { fills }),
  at: [0, 0, w, h],
  kids: slim(kids),
});
/** Settings that tell how a control is placed and drawn; all others are the control's own. */
const HINTS = new Set(['like', 'ring', 'panel', 'block', 'grow', 'share']);
const slim = (kids: readonly Spot[]): Placed[] => {
  const sides = [...new Set(kids.map((k) => k.side))]; // numbered anew, for the same source always gives the same layout
  return kids.map((k) => slimmer(k.side ? { ...k, side: sides.indexOf(k.side) + 1 } : k));
};
/** Without what only the compiler needs, and what a loader takes for granted. Row 0 is a row like any other. */
function slimmer({ kids, at, set, cell, dots: _d, exact, beside: _b, free: _f, ...rest }: Spot): Placed {
  const idle = ([key, v]: [string, unknown]) =>
    (v === 0 && key !== 'row') || v === false || v === 'none' || (Array.isArray(v) && !v.length);
  const told = Object.fromEntries(Object.entries(rest).filter((entry) => !idle(entry)));
  const further = Object.entries(set ?? {}).filter((entry): entry is [string, string] => !HINTS.has(entry[0]) && entry[1] !== undefined);
  return {
    name: rest.name,
    kind: rest.kind,
    ...(cell && !rest.item && { cell }),
    ...told,
    ...(further.length && { set: Object.fromEntries(further) }),
    at,
    ...(kids.length && { kids: slim(kids) }),
  };
}

/** Controls with their types, as TypeScript has them. */
function members(kids: readonly Spot[], cells: Cells, isCell: (name: string) => boolean): string {
  const type = ({ kind, cell = '', item = '', look }: Spot) => {
    if (cell && kind === 'List') return `List<Rec<'${cell}'>, Cell<'${cell}'>>`;
    if (isCell(cell) && look === 'cell') return `Cell<'${cell}'>`;
    if (cell && !item && !isCell(cell)) return `Kind<'${cell}'>`;
    return kind === 'List' && item.includes('~') ? `Rows<{ ${members(cells.get(item)?.kids ?? [], cells, isCell)} }>` : kind;
  };
  return Object.entries(flat(kids, cells))
    .map(([name, k]) => `${name}: ${type(k)}`)
    .join('; ');
}
function types(known: Kept['known'], isCell: (name: string) => boolean) {
  const all = Object.entries(known);
  const inCells = all.flatMap(([name, { type }]) => (isCell(name) ? `  ${name}: { ${type} };` : []));
  const ofViews = all.flatMap(([name, { type }]) =>
    isCell(name) ? [] : `export interface ${name}UI { ${type} }\nexport const ${name}UI = scene<${name}UI>('${name}');`,
  );
  const text = [...inCells, ...ofViews].join();
  const kinds = [...new Set(Object.values(KINDS))].filter((kind) => new RegExp(`[:,] ${kind}\\b`).test(text));
  const used = new Set([...kinds, 'GridBox', 'HBox', 'List', 'RadioGroup', 'VBox']);
  return `import type { Bind, ${[...used].sort().join(', ')} } from '../src/engine/controls.ts';
import { type CellBox, scene } from '../src/engine/scene.ts';
/** Record of each cell class; a feature adds its own beside the cell. */
export interface CellRecords {}
export type Rec<N> = N extends keyof CellRecords ? CellRecords[N] : unknown;
/** Classes of controls that scenes name; whoever makes one known declares it here. */
export interface Classes { GridBox: GridBox; HBox: HBox; RadioGroup: RadioGroup; VBox: VBox }
type Kind<N extends keyof Classes> = Classes[N];
type Rows<K extends object> = List<Bind<K>, CellBox<K, Bind<K>>>;
export type Cell<N extends keyof CellKids> = CellBox<CellKids[N], Rec<N>>;
export interface CellKids {
${inCells.join('\n')}
}
${ofViews.join('\n')}
`;
}
/** Named controls of a view; of equal names the outermost first one counts. What a scene adds to a cell is the scene's own. */
function flat(kids: readonly Spot[], cells: Cells, found: Record<string, Spot> = {}) {
  for (const k of kids) if (k.name) found[k.name] ??= k;
  for (const k of kids) flat(k.look === 'cell' && k.item?.includes('~') ? (cells.get(k.item)?.kids ?? []) : k.kids, cells, found);
  return found;
}
