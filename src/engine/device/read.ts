// Reads files in a page, by what they are to be.
import type { Loaded } from '../device.ts';
import type { Read } from './Files.ts';
import { unpack } from './ktx.ts';
import type { Progress } from './Shelf.ts';
import { decode } from './sounds.ts';

/** Seconds for which a host may keep silent. They are counted one by one: those that a phone sleeps through are not its fault. */
const PATIENCE = 20;

export const read: Read = (address, as, answer, progress) => {
  const off = new AbortController();
  let silent = 0;
  const watch = setInterval(() => ++silent === PATIENCE && off.abort(new Error('the host has fallen silent')), 1000);
  const more: Progress = (part) => {
    silent = 0;
    if (part) progress(part);
  };
  get(address, off.signal, more)
    .then((answered) => INTO[as](answered, address))
    .finally(() => clearInterval(watch))
    .then(answer, (e: unknown) => answer(e instanceof Error ? e : new Error(String(e))));
  return () => off.abort();
};

type Into = { [K in Parameters<Read>[1]]: (answered: Response, address: string) => Promise<Loaded[K]> };
/** Files of so many bytes take a while on a phone's link: of these it is known how far they are. Others come as one piece. */
const LARGE = 50_000;
const INTO: Into = {
  text: (r) => r.text(),
  json: (r) => r.json(),
  binary: async (r) => new Uint8Array(await r.arrayBuffer()),
  async picture(r) {
    const file = await r.blob();
    return createImageBitmap(file).catch(async () => unpack(new Uint8Array(await file.arrayBuffer())));
  },
  sound: async (r) => decode(await r.arrayBuffer()),
  async font(r, address) {
    const family = /([^/?]+?)(\.\w+)?(\?.*)?$/.exec(address)?.[1] ?? address;
    const face = new FontFace(family, await r.arrayBuffer());
    document.fonts.add(face); // first: the page tells only of those that it knows
    await face.load();
    return family;
  },
};

/** Tells `more` whenever something has come, and how much of the file is there, where its length is known. */
async function get(address: string, signal: AbortSignal, more: Progress) {
  const answered = await fetch(address, { signal });
  if (!answered.ok) throw new Error(`answer ${answered.status}`);
  more(0);
  const total = Number(answered.headers.get('content-length'));
  if ((total && total < LARGE) || !answered.body) return answered;
  let there = 0;
  const counted = new TransformStream<Uint8Array, Uint8Array>({
    transform(piece, to) {
      there += piece.length;
      more(total && Math.min(1, there / total)); // a packed file grows beyond its length
      to.enqueue(piece);
    },
  });
  return new Response(answered.body.pipeThrough(counted), answered);
}
