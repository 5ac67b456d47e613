// The server's subsystems tell independently of each other: in whichever order their messages come, the screens end up the same.
import { expect, test, vi } from 'vitest';
import { chat } from '#stand/chat';
import { people } from '#stand/people';
import { season } from '#stand/seasoned';
import { ChatDefine } from '../src/define/ChatDefine.ts';
import { Tab } from '../src/engine/controls.ts';
import type { Node } from '../src/engine/node.ts';
import { CRedDot } from '../src/logic/RedDot.ts';
import { net } from '../src/net/net.ts';
import { comer, letIn, windows } from './game.ts';

type Message = Parameters<typeof net.receive>;
const subsystem = ([cmd]: Message) => cmd.split('.')[0]!;

/** The same order for the same seed. */
function shuffled<T>(list: readonly T[], seed: number) {
  const mixed = [...list];
  let state = seed;
  for (let last = mixed.length - 1; last > 0; last--) {
    state = (state * 16807) % 2147483647;
    const other = state % (last + 1);
    [mixed[last], mixed[other]] = [mixed[other]!, mixed[last]!];
  }
  return mixed;
}
/** Mixes what is told meanwhile; each subsystem keeps its own order. Seed 0 changes nothing. */
function mixing(seed: number, tell: () => void) {
  const { receive } = net;
  const told: Message[] = [];
  net.receive = (...message) => void told.push(message);
  tell();
  net.receive = receive;
  const lines = new Map(told.map((message) => [subsystem(message), told.filter((other) => subsystem(other) === subsystem(message))]));
  for (const message of seed ? shuffled(told, seed) : told) receive(...lines.get(subsystem(message))!.shift()!);
}

/** What a player reads there, and which marks he sees. */
const words = (node: Node): string[] =>
  node.visible ? [`${node.name}: ${Reflect.get(node, 'text') ?? Reflect.get(node, 'label') ?? ''}`, ...node.children.flatMap(words)] : [];
const tabsOf = (node: Node): Tab | undefined =>
  node instanceof Tab ? node : node.children.reduce<Tab | undefined>((found, child) => found ?? tabsOf(child), undefined);

/** Opens every window of an old player who is told in that order at the login, and what a new day and new riches change. */
function look(seed: number) {
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  const client = comer();
  const { me } = client.player;
  const fellow = me.of(people).others.find(({ guild }) => guild === me.of(people).guild)!;
  me.of(chat).say(fellow, ChatDefine.ChatDefine_Guild, '集合');
  letIn(client, (tell) => mixing(seed, tell));
  mixing(seed, () => {
    season(client.player);
    client.nextDay();
  });
  client.settle();
  const shown: Record<string, string[]> = {};
  for (const [slot, mgr] of windows(client)) {
    const tabs = mgr.isOpen && mgr.view && tabsOf(mgr.view);
    for (const tab of tabs ? tabs.items.keys() : [0]) {
      if (tabs) tabs.selectedIndex = tab;
      client.settle();
      client.step(20);
      shown[`${slot} ${tab}`] = mgr.isOpen && mgr.view ? words(mgr.view) : [];
    }
  }
  return shown;
}
/** What calls for an old player when this message, or all that this subsystem tells at the login, comes last. */
function calls(last: string) {
  const client = comer();
  const lit = new Set<string>();
  const { STip } = CRedDot;
  const spy = vi.spyOn(CRedDot, 'STip').mockImplementation((sender, type, on, desc) => {
    lit[on ? 'add' : 'delete'](`${sender.constructor.name} ${type}`);
    STip(sender, type, on, desc);
  });
  letIn(client, (tell) => {
    const { receive } = net;
    const late: Message[] = [];
    net.receive = (...message) => ([subsystem(message), message[0]].includes(last) ? void late.push(message) : receive(...message));
    tell();
    net.receive = receive;
    client.step(500);
    for (const message of late) receive(...message);
  });
  client.step(500);
  spy.mockRestore();
  return lit;
}
test('what calls for a player does so also when his level and the time come after all else', () => {
  const usual = calls('none');
  for (const last of ['2', '2.12']) expect(calls(last)).toEqual(usual);
});

test('screens show the same, in whichever order the server tells what is on them', () => {
  expect(look(7)).toEqual(look(0));
}, 300_000);
