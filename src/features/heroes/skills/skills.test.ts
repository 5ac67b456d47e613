/*
 * Plays the talent and assist-skill windows against skillServer and checks what the player sees
 * together with what the hero data holds. Each test recruits heroes, hands out items, opens a hero
 * through MgrHeroLay and then works with SkillChoice for empty places and SkillStep for filled
 * ones. The session p is made anew before each test, while hero(n) looks the card up at the moment
 * of the call, so an assertion reads the state after the last answer.
 */
import { beforeEach, expect, test } from 'vitest';
import { EntityCardMgr, LayReturns } from '#kit';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { play } from '#test/play';
import '../heroes/index.ts';
import './index.ts';
import { MgrHeroLay } from '../heroes/MgrHeroLay.ts';
import { LayAssistStageOdds, LayAssistStageSK } from './assist.ts';
import { LayHeroSkill } from './LayHeroSkill.ts';
import { SkillChoice } from './SkillChoice.ts';
import { SkillStep } from './SkillStep.ts';
import { skillServer } from './skills.stand.ts';

/**
 * One number is both the item that pays for the talent and the id of the skill itself: it is given
 * as an item and also stands as skillid in juexue.
 */
const BOOK = 802;
const ORDER = 431002;
const BELL = 431003;
let p: ReturnType<typeof play<LayHeroSkill, unknown>>;
beforeEach(() => {
  p = play(LayHeroSkill.getMe, skillServer);
});
const hero = (n: number) => EntityCardMgr.getMe().Cards[n]!;
/**
 * Time passes on both sides of the tap, so that a window opened just before is ready and the
 * answer has been handled before the next assertion.
 */
const tap = (node: Parameters<typeof p.tap>[0]) => {
  p.step(1000);
  p.tap(node);
  p.step(1000);
};

test('a talent is learned, raised and reset; what the hero has already cannot be chosen', () => {
  p.player.recruit(heroId(2001, 7)); // a warrior, for whom 势如破竹 and 一骑当千 are made
  p.player.give({ id: BOOK, cnt: 12 }, { res: 1, cnt: 50000 });
  MgrHeroLay.getMe().OpenCardTabByOid(hero(0).OnlyID, 3);
  const choice = SkillChoice.getMe();
  const step = SkillStep.getMe();
  // A hidden place gives false and a shown one without a talent gives an empty name, so the two
  // cases stay apart in the assertions.
  const places = () => [p.ui.boxSkill1, p.ui.boxSkill2, p.ui.boxSkill3, p.ui.boxSkill4].map(({ ui, visible }) => visible && ui.name.text);
  const listed = () => choice.ui.listSkill.array.map(({ skill }) => skill.baseInfo?.name);
  p.step(1000);
  expect([places(), p.ui.boxSkill1.ui.tip.visible]).toEqual([['', '', '', ''], true]);
  tap(p.ui.boxSkill2);
  expect([listed().slice(0, 3), choice.ui.labName.text]).toEqual([['势如破竹', '一骑当千', '铜墙铁壁'], '势如破竹']);
  tap(choice.ui.btnLearn);
  // Learning took 5 of the 12 books, which leaves 7.
  expect([choice.isOpen, places()[1], p.player.count(BOOK)]).toEqual([false, '势如破竹', 7]);

  tap(p.ui.boxSkill1);
  tap(choice.ui.listSkill.cell(listed().indexOf('势如破竹')));
  // The refused tap leaves the selection on the first skill that the hero does not have yet.
  expect([p.lines.at(-1), choice.ui.labName.text]).toEqual(['该英雄已拥有此技能', '一骑当千']);
  choice.TurnOff();

  tap(p.ui.boxSkill2);
  tap(step.ui.btnUp);
  // Level 2 costs 10 books and 7 are left, so the window stays open with a message; the 3 given
  // next make the price exact.
  expect([step.isOpen, p.lines.at(-1)]).toEqual([true, '势如破竹不足']);
  p.player.give({ id: BOOK, cnt: 3 });
  p.slowly(() => {
    tap(step.ui.btnUp);
    expect(step.ui.btnReset.disabled).toBe(true); // it would ask about what is just changing
  });
  p.step(1000);
  // Positions count from 0, so the second box is pos 1.
  expect([step.isOpen, hero(0).JueXue]).toMatchObject([false, [{ lev: 2, pos: 1 }]]);
  tap(p.ui.boxSkill2);
  tap(step.ui.btnReset);
  tap(LayReturns.getMe().ui.btnDone);
  // Levels 1 and 2 took 5 + 10 = 15 books, and the reset returns 12 of them.
  expect([step.isOpen, places()[1], p.player.count(BOOK)]).toEqual([false, '', 12]);

  tap(p.ui.boxSkill2);
  p.cut(() => tap(choice.ui.btnLearn));
  expect([choice.isOpen, places()[1]]).toEqual([false, '势如破竹']);
});
test('who was taken back to fewer stars can reset what he has learned, not raise it', () => {
  p.player.recruit(heroId(2001, 5), { juexue: [{ skillid: BOOK, lev: 2, pos: 1 }] });
  p.player.give({ id: BOOK, cnt: 50 }, { res: 1, cnt: 50000 });
  MgrHeroLay.getMe().OpenCardTabByOid(hero(0).OnlyID, 3);
  const step = SkillStep.getMe();
  tap(p.ui.boxSkill2);
  // Place 1 opens at 7 stars and this hero has 5, so the talent in it is locked against raising
  // but can still be reset.
  expect([step.ui.labMax.text, step.ui.btnUp.disabled]).toEqual(['英雄达到7星解锁该武学槽', true]);
  tap(step.ui.btnReset);
  tap(LayReturns.getMe().ui.btnDone);
  expect([hero(0).JueXue, p.player.count(BOOK)]).toEqual([[], 50 + 12]);
});
test('who comes back after his talent has risen reads what its next level costs', () => {
  p.player.recruit(heroId(2001, 7), { juexue: [{ skillid: BOOK, lev: 1, pos: 1 }] });
  p.player.give({ id: BOOK, cnt: 50 });
  MgrHeroLay.getMe().OpenCardTabByOid(hero(0).OnlyID, 3);
  const step = SkillStep.getMe();
  tap(p.ui.boxSkill2);
  p.cut(() => tap(step.ui.btnUp));
  p.step(1000);
  // The price must be the one for level 3, which is 15; a window that had kept its old data would
  // still show the 10 for level 2.
  expect([hero(0).JueXue[0]?.lev, step.ui.boxCost.dataSource]).toMatchObject([2, [{ cost: 15 }]]);
});

