import { expect, test } from 'vitest';
import { EntityCardMgr, GlobalRef, HeroTab, LayReturns, sendOnce } from '#kit';
import { scoreOf } from '#stand/player';
import { heroId } from '#stand/rows/heroes';
import { play } from '#test/play';
import '../heroes/index.ts';
import { beastServer } from './beasts.stand.ts';
import { Deed } from './deeds.ts';
import './index.ts';
import { MgrBeast } from './MgrBeast.ts';
import { MgrBeastFight } from './MgrBeastFight.ts';
import { MgrBeastGrade } from './MgrBeastGrade.ts';

/**
 * Fruits pay for levels, pearls for grades.
 */
const FRUIT = 400151;
const PEARL = 400152;
/**
 * With a level above 1 the hero already has beast 2 at grade 1; otherwise he has chosen none.
 */
function beside(lev = 1) {
  const p = play(MgrBeast.getMe, beastServer);
  p.player.recruit(heroId(2001, 7), { lev: 50, ...(lev > 1 && { selgm: 2, gmgradelev: 1, gmlv: lev }) });
  const [hero] = EntityCardMgr.getMe().Cards;
  // Nodes come as functions because a later one may exist only after an earlier tap has opened its
  // window.
  const tap = (...nodes: (() => Parameters<typeof p.tap>[0])[]) => {
    for (const node of nodes) {
      p.step(1000);
      p.tap(node());
      p.step(1000);
    }
  };
  GlobalRef.MgrHeroLay?.OpenCardTabByOid(hero!.OnlyID, HeroTab.Beast);
  p.step(1000);
  return { ...p, hero: hero!, tap };
}

test('a beast is chosen, grows to the cap of its grade, then by a grade, and gives all of it back', () => {
  const p = beside();
  const power = p.hero.Cp;
  const grade = MgrBeastGrade.getMe();
  // Empties the record of commands, so that the next sent() holds the level deed alone.
  p.sent();
  p.tap(() => p.ui.btnLevUp);
  expect([p.mgr.canDo(p.hero), p.sent()]).toMatchObject([true, [['2.165', { optype: Deed.Level }]]]);
  p.tap(() => p.ui.listBeast.cell(1));
  // Both taps fall before the answer. They share one key for the hero, so the second must not undo
  // or repeat the choice.
  p.doubleTap(p.ui.btnChoose);
  p.step(1000);
  const [told] = p.player.heroes;
  expect([p.hero.selgm, p.hero.Cp > power, p.hero.Cp, p.ui.btnChoose.label]).toEqual([
    2,
    true,
    scoreOf(told!, p.player.me.adds(told!)),
    '放弃',
  ]);
  // Level 9 is set without payment, so one paid level reaches 10, the cap of grade 1, where the
  // level button gives way to the grade button.
  p.player.give({ id: FRUIT, cnt: 18 });
  p.player.grow(told!, { gmlv: 9 });
  p.tap(() => p.ui.btnLevUp);
  expect([p.hero.gmlv, p.ui.btnLevUp.visible, p.ui.btnGradeUp.visible, p.ui.imgTipGrade.visible]).toEqual([10, false, true, false]);
  p.tap(
    () => p.ui.btnGradeUp,
    () => grade.ui.btnUp,
  );
  expect([p.hero.gmgradelev, p.lines.at(-1)]).toEqual([1, '兽魄珠不足']);
  p.player.give({ id: PEARL, cnt: 10 });
  p.tap(() => grade.ui.btnUp);
  expect([p.hero.gmgradelev, grade.isOpen, p.ui.btnLevUp.visible]).toEqual([2, false, true]);
  p.tap(() => p.ui.listBeast.cell(0));
  expect(p.ui.listAttrs.array.map(({ name }) => name)).toEqual(['攻击', '生命', '生命加成', '控制']);
  p.tap(
    () => p.ui.btnReburn,
    () => LayReturns.getMe().ui.btnDone,
  );
  // The return goes by the level reached and not by what was paid: 90 fruits come back though only
  // 18 were given.
  expect([p.hero.gmlv, p.player.count(FRUIT), p.player.count(PEARL)]).toEqual([1, 90, 10]);
  p.push('2.6', { maincmd: 2, subcmd: 166, code: 4 }); // on the server it costs more
  p.step();
  expect(p.lines.at(-1)).toBe('不足');
});

test('before the answer no second level is paid for, whichever beast he looks at', () => {
  const p = beside(2);
  p.player.give({ id: FRUIT, cnt: 100 });
  p.settle();
  // The key of a deed names the hero and not the beast, so looking at another beast frees nothing:
  // level 2 becomes 3, not 4.
  p.slowly(() => p.tap(...[p.ui.btnLevUp, p.ui.listBeast.cell(2), p.ui.btnLevUp].map((node) => () => node)));
  p.step(1000);
  expect(p.hero.gmlv).toBe(3);
});

test('a choice that was lost with the link is told as done, but no other deed is because the heroes come in another order', () => {
  const p = beside();
  p.player.recruit(heroId(2001, 7), { lev: 50 });
  p.cut(() => p.tap(() => p.ui.btnChoose));
  p.step(2000);
  p.cut(() => {
    sendOnce('4.19', { dwGoodsID: 1, nCount: 1 }); // nobody sells it
    // The list now differs in order alone, which must not pass for proof that the purchase went
    // through.
    p.player.heroes.reverse();
  });
  p.step(2000);
  expect(p.lines).toEqual(['断线前的操作已经完成', '断线前的操作结果未知，请查看']);
});

test('fights are paid and told, and open further maps; the daily reward is taken once', () => {
  const p = beside(5);
  const fight = MgrBeastFight.getMe();
  const outcomes = () => fight.ui.listLog.array.length;
  expect(fight.HasRed()).toBe(true);
  p.tap(
    () => p.ui.btnFight,
    () => fight.ui.btnGet,
    () => fight.ui.btnOne,
  );
  expect([fight.HasRed(), fight.ui.imgTip.visible, outcomes()]).toEqual([false, false, 0]);
  p.player.give({ res: 1, cnt: 220_000 }, { res: 8, cnt: 55_000 });
  p.tap(() => fight.ui.listMap.cell(1));
  // No red dot although fights can be paid for now: it went out with the daily reward.
  expect([p.lines.at(-1), fight.HasRed()]).toEqual(['斗武次数不足，地图尚未解锁', false]);
  p.tap(() => fight.ui.btnOne);
  expect(p.lines.at(-1)).toContain('灵兽果*5');
  p.tap(
    () => fight.ui.btnTen,
    () => fight.ui.listMap.cell(1),
  );
  // One fight and then ten make eleven, in the log as in the count.
  expect([outcomes(), fight.FightCount, fight.ui.listItems.array.length]).toEqual([11, 11, 3]);
  expect(fight.ui.listLog.array[0]?.source).toContain('白虎');
});
