// The client as players get it, and its gallery: built, and served as a publisher would, below a path of his host. The stand-in
// has a host of its own, as the real servers have.
import { readFileSync, rmSync } from 'node:fs';
import { createServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join, normalize } from 'node:path';
import { build } from 'vite';
import { startStand } from '../stand/server.ts';
import { settings } from '../stand/settings.ts';
import { buildClient } from './client.ts';

const PLACE = '/games/client/';
const TYPES: Record<string, string> = { '.html': 'text/html', '.js': 'text/javascript', '.css': 'text/css' };

/**
 * Port 0 lets the system choose a free one, so the origin is known only once the server listens.
 */
async function listen(answer: RequestListener) {
  const server = createServer(answer);
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready));
  return {
    origin: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    // `close` alone waits for connections that are still open; dropping them right after lets it
    // finish.
    close: () => new Promise((done) => server.close(done).closeAllConnections()),
  };
}

/**
 * The order matters: the servers must listen before the builds, since their origin with its chosen
 * port is written into the pages. `policy` gets that origin, so that it can allow requests to it.
 */
export async function serveBuilt(policy?: (servers: string) => string) {
  const stand = await startStand();
  const servers = await listen((request, response) => {
    // The pages come from another port and so from another origin; without this header the browser
    // would keep the answers from them.
    response.setHeader('access-control-allow-origin', '*');
    stand.web(request, response);
  });
  Object.assign(process.env, {
    RES_ROOT: servers.origin + settings.tree,
    API_HOST: servers.origin + settings.web.slice(0, -1),
    CHANNEL: 'INTERNAL',
  });
  // Both builds write into dist/ at the same time. It is emptied once here and by neither of them,
  // or one could delete what the other has just written.
  rmSync('dist', { recursive: true, force: true });
  await Promise.all([
    buildClient({ emptyOutDir: false }),
    build({
      base: './',
      configFile: false,
      define: { 'import.meta.env.VITE_TREE': JSON.stringify(process.env.RES_ROOT) },
      logLevel: 'error',
      build: {
        emptyOutDir: false,
        target: 'es2022',
        chunkSizeWarningLimit: 3000,
        assetsDir: 'gallery',
        rolldownOptions: { input: 'gallery/index.html' },
      },
    }),
  ]);
  const files = await listen(({ url = '' }, response) => {
    // The query is cut off and `..` resolved before the path is compared with PLACE.
    // `/games/client/?a=1` becomes `/games/client/`, and thus `index.html` in dist/.
    const path = normalize(decodeURIComponent(url.split('?')[0] ?? ''));
    const file = path.endsWith('/') ? `${path}index.html` : path;
    if (policy) response.setHeader('content-security-policy', policy(servers.origin));
    response.setHeader('content-type', TYPES[extname(file)] ?? 'application/octet-stream');
    try {
      // A path outside PLACE ends like a file that can't be read, with 404, so a page that asks at
      // the root of the host shows up.
      if (!file.startsWith(PLACE)) throw new Error('elsewhere');
      response.end(readFileSync(join('dist', file.slice(PLACE.length))));
    } catch {
      response.writeHead(404).end();
    }
  });
  return {
    address: files.origin + PLACE,
    close: () => Promise.all([files.close(), servers.close(), stand.close()]),
  };
}
