/*
 * Plays the endless trial through its screens against the simulated server, on a clock that the
 * tests move, and compares what the windows show, which commands went out and what the server's
 * state holds. The helper start builds a player whose fights are won; the tests then bend this
 * with lost links, refusals, a new day or state set by hand. A run has to be begun before a buff
 * can be tapped in it. Reading the sent commands also empties them, so a count covers the time
 * since the last reading.
 */
import { expect, test, vi } from 'vitest';
import { Cmd, CRedDot, GlobalData, GlobalRef, LineUpEditor, layers, RankWindow, send, set, TipBox, WealthDefine } from '#kit';
import { fights } from '#stand/fights';
import { FULL, lineUps } from '#stand/lineups';
import { people } from '#stand/people';
import { rankings } from '#stand/rankings';
import '#stand/rows/index';
import { heroId } from '#stand/rows/heroes';
import { fake, play } from '#test/play';
import '../../battles/battle/index.ts';
import '../../battles/idle/index.ts';
import { MgrGuaJi } from '../../battles/idle/MgrGuaJi.ts';
import '../../battles/results/index.ts';
import '../../home/city/index.ts';
import '../../social/notices/index.ts';
import '../../system/role/index.ts';
import { support } from '../../towers/support/support.stand.ts';
import { endless } from './endless.stand.ts';
import './index.ts';
import { emit } from '../../../frame/hub.ts';
import { net } from '../../../net/net.ts';
import { LayChooseBuf } from './LayChooseBuf.ts';
import { LayRewards } from './LayRewards.ts';
import { MgrShiLian } from './MgrShiLian.ts';
import { LayRewardsBuf } from './MgrWuJingField.ts';

function start() {
  // ChkRD reads the length of MySupport on each check, so the list must exist even where a test
  // has nothing to do with support.
  fake('LayFriendSupport', { MySupport: [] });
  const p = play(MgrShiLian.getMe, endless);
  const offer = LayChooseBuf.getMe();
  for (const sign of [1003, 2001, 3001, 4001, 2003]) p.player.recruit(heroId(sign, 9), { lev: 60 });
  p.player.me.of(lineUps).arrange();
  p.player.me.of(rankings);
  p.player.set(WealthDefine.WT_DENGJI, 60);
  // A test that needs a defeat sets this to false later, between two waves.
  p.player.me.of(fights).won = true;
  p.sync();
  p.open(() => GlobalRef.s_FunEntry?.TurnOn());
  p.open();
  // The spy lets the real box open and keeps what it returns, through which answer finds the
  // buttons.
  const asked = vi.spyOn(TipBox, 'STip');
  const chosen = () => p.sent().filter(([cmd]) => cmd === '13.6').length;
  return Object.assign(p, {
    offer,
    chosen,
    /** A run begins: the line-up is saved, and the first offer is there. */
    begin() {
      // The challenge starts the run on the server, whose heroes open the line-up editor. Saving
      // there asks for the first offer, so the steps in between give the replies time to arrive.
      p.tap(p.ui.btnCha);
      p.step(1000);
      p.open(() => LineUpEditor.getMe().ui.btnSave.tap?.({} as never));
      p.step(1000);
    },
    /** He is asked whether he wants to give up. */
    answer(how: 'btnCancel' | 'btnConfirm') {
      p.tap(MgrGuaJi.getMe().ui.btnBack);
      p.step(500);
      p.tap(asked.mock.results.at(-1)?.value.ui[how]);
      p.settle();
      return [GlobalRef.s_WuJingFieldMgr?.m_Fighting, p.state.runs];
    },
    until(done: () => boolean) {
      // Gives up after 1500 steps of 200 ms, which is five minutes of play, and the check below
      // then fails instead of looping on.
      for (let n = 0; n < 1500 && !done(); n++) p.step(200);
      expect(done()).toBe(true);
    },
  });
}
test('wave follows wave, with a buff before each third one', () => {
  const p = start();
  expect([p.ui.labTodayTopFloor.text, CRedDot.tipType('RedEm_WJ5'), p.ui.labRank.text]).toEqual(['0', true, '未上榜']);
  p.begin();
  expect([p.offer.isOpen, p.offer.ui.listBuff.array.length, p.offer.ui.listPartner.array.length]).toEqual([true, 3, 5]);
  p.tap(p.offer.ui.listBuff.cell(1)?.ui.btnChoose);
  p.step(100);
  expect([p.chosen(), p.offer.isOpen]).toEqual([1, false]);
  p.push('26.5', { szBuf: '维护' });
  p.step(400);
  const { boxWave } = LayRewardsBuf.getMe().ui;
  const [, below] = boxWave.toStage(0, boxWave.height);
  const highest = GlobalRef.s_WuJingFieldMgr?.ui.boxSelfStage5.ui.imgHPBg.toStage(0, 0)[1];
  // Both the running notice and the highest health bar must begin at or below the lower edge of
  // the wave's box, or they would cover each other.
  for (const y of [layers.tips.child('marquee')?.y, highest]) expect(y).toBeGreaterThanOrEqual(below); // all can be read
  p.until(() => p.offer.isOpen);
  // Waves 1 to 3 are won by now, and the offer belongs to wave 4.
  expect(p.state.top).toBe(3);
  p.player.me.of(fights).won = false;
  // One second more than the offer lasts, so the buff is picked at random. The count below is 1
  // again because the first choice was already read.
  p.step(21_000); // nobody chooses
  expect([p.chosen(), p.offer.isOpen]).toEqual([1, false]);
  p.until(() => GlobalRef.LayFightFail?.isOpen === true);
  p.until(() => GlobalRef.LayFightFail?.isOpen === false);
  expect(CRedDot.tipType('RedEm_WJ5')).toBe(false);
});

