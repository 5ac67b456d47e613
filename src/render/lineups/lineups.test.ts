/*
 * Drives the line-up editor as a player would, by taps and drags, against a simulated server whose
 * saved line-ups the tests can also change by hand. `arranging` recruits heroes, syncs, opens the
 * editor in a given mode and returns helpers on top of the player it made. What the editor holds
 * is read from `draft`; what has been saved is read from the two managers in `GlobalRef`, which
 * know only what the server has told. So a test has to let the answer arrive, mostly by `step`,
 * before it asks them.
 */
import { expect, test, vi } from 'vitest';
import { AttrUtils, EntityCard, EntityCardMgr, FULL, GlobalData, GlobalRef, type LineUpMode, TipBox } from '#kit';
import { lineUps } from '#stand/lineups';
import { people, sideOf } from '#stand/people';
import { powerOf } from '#stand/player';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { LineUpEditor } from './LineUpEditor.ts';

const [ZHANG_LIAO, CAO_REN, XU_CHU, GUAN_YU, ZHOU_YU, DIAO_CHAN, GUAN_LU, SIMA_HUI] = [1003, 1009, 1008, 2001, 3001, 4002, 7001, 7002];
const LORD = 10001;
/**
 * `Array.from` visits holes, which `map` would skip, so an empty place comes out as undefined and
 * the index of a name is still his place.
 */
const names = (heroes: readonly ({ Name: string } | undefined)[]) => Array.from(heroes, (hero) => hero?.Name);

/** Heroes with five stars, the first with the highest level. */
function arranging(mode: LineUpMode, ...signs: number[]) {
  const p = play(LineUpEditor.getMe, lineUps);
  // Levels fall by one in the order of the signs: the first hero gets 50, the third 48. That makes
  // the first the strongest choice among heroes of equal stars.
  for (const [n, sign] of signs.entries()) p.player.recruit(heroId(sign, 5), { lev: 50 - n });
  p.sync();
  p.open(() => p.mgr.open(mode));
  p.step(1000);
  // Looked up at the moment of the tap, since the list may have been sorted anew. Of two heroes
  // with the same sign the first one listed is meant.
  const listed = (sign: number) => p.ui.listCard.cell(p.ui.listCard.array.findIndex(({ hero }) => hero.Sign === sign));
  return {
    ...p,
    choose: (...wanted: number[]) => wanted.forEach((sign) => p.tap(listed(sign))),
    places: () => names(p.mgr.draft.heroes),
    assists: () => names(p.mgr.draft.assists),
    store: GlobalRef.s_FormationMgr!,
    id: (sign: number) => EntityCardMgr.getMe().Cards.find((hero) => hero.Sign === sign)!.OnlyID,
  };
}

// Boxes are numbered from 1 and places from 0, so `box1` is place 0 and `box5` is place 4.
test('a tap adds a hero or takes him away, a drag moves him; what is saved is told to all', () => {
  const p = arranging({ type: 0 }, ZHANG_LIAO, CAO_REN, GUAN_LU, SIMA_HUI);
  const _ = undefined;
  p.choose(ZHANG_LIAO, CAO_REN, GUAN_LU, SIMA_HUI);
  // The two fighters land on places 0 and 3, the first that are open. Both of the others can only
  // assist, and the second of them finds that place taken.
  expect([p.places().slice(0, 4), p.assists(), p.lines]).toEqual([['张辽', _, _, '曹仁'], ['管辂'], ['助战位已满']]);
  const box = (n: 1 | 2 | 5) => p.ui[`box${n}`];
  const middle = (n: 1 | 2 | 5) => box(n).toStage(60, 80);
  const drag = (from: 1 | 2 | 5, to: 1 | 2 | 5) => {
    p.finger.down(...middle(from));
    p.finger.move(...middle(to));
    p.finger.up();
    p.step();
  };
  drag(1, 5);
  // Box 2 is place 1, which is closed here, so he springs back to place 4 and the player reads
  // why.
  drag(5, 2);
  expect([p.places().slice(0, 5), p.lines.at(-1)]).toEqual([[_, _, _, '曹仁', '张辽'], '该位置无法上阵']);
  p.tap(p.ui.box4);
  expect(p.places().slice(3, 5)).toEqual([_, '张辽']);

  // So far only the draft has changed; the manager answers from what the server told.
  expect(p.store.IsInFormation(p.id(ZHANG_LIAO))).toBe(false);
  // The picker of lords answers at once with `LORD`, without a window.
  fake('LayLordOper', { open: ({ man, fmtType }) => man.SetLord(fmtType, LORD) });
  p.tap(p.ui.btnLord);
  // The box for all types is ticked at first, so this tap clears it and only type 0 is saved. The
  // later tap ticks it again, and then types 0, 1 and 2 are.
  p.tap(p.ui.checkFmtAll);
  p.cut(() => p.tap(p.ui.btnSave));
  p.step(2000);
  expect(p.lines.at(-1)).toBe('断线前的操作已经完成');
  expect([names(p.store.GetHerosInType(0, true)), p.store.GetHeroInFmt(p.id(GUAN_LU))]).toEqual([[_, _, _, _, '张辽'], [0]]);
  expect([p.store.isAssistCard(p.id(GUAN_LU)), p.store.GetScore(0), p.store.GetLord(0)]).toEqual([true, GlobalData.GetFScore(), LORD]);
  expect(sideOf(p.state.me.of(people).self).places.map(({ pos }) => pos)).toEqual([4, 10]); // who assists waits beside the field
  p.state.setCrew(FULL + 1, [p.state.rested(p.player.hero(p.id(GUAN_LU))!)]);
  p.state.wound(FULL + 1, [{ pos: 10, hp: 5 }]);
  expect(p.state.crew(FULL + 1).map(({ hp }) => hp)).toEqual([5]); // and keeps his wounds where the others do
  p.tap(p.ui.tabType.items[1]); // nobody has been chosen for that
  expect([p.places()[4], String(p.ui.htmlDesc.html)]).toEqual(['张辽', '尚未单独设置，目前由主线阵容出战']);
  p.tap(p.ui.checkFmtAll);
  p.tap(p.ui.btnSave);
  expect(p.store.GetHeroInFmt(p.id(ZHANG_LIAO))).toEqual([0, 1, 2]);
});

