// Runs the stand-in within the page's own server.
import type { Plugin, ViteDevServer } from 'vite';
import { settings } from './settings.ts';

type Stand = Awaited<ReturnType<typeof import('./server.ts')['startStand']>>;
/** Sources that only a new start takes in; `home.ui` numbers the icons of the home screen. What this file imports starts the whole page server anew. */
const SOURCES = /\.(stand\.ts|proto|tsv)$|\/home\.ui$|\/stand\/(?!plugin|settings)\w+\.ts$/;
const HOST_PAGE = /^\/(\w+\.html)?(\?|$)/;

/** Serves all that the client asks a server for. When the stand-in's code changes, it starts anew, and nobody has played yet. */
export function standIn(): Plugin {
  let running: Promise<Stand> | undefined;
  let over = false;
  const start = async (vite: ViteDevServer) => {
    const { startStand } = (await vite.ssrLoadModule('/stand/server.ts')) as typeof import('./server.ts');
    return startStand();
  };
  async function stop() {
    const old = running;
    running = undefined;
    await (await old?.catch(() => undefined))?.close();
  }
  return {
    name: 'stand-in',
    apply: 'serve',
    configureServer(vite) {
      const get = () => (running ??= start(vite));
      const tryIt = () => get().catch((e) => over || vite.config.logger.error(`stand-in: ${e.stack ?? e}`));
      vite.middlewares.use(async (request, response, next) => {
        const { url = '' } = request;
        if (HOST_PAGE.test(url)) tryIt(); // ready by the time that the page asks
        if (![settings.tree, settings.web].some((place) => url.startsWith(place))) return next();
        try {
          await (await get()).web(request, response);
        } catch (e) {
          next(e);
        }
      });
      vite.watcher.on('change', async (file) => {
        if (!SOURCES.test(file)) return;
        const ran = running;
        await stop();
        vite.environments.ssr.moduleGraph.invalidateAll();
        if (ran && !over) await tryIt();
      });
    },
    closeBundle() {
      over = true;
      return stop();
    },
  };
}
