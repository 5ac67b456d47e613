import { expect, test, vi } from 'vitest';
import { CRedDot, DuelEnding, GlobalRef, TipBox, WealthDefine } from '#kit';
import { fights } from '#stand/fights';
import { campaign } from '#test/campaign';
import { makeAll } from '../../../frame/GlobalRef.ts';
import { net } from '../../../net/net.ts';
import { LayTipCost } from '../../../render/dialogs/LayTipCost.ts';
import '../../system/role/index.ts';
import { Report } from '../Report.ts';
import { LayRaiderBuy } from './LayRaiderBuy.ts';
import './index.ts';
import { MgrGrab } from './MgrGrab.ts';
import { raid, TOKEN } from './Raid.ts';
import { RaiderTaskManager } from './RaiderTaskManager.ts';
import { RobFragTip } from './RobFragTip.ts';
import { RobRwdTip } from './RobRwdTip.ts';
import { den, sampleRaid } from './raid.stand.ts';

function robbers() {
  const b = campaign({ level: 60 });
  const { me } = b.state;
  const mgr = MgrGrab.getMe();
  const list = RobFragTip.getMe();
  const asked = vi.spyOn(TipBox, 'STip');
  makeAll();
  sampleRaid(b.player);
  // Enough for two purchases of energy but not for three, which the test of buying relies on.
  b.player.set(WealthDefine.WT_YB, 120);
  b.enter();
  b.battle.Change2Home(true);
  b.settle();
  mgr.TurnOn();
  b.settle();
  // Reads off what opening has sent, so that a test counts its own requests only.
  b.sent();
  /** Chooses a treasure, and looks for who has the first fragment that lacks. */
  const look = (treasure: number) => {
    b.tap(mgr.ui.listEquip.cell(treasure));
    b.settle();
    // A box without a dataSource belongs to no fragment; of the others, the first with a count of
    // 0 is tapped. For treasure 1 that is 208013.
    b.tap([mgr.ui.box1, mgr.ui.box2, mgr.ui.box3, mgr.ui.box4].find((box) => box.dataSource && !box.dataSource.count));
    b.run(500);
  };
  // Players stand before the robots in the list, so the first entry with a robotid has to be
  // searched for.
  const robot = () => list.ui.listTar.cell(list.ui.listTar.array.findIndex(({ robotid }) => robotid))?.ui;
  const pay = () => {
    b.run(500);
    b.tap(LayTipCost.getMe().ui.btnConfirm);
    b.run(500);
  };
  return { ...b, mgr, ui: mgr.ui, list, look, robot, pay, asked, server: me.of(den), fights: me.of(fights) };
}

test('a fragment is robbed in a fight, completes a treasure, and that is made once', () => {
  const b = robbers();
  b.server.fragments.set(208012, 1);
  b.look(1);
  b.fights.won = true;
  const { write } = net;
  // The request leaves the client but reaches nobody, so the list goes on waiting for an answer.
  net.write = () => {};
  b.tap(b.list.ui.btnRefresh); // others who have the same
  b.run(600);
  net.write = write;
  b.tap(b.list.ui.listTar.cell(0)?.ui.rob); // they may be there any moment: whom would he rob?
  expect(b.list.isOpen).toBe(true);
  // Far longer than the five seconds for which btnRefresh is disabled.
  b.run(11_000);
  b.tap(b.list.ui.btnRefresh);
  b.tap(b.list.ui.listTar.cell(0)?.ui.rob);
  // Cell 0 is a player, and a won fight against a player is sure to bring the fragment, so no luck
  // is involved.
  expect([b.list.isOpen, raid().has(208013)]).toEqual([false, true]);
  GlobalRef.s_HandleFight?.CurFightLay?.CheckPlayEnd();
  b.settle();
  b.run(600);
  const ending = DuelEnding.getMe();
  // Three rewards: what any robbery gives, the fragment, and what a won one gives.
  expect([ending.isOpen, ending.ui.listRwd.array.length, ending.ui.labArrow.visible]).toEqual([true, 3, false]);
  ending.TurnOff();
  b.settle();
  b.run(300);
  expect([b.mgr.isOpen, b.ui.btnMerge.disabled]).toEqual([true, false]);
  b.tap(b.ui.btnMerge);
  // Closed and opened before the answer is in, to see that the wait belongs to the request and not
  // to the window.
  b.mgr.TurnOff();
  b.settle();
  b.mgr.TurnOn();
  b.settle();
  expect(b.ui.btnMerge.disabled).toBe(true); // also for whoever comes back
  b.push('2.47');
  expect(b.ui.btnMerge.disabled).toBe(false); // the link was lost, and the answer with it
  b.run(2500);
  // One treasure and no third fragment left: the merge was carried out a single time.
  expect([b.player.count(208010), raid().has(208013), b.ui.btnMerge.disabled]).toEqual([1, false, true]);
  for (const tip of [GlobalRef.LayGotItm]) tip?.TurnOff();
});

test('a fragment that was won as the link broke is not robbed once more', () => {
  const b = robbers();
  b.server.fragments.set(208012, 1);
  b.look(1);
  b.fights.won = true;
  // The server carries out the robbery but its answer is lost; the client learns of the fragment
  // from what is sent on reconnecting.
  b.cut(() => b.tap(b.list.ui.listTar.cell(0)?.ui.rob));
  b.settle();
  expect([raid().has(208013), b.list.isOpen]).toEqual([true, false]);
});

