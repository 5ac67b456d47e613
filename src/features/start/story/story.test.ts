/*
 * Calls the intro twice in a row without importing the sample story, steps the player 50 times by
 * 100, and expects role creation to have opened once on the road 'naming', not at all on
 * 'playing', and nothing sent.
 */
import { expect, test, vi } from 'vitest';
import { GlobalRef, LoginDefine } from '#kit';
import { player } from '#stand/player';
import { fake, start } from '#test/play';
import './index.ts';

test.each([
  ['the player makes his role', 'naming', 1],
  ['who is in the game by then stays there', 'playing', 0],
] as const)('without its rows the story is over at once, and %s', (_, road, times) => {
  const p = start(player);
  const TurnOn = vi.fn(() => true);
  fake('LayCreatePlayer', { TurnOn });
  LoginDefine.road = road;
  GlobalRef.StoryIntro?.play();
  GlobalRef.StoryIntro?.play(); // the link was lost meanwhile
  for (let n = 0; n < 50; n++) p.step(100);
  expect([TurnOn.mock.calls.length, p.sent()]).toEqual([times, []]);
  LoginDefine.road = 'outside';
});
