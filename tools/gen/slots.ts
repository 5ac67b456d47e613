// What features offer each other: each slot has the class of whoever provides it.
import { dirname, join } from 'node:path';

/** `type of where` for each name that a module exports. */
const importOf = (module: string, name: string) => `import('${module}').${name}`;

/** `sources` are the client's own modules by their path from the project's folder. */
export function slots(sources: ReadonlyMap<string, string>) {
  const types = new Map<string, string>();
  for (const [path, text] of sources)
    for (const [, slot = '', lazy, name = ''] of text.matchAll(/\bprovide\(\s*'(\w+)',\s*(\(\) => )?(?:once\(\s*\(\) =>\s+new )?(\w+)/g)) {
      const from = new RegExp(`^import [^;]*\\b${name}\\b[^;]*from '([^']+)'`, 'm').exec(text)?.[1];
      const home = !from ? path : from.startsWith('.') ? join(dirname(path), from) : from;
      const type = importOf(home.startsWith('#') ? home : `../${home}`, name);
      types.set(slot, lazy ? `typeof ${type}` : /^[a-z]/.test(name) ? `ReturnType<typeof ${type}>` : type); // a class, or a getter
    }
  const neighbourly = [...sources.values()].filter((text) => text.includes('GlobalRef')).join('\n');
  const found = (pattern: RegExp) => [...neighbourly.matchAll(pattern)].map(([, name]) => name);
  const read = new Set(found(/\bGlobalRef\.\w+\??\.(\w+)\b(?!\()/g));
  const asked = new Set(found(/\.([A-Za-z]\w*)\(/g).filter((name) => !read.has(name)));
  const taken = found(/\{([^{}]*)\} = GlobalRef\b/g).flatMap((names = '') => names.match(/\w+/g) ?? []);
  const wanted = new Set([...found(/\bGlobalRef\.(\w+)/g), ...taken]);
  const list = (isWanted: boolean) =>
    [...types].flatMap(([slot, type]) => (wanted.has(slot) === isWanted ? [`  ${slot}: ${type};\n`] : [])).join('');
  return `/** What features ask each other to do, as against what they read. */
export const asked: ReadonlySet<string> = new Set(${JSON.stringify([...asked])});
export interface Slots {
  // features ask each other for these
${list(true)}
  // these listen from the start; only the second bundle and tools call them by name
${list(false)}}
`;
}
