// Plain texts, and texts with marks for colours, pictures and links.
import { bitmapFont, widthIn, written } from '../bitmapFont.ts';
import { Markup, sourceOf } from '../markup.ts';
import type { Point } from '../matrix.ts';
import { Stale, shows } from '../node.ts';
import { type Content, first, joined, lay, parse } from '../rich.ts';
import { type Font, fit, LEAST, LINE, NARROWEST, widthsOf } from '../text.ts';
import type { Touch } from '../touch.ts';
import { Control } from './box.ts';

const FONT: Font = { size: 22, style: 'body', align: 'left', lines: 1 };

/** A text that is as wide and as high as its letters, until somebody tells it otherwise; 0 takes that back. */
abstract class Written extends Control {
  declare font: Font;
  /** The size that its letters gave it last. */
  #own: Point = [0, 0];
  /** Size of its letters, known as soon as the text is set. */
  abstract readonly textWidth: number;
  abstract readonly textHeight: number;

  override touch(part: number) {
    super.touch(part);
    if (part & Stale.Look) this.#hug();
  }
  /** Where its lines end. */
  protected get room() {
    return this.width === this.#own[0] ? Number.POSITIVE_INFINITY : this.width;
  }
  #hug() {
    const [width, height] = this.#own;
    if (!this.width || this.width === width) this.width = this.#own[0] = this.textWidth;
    if (!this.height || this.height === height) this.height = this.#own[1] = this.textHeight;
  }
}
shows(Written, Stale.Look, { font: FONT });

export class Label extends Written {
  declare text: string;
  /** Instead of the colour of its style. */
  declare color: string;
  /** Name of a font whose letters are pictures; until that is loaded, the usual one stands in. */
  declare bitmapFont: string;
  set main(v: unknown) {
    this.text = String(v);
  }
  /** A second name of its colour. */
  set color2(v: string) {
    this.color = v;
  }
  override drawn() {
    const font = this.#pictures;
    return font && this.text ? written(font, this.text, this.width, this.height, this.font.align) : undefined;
  }
  get textWidth() {
    const { size, rows } = this.#rows;
    const font = this.#pictures;
    if (font) return widthIn(font, this.text);
    return Math.min(this.room, Math.max(0, ...rows.map((row) => widthsOf(this.font)(row, size))));
  }
  get textHeight() {
    const { size, rows } = this.#rows;
    const { lineHeight = size * LINE, leading = 0 } = this.font;
    return rows.length * (lineHeight + leading) - leading;
  }
  get #pictures() {
    return this.bitmapFont ? bitmapFont(this.bitmapFont, this.#loaded) : undefined;
  }
  #loaded = () => {
    this.touch(Stale.Look);
    this.emit('loaded');
  };
  get #rows() {
    return fit(this.text, this.room, this.font, widthsOf(this.font));
  }
}
shows(Label, Stale.Look, { text: '', color: '', bitmapFont: '' });

/** Tells of taps on its links as `link`. What has no room in its height is cut off, and ends in dots. */
export class Html extends Written {
  /** Its text, with marks. */
  declare source: string;
  /** How many of its letters are seen. */
  declare letters: number;
  /** Whether its letters get smaller where it is too long; else dots end it. */
  declare shrinks: boolean;
  #all: Content | undefined;
  #seen: Content | undefined;
  /** A plain string is shown as it stands. */
  set html(words: Markup | string) {
    this.source = sourceOf(words);
  }
  get html(): Markup {
    return new Markup(this.source);
  }
  set main(v: unknown) {
    this.html = v instanceof Markup ? v : String(v);
  }
  /** The runs that are seen, each in its place, and their size. */
  get content(): Content {
    return (this.#seen ??= first(this.#fitted(), this.letters));
  }
  get textWidth() {
    return (this.#all ??= this.#lay()).width;
  }
  get textHeight() {
    return (this.#all ??= this.#lay()).height;
  }
  override touch(part: number) {
    if (part & Stale.Look) this.#all = this.#seen = undefined;
    super.touch(part);
  }
  override get touchable() {
    return super.touchable || this.hears('link');
  }
  override answer(touch: Touch) {
    const [x, y] = this.fromStage(touch.x, touch.y);
    const run = this.content.runs.find((r) => x >= r.x && y >= r.y && x < r.x + r.width && y < r.y + r.height);
    if (!run?.ink.link || !this.hears('link')) return super.answer(touch);
    this.emit('link', run.ink.link);
    return true;
  }
  /** What is too long gets smaller letters; then its lines follow each other; then letters get narrower, and dots come last. */
  #fitted() {
    const { height, font } = this;
    let laid = this.#lay(height || Number.POSITIVE_INFINITY);
    if (!this.shrinks) return laid;
    for (const breaks of [true, false])
      for (let { size } = font; laid.cut && size >= LEAST; size--) laid = this.#lay(height, { part: size / font.size, breaks });
    const part = Math.min(1, LEAST / font.size);
    for (let narrow = 0.9; laid.cut && narrow > NARROWEST; narrow *= 0.9) laid = this.#lay(height, { part, narrow, breaks: false });
    return laid;
  }
  /** Lays its text out in letters of `part` of their size, `narrow` of their width. */
  #lay(height = 0, { part = 1, narrow = 1, breaks = true } = {}) {
    const { font } = this;
    const { leading = 0, lineHeight } = font;
    const measure = widthsOf(font);
    const pieces = parse(this.source, { size: font.size });
    for (const ink of new Set(pieces.map((piece) => piece.ink))) ink.size *= part;
    const lines = { ...font, width: this.room, height, leading: leading * part, ...(lineHeight && { lineHeight: lineHeight * part }) };
    return lay(breaks ? pieces : joined(pieces), lines, (text, size) => measure(text, size) * narrow);
  }
}
shows(Html, Stale.Look, { source: '', letters: Number.POSITIVE_INFINITY, shrinks: true });
