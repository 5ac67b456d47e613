/*
 * Plays one fight in the field of each mode over an open city window and gathers what goes wrong
 * as lines of text, so that a single run can name several faults. A field is looked at three
 * times: in the middle of the stage once the fight runs, where buttons and banners could cover
 * fighters, and after the result was read, when it must have closed. `meet` decides the second
 * look, and the sum of units shows that there was something to compare.
 */
import { expect, test } from 'vitest';
import { TblIns } from '#gen/tables';
import { GlobalRef, InsMapType, type Node, rows, stage } from '#kit';
import { fights } from '#stand/fights';
import { Banners } from '../src/render/fight/Banners.ts';
import { setState } from '../src/render/windows/MgrStage.ts';
import { recordOf } from './fights.ts';
import { comer, letIn } from './game.ts';

/**
 * Both corners are taken to the stage first, as the nodes may hang in different parents. Boxes
 * that only touch do not meet: with one from 0 to 10 and the other from 10 to 20, `x2 < x +
 * one.width` is 10 < 10.
 */
function meet(one: Node, other: Node) {
  const [[x, y], [x2, y2]] = [one.toStage(0, 0), other.toStage(0, 0)];
  return x < x2 + other.width && x2 < x + one.width && y < y2 + other.height && y2 < y + one.height;
}
/** It is told before there are modes. */
const INTRO: number = InsMapType.IMT_JuQing;

test('whatever fills the stage, the field of each mode comes to sight over it, and nobody stays there when the result was read', () => {
  const client = letIn(comer());
  const record = client.player.me.of(fights).record(10_001);
  const faults: string[] = [];
  let units = 0;
  const bar = GlobalRef.s_FunEntry!;
  setState('normal');
  bar.TurnOn();
  bar.OpenTeamRaceFromTip(true);
  for (const [type, field] of GlobalRef.s_HandleFight!.m_FRFieldHandler) {
    const ins = rows(TblIns, { mapActType: type })[0];
    if (!ins || type === INTRO) continue;
    GlobalRef.s_KF_City!.TurnOn();
    field.Lay2OpenOnEnd?.TurnOn();
    client.settle();
    // The same record serves for all modes; only `insid` ties it to the one being tried.
    field.fight(recordOf({ ...record, insid: ins.id }));
    for (let n = 0; n < 3; n++) client.step(500);
    const hit = stage.hit(stage.width / 2, stage.height / 2);
    // The hit may be a node deep inside the view, so being held by it is enough.
    if (!hit || !field.view?.holds(hit)) faults.push(`${type} lies under ${hit?.name}`);
    units += field.Dic!.size;
    for (const button of [bar.ui.btnChat, bar.ui.btnTipTeamArena])
      for (const { root } of field.Dic!.values()) if (meet(button, root)) faults.push(`${type}: ${button.label} hides a fighter`);
    const [who = 0] = field.Dic!.keys();
    new Banners(field.ui, field).DrawFlyWStr({ who, word: '奇谋' });
    for (let n = 0; n < 20; n++) client.step(16);
    const { imgTargetHP, boxDmg, imgPlayed, boxEndless } = GlobalRef.s_Combat!.ui;
    for (const above of [imgTargetHP, boxDmg, imgPlayed, ...boxEndless.children].filter(({ visible }) => visible)) {
      if (meet(above, field.ui.imgMyCastName)) faults.push(`${type}: ${above.name} hides what a skill is called`);
      for (const { ui } of field.Dic!.values()) if (meet(above, ui.imgHPBg)) faults.push(`${type}: ${above.name} hides a fighter's health`);
    }
    field.CheckPlayEnd();
    client.settle();
    for (let n = 0; n < 12; n++) client.step(1000);
    if (field.isOpen) faults.push(`${type} stays`);
  }
  expect([faults, units > 100]).toEqual([[], true]);
});
