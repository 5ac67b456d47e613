/*
 * Checks the sample rows against each other and against the stand's code. The first test gathers
 * what four sources hand out and looks there for each item that names one of them. The second
 * reads the stand's source text for the deeds it reports, and compares these with what quests ask
 * for. Both collect readable complaints and expect none, together with a minimum number of rows,
 * so that empty tables can't pass.
 */
import { expect, test } from 'vitest';
import { TblAch, TblDailyTask, TblHuntRwd, TblItem, TblMainTask, TblShop, TblTaskRwd, TplCoin, TplDailyIns } from '#gen/tables';
import { ActionID, GameAction, type IdCount, rows } from '#kit';
import { Deed, reached } from '#stand/deeds';
import { comer, letIn } from './game.ts';

/** Resources that the heroes bring in, and what each target that is reached counts. */
const YIELDS = [1, 3, 8, 17, 63];
/**
 * An id of a TplCoin row, as the numbers of YIELDS are: `coins` turns it into the items of that
 * row.
 */
const POINTS = 18;
/** Deeds that have no place of their own. */
const ANYWHERE: readonly number[] = [Deed.Day, Deed.Stream];

test('for each thing of the sample, every source that it names holds it', () => {
  letIn(comer(true));
  const ids = (goods: readonly IdCount[]) => goods.map(({ id }) => id);
  const coins = (...types: number[]) => rows(TplCoin).flatMap(({ id, item }) => (types.includes(id) ? item : []));
  // Object keys are strings, so `+way` makes them numbers again, as `getWay` has them.
  const holds = new Map(
    Object.entries({
      [ActionID.FID_RiChangTask]: [...ids([...rows(TblDailyTask), ...rows(TblTaskRwd)].flatMap(({ rwd }) => rwd)), ...coins(POINTS)],
      [ActionID.FID_Shangdian]: rows(TblShop).map(({ dwBaseId }) => dwBaseId),
      [ActionID.Campaign]: [...ids(rows(TblHuntRwd).flatMap(({ prevPrize }) => prevPrize)), ...coins(...YIELDS)],
      [ActionID.FID_RiChangIns]: ids(rows(TplDailyIns).flatMap(({ rwd }) => rwd)),
    }).map(([way, held]) => [+way, new Set(held)]),
  );
  const things = rows(TblItem);
  // Comparing with `false` matters: a way that `holds` doesn't list gives undefined and is passed
  // over, not reported.
  const wrong = things.flatMap(({ id, name, getWay }) =>
    getWay.filter((way) => holds.get(way)?.has(id) === false).map((way) => `${id} ${name}: ${way}`),
  );
  expect([wrong, things.filter(({ getWay }) => getWay.some((way) => holds.has(way))).length > 100]).toEqual([[], true]);
});

test('whatever a quest asks for is counted by somebody, and a button leads to where it is done', () => {
  letIn(comer(true));
  // Vite replaces this call when it transforms the module, so the patterns must be literals.
  // `?raw` brings the files as text, without running them.
  const code = import.meta.glob<string>(['../stand/*.ts', '../src/features/**/*.stand.ts'], {
    query: '?raw',
    import: 'default',
    eager: true,
  });
  // Finds deeds by how the call is written: `.did(Deed.Day` adds the number of `Deed.Day`. A deed
  // that is passed in a variable is not seen here.
  const done = new Set<number>(
    [
      ...Object.values(code)
        .join()
        .matchAll(/\.did\(Deed\.(\w+)/g),
    ].map(([, name]) => Deed[name as keyof typeof Deed]),
  );
  const isCounted = (type: number) => done.has(type) || reached.has(type);
  // Daily tasks can't lean on `reached`, so for them a deed must be reported by a call of `did`.
  const quests = [
    ...rows(TblMainTask).map(({ desc, type, gameactionID }) => ({ name: desc, type, gameactionID, counted: isCounted(type) })),
    ...rows(TblAch).map(({ name, type, gameactionID }) => ({ name, type, gameactionID, counted: isCounted(type) })),
    ...rows(TblDailyTask).map(({ name, type, gameactionID }) => ({ name, type, gameactionID, counted: done.has(type) })), // by the day
  ];
  const wrong = quests.flatMap(({ name, type, gameactionID, counted }) => [
    ...(counted ? [] : [`${name}: nobody counts it`]),
    ...(ANYWHERE.includes(type) || GameAction.way(gameactionID) ? [] : [`${name}: leads nowhere`]),
  ]);
  expect([wrong, quests.length > 100]).toEqual([[], true]);
});
