/*
 * Checks heads, frames and figures through the skins, child counts and scales they leave on real
 * controls. The table rows sampled first serve the tests of heads and frames, and seen reduces an
 * image to its picture and the number of effects on it.
 */
import { expect, test } from 'vitest';
import { TplFeature, TplPortBorder } from '#gen/tables';
import { sample } from '#stand/pack';
import { join } from '#test/join';
import { Box, Image } from '../../engine/controls.ts';
import { set } from '../../engine/set.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { ResUtils } from '../effects/ResUtils.ts';
import { FeatureUtils, showFigure } from './FeatureUtils.ts';
import '#stand/rows/lords';

sample(TplFeature, { id: 99001, head: 'still' }, { id: 99002, head: 'still', effIcon: '7' });
sample(TplPortBorder, { id: 99001, pic: 'glow', eff: '7_8' }, { id: 99002, pic: 'plain' });
const seen = (image: Image) => [image.skin, image.children.length];

test('a head is a picture, or moves', () => {
  const image = new Image();
  // One image goes through all looks, so each step also tests what the last one left: 99002 twice
  // keeps a single effect, and going back to 99001 removes it.
  const looks = [0, 99001, 99002, 99002, 99001, 'boss', 12345].map((look) => {
    FeatureUtils.setHeadIcon(image, look);
    return seen(image);
  });
  expect(looks).toEqual([
    ['icon/少年.png', 0],
    ['icon/still.png', 0],
    ['', 1],
    ['', 1],
    ['icon/still.png', 0],
    ['boss.png', 0],
    ['', 0],
  ]);
});

test('a frame goes on as it is until another one comes or it expires', () => {
  join(() => ({ state: {} })).enter();
  const image = set(new Image(), { width: 100, height: 100 });
  const show = (border: number, end?: number) => {
    FeatureUtils.setCosPortBorder(image, border, end);
    return seen(image);
  };
  // The eff of 7_8 is split at the underscore into two effects, hence two children.
  expect(show(99001, GlobalData.SvrSecs + 1)).toEqual(['icon/glow.png', 2]);
  const [effect] = image.children;
  expect([show(99001), image.children[0] === effect]).toEqual([['icon/glow.png', 2], true]);
  // An unknown frame changes nothing, and an end equal to the present second already counts as
  // expired.
  expect([show(12345), show(99002), show(99001, GlobalData.SvrSecs)]).toEqual([
    ['icon/glow.png', 2],
    ['icon/plain.png', 0],
    ['icon/headkuang0.png', 0],
  ]);
});

test('whoever stands in a box stays on its ground, and is as large as it allows', () => {
  const box = set(new Box(), { width: 200, height: 200 });
  showFigure(box, set(FeatureUtils.getMonsterModel('31'), { bodyHeight: 300 }));
  const [figure] = box.children;
  const small = figure?.scaleX;
  box.height = 600;
  expect([figure?.x, figure?.y, small !== 1 && figure?.scaleX]).toEqual([100, 586, 1]);
  set(box, { look: 'stage', width: 700, height: 1200 });
  // Even at the widest span, 700 / (300 * 0.75) is about 3.1, so the limit of 2.4 decides.
  expect(figure?.scaleX).toBe(2.4);
  set(box, { width: 279, height: 700 });
  const sizes = [120, 240].map((bodyWidth) => {
    showFigure(box, set(FeatureUtils.getMonsterModel('31'), { bodyHeight: 300, bodyWidth }));
    return box.children[0]?.scaleX;
  });
  // 120 / 300 = 0.4 is raised to 0.62, giving 279 / 186 = 1.5; 240 / 300 = 0.8 is lowered to 0.75,
  // giving 279 / 225 = 1.24.
  expect(sizes).toEqual([1.5, 1.24]); // a horse is wider than a man
  const { x, y, scaleX } = ResUtils.playSkEffect(box, 7)!;
  // The height comes from 700 - 14 - (300 * 1.24) / 2 = 500.
  expect([x, y, scaleX]).toEqual([139, 500, 1.24]); // in his middle, and as large as he is
});
