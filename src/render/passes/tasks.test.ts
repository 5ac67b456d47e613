/*
 * Runs one AutoClaim over the same unclaimed task five times. The first run, while entering,
 * returns before it notes anything; after that only a changed told asks again, hence 1 and 2.
 */
import { expect, test } from 'vitest';
import { LoginDefine } from '../../logic/logon/LoginDefine.ts';
import { AutoClaim, type PassTask } from './tasks.ts';

test('a finished task is claimed once the player is in the game, and again when the server tells that it is still there', () => {
  const asked: number[] = [];
  const done = new AutoClaim();
  for (const told of [0, 1, 1, 2, 2]) {
    LoginDefine.road = told ? 'playing' : 'entering';
    const task: PassTask = {
      key: 'a',
      tpl: { name: '', desc: '', rwd: [] },
      count: 1,
      goal: 1,
      way: 0,
      got: false,
      can: true,
      told,
      ask: () => asked.push(told),
    };
    done.run([task]);
  }
  // The road is shared state that outlives the test.
  LoginDefine.road = 'outside';
  expect(asked).toEqual([1, 2]);
});
