import { Enumable } from './Enumable.ts';

/** Notice marks by name, each with the first of its numbers; and what each lights besides itself, and waits for. */
export function reddots(source: string) {
  const numbers = new Enumable();
  const marks = source
    .trim()
    .split('\n')
    .map((line) => {
      const [name, count, , above = '', needs] = line.split('\t');
      return { name, id: numbers.Skip(Number(count)), road: { above: above.split(' ').filter(Boolean), needs } };
    });
  const roads = marks.flatMap(({ id, road }) => (road.needs || road.above.length ? `  ${id}: ${JSON.stringify(road)},\n` : []));
  return `import type { FunctionID } from '../src/define/FunctionID.ts';
export const RedEm = { ${marks.map(({ name, id }) => `${name}: ${id}`).join(', ')} } as const;
export type RedName = keyof typeof RedEm;
interface Road {
  above: readonly RedName[];
  needs?: keyof typeof FunctionID;
}
export const redRoads: Readonly<Record<number, Road>> = {\n${roads.join('')}};\n`;
}
