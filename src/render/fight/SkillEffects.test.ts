/*
 * Casts one effect onto a bare layer and checks where its local origin lands on the stage, so
 * pivot and mirroring are tested together.
 */
import { expect, test } from 'vitest';
import { TblEffectConfig } from '#gen/tables';
import { sample } from '#stand/pack';
import '#test/play';
import { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import { stage } from '../windows/MgrStage.ts';
import type { BattleShow } from './BattleShow.ts';
import { SkillEffects } from './SkillEffects.ts';

sample(TblEffectConfig, { id: 77, motion: 'texiao', pivotX: 256, pivotY: 256, cycleTime: 1000 });

// From the caster at 300, 500: 300 - 30 = 270, mirrored 300 + 30 = 330; zeros keep the row's
// pivot, 300 - 256 = 44.
test.each([
  ['a pivot of its own', '77_30_40_1', 0, [270, 460]],
  ['one that looks to the left', '77_30_40_1', 1, [330, 460]],
  ['none', '77_0_0_1', 0, [44, 244]],
])('an effect whose skill gives it %s begins there', (_, list, dir, at) => {
  // The 1 ending each list selects this layer, so the effect isn't added to the caster.
  const layer = stage.add(new Node());
  const caster = set(stage.add(new Node()), { x: 300, y: 500 });
  const show = { ui: { boxLowEffLayer: layer }, modelOf: () => Object.assign(caster, { dir }) };
  new SkillEffects(show as unknown as BattleShow).castEff({ at: 0, do: 'castEff', who: 1, list });
  expect(layer.children[0]?.toStage(0, 0)).toEqual(at);
});
