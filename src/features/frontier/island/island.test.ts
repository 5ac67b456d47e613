import { expect, test } from 'vitest';
import { TbIsland } from '#gen/tables';
import { CRedDot, device, GlobalRef, LayJieSuan2, LineUpEditor, leadTo, OddsWindow, ResTypeEm, row } from '#kit';
import { map } from '#stand/land';
import { heroId } from '#stand/rows/heroes';
import { campaign } from '#test/campaign';
import { TestDevice } from '#test/device';
import { fake } from '#test/play';
import './index.ts';
import { monstersOf } from './IslandScene.ts';
import { island } from './island.stand.ts';
import { MgrbossScene } from './MgrbossScene.ts';
import { MgrHB } from './MgrHB.ts';
import { MgrIsland } from './MgrIsland.ts';
import { MgrXSDTiShi } from './MgrXSDTiShi.ts';
import { Ask, ELITE } from './rules.ts';

/** A strong player who has just landed; another window has led him here. */
function landed() {
  const b = campaign({ level: 80, heroes: [heroId(1001, 5), heroId(1003, 5), heroId(2003, 5)] });
  fake('f_FightLastDmgData', { DmgData: {} });
  const state = b.state.me.of(island);
  const mgr = MgrIsland.getMe();
  // The walk needs the real map, so the loader serves its data from the test land.
  device.loader = new TestDevice({ 'tile/maps/99_1.json': map('99_1') }).loader;
  b.enter();
  b.battle.Change2Home(true);
  b.settle();
  // Throws away what was sent on entering, so that asks starts with the landing itself.
  b.sent();
  // Gives leadTo a window to come back to; the first test checks at its end that it is open again.
  OddsWindow.getMe().open([]);
  leadTo(() => mgr.TurnOn());
  b.run(500);
  // Reduces the traffic to pairs of request and parameter. Each call takes out what was sent since
  // the last, so the order of calls matters in the tests.
  const asks = () =>
    b.sent().flatMap(([cmd, body]) => {
      const { querytype, parm1 } = body as { querytype: number; parm1: number };
      return cmd === '31.24' ? [[querytype, parm1]] : [];
    });
  return { ...b, isle: state, mgr, asks };
}
test('the player goes to a boss, fights him with another line-up, and is back on the island with what he has won', () => {
  const p = landed();
  const { ui } = p.mgr;
  const met = MgrbossScene.getMe();
  expect([p.asks(), ui.listBoss.array.length]).toEqual([[[Ask.enter, 0]], 5]);
  const start = [ui.boxPlayer.x, ui.boxPlayer.y];
  p.tap(ui.listBoss.cell(0)?.ui.btngo);
  p.run(500);
  p.isle.known = '';
  p.sync();
  p.settle();
  expect([ui.boxPlayer.x, ui.boxPlayer.y]).not.toEqual(start); // others who hurt a boss do not send him back
  p.run(9000);
  expect([met.isOpen, met.ui.labName.text, met.ui.boxcost1.visible]).toEqual([true, '饕餮', false]);
  p.tap(met.ui.btnBuzhen);
  p.tap(LineUpEditor.getMe().ui.btnAuto);
  p.tap(LineUpEditor.getMe().ui.btnSave);
  p.settle();
  expect(p.asks()).toEqual([[Ask.fight, 1]]);
  GlobalRef.s_HandleFight?.CurFightLay?.CheckPlayEnd();
  p.settle();
  // 20,000 is a single portion of the first boss, so the fight took less than two twentieths of
  // his health.
  expect([LayJieSuan2.getMe().m_Data.rwds?.[0], p.mgr.isOpen, p.asks()]).toEqual([{ id: 701001, cnt: 20_000 }, true, []]);
  expect(ui.listBoss.array[0]?.bossMsg.nowhp).toBeLessThan(ui.listBoss.array[0]?.tbl.hp ?? 0);
  LayJieSuan2.getMe().TurnOff();
  p.settle();
  expect(p.asks()).toEqual([]); // he is still there, and hears how the others do
  p.mgr.fightBoss(ui.listBoss.array[0]!);
  // Endless damage brings the health to 0 whatever the others have done, since hpAt never goes
  // below that.
  p.isle.monsters.find(({ tpl }) => tpl.name === '饕餮')!.mine = Number.POSITIVE_INFINITY;
  p.sync();
  expect(met.ui.labHP.text).toBe('0%');
  met.TurnOff();
  p.mgr.TurnOff();
  expect(OddsWindow.getMe().isOpen).toBe(true); // he comes back to what has led him here
});

test('the daily box opens for enough spirit, and shows until then what lies in it', () => {
  const p = landed();
  const { ui } = p.mgr;
  // One short of the 100 that the box needs: a tap then only shows its content and asks the server
  // for nothing.
  const spirit = { res: ResTypeEm.RTE_XSDLQ, cnt: 99 };
  p.player.give(spirit);
  p.settle();
  p.sent();
  p.tap(ui.rwd);
  expect([ui.labjindu.text, ui.redpoint.visible, ui.imgPreview.visible, p.asks()]).toEqual(['99/100', false, true, []]);
  p.tap(ui.rwd);
  expect(ui.imgPreview.visible).toBe(false);
  p.player.give({ ...spirit, cnt: 1 });
  p.settle();
  expect(ui.redpoint.visible).toBe(true);
  // Two taps in a row, but only one request may go out.
  p.tap(ui.rwd);
  p.tap(ui.rwd);
  expect([p.asks(), ui.redpoint.visible, p.isle.boxTaken]).toEqual([[[Ask.box, 0]], false, true]);
});

