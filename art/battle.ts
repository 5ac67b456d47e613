// What is seen in fights only: bars over heads, flying numbers, banners, and the pictures of the story.
import type { Brush } from '../src/engine/picture.ts';
import { set } from '../src/engine/set.ts';
import { C, down, line, mix, paint, round, SANS, SERIF, show, write } from './brush.ts';
import { scenery } from './land.ts';
import { figure } from './limbs.ts';
import type { Recipes } from './recipe.ts';

/** By name: whose life it is, a shield, energy, and what was just lost. */
const BARS: Record<string, string> = { life: '#7cc25a', foe: '#e0713f', shield: '#e8eef4', energy: '#f2c14a', lost: '#ffe9c4' };
// what a unit dealt, healed and took
set(BARS, { 'progress__tongji1.png': '#d8503c', 'progress__tongji2.png': '#5faa4a', 'progress__tongji3.png': '#5d87ad' });
/** Colours of the fonts, above and below, and their edge. */
const FONTS: Record<string, readonly [top: string, foot: string, edge: string]> = {
  num_ptsh: ['#ffffff', '#ffd9b0', '#6b2016'],
  num_baoji: ['#fff3a0', '#ff7a1a', '#7a1208'],
  num_baoji1: ['#ffffff', '#ff9df0', '#5a1470'],
  num_zlpz: ['#f2ffd8', '#7be05a', '#1f5a1c'],
  num_ztpz: ['#ffe2ff', '#d58bff', '#47206b'],
  num_gedang: ['#ffffff', '#a9c8ea', '#23405f'],
  num_shanbi: ['#ffffff', '#bfe9df', '#1f5a52'],
  num_yuansu: ['#eaffff', '#5fd4ff', '#0f4a7a'],
  state: ['#fff8e0', '#ffd76a', '#5c3a10'],
};

/** In place of letters that no font has. */
const SIGNS: Record<string, string> = { A: '愈' };

/** A stroke between two golden lines, which fades at both ends. */
function band(g: Brush, w: number, h: number, colour: string) {
  const fill = (tone: string, y: number, high: number) => {
    const soft = g.createLinearGradient(0, 0, w, 0);
    for (const [at, alpha] of [0, 0.15, 0.85, 1].map((at, n) => [at, n % 3 ? 'f0' : '00'] as const)) soft.addColorStop(at, tone + alpha);
    g.fillStyle = soft;
    g.fillRect(0, y, w, high);
  };
  fill(colour, h * 0.12, h * 0.76);
  for (const y of [h * 0.12, h * 0.88]) fill('#e9bf6a', y - 1, 2);
}

export const battle: Recipes = {
  'strip-bed': (g, w, h) => {
    g.fillStyle = '#1d1613c0';
    g.fillRect(0, 0, w, h);
  },
  /** Everything but those who act. */
  night: (g, w, h) => {
    g.fillStyle = '#120c0a';
    g.fillRect(0, 0, w, h);
  },
  /** The name of a skill, written in one go. */
  shout: (g, w, h, { text = '', file }) => {
    if (file) return show(g, file, 0, 0, w, h);
    if (!text) return;
    band(g, w, h, '#5c140c');
    const size = Math.min(h * 0.56, (w * 0.9) / text.length);
    set(g, {
      font: `bold ${size}px ${SERIF}`,
      textAlign: 'center',
      textBaseline: 'middle',
      lineJoin: 'round',
      lineWidth: size / 7,
    });
    g.strokeStyle = '#2a0d08';
    g.strokeText(text, w / 2, h / 2);
    g.fillStyle = down(g, h, '#fffbe6', '#ffcf6a');
    g.fillText(text, w / 2, h / 2);
  },
  /** The ground of a sum, with the word for it. */
  tally: (g, w, h, { text = '' }) => {
    band(g, w, h, '#1d1613');
    write(g, text, w * 0.26, h / 2 + 1, h * 0.4, '#ffd76a', { bold: true, font: SERIF });
  },
  /** A picture of a story: some people in a landscape, `刘备+关羽`, above a line that tells of them. */
  tale: (g, w, h, { id = '', text = '' }) => {
    const people = id.split('+');
    const [foot, wide] = [h - 58, Math.min(170, (w - 80) / people.length)];
    scenery(g, w, foot, { id });
    for (const [n, name] of people.entries()) {
      g.save();
      g.translate(w / 2 + (n - people.length / 2) * wide, foot * 0.14);
      figure(g, wide, foot * 0.86, { id: name });
      g.restore();
    }
    g.fillStyle = C.paper;
    g.fillRect(0, foot, w, h - foot);
    write(g, text, w / 2, (foot + h) / 2, 27, C.ink, { bold: true, font: SERIF });
    round(g, 2, 2, w - 4, h - 4, 3);
    line(g, C.gold, 4);
  },
  /** What somebody says stands in it; its tail points down on the left. */
  bubble: (g, w, h) => {
    const [foot, r] = [h - 11, 10];
    paint(
      g,
      `M${r} 1 L${w - r} 1 Q${w - 1} 1 ${w - 1} ${r} L${w - 1} ${foot - r} Q${w - 1} ${foot} ${w - r} ${foot} L44 ${foot} L22 ${h - 1} L26 ${foot} L${r} ${foot} Q1 ${foot} 1 ${foot - r} L1 ${r} Q1 1 ${r} 1Z`,
      '#fffaf0',
      '#8a7256',
      2,
    );
  },
  strip: (g, w, h, { id = '' }) => {
    const colour = BARS[id] ?? BARS.life!;
    g.fillStyle = down(g, h, mix(colour, '#ffffff', 0.35), colour);
    g.fillRect(0, 0, w, h);
  },
  numeral: (g, w, h, { id = '', text: letter = '' }) => {
    const text = SIGNS[letter] ?? letter;
    const [top, foot, edge] = FONTS[id] ?? FONTS.num_ptsh!;
    set(g, {
      font: `bold ${Math.round(h * (text > '\u00ff' ? 0.68 : 0.82))}px ${SANS}`,
      textAlign: 'center',
      textBaseline: 'middle',
      lineJoin: 'round',
    });
    g.lineWidth = h * 0.16;
    g.strokeStyle = edge;
    g.strokeText(text, w / 2, h / 2);
    g.fillStyle = down(g, h, top, foot);
    g.fillText(text, w / 2, h / 2);
  },
};
