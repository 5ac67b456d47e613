/*
 * Checks first what the rules give back for heroes of several camps and levels, then plays the
 * take-back panel: nobody chosen, a free return, a return during which another hero is chosen, and
 * one that can't be paid. The second test compares the items promised on the page with those the
 * server gives, so both must reckon them alike.
 */
import { expect, test, vi } from 'vitest';
import { EntityCard, HeroPicker, LayReturns, PanelRMBGift } from '#kit';
import '#stand/rows/index';
import { heroId } from '#stand/rows/heroes';
import { play } from '#test/play';
import '../../heroes/heroreturn/heroreturn.stand.ts';
import { newServer } from '../hubs/index.ts';
import { MgrCardHuiTui } from './MgrCardHuiTui.ts';
import './index.ts';
import { refunds } from './refund.stand.ts';
import { returnsOf } from './returned.ts';

test('levels come back by their share, used heroes as souls of his camp; camps beside the four have a rule of their own', () => {
  play(newServer, refunds);
  const idsOf = (sign: number, lev: number) => returnsOf(new EntityCard({ cardid: heroId(sign, 6), lev })).map(({ id }) => id);
  const [GOLD, EXP, ESSENCE, PILL, SOUL, ANY] = [701001, 701013, 400108, 400107, 410005, 420105];
  expect(idsOf(1002, 30).sort()).toEqual([PILL, ESSENCE, SOUL, GOLD, EXP]);
  // Level 1 is the level to which heroes fall, so no levels are paid back and gold and experience
  // are missing.
  expect(idsOf(1002, 1).sort()).toEqual([PILL, ESSENCE, SOUL]);
  expect(idsOf(5003, 1).sort()).toEqual([ESSENCE, ANY]);
});

test('a hero is taken back for nothing some times, then for its price; what was promised comes back', () => {
  const p = play(newServer, refunds);
  const panel = MgrCardHuiTui.getMe();
  const choose = () => {
    p.player.recruit(heroId(1002, 7), { lev: 30 });
    p.step(600);
    p.tap(panel.ui.btnClickCard);
    p.step(600);
    p.tap(HeroPicker.getMe().ui.listCard.cell(0));
    p.tap(HeroPicker.getMe().ui.btnSure);
    p.step(600);
  };
  p.open(() => p.mgr.OpenType(4, 29));
  p.tap(panel.ui.btnRecovery);
  expect(p.lines.at(-1)).toBe('请先选择英雄');
  p.tap(panel.ui.btnItemOutput);
  // One pack is for currency and one for money; both may be bought 3 times, and neither has a
  // name.
  expect(PanelRMBGift.getMe().ui.listGift.array.map(({ name, limit }) => [`${name ?? ''}`, limit])).toEqual([
    ['', 3],
    ['', 3],
  ]);
  PanelRMBGift.getMe().TurnOff();
  choose();
  // Copied now, because the list is filled anew once the hero is gone.
  const promised = [...panel.ui.listItems.array];
  const give = vi.spyOn(p.player, 'give');
  expect(panel.ui.labFree.text).toBe('免费(剩余：3次)');
  p.tap(panel.ui.btnRecovery);
  p.step(600);
  p.tap(LayReturns.getMe().ui.btnDone);
  p.step(600);
  // The server hands the items to `give` as separate arguments, so the recorded call equals the
  // promised list.
  expect([give.mock.calls.at(-1), panel.hero, panel.freecount]).toEqual([promised, undefined, 1]);
  choose();
  // A second hero, to be chosen while the answer about the first is still on its way.
  p.player.recruit(heroId(1002, 7), { lev: 30 });
  const next = Number(p.player.heroes.at(-1)?.cardonlyid);
  p.tap(panel.ui.btnRecovery);
  p.step(600);
  // The answer comes only after the choice has moved on. The panel must then keep the new hero,
  // and empty itself only if the one it asked about is still chosen.
  p.slowly(() => {
    p.tap(LayReturns.getMe().ui.btnDone);
    panel.UpdateShowRecovery(next);
  });
  p.settle();
  expect([panel.hero?.OnlyID, panel.freecount]).toEqual([next, 2]);
  panel.UpdateShowRecovery(0);
  // With all 3 free returns marked as used in the panel, the price applies, and without tokens it
  // refuses before asking the player to confirm.
  panel.freecount = 3;
  choose();
  p.tap(panel.ui.btnRecovery);
  expect(p.lines.at(-1)).toBe('回退道具不足');
});