test('whoever is protected gives that up to rob a player, and pays with tokens when his energy is gone', () => {
  const b = robbers();
  b.server.energy = 0;
  // Any time ahead of the present will do; at or before it, the question would not come.
  b.server.shield = b.state.me.now + 999;
  b.sync();
  b.settle();
  b.look(1);
  b.tap(b.list.ui.listTar.cell(0)?.ui.rob);
  // The one request is the search from `look`. The robbery itself waits for the player's consent.
  expect([b.asked.mock.lastCall?.[0], b.sent().filter(([cmd]) => cmd === '31.42').length]).toEqual([
    '您正处于免战状态，掠夺玩家会解除免战，是否继续？',
    1,
  ]);
  b.run(500);
  b.tap(b.asked.mock.results.at(-1)?.value.ui.btnConfirm);
  b.pay();
  // Robbing a player ended the shield, and with no energy left one of the five tokens paid.
  expect([b.server.shield, b.player.count(TOKEN)]).toEqual([0, 4]);
});

test('five robberies of a robot, and all that a treasure lacks, are told one after the other', () => {
  const b = robbers();
  const told = RobRwdTip.getMe();
  b.look(1);
  b.tap(b.robot()?.robFive);
  b.run(100);
  expect([told.isOpen, told.ui.listRwds.array.length]).toEqual([true, 1]);
  // Five results need two seconds at one each half second, so the list is complete by now.
  b.run(2500);
  const { length } = told.ui.listRwds.array;
  // A robbery costs one point, so three results leave 17. How many there are depends on the clock.
  expect([length > 1, b.server.energy]).toEqual([true, 20 - length]);
  told.TurnOff();
  b.run(500);
  // This treasure has one fragment of four. The three others take nine robberies, which the energy
  // left over still covers.
  b.tap(b.ui.listEquip.cell(3));
  b.settle();
  b.tap(b.ui.btnAuto);
  b.pay();
  expect(b.ui.btnMerge.disabled).toBe(false);
  told.TurnOff();
  b.run(500);
  b.cut(() => b.tap(b.ui.btnRec));
  b.run(2000);
  expect(b.lines).toEqual([]); // he has only looked
  b.tap(b.ui.btnRec);
  // Three fragments from the quick robbery and one from the series make at least four entries.
  expect(Report.getMe().ui.listRec.array.length).toBeGreaterThan(3);
});

test('tasks are claimed, energy is bought as far as the money goes, and the dot goes out', () => {
  const b = robbers();
  const tasks = RaiderTaskManager.getMe();
  // One robbery, which completes the first task and no other.
  b.server.did(1);
  b.sync();
  b.settle();
  expect(b.ui.imgTipTask.visible).toBe(true);
  b.tap(b.ui.btnTask);
  b.run(500);
  b.tap(tasks.ui.listTasks.cell(0)?.ui.btnGet);
  expect([b.server.claimed, b.ui.imgTipTask.visible]).toEqual([[1], false]);
  expect(tasks.ui.listTasks.array.findIndex(({ got }) => got)).toBe(tasks.ui.listTasks.array.length - 1); // what is done goes last
  tasks.TurnOff();
  b.run(500);
  b.tap(b.ui.btnBuyTime);
  b.run(500);
  const buy = LayRaiderBuy.getMe();
  // Two cost 100 of the 120; a third would need 150.
  expect(buy.m_BuyCnt).toBe(2);
  b.tap(buy.ui.btnBuy);
  b.run(500);
  // Two purchases of five points lift 20 to 30, beyond the limit, so no time of recovery is shown.
  expect([b.server.energy, b.player.amount(WealthDefine.WT_YB), b.ui.labRecTime.text]).toEqual([30, 20, '体力已满']);
  b.tap(b.ui.btnBuyTime);
  expect(b.lines.at(-1)).toBe('元宝不足');
  b.server.fragments.clear();
  b.server.energy = 0;
  // The cleared map has no entries left to send, so the zeros are pushed by hand; otherwise the
  // client would keep its old counts.
  b.push('31.43', { infos: [1, 2, 11, 12, 31].map((n) => ({ pieceid: 208000 + n, finalnum: 0 })) });
  b.sync();
  b.settle();
  expect(CRedDot.tipType('RedEm_YZGrab')).toBe(false);
});

test('energy comes back while nobody tells of it', () => {
  const b = robbers();
  b.mgr.TurnOff();
  b.push('31.46', { curtili: 5 });
  expect(raid().nextEnergy).toBe(0); // nobody has said when it rose last
  b.server.energy = 0;
  b.server.rose = b.state.me.now;
  b.push('31.46', { curtili: 0, lastrecovertilitick: b.server.rose });
  // At half an hour a point this is five whole points and, but for a moment, the sixth.
  b.step(3 * 3600_000 - 2000);
  b.mgr.TurnOn();
  expect([b.ui.labFightTime.text, b.ui.labRecTime.text]).toEqual(['5/20', '0:00:01后恢复']);
  b.step(2000);
  expect([b.ui.labFightTime.text, b.ui.labRecTime.text]).toEqual(['6/20', '0:29:59后恢复']);
  b.mgr.TurnOff();
  // Takes away the one complete treasure, so that it is not what lights the dot.
  b.push('31.43', { infos: [1, 2].map((n) => ({ pieceid: 208000 + n, finalnum: 0 })) });
  const dot = () => CRedDot.tipType('RedEm_YZGrab');
  expect(dot()).toBe(false);
  // Eight hours are worth 16 points, which fills the energy from 6 to its limit of 20 without a
  // message from the server.
  for (let hours = 0; hours < 8; hours++) b.step(3600_000);
  expect(dot()).toBe(true); // he learns of it wherever he is
});
