// Words that no name may hold, and that comments hide.
import { ResSeri } from '../logic/loader/ResSeri.ts';

/** Puts a star in place of each listed word, one word after the other. */
export function ReplaceBannedWords(text: string): string {
  let capitals = text.toUpperCase();
  let masked = text;
  for (const word of ResSeri.BWords) {
    if (!word || word === '*') continue;
    for (let at = capitals.indexOf(word); at >= 0; at = capitals.indexOf(word)) {
      capitals = `${capitals.slice(0, at)}*${capitals.slice(at + word.length)}`;
      masked = `${masked.slice(0, at)}*${masked.slice(at + word.length)}`;
    }
  }
  return masked;
}
/** The channel judges what players write. */
export const StrBanned = (_text: string) => false;
