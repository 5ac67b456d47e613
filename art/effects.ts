// Effects: a few painted parts each, moved by a skeleton.
import type { Brush } from '../src/engine/picture.ts';
import type { Armature, Motion } from '../src/engine/pose.ts';
import { fade, paint, quality } from './brush.ts';
import { emblem } from './emblems.ts';
import { figure } from './limbs.ts';
import { ornaments } from './ornaments.ts';
import { draw } from './things.ts';

/** A value at some frames of a motion. */
type Keys = Record<number, number>;
/**
 * One painting and how it moves. Each track has keys of its own, but x and y are paired by
 * position and therefore need the same frames when both are given.
 */
export interface Part {
  paint: Painted;
  x?: Keys;
  y?: Keys;
  turn?: Keys;
  scale?: Keys;
  /** From 0 to 100. */
  alpha?: Keys;
}
/** Drawn about its middle. */
export interface Painted {
  /** Its place in the row, unless it has a name. */
  name?: string;
  /**
   * The size of the whole picture, with room for shadows, not just of the shape in it.
   */
  width: number;
  height: number;
  /**
   * The origin is the middle of the picture, so what is drawn should stay between minus half and
   * plus half of the size.
   */
  draw(g: Brush): void;
}
/**
 * The armature refers to the pictures by position: the display p0 is the first of them, so their
 * order must not change on its own.
 */
export interface Effect {
  armature: Armature;
  pictures: Painted[];
}

export const light = (radius: number, colour: string): Painted => ({
  width: radius * 2,
  height: radius * 2,
  draw(g) {
    // The colour fades to nothing exactly at the radius, so the corners of the square filled with
    // it stay invisible.
    const soft = g.createRadialGradient(0, 0, 0, 0, 0, radius);
    soft.addColorStop(0, fade('#ffffff', 0.95));
    soft.addColorStop(0.25, fade(colour, 0.8));
    soft.addColorStop(1, fade(colour, 0));
    g.fillStyle = soft;
    g.fillRect(-radius, -radius, radius * 2, radius * 2);
  },
});
/** Four points, two of them long. */
export const spark = (size: number, colour: string): Painted => ({
  width: size,
  height: size,
  draw(g) {
    // Tips lie at far and the curves bend towards near: size 34 gives 16 and about 2.4. The
    // smaller near is, the thinner the points.
    const far = size / 2 - 1;
    const near = size / 14;
    g.shadowColor = colour;
    g.shadowBlur = size / 6;
    paint(
      g,
      `M0 ${-far} Q${near} ${-near} ${far} 0 Q${near} ${near} 0 ${far} Q${-near} ${near} ${-far} 0 Q${-near} ${-near} 0 ${-far}Z`,
      '#fffbe8',
    );
  },
});
/**
 * The 40 added to the size leave 20 on each side for half the line and its blurred shadow, which
 * would otherwise be cut off.
 */
