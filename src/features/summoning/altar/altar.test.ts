/*
 * Wishes at the altar by taps and checks what is sent, what is paid and which buttons and dots
 * show. `altar` gives the player tokens, notes whether the entrance calls him, then opens the page
 * and clears the requests made so far. A wish goes out some time after its tap, so the tests move
 * the clock between tapping and checking. The costs and prizes come from `altar.stand.ts`.
 */
import { expect, test, vi } from 'vitest';
import { TplActivityMain } from '#gen/tables';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { CRedDot, FunctionID, HeroPicker, RankType, ResTypeEm, stageMgr } from '#kit';
import { sample } from '#stand/pack';
import { pools } from '#stand/pools';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { MgrXuYuanMain } from './MgrXuYuanMain.ts';
import './altar.stand.ts';
import { MgrLongShenPointWish } from './MgrLongShenPointWish.ts';
import { MgrLSMain } from './MgrLSMain.ts';
import './index.ts';

const TOKEN = 207013;
const RARE = 207014;
/**
 * The types that the last altar and the third one send.
 */
const YIN_YANG = 17;
const WU = 15;
function altar(tokens: number) {
  const show = vi.fn();
  fake('LayGotEasy', { OpenLay: show });
  const p = play(MgrXuYuanMain.getMe, pools);
  const run = (ms: number) => {
    for (let left = ms; left > 0; left -= 100) p.step(100);
    p.settle();
  };
  p.player.give({ id: TOKEN, cnt: tokens });
  p.push('2.47');
  p.settle();
  // Read before the page opens, as the visit itself puts the dot out.
  const lit = CRedDot.hasSender(MgrLSMain.getMe(), 'RedEm_XY1');
  p.open();
  run(500);
  p.sent();
  return { ...p, run, show, lit };
}

test('a wish goes to the altar that was tapped, and again to that of the result; who leaves before has not paid', () => {
  const p = altar(12);
  expect([p.lit, CRedDot.hasSender(MgrLSMain.getMe(), 'RedEm_XY1')]).toEqual([true, false]);
  p.tap(p.ui.btnTen);
  // Changed while the wish still rises: the request must name the altar that was tapped. Ten of
  // the twelve tokens are paid, which leaves 2.
  p.ui.listAltars.selectedIndex = 2;
  p.run(1000);
  expect([p.sent(), p.player.count(TOKEN)]).toMatchObject([[['3.62', { choukatype: YIN_YANG, counttype: 1 }]], 2]);
  p.tap(p.ui.btnDone);
  p.run(1000);
  p.ui.listAltars.selectedIndex = 0;
  // The result was of WU while the first altar is now selected, so both single wishes name WU and
  // use up the last two tokens.
  p.show.mock.lastCall?.[1].again.run();
  p.run(1000);
  const single = ['3.62', { choukatype: WU, counttype: 0 }];
  expect([p.sent(), p.player.count(TOKEN)]).toMatchObject([[single, single], 0]);
  p.player.give({ id: TOKEN, cnt: 1 });
  p.settle();
  p.tap(p.ui.btnDone);
  // Leaves before the wish is heard: nothing is sent, the token stays, and the dot does not come
  // back for it.
  p.mgr.TurnOff();
  p.run(1000);
  expect({ sent: p.sent(), tokens: p.player.count(TOKEN), calls: CRedDot.hasSender(MgrLSMain.getMe(), 'RedEm_XY1') }).toEqual({
    sent: [],
    tokens: 1,
    calls: false,
  });
});

test('no other wish rises before the first is answered', () => {
  const p = altar(2);
  p.slowly(() => {
    p.tap(p.ui.btnDone);
    // Twelve steps make 1200 ms, longer than the rest of 1000 between two wishes. What still holds
    // the buttons at the end is the missing answer.
    for (let n = 0; n < 12; n++) {
      expect([n, p.ui.btnDone.disabled, p.ui.btnTen.disabled]).toEqual([n, true, true]);
      p.step(100);
    }
  });
  p.run(1000);
  expect([p.player.count(TOKEN), p.ui.btnDone.disabled]).toEqual([1, false]);
});

test('one hero can be wished for while a race of wishes runs; ten wishes have a function of their own', () => {
  fake('s_FOpen', { LayCanOpen: () => true, FunOK: (fun) => fun !== FunctionID.FID_shilianxuyuan });
  const p = altar(1);
  const race = (subid: number, isopen: boolean) => p.push('28.20', { mainid: 46, infos: [{ subid, isopen }] });
  expect([p.ui.btnTen.visible, p.ui.imgSel.visible]).toEqual([false, false]);
  race(4601, true);
  // An empty list for another kind of event must leave the race as it is.
  p.push('28.20', { mainid: 2, infos: [] });
  p.settle();
  expect(p.ui.imgSel.visible).toBe(true);
  race(4601, false);
  p.settle();
  expect(p.ui.imgSel.visible).toBe(false);
  // This row has the other kind of ranking alone, which has to be enough to open the race.
  sample(TplActivityMain, { mainID: 4602, type: 46, kuafuRankType: RankType.Kf_xuyuan });
  race(4602, true);
  p.settle();
  p.tap(p.ui.btnSet);
  p.run(500);
  const picker = HeroPicker.getMe();
  // Remembered before the tap, to compare it with the hero that ends up chosen.
  const [, , third] = picker.ui.listCard.array;
  p.tap(picker.ui.listCard.cell(2));
  p.tap(picker.ui.btnSure);
  p.run(500);
  p.tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
  p.run(500);
  p.player.give({ id: RARE, cnt: 1 });
  p.settle();
  p.tap(p.ui.btnSelOne);
  p.run(1000);
  expect(third?.of).toMatchObject({ CardID: p.mgr.selHero });
  // Both kinds of token are at hand; the rare one is spent and the usual one stays.
  expect({ paid: p.player.count(RARE) === 0 && p.player.count(TOKEN) === 1, kept: p.state.told.xyspecardid }).toEqual({
    paid: true,
    kept: p.mgr.selHero,
  });
  const points = MgrLongShenPointWish.getMe();
  p.player.give({ res: ResTypeEm.RTE_XUYUAN, cnt: 1000 });
  p.open(() => points.TurnOn());
  p.run(500);
  p.tap(points.ui.listItems.cell(0));
  // The points suffice both times, so the level alone decides: 1 is too low, 2 is what the pool
  // asks. The wish then costs all 1000 points.
  const can = [1, 2].map((dwVipLevel) => {
    p.push('2.3', { dwVipLevel });
    points.Redraw();
    p.step();
    return !points.ui.btnDone.disabled;
  });
  p.tap(points.ui.btnDone);
  p.run(500);
  expect([can, ResTypeEm.GetOwnResNum(ResTypeEm.RTE_XUYUAN)]).toEqual([[false, true], 0]);
});
