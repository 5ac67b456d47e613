/*
 * Plays the summon screen against the simulated pools, from the tap on a button to what the draw
 * brought. A result ends as a row of cards, as single heroes or as a list, and the tests cover
 * what decides between these. Others follow the red dot, the guarantee, the odds and the present
 * for many draws. Nothing moves by itself: time passes through `run` and `step`, so the waits must
 * fit the delays of the panels.
 */
import { expect, test, vi } from 'vitest';
import { TblSummon, TplSummonPro } from '#gen/tables';
import type { tishi5UI } from '#gen/ui';
import {
  CRedDot,
  draw,
  EntityCardMgr,
  GlobalRef,
  LayGotItm,
  LotteryType,
  OddsWindow,
  playerFlag,
  rows,
  stageMgr,
  WealthDefine,
} from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { sample } from '#stand/pack';
import { pools } from '#stand/pools';
import { heroId, heroItem } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { LayHeroSummon } from './LayHeroSummon.ts';
import './index.ts';
import { MgrMainSummon, recruitGift } from './MgrMainSummon.ts';
import { SumAniPanel } from './SumAniPanel.ts';
import './summon.stand.ts';

const { SP_ADV, SP_POINT } = LotteryType;
const TOKEN = 207012;
const POINTS = 10;
/** Who is called is written down before the film. */
const WRITTEN = 1400;
/**
 * Opens the screen on the tab of the best pool, with so many tokens in hand.
 */
function summon(tokens = 0) {
  const p = play(MgrMainSummon.getMe, pools);
  const run = (ms: number) => {
    // Goes in steps of 50 ms, so that timers started on the way run within the same call. A wait
    // is rounded up: 120 ms take three steps.
    for (let left = ms; left > 0; left -= 50) p.step(50);
    p.settle();
  };
  p.player.give({ id: TOKEN, cnt: tokens });
  // Must be set before the opening, as `Opened` reads it and puts it back to -1.
  p.mgr.m_OpenIdx = 2;
  p.open();
  run(500);
  // Empties the record of what was sent, so that a test finds only its own commands.
  p.sent();
  return { ...p, run, reveal: SumAniPanel.getMe(), best: LayHeroSummon.getMe() };
}

test('ten heroes turn over one by one, the best ones stop the row; closed in the middle, they are there all the same', () => {
  const p = summon(100);
  const shown = vi.spyOn(p.best, 'show');
  const open = () => p.reveal.ui.listCards.array.filter((card) => card.open).length;
  p.tap(p.ui.btn10);
  p.run(100);
  expect(p.reveal.isOpen).toBe(false);
  expect(() => p.tap(p.ui.btn10)).toThrow(); // nothing can be tapped while that goes on
  p.run(WRITTEN);
  // The writing takes 1300 of the 1500 ms that have passed, and the first card turns 700 ms after
  // the deal. So all ten still lie on their faces, though the heroes are owned already.
  expect([open(), EntityCardMgr.getMe().Cards.length]).toEqual([0, 10]);
  // Chance decides when a five-star hero comes, so the draw is repeated until one is shown. The
  // first ten and nine repeats use up the 100 tokens.
  for (let draws = 0; draws < 9 && !shown.mock.calls.length; draws++) {
    // Ten cards without a stop need 700 + 10 × 200 = 2700 ms.
    p.run(5000);
    if (shown.mock.calls.length) break;
    expect(open()).toBe(10);
    p.tap(p.reveal.ui.btnSure);
    p.run(WRITTEN);
  }
  const at = open();
  p.run(3000);
  expect([p.best.isOpen, open(), at < 10]).toEqual([true, at, true]);
  // Closing the best hero asks for the next card. As the row closes right after, that turn must
  // not go on and bring up another hero.
  p.best.TurnOff();
  p.reveal.TurnOff();
  p.run(1000);
  expect([p.best.isOpen, p.reveal.isOpen, p.mgr.isOpen]).toEqual([false, false, true]);
});

test('whoever draws heroes elsewhere sees them, also before the screen was ever open', () => {
  play(MgrMainSummon.getMe, pools);
  const reveal = SumAniPanel.getMe();
  // With the screen closed, `DoEffSummon` finds no layer to write on and goes on at once, so no
  // time has to pass before the check.
  reveal.open({ nParam1: SP_ADV, nParam2: 1, errItems: [heroItem(heroId(1009, 3))] });
  expect(reveal.isOpen).toBe(true);
});

