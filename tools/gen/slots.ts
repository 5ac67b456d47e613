// What features offer each other: the class of whoever provides a slot, else what `sample/slots.tsv` says of it.
import { dirname, join } from 'node:path';

const KNOWN = new Set(['Map', 'Set', 'Record', 'Partial', 'Readonly', 'ReadonlyMap', 'ReadonlySet', 'Date']);
/** `type of where` for each name that a module exports. */
const importOf = (module: string, name: string) => `import('${module}').${name}`;

/** `sources` are the client's own modules by their path from the project's folder, `generated` those in gen/. */
export function slots(table: string, sources: ReadonlyMap<string, string>, generated: ReadonlyMap<string, string>) {
  const faults: string[] = [];
  const homes = new Map<string, string>();
  for (const [files, prefix] of [
    [sources, '../'],
    [generated, './'],
  ] as const)
    for (const [path, text] of files)
      for (const [, name = ''] of text.matchAll(/^export (?:declare )?(?:abstract )?(?:class|interface|type) (\w+)/gm))
        if (!homes.has(name)) homes.set(name, prefix + path);

  const rows = table
    .trim()
    .split('\n')
    .map((line) => line.replace('getMe:', '').split('\t'));
  const slotOf = new Map(rows.map(([slot, type]) => [type, slot]));
  /** Types in a signature are those names that nothing is called or declared by. */
  const typed = (signature: string, slot: string) =>
    signature.replace(/(['"]).*?\1|\b(?:[A-Z]\w*|\w+UI|(?:st|pb|em)[A-Z]\w*)\b(?!\??\s*[(:])/g, (name) => {
      if (/^['"]/.test(name) || KNOWN.has(name)) return name;
      const home = homes.get(name);
      if (home) return importOf(home, name);
      if (slotOf.has(name)) return `Slots['${slotOf.get(name)}']`;
      faults.push(`slots.tsv: ${slot} speaks of ${name}, which nobody exports`);
      return name;
    });

  const offers = new Map<string, string>();
  const known = new Set(rows.map(([slot]) => slot));
  for (const [path, text] of sources)
    for (const [, slot = '', lazy, name = ''] of text.matchAll(/\bprovide\(\s*'(\w+)',\s*(\(\) => )?(?:once\(\s*\(\) =>\s+new )?(\w+)/g)) {
      if (!known.has(slot) && slot !== name) faults.push(`${path} provides ${slot}, which slots.tsv does not know`);
      const from = new RegExp(`^import [^;]*\\b${name}\\b[^;]*from '([^']+)'`, 'm').exec(text)?.[1];
      const home = !from ? path : from.startsWith('.') ? join(dirname(path), from) : from;
      const type = importOf(home.startsWith('#') ? home : `../${home}`, name);
      offers.set(slot, lazy ? `typeof ${type}` : /^[a-z]/.test(name) ? `ReturnType<typeof ${type}>` : type); // a class, or a getter
    }
  for (const [slot = '', , operations = '-'] of rows)
    if (!offers.has(slot)) offers.set(slot, operations === '-' ? 'Panel' : `Panel & { ${typed(operations, slot)} }`);
  const types = [...offers].map(([slot, type]) => `  ${slot}: ${type};\n`).join('');
  return { types: `import type { Panel } from '../src/frame/GlobalRef.ts';\n\nexport interface Slots {\n${types}}\n`, faults };
}
