import { expect, test } from 'vitest';
import '#stand/rows/index';
import { jierihdzhuUI } from '#gen/ui';
import { ActivityDefine, LayGotItm, ManagerActFrame, ManagerCardTableRwd, once } from '#kit';
import { play } from '#test/play';
import { summonFestival } from './festival.stand.ts';
import './index.ts';
import { ManagerFestSummon } from './ManagerFestSummon.ts';
import { MgrSummonHD, PanelFestSmRwd } from './MgrSummonHD.ts';

const TOKEN = 207_012;
function opened(big: number, kind: number) {
  const hub = once(() => new ManagerActFrame(jierihdzhuUI, { big: [big], dot: 'RedEm_Fest', icon: 0 }));
  const p = play(hub, summonFestival);
  p.open(() => p.mgr.OpenType(big, kind));
  p.step(500);
  return p;
}
test.each([ActivityDefine.AD_FEST, ActivityDefine.AD_SOMENEWCARD])('in hub %i draws bring the hero nearer and climb the ladder', (big) => {
  const p = opened(big, 145);
  const { ui } = ManagerFestSummon.getMe();
  // Drops the tags and all from the bracket before the hero's name on, so that one expectation
  // fits both heroes.
  const seen = () => [ui.btnOne.label, String(ui.HtmlDesc.html).replace(/<[^>]*>|【.*/g, ''), ui.labPro.text, ui.imgTip.visible];
  p.player.give({ id: TOKEN, cnt: 10 });
  expect(seen()).toEqual(['免费', '剩余：60次必得', '0/5', false]);
  for (const button of [ui.btnOne, ui.btnTen]) {
    p.tap(button);
    p.step(500);
    LayGotItm.getMe().TurnOff();
    p.step(500);
  }
  expect(p.player.count(TOKEN)).toBeLessThan(10);
  // 1 free draw and 10 paid ones make 11, and 60 - 11 leaves 49. The goal stays at 5 because its
  // reward is unclaimed.
  expect(seen()).toEqual(['招募一次', '剩余：49次必得', '11/5', true]);
  p.tap(ui.imgItem);
  p.step(500);
  p.tap(ManagerCardTableRwd.getMe().ui.listRwd.cell(0));
  p.step(500);
  // 5 is claimed, so 20 is next, and 11 does not reach it: the dot goes.
  expect(seen().slice(2)).toEqual(['11/20', false]);
});
test('all summons count; what is reached is claimed from the list, and goes to its end', () => {
  const p = opened(ActivityDefine.AD_FEST, 44);
  const { ui } = MgrSummonHD.getMe();
  const list = PanelFestSmRwd.getMe();
  const seen = () => [ui.labCurNum.text, ui.imgTipRwd.visible];
  expect(seen()).toEqual(['0/10', false]);
  p.push('13.50', { info: [{ type: 18, num: 35 }] });
  expect(seen()).toEqual(['35/10', true]);
  // Without an entry of type 18 the message changes nothing; the count must not fall to 1 or 0.
  p.push('13.50', { info: [{ type: 7, num: 1 }] });
  expect(seen()).toEqual(['35/10', true]);
  p.tap(ui.btnRwdList);
  p.step(500);
  const rows = () => list.ui.lisgRwd.cells.map(({ ui: k }) => `${k.labReqNum.text} ${k.btnGet.label}`);
  expect(rows()).toEqual(['35/10 领取', '35/30 领取', '35/60 未达成', '35/120 未达成']);
});
