// The list of frames that comes with a picture of many.
import type { Cut } from '../device.ts';

interface Side {
  x: number;
  y: number;
  w: number;
  h: number;
}
interface Listed {
  frames: Record<string, { frame: Side; rotated?: boolean; spriteSourceSize?: Side; sourceSize?: { w: number; h: number } }>;
  meta: { image: string };
}
/** The list that DragonBones writes; its margins count from the part to the whole, and turned parts are told as they lie there. */
interface Parts {
  imagePath: string;
  SubTexture: readonly ({ name: string; x: number; y: number; width: number; height: number; rotated?: boolean } & Partial<
    Record<'frameX' | 'frameY' | 'frameWidth' | 'frameHeight', number>
  >)[];
}
/**
 * The key SubTexture alone decides for this format, and it is tried before the other one.
 */
const isParts = (json: unknown): json is Parts => typeof json === 'object' && json !== null && 'SubTexture' in json;
const ofParts = ({ imagePath, SubTexture }: Parts) => ({
  image: imagePath,
  frames: Object.fromEntries(
    SubTexture.map(({ name, x, y, rotated, frameX = 0, frameY = 0, ...part }): [string, Cut] => {
      // A Cut holds the upright size, so a turned part has its sides exchanged: one that lies
      // there 30 wide and 40 high becomes width 40, height 30.
      const [width, height] = rotated ? [part.height, part.width] : [part.width, part.height];
      // Without a frame of its own the part was not trimmed, and its upright size is the full one.
      const { frameWidth: fullWidth = width, frameHeight: fullHeight = height } = part;
      // The signs turn round: a frameX of -5 means that the part begins 5 to the right of its
      // frame's edge, hence left 5.
      return [name, { x, y, width, height, left: -frameX, top: -frameY, fullWidth, fullHeight, ...(rotated && { turned: true }) }];
    }),
  ),
});
const listed = (json: unknown): json is Listed => typeof json === 'object' && json !== null && 'frames' in json && 'meta' in json;

/**
 * Hands back an Error instead of throwing, as the loader passes errors on as answers.
 */
export function atlas(json: unknown): { image: string; frames: Record<string, Cut> } | Error {
  if (isParts(json)) return ofParts(json);
  if (!listed(json)) return new Error('no list of frames');
  // Here sizes are upright already, even for turned parts, so nothing is exchanged: a rotated
  // frame with w 40 and h 30 keeps them, though it covers 30 by 40 in the common picture. Missing
  // offsets count as 0, and a missing source size as the frame's own.
  const frames = Object.entries(json.frames).map(([name, { frame, rotated, spriteSourceSize: at, sourceSize: full }]): [string, Cut] => [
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
      ...(rotated && { turned: true }),
    },
  ]);
  return { image: json.meta.image, frames: Object.fromEntries(frames) };
}
