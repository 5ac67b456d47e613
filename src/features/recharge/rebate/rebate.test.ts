import { expect, test } from 'vitest';
import '#stand/rows/index';
import { BootStartorDefine, CRedDot, FunctionID, GameArguments, LoginDefine, raise } from '#kit';
import { fake, play } from '#test/play';
import { ManagerRebate } from './ManagerRebate.ts';
import { rebate } from './rebate.stand.ts';

test('rebates for all that was paid are claimed once; a closed daily page leads to the other one', () => {
  // The faked checks read this variable at each call, so assigning a new list later closes one
  // page and opens the other.
  let open: number[] = [FunctionID.FID_DVFanliAll];
  const may = (id: number) => open.includes(id);
  fake('s_FOpen', { FunOK: may, LayCanOpen: may });
  const p = play(ManagerRebate.getMe, rebate);
  // One word per row: 已达成 once the got mark shows, else the button's label, with ! added when it
  // is disabled.
  const steps = () =>
    p.ui.listRwd.cells.map(({ ui: k }) => (k.got.visible ? '已达成' : `${k.btnGet.label}${k.btnGet.disabled ? '!' : ''}`));
  p.player.pay(500);
  p.sync();
  const waits = (cver: string, channel: string) => {
    GameArguments.args = { ...GameArguments.args, cver };
    LoginDefine.s_TheSubChannel = channel;
    raise('UIE_ConInited');
    return CRedDot.tipType('RedEm_Fanli');
  };
  expect([waits('', ''), waits(BootStartorDefine.BoostOption_Qudao8, ''), waits('', 'MW_OPPO')]).toEqual([false, true, true]);
  p.open();
  p.step(400);
  expect([steps().slice(0, 3), CRedDot.tipType('RedEm_Fanli')]).toEqual([['领取', '领取', '领取!'], true]);
  p.tap(p.ui.tabType.items[0]);
  expect(p.ui.tabType.selectedIndex).toBe(1);
  // The lower row goes first, so that a claimed row moving down could not shift the one still to
  // be tapped.
  for (const n of [1, 0]) p.tap(p.ui.listRwd.cell(n)?.ui.btnGet);
  expect([steps().at(-1), CRedDot.tipType('RedEm_Fanli')]).toEqual(['已领取!', false]);
  open = [FunctionID.FID_DVFanliDay];
  p.tap(p.ui.tabType.items[0]);
  expect(steps().slice(0, 2)).toEqual(['已达成', '已达成']);
});
