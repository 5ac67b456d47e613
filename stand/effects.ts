// Effects and figures of the sample resource tree: skeletons with a common picture of their parts, and sequences of pictures.
import { type Canvas, createCanvas } from '@napi-rs/canvas';
import { draw } from '../art/art.ts';
import { EFFECTS, type Effect, effect } from '../art/effects.ts';
import { armature, limbPictures } from '../art/figure.ts';
import { horse, rider } from '../art/horse.ts';
import { STRIKES } from '../art/strikes.ts';
import type { Brush } from '../src/engine/picture.ts';
import { pose } from '../src/engine/pose.ts';
import { MODELS, MOUNTS } from './models.ts';

interface Part {
  name: string;
  x: number;
  y: number;
  width: number;
  height: number;
  /** Draws about its middle. */
  draw(g: Brush): void;
}
/** One picture of all parts. */
function sheet(parts: readonly Part[]): Canvas {
  const canvas = createCanvas(Math.max(...parts.map((p) => p.x + p.width)), Math.max(...parts.map((p) => p.y + p.height)));
  const g = canvas.getContext('2d') as unknown as Brush;
  for (const { x, y, width, height, draw } of parts) {
    g.save();
    g.beginPath();
    g.rect(x, y, width, height);
    g.clip();
    g.translate(x + width / 2, y + height / 2);
    draw(g);
    g.restore();
  }
  return canvas;
}
/** Where each part lies; `whole` is the side of the square in whose middle it belongs. */
function list(parts: readonly Part[], image: string, whole?: number) {
  const frames = parts.map(({ name, x, y, width: w, height: h }) => {
    const cut = whole && { spriteSourceSize: { x: (whole - w) / 2, y: (whole - h) / 2, w, h }, sourceSize: { w: whole, h: whole } };
    return [name, { frame: { x, y, w, h }, ...cut }];
  });
  return JSON.stringify({ frames: Object.fromEntries(frames), meta: { image } });
}

/** The parts of a skeleton in a row. */
function limbs({ pictures }: Effect): Part[] {
  let right = 0;
  return pictures.map((picture, n) => {
    const x = right;
    right += picture.width + 2;
    return { name: `p${n}`, ...picture, x, y: 0 };
  });
}
const PICTURES = 12;
const SIDE = 256;
const WHOLE = 512;
/** Moments of its first motion, four in a row. */
function moments({ armature, pictures }: Effect): Part[] {
  const motion = armature.animation[0];
  return Array.from({ length: PICTURES }, (_, n) => ({
    name: `p${n}`,
    x: (n % 4) * SIDE,
    y: Math.floor(n / 4) * SIDE,
    width: SIDE,
    height: SIDE,
    draw(g) {
      for (const { picture = '', alpha, matrix } of pose(armature, motion, (n / PICTURES) * (motion?.duration ?? 0))) {
        g.save();
        g.transform(...matrix);
        g.globalAlpha = alpha;
        pictures[Number(picture.slice(1))]?.draw(g);
        g.restore();
      }
    },
  }));
}

/** It rises and sinks as it breathes. */
const animal = (look: string) =>
  effect('daiji zhanshi', 60, 0, [
    {
      paint: {
        width: 304,
        height: 304,
        draw(g) {
          g.translate(-150, -150);
          draw(g, look, 300, 300);
        },
      },
      y: { 0: -156, 30: -164, 60: -156 },
    },
  ]);
function figure(id: string): Effect | undefined {
  const model = MODELS.get(Number(id));
  const mount = MOUNTS.get(Number(id));
  if (mount?.who) return rider(mount.coat, mount.who);
  if (mount) return mount.coat.startsWith('#') ? horse(mount.coat) : animal(mount.coat);
  return model && { armature: armature(model.size), pictures: limbPictures(model) };
}
const made = new Map<string, Promise<Uint8Array>>();
/**
 * `effect/11002/11002.sk`, with the picture and list beside it; the same for figures in `avatar/`.
 * As a sequence, an effect has any motion, seen from the front: `effect/11002/start/A0.json` and its picture.
 */
export function skeletonFile(path: string): Promise<Uint8Array> | string | undefined {
  const [, kind, id = '', motion, ending = ''] = /^(effect|avatar)\/(\d+)\/(?:\2|(\w+\/A0))\.(sk|json|png)$/.exec(path) ?? [];
  const shown = kind === 'avatar' ? figure(id) : (EFFECTS[id] ?? STRIKES[id])?.();
  if (kind && !shown) console.warn(`Nobody has drawn ${kind} ${id}`);
  if (!shown) return undefined;
  if (ending === 'sk') return JSON.stringify({ armature: [shown.armature] });
  const parts = motion ? moments(shown) : limbs(shown);
  if (ending === 'json') return motion ? list(parts, 'A0.png', WHOLE) : list(parts, `${id}.png`);
  const file = made.get(path) ?? sheet(parts).encode('png');
  made.set(path, file);
  return file;
}
