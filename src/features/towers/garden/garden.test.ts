/*
 * Plays the peach garden on the client against its server counterpart. The first test sets a
 * server state, pushes it, and checks the marks, labels and refusals of the tree. The second
 * fights through the real panel and follows the red dots after a win, a defeat, a finished tree
 * and a claimed step. It runs as one story, so each stage depends on the state that the stage
 * before left behind.
 */
import { expect, test } from 'vitest';
import { CRedDot, GlobalRef } from '#kit';
import { fights } from '#stand/fights';
import { campaign } from '#test/campaign';
import { play } from '#test/play';
import { makeAll } from '../../../frame/GlobalRef.ts';
import { LayTrainTower } from '../LayTrainTower.ts';
import './index.ts';
import { peachGarden } from './garden.stand.ts';
import { FLayArmyFlag, LayRwdArmyFlag, MgrArmyFlag } from './MgrArmyFlag.ts';

// Columns: server state, marked peach, level, tip, and the messages that taps bring.
test.each([
  [{ daygotpeachcount: 2 }, '下一颗在2', '1级', '', ['请先摘取前面的仙桃', '该仙桃已摘取']],
  [{ daygotpeachcount: 5, treeindex: 3, hightreelev: 2 }, '', '2级', '明日可挑战的桃树：3级', ['今日仙桃已全部摘取，请明日再来']],
  [{ treeindex: 12 }, '下一颗在0', '12级', '已到达最高等级的桃树', ['请先摘取前面的仙桃']],
])('a tree on a day: %j', (now, next, level, tip, refused) => {
  const p = play(MgrArmyFlag.getMe, peachGarden);
  const { state, player, open, tap, lines, step } = p;
  Object.assign(state, now);
  player.me.push('7.26', state);
  open();
  const { ui } = p;
  const boxes = () => [ui.box10, ui.box11, ui.box12, ui.box13, ui.box14];
  const marked = boxes().findIndex((box) => box.ui.imgG.visible);
  expect([marked < 0 ? '' : `下一颗在${marked}`, ui.labLev.text, ui.labTip.text]).toEqual([next, level, tip]);
  // The marked peach is skipped, as a tap on it would open the fight panel instead of giving a
  // message. That is why the third row expects one message only.
  for (const place of [4, 0]) {
    step(500);
    if (place !== marked) tap(boxes()[place]);
  }
  // On a finished day both taps give the same message, which the set reduces to one.
  expect([...new Set(lines)]).toEqual(refused);
});

test('after a defeat no peach calls for the player until the next day; a step that was reached does', () => {
  const b = campaign({ level: 40 });
  const field = FLayArmyFlag.getMe();
  const panel = LayTrainTower.getMe();
  const { me } = b.state;
  const server = me.of(peachGarden);
  const fight = (won: boolean) => {
    // Must be set before the tap, because the server decides the outcome as soon as the fight
    // begins.
    me.of(fights).won = won;
    MgrArmyFlag.getMe().OnClickBox(server.daygotpeachcount);
    b.run(500);
    b.tap(panel.ui.btnCha);
    field.CheckPlayEnd();
    b.settle();
    GlobalRef[won ? 'LayJieSuan2' : 'LayFightFail']?.TurnOff();
    b.settle();
    return [server.daygotpeachcount, CRedDot.tipType('RedEm_Baozi'), CRedDot.tipType('RedEm_Baozi1')];
  };
  makeAll();
  me.push('7.26', server);
  b.settle();
  expect([fight(true), fight(false)]).toEqual([
    [1, true, false],
    [1, false, false],
  ]);
  // Jumps to the fifth peach, so that one win completes tree 1.
  server.daygotpeachcount = 4;
  me.push('7.26', server);
  b.settle();
  expect([fight(true), server.treeindex, MgrArmyFlag.getMe().isOpen]).toEqual([[5, true, true], 2, true]);
  b.tap(MgrArmyFlag.getMe().ui.btnRwd);
  b.run(500);
  b.tap(LayRwdArmyFlag.getMe().ui.listRwds.cell(0)?.ui.btnGet);
  b.settle();
  // Step 2 needs tree 2, so nothing is left to claim and the dot goes out.
  expect({ claimed: server.stepprizeindex, calls: CRedDot.tipType('RedEm_Baozi1') }).toEqual({ claimed: 1, calls: false });
});