test('the screen tells the place on the podium, and which wave brings the next prize; the fallen are not offered', () => {
  const p = start();
  p.push('13.4', { rankName: ['关平', GlobalData.name, '马岱'], myrank: 7, TopIndex: 6 });
  p.settle();
  // His name is second on the podium, which outweighs the 7 in myrank. From a best wave of 6 the
  // next multiple of five is 10.
  expect([p.ui.labRank.text, p.ui.labRwds.text]).toEqual(['2', '今日奖励，首通第10关另得奖励']);
  p.tap(p.ui.btnCha);
  p.step(1000);
  const offered = () => LineUpEditor.getMe().mode.heroes?.().length;
  const before = offered();
  const hero = p.player.heroes[0]!;
  // A hero without health is left out when MgrShiLian arranges the line-up, so four of five
  // remain.
  for (const _ of ['line-ups', 'trial']) p.push('2.33', { funcType: 1, myHeros: [{ hero, hpnow: 0, hpMax: 1000 }] }); // here they hear it in turn
  p.settle();
  expect([before, offered()]).toEqual([5, 4]);
});
test('a hired hero can stand beside the player’s own, until the day ends', () => {
  const p = start();
  const { me } = p.player;
  me.of(support);
  const owner = me.of(people).near(12).at(-1)!;
  // Lists who has lent a hero to the line-up. The player's own heroes have no owner and drop out
  // as empty lists.
  const lenders = () =>
    me
      .of(lineUps)
      .crew(FULL)
      .flatMap((one) => one.owner || []);
  send(Cmd.hireHero, { onlyId: owner.onlyId, cardonlyId: owner.heroes[0]!.cardonlyid, fromType: 0 });
  p.settle();
  p.tap(p.ui.btnCha);
  p.step(1000);
  const hired = lenders();
  p.nextDay();
  expect([hired, lenders()]).toEqual([[owner.onlyId], []]);
});
test.each(['during a wave', 'between two'])('a run that is given up %s is over, though the wave would have been won', (when) => {
  const p = start();
  const field = GlobalRef.s_WuJingFieldMgr;
  p.begin();
  // Here the fight is given up before the wave begins. In the other case it has to be under way
  // first, and the end is then checked by hand.
  if (when === 'between two') fake('s_Combat', { disContinue: true });
  p.tap(p.offer.ui.listBuff.cell(1)?.ui.btnChoose);
  if (when === 'during a wave') {
    p.until(() => field?.m_Fighting === true);
    fake('s_Combat', { disContinue: true, UpdateTarHP() {}, UpdateClanBossHP() {}, DrawTotDmg() {} });
    field?.CheckPlayEnd();
  }
  p.settle();
  // start lets fights be won, so a best wave of 0 shows that the win was not counted.
  expect([GlobalRef.LayFightFail?.isOpen, p.state.top, p.state.runs]).toEqual([true, 0, false]);
});
test('a run that is given up as the link breaks for the second time within one wave does not go on unseen', () => {
  const p = start();
  p.begin();
  p.tap(p.offer.ui.listBuff.cell(1)?.ui.btnChoose);
  p.until(() => GlobalRef.s_WuJingFieldMgr?.m_Fighting === true);
  p.cut(() => {});
  p.settle();
  // Clears the unfinished run that MgrShiLian remembers, as a lost link does, before the link
  // breaks again in the same wave.
  emit('SpeSOffLine');
  p.cut(() => p.answer('btnConfirm'));
  p.step(1000);
  expect([p.mgr.isOpen, p.state.runs]).toEqual([true, false]);
});