test('a line-up for all types replaces those that the player has arranged by themselves only if he says so', () => {
  const p = arranging({ type: 0 }, ZHANG_LIAO, CAO_REN, XU_CHU);
  // The spy lets the call through, so a real box opens, and its buttons are reached through the
  // returned value.
  const asked = vi.spyOn(TipBox, 'STip');
  const who = () => [0, 1, 2].map((type) => names(p.store.GetHerosInType(type)).join());
  const save = (answer?: 'btnConfirm' | 'btnCancel') => {
    p.tap(p.ui.btnSave);
    p.step(1000);
    if (answer) p.tap(asked.mock.results.at(-1)?.value.ui[answer]);
    p.step(1000);
    // The number of questions is a running total since the spy was set: 1 after the refusal, 2
    // after the consent.
    return [asked.mock.calls.length, ...who()];
  };
  p.choose(ZHANG_LIAO);
  expect(save()).toEqual([0, '张辽', '张辽', '张辽']);
  p.state.saved.set(FULL, p.state.saved.get(0)!); // what has fought in the trial so far
  p.choose(CAO_REN); // the others are as this one was: they follow it
  expect(save()).toEqual([0, ...Array(3).fill('张辽,曹仁')]);
  expect(p.state.saved.get(FULL)?.heroes.length).toBe(2);
  // Type 2 now differs from what type 0 was, which makes it one that the player arranged by
  // itself.
  p.state.saved.set(2, { ...p.state.saved.get(2)!, heroes: [{ hero: p.id(XU_CHU), pos: 0 }] });
  p.sync();
  expect(save('btnCancel')).toEqual([1, '张辽,曹仁', '张辽,曹仁', '许褚']);
  expect(String(asked.mock.lastCall?.[0])).toMatch(/防守（战力\d+）$/);
  expect(save('btnConfirm')).toEqual([2, ...Array(3).fill('张辽,曹仁')]);
});

test('a line-up that is told anew is shown, unless the player is at work on it; conditions count those who fight', () => {
  const p = arranging({ type: 0, tells: (heroes) => `${heroes.length}名` }, ZHANG_LIAO, CAO_REN, GUAN_LU);
  const tell = (...signs: number[]) => {
    // The first sign fights, the others assist.
    const [heroes, assists] = [signs.slice(0, 1), signs.slice(1)].map((part) => part.map((sign) => ({ hero: p.id(sign), pos: 0 })));
    p.state.saved.set(0, { heroes: heroes!, assists: assists!, lord: 0, art: 0, shape: 1 });
    p.sync();
    p.step();
    return [p.places()[0], p.assists()[0], String(p.ui.htmlDesc.html)];
  };
  expect(tell(ZHANG_LIAO, GUAN_LU)).toEqual(['张辽', '管辂', '1名']);
  // He assists already, so the tap takes him out. From then on the draft has unsaved work and the
  // next telling must not replace it.
  p.choose(GUAN_LU);
  expect(tell(CAO_REN)).toEqual(['张辽', undefined, '1名']);
  p.tap(p.ui.btnSave);
  p.step();
  expect(tell(CAO_REN)).toEqual(['曹仁', undefined, '1名']);
});

