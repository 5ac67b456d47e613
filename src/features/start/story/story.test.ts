import { expect, test, vi } from 'vitest';
import { GlobalRef } from '#kit';
import { player } from '#stand/player';
import { fake, start } from '#test/play';
import './index.ts';

test('without its rows the story is over at once, and the player makes his role', () => {
  const p = start(player);
  const TurnOn = vi.fn(() => true);
  fake('LayCreatePlayer', { TurnOn });
  GlobalRef.StoryIntro?.play();
  GlobalRef.StoryIntro?.play(); // the link was lost meanwhile
  for (let n = 0; n < 50; n++) p.step(100);
  expect([TurnOn.mock.calls.length, p.sent()]).toEqual([1, []]);
});
