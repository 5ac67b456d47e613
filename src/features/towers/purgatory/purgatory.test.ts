/*
 * Plays the tower window against a simulated server, `purgatoryTower`: taps and pushed messages go
 * in, then labels, buttons, server state and outgoing messages are compared. Each test starts from
 * `tower()`, which sets up the player and opens the window. `sent()` hands over the messages
 * gathered so far and starts afresh, so a bare call to it keeps older traffic out of the next
 * comparison.
 */
import { expect, test, vi } from 'vitest';
import { TblLianYuTa } from '#gen/tables';
import { Cmd, CRedDot, InsMapType, LineUpEditor, LineUps, row, send, set, TipBox, WealthDefine } from '#kit';
import '#stand/rows/index';
import { fights } from '#stand/fights';
import { lineUps } from '#stand/lineups';
import { sample } from '#stand/pack';
import { heroId } from '#stand/rows/heroes';
import { fake, play } from '#test/play';
import '../trial/index.ts';
import './index.ts';
import { LayShiLianTaRewards } from '../LayShiLianTaRewards.ts';
import { Ask } from '../Tower.ts';
import { handicaps } from './handicaps.ts';
import { arrangeUnseen } from './lineup.ts';
import { MgrLianYuTaMain } from './MgrLianYuTaMain.ts';
import { MgrLYChooseBuff, MgrLYRepeat } from './MgrLYChooseBuff.ts';
import { purgatoryTower } from './purgatory.stand.ts';

const FIRST = 901;
/** Floors far above all others, for their handicaps only. */
sample(
  TblLianYuTa,
  { index: FIRST, floor: FIRST, Buff1: '2_0_2', Buff2: '4' },
  { index: FIRST + 1, floor: FIRST + 1, Buff1: '5_-2500', Buff2: '2_0_3' },
);
const HEROES = [1001, 1003, 2003, 2001];
function tower() {
  const p = play(MgrLianYuTaMain.getMe, purgatoryTower);
  p.player.set(WealthDefine.WT_DENGJI, 60);
  for (const sign of HEROES) p.player.recruit(heroId(sign, 5), { lev: 20 });
  p.open();
  p.step(700);
  p.sent();
  return p;
}

test('a line-up keeps to the handicaps that are accepted', () => {
  const { step, tap, mgr, open, settle } = tower();
  const chooser = MgrLYChooseBuff.getMe();
  const editor = LineUpEditor.getMe();
  const heroes = HEROES.map((_, n) => ({ hero: 1001 + n, owner: 0, pos: [0, 3, 4, 7][n]! }));
  const chosen = () => {
    step(500);
    tap(chooser.ui.BtnTiaoZhan);
    // The draft is read while the editor is still open. It is closed afterwards so that the next
    // call starts from the saved line-up again.
    const { placed, lord } = editor.draft;
    editor.TurnOff();
    settle();
    return [placed.length, lord];
  };
  LineUps.getMe().of = () => ({ heroes, assists: [], lord: 10001, art: 0, shape: 1 });
  // -2500 counts in ten-thousandths: 2500 / 10000 gives the 25% in the text. A handicap of '0'
  // stays in the list with an empty description, so the second keeps its position.
  expect(handicaps({ Buff1: ['5', '-2500'], Buff2: ['0'] } as never).map(({ desc }) => String(desc))).toEqual([
    '我方英雄负伤出战，削弱25%',
    '',
  ]);
  open(() => mgr.choose(FIRST));
  // With both handicaps accepted, two of the four heroes stay and the lord is 0. Giving up the
  // first brings back all four, while the second still keeps the lord out. With neither, the fight
  // can't be begun.
  expect(chosen()).toEqual([2, 0]);
  tap(chooser.ui.SelectBox0);
  expect(chosen()).toEqual([4, 0]);
  tap(chooser.ui.SelectBox1);
  expect(chooser.ui.BtnTiaoZhan.disabled).toBe(true);
});

test('whoever assists goes on from floor to floor', () => {
  const { player, sync, settle, sent } = tower();
  player.recruit(heroId(7001, 5), { lev: 20 });
  sync();
  settle();
  const helper = player.heroes.at(-1)!.cardonlyid;
  const fighter = player.heroes[0]!.cardonlyid;
  LineUps.getMe().of = () => ({
    heroes: [{ hero: fighter, owner: 0, pos: 0 }],
    assists: [{ hero: helper, owner: 0, pos: 0 }],
    lord: 10001, // may not come along
    art: 0,
    shape: 1,
  });
  sent();
  arrangeUnseen(row(TblLianYuTa, { index: FIRST })!);
  // `toMatchObject` compares array lengths too: one message must go out, with the helper as the
  // single entry in `afinfos`.
  expect(sent()).toMatchObject([['7.2', { afinfos: [{ cardonlyid: helper }] }]]);
});

