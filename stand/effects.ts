// Effects and figures of the sample resource tree: a skeleton, the common picture of its parts, and where each lies in it.
import { createCanvas } from '@napi-rs/canvas';
import { EFFECTS, type Effect } from '../art/effects.ts';
import { armature, limbPictures } from '../art/figure.ts';
import type { Brush } from '../src/engine/picture.ts';
import { MODELS } from './models.ts';

/** The parts in a row. */
function places({ pictures }: Effect) {
  let x = 0;
  return pictures.map((part) => {
    const left = x;
    x += part.width + 2;
    return { ...part, left };
  });
}
function picture(effect: Effect) {
  const all = places(effect),
    canvas = createCanvas(Math.max(...all.map((p) => p.left + p.width)), Math.max(...all.map((p) => p.height))),
    g = canvas.getContext('2d') as unknown as Brush;
  for (const { left, width, height, draw } of all) {
    g.save();
    g.beginPath();
    g.rect(left, 0, width, height);
    g.clip();
    g.translate(left + width / 2, height / 2);
    draw(g);
    g.restore();
  }
  return canvas.encode('png');
}
const list = (effect: Effect, image: string) =>
  JSON.stringify({
    frames: Object.fromEntries(
      places(effect).map(({ name, left, width, height }, n) => [name ?? `p${n}`, { frame: { x: left, y: 0, w: width, h: height } }]),
    ),
    meta: { image },
  });

function figure(id: string): Effect | undefined {
  const model = MODELS.get(Number(id));
  return model && { armature: armature(model.size), pictures: limbPictures(model) };
}
const made = new Map<string, Promise<Uint8Array>>();
/** `effect/11002/11002.sk`, and the picture and list beside it; the same for figures in `avatar/`. */
export function skeletonFile(path: string): Promise<Uint8Array> | string | undefined {
  const [, kind, id = '', ending = ''] = /^(effect|avatar)\/(\d+)\/\2\.(sk|json|png)$/.exec(path) ?? [],
    shown = kind === 'avatar' ? figure(id) : EFFECTS[id]?.();
  if (!shown) return undefined;
  if (ending === 'sk') return JSON.stringify({ armature: [shown.armature] });
  if (ending === 'json') return list(shown, `${id}.png`);
  const file = made.get(path) ?? picture(shown);
  made.set(path, file);
  return file;
}
