import { expect, test, vi } from 'vitest';
import { CasualEnding, GlobalRef, send } from '#kit';
import { people } from '#stand/people';
import '#stand/rows/index';
import { campaign } from '#test/campaign';
import { fake } from '#test/play';
import { makeAll } from '../../../frame/GlobalRef.ts';
import { listen } from '../../../frame/hub.ts';
import { FriendlyFights } from './FriendlyFights.ts';
import './index.ts';
import { spar } from './spar.stand.ts';

test('each line in the chat leads to its own fight; the last one ends with both players side by side', () => {
  const p = campaign();
  const fights = FriendlyFights.getMe();
  makeAll();
  p.state.me.of(spar);
  const rivals = p.state.me.of(people).neighbours;
  const watch = vi.fn();
  const lines: string[] = [];
  const end = listen('putNInChat', ({ notice }: never) => lines.push((notice as { szChatMsg: { source: string } }).szChatMsg.source));
  fake('s_Video', { watch });
  for (const rival of [rivals.at(-1), rivals[0]]) {
    send('29.21', { taronlyid: rival!.onlyId });
    p.settle();
  }
  expect(lines.map((line) => /100\?\d/.exec(line)?.[0])).toEqual(['100?1', '100?2']);
  // Asks for the older fight on purpose: the number in the link must decide, not the latest fight.
  fights.watch(1);
  expect(watch.mock.lastCall?.[0].rightside.playername).toBe(rivals.at(-1)!.name);
  const own = fights.latest!;
  const ending = CasualEnding.getMe();
  // This one gets a chat line but must not become `latest`, or the ending below would show the
  // wrong rival.
  p.push('29.22', { ...own, attonlyid: rivals[1]!.onlyId, tardisplayinfo: null }); // somebody challenges the player meanwhile
  GlobalRef.s_FightField?.CheckPlayEnd();
  p.settle();
  // slice(3) drops the server's prefix, which the window does not show.
  expect([ending.ui.labRivalName.text, ending.ui.imgMyResult.text]).toEqual([rivals[0]!.name.slice(3), '败']);
  p.step(10_500);
  expect([ending.isOpen, GlobalRef.s_FightField?.isOpen]).toEqual([false, false]);
  end();
});
