// The whole game in Node: all features, against all of the stand-in.
import { readFileSync } from 'node:fs';
import { GlobalRef, MgrActBase, MgrCmn, setState } from '#kit';
import { everything } from '#stand/everything';
import type { Player } from '#stand/player';
import '#stand/rows/index';
import '../src/features/index.ts';
import { supply } from '#stand/seasoned';
import { device } from '../src/engine/device.ts';
import { makeAll } from '../src/frame/GlobalRef.ts';
import { TestDevice } from './device.ts';
import { start } from './play.ts';

import.meta.glob('../src/features/*/*/*.stand.ts', { eager: true });

const SLOTS = [...readFileSync(new URL('../gen/slots.ts', import.meta.url), 'utf8').matchAll(/^ {2}(\w+): /gm)].map(([, slot]) => slot!);
type Game = ReturnType<typeof start<Player>>;

/** A player who is about to come in; one who has some of everything, unless told. */
export function comer(beginner = false): Game {
  Object.assign(device, new TestDevice());
  const client = start(everything);
  if (!beginner) supply(client.player);
  makeAll();
  return client;
}
/** Lets him in; `enter` says how he is told what there is. */
export function letIn(client: Game, enter: (tell: () => void) => void = (tell) => tell()) {
  enter(client.enter);
  client.push('2.47');
  client.settle();
  setState('normal');
  return client;
}
/** Opens these windows one after the other; all that open by themselves, unless told. */
export function* windows(client: Game, slots = SLOTS): Generator<readonly [slot: string, mgr: MgrCmn]> {
  for (const slot of slots) {
    const mgr: unknown = Reflect.get(GlobalRef, slot);
    if (!(mgr instanceof MgrCmn) || mgr instanceof MgrActBase) continue; // pages of events stand in windows
    mgr.TurnOn();
    client.settle();
    yield [slot, mgr];
    mgr.TurnOff();
    client.step(20);
  }
}
