import { expect, test, vi } from 'vitest';
import { TblSummon, TplSummonPro } from '#gen/tables';
import { goodsOf } from '#stand/goods';
import { sample } from '#stand/pack';
import { pools } from '#stand/pools';
import { heroId, heroItem } from '#stand/rows/heroes';
import '#stand/rows/index';
import { start } from '#test/play';
import { makeAll } from '../../frame/GlobalRef.ts';
import { net } from '../../net/net.ts';
import { row } from '../../tables/rows.ts';
import { type Cost, owned } from '../deals/CostHtml.ts';
import { LayGotItm } from '../dialogs/LayGotItm.ts';
import { LayTipCost } from '../dialogs/LayTipCost.ts';
import { TipBox } from '../dialogs/TipBox.ts';
import { Draws, draw, drawCost, drawPrices } from './Draws.ts';

const POOL = 3;
const FESTIVAL = 901;
const TOKEN = 207012;
const YB = 2;
// One draw costs 200 of currency 2 or one token, and one draw is free. The festival pool below has
// no free draw and costs 300.
sample(TblSummon, { id: 1, type: POOL, srcCost: '2_200', itemCost: `${TOKEN}_1`, freeCnt: 1 });
sample(TblSummon, { id: 2, type: FESTIVAL, srcCost: '2_300', itemCost: `${TOKEN}_1` });
// The prize is a hero's item, without which the check for free places would not apply to these
// pools.
for (const type of [POOL, FESTIVAL]) sample(TplSummonPro, { index: type, type, id: heroItem(heroId(1009, 3)), oppo: 100_000 });

function pool() {
  const p = start(pools);
  makeAll();
  p.enter();
  p.player.give({ id: TOKEN, cnt: 11 });
  p.settle();
  // Empties the list of requests, so that a test counts only its own.
  p.sent();
  return p;
}
const request = (ten: boolean, more = {}) => ['3.62', { choukatype: POOL, counttype: Number(ten), ...more }];

test('a draw is free, then paid with tokens, then with currency, once the player has agreed; what lacks is told', () => {
  const p = pool();
  const box = LayTipCost.getMe();
  // Gives the requests sent, the tokens left and whether the question is open. The second that
  // passes keeps the next draw from being taken for a double tap.
  const after = (ten: boolean) => {
    draw(POOL, ten);
    p.step(1000);
    p.settle();
    return [p.sent().length, p.player.count(TOKEN), box.isOpen];
  };
  expect([Draws.getMe().free(POOL), after(false), Draws.getMe().free(POOL)]).toEqual([1, [1, 11, false], 0]);
  p.push('3.64', { infos: [{ choukatype: FESTIVAL, totalins: 1 }] }); // which says nothing of the other pool
  p.settle();
  expect(Draws.getMe().countsOf(POOL)?.freetimesused).toBe(1);
  // Ten draws take the tokens from 11 to 1, and a single one takes the last.
  expect([after(true), after(false)]).toEqual([
    [1, 1, false],
    [1, 0, false],
  ]);
  expect([after(true), p.lines.at(-1)]).toEqual([[0, 0, false], '高级招募令和元宝不足']);
  p.player.give({ res: YB, cnt: 4000 });
  expect(after(true)).toEqual([0, 0, true]);
  p.tap(box.ui.checkTips);
  p.tap(box.ui.btnConfirm);
  // The 22 heroes are one free, ten and one for tokens, and ten for currency.
  expect([p.sent(), p.player.heroes.length]).toMatchObject([[request(true)], 22]);
  p.step(1000);
  // The ticked box keeps the question away this time. Each ten cost 2000, so the 4000 are now used
  // up.
  expect([after(true), p.player.lacks({ res: YB, cnt: 1 }) > 0]).toEqual([[1, 0, false], true]);
});

test('whoever has too few places for ten heroes is led to where there are more', () => {
  const p = pool();
  const asked = vi.spyOn(TipBox, 'STip');
  const { heroPlaces } = p.player;
  // Leaves five places: enough for the single draw, too few for the ten after it.
  while (p.player.heroes.length < heroPlaces - 5) p.player.recruit(heroId(1009, 3));
  p.settle();
  for (const ten of [false, true]) {
    draw(POOL, ten);
    p.step(1000);
    p.settle();
  }
  // The single draw was free and the ten were refused, so all 11 tokens are left. The refusal
  // brings up the one question.
  expect([p.player.count(TOKEN), asked.mock.calls.length]).toEqual([11, 1]);
});

test('whoever owns just what is shown pays just that, for one draw and for ten', () => {
  for (const type of [POOL, FESTIVAL])
    for (const ten of [false, true])
      for (const tokens of [false, true]) {
        const p = start(pools);
        makeAll();
        // Uses up the free draw before the player signs in, or a single draw would cost nothing.
        p.state.of(type).used = 1;
        p.enter();
        const one = row(TblSummon, { type }) as TblSummon;
        const shown = (tokens ? drawPrices(one, ten).item : drawPrices(one, ten).coin) as Cost;
        p.player.give(goodsOf(shown));
        p.settle();
        expect(drawCost(one, ten)).toMatchObject(shown);
        draw(type, ten);
        // Only premium currency brings up the question; tokens are paid at once.
        if (LayTipCost.getMe().isOpen) p.tap(LayTipCost.getMe().ui.btnConfirm);
        p.settle();
        expect({ type, ten, drawn: p.player.heroes.length, left: owned(shown) }).toMatchObject({ drawn: ten ? 10 : 1, left: 0 });
      }
});

test('a double tap draws once; the next draw from the pool chooses the same hero again', () => {
  const p = pool();
  draw(POOL, true, { herocardid: 5 });
  draw(POOL, true, { herocardid: 5 });
  p.settle();
  p.step(1000);
  p.player.give({ id: TOKEN, cnt: 10 });
  p.settle();
  Draws.getMe().again(POOL, true);
  // Two requests in all: one from the double tap and one from `again`, which takes the chosen hero
  // from the last draw.
  expect(p.sent()).toMatchObject([request(true, { herocardid: 5 }), request(true, { herocardid: 5 })]);
});

test('heroes whose answer was lost with the link are shown once the player is back', () => {
  const p = pool();
  const { receive } = net;
  // The server still carries out the draw, but its answer never reaches the client. The handler is
  // put back before the player signs in again.
  net.receive = () => {};
  draw(POOL, true);
  p.settle();
  net.receive = receive;
  expect(LayGotItm.getMe().isOpen).toBe(false);
  p.enter();
  p.push('2.47');
  p.settle();
  p.step(1000); // one thing after the other
  const won = LayGotItm.getMe().ui.listRwd.array.map(({ info }) => [info.dwBaseId, info.dwCount]);
  // Looks for the ten heroes as one entry and allows others beside it.
  expect(won).toContainEqual([heroItem(heroId(1009, 3)), 10]);
});