test('who taps on giving up is asked first, and fights on unless he means it', () => {
  const p = start();
  p.begin();
  p.tap(p.offer.ui.listBuff.cell(1)?.ui.btnChoose);
  p.until(() => GlobalRef.s_WuJingFieldMgr?.m_Fighting === true);
  p.step(500);
  // The pair tells whether the client still fights and whether the server still has the run; both
  // must change together.
  expect(p.answer('btnCancel')).toEqual([true, true]);
  p.step(500);
  expect(p.answer('btnConfirm')).toEqual([false, false]);
});

test('behind the last wave nothing is offered: the trial is there again, with what was reached', () => {
  const p = start();
  // The run starts at the last wave, so a single win ends it, without playing the 59 before.
  p.state.begin = 60;
  p.begin();
  p.tap(p.offer.ui.listBuff.cell(1)?.ui.btnChoose);
  // First the trial has to give way to the fight. Waiting for it to be open alone could succeed
  // before anything was fought.
  p.until(() => !p.mgr.isOpen);
  p.until(() => p.mgr.isOpen);
  expect([p.ui.labTodayTopFloor.text, p.chosen(), p.offer.isOpen]).toEqual(['60', 1, false]);
  expect([p.lines.at(-1), p.ui.labRwds.text]).toEqual([expect.stringContaining('最后一关'), expect.stringContaining('最后一关')]);
});

test('an offer gets one answer, also where nobody sees it; a new day ends it without one', () => {
  const p = start();
  const told = { buff: [{ itemid: 8, itemcount: 1 }], nextIndex: 4 };
  // With the trial closed, no run begun and no field entered, the offer shows up as a button in
  // the main view and not as a window.
  p.mgr.TurnOff();
  p.push('13.5', told);
  p.settle();
  expect([p.offer.isOpen, GlobalRef.s_FunEntry?.view?.ui.btnTipEndless.visible]).toEqual([false, true]);
  p.step(12_000);
  p.open(); // the trial leads to the offer
  // The time has run since the offer arrived: 12 seconds and the little that settling and opening
  // take leave just under 8, which is rounded down to 7.
  expect([p.mgr.isOpen, p.offer.isOpen, String(p.offer.ui.htmlTime.html)]).toEqual([false, true, '将在7秒后自动选择']);
  p.step(9000);
  // Goes well beyond the end of the offer, so that a second answer would show in the count.
  p.step(9000);
  expect(p.chosen()).toBe(1);
  p.push('13.5', told);
  p.settle();
  p.nextDay();
  // Longer than the 20 seconds of an offer: if its clock still ran, a buff would have been sent by
  // now.
  p.step(30_000);
  expect([p.chosen(), GlobalRef.s_FunEntry?.view?.ui.btnTipEndless.visible]).toEqual([0, false]);
  // AutoSel tells offers apart by the object and ignores the one it holds, so a copy counts as
  // new.
  p.push('13.5', { ...told });
  p.settle();
  p.step(21_000);
  expect(p.chosen()).toBe(1);
});

