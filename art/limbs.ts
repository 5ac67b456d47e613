// The limbs of a standing figure, each painted around its own joint.
import type { Brush } from '../src/engine/picture.ts';
import { C, fade, mix, paint, quality } from './brush.ts';
import { behind, head, INK, type Somebody } from './people.ts';
import { type Person, person } from './person.ts';

/** [path, colour, width of what is no surface] */
const WEAPONS: Record<Person['weapon'], readonly (readonly [string, string, number?])[]> = {
  spear: [
    ['M0 -128 L0 110', '#7a4e2c', 5],
    ['M0 -160 L8 -134 L0 -122 L-8 -134Z', '#dfe4e6'],
    ['M-7 -122 L7 -122 L10 -104 L0 -112 L-10 -104Z', C.accent],
  ],
  glaive: [
    ['M0 -110 L0 110', '#7a4e2c', 5],
    ['M-4 -108 Q-8 -150 16 -168 Q24 -136 8 -106Z', '#dfe4e6'],
    ['M-6 -108 L10 -108 L8 -100 L-6 -100Z', '#e3bd62'],
  ],
  halberd: [
    ['M0 -128 L0 110', '#7a4e2c', 5],
    ['M0 -164 L8 -136 L0 -122 L-8 -136Z', '#dfe4e6'],
    ['M4 -132 Q26 -138 24 -112 Q16 -120 4 -116Z', '#dfe4e6'],
  ],
  sword: [
    ['M-4 -6 L4 -6 L4 -84 L0 -96 L-4 -84Z', '#dfe4e6'],
    ['M-12 -8 L12 -8 L12 -2 L-12 -2Z', '#e3bd62'],
    ['M0 -2 L0 16', '#7a4e2c', 6],
  ],
  fan: [
    ['M0 10 L0 -10', '#7a4e2c', 5],
    ['M0 -8 Q-34 -22 -26 -56 Q-14 -48 -10 -62 Q0 -50 8 -64 Q14 -50 26 -56 Q34 -22 0 -8Z', '#f6f0e2'],
    ['M0 -12 L-16 -48 M0 -12 L0 -52 M0 -12 L16 -48', '#a8937a', 2],
  ],
  bow: [
    ['M-2 -62 Q34 0 -2 62', '#8a4e2c', 6],
    ['M-2 -62 L-2 62', '#f0e6d0', 2],
  ],
};
/** From this rank on they have a cape. */
const CAPED = 2;
/** From this rank on they wear gold. */
const GILDED = 3;
/**
 * Both feet share this. It hangs 70 down from its joint, and the joints stand at y = -70, so the
 * soles are at 0.
 */
const foot: Limb['draw'] = (g) => paint(g, 'M-13 0 L-14 70 L16 70 Q15 60 11 56 L12 0Z', INK, INK, 2);
/**
 * A plate of gold over the top of a sleeve. The side multiplies each x in the path, so -1 gives
 * the mirrored plate for the other arm. Somebody without a quality counts as 0 here and has none.
 */
function shoulder(g: Brush, p: Person, side: 1 | -1) {
  if ((p.quality ?? 0) < GILDED) return;
  paint(
    g,
    `M${-18 * side} 6 Q${-14 * side} -18 ${6 * side} -14 Q${22 * side} -6 ${20 * side} 14 Q${2 * side} 4 ${-18 * side} 6Z`,
    p.trim,
    INK,
    2.4,
  );
}
/**
 * One part of the body, used in two ways: `figure` moves to the joint and puts the parts together,
 * while `limb` ignores the joint and fills a picture with the box. Whoever changes a drawing must
 * see that the box still covers it with its outline, or the single picture is cut off.
 */
