// How figures move: what they do at home, on the road and in battle.
import type { Motion } from '../src/engine/pose.ts';

/**
 * Keys are whole frame numbers. JavaScript lists such keys in rising order however they are
 * written, and keys() counts on that; a fraction like 2.5 would be listed after all the whole
 * ones.
 */
type Turns = Record<number, number>;
/**
 * Both are scaled by the figure's size later and go to different bones: y to the hips, x to the
 * root. Negative y is up, as in the -130 of the leap.
 */
type Moves = Record<number, readonly [x: number, y: number]>;
/** By bone: degrees at some frames, and for the hips, which carry the rest, also their place. */
interface Doing {
  frames: number;
  /** Goes round and round. */
  endless?: boolean;
  turn?: Record<string, Turns>;
  move?: Moves;
  /** Width of the figure, -1 when it shows its other side. */
  face?: Turns;
}
/**
 * First and last values are equal and the last key matches daiji's 48 frames, so the round closes
 * without a jump.
 */
const SWAY = { arm: { 0: 0, 24: 5, 48: 0 }, hand: { 0: 0, 24: -4, 48: 0 }, cape: { 0: 0, 24: -3, 48: 0 } };
/**
 * One key at 0 for each bone: a pose, not a movement. fukong4 begins with the same 50 for the arm
 * and -40 for the hand and leads them to 0, so change them in both places.
 */
const DANGLE = { arm: { 0: 50 }, hand: { 0: -40 }, back: { 0: 20 }, front: { 0: -25 }, head: { 0: -15 } };

/**
 * One object under two names, attack and pugong, so a change shows in both. The figure draws back
 * to -14 by frame 6, reaches 36 at 9, stays there until 12 and is home again at 18.
 */
const strike: Doing = {
  frames: 18,
  turn: {
    hand: { 0: 0, 6: -140, 9: -50, 12: -45, 18: 0 },
    weapon: { 0: 0, 6: 100, 9: 130, 12: 125, 18: 0 },
    trunk: { 0: 0, 6: -10, 9: 14, 12: 12, 18: 0 },
    arm: { 0: 0, 6: 25, 9: -20, 18: 0 },
    front: { 0: 0, 6: 0, 9: -28, 12: -28, 18: 0 },
    back: { 0: 0, 9: 24, 12: 24, 18: 0 },
  },
  move: { 0: [0, 0], 6: [-14, 2], 9: [36, 6], 12: [36, 6], 18: [0, 0] },
};
const leap: Doing = {
  frames: 12,
  turn: { front: { 0: 0, 3: -50, 9: -50, 12: 0 }, back: { 0: 0, 3: 45, 9: 45, 12: 0 }, arm: { 0: 0, 3: 60, 12: 0 } },
  move: { 0: [0, 0], 2: [0, 14], 7: [0, -130], 12: [0, 0] },
};
/**
 * How far down the hips are when the figure lies. siwang and fukong3 end on it and fukong4 starts
 * from it, so there is no hop between lying and getting up.
 */
const LIES = 54;
/**
 * The fukong motions fit together by the angle of the hips: fukong1 ends at -70, where fukong and
 * fukong2 begin; fukong2 ends at -84 for fukong3, and that at -88 for fukong4. Endless motions
 * must end on the values they begin with. `satisfies` checks the entries but keeps their names,
 * from which timeOf() gets its parameter type.
 */
