import { expect, test } from 'vitest';
import { TplCardLev } from '#gen/tables';
import { BitUtils, EntityCardMgr, GlobalRef, HeroTab, LineUpEditor, leadTo, levelCap, rows } from '#kit';
import { fights } from '#stand/fights';
import { lineUps } from '#stand/lineups';
import { heroId } from '#stand/rows/heroes';
import { fake, play } from '#test/play';
import '../../battles/battle/index.ts';
import '../heroes/index.ts';
import './index.ts';
import { ascensionServer } from './ascension.stand.ts';
import { LayFlayFormation } from './LayFlayFormation.ts';
import { MgrHeroFly } from './MgrHeroFly.ts';
import { TipsRiseSkill } from './TipsRiseSkill.ts';

const LU = 4001;
const ESSENCE = 400108;
const PILL = 400107;
const BOOK = 206006;

function ascending(steps: number, ...copies: number[]) {
  const p = play(MgrHeroFly.getMe, ascensionServer);
  // Sets the lowest bits, one for each finished step: 0 steps give 0, 10 give 1023.
  p.player.recruit(heroId(LU, 11), { lev: 200, insqua: 10, task: 2 ** steps - 1 });
  for (const star of copies) p.player.recruit(heroId(LU, star));
  const [hero] = EntityCardMgr.getMe().Cards;
  GlobalRef.MgrHeroLay?.OpenCardTabByOid(hero!.OnlyID, HeroTab.Star);
  p.step(1000);
  // Tries one step and returns how many the client then counts, so a refused try returns the old
  // number.
  const rise = () => {
    p.step(1000);
    p.tap(p.ui.btnDone);
    p.step(1000);
    return BitUtils.getOneNum(hero!.Task);
  };
  return { ...p, hero: hero!, rise };
}

test('a step takes a copy of him, a later one items alone, of which any may pay', () => {
  const p = ascending(0, 5);
  // The copy alone does not pay for the step: without essence the count stays 0.
  expect([p.mgr.canDo(p.hero), p.rise()]).toEqual([false, 0]);
  p.player.give({ id: ESSENCE, cnt: 100 });
  p.step(1000);
  // One hero is left of two, as the copy went into the price.
  expect([p.mgr.canDo(p.hero), p.rise(), p.player.heroes.length]).toEqual([true, 1, 1]);

  // Jumps to two finished steps, since 3 has two set bits, so the third task is up.
  p.player.grow(p.player.heroes[0]!, { task: 3 });
  p.player.give({ id: PILL, cnt: 5 }, { id: BOOK, cnt: 7 });
  p.step(1000);
  // 5 pills and 7 books, 12 pieces, are not enough. One more book below makes the step possible,
  // and both counts end at 0.
  expect([p.mgr.canDo(p.hero), p.rise()]).toEqual([false, 2]);
  p.player.give({ id: BOOK, cnt: 1 });
  p.step(1000);
  expect(p.ui.boxCost.dataSource).toMatchObject([{ cost: 60 }, { itemID: PILL, cost: 5 }, { itemID: BOOK, cost: 8 }]);
  expect([p.mgr.canDo(p.hero), p.rise(), p.player.count(PILL), p.player.count(BOOK)]).toEqual([true, 3, 0, 0]);
  // From here on he passes for a deputy: the step is refused with a message and the count stays 3.
  fake('s_FJGrid', { isSISCard: () => true });
  expect([p.rise(), p.lines.at(-1)]).toEqual([3, '该英雄是副将，无法飞升']);
});

test('no step leads beyond the last level that there is', () => {
  // 511 has nine set bits, and at level 298 the cap must still end at the last row of the level
  // table.
  expect(levelCap({ CardID: heroId(LU, 14), Star: 14, GLev: 14, Lev: 298, Task: 511 })).toBe(rows(TplCardLev).at(-1)?.id);
});

