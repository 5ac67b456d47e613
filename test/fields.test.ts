import { expect, test } from 'vitest';
import { TblIns } from '#gen/tables';
import { GlobalRef, InsMapType, rows, stage } from '#kit';
import { fights } from '#stand/fights';
import { setState } from '../src/render/logic/MgrStage.ts';
import { recordOf } from './fights.ts';
import { comer, letIn } from './game.ts';

/** It is told before there are modes. */
const INTRO: number = InsMapType.IMT_JuQing;

test('whatever fills the stage, the field of each mode comes to sight over it, and nobody stays there when the result was read', () => {
  const client = letIn(comer());
  const record = client.player.me.of(fights).record(10_001);
  const faults: string[] = [];
  setState('normal');
  for (const [type, field] of GlobalRef.s_HandleFight!.m_FRFieldHandler) {
    const ins = rows(TblIns, { mapActType: type })[0];
    if (!ins || type === INTRO) continue;
    GlobalRef.s_KF_City!.TurnOn();
    field.Lay2OpenOnEnd?.TurnOn();
    client.settle();
    field.fight(recordOf({ ...record, insid: ins.id }));
    client.step(500);
    const hit = stage.hit(stage.width / 2, stage.height / 2);
    if (!hit || !field.view?.holds(hit)) faults.push(`${type} lies under ${hit?.name}`);
    field.CheckPlayEnd();
    client.settle();
    for (let n = 0; n < 12; n++) client.step(1000);
    if (field.isOpen) faults.push(`${type} stays`);
  }
  expect(faults).toEqual([]);
});