export const ring = (radius: number, colour: string, width: number): Painted => ({
  width: radius * 2 + 40,
  height: radius * 2 + 40,
  draw(g) {
    g.shadowColor = colour;
    g.shadowBlur = 16;
    // The coloured line goes first, then a pale one a third as wide on top of it, which looks like
    // a hot core.
    for (const [line, tone] of [
      [width, colour],
      [width / 3, '#fffbe8'],
    ] as const)
      paint(g, `O0 0 ${radius}`, null, tone, line);
  },
});
const rays = (radius: number, colour: string): Painted => ({
  width: radius * 2,
  height: radius * 2,
  draw(g) {
    const soft = g.createRadialGradient(0, 0, radius * 0.15, 0, 0, radius);
    soft.addColorStop(0, fade(colour, 0.75));
    soft.addColorStop(1, fade(colour, 0));
    // Rotations add up, so twelve steps of 30 degrees make a full turn. The fan looks the same
    // after each step, which lets a loop that turns it by a multiple of 30 start again without a
    // visible jump.
    for (let n = 0; n < 12; n++) {
      g.rotate(Math.PI / 6);
      // The gradient is round about the origin, so one serves for each of the turned rays.
      paint(g, `M0 0 L${radius} ${-radius * 0.1} L${radius} ${radius * 0.1}Z`, soft);
    }
  },
});
/** Light along the edge of an icon. */
const edge = (side: number, colour: string): Painted => ({
  width: side + 36,
  height: side + 36,
  draw(g) {
    g.shadowColor = colour;
    // Two passes: a wide, strongly blurred line in the colour, then a thin pale one over it. The
    // 18 left on each side of the icon hold the blur.
    for (const [blur, line, tone] of [
      [18, 5, colour],
      [8, 2, '#fffbe8'],
    ] as const) {
      g.shadowBlur = blur;
      g.beginPath();
      g.roundRect(-side / 2, -side / 2, side, side, 8);
      g.strokeStyle = tone;
      g.lineWidth = line;
      g.stroke();
    }
  },
});
const streak = (height: number): Painted => ({
  width: 70,
  height,
  draw(g) {
    // The light fades to both sides across 60 units, while the shape leans: its top runs from -12
    // to 34 and its foot from -34 to 12, within the width of 70.
    const soft = g.createLinearGradient(-30, 0, 30, 0);
    for (const [at, part] of [
      [0, 0],
      [0.5, 0.75],
      [1, 0],
    ] as const)
      soft.addColorStop(at, fade('#fff8dc', part));
    paint(g, `M-12 ${-height / 2} L34 ${-height / 2} L12 ${height / 2} L-34 ${height / 2}Z`, soft);
  },
});

/** Begins fast and comes to rest; what goes round and round keeps its speed. */
const SOFT = [0.15, 0.7, 0.4, 1];
function track(keys: Keys | undefined, steady: boolean, put: (value: number) => object) {
  // Object keys that are whole numbers come out in ascending order, however they were written, so
  // computed frames need no sorting. A missing track gives an empty list.
  const all = Object.entries(keys ?? {}).map(([frame, value]) => [Number(frame), value] as const);
  // A key lasts until the next one, and the last lasts 0: frames 0, 22 and 75 become durations 22,
  // 53 and 0.
  return all.map(([frame, value], n) => ({
    duration: (all[n + 1]?.[0] ?? frame) - frame,
    ...(steady ? { tweenEasing: 0 } : { curve: SOFT }),
    ...put(value),
  }));
}
/** Plays under each of the names; all of them show the same. */
export function effect(names: string, duration: number, playTimes: number, parts: readonly Part[]): Effect {
  const named = parts.map((part, n) => ({ name: `part${n}`, ...part }));
  // Equal means the same object here: parts that share one painting share one picture, while two
  // calls of ring with the same values make two. That is why effects keep a painting in a constant
  // when several parts use it.
  const pictures = [...new Set(parts.map((part) => part.paint))];
  // Zero play times stand for an endless loop, which moves evenly; with easing it would slow down
  // at each key.
  const steady = playTimes === 0;
  // The frames of a place come from x, or from y if there is no x, and the values of both are
  // taken by position. A y with other frames than x would land on the wrong keys; a missing one
  // counts as 0.
  const motion: Omit<Motion, 'name'> = {
    duration,
    playTimes,
    bone: named.map(({ name, x, y, turn, scale }) => ({
      name,
      translateFrame: track(x ?? y, steady, () => ({})).map((key, n) => ({
        ...key,
        x: Object.values(x ?? {})[n] ?? 0,
        y: Object.values(y ?? {})[n] ?? 0,
      })),
      rotateFrame: track(turn, steady, (rotate) => ({ rotate })),
      scaleFrame: track(scale, steady, (both) => ({ x: both, y: both })),
    })),
    slot: named.map(({ name, alpha }) => ({ name, colorFrame: track(alpha, steady, (aM) => ({ value: { aM } })) })),
  };
  // Each part gets a bone and a slot of the same name, so it moves and fades on its own. Several
  // names in one string, parted by single spaces, become animations with the same motion.
  return {
    pictures,
    armature: {
      frameRate: 30,
      bone: named.map(({ name }) => ({ name })),
      slot: named.map(({ name }) => ({ name, parent: name })),
      skin: [{ slot: named.map(({ name, paint }) => ({ name, display: [{ name: `p${pictures.indexOf(paint)}` }] })) }],
      animation: names.split(' ').map((name) => ({ name, ...motion })),
    },
  };
}

