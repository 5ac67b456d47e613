// Serves the host pages, and has them built, from one template.
import { readFileSync } from 'node:fs';
import { basename, resolve } from 'node:path';
import type { IndexHtmlTransform, Plugin } from 'vite';
import type { GameArgs } from '../src/frame/GameArguments.ts';
import { settings } from '../stand/settings.ts';
import { isPublic, PAGES, write } from './pages.ts';

const { beginner: BEGINNER } = settings;
const file = (name: string) => resolve(`${name}.html`);
/** The page that an address or a file stands for. */
function pageAt(path: string, more?: GameArgs) {
  const name = basename(path, '.html'),
    page = PAGES[name];
  if (!page || path !== file(name)) return undefined;
  return write(readFileSync('host/page.html', 'utf8'), { ...page, gameArgs: { ...page.gameArgs, ...more } });
}
/** Who plays on this machine without saying a name has just begun; the story is for such players alone. */
function local(address: string): GameArgs {
  const player = new URL(address, 'http://localhost').searchParams.get('username') ?? BEGINNER;
  return { urlVal: `?username=${BEGINNER}`, ...(!player.startsWith(BEGINNER) && { skipIS: 'true' }) };
}

/** The features come while the player sees the loading screen, and run when that has time for them. */
const preload: IndexHtmlTransform = {
  order: 'post',
  handler: (_, { bundle = {} }) =>
    Object.keys(bundle)
      .filter((file) => /\/features-.*\.js$/.test(file))
      .map((file) => ({ tag: 'link', injectTo: 'body', attrs: { rel: 'preload', as: 'script', crossorigin: true, href: `./${file}` } })),
};

export const hostPages = (): Plugin => ({
  name: 'host-pages',
  transformIndexHtml: preload,
  config: () => ({ build: { rolldownOptions: { input: Object.keys(PAGES).filter(isPublic).map(file) } } }),
  resolveId: (id) => (pageAt(id) ? id : undefined),
  load: (id) => pageAt(id),
  configureServer(server) {
    server.middlewares.use(async (request, response, next) => {
      const address = request.url ?? '/',
        path = address.split('?')[0] ?? '/',
        page = pageAt(resolve(`.${path === '/' ? '/index.html' : path}`), local(address));
      if (!page) return next();
      response.setHeader('content-type', 'text/html');
      response.end(await server.transformIndexHtml(path, page));
    });
  },
});
