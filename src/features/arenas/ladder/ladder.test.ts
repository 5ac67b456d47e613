/*
 * Plays the ladder's screens against its server module and checks what the player sees, what is
 * sent and what the server holds afterwards. Most tests start from ladder(), which enters as a
 * player would and throws away the requests made so far. They then tap buttons or push messages by
 * hand, and settle or step lets the answers arrive. The test of a won fight goes through the whole
 * campaign instead, because it needs the battle and the return from it.
 */
import { expect, test, vi } from 'vitest';
import { DuelEnding, followLink, GlobalData, GlobalRef, TipBox, TypeOfFight, WealthDefine } from '#kit';
import { campaign } from '#test/campaign';
import { fake, play } from '#test/play';
import '#stand/rows/index';
import { fights } from '#stand/fights';
import { makeAll } from '../../../frame/GlobalRef.ts';
import { listen } from '../../../frame/hub.ts';
import { Podium } from '../Podium.ts';
import './index.ts';
import { LayKFJJRecs } from './LayKFJJRecs.ts';
import { LayKFJJTar } from './LayKFJJTar.ts';
import { ladderServer } from './ladder.stand.ts';
import { MgrKFJJ } from './MgrKFJJ.ts';

/**
 * Opens the page through enter(), since the answer to it is what turns the screen on. The call of
 * sent() empties the list, so that a test sees its own requests alone.
 */
function ladder() {
  fake('s_FOpen', { FunOK: () => true, LayCanOpen: () => true });
  const p = play(MgrKFJJ.getMe, ladderServer);
  p.open(() => p.mgr.enter());
  p.sent();
  return p;
}

test('only who comes from the list of modes has the screen open with the answer', () => {
  const p = ladder();
  // A new player has no place yet and the five free attempts.
  expect([p.mgr.isOpen, p.ui.labMyRank.text, p.ui.labFightTime.text]).toEqual([true, '未上榜', '5']);
  p.mgr.TurnOff();
  // An answer that nobody entered for: the place is taken over, but the screen stays closed.
  p.push('31.21', { myrank: 7 });
  p.settle();
  expect([p.mgr.isOpen, p.mgr.m_Rank]).toEqual([false, 7]);
  p.step(1000);
  p.cut(() => p.mgr.enter());
  p.step(2000);
  expect(p.lines).toEqual([]); // he has only asked how things stand
});

test.each([
  ['on another day', (p: ReturnType<typeof ladder>) => p.nextDay()],
  ['after a lost link', (p: ReturnType<typeof ladder>) => p.push('2.47')],
  ['when the rival stands elsewhere by now,', (p: ReturnType<typeof ladder>) => p.push('31.23', { thecode: 2 })],
])('%s the open screen asks again how things stand', (_, happen) => {
  const p = ladder();
  p.step(1000);
  p.sent();
  happen(p);
  p.settle();
  // The first request after the event must be querytype 0, the one for the whole state.
  expect(p.sent()[0]).toMatchObject(['31.20', { querytype: 0 }]);
});
test('whoever was never placed well enough in the arena reads which place it takes', () => {
  const p = ladder();
  // One past the last place that may take part, which is 5000 in the sample rows.
  p.push('31.32', { racerank: 5001 });
  p.settle();
  p.sent();
  for (const button of [p.ui.btnAuto, p.ui.btnBuyTime]) {
    // Cleared for each button, so that the message of the first can't pass for that of the second.
    p.lines.length = 0;
    p.tap(button);
    expect([p.lines, p.sent()]).toEqual([['本服竞技场进入前5000名后可参与'], []]);
  }
});
test('without attempts left one is bought first, if the player can pay, and the challenge waits until that has worked', () => {
  const p = ladder();
  const ask = vi.spyOn(TipBox, 'STip');
  // Challenges, confirms the purchase and returns the querytype of each request that went out, in
  // order.
  const challenge = () => {
    p.step(500);
    p.tap(LayKFJJTar.getMe().ui.btnAdd);
    p.step(500);
    p.tap(ask.mock.results.at(-1)?.value.ui.btnConfirm);
    return p.sent().map(([, body]) => (body as { querytype?: number }).querytype);
  };
  fake('s_HandleFight', { ParseFightMsg: vi.fn() });
  // All free attempts are used, so a challenge has to go through the purchase.
  p.state.tries.used = 5;
  p.sync();
  p.player.set(WealthDefine.WT_YB, 0);
  p.tap(p.ui.box2.ui.btnFight);
  // Without money not even the purchase is sent.
  expect([challenge(), p.lines.at(-1)]).toEqual([[], '元宝不足']);
  GlobalRef.GetWayTip?.TurnOff();
  p.player.set(WealthDefine.WT_YB, 100);
  // 3 buys and 1 fights, in that order. The price of 20 leaves 80 of 100.
  expect([challenge(), p.player.amount(WealthDefine.WT_YB)]).toEqual([[3, 1], 80]);
  expect(p.mgr.tries.price).toBe(30); // the next one is dearer
});

