import { expect, test, vi } from 'vitest';
import { AttrUtils, CRedDot, EntityCardMgr, HeroPicker, TipBox } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { MgrHeroXianJi } from '../../heroes/palace/MgrHeroXianJi.ts';
import '../lord/index.ts';
import './index.ts';
import { commandServer } from './command.stand.ts';
import { lordBonus } from './command.ts';
import { MgrLordContrlZi1 } from './MgrLordContrlZi1.ts';

const [LEVEL, TALLY, FIRST] = [6, 400125, 10001];

test('heroes are put under command, even those who fight; it makes the lords stronger, and grows', () => {
  const p = play(MgrLordContrlZi1.getMe, commandServer);
  p.player.recruit(heroId(2008, 4), { lev: 20 });
  p.player.recruit(heroId(1009, 3), { lev: 20 });
  // Exactly the price of the step from level 1 to 2.
  p.player.give({ id: TALLY!, cnt: 2 });
  p.sync();
  p.settle();
  // Below level 30 the server sends no info, and without info the page refuses to open.
  expect(p.open()).toBe(false);
  p.player.set(LEVEL!, 30);
  p.sync();
  p.settle();
  // Makes all heroes count as fighting, to show that this doesn't keep them from the command.
  fake('s_FormationMgr', {
    IsInFormation: () => true,
    GetHeroInFmt: () => [0],
    IsInFormationType: () => true,
    isAssistCard: () => false,
    GetLord: () => FIRST!,
  });
  const bonus = () => AttrUtils.getExtAttr('lord', FIRST!).length;
  const hero = EntityCardMgr.getMe().Cards.find(({ Star }) => Star === 3);
  expect([p.open(), bonus(), CRedDot.tipType('RedEm_XQtongyu')]).toEqual([true, 0, true]);
  p.tap(p.ui.box2);
  p.step(600);
  p.tap(HeroPicker.getMe().ui.listCard.cell(1)); // the better one stands before him
  p.tap(HeroPicker.getMe().ui.btnSure);
  p.step(600);
  // The second box is index 1. The bonus has three entries, one for each kind of attribute that is
  // passed on.
  expect([p.mgr.isTongYu(hero!.OnlyID), p.mgr.getTYHeroInfo()?.[1], bonus()]).toEqual([true, hero, 3]);
  p.tap(p.ui.btnUp);
  // Both tallies are spent and the next step would cost 4, so the dot goes out.
  expect([p.ui.LabContrlLV.text, CRedDot.tipType('RedEm_XQtongyu')]).toEqual(['统御2级', false]);
  // The connection is cut during the removal; after it is back, the hero is gone from his place
  // and the player is told that the request went through.
  p.cut(() => p.tap(p.ui.box2.ui.btnDrop));
  p.step(2000);
  expect([bonus(), p.lines.at(-1)]).toEqual([0, '断线前的操作已经完成']);
});

test('whoever is released can be given up at once', () => {
  const p = play(MgrHeroXianJi.getMe, commandServer);
  // The spy still calls the real function and keeps the box it returns, whose button is pressed
  // below.
  const ask = vi.spyOn(TipBox, 'STip');
  p.player.set(LEVEL!, 30);
  p.player.recruit(heroId(1009, 3));
  p.state.places[1] = p.player.heroes[0]!.cardonlyid;
  p.sync();
  p.settle();
  p.open();
  const hero = p.ui.listCard.cell(0);
  // Grey because the command holds him; confirming the question releases him without leaving the
  // page.
  expect(hero?.gray).toBe(true);
  p.tap(hero);
  p.step(600);
  p.tap((ask.mock.results[0]!.value as TipBox).ui.btnConfirm);
  expect([p.state.places[1], hero?.gray]).toEqual([0, false]);
});

test.each([
  ['the best three places count', [900, 600, 300, 1200], 108],
  ['a missing one counts as nothing', [900, 600], 60],
])('%s', (_, values, value) => {
  const syscons = values.map((attrvalue, n) => ({
    cardoid: n + 1,
    attrs: [
      { attrtype: 2, attrvalue },
      { attrtype: 0, attrvalue },
    ],
  }));
  // The best three are averaged and multiplied by the 12% of level 1: (1200 + 900 + 600) / 3 = 900
  // gives 108, and (900 + 600 + 0) / 3 = 500 gives 60. The attribute of type 0 must not appear.
  expect(lordBonus({ lev: 1, syscons })).toEqual([{ type: 2, value }]);
});