test('the last one of a line-up can leave it only where the player can arrange it at any time', () => {
  const p = arranging({ type: 0 }, ZHANG_LIAO, CAO_REN);
  const leave = (types: number[]) => {
    // Apart from the main line-up, where Cao Ren always stands too, Zhang Liao is alone in those
    // that are named.
    for (const type of [0, 2, 3, 5, 6, 8, 10]) {
      const heroes = types.includes(type) ? [{ hero: p.id(ZHANG_LIAO), pos: 3 }] : [];
      if (!type) heroes.push({ hero: p.id(CAO_REN), pos: 0 });
      if (heroes.length) p.state.saved.set(type, { heroes, assists: [], lord: 0, art: 0, shape: 1 });
      else p.state.saved.delete(type);
    }
    p.sync();
    const yes = vi.spyOn(TipBox, 'STip');
    EntityCardMgr.getMe()
      .Cards.find(({ Sign }) => Sign === ZHANG_LIAO)!
      .DisMiss(true);
    // Runs the callback given to the question, as if the player had agreed.
    yes.mock.lastCall?.[1]?.();
    p.step(1000);
    return p.store.GetHeroInFmt(p.id(ZHANG_LIAO));
  };
  // In the types without a tab Cao Ren takes over his place, and the server frees him from type 0,
  // where another is left. In type 2, which has a tab, he is the last, so he stays in both.
  expect(leave([0, 3, 5, 6, 8, 10])).toEqual([]);
  expect(leave([0, 2])).toEqual([0, 2]);
  // Empties the record of sent commands, so that the next reading holds only those of
  // `leave([5])`, which runs first in the array.
  p.sent();
  expect([leave([5]), p.sent().map(([cmd]) => cmd)]).toEqual([[], ['7.2']]); // he is free by that alone
});

test('the automatic set-up takes each hero once, shields in front; another shape moves those without a place', () => {
  // The second Zhang Liao has the same sign as the first, and must not get a place beside him.
  const p = arranging({ type: 0 }, ZHANG_LIAO, CAO_REN, XU_CHU, GUAN_YU, ZHOU_YU, DIAO_CHAN, GUAN_LU, ZHANG_LIAO);
  p.tap(p.ui.btnAuto);
  const _ = undefined;
  expect([p.places(), p.assists()]).toEqual([['曹仁', _, _, '许褚', '张辽', _, _, '关羽', '周瑜', '貂蝉'], ['管辂']]);
  p.mgr.saveFmtShape = 2;
  // Places 8 and 9 do not exist in this shape: those two move to the free places 1 and 2, while
  // whoever has a valid place keeps it.
  expect(p.places()).toEqual(['曹仁', '周瑜', '貂蝉', '许褚', '张辽', _, _, '关羽', _, _]);
});

test('the automatic set-up has heroes tried who are lent for that', () => {
  const lent = new EntityCard({ cardid: heroId(2003, 5), cardonlyid: 900_001, lev: 1, tryUse: true });
  // A function, because the player's heroes are recruited only after the mode has been written
  // down.
  const heroes = () => [...EntityCardMgr.getMe().Cards, lent];
  const p = arranging({ type: 0, most: 2, heroes }, ZHANG_LIAO, CAO_REN, XU_CHU);
  p.tap(p.ui.btnAuto);
  // At level 1 he would lose to all three by strength, yet he takes one of the two places.
  expect(p.places().filter(Boolean).sort()).toEqual([lent.Name, '张辽'].sort());
});

test('the automatic set-up also has the usual lord lead, where the player has chosen nobody yet', () => {
  const p = arranging({ type: 0 }, ZHANG_LIAO);
  const [lord] = p.player.lords;
  p.state.arrange();
  p.sync();
  const led = (mode: LineUpMode) => {
    p.open(() => p.mgr.open(mode));
    p.step(1000);
    p.tap(p.ui.btnAuto);
    return [p.mgr.draft.lord, p.ui.labLord.text];
  };
  expect([led({ type: 10 }), led({ type: 10, noLord: '当前无法选择主公' })]).toEqual([
    [lord?.index, '青主'],
    [0, ''],
  ]);
});

