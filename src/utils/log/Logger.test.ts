/*
 * Sends one letter through each method and compares which letters get written at each level.
 */
import { expect, test } from 'vitest';
import { Logger } from './Logger.ts';

// Errors pass at every level but `OFF`; an unknown name becomes NaN, which lets nothing else
// through.
test.each([
  ['DEBUG', 'diwef'],
  ['INFO', 'iwef'],
  ['WARN', 'wef'],
  ['ERROR', 'ef'],
  ['FATAL', 'ef'],
  ['ALL', 'diwef'],
  ['OFF', ''],
  ['nonsense', 'ef'],
])('level %s writes %s', (level, written) => {
  const log = new Logger();
  let lines = '';
  log.write = (...line) => {
    lines += line.at(-1);
  };
  log.level = level;
  log.debug('d');
  log.info('i');
  log.warn('w');
  log.error('e');
  log.fatal('f');
  // Stays silent throughout, because `_LogSys` is off.
  log.system('s');
  expect(lines).toBe(written);
});
