/// <reference types="vite/client" />
// The stand-in: platform host, resource host, login server and game server in one process, for this machine only.
import { readFileSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { promisify } from 'node:util';
import { gzip as pack } from 'node:zlib';
import { WebSocketServer } from 'ws';
import { Codec } from '../src/net/codec.ts';
import './common.ts'; // before those of the features
import { answerCall } from './feature.ts';
import { gameTalk } from './game.ts';
import { loginTalk } from './login.ts';
import { Peer, type Talk } from './Peer.ts';
import { settings } from './settings.ts';
import { treeFile } from './tree.ts';
import { openWeb } from './web.ts';
import { World } from './world.ts';

// Eager, so the features' stand modules run while this one loads, and what they add to shared
// lists is there before any role is made.
import.meta.glob('../src/**/*.stand.ts', { eager: true });

/** Files that travel packed, as any web server has it. */
const TEXTS = /\.(json|proto)\b/;
const gzip = promisify(pack);
const BEAT = 10_000;
/**
 * One mebibyte, 1,048,576 bytes: textOf gives up on a request body beyond it.
 */
const LONGEST = 1 << 20;

export async function startStand() {
  const source = JSON.parse(readFileSync(new URL('../gen/messages.json', import.meta.url), 'utf8'));
  const codec = new Codec(source);
  const world = new World(codec);
  // Both sockets must be listening before openWeb runs, since their ports are known only then and
  // go into the server list.
  const login = await open(codec, loginTalk(world));
  const game = await open(codec, gameTalk(world));
  const ports = { login: login.port, game: game.port };
  openWeb(world, ports);
  /** Who has been silent since the last one is gone. */
  const beat = () => {
    // Dropping a peer does not take it out of its set here; the close handler in open() does that
    // once the socket has closed.
    for (const peer of [...login.peers, ...game.peers])
      if (peer.alive) peer.check();
      else peer.drop();
  };
  const beats = setInterval(beat, BEAT);

  async function web(request: IncomingMessage, response: ServerResponse) {
    let answer: Uint8Array | string | undefined;
    try {
      const { pathname, searchParams } = new URL(request.url ?? '/', 'http://localhost');
      const path = decodeURIComponent(pathname);
      // Awaited inside the try, so that a file that fails to load ends as a 404 too, not as an
      // unhandled rejection.
      if (path.startsWith(settings.tree)) answer = await treeFile(path.slice(settings.tree.length));
      else if (path.startsWith(settings.web)) answer = answerCall(path.slice(settings.web.length), searchParams, await textOf(request));
    } catch (e) {
      console.warn(`stand-in: ${request.url} fails: ${e}`);
    }
    // Compared with undefined, because an empty text is still an answer and gets 200.
    response.statusCode = answer === undefined ? 404 : 200;
    response.setHeader('cache-control', 'no-cache');
    // "bytes=100-199" gives from "100" and to "199"; without a header, or in another form such as
    // "bytes=-500", from stays undefined and the whole file goes out. Both are strings, so a start
    // of "0" counts as given.
    const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '') ?? [];
    if (answer instanceof Uint8Array && from) {
      // The header's end is inclusive and subarray's is not, hence the 1: 100-199 yields 100
      // bytes.
      const part = answer.subarray(Number(from), to ? Number(to) + 1 : undefined); // some browsers play no other music
      response.statusCode = 206;
      response.setHeader('content-range', `bytes ${from}-${Number(from) + part.length - 1}/${answer.length}`);
      return void response.end(part);
    }
    if (!answer || !TEXTS.test(request.url ?? '') || !request.headers['accept-encoding']?.includes('gzip'))
      return void response.end(answer);
    response.setHeader('content-encoding', 'gzip');
    response.end(await gzip(answer));
  }
  return {
    world,
    web,
    ports,
    beat,
    close() {
      // A running interval would keep the process alive.
      clearInterval(beats);
      return Promise.all([login.close(), game.close()]);
    },
  };
}

async function textOf(request: IncomingMessage) {
  const pieces: Buffer[] = [];
  let length = 0;
  for await (const piece of request) {
    // Counted before the piece is kept, so no more than LONGEST is ever stored; the error lands in
    // web's catch.
    length += piece.length;
    if (length > LONGEST) throw new RangeError('a request without end');
    pieces.push(piece);
  }
  // Joined before decoding, as a character of several bytes may be split between two pieces.
  return Buffer.concat(pieces).toString();
}
/** A socket server on a free port of the loopback address. */
async function open(codec: Codec, talk: (peer: Peer) => Talk) {
  const peers = new Set<Peer>();
  const server = new WebSocketServer({ host: '127.0.0.1', port: 0 });
  // With port 0 the system picks a free one, which address() can tell only after this event.
  await new Promise((ready) => server.once('listening', ready));
  server.on('connection', (socket) => {
    const peer = new Peer(socket, codec, talk);
    peers.add(peer);
    socket.on('close', () => peers.delete(peer));
  });
  return {
    peers,
    port: (server.address() as AddressInfo).port,
    close() {
      // The server's close does not end open connections but waits for them, so they have to be
      // dropped first.
      for (const peer of peers) peer.drop();
      return new Promise((done) => server.close(done));
    },
  };
}