/** The motions of several effects: each shows its own parts alone. */
export function together(...all: readonly Effect[]): Effect {
  // Pictures that the effects share are kept once, so their positions here may differ from those
  // in the effects, and displays have to be renamed.
  const pictures = [...new Set(all.flatMap((one) => one.pictures))];
  const sets = all.map(({ armature, pictures: own }, n) => {
    // The effects name their parts alike, from part0 on, so the number of the effect is added:
    // part0 of 0, part0 of 1. Bones, slots and skin must get the same suffix to find each other.
    const named = <T extends { name: string }>(part: T) => ({ ...part, name: `${part.name} of ${n}` });
    // Translates a display: p1 of an effect is its second picture, looked up here by its place in
    // the joint list.
    const display = (name: string) => [{ name: `p${pictures.indexOf(own[Number(name.slice(1))]!)}` }];
    return {
      skin: (armature.skin[0]?.slot ?? []).map((slot) => named({ ...slot, display: slot.display.flatMap(({ name }) => display(name)) })),
      animation: armature.animation.map(({ bone = [], slot = [], ...motion }) => ({
        ...motion,
        bone: bone.map(named),
        slot: slot.map((track) => named({ ...track, displayFrame: [{ value: 0 }] })),
      })),
    };
  });
  // The names of these slots also make the bones and slots of the armature below, so the three
  // lists agree.
  const parts = sets.flatMap(({ skin }) => skin);
  // Slots start hidden with the index -1, and an animation shows display 0 in its own slots. The
  // animations are merely joined, so the effects should use different names.
  return {
    pictures,
    armature: {
      frameRate: 30,
      bone: parts.map(({ name }) => ({ name })),
      slot: parts.map(({ name }) => ({ name, parent: name, displayIndex: -1 })),
      skin: [{ slot: parts }],
      animation: sets.flatMap(({ animation }) => animation),
    },
  };
}

/** The edge of an icon glows and fades, and a spark goes round it. */
const glow = (colour: string) => {
  // Half the side of the edge, 104, so the spark runs along the icon's border: a side takes 22 or
  // 23 of the 90 frames, and it ends in the corner where it began.
  const S = 52;
  return effect('texiao', 90, 0, [
    { paint: edge(104, colour), alpha: { 0: 15, 45: 65, 90: 15 } },
    {
      paint: spark(30, colour),
      x: { 0: -S, 22: S, 45: S, 67: -S, 90: -S },
      y: { 0: -S, 22: -S, 45: S, 67: S, 90: -S },
      turn: { 0: 0, 90: 180 },
    },
  ]);
};
/** Light that breaks out, with sparks flying off. */
export const burst = (colour: string) => {
  // Made once, as the seven flying sparks share it.
  const star = spark(34, colour);
  return effect('texiao texiao1 texiao2', 18, 1, [
    { paint: light(90, colour), scale: { 0: 0.2, 5: 1, 18: 1.15 }, alpha: { 0: 100, 5: 90, 18: 0 } },
    { paint: ring(50, colour, 6), scale: { 0: 0.3, 18: 1.5 }, alpha: { 0: 100, 8: 80, 18: 0 } },
    ...Array.from({ length: 7 }, (_, n): Part => {
      // Sevenths of a turn, shifted by 0.4 radians so that no spark flies exactly sideways.
      const angle = (n * 2 * Math.PI) / 7 - 0.4;
      // Distances are 78, 92 and 106 in turn, which keeps the sparks from forming a neat circle.
      // The first ends at about 72 to the right and 30 up.
      const far = 78 + (n % 3) * 14;
      return {
        paint: star,
        x: { 0: 0, 18: Math.cos(angle) * far },
        y: { 0: 0, 18: Math.sin(angle) * far },
        scale: { 0: 0.4, 6: 1.1, 18: 0.2 },
        turn: { 0: 0, 18: 90 },
      };
    }),
  ]);
};
/** A streak of light that crosses a button so wide, then a pause. */
const shine = (width: number) =>
  effect('texiao', 75, 0, [
    {
      paint: streak(62),
      x: { 0: -width / 2, 22: width / 2, 75: width / 2 },
      y: { 0: 0, 22: 0, 75: 0 },
      alpha: { 0: 0, 6: 100, 16: 100, 22: 0, 75: 0 },
    },
  ]);
