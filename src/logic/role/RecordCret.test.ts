/*
 * Takes one figure through three overlapping statuses and compares its whole look after each
 * stage. A fake model records body, dye and effects, while the unit keeps the rounds. The stages
 * build on one another, so their order matters.
 */
import { expect, test } from 'vitest';
import { TblMonster, TblStatus } from '#gen/tables';
import { sample } from '#stand/pack';
import { set } from '../../engine/set.ts';
import { type Figure, RecordCret } from './RecordCret.ts';

sample(TblMonster, { id: 1000001, sceneModel: '31-3' });
// A changeAlpha of 50 shows up as an AlphaStay of 0.5; the rows with -1 leave that value alone.
sample(
  TblStatus,
  { id: 5, level: 1, lastRound: 2, changeModel: '77', changeAlpha: 50, RSType: 1 },
  { id: 8, level: 1, lastRound: 3, changeAlpha: -1, spEffect: 99, RSType: 4 },
  { id: 9, level: 1, lastRound: 1, changeAlpha: -1, rplID: 3 },
);
const put = (dwStatusId: number, changetype = 1) => ({ dwStatusId, dwLevel: 1, changetype });

test('statuses change a figure, last their rounds and leave it as it was', () => {
  const seen = { body: '', color: 0, effects: [] as number[] };
  const model: Figure = {
    AlphaStay: -1,
    changeModel: (c) => void (seen.body = String(c.model)),
    AddState_Eff: (s) => void seen.effects.push(s.id),
    DelState_Eff: (id) => void (seen.effects = seen.effects.filter((e) => e !== id)),
    dye: (color) => void (seen.color = color),
    halt() {},
  };
  const unit = set(new RecordCret(1000001), { model, autoDelBuf: true });
  // Body, alpha, dye, beatenDown, effects and rounds left, in the order of the expected lists.
  const now = () => [seen.body, model.AlphaStay, seen.color, unit.beatenDown, seen.effects, unit.stateArr.map((s) => s.dwRestRound)];
  unit.origModels = [...unit.arModels];
  for (const id of [5, 8, 9]) unit.attachState(put(id), true);
  expect(now()).toEqual(['77', 0.5, 4, true, [5, 8, 9], [2, 3, 1]]);
  unit.updateStatesAfterRound();
  expect(now()).toEqual(['77', 0.5, 4, true, [5, 8], [1, 2]]);
  // Changetype 2 leaves status 8 at 2 rounds, whereas attaching 5 again restores it from 1 to 2
  // and moves it last.
  unit.attachState(put(8, 2));
  unit.attachState(put(5));
  expect(unit.stateArr.map((s) => [s.dwStatusId, s.dwRestRound, s.bNew])).toEqual([
    [8, 2, false],
    [5, 2, true],
  ]);
  unit.deleteStatus(8, true);
  expect(now()).toEqual(['77', 0.5, 1, false, [5, 5], [2]]);
  unit.deleteStatus(5, true);
  unit.attachState(put(9));
  unit.delShieldStatus();
  expect(now()).toEqual(['31-3', -1, 0, false, [], []]);
});
