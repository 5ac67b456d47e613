import { Enumable } from '../../src/utils/Enumable.ts';

/** Notice marks by name, each with the first of its numbers. */
export function reddots(source: string) {
  const numbers = new Enumable();
  const members = source
    .trim()
    .split('\n')
    .map((line) => {
      const [name, count] = line.split('\t');
      return `${name}: ${numbers.Skip(Number(count))}`;
    });
  return `export const RedEm = { ${members.join(', ')} } as const;\nexport type RedName = keyof typeof RedEm;\n`;
}
