import { expect, test, vi } from 'vitest';
import { MgrFormation } from '#kit';
import '#stand/rows/index';
import { lineUps } from '#stand/lineups';
import { player } from '#stand/player';
import { heroId } from '#stand/rows/heroes';
import { fake, play } from '#test/play';
import '../../gear/fates/index.ts';
import '../../heroes/skills/skills.stand.ts';
import './index.ts';
import './guide.stand.ts';
import { MgrHelper } from './MgrHelper.ts';
import './index.ts';
import { MgrHeroHelper } from './MgrHeroHelper.ts';
import { MgrResHelper } from './MgrResHelper.ts';

function asking() {
  const p = play(MgrHelper.getMe, (me) => ({ state: me.of(player) }));
  MgrFormation.getMe();
  p.player.recruit(heroId(1001, 15), { lev: 300, insqua: 20 });
  // Star 6 is just enough for advice on skills but too low for a treasure, which needs 11. His
  // single skill leaves two places free.
  p.player.recruit(heroId(2001, 6), { lev: 10, juexue: [{ skillid: 800, lev: 5 }] });
  p.player.me.of(lineUps).arrange();
  p.enter();
  p.settle();
  return p;
}
test('each hero is told what would make him stronger, and where', () => {
  const p = asking();
  const OpenCardTabByOid = vi.fn();
  const page = MgrHeroHelper.getMe();
  fake('MgrHeroLay', { OpenCardTabByOid });
  p.open();
  const shown = () => page.ui.bonC.array.map(({ title }) => title);
  const [first] = page.ui.bonC.array;
  expect(page.ui.listCard.array.length).toBe(2);
  // Finds the young hero by his star, so the test does not hang on the order of the list.
  const young = page.ui.listCard.array.findIndex(({ of }) => 'Star' in of && of.Star === 6);
  p.tap(page.ui.listCard.cell(young));
  p.settle();
  expect([first !== undefined, shown()]).toEqual([true, ['英雄升星、升级', '装备提升', '武学提升', '命格提升']]);
  expect(page.ui.bonC.array.every(({ now, next }) => next.score > now.score)).toBe(true);
  const open = vi.fn();
  fake('SkillTips', { open });
  const skill = page.ui.bonC.cell(2)?.ui.listNow.cell(0)?.ui;
  p.tap(skill?.skill);
  expect([skill?.level.text, open.mock.lastCall?.[0].baseInfo?.level]).toEqual(['5', 5]);
  p.tap(page.ui.bonC.cell(2)?.ui.btnGo);
  expect(OpenCardTabByOid).toHaveBeenCalledWith(expect.anything(), 3);
});
test('of all entries one tells more at a time', () => {
  const p = asking();
  const page = MgrResHelper.getMe();
  p.open(() => page.TurnOn());
  const open = () => page.ui.listIns.array.map((entry) => entry.open).indexOf(true);
  // Each pair is the entry tapped and the one open afterwards. Tapping entry 1 twice folds it, and
  // indexOf then gives -1.
  for (const [n, now] of [
    [0, 0],
    [1, 1],
    [1, -1],
  ] as const) {
    p.tap(page.ui.listIns.cell(n)?.ui.exp);
    p.step(400);
    expect(open()).toBe(now);
  }
});
