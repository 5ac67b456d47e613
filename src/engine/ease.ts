// Curves by which a value goes from one place to another: each maps the part of the time to the part of the way.

export type Curve = (part: number) => number;

/** Draws back before it goes; the higher, the further. */
export const back =
  (overshoot: number): Curve =>
  (t) =>
    t * t * ((overshoot + 1) * t - overshoot);

/** How each family sets off; it arrives by the same curve turned round. */
const FAMILIES = {
  quad: (t) => t ** 2,
  cubic: (t) => t ** 3,
  strong: (t) => t ** 5,
  circ: (t) => 1 - Math.sqrt(1 - t * t),
  expo: (t) => (t ? 2 ** (10 * (t - 1)) : 0),
  elastic: (t) => (t && t < 1 ? -(2 ** (10 * (t - 1))) * Math.sin(((t - 1.075) * 2 * Math.PI) / 0.3) : t),
  bounce: (t) => 1 - bounced(1 - t),
  back: back(1.70158),
} satisfies Record<string, Curve>;

/** A ball that falls and springs up three times. */
function bounced(t: number) {
  const [middle, height] = t < 1 / 2.75 ? [0, 0] : t < 2 / 2.75 ? [1.5, 0.75] : t < 2.5 / 2.75 ? [2.25, 0.9375] : [2.625, 0.984375];
  return 7.5625 * (t - middle / 2.75) ** 2 + height;
}

export type Ease = 'linear' | `${keyof typeof FAMILIES}${'In' | 'Out' | 'InOut'}` | Curve;

/** Turns a curve that sets off into one that arrives. */
export const arriving =
  (curve: Curve): Curve =>
  (t) =>
    1 - curve(1 - t);
const both =
  (curve: Curve): Curve =>
  (t) =>
    t < 0.5 ? curve(2 * t) / 2 : 1 - curve(2 - 2 * t) / 2;

const curves = new Map<Ease, Curve>([['linear', (t) => t]]);
for (const [family, curve] of Object.entries(FAMILIES)) {
  const name = family as keyof typeof FAMILIES;
  curves.set(`${name}In`, curve).set(`${name}Out`, arriving(curve)).set(`${name}InOut`, both(curve));
}
export const curveOf = (ease: Ease): Curve => (typeof ease === 'function' ? ease : curves.get(ease)!);
