import { expect, test } from 'vitest';
import { device, GameArguments, LT } from '#kit';
import { answerCall } from '#stand/feature';
import '#stand/rows/index';
import { play } from '#test/play';
import { koi } from './koi.stand.ts';
import { ManagerKoi } from './ManagerKoi.ts';
import { ManagerKoiLotteryNames, seatsFor, seatsOf } from './ManagerKoiLotteryNames.ts';

const winner = (name: string) => ({ name, head: 1, headFrame: 0 });
test.each([
  [0, undefined, 'o.....'],
  [99, undefined, 'o.....'],
  [100, undefined, 'oo....'],
  [350, [winner('甲'), winner('乙')], 'wwoo..'],
  [900, undefined, 'oooooo'],
  [0, [winner('甲'), winner('乙'), winner('丙')], 'www...'],
])('%i packs bought, and winners that are known', (bought, winners, seats) => {
  const shown = seatsOf(winners, seatsFor(bought)).map((seat) => (typeof seat === 'object' ? 'w' : seat === 'open' ? 'o' : '.'));
  expect(shown.join('')).toBe(seats);
});

async function pond() {
  const p = play(ManagerKoi.getMe, koi);
  const plain = (text: unknown) => String(text).replace(/<.*?>/g, '');
  GameArguments.args.dataHost = 'http://data/';
  device.request = async (url, how) => answerCall(url.slice('http://data/'.length), new URLSearchParams(), String(how?.data)) ?? '';
  const look = async () => {
    p.open();
    await Promise.resolve();
    await new Promise((done) => setTimeout(done));
    return [plain(p.ui.lotteryDesc.html), plain(p.ui.selfDesc.html), p.ui.txtRewardTime.text];
  };
  return Object.assign(p, { look });
}
test('the service tells the round: the next seat, the time to the draw, and who has won', async () => {
  const p = await pond();
  expect(await p.look()).toEqual([`${LT('全服再购买')}70${LT('次，可解锁一个锦鲤名额')}`, '我已购买0次', '距离开奖 21小时59分']);
  p.buy(9671);
  p.nextDay();
  const [seat, own] = await p.look();
  expect([seat, own]).toEqual([`${LT('全服再购买')}70${LT('次，可解锁一个锦鲤名额')}`, '我已购买0次']);
  p.state.bought = 270; // with those of others, all seats
  expect((await p.look())[0]).toBe('本轮锦鲤名额已全部解锁');
  p.tap(p.ui.lotteryNames);
  await new Promise((done) => setTimeout(done));
  const [first, second] = ManagerKoiLotteryNames.getMe().ui.listRound.array;
  expect([first?.seats.filter((one) => typeof one === 'object').length, second?.seats.filter((one) => one === 'open').length]).toEqual([
    3, 6,
  ]);
});

test('a service that answers with a page changes nothing, and the player reads that it has failed', async () => {
  const p = await pond();
  p.state.bought = 40;
  const before = await p.look();
  device.request = async () => '<html>';
  p.mgr.QueryBuyTimes();
  await new Promise((done) => setTimeout(done));
  expect([p.lines.at(-1), p.ui.txtRewardTime.text]).toEqual(['获取锦鲤活动数据失败，请稍后再试', before[2]]);
  expect(String(p.ui.selfDesc.html).replace(/<.*?>/g, '')).toBe(before[1]);
});
