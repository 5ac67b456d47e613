// Sounds of the sample resource tree: plucked strings, always the same for a name.
import { chance } from '../art/brush.ts';

const RATE = 22_050;
/** How long a string sounds, in samples. */
const RING = 1.2 * RATE;
/** The deepest string. */
const DEEP = 147;
/** Five tones to an octave, over it. */
const SCALE = [0, 2, 4, 7, 9];
/** What a file plays: tones by their step in the scale, and how many come in a second. */
const TUNES: [name: RegExp, tones: number[], pace: number][] = [
  [/dianji|kaiguan/, [15], 20],
  [/shibai/, [9, 7, 5, 2], 5],
  [/shengli|shengji/, [5, 7, 10, 12, 15], 7],
  [/./, [10, 12, 15], 9],
];

/** A string that was plucked: noise that goes round in it and loses its edges. */
function pluck(out: Float32Array, at: number, step: number, noise: () => number) {
  const hz = DEEP * 2 ** (Math.floor(step / 5) + (SCALE[step % 5] ?? 0) / 12);
  const string = Float32Array.from({ length: Math.round(RATE / hz) }, () => noise() - 0.5);
  const start = Math.round(at * RATE);
  for (let i = 0; i < RING; i++) {
    const [n, next] = [i % string.length, (i + 1) % string.length];
    const tone = string[n] ?? 0;
    const place = (start + i) % out.length; // the last tones of a music ring on in its next round
    out[place] = (out[place] ?? 0) + tone * (1 - i / RING);
    string[n] = ((tone + (string[next] ?? 0)) / 2) * 0.996;
  }
}
/** Music wanders over the strings for some twenty seconds; anything else is a few tones. */
export function soundFile(path: string): Uint8Array | undefined {
  const [, name] = /^sound\/(.+)\.(?:mp3|wav)$/.exec(path) ?? [];
  if (!name) return undefined;
  const r = chance(name);
  const [, few, quick] = TUNES.find(([words]) => words.test(name))!;
  const music = name.startsWith('vqbg');
  const tones = music ? Array.from({ length: 48 }, (_, i) => (i % 8 ? 5 + Math.floor(r() * 8) : 0)) : few;
  const pace = music ? 2.4 : quick;
  const out = new Float32Array(Math.round((tones.length / pace) * RATE + (music ? 0 : RING)));
  tones.forEach((step, i) => pluck(out, i / pace, step, r));
  return wav(out);
}
function wav(tones: Float32Array) {
  const bytes = tones.length * 2;
  const file = Buffer.alloc(44 + bytes);
  file.write('RIFF    WAVEfmt                     data');
  file.writeUInt32LE(36 + bytes, 4);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20); // plain samples
  file.writeUInt16LE(1, 22); // on one channel
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34); // bits each
  file.writeUInt32LE(bytes, 40);
  tones.forEach((tone, i) => file.writeInt16LE(Math.max(-1, Math.min(1, tone)) * 32_000, 44 + i * 2));
  return file;
}