test('an attempt is bought once, also while the news of a challenge come in', () => {
  const p = ladder();
  const ask = vi.spyOn(TipBox, 'STip');
  const buy = () => {
    p.tap(p.ui.btnBuyTime);
    p.step(500);
    p.tap(ask.mock.results.at(-1)?.value.ui.btnConfirm);
    p.step(500);
  };
  p.state.tries.used = 5;
  p.sync();
  p.player.set(WealthDefine.WT_YB, 100);
  p.step(1000);
  p.slowly(() => {
    // This news makes the open screen ask for its state again, so the first purchase falls among
    // other requests.
    p.push('31.29');
    p.step();
    buy();
    p.push('31.25');
    // Repeats the counts from before the purchase, so the page again believes that no attempt is
    // left when buy() runs a second time.
    p.push('31.21', { myrank: 7, topracerank: 1, timeupdate: { fighttime: 5, fightbuymaxtime: 10 } });
    buy();
  });
  p.settle();
  // One purchase at 20 was paid; a second one at 30 would have left 50.
  expect(p.player.amount(WealthDefine.WT_YB)).toBe(80);
});

test('the ladder itself tells how many points the player has; whoever he looks at shows his lord, and can be found by his number', () => {
  const p = ladder();
  const open = vi.fn();
  fake('TipsRelicObs', { open });
  p.push('31.22', { point: 7777 });
  expect([p.ui.labMyScore.text, GlobalData.CoinRes.GetValue(WealthDefine.WT_LSCORE)]).toEqual(['7777', 7777]);
  // Names one skill of four, yet the list checked below keeps four entries.
  const lordinfo = { index: 10001, gradelev: 1, lev: 5, castorder: [1] };
  p.mgr.m_Tars = [];
  p.push('31.26', { targets: [{ basemsg: { onlyid: 5n, name: 's1.关平' }, cards: [{ itemid: 1, itemcount: 1 }], lordinfo }] });
  p.step();
  p.tap(p.ui.box0.ui.btnFight);
  p.step(500);
  const { ui } = LayKFJJTar.getMe();
  // The id is a bigint in the message and is shown as its plain digits.
  expect([ui.labID.text, ui.listRelicSkill.array.length]).toEqual(['5', 4]);
  p.tap(ui.imgRelic);
  expect(open.mock.lastCall?.[0].m_LordInfo.lev).toBe(5);
});

test('the player bows to the best as often as he has votes', () => {
  const p = ladder();
  p.tap(p.ui.btnDazen);
  const { ui } = Podium.getMe();
  const buttons = [ui.btnWorship0, ui.btnWorship1, ui.btnWorship2];
  // The first of the three that can be worshipped at all.
  const first = buttons.findIndex(({ disabled }) => !disabled);
  // Three is the daily number of votes on the server, and the button must stay open until the last
  // is used.
  for (let n = 0; n < 3; n++) {
    expect(buttons[first]?.disabled).toBe(false);
    p.tap(buttons[first]);
  }
  expect(buttons.map(({ disabled }) => disabled)).toEqual([true, true, true]);
});

