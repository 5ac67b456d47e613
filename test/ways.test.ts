import { expect, test } from 'vitest';
import { TblDailyTask, TblHuntRwd, TblItem, TblShop, TblTaskRwd, TplCoin, TplDailyIns } from '#gen/tables';
import { ActionID, type IdCount, rows } from '#kit';
import { comer, letIn } from './game.ts';

/** Resources that the heroes bring in, and what each target that is reached counts. */
const YIELDS = [1, 3, 8, 17, 63];
const POINTS = 64;

test('for each thing of the sample, every source that it names holds it', () => {
  letIn(comer(true));
  const ids = (goods: readonly IdCount[]) => goods.map(({ id }) => id);
  const coins = (...types: number[]) => rows(TplCoin).flatMap(({ id, item }) => (types.includes(id) ? item : []));
  const holds = new Map(
    Object.entries({
      [ActionID.FID_RiChangTask]: [...ids([...rows(TblDailyTask), ...rows(TblTaskRwd)].flatMap(({ rwd }) => rwd)), ...coins(POINTS)],
      [ActionID.FID_Shangdian]: rows(TblShop).map(({ dwBaseId }) => dwBaseId),
      [ActionID.Campaign]: [...ids(rows(TblHuntRwd).flatMap(({ prevPrize }) => prevPrize)), ...coins(...YIELDS)],
      [ActionID.FID_RiChangIns]: ids(rows(TplDailyIns).flatMap(({ rwd }) => rwd)),
    }).map(([way, held]) => [+way, new Set(held)]),
  );
  const things = rows(TblItem);
  const wrong = things.flatMap(({ id, name, getWay }) =>
    getWay.filter((way) => holds.get(way)?.has(id) === false).map((way) => `${id} ${name}: ${way}`),
  );
  expect([wrong, things.filter(({ getWay }) => getWay.some((way) => holds.has(way))).length > 100]).toEqual([[], true]);
});
