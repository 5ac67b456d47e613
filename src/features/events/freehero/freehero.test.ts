/*
 * Follows the lent hero from the popup to the line-up and then to his tab among the events. Popup
 * and tab are separate panels that show the same state, so what is taken in the first must appear
 * as taken in the second.
 */
import { expect, test, vi } from 'vitest';
import { CardFormatDefine, EntityCard, EntityCardMgr, WealthDefine } from '#kit';
import { lineUps } from '#stand/lineups';
import '#stand/rows/index';
import { play } from '#test/play';
import { newHeroes } from '../hubs/index.ts';
import { freeHero } from './freehero.stand.ts';
import { LayFreeCardTip } from './LayFreeCardTip.ts';
import { MgrFreeCard } from './MgrFreeCard.ts';
import './index.ts';

test('the popup comes by itself to who is far enough; the hero is taken once', () => {
  const p = play(newHeroes, freeHero);
  const tip = LayFreeCardTip.getMe();
  const panel = MgrFreeCard.getMe();
  const invite = () => {
    p.push('3.194', { openmainid: 3446 });
    // The popup waits 1000 ms: at 900 it must still be closed, at 1100 it may be open.
    p.step(900);
    const early = tip.isOpen;
    p.step(200);
    return [early, tip.isOpen];
  };
  // The new player's level is below the 20 that CanOpen asks for, so the same invitation comes to
  // nothing until he is raised to 30.
  expect(invite()).toEqual([false, false]);
  p.player.set(WealthDefine.WT_DENGJI, 30);
  p.settle();
  expect(invite()).toEqual([false, true]);
  p.step(500);
  p.cut(() => p.tap(tip.ui.btnGet));
  expect(p.lines.at(-1)).toBe('断线前的操作已经完成');
  expect([EntityCardMgr.getMe().lent.length, tip.ui.btnGet.disabled]).toEqual([1, true]);
  const heroes = [{ hero: EntityCardMgr.getMe().lent[0]!.OnlyID, pos: 0 }];
  const refused = (type: number) => p.player.me.of(lineUps).refuses({ heroes, assists: [], lord: 0, art: 0, shape: 1 }, type);
  const { CardFormatDefine_ShiLianTa: tower, CardFormatDefine_Normal: main } = CardFormatDefine;
  // A number above 0 is a refusal: the tower takes him, the main line-up does not.
  expect([tower, main].map((type) => refused(type) > 0)).toEqual([false, true]);
  tip.TurnOff();
  p.open(() => p.mgr.OpenType(34, 154));
  expect([panel.ui.btnGet.label, panel.ui.imgTip.visible]).toEqual(['已领取', false]);
  // Turns all skills off at the source, so that the true values below can come from skillsOf
  // alone.
  const skills = panel.ui.listSkill.array.map((skill) => ({ ...skill, act: false }));
  vi.spyOn(EntityCard.prototype, 'showSkills', 'get').mockReturnValue(skills);
  panel.DrawUI();
  expect(panel.ui.listSkill.array.map(({ act }) => act)).toEqual([true, true, true]); // whatever grade he has
});
