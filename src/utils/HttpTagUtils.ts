// Colours, links and pictures in texts, and the marks in braces that the tables' texts carry.
import { html, Markup, type Words } from '../engine/markup.ts';

const styled = (content: Words, style: string) => html`<span style='${style}'>${content}</span>`;
const inSize = (size: number) => (size > 0 ? `;font-size:${size}px` : '');

export const cStr = (content: Words, color: string, size = 0) => styled(content, `color:${color}${inSize(size)}`);
/** With an outline. */
export const cStr1 = (content: Words, color: string, edge: string, size = 0, stroke = 0) =>
  size > 0 ? styled(content, `color:${color};strokeColor:${edge}${inSize(size)};stroke:${stroke}px`) : cStr(content, color);
export const cStr2 = (content: Words, edge: string, stroke = 0) => styled(content, `strokeColor:${edge};stroke:${stroke}px`);
/** A tap on it tells `target`. */
export const linkStr = (content: Words, target: string, size = 0, color = '#2d8858') =>
  html`<span color='${color}' href='${target}'${size > 0 ? html` size='${size}'` : ''}>${content}</span>`;
export const img = (source: string, style: Record<string, string | number> = {}) =>
  html`<img src='${source}' style='${Object.entries(style).map(([name, value]) => `${name}:${value};`)}'></img>`;
export const pStr = (content: Words, align = 'left') => html`<p align='${align}'>${content}</p>`;
export const cpStr = (content: Words, color: string, align = 'left', size = 0) => pStr(cStr(content, color, size), align);

/** `{c:ff0000 s:24 text}`, `{i:picture}` and `{br}`; what stands outside takes the colour and size given. */
export function FmtHtm(text: string, color = '#5c3b38', size = 22): Markup {
  if (text.includes('</span>')) return new Markup(text);
  const pieces =
    text
      .replaceAll('{br}', '/n')
      .replace(/\{[^}]*$/, '') // never closed
      .match(/\{[^}]*\}|[^{]+/g) ?? [];
  return html`${pieces.map((piece) => FmtHtmDetail(piece, color, size))}`;
}
/** Keys stand at the head of a braced piece; elsewhere "https: " is a text like any other. */
function FmtHtmDetail(piece: string, color: string, size: number): Markup {
  const [, keys = '', left = ''] = /^\{((?:[cs]:\S* ?)*)(.*)\}$/s.exec(piece) ?? [null, '', piece],
    key = (name: string) => new RegExp(`${name}:(\\S*)`).exec(keys)?.[1];
  if (piece.startsWith('{') && left.startsWith('i:')) return img(left.slice(2));
  const own = key('c'),
    lines = left.split('/n').map((line) => (line ? cStr(new Markup(line), own ? `#${own}` : color, Number(key('s')) || size) : ''));
  return html`${lines.flatMap((line, n) => (n ? [new Markup('<br/>'), line] : line))}`;
}
/** A text of the tables: with marks, or as it stands. */
export const markedText = (text: string) => (text.startsWith('{') ? FmtHtm(text) : new Markup(text));
