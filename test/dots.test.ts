import { expect, test, vi } from 'vitest';
import { GameArguments, GlobalRef } from '#kit';
import type { Node } from '../src/engine/node.ts';
import { CRedDot, type RedType } from '../src/logic/RedDot.ts';
import { stage } from '../src/render/windows/MgrStage.ts';
import { comer, letIn } from './game.ts';

const dots = (n: Node): Node[] => [...(n.look === 'dot' ? [n] : []), ...n.children.flatMap(dots)];
/** What the campaign's screen leads to has its dots there. */
const ELSEWHERE = [
  'MgrBelief',
  'MgrTmFq',
  'MgrTmZl',
  'MgrCaiYuan',
  'MgrGuaJiAbove',
  'MgrLayADPrize',
  'LayEquipResolve',
  'MgrMingGeEquip',
  'MgrGroupRace',
];

test('whatever calls for the player can be seen from the home screen', () => {
  const claims = new Map<object, Set<RedType>>();
  const claim = CRedDot.STip;
  vi.spyOn(CRedDot, 'STip').mockImplementation((sender, type, on, desc) => {
    const own = claims.get(sender) ?? new Set();
    claims.set(sender, own);
    if (on) own.add(type);
    else own.delete(type);
    claim(sender, type, on, desc);
  });
  GameArguments.args.recharge = 'true';
  const client = letIn(comer());
  for (const mgr of [GlobalRef.s_HDEntry, GlobalRef.s_FunEntry]) mgr.TurnOn();
  client.settle();
  client.step(3000);
  vi.restoreAllMocks();
  const all = [...claims].filter(([, types]) => types.size);
  const each = (on: boolean, some = all) => {
    for (const [sender, types] of some) for (const type of types) claim(sender, type, on);
  };
  each(false);
  const rest = dots(stage).filter((dot) => dot.visible).length;
  const unseen = all.filter((one) => {
    each(true, [one]);
    const seen = dots(stage).filter((dot) => dot.visible).length > rest;
    each(false, [one]);
    return !seen;
  });
  expect(unseen.map(([sender]) => sender.constructor.name).filter((name) => !ELSEWHERE.includes(name))).toEqual([]);
});