test('a choice that a lost link has taken along can be made again', () => {
  const p = start();
  p.begin();
  const choose = () => p.tap(p.offer.ui.listBuff.cell(1)?.ui.btnChoose);
  const { write } = net;
  // The choice is lost on its way while the offer already counts as answered. Without the 2.47
  // below, the second tap would do nothing.
  net.write = () => {};
  choose();
  net.write = write;
  p.push('2.47');
  p.step(1000);
  choose();
  expect({ sent: p.chosen(), open: p.offer.isOpen }).toEqual({ sent: 1, open: false });
});

test('a choice that the server has heard as the link broke is not asked for again', () => {
  const p = start();
  p.begin();
  // The server takes the choice, but its reply is lost. When the link is back, the run it reports
  // has no open offer, and the client goes on to the wave.
  p.cut(() => p.tap(p.offer.ui.listBuff.cell(1)?.ui.btnChoose));
  p.settle();
  expect(p.offer.isOpen).toBe(false);
  p.until(() => p.state.top === 1);
  expect(p.chosen()).toBe(1);
});

test('a wave whose record went with the link is not followed by two at once', () => {
  const p = start();
  const asked = () => p.sent().filter(([cmd]) => cmd === '13.10').length;
  p.begin();
  p.cut(() => {
    p.tap(p.offer.ui.listBuff.cell(1)?.ui.btnChoose);
    // Asks for the wave while the link is down, so the client is already waiting for it on its
    // return and must not ask once more.
    MgrShiLian.getMe().next(false);
    p.settle();
  });
  p.slowly(() => p.step(100)); // its result is on its way
  p.until(() => p.state.top === 1);
  p.step(500);
  // One request for each of the first two waves. A third would mean that wave 1 had been asked for
  // twice.
  expect([asked(), p.state.wave]).toEqual([2, 2]);
});

test('after a link that broke during a wave the next one is fought to its end, too', () => {
  const p = start();
  const field = GlobalRef.s_WuJingFieldMgr;
  p.begin();
  p.tap(p.offer.ui.listBuff.cell(1)?.ui.btnChoose);
  p.until(() => field?.m_Fighting === true);
  p.push('2.47');
  p.until(() => p.state.top === 1);
  p.until(() => field?.m_Fighting === true);
  p.step(1000);
  expect([field?.m_Fighting, p.state.top]).toEqual([true, 1]);
});

test('a new day ends the run with the wave that is fought, and leaves its own attempt', () => {
  const p = start();
  const field = GlobalRef.s_WuJingFieldMgr;
  p.begin();
  p.tap(p.offer.ui.listBuff.cell(1)?.ui.btnChoose);
  p.until(() => p.state.top === 1);
  p.until(() => field?.m_Fighting === true);
  // The day changes during wave 2. Its win still raises the best wave to 2, but today's count
  // stays at 0 and the mark for an open attempt is lit again.
  p.nextDay();
  p.until(() => GlobalRef.LayFightFail?.isOpen === true);
  expect(p.lines.at(-1)).toBe('新的一天已开始，本次试炼结束');
  p.until(() => GlobalRef.LayFightFail?.isOpen === false);
  p.step(1000);
  expect([p.mgr.isOpen, p.ui.labTodayTopFloor.text, p.ui.labTopFloor.text, CRedDot.tipType('RedEm_WJ5')]).toEqual([true, '0', '2', true]);
});

test('who gets no next wave, or cannot have his choice, is led back', () => {
  const p = start();
  const CloseRelativeLay = vi.fn();
  const refuse = (subcmd: number) => () => p.push('2.6', { maincmd: 13, subcmd, code: 3 });
  const offer = (...ids: number[]) => p.push('13.5', { buff: ids.map((itemid) => ({ itemid, itemcount: 1 })), nextIndex: 4 });
  // An open field without a fight is the state in which a lost run closes it, so the calls of
  // CloseRelativeLay can be counted.
  fake('s_WuJingFieldMgr', { isOpen: true, m_Fighting: false, CloseRelativeLay, OpenByFighting: () => false });
  // The server accepts the request for a wave but begins none, which leaves the client waiting.
  vi.spyOn(p.state, 'fight').mockReturnValue(undefined);
  const ends: Record<string, () => void> = {
    'the wave is refused': refuse(10),
    'the choice is refused when its time is over'() {
      // The server has not offered 99 and refuses it. As the choice is made when the time is up,
      // there is none left for another one.
      offer(99);
      p.step(21_000);
    },
    'the day ends before the choice'() {
      offer(99);
      p.settle();
      p.nextDay();
    },
    'the wave never comes'() {
      offer(99);
      p.settle();
      // Now the server does accept 99, so the client asks for a wave, gets none, and gives up
      // after 10 seconds.
      p.state.offer = [99];
      p.offer.ChooseBuf(99);
      p.step(11_000);
    },
  };
  for (const [name, end] of Object.entries(ends)) {
    CloseRelativeLay.mockClear();
    end();
    p.settle();
    expect([CloseRelativeLay.mock.calls.length, p.offer.waits, p.offer.isOpen], name).toEqual([1, false, false]);
  }
});