test('home tells that somebody can be recruited, also after the screen was open', () => {
  const p = summon(10);
  const dot = () => {
    // The dots are looked at again every 2000 ms, so this wait holds at least one look.
    p.run(2500);
    return CRedDot.tipType('RedEm_ZH1');
  };
  // The entries run in order: look, close, look again. This dot is lit only while the screen is
  // closed.
  expect([dot(), p.mgr.TurnOff(), dot()]).toEqual([false, undefined, true]);
});

test('a tap while a card stands on its edge lays all ten open', () => {
  const p = summon(10);
  // Without this flag `canSkip` is false and a tap on the view does nothing.
  playerFlag('summonWatched').val = 1;
  p.tap(p.ui.btn10);
  p.run(WRITTEN);
  const cards = p.reveal.ui.listCards;
  // Steps of 16 ms are much shorter than the half turn of 100 ms, so the loop stops while the
  // first card is narrowed.
  while (cards.cell(0)?.scaleX === 1) p.step(16);
  p.tap(p.reveal.view);
  p.run(500);
  expect(cards.cells.map((cell, n) => [cell.scaleX, cards.array[n]?.open])).toEqual(Array(10).fill([1, true]));
});

test('a hundred draws bring what the odds tell, and the guarantee counts what the server counts', () => {
  const p = summon(100);
  const { Cards } = EntityCardMgr.getMe();
  expect(p.ui.labLev.text).toContain('100');
  // Ninety draws stay short of the guaranteed hundredth: 10 are left until then, and the present
  // stands at 90 of 100.
  for (let n = 0; n < 9; n++) {
    draw(SP_ADV, true);
    p.run(400);
    SumAniPanel.getMe().TurnOff();
  }
  expect([p.ui.labLev.text, p.ui.PlanLab.text]).toEqual([expect.stringContaining('10次'), '90/100']);
  const odds = rows(TplSummonPro, { type: SP_ADV });
  // Chances count parts of 100,000, so this is the number to expect among 90 draws: 8 percent for
  // five stars give 7.2.
  const share = (star: number) => odds.filter((o) => o.star === star).reduce((sum, { oppo }) => sum + (90 * oppo) / 100_000, 0);
  for (const star of [3, 4, 5]) expect(Math.abs(Cards.filter((hero) => hero.Star === star).length - share(star))).toBeLessThan(2);
  expect(Cards.every((hero) => odds.some(({ id }) => id === heroItem(hero.CardID)))).toBe(true);
});

test('points draw once there are enough; a mass draw takes all tokens and ends in a list', () => {
  const p = summon(37);
  const list = vi.spyOn(LayGotItm.getMe(), 'OpenLay').mockImplementation(() => {});
  // This pool costs 1000 points and asks for VIP level 1. `CanSummon` needs both, and the one draw
  // uses up the points.
  p.player.give({ res: POINTS, cnt: 1000 });
  p.player.welcome(1);
  p.sync();
  p.settle();
  expect([p.mgr.CanSummon, GlobalRef.s_SummonMgr?.ChouKaJiFen]).toEqual([true, 1000]);
  draw(SP_POINT);
  p.run(WRITTEN);
  expect([p.mgr.CanSummon, p.reveal.isOpen]).toEqual([false, true]);
  p.reveal.TurnOff();
  p.tap(p.ui.checkBack);
  p.tap(p.ui.checkCrazy);
  p.tap(p.ui.btnCrazy);
  p.run(300);
  expect(p.player.count(TOKEN)).toBe(0);
  expect(list.mock.calls[0]?.[0].length).toBeGreaterThanOrEqual(37); // who is given up at once leaves several things
});

test('a mass draw lists all that came, and asks for premium currency where there are no tokens', () => {
  const p = summon(37);
  const YB = { res: 2, cnt: 1 };
  const list = LayGotItm.getMe();
  p.tap(p.ui.checkCrazy);
  p.tap(p.ui.btnCrazy);
  p.run(5000);
  expect([p.reveal.isOpen, list.ui.listRwd.array.length, list.ui.btnAgain.visible]).toEqual([false, 37, false]);
  expect(p.player.me.of(deeds).ever(Deed.Recruit)).toBe(37);
  expect(p.ui.BtnGift.label).toBe('查看'); // not yet to be claimed
  list.TurnOff();
  p.run(1000);
  p.player.give({ ...YB, cnt: 2450 });
  p.settle();
  p.run(100);
  // With the tokens gone, each draw costs 200: 2450 pay for 12, which take 2400 and leave 50.
  p.tap(p.ui.btnCrazy);
  const ui = stageMgr.GetOpenedLay('tishi5')?.ui as tishi5UI;
  expect(String(ui.htmlDesc.html)).toMatch(/2400.*12.*次/);
  p.tap(ui.btnConfirm);
  p.run(5000);
  expect([list.ui.listRwd.array.length, p.player.owned(YB)]).toEqual([12, 50]);
});

