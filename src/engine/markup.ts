// Texts with marks for colours, sizes, pictures and links.

const SIGNS: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', "'": '&apos;', '"': '&quot;' };

/** Only what is made here is read for marks. A plain string shows as it stands, whatever somebody typed into it. */
export class Markup {
  constructor(readonly source: string) {}
  /** The bare words. */
  toString() {
    return this.source
      .replace(/<br\/?>/g, '\n')
      .replace(/<.*?>/g, '')
      .replaceAll('&#160;', ' ')
      .replace(/&(?:amp|lt|gt|apos|quot);/g, (entity) => Object.keys(SIGNS).find((sign) => SIGNS[sign] === entity) ?? entity);
  }
}
/** What can stand in a text. */
export type Words = string | number | Markup | readonly Words[];

export function sourceOf(words: Words): string {
  if (words instanceof Markup) return words.source;
  return typeof words === 'object' ? words.map(sourceOf).join('') : String(words).replace(/[&<>'"]/g, (sign) => SIGNS[sign] ?? sign);
}
/** A marked text with values in it. */
export const html = (parts: TemplateStringsArray, ...values: Words[]) =>
  new Markup(parts.map((part, n) => part + sourceOf(values[n] ?? '')).join(''));