/** Rings rise and widen around whoever has gone up. */
const levelUp = (colour: string, names = 'texiao tanchu') => {
  // Three parts show this one ring, starting 0, 6 and 12 frames late. Until then it waits small
  // and unseen: the second stays still up to frame 7, is fully visible at 11 and gone at 40.
  const circle = ring(90, colour, 8);
  return effect(names, 40, 1, [
    { paint: light(120, colour), scale: { 0: 0.3, 10: 1.1, 40: 1.2 }, alpha: { 0: 0, 8: 80, 40: 0 } },
    ...[0, 6, 12].map(
      (late): Part => ({
        paint: circle,
        y: { 0: 60, [late + 1]: 60, 40: -50 },
        scale: { 0: 0.2, [late + 1]: 0.2, 40: 1.35 },
        alpha: { 0: 0, [late + 1]: 0, [late + 5]: 100, 40: 0 },
      }),
    ),
  ]);
};
/** A red packet, as large as a finger. */
const packet: Painted = { width: 150, height: 150, draw: (g) => emblem(g, -75, -75, 150, '红包') };
/** Rays that turn behind something won. */
const glory = (colour: string, opens = 'tanchu', turns = 'xunhuan texiao'): Effect => {
  // Both motions use the same two paintings, so the joint effect has four parts but two pictures.
  const fan = rays(210, colour);
  const core = light(130, colour);
  // Half a turn moves the fan by six of its rays, and the core ends at the scale it began with, so
  // the loop closes unseen.
  const turning = effect(turns, 240, 0, [
    { paint: fan, turn: { 0: 0, 240: 180 } },
    { paint: core, scale: { 0: 0.9, 60: 1.1, 120: 0.9, 180: 1.1, 240: 0.9 } },
  ]);
  // Ends with the fan at 1 and the core at 0.9, just where the turning motion starts, so one can
  // follow the other without a jump.
  const opening = effect(opens, 15, 1, [
    { paint: fan, scale: { 0: 0.1, 15: 1 } },
    { paint: core, scale: { 0: 0.1, 8: 1.4, 15: 0.9 } },
  ]);
  return together(turning, opening);
};
/** A ring that calls for a tap. */
const call = (colour: string) =>
  effect('texiao', 36, 0, [
    { paint: ring(46, colour, 6), scale: { 0: 0.6, 36: 1.25 }, alpha: { 0: 100, 18: 80, 36: 0 } },
    { paint: ring(46, colour, 4), scale: { 0: 0.9, 18: 1.25, 19: 0.6, 36: 0.9 }, alpha: { 0: 60, 18: 0, 19: 100, 36: 60 } },
  ]);

/** A small ring where a finger has tapped. */
const tapped = () =>
  effect('texiao', 9, 1, [
    { paint: ring(26, '#fff1c9', 4), scale: { 0: 0.3, 9: 1.2 }, alpha: { 0: 90, 9: 0 } },
    { paint: light(20, '#ffd36b'), scale: { 0: 0.8, 9: 0.3 }, alpha: { 0: 80, 9: 0 } },
  ]);
/** A star lights up for a moment. */
const twinkle = (size: number) =>
  effect('texiao1', 16, 1, [
    { paint: light(size, '#ffe9a8'), scale: { 0: 0.2, 6: 1, 16: 0.4 }, alpha: { 0: 0, 6: 90, 16: 0 } },
    { paint: spark(size * 1.6, '#ffffff'), turn: { 0: 0, 16: 90 }, scale: { 0: 0.1, 6: 1, 16: 0.1 } },
  ]);

