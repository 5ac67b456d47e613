// Maps of the sample resource tree, with the pictures of all that lies and stands there.
import { createCanvas } from '@napi-rs/canvas';
import { GROUNDS, ground, STANDING, TILE } from '../art/tiles.ts';
import type { Brush } from '../src/engine/picture.ts';
import { map } from './land.ts';

const { width: tilewidth, height: tileheight } = TILE;
const drawn = (width: number, height: number, draw: (g: Brush) => void) => {
  const canvas = createCanvas(width, height);
  draw(canvas.getContext('2d') as unknown as Brush);
  return canvas.encode('png');
};
const land = () =>
  drawn(tilewidth * GROUNDS.length, tileheight, (g) => {
    for (const n of GROUNDS.keys()) {
      g.save();
      g.beginPath();
      g.rect(n * tilewidth, 0, tilewidth, tileheight);
      g.clip();
      g.translate(n * tilewidth, 0);
      ground(g, n);
      g.restore();
    }
  });
/** `tile/maps/99_2.json`, the ground in `tile/origin/`, and in `tile/pic/` what stands on it. */
export function mapFile(path: string): Promise<Uint8Array> | string | undefined {
  const [, folder, name = ''] = /^tile\/(maps|story|origin|pic\/\w+)\/(\w+)\.(?:json|png)$/.exec(path) ?? [];
  if (folder === 'maps' || folder === 'story') return JSON.stringify(map(name, folder === 'story'));
  if (folder === 'origin') return land();
  const thing = folder ? STANDING[name] : undefined;
  return thing && drawn(...thing);
}
