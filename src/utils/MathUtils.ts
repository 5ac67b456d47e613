// Angles on the screen, where y grows downwards, and chance.
interface Spot {
  readonly x: number;
  readonly y: number;
}
/** Where each direction ends, from up and left on; straight ones are narrower than those between. */
const ENDS = [-105, -75, -15, 15, 75, 105, 165];

export const MathUtils = {
  /** A whole number, both ends included. */
  GetRand: (min: number, max: number) => Math.floor(Math.random() * (max - min + 1)) + min,
  GetRadian: (a: Spot, b: Spot) => Math.atan2(b.y - a.y, b.x - a.x),
  GetAngByPoints: (a: Spot, b: Spot) => (MathUtils.GetRadian(a, b) * 180) / Math.PI,
  /** One of eight directions: 0 is up, then clockwise. */
  GetDir(angle: number) {
    if (angle > 165 || angle <= -165) return 6;
    const n = ENDS.findIndex((end) => angle <= end);
    return (n + 7) % 8;
  },
  GetDirByPoints: (a: Spot, b: Spot) => MathUtils.GetDir(MathUtils.GetAngByPoints(a, b)),
};