interface Limb {
  /** Its joint; feet stand at y = 0, a figure is about 300 high. */
  at: readonly [x: number, y: number];
  /** What its picture covers, from the joint. */
  box: readonly [x: number, y: number, width: number, height: number];
  /**
   * Called with the joint as the origin and between a save and a restore, so it may leave colours,
   * widths and shadows set on the brush.
   */
  draw(g: Brush, p: Person): void;
}
/** From back to front. */
export const LIMBS: Record<string, Limb> = {
  shadow: {
    at: [0, 0],
    box: [-100, -24, 200, 48],
    draw: (g, { quality: q }) => {
      // Only from rank 3 on does the shadow get a glowing edge. Without a quality it stays a plain
      // ellipse.
      const edge = q === undefined || q < GILDED ? undefined : quality(q)[0];
      g.beginPath();
      g.ellipse(0, 0, 84, 15, 0, 0, 7);
      g.fillStyle = 'rgba(58,44,39,.22)';
      g.fill();
      if (!edge) return;
      g.strokeStyle = fade(edge, 0.7);
      g.lineWidth = 3;
      g.shadowColor = edge;
      g.shadowBlur = 8;
      g.stroke();
    },
  },
  cape: {
    at: [0, -196],
    box: [-76, -6, 152, 188],
    // Here a missing quality counts as 2, so somebody without one does wear a cape, though no
    // shoulder plates.
    draw: (g, p) =>
      (p.quality ?? CAPED) >= CAPED && paint(g, 'M-34 0 Q-70 90 -62 176 L62 176 Q70 90 34 0Z', mix(p.robe, '#8a2a20', 0.55), INK, 3),
  },
  hair: { at: [0, -196], box: [-54, -92, 108, 136], draw: (g, p) => atNeck(g, () => behind(g, p)) },
  back: { at: [-18, -70], box: [-18, -4, 38, 78], draw: foot },
  front: { at: [18, -70], box: [-18, -4, 38, 78], draw: foot },
  legs: {
    at: [0, -96],
    box: [-58, -14, 116, 106],
    draw: (g, p) => {
      // The robe is painted after the feet and hides them except for about their last 15 units.
      paint(g, 'M-36 -8 Q-52 44 -50 78 Q-24 86 0 80 Q24 86 50 78 Q52 44 36 -8Z', p.robe, INK, 3);
      paint(g, 'M-14 -6 L-18 80 M14 -6 L18 80', null, mix(p.robe, INK, 0.3), 2.5);
      paint(g, 'M-49 68 Q-24 76 0 70 Q24 76 49 68', null, p.trim, 4);
    },
  },
  arm: {
    at: [-36, -184],
    box: [-74, -24, 104, 142],
    draw: (g, p) => {
      paint(g, 'M-8 -6 Q-40 20 -38 66 Q-22 76 -8 64 Q-2 36 10 16Z', mix(p.robe, INK, 0.12), INK, 3);
      paint(g, 'O-24 70 9', p.skin, INK, 2.4);
      if (p.shield) {
        // The shield is larger than the hand at (-24, 70) and comes after it, so the hand
        // disappears behind it.
        paint(g, 'O-28 66 40', mix(p.robe, '#7a4e2c', 0.5), INK, 3);
        paint(g, 'O-28 66 31', null, p.trim, 4);
        paint(g, 'O-28 66 10', p.trim, INK, 2.4);
      }
      shoulder(g, p, -1);
    },
  },
  body: {
    at: [0, -100],
    box: [-48, -106, 96, 114],
    draw: (g, p) => {
      paint(g, 'M-38 0 L-42 -88 Q-20 -102 0 -100 Q20 -102 42 -88 L38 0Z', p.robe, INK, 3);
      // The hat decides about the chest as well: with a helmet or a crown there is armour,
      // otherwise the crossed collar.
      if (p.hat === 'helmet' || p.hat === 'crown') {
        paint(g, 'M-32 -6 L-35 -76 Q0 -90 35 -76 L32 -6Z', mix(p.robe, '#70767c', 0.5), INK, 2.5);
        paint(g, 'M-33 -58 Q0 -70 33 -58 M-33 -42 Q0 -54 33 -42 M-32 -26 Q0 -38 32 -26', null, mix(p.robe, INK, 0.4), 2.2);
        paint(g, 'O0 -56 10', p.trim, INK, 2);
      } else paint(g, 'M-22 -96 L4 -40 L-4 -34 L-32 -90Z M22 -96 L-4 -40 L4 -34 L32 -90Z', '#f4ead6', INK, 2);
      // The belt is last, because it hides the seam between the body and the robe of the legs,
      // which begins a little above this joint.
      paint(g, 'M-39 -14 L39 -14 L39 2 L-39 2Z', p.trim, INK, 2.4);
    },
  },
  head: {
    at: [0, -196],
    box: [-68, -114, 136, 160],
    draw: (g, p) =>
      atNeck(g, () => {
        // The neck is painted in the head's own space and before the head, so the chin lies over
        // it.
        paint(g, 'M41 58 L41 80 L59 80 L59 58Z', mix(p.skin, '#8a5a3c', 0.25), INK, 2);
        head(g, p);
      }),
  },
  weapon: {
    at: [62, -122],
    box: [-44, -176, 88, 292],
    draw: (g, p) => {
      // A path that is closed with a Z is a surface, filled and outlined in ink. An open one is a
      // line in its own colour and width, so a new open part needs the third entry.
      for (const [path, c, width] of WEAPONS[p.weapon]) path.includes('Z') ? paint(g, path, c, INK, 2) : paint(g, path, null, c, width);
    },
  },
  hand: {
    at: [38, -184],
    box: [-24, -24, 72, 102],
    draw: (g, p) => {
      paint(g, 'M8 -6 Q40 16 36 56 Q24 68 10 58 Q4 34 -10 16Z', mix(p.robe, INK, 0.12), INK, 3);
      // From the joint at (38, -184) the middle of the fist is at (62, -122), exactly the joint of
      // the weapon. The hand comes after the weapon and so closes around it; if one is moved, the
      // other must follow.
      paint(g, 'O24 62 9', p.skin, INK, 2.4);
      shoulder(g, p, 1);
    },
  },
};
/** Heads are painted in a space of their own. */
function atNeck(g: Brush, draw: () => void) {
  g.save();
  g.scale(1.32, 1.32);
  // The point (50, 70) of the head's space comes to lie on the joint and is the one that scaling
  // leaves in place. Hair and head have the same joint, so they fit together.
  g.translate(-50, -70);
  draw();
  g.restore();
}