/** Embers that rise from a button, and a flare when something has happened there. */
const flame = (): Effect => {
  const ember = spark(22, '#ffb347');
  // The embers peak at frames 10, 20 and 30 and start 12 higher each, so they do not rise as one
  // row. They are invisible at both ends of the loop, which hides their return.
  const burning = effect('zhengzhan1', 48, 0, [
    { paint: light(62, '#ff9a3c'), alpha: { 0: 15, 24: 40, 48: 15 } },
    ...[-34, 6, 36].map(
      (x, n): Part => ({
        paint: ember,
        x: { 0: x, 48: x * 1.2 },
        y: { 0: 10 - n * 12, 48: -50 - n * 12 },
        alpha: { 0: 0, [10 + n * 10]: 100, 48: 0 },
      }),
    ),
  ]);
  // Begins and ends at the scale and alpha that the steady light has at frame 0, so the flare can
  // break in and hand back smoothly.
  const flare = effect('zhengzhan2', 15, 1, [
    { paint: light(62, '#ff9a3c'), scale: { 0: 1, 6: 1.7, 15: 1 }, alpha: { 0: 15, 6: 100, 15: 15 } },
  ]);
  return together(burning, flare);
};

/**
 * Moves the corner from which the thing is drawn by half its side, since a painting has its origin
 * in the middle. Each call makes a new picture, so parts that should share one need a constant.
 */
const thing = (name: string, side: number, tone: string): Painted => ({
  width: side,
  height: side,
  draw: (g) => draw(g, name, -side / 2, -side / 2, side, side, tone),
});
/** Somebody who waits. */
const guard = (id: string, camp: number, size: number, colour: string): Effect =>
  effect('texiao', 80, 0, [
    { paint: light(60, colour), alpha: { 0: 20, 40: 45, 80: 20 } },
    {
      paint: {
        width: size * 0.7,
        height: size,
        draw(g) {
          // The figure is drawn from a corner, so the origin moves by half its box: 0.35 is half
          // the width of 0.7.
          g.translate(-size * 0.35, -size / 2);
          figure(g, size * 0.7, size, { id, camp });
        },
      },
      scale: { 0: 1, 40: 1.02, 80: 1 },
    },
  ]);
/** Rings that are drawn into each other. */
const portal = () => {
  // Two rings shrink half a loop apart. The second is smallest at frame 30 and is large again at
  // 31, where its alpha is 0, so the leap outwards does not show.
  const circle = ring(46, '#7fb6ff', 6);
  return effect('texiao', 60, 0, [
    { paint: light(70, '#5f7fe0'), scale: { 0: 0.9, 30: 1.1, 60: 0.9 } },
    { paint: circle, scale: { 0: 1.2, 60: 0.2 }, alpha: { 0: 0, 20: 100, 60: 60 } },
    { paint: circle, scale: { 0: 0.7, 30: 0.2, 31: 1.2, 60: 0.7 }, alpha: { 0: 90, 30: 60, 31: 0, 60: 90 } },
  ]);
};
/** Something that stands there, in a faint light. */
const stands = (name: string, side: number, colour: string) =>
  effect('texiao texiao1', 60, 0, [
    { paint: light(side * 0.6, '#ffd36b'), alpha: { 0: 20, 30: 60, 60: 20 } },
    { paint: thing(name, side, colour), y: { 0: 0, 30: -4, 60: 0 } },
  ]);

