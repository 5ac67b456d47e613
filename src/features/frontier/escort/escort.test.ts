import { expect, test, vi } from 'vitest';
import { Cmd, CRedDot, GlobalRef, type IdCount, LayJieSuan2, set, TipBox, WealthDefine } from '#kit';
import { fights } from '#stand/fights';
import { guilds } from '#stand/guilds';
import { people } from '#stand/people';
import { campaign } from '#test/campaign';
import { makeAll } from '../../../frame/GlobalRef.ts';
import { net } from '../../../net/net.ts';
import './index.ts';
import '../../guild/home/index.ts';
import { Report } from '../Report.ts';
import { Ask, escort } from './Escort.ts';
import { escortRoad } from './escort.stand.ts';
import { ManagerEscortClanHelp } from './ManagerEscortClanHelp.ts';
import { ManagerEscortDetai } from './ManagerEscortDetai.ts';
import { ManagerEscortMenu } from './ManagerEscortMenu.ts';
import { MgrJunXu } from './MgrJunXu.ts';

function onRoad() {
  const b = campaign({ level: 60 });
  const { me } = b.state;
  const mgr = MgrJunXu.getMe();
  const road = me.of(escortRoad);
  const [guild] = me.of(people).guilds;
  makeAll();
  me.of(guilds).join(guild!);
  // A round sum, so that what was paid can be read off what is left.
  b.player.set(WealthDefine.WT_YB, 1000);
  b.enter();
  b.battle.Change2Home(true);
  b.settle();
  mgr.TurnOn();
  b.settle();
  const { ui } = mgr;
  const confirm = vi.spyOn(TipBox, 'STip');
  // The spy keeps what STip returned, and the last result is the box opened most recently.
  const yes = () => {
    b.step(500);
    b.tap(confirm.mock.results.at(-1)?.value.ui.btnConfirm);
    b.step(500);
  };
  const gold = () => (ui.ListItem.array[0] as IdCount).cnt;
  // An empty box yields an empty list, which flatMap drops, so the length is the number of carts
  // shown.
  const names = () => [0, 1, 2, 3, 4, 5, 6].flatMap((n) => ui[`boxCar${n as 0}`].dataSource?.playername ?? []);
  return { ...b, me, mgr, ui, road, yes, gold, names };
}

test('a cart is sent with a helper, hurries for a price, and brings its prize less what was robbed', () => {
  const b = onRoad();
  const help = ManagerEscortClanHelp.getMe();
  const dot = () => CRedDot.tipType('CS_ESCORT');
  expect([b.ui.btnEscort.label, b.ui.LabSurPlus.text, b.names().length, dot()]).toEqual(['护送', '3', 7, true]);
  b.tap(b.ui.btnLuck);
  b.yes();
  // The best quality costs 200 at once, which is why 800 is the starting sum further down.
  expect(b.road.offered).toBe(5);
  b.tap(b.ui.btnEscort);
  b.run(600);
  b.slowly(() => {
    b.tap(help.ui.listSupportMe.cell(0)?.ui.btnChoose);
    help.send('', {}); // alone, as nothing happens
  });
  b.settle();
  // The helper is chosen and then sent for once more before the answer is in; one request to start
  // may go out, not two.
  expect(b.sent().filter(([cmd, body]) => cmd === '31.119' && (body as { opttype: number }).opttype === Ask.start)).toHaveLength(1);
  expect([help.isOpen, b.road.own?.helper?.name, b.ui.btnEscort.label]).toEqual([false, expect.any(String), '领取']);
  expect([b.names().includes(b.me.who.name), b.ui.boxBuff.visible]).toEqual([true, true]);
  const { own } = b.road;
  const full = b.gold();
  b.run(600);
  expect(b.ui.btnEscort.disabled).toBe(true);
  // The way is now 1050 seconds long with 900 behind it. The ambushes fall due at 367.5 and 735,
  // so both happen at the next sync and make the two records expected below.
  set(own!, { left: b.me.now - 900, arrives: b.me.now + 150 });
  b.sync();
  escort().ask(Ask.carts);
  b.settle();
  const less = b.gold();
  const had = b.player.amount(WealthDefine.WT_JINBI);
  const minutes = Math.ceil((own!.arrives - b.me.now) / 60);
  // 20,000 is the loot of quality 5, a fifth of 100,000. The number of robberies is taken from the
  // road, since it depends on how strong the robbers are.
  expect([b.road.records.length, less, CRedDot.tipType('RedEm_EscortLog')]).toEqual([2, full - 20_000 * own!.robbed, true]);
  b.tap(b.ui.btnQuicken);
  b.yes();
  // About 150 seconds are left, 3 minutes begun, so hurrying costs some 15; the count is taken
  // from the clock just before the tap.
  expect([b.player.amount(WealthDefine.WT_YB), b.ui.boxBuff.visible]).toEqual([800 - 5 * minutes, false]);
  b.tap(b.ui.btnEscort);
  // The window must have promised exactly what the claim pays, robberies taken off.
  expect([b.player.amount(WealthDefine.WT_JINBI) - had, b.ui.btnEscort.label, b.ui.LabSurPlus.text]).toEqual([less, '护送', '2']);
});

test('a cart that is about to leave gets no other quality, and nobody is offered for one that has left', () => {
  const b = onRoad();
  const help = ManagerEscortClanHelp.getMe();
  b.tap(b.ui.btnEscort);
  b.run(600);
  b.cut(() => {
    b.tap(help.ui.btnChoose);
    help.TurnOff();
    // The start has been asked for but not yet answered here. A refresh that got through would
    // cost 20, so the untouched 1000 shows that none did, and the helpers' window must not stay
    // open either.
    escort().ask(Ask.refresh);
    help.TurnOn();
  });
  b.settle();
  expect([b.road.own !== undefined, b.player.amount(WealthDefine.WT_YB), help.isOpen]).toEqual([true, 1000, false]);
});

