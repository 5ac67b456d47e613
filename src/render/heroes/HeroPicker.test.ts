/*
 * Plays the choosing window through a running game: each case starts the game afresh, opens the
 * window by pick, pickKind or HeroPrice.ask, and steps the game before it taps or reads the
 * controls. What is compared is what the player would see or, for a price, the request that his
 * choice leads to.
 */
import { expect, test } from 'vitest';
import { type EntityCard, EntityCardMgr, raise } from '#kit';
import { player } from '#stand/player';
import { HEROES, heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { start } from '#test/play';
import { HeroPicker } from './HeroPicker.ts';
import { HeroPrice } from './HeroPrice.ts';

/**
 * Ids of the items that stand for heroes, by camp or group of camps and star: soulOf(2, 3) is
 * 410203, soulOf(101, 3) is 420103.
 */
const soulOf = (camp: number, star: number) => 410_000 + 100 * camp + star;

function begin() {
  const game = start((who) => ({ state: who.of(player) }));
  game.enter();
  return { game, picker: HeroPicker.getMe() };
}

test('with nobody to choose, the window has room to say so', () => {
  const { game, picker } = begin();
  picker.pick(
    () => false,
    () => {},
    '选择一名英雄',
  );
  game.step(500);
  game.tap(picker.ui.btnSure);
  expect([picker.isOpen, game.lines.at(-1)]).toEqual([true, '请先选择英雄']);
  const { imgNull, labCnt } = picker.ui;
  expect([imgNull.visible, imgNull.y > 0, imgNull.y + imgNull.height <= labCnt.y]).toEqual([true, true, true]);
});

test('whoever is set free to be chosen stays under the finger', () => {
  const { game, picker } = begin();
  for (const star of [3, 4, 5]) game.player.recruit(heroId(1009, star));
  for (const hero of EntityCardMgr.getMe().Cards) hero.locked = true;
  picker.pick(
    () => true,
    () => {},
    '选择一名英雄',
  );
  game.step(500);
  const seen = () => picker.ui.listCard.array.map(({ of }) => (of as EntityCard).Star);
  const before = seen();
  // Free heroes sort before held ones, so without the remembered places this five-star hero, once
  // unlocked, would jump ahead and the list would read 5, 3, 4.
  const last = EntityCardMgr.getMe().Cards.find(({ Star }) => Star === before.at(-1))!;
  last.locked = false;
  raise('cardrefresh', { onlyid: last.OnlyID });
  expect([before.length, seen()]).toEqual([3, before]);
});

test('opened for something else while it waits behind what it has led to, it begins anew', () => {
  const { game, picker } = begin();
  game.player.recruit(heroId(1001, 5));
  const open = () => {
    picker.pick(
      () => true,
      () => {},
      '选择一名英雄',
    );
    game.step(500);
    return picker.ui.labCnt.text;
  };
  open();
  game.tap(picker.ui.listCard.cell(0));
  picker.view?.remove(); // as when it is set aside
  // The first text is read before open() runs, so it still shows the old choice; pick then
  // replaces the chosen keys with none.
  expect([picker.ui.labCnt.text, open()]).toEqual(['1/1', '0/1']);
});

test('among many heroes the player looks for one by his camp', () => {
  const { game, picker } = begin();
  const all = HEROES.map(({ sign }) => heroId(+sign, 5));
  const shown = (heroes: readonly number[]) => {
    picker.pickKind(
      () => heroes,
      () => {},
      '选择一名英雄',
    );
    game.step(500);
    return picker.ui.tabCamp.visible;
  };
  expect([shown(all.slice(0, 5)), shown(all)]).toEqual([false, true]);
  game.tap(picker.ui.tabCamp.items[3]);
  const camps = new Set(picker.ui.listCard.array.map(({ of }) => 'Camp' in of && of.Camp));
  expect([camps.size, picker.ui.listCard.array.length < all.length]).toEqual([1, true]);
});

test('the button that chooses for him takes only what he sees', () => {
  const { game, picker } = begin();
  // Three copies of each make the list long enough for the camp tabs; while those are hidden, no
  // camp narrows the list.
  for (const { sign, born } of HEROES) if (+born === 3) for (const _ of '123') game.player.recruit(heroId(+sign, 3));
  game.player.give(
    { id: soulOf(0, 3), cnt: 1 },
    { id: soulOf(2, 3), cnt: 1 },
    { id: soulOf(101, 3), cnt: 1 },
    { id: soulOf(103, 3), cnt: 1 },
  );
  game.settle();
  const price = HeroPrice.of([], [[101, 3, 4]]);
  price.ask(0, () => {});
  game.step(500);
  game.tap(picker.ui.tabCamp.items[3]);
  game.tap(picker.ui.btnAuto);
  game.tap(picker.ui.btnSure);
  const { Parm2OnlyId, Parm2Item } = price.request;
  const camps = Parm2OnlyId.map((id) => EntityCardMgr.getMe().getCard(id)?.Camp);
  // Four are wanted: items are listed first, so the group item and that of camp 2 are taken, then
  // two heroes fill the rest. As the need names no card, the heroes go into Parm2OnlyId.
  expect([camps, Parm2Item]).toEqual([
    [2, 2],
    [soulOf(101, 3), soulOf(2, 3)],
  ]);
});