/** The chest of the idle stage: the fuller it is, the more gold lies before it, and the more it shines. */
const chest = (full: number) => {
  // One ingot and one star serve up to three parts each.
  const ingot = thing('ingot', 40, '');
  const star = spark(26, '#ffd36b');
  // Fullness runs from 0 to 3 and the name counts from 1: chest(0) plays as baozang1. An empty
  // chest has no light and no gold; a full one shines up to alpha 90, swells to 1.05 and takes the
  // three places -26, 26 and 0.
  return effect(`baozang${full + 1}`, 60, 0, [
    { paint: light(46, '#ffd36b'), alpha: { 0: 12 * full, 30: 30 * full, 60: 12 * full } },
    { paint: thing('chest', 88, full ? '#d9a85a' : '#a8834f'), scale: { 0: 1, 30: 1 + full / 60, 60: 1 } },
    ...[-26, 26, 0].slice(0, full).flatMap((x, n): Part[] => [
      { paint: ingot, x: { 0: x, 60: x }, y: { 0: 26, 60: 26 } },
      { paint: star, x: { 0: -x, 60: -x }, y: { 0: -10, 60: -36 }, alpha: { 0: 0, [15 + 15 * n]: 100, 60: 0 } },
    ]),
  ]);
};

/** A loaded cart on its way, with a pennant that tells what it carries; its load shakes. */
const wagon = (rank: number): Effect => {
  const side = 116;
  // The rank, from 0 in the table below, picks the colours of the pennant; the cart itself looks
  // the same for each rank.
  const [bright, dark] = quality(rank);
  const cart: Painted = {
    width: side,
    height: side,
    draw(g) {
      // The cart and pennant are drawn from the top left corner, so the origin leaves the middle
      // first.
      g.translate(-side / 2, -side / 2);
      // The recipe is looked up by name in a record and may be undefined for the compiler; without
      // it, the pennant alone would be drawn.
      ornaments.cart?.(g, side, side, {});
      paint(g, 'M31 4 L70 12 L31 22Z', bright, dark, 2);
    },
  };
  // Two small bumps up in each loop, while the cart tilts by a degree one way and then the other.
  // It ends level, as it began.
  return effect('texiao', 24, 0, [{ paint: cart, y: { 0: 0, 6: -3, 12: 0, 18: -2, 24: 0 }, turn: { 0: 0, 6: 1, 12: 0, 18: -1, 24: 0 } }]);
};
/** Sacks that fell off a cart. */
const robbed = (names: string, sacks: readonly number[]): Effect => {
  // The sacks share one picture and differ in x alone. They lie still, with two equal keys for
  // their place, and just their alpha swells.
  const sack = thing('粮草', 34, '#c9a568');
  return effect(
    names,
    60,
    0,
    sacks.map((x): Part => ({ paint: sack, x: { 0: x, 60: x }, y: { 0: 44, 60: 44 }, alpha: { 0: 70, 30: 100, 60: 70 } })),
  );
};

/** A fragment that lies ready, and its flight to the middle. */
const fragment = (): Effect => {
  // Shared by the four flights, so they add a single picture.
  const star = spark(40, '#ffd36b');
  const rests = effect('texiao1 texiao2 texiao3 texiao4', 60, 0, [{ paint: edge(98, '#ffd36b'), alpha: { 0: 15, 30: 60, 60: 15 } }]);
  // Flies from the middle to the given place in 45 frames and stays fully visible until 40, so it
  // vanishes on arrival rather than on the way.
  const flies = (names: string, x: number, y: number) =>
    effect(names, 45, 1, [
      { paint: star, x: { 0: 0, 45: x }, y: { 0: 0, 45: y }, turn: { 0: 0, 45: 360 }, alpha: { 0: 100, 40: 100, 45: 0 } },
    ]);
  // Each direction is an effect of its own, since parts of one effect would play at the same time.
  // Negative y is up: texiao5 rises, texiao6 falls, texiao7 goes left and texiao8 right.
  return together(rests, flies('texiao6', 0, 130), flies('texiao7', -200, 0), flies('texiao5', 0, -130), flies('texiao8', 200, 0));
};

/** Light behind somebody who stands there in honour, or behind what is ripe. */
const halo = (colour: string, names = 'texiao') =>
  effect(names, 90, 0, [
    { paint: rays(120, colour), turn: { 0: 0, 90: 30 } },
    { paint: light(80, colour), alpha: { 0: 25, 45: 60, 90: 25 } },
  ]);
