// The list of frames that comes with a picture of many.
import type { Cut } from '../device.ts';

interface Side {
  x: number;
  y: number;
  w: number;
  h: number;
}
interface Listed {
  frames: Record<string, { frame: Side; spriteSourceSize?: Side; sourceSize?: { w: number; h: number } }>;
  meta: { image: string };
}
const listed = (json: unknown): json is Listed => typeof json === 'object' && json !== null && 'frames' in json && 'meta' in json;

export function atlas(json: unknown): { image: string; frames: Record<string, Cut> } | Error {
  if (!listed(json)) return new Error('no list of frames');
  const frames = Object.entries(json.frames).map(([name, { frame, spriteSourceSize: at, sourceSize: full }]): [string, Cut] => [
    name,
    {
      x: frame.x,
      y: frame.y,
      width: frame.w,
      height: frame.h,
      left: at?.x ?? 0,
      top: at?.y ?? 0,
      fullWidth: full?.w ?? frame.w,
      fullHeight: full?.h ?? frame.h,
    },
  ]);
  return { image: json.meta.image, frames: Object.fromEntries(frames) };
}