test('a robbery is fought, brings its loot and stands in the report; a lost one changes no count', () => {
  const b = onRoad();
  const menu = ManagerEscortMenu.getMe();
  const detail = ManagerEscortDetai.getMe();
  const won = LayJieSuan2.getMe();
  const rob = (win: boolean) => {
    b.me.of(fights).won = win;
    b.tap(b.ui.btnEscortMenu);
    b.run(600);
    b.tap(menu.ui.listSupportMe.cell(0)?.ui.btnChoose);
    b.run(600);
    // The loot is read before the fight, to be compared with what the window of the victory shows.
    const { cnt } = detail.ui.listItem.array[0] as IdCount;
    b.tap(detail.ui.btnCha);
    // Ends the fight on show, so that its result comes up without playing it through.
    GlobalRef.s_HandleFight?.CurFightLay?.CheckPlayEnd();
    b.settle();
    b.run(600);
    const shown = won.isOpen ? won.ui.listRwd.array[0] : undefined;
    for (const ending of [won, GlobalRef.LayFightFail]) ending?.TurnOff();
    b.run(600);
    return { cnt, shown, open: b.mgr.isOpen };
  };
  const first = rob(true);
  expect([first.shown, first.open, escort().robberiesLeft]).toEqual([expect.objectContaining({ cnt: first.cnt }), true, 4]);
  // One robbery of five was used by the victory; the defeat leaves the four as they are.
  expect([rob(false).shown, b.mgr.isOpen, escort().robberiesLeft]).toEqual([undefined, true, 4]);
  b.cut(() => b.tap(b.ui.btnReport));
  b.run(2000);
  expect(b.lines).toEqual([]); // he has only looked
  b.tap(b.ui.btnReport);
  // Both attempts are recorded, the lost one too.
  expect(Report.getMe().ui.listRec.array.length).toBe(2);
  Report.getMe().TurnOff();
  b.run(600);
  b.tap(b.ui.btnEscortMenu);
  const { write } = net;
  const asked: string[] = [];
  // Requests are noted here and go no further, so the first stays unanswered while the second cart
  // is tapped.
  net.write = (cmd) => asked.push(cmd);
  for (const n of [0, 1]) {
    b.run(600);
    b.tap(menu.ui.listSupportMe.cell(n)?.ui.btnChoose); // else the second cart would take the place of the first as he robs that
  }
  net.write = write;
  expect(asked.filter((cmd) => cmd === Cmd.escort).length).toBe(1);
  // The change of day closes the windows.
  b.nextDay();
  expect([b.mgr.isOpen, menu.isOpen]).toEqual([false, false]);
});

test('a robbery counts once, whether its answer or the new count comes first', () => {
  const b = onRoad();
  const [cart] = [...escort().cars.values()].filter((one) => one !== escort().own);
  escort().ask(Ask.rob, { targetonlyid: cart!.playeronlyid });
  // The new count already includes this robbery. Counting the same cart again must leave 5 - 1 =
  // 4, not 3.
  b.push('31.122', { dailyescortrobcount: 1 });
  b.step();
  escort().countRobbery(cart!.playeronlyid);
  expect(escort().robberiesLeft).toBe(4);
});

test('a tap on a cart says why it cannot be robbed', () => {
  const b = onRoad();
  const now = b.me.now;
  const cart = { playeronlyid: 7, playername: 's1.甲', quality: 2, escortendtick: now + 900, clanname: '' };
  const tap = (more: object) => {
    b.push('31.120', { infos: [{ ...cart, ...more }] });
    b.settle();
    b.sent();
    // The list pushed holds one cart, so one box has data, whichever it is.
    const box = [0, 1, 2, 3, 4, 5, 6].map((n) => b.ui[`boxCar${n as 0}`]).find(({ dataSource }) => dataSource);
    b.tap(box);
    expect(b.sent()).toEqual([]); // it has just come under his finger
    b.step(500);
    b.tap(box);
    return b.sent().length ? 'asked' : b.lines.at(-1);
  };
  // Each case changes the same harmless cart in one point. Two robberies are just the limit, and
  // protection that ended a minute ago no longer hinders, so the last tap asks the server.
  expect(
    [
      { playeronlyid: b.me.who.onlyId },
      { clanname: b.me.of(people).guild?.name },
      { robbedcount: 2 },
      { protectendtick: now + 60 },
      { protectendtick: now - 60 },
    ].map(tap),
  ).toEqual(['这是您自己的粮车', '不能掠夺同公会成员的粮车', '该粮车已达到被掠夺次数上限', '该粮车处于保护中，无法掠夺', 'asked']);
});

test('what the server does not repeat is known from its answers: the new quality, and the cart that has just left', () => {
  const b = onRoad();
  b.push('31.119', { opttype: Ask.refresh, param1: 4 });
  b.settle();
  expect(escort().quality).toBe(4);
  b.push('31.119', { opttype: Ask.start });
  // A list without the player's cart, right after the start was confirmed, must not make it
  // vanish; its quality is the 4 learned from the refresh.
  b.push('31.120', { infos: [] });
  b.settle();
  expect([b.names(), escort().own?.quality]).toEqual([[b.me.who.name], 4]);
  b.push('31.119', { opttype: Ask.claim });
  // The same empty list after the claim leaves nothing, since the cart is then really gone.
  b.push('31.120', { infos: [] });
  b.settle();
  expect(b.names()).toEqual([]);
});