const DOINGS = {
  daiji: { frames: 48, endless: true, turn: { trunk: { 0: 0, 24: 1.5, 48: 0 }, ...SWAY } },
  hold: {
    frames: 24,
    endless: true,
    turn: {
      trunk: { 0: 6, 12: 7, 24: 6 },
      hand: { 0: -30, 12: -27, 24: -30 },
      weapon: { 0: 62 },
      arm: { 0: -20 },
      front: { 0: -14 },
      back: { 0: 14 },
    },
    move: { 0: [0, 4] },
  },
  yidong: {
    frames: 20,
    endless: true,
    turn: {
      trunk: { 0: 7 },
      back: { 0: 32, 10: -32, 20: 32 },
      front: { 0: -32, 10: 32, 20: -32 },
      arm: { 0: -24, 10: 24, 20: -24 },
      hand: { 0: -24, 10: -8, 20: -24 },
      weapon: { 0: 40, 10: 34, 20: 40 },
      cape: { 0: 12, 5: 18, 10: 12, 15: 18, 20: 12 },
    },
    move: { 0: [0, 0], 5: [0, -7], 10: [0, 0], 15: [0, -7], 20: [0, 0] },
  },
  attack: strike,
  pugong: strike,
  shouji: {
    frames: 10,
    turn: { hips: { 0: 0, 3: -12, 10: 0 }, head: { 0: 0, 3: -16, 10: 0 }, arm: { 0: 0, 3: 30, 10: 0 }, hand: { 0: 0, 3: -35, 10: 0 } },
    move: { 0: [0, 0], 3: [-16, 0], 10: [0, 0] },
  },
  siwang: {
    frames: 22,
    turn: {
      hips: { 0: 0, 6: -14, 16: -88, 22: -86 },
      head: { 0: 0, 6: -18, 16: 8 },
      arm: { 0: 0, 16: 40 },
      hand: { 0: 0, 6: -60, 16: 20 },
      weapon: { 0: 0, 16: -16 },
    },
    move: { 0: [0, 0], 6: [-10, 0], 16: [-40, LIES], 22: [-40, LIES] },
  },
  huibi: {
    frames: 30,
    turn: {
      hand: { 0: 0, 5: -125, 9: -95, 13: -130, 17: -90, 21: -120, 30: 0 },
      weapon: { 0: 0, 5: 110, 21: 110, 30: 0 },
      trunk: { 0: 0, 5: 5, 21: 5, 30: 0 },
      head: { 0: 0, 5: 8, 21: 8, 30: 0 },
    },
  },
  xiaozhao: {
    frames: 26,
    turn: {
      hand: { 0: 0, 8: -150, 14: -150, 18: -80, 22: -76, 26: 0 },
      weapon: { 0: 0, 8: 150, 14: 150, 18: 160, 22: 150, 26: 0 },
      arm: { 0: 0, 8: 130, 14: 130, 18: -40, 26: 0 },
      trunk: { 0: 0, 8: -7, 14: -7, 18: 12, 26: 0 },
    },
    move: { 0: [0, 0], 8: [0, -4], 14: [0, -4], 18: [22, 4], 22: [22, 4], 26: [0, 0] },
  },
  dazhao: {
    frames: 40,
    turn: {
      hand: { 0: 0, 8: 20, 14: -150, 22: -170, 27: -40, 34: -40, 40: 0 },
      weapon: { 0: 0, 8: 20, 14: 110, 22: 90, 27: 130, 34: 130, 40: 0 },
      arm: { 0: 0, 8: -20, 14: 120, 22: 130, 27: -40, 34: -40, 40: 0 },
      trunk: { 0: 0, 8: 12, 14: -14, 22: -16, 27: 20, 34: 18, 40: 0 },
      front: { 0: 0, 14: -50, 22: -50, 27: -34, 34: -34, 40: 0 },
      back: { 0: 0, 14: 40, 22: 40, 27: 30, 34: 30, 40: 0 },
      cape: { 0: 0, 14: 24, 22: -20, 27: 26, 40: 0 },
    },
    move: { 0: [0, 0], 8: [-10, 16], 14: [10, -80], 22: [34, -96], 27: [60, 10], 34: [60, 10], 40: [0, 0] },
  },
  zhanshi: {
    frames: 50,
    turn: {
      hand: { 0: 0, 10: -150, 40: -150, 50: 0 },
      weapon: { 0: 0, 10: 150, 18: 170, 26: 130, 34: 170, 40: 150, 50: 0 },
      arm: { 0: 0, 14: 40, 40: 40, 50: 0 },
      head: { 0: 0, 14: 6, 40: 6, 50: 0 },
    },
    move: { 0: [0, 0], 8: [0, 0], 12: [0, -14], 16: [0, 0] },
  },
  xiaozhaoweiyi: leap,
  tiaoyue: {
    frames: 18,
    turn: { front: { 0: 0, 5: -50, 13: -50, 18: 0 }, back: { 0: 0, 5: 45, 13: 45, 18: 0 }, arm: { 0: 0, 5: 60, 18: 0 } },
    move: { 0: [0, 0], 3: [0, 14], 9: [0, -70], 15: [0, 12], 18: [0, 0] },
  },
  fangun: {
    frames: 16,
    turn: { hips: { 0: 0, 16: 360 }, front: { 0: -60 }, back: { 0: -60 }, head: { 0: 30 } },
    move: { 0: [0, 0], 4: [0, 40], 12: [0, 40], 16: [0, 0] },
  },
  xuanzhuan: { frames: 12, endless: true, turn: { hand: { 0: -40 }, weapon: { 0: 130 }, arm: { 0: 80 } }, face: { 0: 1, 6: -1, 12: 1 } },
  fukong: { frames: 24, endless: true, turn: { hips: { 0: -70, 12: -76, 24: -70 }, ...DANGLE } },
  fukong1: { frames: 10, turn: { hips: { 0: 0, 10: -70 }, ...DANGLE } },
  fukong2: { frames: 12, turn: { hips: { 0: -70, 12: -84 }, ...DANGLE } },
  fukong3: { frames: 12, turn: { hips: { 0: -84, 12: -88 }, ...DANGLE }, move: { 0: [0, 0], 12: [0, LIES] } },
  fukong4: {
    frames: 16,
    turn: { hips: { 0: -88, 16: 0 }, arm: { 0: 50, 16: 0 }, hand: { 0: -40, 16: 0 } },
    move: { 0: [0, LIES], 16: [0, 0] },
  },
} satisfies Record<string, Doing>;