test('who arranges for a fight gets it once the line-up is saved, or was the same; a refused one stays', () => {
  let fights = 0;
  const fight: LineUpMode = { type: 1, saved: () => fights++ };
  const p = arranging(fight, ZHANG_LIAO, ZHANG_LIAO);
  p.tap(p.ui.btnSave);
  expect([fights, p.lines.at(-1)]).toEqual([0, '请先上阵英雄']);
  p.choose(ZHANG_LIAO);
  p.tap(p.ui.btnSave);
  p.sent();
  p.push('2.6', { maincmd: 7, subcmd: 3, parm1: 2 }); // of another line-up
  p.step(1000);
  expect(fights).toBe(1);
  p.tap(p.ui.btnSave);
  // Nothing has changed since the last save, so the fight begins at once and no command goes out.
  expect([fights, p.sent()]).toEqual([2, []]);
});

test('whoever loses the link as he goes to fight does not read that it was done', () => {
  const p = arranging({ type: 0, saved: () => {} }, ZHANG_LIAO);
  p.choose(ZHANG_LIAO);
  p.cut(() => p.tap(p.ui.btnSave));
  p.step(2000);
  // The line-up was saved all the same; only the message differs from that of a save without a
  // fight.
  expect([p.store.GetHerosInType(0).length, p.lines.at(-1)]).toEqual([1, '断线前的操作结果未知，请查看']);
});
test('the answer to a line-up that he has left begins no other fight', () => {
  const [left, other] = [vi.fn(), vi.fn()];
  const p = arranging({ type: 1, saved: left }, ZHANG_LIAO);
  p.choose(ZHANG_LIAO);
  p.slowly(() => {
    p.tap(p.ui.btnSave);
    p.mgr.TurnOff();
    // Both openings have type 1, so the type in the late answer cannot tell them apart.
    p.mgr.open({ type: 1, saved: other });
  });
  p.settle();
  p.step(1000);
  expect([left.mock.calls, other.mock.calls]).toEqual([[], []]);
  p.tap(p.ui.btnSave);
  expect(other).toHaveBeenCalledOnce();
});

test('those whom he has just chosen count as much after a lost link', () => {
  const p = arranging({ type: 0 }, ZHANG_LIAO, CAO_REN);
  AttrUtils.bindFuncExt('hero', () => [{ type: 1, value: 500 }]); // what only the player's own gain
  p.choose(ZHANG_LIAO, CAO_REN);
  const power = p.ui.labCP.text;
  p.cut(() => {});
  p.step(1000);
  expect([p.ui.labCP.text, p.places().flatMap((name) => name ?? [])]).toEqual([power, ['张辽', '曹仁']]);
});

test('where heroes are lent, one of another player stands beside the player’s own of the same id, each with his health', () => {
  const p = arranging({ type: 0 }, ZHANG_LIAO, CAO_REN);
  const full = GlobalRef.s_SetFormationMgr!;
  const [ZHANG] = p.player.heroes;
  const id = ZHANG!.cardonlyid;
  // Ids of players are bigints, as they can exceed 2**53, up to which a number is exact.
  const owner = 2n ** 60n;
  // He shares his id with Zhang Liao on purpose: only the owner tells them apart.
  const guan = { cardid: heroId(GUAN_YU, 5), cardonlyid: id, lev: 9, strength: 30 };
  p.state.setCrew(FULL + 1, [
    { hero: guan, owner, hp: 40, max: 100 },
    { hero: ZHANG!, hp: 0, max: 100 },
  ]);
  let fights = 0;
  p.settle();
  full.OpenByFmt(1, full.hired(0), () => fights++);
  p.step(1000);
  expect(p.ui.listCard.array.map(({ hero }) => [hero.Name, hero.ext.hpnow! > 0])).toEqual([
    ['关羽', true],
    ['张辽', false],
    ['曹仁', true],
  ]);
  p.tap(p.ui.btnAuto);
  p.tap(p.ui.btnSave);
  expect([fights, full.GetHerosInType(1).map(({ Name, ext }) => [Name, ext.hprate])]).toEqual([
    1,
    [
      ['曹仁', 0],
      ['关羽', 40],
    ],
  ]);
  // The id is in the line-up, but with an owner, so the player's own hero of that id does not
  // count as placed.
  expect([full.IsInFormation(id), full.GetScore(1)]).toEqual([false, Math.round(p.mgr.draft.power)]);
  expect(full.GetScore(1)).toBeGreaterThan(powerOf(guan)); // he counts as his owner has him
  p.choose(ZHANG_LIAO);
  // An unchanged draft would begin the fight at once. The count stays at 1 and two heroes remain,
  // so a line-up with somebody who has no health left is not accepted.
  p.tap(p.ui.btnSave);
  expect([fights, full.GetHerosInType(1).length]).toEqual([1, 2]);
  p.push('2.6', { maincmd: 7, subcmd: 4, code: 19, parm1: 1 }); // which is a yes for other line-ups
  p.step(1000);
  expect(fights).toBe(1);
});