/** A standing figure with its shadow, feet near the lower edge. */
export function figure(g: Brush, w: number, h: number, { id = 'hero', camp }: Somebody) {
  const p = person(id, camp);
  // A figure is laid out for 230 by 345, and the tighter side decides. At 115 by 345 the scale is
  // 0.5, and the feet stand 9 above the lower edge.
  const k = Math.min(w / 230, h / 345);
  g.save();
  g.translate(w / 2, h - 18 * k);
  g.scale(k, k);
  // The order in which LIMBS is written is the order of painting, since an object gives back such
  // names as they were put in.
  for (const limb of Object.values(LIMBS)) {
    g.save();
    g.translate(...limb.at);
    limb.draw(g, p);
    g.restore();
  }
  g.restore();
}
/** One limb of somebody, filling its place. */
export function limb(g: Brush, w: number, _h: number, { id = '', text = '', camp }: Somebody & { text?: string }) {
  // Here the id names the limb and the text names the person it belongs to. An unknown limb draws
  // nothing.
  const shown = LIMBS[id];
  if (!shown) return;
  const [x, y, width] = shown.box;
  g.save();
  // Scaled by the width alone, so the place must have the shape of the box: the weapon's box of 88
  // by 292 needs 44 by 146 at half size.
  g.scale(w / width, w / width);
  g.translate(-x, -y);
  shown.draw(g, person(text, camp));
  g.restore();
}
