import { expect, test, vi } from 'vitest';
import { type Button, CRedDot, FunctionID, LayGotItm, LT, net } from '#kit';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import { approach } from './Dial.ts';
import { MgrTanBao, OpType } from './MgrTanBao.ts';
import { turntableServer } from './turntable.stand.ts';
import { WinLog } from './WinLog.ts';

const TOKEN = 206033;
function wheel(tokens: number) {
  const p = play(MgrTanBao.getMe, turntableServer);
  const shown = vi.spyOn(LayGotItm.getMe(), 'OpenLay').mockImplementation(() => {});
  const run = (frames: number) => {
    for (let n = 0; n < frames; n++) p.step();
  };
  p.player.give({ id: TOKEN, cnt: tokens });
  p.open();
  // Opening lays out eight prizes at five frames each, and a turn is refused until that is over.
  // The bare sent() after it drops the messages of the opening, so that tests see their own.
  run(60);
  p.sent();
  return { ...p, shown, run };
}

test('the pointer stops at what was won, and only then the prize is shown; again goes without the spin', () => {
  const { ui, tap, run, shown, sent, state, player } = wheel(2);
  tap(ui.btn1);
  // The second tap must send nothing, as m_bIsTurn is already set.
  tap(ui.btn1);
  expect([sent(), shown.mock.calls]).toMatchObject([[['2.44', { querytype: OpType.QueryDo, issingle: true }]], []]);
  run(200);
  const [[won, more] = []] = shown.mock.calls;
  // Slots lie 45 degrees apart. The first draw takes slot 11 % 8 = 3, so the pointer rests at 135,
  // and 135 / 45 leads back to slot 3.
  const { itemid: id, intemcount: cnt } = state.wheels[0]!.items[ui.imgPoint.rotation / 45]!;
  expect([won, more?.again?.label]).toMatchObject([[{ id, cnt }], LT('再来一次')]);
  more?.again?.run();
  // A few frames are enough here: without the spin OnZPRet goes straight to OverTurn.
  run(3);
  expect([shown.mock.calls.length, player.count(TOKEN)]).toEqual([2, 0]);
  tap(ui.labRecord);
  const { listRecs } = WinLog.getMe().ui; // the newest first
  expect(listRecs.array.slice(-2).map(({ name }) => name)).toEqual(['常山赵子龙', '江东小霸王']);
});
test('the dots call for a wheel while there are tokens for it, until the player has looked', () => {
  const p = play(MgrTanBao.getMe, turntableServer);
  const lit = () => (['RedEm_Zhuanpan2', 'RedEm_HD_1'] as const).map((type) => CRedDot.hasSender(p.mgr, type));
  const after = (deed: () => unknown) => {
    deed();
    p.settle();
    return lit();
  };
  p.player.spend({ id: TOKEN, cnt: p.player.count(TOKEN) });
  // The first wheel's dot needs 12 tokens, so 7 put it out and 12 light it again.
  expect(after(() => p.player.give({ id: TOKEN, cnt: 12 }))).toEqual([true, true]);
  expect(after(() => p.player.spend({ id: TOKEN, cnt: 5 }))).toEqual([false, false]);
  expect(after(() => p.player.give({ id: TOKEN, cnt: 5 }))).toEqual([true, true]);
  // Drawing the open panel clears ShowRed. The tab's dot stays lit while the panel is open, and
  // closing puts it out too.
  expect(after(() => p.open())).toEqual([true, false]);
  expect(after(() => p.mgr.TurnOff())).toEqual([false, false]);
});
test('whoever leaves during the spin still sees his prize, once', () => {
  const { ui, tap, run, shown, mgr } = wheel(12);
  tap(ui.btn15);
  run(10);
  mgr.TurnOff();
  // Long enough for the spin to have ended, had Closed not stopped it; a second call of OpenLay
  // would show up here.
  run(300);
  expect(shown.mock.calls.map(([won]) => won.length)).toEqual([15]);
});
test('a turn that was lost with the link can be asked for again', () => {
  const { ui, tap, run, shown, push } = wheel(1);
  const { write } = net;
  // The server never gets this request, so the one token is still there for the second tap.
  net.write = () => {};
  tap(ui.btn1);
  net.write = write;
  push('2.47');
  tap(ui.btn1);
  run(200);
  expect(shown).toHaveBeenCalledOnce();
});
test('a wheel turns again when the server has said nothing to a turn or a refresh', () => {
  const { ui, tap, run, sent, push } = wheel(2);
  const { write } = net;
  const refused = (button: Button) => {
    tap(button);
    run(70);
    push('8.2'); // the server is done
    run(70);
  };
  const asked = () => sent().flatMap(([cmd, body]) => (cmd === '2.44' ? [(body as { querytype: number }).querytype] : []));
  // Swallows the turntable's requests alone; other messages still go through.
  net.write = (cmd, body) => cmd !== '2.44' && write(cmd, body);
  refused(ui.btn1);
  refused(ui.btnRefresh);
  net.write = write;
  tap(ui.btnRefresh);
  run(60);
  // The tabs are locked during a turn, so reaching tab 2 shows that the unanswered turn has been
  // ended.
  tap(ui.tabTable.items[2]);
  tap(ui.btn1);
  expect([asked(), ui.tabTable.selectedIndex]).toEqual([[OpType.Ref], 2]);
});
test('on a slow link a wheel turns once, though the list of wins or news of a wheel comes before its prize', () => {
  const { ui, tap, run, sent, push, finger, slowly, state } = wheel(3);
  const { items } = state.wheels[0]!;
  slowly(() => {
    tap(ui.labRecord);
    tap(ui.btn1);
    push('2.50', {});
    // The list of wins has opened this panel, and the finger below presses a place on the stage,
    // not a button as such.
    WinLog.getMe().TurnOff();
    push('2.43', { zhuanpans: { items } });
    // The loop that looks for a silent server runs meanwhile and must not end the turn, as its
    // request is still unanswered.
    run(130);
    finger.down(...ui.btn1.toStage(ui.btn1.width / 2, ui.btn1.height / 2));
    finger.up();
  });
  expect(sent().filter(([cmd]) => cmd === '2.44')).toMatchObject([
    ['2.44', { querytype: OpType.Logs }],
    ['2.44', { querytype: OpType.QueryDo }],
  ]);
});
test('what a turn has won shows also when its answer was lost with the link', () => {
  const { ui, tap, enter, shown, push, player } = wheel(1);
  const { receive } = net;
  // Here the request arrives and the answer is dropped: the token is spent, so the prize has to
  // show after entering again.
  net.receive = () => {};
  tap(ui.btn1);
  net.receive = receive;
  enter();
  push('2.47');
  expect([player.count(TOKEN), shown.mock.calls.length]).toEqual([0, 1]);
});
test('what cannot be done says why, and asks nothing', () => {
  // One token short of the 12 that a multi-turn costs.
  const { ui, tap, sent, lines, mgr, run } = wheel(11);
  const may = (fun: number) => fun !== FunctionID.FID_HiLevZhuanpan;
  fake('s_FOpen', { FunOK: may, LayCanOpen: may });
  tap(ui.btn15);
  tap(ui.tabTable.items[1]);
  expect([ui.tabTable.selectedIndex, mgr.OpenByIdx(1), sent()]).toEqual([0, false, []]);
  tap(ui.btnRefresh);
  tap(ui.btn1); // the new prizes are still being laid out
  run(60);
  tap(ui.btnRefresh); // the free one is spent
  expect([sent().length, lines.slice(-3)]).toEqual([
    1,
    [expect.stringContaining('不足'), LT('正在放置奖励，请稍候'), LT('&0&不足#100967', '元宝')],
  ]);
});
test('a wheel is refreshed by itself, also when news of it alone has come', () => {
  const { ui, tap, sent, run, push, state } = wheel(0);
  tap(ui.tabTable.items[1]);
  run(60);
  // Replaces the stored wheel 1 with one that has items but no free time given; the refresh must
  // still go out, and for the shown wheel.
  push('2.43', { zhuanpantype: 1, zhuanpans: { items: state.wheels[1]!.items } });
  tap(ui.btnRefresh);
  expect(sent().at(-1)).toMatchObject(['2.44', { querytype: OpType.Ref, zhuanpantype: 1 }]);
});
// From 300 to 10 the way leads over the top, so 10 counts as 370. From 45 to 90 there is less than
// half a lap to brake in, so a lap is added and 450 is the same place as 90. From 0 to 270 there
// is room enough without one.
test.each([
  [300, 10, [190, 370]],
  [0, 0, [180, 360]],
  [45, 90, [270, 450]],
  [0, 270, [90, 270]],
])('from %i° to %i° the pointer brakes over half a lap', (from, goal, way) => {
  expect(approach(from, goal)).toEqual(way);
});
