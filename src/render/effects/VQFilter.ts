// Filters and pulses for pictures that are locked, marked or at work.
import { clock } from '../../engine/clock.ts';
import { brightness, type Filter, tone } from '../../engine/filters.ts';
import type { Node } from '../../engine/node.ts';

/** Adds to red, green and blue. */
const shift = (red: number, green = red, blue = red): Filter => ({
  colours: [1, 0, 0, 0, red, 0, 1, 0, 0, green, 0, 0, 1, 0, blue, 0, 0, 0, 1, 0],
});
/** Grows from 0 to 1 and back in each round. */
const wave = (ms: number, round: number) => 1 - Math.abs(1 - (2 * (ms % round)) / round);
const PULSE = 30;

/** Ends a pulse, and takes all filters off. */
function endPulse(node: Node) {
  clock.clear(node, 'pulse');
  node.filters = undefined;
}
function pulse(node: Node, filters: (ms: number) => readonly Filter[] | undefined) {
  const began = clock.now;
  const step = () => {
    node.filters = filters(clock.now - began);
    if (!node.filters) endPulse(node);
  };
  clock.loop(PULSE, node, step, { key: 'pulse' });
  step();
}
export const VQFilter = {
  /** Locked, or not to be had. */
  GetHuiMat: () => tone(-100, -35),
  SetHuiMat(node: Node | undefined) {
    if (node) node.filters = [tone(-100, -35)];
  },
  GetHuiMatHS: tone,
  GetShadowFilter: shift,
  GetDarkFilter: (red: number, green: number, blue: number): readonly Filter[] => [shift(red / 255, green / 255, blue / 255), tone(0, -35)],
  SetHeiMat(node: Node) {
    node.filters = [shift(28, 25, 32), brightness(-50), brightness(-50)];
  },
  GetNoBrightFilter: () => shift(20),
  /** Almost white. */
  s_BaiFilter: shift(200),
  CombatBright: (node: Node) => pulse(node, (ms) => [shift(20), brightness(80 * wave(ms, 810))]),
  CombatGlow: (node: Node, color: number, blur = 16, x = 0, y = 0, cycles = -1) =>
    pulse(node, (ms) => (cycles >= 0 && ms / 2000 > cycles ? undefined : [{ glow: { color, blur: blur * wave(ms, 2000), x, y } }])),
  EndBright: endPulse,
  EndCombatGlow: endPulse,
};