test('with all steps behind him he fights for his next star, and chooses among the skills of the last one', () => {
  const p = ascending(10);
  const panel = LayFlayFormation.getMe();
  const skills = TipsRiseSkill.getMe();
  expect([p.ui.boxTask.visible, p.ui.boxChlg.visible]).toEqual([false, true]);
  // The two others fill the saved line-up with three heroes, more than a tribulation admits. The
  // client has to reduce it to him alone, which is checked before the fight starts.
  for (const sign of [2001, 2003]) p.player.recruit(heroId(sign, 5));
  const heroes = p.player.heroes.map(({ cardonlyid: hero }, pos) => ({ hero, pos }));
  p.player.me.of(lineUps).saved.set(3, { heroes, assists: [], lord: 0, art: 0, shape: 3 }); // his usual one, given to all types
  p.player.me.of(fights).won = true;
  p.sync();
  p.step(1000);
  p.tap(p.ui.btnChlg);
  p.step(1000);
  expect(GlobalRef.s_FormationMgr?.GetHerosInType(3)).toEqual([p.hero]);
  p.tap(panel.ui.btnChlg);
  p.step(1000);
  p.mgr.field.CheckPlayEnd();
  p.step(1000);
  // The win reached the client: the next star, with its steps at 0.
  expect([p.hero.Star, p.hero.Task]).toEqual([12, 0]);
  skills.open(p.hero);
  p.step(1000);
  const before = skills.ui.labName.text;
  p.tap(skills.ui.listSkill.cell(1));
  expect([before, skills.ui.labName.text]).toEqual(['天罡诀', '地煞诀']);
  // The choice is made while the link is down and has to be carried out after the return.
  p.cut(() => p.tap(skills.ui.btnDone));
  p.step(2000);
  // Heroes are made anew after a lost link, so the one held by p.hero would still show the old
  // skill.
  const [hero] = EntityCardMgr.getMe().Cards;
  expect([hero?.FlySkill.baseInfo?.name, skills.isOpen, p.lines.at(-1)]).toEqual(['地煞诀', false, '断线前的操作已经完成']);
});

test('whoever fights for his next star has to stay in the line-up, also after a lost link; after the fight all ways lead back to him', () => {
  const p = ascending(10);
  const editor = LineUpEditor.getMe();
  p.player.me.of(lineUps); // which saves what he arranges
  p.tap(p.ui.btnChlg);
  p.step(1000);
  p.tap(LayFlayFormation.getMe().ui.btnFormat);
  // Nothing happens during this break; it is there to see whether the editor still holds him
  // afterwards.
  p.cut(() => {});
  p.step(1000);
  // A single false says two things: he is the only one placed, and he cannot be removed.
  expect(editor.draft.placed.map(({ hero }) => editor.draft.remove(hero))).toEqual([false]);
  p.sent();
  p.tap(editor.ui.btnSave);
  // Saving the line-up also sends the challenge, without another tap.
  expect(p.sent().map(([cmd]) => cmd)).toContain('7.22');
  const { s_CardBagMgr, s_CardFMgr, MgrHeroLay } = GlobalRef;
  p.mgr.field.mode.back?.(false)?.TurnOn(); // it is over
  leadTo(() => s_CardBagMgr!.TurnOn());
  // The order is the hero's window, then the list of heroes. A window without a stage is not on
  // show.
  const shown = () => [MgrHeroLay, s_CardFMgr].map((window) => window!.view!.stage !== undefined);
  const before = shown();
  s_CardFMgr!.TurnOff();
  // Only the list is open at first; once it closes, the hero's window is back.
  expect([before, shown()]).toEqual([
    [false, true],
    [true, false],
  ]);
});
test('whoever has risen as the link broke does not stand before his next tribulation', () => {
  const p = ascending(10);
  const panel = LayFlayFormation.getMe();
  p.player.me.of(lineUps);
  p.player.me.of(fights).won = true;
  p.tap(p.ui.btnChlg);
  p.step(1000);
  // The challenge is sent and won while the link is down, so the client learns of the new star
  // only on its return.
  p.cut(() => {
    p.tap(panel.ui.btnChlg);
    p.settle();
  });
  p.settle();
  expect([EntityCardMgr.getMe().Cards[0]?.Star, panel.isOpen]).toEqual([12, false]);
});
