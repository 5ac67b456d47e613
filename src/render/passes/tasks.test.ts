import { expect, test } from 'vitest';
import { AutoClaim, type PassTask } from './tasks.ts';

test('a finished task is claimed once, and again when the server tells that it is still there', () => {
  const asked: number[] = [];
  const done = new AutoClaim();
  for (const told of [1, 1, 2, 2]) {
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
  expect(asked).toEqual([1, 2]);
});
