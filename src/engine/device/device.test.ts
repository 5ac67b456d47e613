/*
 * Checks loading, request encoding, storage and held pictures without a network. Several tests use
 * slow(), where a file arrives when the test calls `arrive`, and answers run at once instead of a
 * moment later. The atlas test goes through TestDevice instead, whose files come with a step of
 * the clock. That clock is shared by the whole module, while the test that replaces fetch and the
 * timers puts both back at its end.
 */
import { expect, test, vi } from 'vitest';
import { TestDevice } from '#test/device';
import { clock } from '../clock.ts';
import type { Loaded } from '../device.ts';
import { Delivered } from './Delivered.ts';
import { Files } from './Files.ts';
import { read } from './read.ts';
import { written } from './request.ts';
import { KeptJson } from './storage.ts';

/** A loader whose files arrive when the test says so. */
function slow() {
  // Holds the latest answer function for each address; asking for an address again replaces the
  // earlier one.
  const coming = new Map<string, (content: unknown) => void>();
  const asked: string[] = [];
  const given: string[] = [];
  const lines: string[] = [];
  const loader = new Files(
    (address, _as, answer) => {
      asked.push(address);
      coming.set(address, (content) => answer(content as never));
      // Records that a file was given up while it was on its way; one that still waits in the
      // queue leaves no trace here.
      return () => given.push(address);
    },
    (run) => run(),
  );
  loader.failed = (address) => lines.push(address);
  return {
    loader,
    given,
    lines,
    asked,
    arrive: (address: string, content: unknown = 'it') => coming.get(address)?.(content),
  };
}

test('what matters most loads first, five at a time, and a failure holds nothing up', () => {
  const { loader, asked, arrive, lines } = slow();
  const got: unknown[] = [];
  // The first five begin as they are added, since places are free, so the urgent "g" can overtake
  // only "f".
  for (const path of 'abcdefg') loader.load(path, 'text', (text) => got.push([path, text]), { priority: path === 'g' ? 0 : 3 });
  expect(asked.join('')).toBe('abcde');
  arrive('a', new Error('no answer'));
  arrive('b');
  // The end of "a" frees a place for "g" with priority 0, and the end of "b" one for "f" with 3. A
  // failure frees its place just as a success does.
  expect(asked.join('')).toBe('abcdegf');
  expect(got).toEqual([
    ['a', undefined],
    ['b', 'it'],
  ]);
  loader.load('a', 'text', () => {});
  arrive('a', new Error('no answer'));
  expect(lines).toEqual(['a']);
});

test('a file is fetched once for all who want it, and given up when nobody does', () => {
  const { loader, asked, arrive, given } = slow();
  const got: string[] = [];
  const cancel = ['one', 'two'].map((who) => loader.load('x', 'text', () => got.push(who), { keep: true }));
  // The request goes on, because "two" still waits for it; so "x" is missing from `given` further
  // down.
  cancel[0]?.();
  arrive('x');
  expect([got, asked, loader.cached('x', 'text')]).toEqual([['two'], ['x'], 'it']);
  loader.release('x');
  expect(loader.cached('x', 'text')).toBeUndefined();

  // Cancelled in the same statement. Nobody else waits, so the read is given up and the callback
  // never runs.
  loader.load('y', 'text', () => got.push('never'))();
  loader.load('z', 'text', (text) => got.push(`z ${text}`));
  // Cancelling by path answers the one who waits with undefined, where the cancel function above
  // leaves its caller without an answer.
  loader.cancel('z');
  expect([got, given]).toEqual([
    ['two', 'z undefined'],
    ['y', 'z'],
  ]);
});