test('whoever stops idling is asked first, once a sign-in if he likes; tokens can be had again after some time', () => {
  const p = landed();
  const { ui } = p.mgr;
  const hint = MgrXSDTiShi.getMe();
  const gift = MgrHB.getMe();
  const dot = () => CRedDot.tipType('CS_ISLAND');
  p.sent();
  p.finger.down(...ui.xsdckbox.toStage(9, 9));
  p.finger.up();
  expect([p.lines, ui.xsdckbox.selected]).toEqual([[], false]); // the server has not heard of it yet, and may refuse
  p.settle();
  expect([p.lines, ui.xsdckbox.selected]).toEqual([['已开始挂机，离开海岛也会继续'], true]);
  p.run(500);
  p.tap(ui.xsdckbox);
  // Ticks the box that spares him the question from now on, then chooses to go on idling. That is
  // why the next tap on the switch sends the stop at once, without the hint.
  p.tap(hint.ui.xsdtsbox);
  p.tap(hint.ui.btnByItem);
  expect([p.asks(), ui.xsdckbox.selected]).toEqual([[[Ask.idle, 1]], true]);
  p.run(500);
  p.tap(ui.xsdckbox);
  expect([p.asks(), hint.isOpen, p.isle.idle]).toEqual([[[Ask.idle, 0]], false, false]);
  expect(dot()).toBe(true);
  p.tap(ui.btnHuangbang);
  p.run(500);
  p.tap(gift.ui.btnSure);
  expect([p.player.count(206101), gift.ui.btnSure.disabled, gift.ui.labtime.text, dot()]).toEqual([3, true, '03:59:59', false]);
  // The four hours between two gifts of tokens, in milliseconds.
  p.step(4 * 3600_000);
  expect(gift.ui.btnSure.disabled).toBe(false);
});

test('an elite costs a token, and what his end brings is told apart; he is gone until he returns', () => {
  const p = landed();
  const [elite] = p.isle.monsters.filter(({ tpl }) => tpl.type === ELITE);
  // Looks the elite up anew on each call, so that it carries the health of that moment.
  const told = () => monstersOf(told31()).find(({ bossMsg }) => bossMsg.monid === elite!.tpl.id)!;
  const told31 = () =>
    p.isle.monsters.map((one) => ({
      monid: one.tpl.id,
      montype: one.tpl.type,
      monlv: one.tpl.lev,
      maxhp: one.tpl.hp,
      nowhp: one.hpAt(p.state.me.now),
    }));
  p.mgr.zhijiego(told());
  p.settle();
  expect(p.lines.at(-1)).toBe('精英挑战令不足');
  p.player.give({ id: 206101, cnt: 1 });
  // One point of health is left, so any hit brings him down. It earns the least portion, 2 of
  // 400101, and the kill reward on top.
  elite!.mine = elite!.tpl.hp - 1;
  p.run(6000);
  p.mgr.zhijiego(told());
  p.settle();
  GlobalRef.s_HandleFight?.CurFightLay?.CheckPlayEnd();
  p.settle();
  expect(LayJieSuan2.getMe().m_Data.rwds).toEqual([
    { id: 400101, cnt: 2 },
    { id: 207015, cnt: 1 },
  ]);
  const met = MgrbossScene.getMe();
  // Opens the window with the row of another monster and counts the lists of rewards: two with a
  // kill reward, one without.
  const shows = (tbl: TbIsland) => {
    const monster = { ...told(), tbl };
    met.open({ ...monster, now: () => monster, fight: () => {}, arrange: () => {} });
    return met.ui.listChlg.array.length;
  };
  expect([elite!.tpl, row(TbIsland, { name: '九婴' })!].map(shows)).toEqual([2, 1]); // the end of the second one brings nothing
  met.TurnOff();
  p.mgr.zhijiego(told());
  p.mgr.fightBoss(told());
  expect([p.lines.slice(-2), p.player.count(206101)]).toEqual([['该怪物已被击败', '该精英已被击败'], 0]);
  const [, second] = monstersOf(told31()).filter(({ bossMsg }) => bossMsg.montype === ELITE);
  p.mgr.fightBoss(second!);
  // Pushes a list with a single monster and tells whether the window stays open. It was opened for
  // the second elite, who now comes first, so it must go by id and not by position.
  const isLeft = (...mons: ReturnType<typeof told31>) => {
    p.push('31.19', { sceneinfo: { mons } });
    return met.isOpen;
  };
  expect([isLeft(second!.bossMsg), isLeft(told().bossMsg)]).toEqual([true, false]); // whoever has moved up in the list is the same
});
