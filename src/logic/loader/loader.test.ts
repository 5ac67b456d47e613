/*
 * Checks how a path becomes a versioned address, where kinds place their files, and when a shared
 * picture is let go. The version list is packed and read once for all address cases, while the
 * device gets new parts before each test.
 */
import { zlibSync } from 'fflate';
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { TestDevice } from '#test/device';
import { clock } from '../../engine/clock.ts';
import { device } from '../../engine/device.ts';
import { type GameArgs, GameArguments } from '../../frame/GameArguments.ts';
import { ArrayByte } from '../../utils/ArrayByte.ts';
import { GResPath } from './ResKind.ts';
import { LoaderTaskFactory, TaskLoader } from './TaskLoader.ts';
import { addressOf, readVersions } from './versions.ts';

// Fills the existing `device` object instead of making another, because the modules under test
// hold that same object.
beforeEach(() => void Object.assign(device, new TestDevice({ 'icon/a.png': {} })));

const LIST = {
  'ui/common/bg.png': '<resVer>3</resVer><isHX>1</isHX>',
  'ui_hx/common/bg.png': '<resVer>4</resVer>',
  'avatar/1001': '<resVer>5</resVer><existLow>1</existLow>',
  'avatar_low/1001': '<resVer>6</resVer>',
  'ui/baseUI/a.png': '<resVer>7</resVer><isKTX>1</isKTX>',
  'ui/baseUI/a.ktx': '<resVer>8</resVer>',
};
beforeAll(() => {
  const file = new ArrayByte();
  // Even entries get a line break and an indent before them, odd ones neither, so the reader has
  // to cope with both.
  const xml = Object.entries(LIST).map(([path, its], n) => `<res>${n % 2 ? '' : '\n  '}<resPath>${path}</resPath>${its}\n</res>\n`);
  const text = new TextEncoder().encode(`<?xml version="1.0"?><list>${xml.join('')}</list>`);
  file.writeUTF('resCfg');
  file.writeInt(text.length);
  file.writeBytes(text);
  readVersions(zlibSync(file.bytes));
});

const astc: GameArgs = { astc: 1 };
// The version belongs to the file finally chosen: with `hx`, the `isHX` mark leads to
// ui_hx/common/bg.png, hence 4 and not 3. The entry of a folder serves the files below it, as
// avatar/1001 does for x.png.
test.each<[string, GameArgs, string]>([
  ['ui/common/bg.png', {}, 'ui/common/bg.png?v=3'],
  ['ui/common/bg.png', { hx: 1, useLow: 1 }, 'ui_hx/common/bg.png?v=4'],
  ['avatar/1001/x.png', {}, 'avatar/1001/x.png?v=5'],
  ['avatar/1001/x.png', { useLow: 1 }, 'avatar_low/1001/x.png?v=6'],
  ['ui/baseUI/a.png', { forceKTX: 1 }, 'ui/baseUI/a.ktx?v=8'],
  ['ui/baseUI/a.png', astc, 'ui/baseUI/a.png?v=7'], // no such machine
  ['ui/common/bg.png?v=1', {}, 'ui/common/bg.png?v=1'],
  ['map/a.jpg', {}, 'map/a.jpg'],
  ['resCfg/resCfg', { resCfgVer: '1.0' }, 'resCfg/resCfg?v=1.0'],
])('%s with %o is %s', (path, args, address) => {
  GameArguments.args = args;
  expect(addressOf(path)).toBe(address);
});

test('a kind tells where its files and folders lie', () => {
  expect([GResPath('uiAtlasClip', 'common', 'a.jpg'), GResPath('avatar', 1001), GResPath('bitmapFont', 'num')]).toEqual([
    'ui/common/a.jpg',
    'avatar/1001',
    'bitmapFont/num.fnt',
  ]);
});

test('a picture stays until the last who needs it lets go', () => {
  const [one, two] = [{}, {}];
  const there = () => {
    // The sweep has to run before the look into the cache, as dropping an owner releases nothing
    // by itself.
    TaskLoader.RunCleanNoneRef();
    return device.loader.cached('icon/a.png', 'picture') !== undefined;
  };
  // `two` asks twice but counts once, since owners are kept in a set; letting go once is therefore
  // enough.
  for (const owner of [one, two, two]) LoaderTaskFactory.GetLoader('icon').run('a.png', () => {}, { owner });
  clock.step();
  TaskLoader.DelTaskRefOnce_Url(one, 'icon/a.png');
  const still = there();
  TaskLoader.DelTaskRefOnce_Url(two, 'icon/a.png');
  expect([still, there()]).toEqual([true, false]);
});
