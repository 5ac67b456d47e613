/** What an editor shows of a generated name: a comment on a line of its own before it. */
export const hint = (words: string | undefined) => (words ? `  /** ${words.replace(/\s+/g, ' ').replaceAll('*/', '* /')} */\n` : '');
/** Code without its comments. */
export const uncommented = (code: string) => code.replace(/\/\*[\s\S]*?\*\/|(?<=^|\s)\/\/.*/gm, '');
