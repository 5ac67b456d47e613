/** Notice marks by name, each with the first of its numbers. */
export function reddots(source: string) {
  let next = 0;
  const members = source
    .trim()
    .split('\n')
    .map((line) => {
      const [name, count] = line.split('\t');
      next += Number(count);
      return `${name}: ${next - Number(count)}`;
    });
  return `export const RedEm = { ${members.join(', ')} } as const;\nexport type RedName = keyof typeof RedEm;\n`;
}
