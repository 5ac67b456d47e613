// Changes of colour and light over a node and all that it holds.

/** Four rows for red, green, blue and alpha: the parts of each that go in, then what is added, of 255. */
export type Colours = readonly number[];
export interface Glow {
  color: number;
  /** How far it reaches, and where it lies. */
  blur: number;
  x?: number;
  y?: number;
}
export type Filter = { colours: Colours } | { glow: Glow };

/** More or less colourful, lighter or darker, each from -100 to 100. */
export function tone(saturation: number, lightness = 0): Filter {
  const keep = 1 + saturation / 100;
  const [r, g, b] = [0.3086, 0.6094, 0.082].map((part) => part * (1 - keep)) as [number, number, number];
  const add = (lightness * 255) / 100;
  return { colours: [r + keep, g, b, 0, add, r, g + keep, b, 0, add, r, g, b + keep, 0, add, 0, 0, 0, 1, 0] };
}
export const brightness = (by: number) => tone(0, by);