test('an assist skill serves one hero at a time, and who has one can come more often', () => {
  for (const sign of [7001, 7002]) p.player.recruit(heroId(sign, 5));
  p.player.give({ id: ORDER, cnt: 15 }, { id: BELL, cnt: 2 });
  const choice = SkillChoice.getMe();
  const window = MgrHeroLay.getMe();
  const show = (n: number) => {
    window.ShowCardLay(hero(n));
    p.open(() => LayAssistStageSK.getMe().TurnOn());
  };
  const worn = () => [0, 1].map((n) => hero(n).Assists.map(({ skilllev }) => skilllev));
  show(0);
  expect(choice.ui.btnLearn.label).toBe('解锁');
  p.step(1000);
  p.doubleTap(choice.ui.btnLearn);
  // The second of two quick taps must not count for the button's new label: the skill is unlocked,
  // but no hero has it yet.
  expect([choice.isOpen, choice.ui.btnLearn.label, worn()]).toEqual([true, '配置', [[], []]]);
  tap(choice.ui.btnLearn);
  expect([choice.isOpen, worn()]).toEqual([false, [[1], []]]);
  expect(window.ui.imgAssist.skin).not.toBe('');
  show(0);
  tap(SkillStep.getMe().ui.btnUp);
  expect(worn()).toEqual([[2], []]);
  show(1);
  expect(window.ui.imgAssist.skin).toBe('');
  // The cell is found by its wearer, here hero 0, while hero 1 is the one who is choosing.
  tap(choice.ui.listSkill.cell(choice.ui.listSkill.array.findIndex(({ wearer }) => wearer)));
  expect(choice.ui.btnLearn.label).toBe('配置');
  choice.TurnOff();
  show(0);
  tap(SkillStep.getMe().ui.btnReset);
  tap(choice.ui.listSkill.cell(choice.ui.listSkill.array.findIndex(({ wearer }) => wearer)));
  tap(choice.ui.btnLearn);
  expect(worn()).toEqual([[], []]);

  const odds = LayAssistStageOdds.getMe();
  p.open(() => odds.TurnOn());
  expect(String(odds.ui.htmlDetail.html)).toContain('20%');
  tap(odds.ui.btnUpgrade);
  expect(String(odds.ui.htmlDetail.html)).toContain('25%');
});
