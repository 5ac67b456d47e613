// What a publisher says when he builds, and the page that comes of it.
import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';

/**
 * Builds the index page from a template that holds just the three marks to be filled, with the
 * given settings in the environment.
 */
const index = async (said: Record<string, string>) => {
  // The module is loaded anew for each case, after the environment is set; a cached one would keep
  // what an earlier case had said.
  vi.resetModules();
  // A name that was not given is stubbed as undefined, so a setting of the machine that runs the
  // test does not slip in.
  for (const name of ['API_HOST', 'RES_ROOT', 'RES_VERSION', 'CHANNEL', 'CHANNEL_SDK', 'SHARE_HOSTS', 'CHAT_REPORT_GAME', 'CHECK_CODE'])
    vi.stubEnv(name, said[name]);
  try {
    const { PAGES, write } = await import('../host/pages.ts');
    return write('<!--policy--> <!--sdk--> <!--settings-->', PAGES.index!);
  } finally {
    // Also when the import throws, as it does for settings that are refused.
    vi.unstubAllEnvs();
  }
};
test.each([
  ['new tables', { RES_VERSION: '2.7' }, '"resCfgVer":"2.7"'],
  ['nothing', {}, '"res":"/res/"', '"cp_pfAPIHost":"/api"', '"cver":"INTERNAL"'],
  ['an empty address', { API_HOST: '' }, '"cp_pfAPIHost":"/api"', '"cver":"INTERNAL"'],
  [
    'addresses with a stroke too many, and without one',
    { API_HOST: 'https://a.b/api/', RES_ROOT: 'https://c.d/tree' },
    '"cp_pfAPIHost":"https://a.b/api"',
    '"res":"https://c.d/tree/"',
    "script-src 'self' https://c.d;",
    "base-uri 'none'; form-action 'none'",
  ],
  ['a channel that watches the chat', { SHARE_HOSTS: 'a.b,c.d', CHAT_REPORT_GAME: '7' }, '"shareHosts":"a.b,c.d","chatReportGame":7'],
  [
    'a channel with its script',
    { CHANNEL: 'MORROW', CHANNEL_SDK: 'https://e.f/sdk.js' },
    '<script src="https://e.f/sdk.js"></script>',
    "script-src 'self' https://e.f;",
    '"cver":"MORROW"',
  ],
])('a page for %s', async (_, said, ...parts) => {
  const page = await index(said);
  // The parts are looked for one by one; their order in the page does not matter.
  for (const part of parts) expect(page).toContain(part);
});
test.each([
  ['an address without its beginning', { API_HOST: '127.0.0.1:7801/api' }, 'API_HOST=127.0.0.1:7801/api'],
  ['a number that is none', { CHECK_CODE: 'abc' }, 'CHECK_CODE=abc'],
  ['a channel without its script', { CHANNEL: 'MORROW' }, 'CHANNEL_SDK'],
])('%s is refused', async (_, said, why) => {
  await expect(index(said)).rejects.toThrow(why);
});
test.each([
  ['an address without TLS', { API_HOST: 'http://a.b/api' }, 'API_HOST=http://a.b/api'],
  ['a channel that nobody knows', { CHANNEL: 'nonsense' }, 'CHANNEL=nonsense'],
  ['what is in order', { API_HOST: 'http://127.0.0.1:7801/api', CHANNEL: 'ZAVRELH5', CHANNEL_SDK: '/sdk.js' }],
])('%s', async (_, said, ...why) => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  await index(said);
  expect(warn.mock.calls.map(([line]) => String(line).split(/: | is /)[0])).toEqual(why);
  warn.mockRestore();
});

test('every package that is installed is the one that was chosen: it has a checksum', () => {
  const { packages } = JSON.parse(readFileSync('package-lock.json', 'utf8')) as { packages: Record<string, { integrity?: string }> };
  // The empty key is the project itself, which has no checksum.
  const open = Object.keys(packages).filter((place) => place && !packages[place]?.integrity);
  expect([open, 'node_modules/pixi.js' in packages]).toEqual([[], true]);
});
