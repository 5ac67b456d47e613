// The client as players get it, and its gallery: built, and served together with the stand-in.
import { rmSync } from 'node:fs';
import { build, type Plugin, preview } from 'vite';
import { startStand } from '../stand/server.ts';
import { settings } from '../stand/settings.ts';

export async function serveBuilt(headers: Record<string, string> = {}) {
  const own = { emptyOutDir: false, target: 'es2022' };
  rmSync('dist', { recursive: true, force: true });
  const { NODE_ENV = 'development' } = process.env;
  process.env.NODE_ENV = 'production'; // a test run has set another, and developers' tools would come along
  await Promise.all([
    build({ logLevel: 'error', build: own }),
    build({
      configFile: false,
      logLevel: 'error',
      build: { ...own, chunkSizeWarningLimit: 3000, assetsDir: 'gallery', rolldownOptions: { input: 'gallery/index.html' } },
    }),
  ]);
  process.env.NODE_ENV = NODE_ENV;
  const stand = await startStand();
  const standIn: Plugin = {
    name: 'stand-in',
    configurePreviewServer: ({ middlewares }) => {
      for (const place of [settings.tree, settings.web])
        middlewares.use((request, response, next) => void (request.url?.startsWith(place) ? stand.web(request, response) : next()));
    },
  };
  const server = await preview({ plugins: [standIn], preview: { host: '127.0.0.1', port: 0, headers } });
  return {
    address: server.resolvedUrls?.local[0] ?? '',
    async close() {
      await server.close();
      await stand.close();
    },
  };
}
