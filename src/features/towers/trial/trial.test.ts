import { expect, test, vi } from 'vitest';
import { ActionID, CardFormatDefine, CRedDot, GlobalData, GlobalRef, LayJieSuan2, LineUpEditor, TipBox, WealthDefine } from '#kit';
import { campaign } from '#test/campaign';
import { play } from '#test/play';
import '#stand/rows/index';
import { fights } from '#stand/fights';
import { makeAll } from '../../../frame/GlobalRef.ts';
import { LayShiLianTaRewards } from '../LayShiLianTaRewards.ts';
import { LayTrainTower } from '../LayTrainTower.ts';
import { Ask } from '../Tower.ts';
import './index.ts';
import { MgrShiLianTaMain, trialField } from './MgrShiLianTaMain.ts';
import { trialTower } from './trial.stand.ts';

/**
 * `topfloor` is set before `open`, so that the window starts from it. The bare `sent()` throws
 * away what opening asked for.
 */
function tower(topfloor: number) {
  const p = play(MgrShiLianTaMain.getMe, trialTower);
  p.state.topfloor = topfloor;
  p.open();
  p.step(700);
  p.sent();
  /** Floors from above, with what the player can do there. */
  const floors = () =>
    p.ui.listTower.array.map(({ floor }, n) => {
      // A floor whose cell or button is not shown stays a bare number.
      const k = p.ui.listTower.cell(n)?.ui;
      return k?.btnCha.visible ? `${floor} ${k.btnCha.label}` : floor;
    });
  // Looks a floor up by its number at each call, as places in the list shift with the top floor.
  return { ...p, floors, cellOf: (floor: number) => p.ui.listTower.cell(p.ui.listTower.array.findIndex((one) => one.floor === floor))?.ui };
}

// With 29 climbed, 30 can be fought and those below swept. With 30 climbed, 30 can be swept too,
// 31 still has no button, and `maxFloor`, a yes or no, turns true.
test.each([
  [0, [4, 3, 2, '1 挑战']],
  [29, [31, '30 挑战', '29 扫荡', '28 扫荡']],
  [30, [31, '30 扫荡', '29 扫荡', '28 扫荡']],
])('after %i floors the next one is open, others are behind their doors', (topfloor, first) => {
  const { floors, mgr } = tower(topfloor);
  expect([floors().slice(0, 4), mgr.maxFloor]).toEqual([first, topfloor === 30]);
});

// Functions, since the id belongs to the player that `tower` sets up inside the test. The empty
// name of the first case leaves only the id to match.
test.each([
  ['with ids', (p: ReturnType<typeof tower>) => ({ onlyid: p.player.me.who.onlyId, name: '' })],
  ['with names alone', () => ({ name: GlobalData.name })],
])('the player finds himself on a list that comes %s', (_, me) => {
  const p = tower(2);
  p.push('16.28', {
    infos: [
      { name: '甲', record: 9 },
      { ...me(p), record: 5 },
    ],
  });
  expect(p.mgr.ownRank).toBe(2);
});

test('who has no attempt left buys one, and the sweep follows by itself', () => {
  const { tap, cellOf, sent, state, ui, player, step } = tower(3);
  // The spy still opens the real box and keeps it among its results, which is how its confirm
  // button is reached.
  const ask = vi.spyOn(TipBox, 'STip');
  const sweep = () => {
    step(500);
    tap(cellOf(3)?.btnCha);
    return sent();
  };
  // One of three attempts is left: the first sweep uses it, the second sends nothing and opens the
  // box.
  state.tries.used = 2;
  expect([sweep(), sweep(), ui.labRestCnt.text]).toMatchObject([[['16.24', { querytype: 4, parm1: 3 }]], [], '0/3']);
  player.set(WealthDefine.WT_YB, 60);
  step(500);
  tap(ask.mock.results.at(-1)?.value.ui.btnConfirm);
  // One confirmation sends two requests in this order, the purchase and then the sweep. The new
  // attempt is used at once, so the count stays at 0/3, and 60 less the price of 50 leaves 10.
  expect([sent(), ui.labRestCnt.text, ui.labLeftTime.text, player.amount(WealthDefine.WT_YB)]).toMatchObject([
    [
      ['16.24', { querytype: 3 }],
      ['16.24', { querytype: 4, parm1: 3 }],
    ],
    '0/3',
    '剩余购买次数：4',
    10,
  ]);
  expect(CRedDot.tipType('RedEm_ZZZ')).toBe(true);
  step(500);
  tap(ui.btnRwdBox);
  step(500);
  tap(LayShiLianTaRewards.getMe().ui.listRwd.cell(0)?.ui.btnGo);
  expect([state.targetindex, CRedDot.tipType('RedEm_ZZZ')]).toEqual([1, false]);
});