test('a won fight takes the place of the rival, and the ladder opens again behind its result', () => {
  const b = campaign();
  const page = MgrKFJJ.getMe();
  const server = b.state.me.of(ladderServer);
  makeAll();
  b.push('2.47');
  fake('s_FOpen', { FunOK: () => true, LayCanOpen: () => true });
  // Decides the fight in advance, as the test is about what a win changes.
  b.state.me.of(fights).won = true;
  page.enter();
  b.settle();
  // The second rival is held here before the fight, because the list is replaced after it; he is
  // the one in box1.
  const [, target] = page.m_Tars;
  b.tap(page.ui.box1);
  b.tap(LayKFJJTar.getMe().ui.btnAdd);
  b.run(200);
  expect([GlobalRef.s_KF_RaceField?.isOpen, page.isOpen]).toEqual([true, false]);
  GlobalRef.s_KF_RaceField?.CheckPlayEnd();
  b.settle();
  const { ui } = DuelEnding.getMe();
  // The place shown counts from 1 and the server's from 0, hence the 1 added to the rival's old
  // rank.
  expect([page.isOpen, ui.imgMyState.text, Number(ui.labCP.text), server.rank]).toEqual([
    true,
    '胜',
    1 + (target?.basemsg?.rank ?? 0),
    target?.basemsg?.rank,
  ]);
  const replay = vi.fn();
  fake('s_Video', { replay });
  DuelEnding.getMe().TurnOff();
  b.run(500);
  b.tap(page.ui.btnReport);
  b.run(500);
  b.tap(LayKFJJRecs.getMe().ui.listReport.cell(0)?.ui.btnLook);
  // The newest record comes first, so the top line of the reports must replay the fight just won.
  expect(replay.mock.calls).toEqual([[TypeOfFight.TF_LAD, server.own[0]?.recordid]]);
});

test('a rival who was beaten as the link broke is not offered again', () => {
  const p = ladder();
  const rival = LayKFJJTar.getMe();
  const { rank = 0 } = p.mgr.m_Tars[1]?.basemsg ?? {};
  p.tap(p.ui.box1.ui.btnFight);
  // One place below the rival leaves his window open; standing exactly where he stood closes it.
  p.push('31.21', { myrank: rank + 1 });
  expect(rival.isOpen).toBe(true);
  p.push('31.21', { myrank: rank });
  expect(rival.isOpen).toBe(false);
});
test('a fight that somebody shares is a line in the chat, which leads to its record', () => {
  const p = ladder();
  const said: string[] = [];
  const end = listen('putNInChat', ({ notice }: never) => said.push((notice as { szChatMsg: { source: string } }).szChatMsg.source));
  const share = (sharetype: number) => {
    p.push('31.35', {
      sharetype,
      srcplayeronlyid: 5n,
      rec: { attacker: { onlyid: 5n, name: '关平' }, target: { botid: 8003 }, recordid: 77n },
    });
    p.settle();
  };
  // 0 tells the guild. The player has none, so he reads why and no line reaches the chat.
  share(0);
  expect([said, p.lines.at(-1)]).toEqual([[], '您还没有加入公会，无法分享']);
  share(2);
  // The link comes first, then the one who shares, then the robot, whose name is looked up by its
  // id 8003.
  expect(said[0]).toMatch(/90\?77.*关平.*西凉步卒/);
  const replay = vi.fn();
  fake('s_Video', { replay });
  followLink('90?77');
  // Following the link turns the text after the question mark back into the number of the record.
  expect(replay.mock.calls).toEqual([[TypeOfFight.TF_LAD, 77]]);
  // Takes the listener away, so that it doesn't outlive this test.
  end();
});