test('a run that was left goes on when the trial is opened, unless it has done so by itself', () => {
  const p = start();
  // The numbers differ, so going on asks for the wave and not for an offer.
  const left = { curchallengeindex: 4, nextRandomBuffIndex: 7 };
  const waves = () => p.sent().filter(([cmd]) => cmd === '13.10').length;
  p.mgr.TurnOff();
  p.push('13.49', left);
  // This is the ground of wave 4. A result from the trial shows that the run went on by itself, so
  // the remembered one is dropped and the trial opens as usual.
  p.push('7.13', { insid: 62_004, win: false });
  p.settle();
  p.open();
  expect([p.mgr.isOpen, waves()]).toEqual([true, 0]);
  p.mgr.TurnOff();
  p.push('13.49', left);
  p.settle();
  p.open();
  expect([p.mgr.isOpen, waves()]).toEqual([false, 1]);
  p.push('13.5', { buff: [{ itemid: 8, itemcount: 1 }], nextIndex: 7 }); // he has turned to something else again
  p.settle();
  expect(p.offer.isOpen).toBe(false);
});

test('milestones pay once; the ranking tells what places win, and who has got how far', () => {
  const p = start();
  const rewards = LayRewards.getMe();
  // With 12 as the best wave, the milestones 5 and 10 can be claimed and 15 cannot.
  set(p.state, { top: 12, today: 12 });
  p.sync();
  p.settle();
  expect(CRedDot.tipType('RedEm_WJ3')).toBe(true);
  p.tap(p.ui.btnRwd);
  for (let n = 0; n < 2; n++) {
    p.step(500);
    // A claimed milestone moves to the end, so the first cell holds 5 and then 10. Afterwards it
    // holds 15, whose button leads back to the trial.
    p.tap(rewards.ui.listSuper.cell(0)?.ui.btnGo);
  }
  expect([p.state.prizes, CRedDot.tipType('RedEm_WJ3'), rewards.ui.listSuper.cell(0)?.ui.btnGo.label]).toEqual([[5, 10], false, '前往']);
  p.tap(rewards.ui.tabRank.items[1]);
  // The fourth tier ends at rank 10 and begins after rank 3.
  expect(rewards.ui.listRwd.array[3]).toMatchObject({ lastid: 3, id: 10 });
  p.tap(rewards.ui.tabRank.items[2]);
  const [own, daily] = [rewards.ui.listMine.array, rewards.ui.listRwd.array.find(({ id }) => id === 12)?.rwd];
  expect({ own, some: own.length > 0 }).toEqual({ own: daily, some: true });
  expect(rewards.ui.listRwd.cell(1)?.ui.labRank).toMatchObject({ text: '2', visible: true }); // a wave, and no place
  rewards.TurnOff();
  p.step(1000);
  p.tap(p.ui.btnRank);
  p.step(500);
  const second = RankWindow.getMe().ui.listRank.cell(1);
  expect([second?.ui.val.text, second?.ui.labMore.text]).toEqual([
    expect.stringMatching(/^[1-9]\d*关$/),
    expect.stringMatching(/^\d+级 战力：/),
  ]);
  // Empties the list, so that the check below sees just what the tap sends.
  p.sent();
  p.tap(second);
  expect(p.sent()).toEqual([['2.16', { onlyId: second?.dataSource?.guid }]]);
});