test('a host may take its time with a file as long as it goes on; one that has fallen silent has none', async () => {
  vi.useFakeTimers();
  const answers: unknown[] = [];
  let host: ReadableStreamDefaultController<Uint8Array> | undefined;
  // Stands in for a host whose body stays open until the test closes it. An abort has to fail the
  // stream by hand, as a real fetch would do; otherwise the reader would wait on.
  vi.stubGlobal('fetch', async (_: string, { signal }: RequestInit) => {
    const body = new ReadableStream<Uint8Array>({ start: (its) => void (host = its) });
    signal?.addEventListener('abort', () => host?.error(signal.reason));
    return new Response(body, { headers: { 'content-length': '200000' } });
  });
  // Waits 15 seconds before each piece and again after the last. The first file thus takes 45
  // seconds in all, but is never silent for longer than 15.
  const hears = async (...pieces: string[]) => {
    for (const piece of pieces) {
      await vi.advanceTimersByTimeAsync(15_000);
      host?.enqueue(new TextEncoder().encode(piece));
    }
    await vi.advanceTimersByTimeAsync(15_000);
  };
  read(
    'a',
    'text',
    (text) => answers.push(text),
    () => {},
  );
  await hears('it ', 'comes');
  host?.close();
  // Lets the promises behind the closed stream settle before the next read replaces `host`.
  await vi.advanceTimersByTimeAsync(1);
  read(
    'b',
    'text',
    (text) => answers.push(text),
    () => {},
  );
  await hears('no');
  // "b" has been silent for 15 seconds here and is still waited for. The 6 seconds that follow
  // make it 21, which is too long.
  expect(answers).toEqual(['it comes']);
  await vi.advanceTimersByTimeAsync(6000);
  expect(answers).toEqual(['it comes', new Error('the host has fallen silent')]);
  // Without these two lines the tests below would run with the false fetch and a clock that stands
  // still.
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test('one rule rewrites every path of the tree', () => {
  const { loader, asked } = slow();
  loader.root = 'https://files/res/';
  loader.address = (path) => `${path}?v=2`;
  // Both paths are rewritten, but the leading stroke keeps the second from getting the root.
  expect(['~a.png', '/a.png'].map((path) => loader.url(path))).toEqual(['https://files/res/a.png?v=2', '/a.png?v=2']);
  for (const path of ['ui/a.png', '/b.png', 'data:,c']) loader.load(path, 'text', () => {});
  // "data:,c" has a scheme, so it gets neither the root nor the "?v=2".
  expect(asked).toEqual(['https://files/res/ui/a.png?v=2', '/b.png?v=2', 'data:,c']);
});

test('an atlas brings its picture from beside it, a frame later', () => {
  const device = new TestDevice({
    'ui/shop.json': {
      frames: {
        'bg.png': {
          frame: { x: 2, y: 3, w: 40, h: 30 },
          rotated: true,
          spriteSourceSize: { x: 5, y: 6, w: 40, h: 30 },
          sourceSize: { w: 50, h: 60 },
        },
      },
      meta: { image: 'shop.png' },
    },
    'ui/shop.png': { width: 64, height: 64 },
    'ui/bad.json': {},
  });
  const got: (Loaded['atlas'] | undefined)[] = [];
  device.loader.load('ui/shop.json', 'atlas', (atlas) => got.push(atlas));
  device.loader.load('ui/bad.json', 'atlas', (atlas) => got.push(atlas));
  // Nothing may arrive within the call itself. One step of the clock then brings the list and the
  // picture that it names.
  expect(got).toEqual([]);
  clock.step();
  expect(got).toEqual([
    {
      picture: { width: 64, height: 64 },
      frames: { 'bg.png': { x: 2, y: 3, width: 40, height: 30, left: 5, top: 6, fullWidth: 50, fullHeight: 60, turned: true } },
    },
    undefined,
  ]);
  // A list that can be read but has no frames counts as a failure of the atlas's own path.
  expect(device.failures).toEqual(['ui/bad.json']);
});

test('questions carry their data safely', () => {
  const data = { name: '关羽&admin=1', empty: undefined, on: true };
  // The address has a query already, so the data is joined with "&". The "&" and "=" inside the
  // name are escaped and cannot begin a field of their own, and the undefined field is left out.
  expect(written('/a?x=1', { data })).toEqual(['/a?x=1&name=%E5%85%B3%E7%BE%BD%26admin%3D1&on=true', { cache: 'no-store' }]);
  expect(String(written('/a', { data, post: true })[1].body)).toBe('name=%E5%85%B3%E7%BE%BD%26admin%3D1&on=true');
});

test('what cannot be stored lasts as long as the page; what is damaged counts as absent', () => {
  // JSON that was cut off in the middle, to be read as absent instead of throwing.
  const kept = new Map([['old', '{"half":']]);
  const storage = new KeptJson(() => ({
    getItem: (key) => kept.get(key) ?? null,
    setItem() {
      throw new Error('full');
    },
    removeItem: (key) => kept.delete(key),
  }));
  // setItem throws on each call, so the value read back cannot come from the store. The bigint is
  // there because plain JSON.stringify refuses one.
  storage.set('flags', [1, 2n ** 60n]);
  expect([storage.get('flags'), storage.get('old')]).toEqual([[1, 2n ** 60n], undefined]);
});

test('a picture is loaded while somebody shows it, once for all, and not again when all is redrawn', () => {
  const { loader, asked, arrive, given } = slow();
  const pictures = new Delivered(loader);
  const [one, two, size] = [{}, {}, { width: 8, height: 8 }];
  const got: unknown[] = [];
  pictures.hold('icon/a.png', one, (picture) => got.push(picture));
  // Dropped before it has arrived, so there is no delay: the load is cancelled at once.
  pictures.drop('icon/a.png', one);
  expect(given).toEqual(['icon/a.png']);
  // The second request for this path, and one for both owners; each of them hears of the arrival.
  for (const who of [one, two]) pictures.hold('icon/a.png', who, (picture) => got.push(picture));
  arrive('icon/a.png', size);
  expect(got).toEqual([size, size]);
  for (const who of [one, two]) pictures.drop('icon/a.png', who);
  // Nobody holds the picture now, but no time has passed since the drop, so the same object comes
  // back without a request.
  expect(pictures.hold('icon/a.png', one, () => {})).toBe(size);
  pictures.drop('icon/a.png', one);
  // Well beyond the second for which an unused picture is kept; the next hold finds nothing and
  // asks a third time.
  clock.step(5000);
  expect(pictures.hold('icon/a.png', one, () => {})).toBeUndefined();

  pictures.hold('icon/gone.png', one, () => {});
  arrive('icon/gone.png', new Error('answer 404'));
  pictures.drop('icon/gone.png', one);
  // The failure is remembered apart from the owners: though the entry was dropped, this hold falls
  // within the minute's rest and asks for nothing. So "icon/gone.png" is listed once below.
  pictures.hold('icon/gone.png', two, () => {});
  expect(asked).toEqual(['icon/a.png', 'icon/a.png', 'icon/a.png', 'icon/gone.png']);
});
