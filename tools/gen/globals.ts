/** The numbers of global values by their names. */
export function globals(source: string) {
  const rows = source
    .trim()
    .split('\n')
    .map((line) => line.split('\t'));
  const numbers = Object.fromEntries(rows.map(([id = '', name = '']) => [name, Number(id.replace('~', ''))]));
  return `export const globals = ${JSON.stringify(numbers, null, 1)} as const;\n`;
}