/** What a field calls for: it is ripe, can be raised, or has nothing planned; and its rise. */
const field = (): Effect => {
  const arrow: Painted = {
    width: 90,
    height: 90,
    draw: (g) => paint(g, 'M0 -40 L36 -2 L16 -2 L16 36 L-16 36 L-16 -2 L-36 -2Z', '#7be08f', '#2f6b4a', 4),
  };
  // Four states under four names. The first two must be named here, because the default names
  // would not tell them apart from other effects.
  return together(
    levelUp('#7be08f', 'texiao1'),
    halo('#ffd36b', 'texiao2'),
    effect('texiao3', 40, 0, [{ paint: arrow, y: { 0: 6, 20: -10, 40: 6 }, alpha: { 0: 75, 20: 100, 40: 75 } }]),
    effect('texiao4', 40, 0, [{ paint: ring(76, '#8fd0ff', 6), scale: { 0: 0.85, 20: 1.1, 40: 0.85 }, alpha: { 0: 40, 20: 100, 40: 40 } }]),
  );
};
/** Seeds that fall into the earth. */
const sown = (): Effect => {
  const seed: Painted = { width: 20, height: 20, draw: (g) => paint(g, 'M0 -8 Q7 2 0 8 Q-7 2 0 -8Z', '#f0cf7a', '#6b4a2c', 2) };
  return effect(
    'texiao',
    30,
    1,
    [-40, -14, 12, 38].map((x, n): Part => {
      // The seeds land at frames 10, 14, 18 and 22, from left to right. From then on each lies at
      // 0 and fades until 30; the last landing has to stay below 30.
      const falls = 10 + 4 * n;
      return { paint: seed, x: { 0: x, 30: x }, y: { 0: -90, [falls]: 0, 30: 0 }, alpha: { 0: 100, [falls]: 100, 30: 0 } };
    }),
  );
};
/** A sickle that waits for the harvest. */
const sickle = (): Effect => {
  const blade: Painted = {
    width: 70,
    height: 70,
    draw(g) {
      // The handle goes first, so that the blade covers the end where they join.
      paint(g, 'M-6 4 L-24 28 L-16 32 L2 10Z', '#9a6434', '#4a3020', 2);
      paint(g, 'M-8 8 Q-30 -26 8 -30 Q30 -28 30 -4 Q18 -20 2 -14 Q-8 -8 2 8Z', '#e6edf2', '#4a5a66', 2);
    },
  };
  // Swings between -8 and 12 degrees and ends at the angle where it began, so the loop has no
  // jerk.
  return effect('texiao', 40, 0, [{ paint: blade, turn: { 0: -8, 20: 12, 40: -8 } }]);
};

