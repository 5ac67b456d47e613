// Colours, links and pictures in texts, and the marks in braces that the tables' texts carry.
import { CommonColor } from '../define/CommonColor.ts';
import { html, Markup, sourceOf, type Words } from '../engine/markup.ts';

const styled = (content: Words, style: string) => html`<span style='${style}'>${content}</span>`;
const inSize = (size: number) => (size > 0 ? `;font-size:${size}px` : '');

export const cStr = (content: Words, color: string, size = 0) => styled(content, `color:${color}${inSize(size)}`);
/** All of it in one colour, whatever colours it has itself. */
export const inOneColor = (content: Words, color: string) =>
  cStr(new Markup(sourceOf(content).replace(/color:#[\da-f]{6}/gi, `color:${color}`)), color);
/** Items are described in pale and large letters, for dark grounds. */
export const onPaper = (content: Words) =>
  new Markup(sourceOf(content).replaceAll('#c59b5e', CommonColor.CC_Brown_L).replaceAll('font-size:24px', 'font-size:20px'));
/** With an outline. */
export const cStr1 = (content: Words, color: string, edge: string, size = 0, stroke = 0) =>
  size > 0 ? styled(content, `color:${color};strokeColor:${edge}${inSize(size)};stroke:${stroke}px`) : cStr(content, color);
export const cStr2 = (content: Words, edge: string, stroke = 0) => styled(content, `strokeColor:${edge};stroke:${stroke}px`);
/** A tap on it tells `target`. */
export const linkStr = (content: Words, target: string, size = 0, color: string = CommonColor.VIVID) =>
  html`<span color='${color}' href='${target}'${size > 0 ? html` size='${size}'` : ''}>${content}</span>`;
export function img(source: string, style?: Record<string, string | number>) {
  const rules = style && Object.entries(style).map(([name, value]) => `${name}:${value};`);
  return html`<img src='${source}'${rules ? html` style='${rules}'` : ''}></img>`;
}
/** A picture that goes by its key, and tells `link` when it is tapped. */
export function createPicStr(key = '', id: string | number = Math.random(), tag = '', link: Record<string, string | number> = {}) {
  const about = Object.entries({ id, ...(tag && { tag }), ...link }).map(([name, value]) => html` ${name}='${value}'`);
  return html`<pic${about}>${key || 'noContent'}</pic>`;
}
export const pStr = (content: Words, align = 'left') => html`<p align='${align}'>${content}</p>`;
export const cpStr = (content: Words, color: string, align = 'left', size = 0) => pStr(cStr(content, color, size), align);

/** A text that was escaped before it was sent, to be shown as it was typed. Marks that it holds all the same stay harmless. */
export const translateEscapeCode = (text: string) =>
  new Markup(text.replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll(' ', '&#160;'));

/** Reads a text of the tables: `{c:ff0000 s:24 text}`, `{i:picture}` and `{br}`. What stands outside takes the colour and size given. */
export const FmtHtm = (text: string, color?: string, size?: number) =>
  text.includes('</span>') ? new Markup(text) : FmtHtm2(text, color, size);
/** Gives colour and size also to a text with spans of its own. Finished markup may hold names: its braces are not read. */
export function FmtHtm2(text: string | Markup, color: string = CommonColor.CC_Brown_L, size = 22): Markup {
  if (text instanceof Markup) return cStr(text, color, size);
  const pieces =
    text
      .replaceAll('{br}', '/n')
      .replace(/\{[^}]*$/, '') // never closed
      .match(/\{[^}]*\}|[^{]+/g) ?? [];
  return html`${pieces.map((piece) => FmtHtmDetail(piece, color, size))}`;
}
/** Keys stand at the head of a braced piece; elsewhere "https: " is a text like any other. */
function FmtHtmDetail(piece: string, color: string, size: number): Markup {
  const [, keys = '', left = ''] = /^\{((?:[cs]:\S* ?)*)(.*)\}$/s.exec(piece) ?? [null, '', piece];
  const key = (name: string) => new RegExp(`${name}:(\\S*)`).exec(keys)?.[1];
  if (piece.startsWith('{') && left.startsWith('i:')) return img(left.slice(2));
  const own = key('c');
  const paint = own ? `#${own}` : color;
  const px = Number(key('s')) || size;
  const style = [paint && `color:${paint}`, px > 0 && `font-size:${px}px`].filter(Boolean).join(';');
  const lines = left.split('/n').map((line) => (line && style ? styled(new Markup(line), style) : new Markup(line)));
  return html`${lines.flatMap((line, n) => (n ? [new Markup('<br/>'), line] : line))}`;
}
/** The same in the colour and size of whatever shows it, which may stand on a dark ground. */
export const markedText = (text: string) => FmtHtm(text, '', 0);