// Three results are too few to be listed for their number alone; it is the ticked box for mass
// draws that makes them a list and withholds the repeat.
test('a mass draw of a few is a list, too, and cannot be repeated as another draw', () => {
  const p = summon(3);
  p.tap(p.ui.checkCrazy);
  p.tap(p.ui.btnCrazy);
  p.run(5000);
  const { listRwd, btnAgain } = LayGotItm.getMe().ui;
  expect([p.reveal.isOpen, listRwd.array.length, btnAgain.visible]).toEqual([false, 3, false]);
});

test('who has weak heroes given up has them given up by the repeat in the list, too', () => {
  const p = summon(20);
  // Giving up weak heroes also makes the result a list, so the repeat is found there and not below
  // the cards.
  p.tap(p.ui.checkBack);
  p.tap(p.ui.btn10);
  p.run(3000);
  p.tap(LayGotItm.getMe().ui.btnAgain);
  p.run(500);
  expect(p.sent()).toMatchObject(Array(2).fill(['3.62', { counttype: 1, autosacrifice: true }]));
});

test('prizes beside heroes are told: the best hero by himself, and then all in a list', () => {
  const p = summon();
  const won = [heroItem(heroId(1009, 5)), TOKEN, TOKEN, heroItem(heroId(1009, 3))];
  // Two of the four prizes are heroes, so the cards are passed over. `deleteitems` holds the
  // counts, matched to `erritems` by position.
  p.push('2.6', { maincmd: 3, subcmd: 63, parm1: SP_ADV, parm2: 10, parm3: 1, erritems: won, deleteitems: [1, 2, 3, 1] });
  p.run(500);
  expect([p.best.isOpen, p.reveal.isOpen, LayGotItm.getMe().isOpen]).toEqual([true, false, false]);
  // The tap closes the hero, whose callback finds no other great one and opens the list.
  p.tap(p.best.view);
  p.run(1000);
  expect(LayGotItm.getMe().ui.listRwd.array.map(({ info }) => info.dwCount)).toEqual([1, 2, 3, 1]);
});

test('the list offers the same draw again, also for the hero whom an event has named', () => {
  const EVENT = 904;
  // This type is no tab of the screen, so the repeat goes through `Draws.again`, which must keep
  // the named hero.
  sample(TblSummon, { id: EVENT, type: EVENT, itemCost: `${TOKEN}_1` });
  sample(TplSummonPro, { index: EVENT, type: EVENT, id: 400_101, oppo: 100_000 });
  const p = summon(20);
  const asked = () => p.sent().flatMap(([cmd, body]) => (cmd === '3.62' ? [body] : []));
  draw(EVENT, true, { herocardid: 7 });
  p.run(500);
  const first = asked();
  p.tap(LayGotItm.getMe().ui.btnAgain);
  p.run(500);
  expect([first, asked()]).toMatchObject([[{ choukatype: EVENT, herocardid: 7 }], [{ choukatype: EVENT, counttype: 1, herocardid: 7 }]]);
});

test('the present for many draws is looked into before it is due', () => {
  const p = summon();
  const showID = vi.fn();
  fake('SItemTips', { showID });
  // Below level 20 a message would come instead of the tip.
  p.player.set(WealthDefine.WT_DENGJI, 20);
  p.settle();
  p.tap(p.ui.BtnGift);
  expect(showID).toHaveBeenCalledWith(recruitGift()?.id);
});

test('odds open on the pool that is shown, the best heroes first', () => {
  const p = summon();
  p.tap(p.ui.btnIntro);
  const { ui } = OddsWindow.getMe();
  const shelves = ui.listShelves.array;
  expect([ui.tabPools.items.map(({ label }) => label), ui.tabPools.selectedIndex]).toEqual([
    ['普通招募', '友情招募', '高级招募', '积分招募'],
    2,
  ]);
  expect(shelves.length).toBe(3);
  // Chances are in percent here, and the sums follow the stars downwards: five, four, three.
  expect(shelves.map(({ prizes }) => Math.round(prizes.reduce((sum, { chance }) => sum + chance, 0)))).toEqual([8, 32, 60]);
});