test('who has an attempt by the time that he agrees to buy one for his sweep uses that', () => {
  const { tap, cellOf, sent, state, player, step, settle, mgr } = tower(2);
  const ask = vi.spyOn(TipBox, 'STip');
  const agree = () => {
    step(500);
    tap(ask.mock.results.at(-1)?.value.ui.btnConfirm);
  };
  state.tries.used = 2;
  player.set(WealthDefine.WT_YB, 500);
  tap(cellOf(2)?.btnCha);
  step(500);
  tap(cellOf(2)?.btnCha);
  // The server gains an attempt while the box is open, and the request for the state lets the
  // client learn of it before the player agrees.
  state.tries.buy();
  mgr.ask(Ask.State);
  settle();
  sent();
  agree(); // to a price that has risen since
  expect([sent(), player.amount(WealthDefine.WT_YB)]).toMatchObject([[['16.24', { querytype: 4, parm1: 2 }]], 500]);
});

test('who buys an attempt while the tower is still asked after pays for one', () => {
  const { tap, push, sent, slowly, step, settle, mgr, ui, player } = tower(2);
  const ask = vi.spyOn(TipBox, 'STip');
  const buy = () => {
    tap(ui.btnBuy);
    step(500);
    tap(ask.mock.results.at(-1)?.value.ui.btnConfirm);
    step(500);
  };
  player.set(WealthDefine.WT_YB, 500);
  // Two purchases are confirmed before things settle, with a pushed '16.25' between them. Just one
  // may be sent, or the player would pay twice.
  slowly(() => {
    mgr.ask(Ask.State);
    buy();
    push('16.25', { topfloor: 2 });
    buy();
  });
  settle();
  expect(sent().filter(([, body]) => (body as { querytype?: number }).querytype === Ask.Buy)).toHaveLength(1);
});

test('a server that does not tell how far the player is gets asked once more, not for ever', () => {
  const { mgr, push, sent, settle } = tower(2);
  // Asking again at each refusal would go on without end, so three refusals may cause one request
  // together.
  for (let n = 0; n < 3; n++) push('2.6', { maincmd: 16, subcmd: 24, code: 1 });
  expect(sent()).toMatchObject([['16.24', { querytype: Ask.State }]]);
  settle(); // it has told
  // Floor 9 is out of reach with 2 climbed. Since the state was told in between, a refusal may
  // lead to one new question.
  mgr.ask(Ask.Fight, 9);
  settle();
  expect(sent()).toMatchObject([Ask.Fight, Ask.State].map((querytype) => ['16.24', { querytype }]));
});

test('who asks for the next floor waits on the field, and goes back to the tower when it is refused', () => {
  const b = campaign();
  const tower = MgrShiLianTaMain.getMe();
  const field = trialField();
  const { me } = b.state;
  const server = me.of(trialTower);
  // `meanwhile` runs once the result window is up and before its button is tapped, so that the
  // server can change in between.
  const win = (meanwhile = () => {}) => {
    b.settle();
    field.CheckPlayEnd();
    b.settle();
    b.run(500);
    meanwhile();
    b.tap(LayJieSuan2.getMe().ui.btnNext);
    return [server.topfloor, field.isOpen, tower.isOpen];
  };
  makeAll();
  me.of(fights).won = true;
  b.push('2.47');
  b.settle();
  const tap = (button: Parameters<typeof b.tap>[0]) => {
    b.tap(button);
    b.run(500);
  };
  const challenge = () => {
    b.run(1000);
    tap(tower.ui.listTower.cells.find(({ ui: k }) => k.btnCha.visible && k.btnCha.label === '挑战')?.ui.btnCha);
    tap(LayTrainTower.getMe().ui.btnCha);
  };
  tower.TurnOn();
  challenge();
  tap(LineUpEditor.getMe().ui.btnAuto); // nobody has climbed it before
  tap(LineUpEditor.getMe().ui.btnSave);
  expect([win(), field.m_Fighting]).toEqual([[2, true, false], true]); // the second floor is fought already
  // The server stood at 2, so the button asks for floor 3. With 5 climbed there by now that is
  // refused, which closes the field and opens the tower.
  const elsewhere = () => {
    server.topfloor = 5;
  };
  expect(win(elsewhere)).toEqual([5, false, true]);
  challenge();
  expect(field.m_Fighting).toBe(true);
});

test('who has lost in the tower arranges those who climb it', () => {
  const b = campaign();
  const { me } = b.state;
  makeAll();
  me.of(trialTower);
  me.of(fights).won = false;
  MgrShiLianTaMain.getMe().ask(Ask.Fight, 1);
  b.settle();
  trialField().CheckPlayEnd();
  b.settle();
  b.run(500);
  const { listStronger } = GlobalRef.LayFightFail!.ui;
  b.tap(listStronger.cell(listStronger.array.findIndex(({ gameActionID }) => gameActionID === ActionID.LineUp)));
  // The editor has to open in the mode of the tower, not merely open.
  expect([LineUpEditor.getMe().isOpen, LineUpEditor.getMe().mode.type]).toEqual([true, CardFormatDefine.CardFormatDefine_ShiLianTa]);
});
