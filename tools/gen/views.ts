// The layouts of all scenes, and types that know each view's controls and each cell's children.
import type { Layout, Placed } from '../../src/engine/layout.ts';
import type { Spot } from '../scenes/block.ts';
import type { CellLayout } from '../scenes/cells.ts';
import { check } from '../scenes/check.ts';
import { compileAll, type SceneLayout } from '../scenes/compile.ts';
import { parse } from '../scenes/source.ts';

type Cells = ReadonlyMap<string, CellLayout>;

export function views(sources: readonly string[]) {
  const compiled = compileAll(sources.flatMap(parse)),
    { scenes, cells } = compiled;
  const layouts = {
    scenes: Object.fromEntries(scenes.map((s) => [s.name, sceneLayout(s)])),
    cells: Object.fromEntries([...cells].map(([key, c]) => [key, cellLayout(c)])),
  };
  const faults = [...check(compiled)].map(([name, list]) => `${name}: ${list.join('; ')}`);
  return { layouts, types: types(scenes, cells), faults, count: scenes.length + cells.size };
}

const sceneLayout = ({ name, frame, flags, at, ground, kids }: SceneLayout): Layout => ({
  name,
  frame,
  ...(flags.length && { flags }),
  at,
  kids: [...ground, ...kids].map(slim),
});
const cellLayout = ({ key, form, look, fills, w, h, kids }: CellLayout): Layout => ({
  name: key,
  form,
  ...(look && { look }),
  ...(fills && { fills }),
  at: [0, 0, w, h],
  kids: kids.map(slim),
});
/** Settings that tell how a control is placed and drawn; all others are the control's own. */
const HINTS = new Set(['like', 'ring', 'panel', 'block', 'grow']);
/** Without what only the compiler needs, and what a loader takes for granted. Row 0 is a row like any other. */
function slim({ kids, at, set, cell, dots: _d, exact, beside: _b, ...rest }: Spot): Placed {
  const idle = ([key, v]: [string, unknown]) =>
    (v === 0 && key !== 'row') || v === false || v === 'none' || (Array.isArray(v) && !v.length);
  const told = Object.fromEntries(Object.entries(rest).filter((entry) => !idle(entry))),
    further = Object.entries(set ?? {}).filter((entry): entry is [string, string] => !HINTS.has(entry[0]) && entry[1] !== undefined);
  return {
    name: rest.name,
    kind: rest.kind,
    ...(cell && !rest.item && { cell }),
    ...told,
    ...(further.length && { set: Object.fromEntries(further) }),
    at,
    ...(kids.length && { kids: kids.map(slim) }),
  };
}

/** Names of cells that have a source of their own, each with one of its layouts. */
const ownCells = (cells: Cells) =>
  new Map([...cells].filter(([key]) => !key.includes('~')).map(([key, c]) => [key.split('/')[0] ?? '', c]));

function types(scenes: readonly SceneLayout[], cells: Cells) {
  const known = ownCells(cells),
    used = new Set(['GridBox', 'HBox', 'List', 'RadioGroup', 'VBox']);
  const members = (kids: readonly Spot[]): string =>
    Object.entries(flat(kids, cells))
      .map(([name, k]) => `${name}: ${type(k)}`)
      .join('; ');
  const type = ({ kind, cell = '', item = '', look }: Spot) => {
    if (known.has(cell) && kind === 'List') return `List<Rec<'${cell}'>, Cell<'${cell}'>>`;
    if (known.has(cell) && look === 'cell') return `Cell<'${cell}'>`;
    used.add(kind);
    if (cell && !item && !known.has(cell)) return `Kind<'${cell}', ${kind}>`;
    return kind === 'List' && item.includes('~') ? `Rows<{ ${members(cells.get(item)?.kids ?? [])} }>` : kind;
  };
  const inCells = [...known].map(([name, c]) => `  ${name}: { ${members(c.kids)} };`);
  const ofViews = scenes.map(
    ({ name, kids }) => `export interface ${name}UI { ${members(kids)} }\nexport const ${name}UI = scene<${name}UI>('${name}');`,
  );
  return `import type { Bind, ${[...used].sort().join(', ')} } from '../src/engine/controls.ts';
import { type CellBox, scene } from '../src/engine/scene.ts';
/** Record of each cell class; a feature adds its own beside the cell. */
export interface CellRecords {}
export type Rec<N> = N extends keyof CellRecords ? CellRecords[N] : unknown;
/** Classes of controls that scenes name; whoever makes one known declares it here. */
export interface Classes { GridBox: GridBox; HBox: HBox; RadioGroup: RadioGroup; VBox: VBox }
type Kind<N, Usual> = N extends keyof Classes ? Classes[N] : Usual;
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
