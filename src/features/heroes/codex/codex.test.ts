import { expect, test } from 'vitest';
import { CRedDot, GlobalData, GlobalRef } from '#kit';
import { heroId } from '#stand/rows/heroes';
import { play } from '#test/play';
import '../heroes/index.ts';
import './index.ts';
import { codexServer } from './codex.stand.ts';
import { LayHeroTuJian } from './LayHeroTuJian.ts';
import { MgrTuJian } from './MgrTuJian.ts';
import { TipHeroStory } from './TipHeroStory.ts';

const CAO = 1009; // 曹仁, found with three stars
const YU = 1001; // 荀彧, with five

test('who comes is lit at once, and his legend is paid once, whatever star he has by then', () => {
  const p = play(MgrTuJian.getMe, codexServer);
  const shelves = () => p.ui.listGroups.array.map(({ title, had, cards }) => `${title} ${had}/${cards.length}`);
  // The dot of the whole codex, then those of the first two camp tabs.
  const dots = () => [CRedDot.tipType('RedEm_KapaiLibra'), p.ui.tip0.visible, p.ui.tip1.visible];
  p.open();
  p.step(1000);
  expect([shelves(), dots()]).toEqual([
    ['绝世 0/3', '传说 0/3', '名将 0/4', '精英 0/2'],
    [false, false, false],
  ]);
  p.player.recruit(heroId(CAO, 3));
  p.step(1000);
  expect([shelves().at(-1), dots()]).toEqual(['精英 1/2', [true, true, false]]);

  const story = TipHeroStory.getMe();
  const [hero] = GlobalRef.EntityCardMgr?.Cards ?? [];
  const before = GlobalData.CoinRes.YB;
  // He rises to five stars before claiming, while his legend stays the one on the three-star
  // shelf.
  p.player.grow(p.player.heroes[0]!, { cardid: heroId(CAO, 5) });
  p.sync();
  story.open(hero!);
  p.step(1000);
  p.tap(story.ui.btnGet);
  p.step(1000);
  // 20 is the reward of the three-star shelf; the five-star shelf would pay 100.
  expect([GlobalData.CoinRes.YB - before, story.ui.btnGet.disabled, dots()]).toEqual([20, true, [false, false, false]]);
});

test('the preview steps along the shelves, and ends at their ends', () => {
  const p = play(MgrTuJian.getMe, codexServer);
  const preview = LayHeroTuJian.getMe();
  p.open();
  p.step(1000);
  p.tap(p.ui.listGroups.cell(0)?.ui.cards.cell(0));
  p.step(1000);
  expect([preview.ui.labName.text, preview.ui.btnPrev.visible]).toEqual(['王佐之才·荀彧', false]);
  p.tap(preview.ui.btnNext);
  p.step(1000);
  expect([preview.ui.labName.text, preview.ui.btnPrev.visible]).toEqual(['隐世谋主·司马懿', true]);
  // With the codex closed the same hero has no next one, though he had one above.
  p.mgr.TurnOff();
  p.mgr.OpenTJ(heroId(YU, 5));
  p.step(1000);
  expect([preview.ui.labName.text, preview.ui.btnNext.visible]).toEqual(['王佐之才·荀彧', false]);
  // No shelf holds seven-star cards, so the preview is built from the bare card at level 1.
  p.mgr.OpenTJ(heroId(YU, 7)); // not in the codex
  expect([preview.ui.listStar.Star, preview.ui.btnNext.visible]).toEqual([7, false]);
});
