// Horses for the lords, saddled; alone, or with their riders.
import { mix, paint } from './brush.ts';
import { type Effect, effect, type Painted } from './effects.ts';
import { armature, limbPictures, type Model } from './figure.ts';
import { person } from './person.ts';

const INK = '#2e2523';
const CLOTH = '#b03a2e';
const GOLD = '#e3bd62';
const body = (coat: string): Painted => ({
  width: 300,
  height: 230,
  draw(g) {
    // The legs and tail on the far side are darkened towards the ink, which sets them behind the
    // near ones.
    const far = mix(coat, INK, 0.35);
    // Far legs come first so that near ones may overlap them; the trunk, painted later, hides the
    // tops of all four.
    for (const [x, tone] of [
      [-52, far],
      [48, far],
      [-78, coat],
      [70, coat],
    ] as const)
      paint(
        g,
        `M${x - 10} 10 L${x - 8} 96 L${x + 10} 96 L${x + 12} 10Z M${x - 9} 96 L${x - 11} 108 L${x + 12} 108 L${x + 10} 96Z`,
        tone,
        INK,
        3,
      );
    paint(g, 'M-92 -28 Q-128 -8 -116 64 Q-104 36 -90 14Z', far, INK, 3);
    paint(g, 'M-96 -24 Q-70 -54 0 -42 Q54 -56 86 -34 Q102 4 74 26 Q0 48 -66 30 Q-104 14 -96 -24Z', coat, INK, 3.5);
    paint(g, 'M-30 -48 Q0 -34 34 -48 L42 12 Q4 24 -38 12Z', CLOTH, INK, 3);
    paint(g, 'M-37 4 Q4 16 41 4', null, GOLD, 4);
    paint(g, 'M-24 -52 Q4 -30 30 -54 Q26 -32 4 -30 Q-18 -30 -24 -52Z', '#7a4e2c', INK, 2.5);
  },
});
const head = (coat: string): Painted => ({
  width: 190,
  height: 200,
  draw(g) {
    const mane = mix(coat, INK, 0.6);
    paint(g, 'M-58 84 Q-62 0 -4 -62 L4 -84 L16 -64 Q34 -60 62 -18 Q68 0 54 8 Q36 8 26 -8 Q14 -12 10 -6 Q14 44 -10 90Z', coat, INK, 3.5);
    paint(g, 'M-62 80 Q-80 0 -6 -68 Q-14 -20 -34 6 Q-30 40 -48 82Z', mane, INK, 2.5);
    paint(g, 'M20 -44 L27 -40', null, INK, 5);
    paint(g, 'M12 -54 Q22 -22 18 -8 M40 -40 Q38 -16 30 -6', null, GOLD, 3.5);
  },
});
/** It breathes, and nods when somebody touches it. */
export const horse = (coat: string): Effect =>
  effect('daiji zhanshi', 60, 0, [
    { paint: body(coat), x: { 0: -14 }, y: { 0: -110 } },
    { paint: head(coat), x: { 0: 92, 30: 92, 60: 92 }, y: { 0: -200, 30: -196, 60: -200 }, turn: { 0: 0, 30: 4, 60: 0 } },
  ]);

/** How large a rider is beside his horse, where he sits, and what of him only walks. */
const RIDER = 0.9;
/**
 * Height of the hip above the ground; up is negative.
 */
const SADDLE = -150;
/**
 * Slots left out of the rider. The names also serve in WALKS, where they stand for bones.
 */
const ON_FOOT = ['shadow', 'legs', 'back', 'front'];
const WALKS = ['root', 'hips', ...ON_FOOT];
/** His leg in the stirrup, from the hip. */
const leg = (robe: string): Painted => ({
  width: 110,
  height: 150,
  draw(g) {
    paint(g, 'M6 34 L30 34 L30 54 Q46 60 46 70 L6 70Z', INK, INK, 2);
    paint(g, 'M-36 -24 Q14 -36 34 -14 Q42 4 34 42 L4 42 Q2 22 -36 16Z', robe, INK, 3.5);
  },
});
/** Somebody in the saddle: the horse stands, he moves as he does on foot. */
export function rider(coat: string, who: Model): Effect {
  // The figure's hip is taken to be 100 units up, 90 at this scale, so the offset is -150 + 90 =
  // -60 and the hip meets the leg hung at SADDLE.
  const man = armature(RIDER, 0, SADDLE + 100 * RIDER);
  // Each key names a picture, a bone and a skin slot at once. A new part also needs its place in
  // the slot list below, which is written by hand.
  const mount = {
    horse: { ...body(coat), x: -14, y: -110 },
    neck: { ...head(coat), x: 92, y: -200 },
    leg: { ...leg(person(who.name).robe), x: 0, y: SADDLE },
  };
  const slot = (name: keyof typeof mount) => ({ name, parent: name });
  // Relies on the order in armature: once the slots on foot are gone, cape and hair must come
  // first. They are placed between horse and neck, and the rest follows the leg.
  const [cape, hair, ...trunk] = man.slot.filter(({ name }) => !ON_FOOT.includes(name));
  // The rider's limbs are made at RIDER size, while who.size sits on the ground bone and scales
  // horse and man together, once. Since parent comes before the spread, a bone with a parent of
  // its own keeps it and the others hang from the ground. Bones in WALKS stay but lose their
  // motion.
  return {
    pictures: [
      ...Object.entries(mount).map(([name, { width, height, draw }]) => ({ name, width, height, draw })),
      ...limbPictures({ ...who, size: RIDER }),
    ],
    armature: {
      ...man,
      bone: [
        { name: 'ground', transform: { scX: who.size, scY: who.size } },
        ...Object.entries(mount).map(([name, { x, y }]) => ({ name, parent: 'ground', transform: { x, y } })),
        ...man.bone.map((bone) => ({ parent: 'ground', ...bone })),
      ],
      slot: [slot('horse'), cape!, hair!, slot('neck'), slot('leg'), ...trunk],
      skin: [{ slot: [...Object.keys(mount).map((name) => ({ name, display: [{ name }] })), ...man.skin[0]!.slot] }],
      animation: man.animation.map((motion) => ({ ...motion, bone: motion.bone!.filter(({ name }) => !WALKS.includes(name)) })),
    },
  };
}