/** By the ids that screens and rows use. */
export const EFFECTS: Record<string, () => Effect> = {
  // The values are functions, so nothing is built before an effect is asked for, and each call
  // returns new objects.
  11002: () => burst('#ffd36b'),
  11097: () => burst('#7fd6ff'),
  11007: () => glory('#ffd36b'),
  11008: () => chest(0),
  // The last digit of these ids is the fullness, while the animation counts one more: this one
  // plays as baozang2.
  110081: () => chest(1),
  110082: () => chest(2),
  110083: () => chest(3),
  50033: () => effect('changzhu', 60, 0, [{ paint: ring(44, '#ffd36b', 3), alpha: { 0: 20, 30: 90, 60: 20 } }]),
  11140: () => burst('#ffe9b8'),
  11141: () => burst('#b98bff'),
  11142: () => burst('#ffb347'),
  11177: () => burst('#fff1c9'),
  11201: () => call('#ffd36b'),
  11206: () => halo('#ffd36b'),
  11207: () => halo('#ffe9b8'),
  11214: field,
  11032: sown,
  11037: sickle,
  11202: () => call('#ffd36b'),
  1074: () => call('#ffd36b'),
  // With y alone, its frames set the keys and x stays 0. Two equal keys hold the ring 6 above the
  // middle.
  11215: () => effect('animation', 60, 0, [{ paint: ring(34, '#ffd36b', 3), y: { 0: -6, 60: -6 }, alpha: { 0: 10, 30: 90, 60: 10 } }]),
  11009: () => glory('#ffb347'),
  11010: () => glory('#9fb0bd'),
  11011: flame,
  // The first name opens and the second goes on turning; 11103 below gives the same light with the
  // names texiao and texiao1.
  11079: () => glory('#ffd36b', 'texiao1', 'texiao2'),
  11083: () => glow('#ffdf70'),
  11084: () => glow('#b98bff'),
  11080: () => burst('#ffe9b8'),
  11015: () => burst('#ffd36b'),
  11086: () => burst('#fff1c9'),
  11090: () => burst('#fff1c9'),
  11096: () => burst('#ffb347'),
  11003: () => burst('#ffe9b8'),
  11095: () => levelUp('#ffe9b8', 'texiao1 texiao2'),
  11098: () => levelUp('#ffb347'),
  // One motion under five names, so whichever of them is played shows the same rings.
  11099: () => levelUp('#b98bff', 'texiao texiao1 texiao1_di texiao2 texiao2_di'),
  11100: () => levelUp('#ffd36b'),
  11103: () => glory('#ffd36b', 'texiao', 'texiao1'),
  11180: () => glory('#ffd36b', 'texiao1', 'texiao2'),
  11012: () => shine(120),
  // The width is the way of the streak: it crosses from -135 to 135 in 22 frames and then rests
  // unseen until 75.
  11209: () => shine(270),
  11060: tapped,
  11114: () => levelUp('#ffd36b'),
  11110: () => levelUp('#ffe9b8', 'texiao1'),
  11130: () => levelUp('#b98bff'),
  11186: () => burst('#ffd36b'),
  11048: () => twinkle(26),
  11062: () => twinkle(16),
  11120: () => call('#ffd36b'),
  40038: () => call('#7be08f'),
  12004: () => glow('#ff4f43'),
  12005: () => glow('#35e6b0'),
  12006: () => glow('#ffdf70'),
  11038: () => effect('texiao', 60, 0, [{ paint: light(60, '#ffd36b'), alpha: { 0: 20, 30: 80, 60: 20 } }]),
  11039: portal,
  11040: () => effect('texiao', 60, 0, [{ paint: light(60, '#8fe0c0'), alpha: { 0: 20, 30: 80, 60: 20 } }]),
  11041: () => guard('boss', 6, 150, '#ff6a4f'),
  11042: () => guard('general', 4, 138, '#b98bff'),
  11043: () => guard('soldier', 2, 128, '#ffffff'),
  11044: () => stands('flag', 90, '#c9423a'),
  11057: () => guard('boss', 6, 130, '#ff6a4f'),
  11058: () => guard('soldier', 2, 104, '#ffffff'),
  11088: () => call('#ffb0a0'),
  11135: () => wagon(0),
  11136: () => wagon(1),
  11137: () => wagon(2),
  11138: () => wagon(3),
  11139: () => wagon(4),
  // Joined so that each name shows its own sacks: two for texiao1, one for texiao2.
  11159: () => together(robbed('texiao1', [-62, -36]), robbed('texiao2', [-48])),
  11190: () => glow('#ffb347'),
  11191: () => burst('#ffd36b'),
  11196: fragment,
  11192: () => glow('#ffdf70'),
  11193: () => glow('#ff4f43'),
  11195: () => glow('#ffd36b'),
  11178: () => burst('#ffe9b8'),
  19991: () => levelUp('#ffd36b'),
  19995: () => burst('#ff6a4f'),
  19993: () => burst('#ffffff'),
  19983: () => burst('#a9c4d6'),
  11179: () => call('#ffd36b'),
  11184: () => levelUp('#ffd36b'),
  // packets fall in their light, and in the same light somebody steps onto a battlefield
  1172: () =>
    effect('texiao', 40, 0, [
      { paint: light(125, '#ffd36b') },
      { paint: packet, scale: { 0: 0.8, 40: 0.8 }, turn: { 0: -6, 20: 6, 40: -6 } },
    ]),
  50031: () => levelUp('#ffb0d0'),
};