test('a victory leads to the floor above', () => {
  const { player, mgr, ui, open, step, sync, settle, sent, tap } = tower();
  const editor = LineUpEditor.getMe();
  player.me.of(lineUps).arrange();
  player.me.of(fights).won = true;
  sync();
  open(() => mgr.DrawUI());
  const power = ui.labRecCP.text;
  tap(ui.listTower.cells.find(({ ui: k }) => k.btnCha.visible)?.ui.btnCha);
  step(500);
  tap(MgrLYChooseBuff.getMe().ui.BtnTiaoZhan);
  step(500);
  editor.draft.heroes[editor.draft.placed[0]!.pos] = undefined; // for this once
  sent();
  tap(editor.ui.btnSave);
  settle();
  expect(sent()).toContainEqual(['16.63', expect.objectContaining({ querytype: Ask.Fight, parm1: 1, buffindex: [0, 1] })]);
  open(() => mgr.DrawUI());
  // The fight was asked for, but its result is not told until `fightResult` goes out, so the
  // window must still show the same power as before.
  expect(ui.labRecCP.text).toBe(power);
  send(Cmd.fightResult, { fighttype: InsMapType.IMT_ZouQuan });
  settle();
  sent();
  mgr.next?.ask();
  expect(sent().at(-1)).toMatchObject(['16.63', { querytype: Ask.Fight, parm1: 2 }]);
});

test('a floor that was passed with one handicap can be fought again, under both', () => {
  const { state, player, mgr, open, ui, tap, push, settle, step, sent } = tower();
  const list = MgrLYRepeat.getMe();
  const chooser = MgrLYChooseBuff.getMe();
  set(state, { topfloor: 3, passnolord: [2] });
  open(() => mgr.Opened());
  expect([mgr.myInfo.topfloor, mgr.Lordint()]).toEqual([3, 2]);
  tap(ui.BtnFilter);
  step(500);
  tap(list.ui.ListFloor.cell(0)?.ui.btnAgain);
  expect([chooser.ui.SelectBox0.mouseEnabled, chooser.chosen, chooser.ui.listPrivRwd.array.every(({ king }) => king)]).toEqual([
    false,
    [0, 1],
    true,
  ]);
  chooser.TurnOff();
  list.TurnOff();
  sent();
  const ask = vi.spyOn(TipBox, 'STip');
  // The client must take over the count although the code is not 0: 3 used attempts leave 0/3.
  // Nothing may be sent before the player confirms.
  push('16.76', { code: 3, daywipetime: 3 });
  step();
  expect([ui.LabCtn.text, sent()]).toEqual(['0/3', []]); // the player is asked whether he buys one
  ask.mock.results[0]?.value.TurnOff();
  // 3 free and 2 bought attempts against 5 used leave none. Buying a third gives 3 + 3 - 5 = 1,
  // shown as 1/3, and the sweep of floor 3 takes it, down to 0/3.
  set(state.tries, { used: 5, bought: 2 });
  player.give({ wealth: WealthDefine.WT_YB, cnt: 1000 });
  open(() => mgr.Opened());
  step(500);
  tap(ui.btnBuy);
  expect(String(ask.mock.lastCall?.[0])).toContain(`${state.tries.price}元宝`); // each one is dearer
  tap(ask.mock.results.at(-1)?.value.ui.btnConfirm);
  settle();
  step(500);
  const left = [ui.LabCtn.text];
  tap(ui.listTower.cells.find(({ ui: k, dataSource: at }) => k.btnSao.visible && at?.floor === 3)?.ui.btnSao);
  settle();
  expect([...left, ui.LabCtn.text, sent().at(-1)]).toMatchObject(['1/3', '0/3', ['16.63', { querytype: Ask.Sweep, parm1: 3 }]]);
});

test('targets are claimed one after the other', () => {
  const { state, mgr, open, tap, step, ui } = tower();
  const panel = LayShiLianTaRewards.getMe();
  const buttons = () => panel.ui.listRwd.cells.slice(0, 3).map(({ ui: k }) => k.labPro.text + k.btnGo.label);
  state.topfloor = 6;
  open(() => mgr.Opened());
  tap(ui.btnRwd);
  expect(buttons()).toEqual(['6/2领取', '6/5领取', '6/8前往']);
  tap(panel.ui.listRwd.cell(0)?.ui.btnGo);
  step(500);
  // The claimed target leaves the list and the others move up, so cell 0 now holds the target of 5
  // floors.
  expect([buttons(), state.targetindex]).toEqual([['6/5领取', '6/8前往', '6/12前往'], 1]);
});

test('the shop calls for goods that were won since the player saw it last', () => {
  const { state, mgr, open, tap, ui } = tower();
  fake('s_XGShop', { getCnt: (_: number, floor: number) => Math.floor(floor / 4), openType: () => true });
  const climb = (topfloor: number) => {
    state.topfloor = topfloor;
    open(() => mgr.Opened());
    return CRedDot.tipType('RedEm_ly_shop');
  };
  // `getCnt` gives 0 for floor 3, 1 for floors 4, 5 and 7, and 2 for floor 8. The dot stays lit
  // until the shop is opened, and returns once the count exceeds the one seen then. The calls run
  // in the order they are written, and the results depend on that.
  expect({ few: climb(3), some: climb(4), still: climb(5) }).toEqual({ few: false, some: true, still: true });
  tap(ui.btnShop);
  expect({ seen: climb(5), none: climb(7), more: climb(8) }).toEqual({ seen: false, none: false, more: true });
});
