/*
 * Draws named looks from the art module onto real canvases and judges them by their pixels. One
 * part classifies the colour of a single point of a button, another compares whole pictures byte
 * for byte. Between them, the interface data is searched for effects that have no skeleton file,
 * and the looks of three kinds of experience are compared.
 */
import { createCanvas } from '@napi-rs/canvas';
import { expect, test } from 'vitest';
import { draw } from '../art/art.ts';
import { lookOf } from '../art/things.ts';
import { type Brush, files } from '../src/engine/picture.ts';
import { skeletonFile } from '../stand/effects.ts';
import { json } from './join.ts';

/** The colour of a button, beside its words. */
function colourOf(look: string, text: string, state?: 'grey') {
  const canvas = createCanvas(200, 60);
  const g = canvas.getContext('2d');
  draw(g as unknown as Brush, look, 200, 60, { text, ...(state && { state }) });
  const [red = 0, green = 0, blue = 0] = g.getImageData(20, 30, 1, 1).data;
  // The order matters: a strong red is low in blue too and would pass for gold if blue were asked
  // first. A pixel of (240, 190, 80) is 50 above its green and 160 above its blue, so it is gold.
  if (red - green > 90) return 'red';
  return red - blue > 90 ? 'gold' : red > 225 ? 'light' : 'grey';
}

test('what can be claimed is gold on every screen, and a row leads elsewhere without the accent', () => {
  const seen = (['main', 'plain', 'soft'] as const).map((look) => ['一键领取', '前往', '挑战'].map((text) => colourOf(look, text)));
  expect(seen).toEqual([
    ['gold', 'red', 'red'],
    ['gold', 'light', 'light'],
    ['gold', 'light', 'light'],
  ]);
  expect([colourOf('soft', '领取', 'grey'), colourOf('main', '已领取', 'grey')]).toEqual(['grey', 'grey']);
});

test('each effect that a scene names is drawn', () => {
  const named = JSON.stringify(json('ui')).matchAll(/"_effID":"(\d+)"/g);
  const asked = [...named].map(([, id]) => [id, skeletonFile(`effect/${id}/${id}.sk`) !== undefined]);
  // Without a single match the next expectation would hold for an empty list and prove nothing.
  expect(asked.length).toBeGreaterThan(0);
  expect(asked.filter(([, drawn]) => !drawn)).toEqual([]);
});

test('what a hero gains levels by looks other than what his next grade takes, and what raises a lord', () => {
  expect([lookOf('阅历'), lookOf('主公经验')]).not.toContain(lookOf('英雄经验'));
});

test('an icon that the host lacks is drawn by what the game calls the thing', () => {
  const painted = (id: string) => {
    const g = createCanvas(60, 60).getContext('2d');
    draw(g as unknown as Brush, 'picture', 60, 60, { id });
    return Buffer.from(g.getImageData(0, 0, 60, 60).data);
  };
  const names: Record<string, string> = { icon_7: '元宝', icon_8: '和氏璧', icon_9: '传国印' };
  files.called = (file) => names[file];
  // The second pair must differ, or one stand-by picture for all icons would pass the first.
  expect([painted('icon_7.png').equals(painted('元宝.png')), painted('icon_8.png').equals(painted('icon_9.png'))]).toEqual([true, false]);
});
