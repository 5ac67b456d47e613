/*
 * Checks red dots in two ways: in the running game, and in the source text. For the first, the
 * claims that managers make on entry are recorded and then raised one at a time, while visible
 * dots are counted on the home screen. For the second, dots in the scene layouts are matched with
 * the code of the features that use the scene.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { basename } from 'node:path';
import { expect, test, vi } from 'vitest';
import { GameArguments, GlobalRef } from '#kit';
import { layouts, type Placed } from '../src/engine/layout.ts';
import type { Node } from '../src/engine/node.ts';
import { CRedDot, type RedType } from '../src/logic/RedDot.ts';
import { stage } from '../src/render/windows/MgrStage.ts';
import { comer, letIn } from './game.ts';

function goHome(client: ReturnType<typeof comer>) {
  letIn(client);
  for (const mgr of [GlobalRef.s_HDEntry, GlobalRef.s_FunEntry]) mgr.TurnOn();
  client.settle();
  client.step(3000);
}
/**
 * Hidden dots are gathered too, and the callers pick the visible ones.
 */
const dots = (n: Node): Node[] => [...(n.look === 'dot' ? [n] : []), ...n.children.flatMap(dots)];
/** Another claim calls for these, or nothing is won there: there are goods to buy, things to take apart. */
const ELSEWHERE = ['MgrMingGeEquip', 'MgrTmFq', 'MgrTmZl', 'MgrGuaJiAbove', 'LayEquipResolve'];

test('whatever calls for the player can be seen from the home screen', () => {
  const claims = new Map<object, Set<RedType>>();
  // The real function is kept before the spy takes its place, so that the recording can pass
  // claims on and the later part can make them unrecorded.
  const claim = CRedDot.STip;
  vi.spyOn(CRedDot, 'STip').mockImplementation((sender, type, on, desc) => {
    const own = claims.get(sender) ?? new Set();
    claims.set(sender, own);
    // Only what is still claimed at the end counts: a claim that was withdrawn leaves the set
    // again.
    if (on) own.add(type);
    else own.delete(type);
    claim(sender, type, on, desc);
  });
  GameArguments.args.recharge = 'true';
  goHome(comer());
  vi.restoreAllMocks();
  const all = [...claims].filter(([, types]) => types.size);
  const each = (on: boolean, some = all) => {
    for (const [sender, types] of some) for (const type of types) claim(sender, type, on);
  };
  // With all recorded claims off, the dots still lit are the base line. If 2 stay lit, a claim has
  // to bring the count to 3 or more to be seen.
  each(false);
  const rest = dots(stage).filter((dot) => dot.visible).length;
  const unseen = all.filter((one) => {
    each(true, [one]);
    const seen = dots(stage).filter((dot) => dot.visible).length > rest;
    // Taken back at once, or its dot would hide that the next claim lights none.
    each(false, [one]);
    return !seen;
  });
  expect(unseen.map(([sender]) => sender.constructor.name).filter((name) => !ELSEWHERE.includes(name))).toEqual([]);
});

test('a beginner is called only to what he can have', () => {
  goHome(comer(true));
  const lit = dots(stage).filter((dot) => dot.visible);
  expect(lit.map(({ name }) => name).sort()).toEqual(['cointips', 'imgTipCharge', 'imgTipRelic', 'imgTipStageCombat', 'imgTipSum']);
});

test('each red dot of a scene says what it follows, or its feature lights it', () => {
  const texts = readdirSync('src', { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.ts$/.test(file) && !/\.(test|stand)\.ts$/.test(file))
    .map((file) => ({ file: basename(file, '.ts'), text: readFileSync(`src/${file}`, 'utf8') }));
  /** A manager, with what it extends and has beside it. */
  const family = ({ text }: { text: string }): string[] => {
    // Goes one step only: the files of what it extends, creates or imports by a relative path, but
    // not what those use in turn.
    const kin = new Set([...text.matchAll(/ (?:extends|new) (\w+)|from '\.[^']*\/(\w+)\.ts'/g)].map(([, base, beside]) => base ?? beside));
    return [text, ...texts.filter(({ file }) => kin.has(file)).map((one) => one.text)];
  };
  // A dot that names what it follows needs no code and is left out, but its children are still
  // looked through.
  const dots = (kids: readonly Placed[] = []): Placed[] => kids.flatMap((k) => [...(k.dot && !k.red ? [k] : []), ...dots(k.kids)]);
  const idle = Object.entries(layouts.scenes).flatMap(([scene, { kids }]) => {
    const near = texts.filter(({ text }) => new RegExp(`\\b${scene}UI\\b`).test(text)).flatMap(family);
    // Numbered dots may be reached by a template: imgTip3 is found as that word, or as imgTip
    // followed by a placeholder.
    const isLit = ({ name = '' }) => near.some((text) => new RegExp(`\\b(${name}\\b|${name.replace(/\d+$/, '')}\\$\\{)`).test(text));
    return dots(kids)
      .filter((dot) => !isLit(dot))
      .map(({ name }) => `${scene}.${name}`);
  });
  expect(idle).toEqual([]);
});