/** Each key lasts until the next; all pass softly into each other. */
function keys<V>(at: Record<number, V> | undefined, put: (value: V) => object) {
  const all = Object.entries(at ?? {}).map(([frame, value]) => [Number(frame), value] as const);
  // A key lasts for the gap to the next one: keys at 0, 9, 12 and 18 give 9, 3, 6, and 0 for the
  // last, which falls back to its own frame. The first key has to be 0, or the whole track would
  // run early by that many frames.
  return all.map(([frame, value], n) => ({ duration: (all[n + 1]?.[0] ?? frame) - frame, curve: [0.3, 0, 0.6, 1], ...put(value) }));
}
/**
 * motions() hands out lengths in frames, so they agree with timeOf() only when played at this
 * rate: 18 frames take 750 ms.
 */
export const FRAME_RATE = 24;
/** Milliseconds that a motion takes. */
export const timeOf = (motion: keyof typeof DOINGS) => Math.round((DOINGS[motion].frames * 1000) / FRAME_RATE);
/** For a figure that is `size` times as large as it is painted. The shadow goes along the ground only. */
export const motions = (size: number): Motion[] =>
  Object.entries<Doing>(DOINGS).map(([name, { frames, endless, turn = {}, move, face }]) => {
    const turned = Object.entries(turn).map(([bone, turns]) => ({ name: bone, rotateFrame: keys(turns, (rotate) => ({ rotate })) }));
    // Undefined where a motion does not turn the hips, as in hold. Then the filter below drops
    // nothing and the spread adds nothing, but the hips still get their entry for y.
    const hips = turned.find((bone) => bone.name === 'hips');
    return {
      name,
      duration: frames,
      playTimes: endless ? 0 : 1,
      bone: [
        ...turned.filter((bone) => bone !== hips),
        { ...hips, name: 'hips', translateFrame: keys(move, ([, y]) => ({ y: y * size })) },
        { name: 'root', translateFrame: keys(move, ([x]) => ({ x: x * size })), scaleFrame: keys(face, (x) => ({ x, y: 1 })) },
      ],
    };
  });
