/*
 * Checks that a replacement declared through `SysRef` is in force before the first `getMe`, so
 * that the replaced class is never booted.
 */
import { afterAll, expect, test } from 'vitest';
import { AsFactory } from '../frame/AsFactory.ts';
import { forgetAll, once } from '../frame/once.ts';
import './index.ts';
import { SysRef } from './SysRef.ts';

afterAll(() => {
  forgetAll();
  AsFactory.me = undefined;
});

test('a manager that the second bundle extends is the only one that is ever made', () => {
  const made: string[] = [];
  class Book {
    name = 'first';
    boot() {
      made.push(this.name);
    }
    static getMe = once(() => new Book());
  }
  class BookEx extends Book {
    override name = 'second';
  }
  // This only notes the replacement; `initSysRef` puts it in force, and so has to run before
  // `getMe`.
  SysRef.set(Book.getMe, () => new BookEx());
  AsFactory.me?.initSysRef();
  expect([Book.getMe(), Book.getMe(), made]).toEqual([expect.any(BookEx), Book.getMe(), ['second']]);
});
