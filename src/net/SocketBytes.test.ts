/*
 * Drives the socket by hand, without a network: the factory given to SocketBytes makes a Wire,
 * whose events a test fires when it wants them. The newest wire stands last in wires, heard
 * gathers what the socket emits, and lines what is logged. A wire's close() just notes the call,
 * so a test that needs the closing event has to fire it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Link } from '../engine/device.ts';
import { set } from '../engine/set.ts';
import { logger } from '../utils/log/Logger.ts';
import { SocketBytes } from './SocketBytes.ts';

/** A WebSocket in the test's hands. */
class Wire implements Link {
  binaryType = '';
  readyState = 1;
  sent: number[] = [];
  closed = false;
  #runs: Record<string, (event: never) => void> = {};
  constructor(readonly address: string) {}
  send(bytes: Uint8Array) {
    // Six bytes of head come first, so this is the whole payload where a test writes a single
    // byte.
    this.sent.push(bytes[6]!);
  }
  close() {
    this.closed = true;
  }
  addEventListener(type: string, run: (event: never) => void) {
    this.#runs[type] = run;
  }
  fire(type: string, event: object = {}) {
    this.#runs[type]?.(event as never);
  }
  /** A frame of one byte each. */
  serve(...bytes: number[]) {
    // Each frame has the length 1, five zeros, the byte, and a zero that fills it up to eight; all
    // go in one message.
    this.fire('message', { data: Uint8Array.from(bytes.flatMap((b) => [1, 0, 0, 0, 0, 0, b, 0])).buffer });
  }
}
let wires: Wire[];
let heard: unknown[];
let lines: unknown[];
let socket: SocketBytes;
const { write } = logger;
beforeEach(() => {
  [wires, heard, lines] = [[], [], []];
  logger.write = (...line) => lines.push(line.at(-1));
  socket = new SocketBytes((address) => {
    if (address.includes(' ')) throw new SyntaxError('no address');
    wires.push(new Wire(address));
    return wires.at(-1)!;
  });
  socket.on('socket_bytes_connect', () => heard.push('opened'));
  socket.on('socket_bytes_close', (event) => heard.push(['lost', event]));
  socket.on('socket_io_error', () => heard.push('failed'));
  socket.on('socket_bytes_update', (payload) => heard.push(payload.readByte()));
  set(socket, { host: 'game', port: 7001 });
});
afterEach(() => void (logger.write = write));
const connect = () => {
  // This does nothing while a link is open, so the old one has to be reset or lost before.
  socket.DoConnect();
  wires.at(-1)!.fire('open');
  return wires.at(-1)!;
};

test('the first hundred payloads wait for the link and go out before anything else', () => {
  for (let n = 1; n <= 101; n++) socket.Write(Uint8Array.of(n));
  const wire = connect();
  expect(heard).toEqual(['opened']);
  socket.Write(Uint8Array.of(200));
  expect(wire.sent).toEqual([...Array.from({ length: 100 }, (_, n) => n + 1), 200]);
  // The socket still counts as open, but 201 is kept because of this state. Losing a link leaves
  // the queue alone, as reset() does not, so the next wire gets it.
  wire.readyState = 2; // it closes, and its event is still to come
  socket.Write(Uint8Array.of(201));
  wire.fire('close');
  expect([wire.sent.at(-1), connect().sent]).toEqual([200, [201]]);
});

test('the address follows the page; without host or port nothing is opened', () => {
  connect();
  socket.reset();
  socket.secure = true;
  connect();
  socket.reset();
  socket.port = 0;
  socket.DoConnect();
  expect(wires.map((w) => w.address)).toEqual(['ws://game:7001', 'wss://game:7001']);
});

test('a link that was replaced is closed and never heard of again', () => {
  const old = connect();
  socket.reset();
  const next = connect();
  heard = [];
  old.serve(1);
  old.fire('close');
  next.serve(2);
  next.fire('close', { code: 1006 });
  expect(heard).toEqual([2, ['lost', { code: 1006 }]]);
  expect([old.closed, socket.IsConnected]).toEqual([true, false]);
});

test('a peer that speaks something else costs the link', () => {
  const wire = connect();
  wire.serve(1, 13, 3);
  expect([heard, socket.IsConnected]).toEqual([['opened', 1, 13, 3], true]);
  // The reader throws, and the link is shut at once, before any closing event. The 4 comes too
  // late, so heard keeps its four entries.
  wire.fire('message', { data: new Uint8Array(64).fill(255).buffer });
  wire.serve(4);
  expect([heard.length, wire.closed, socket.IsConnected]).toEqual([4, true, false]);
  expect(lines).toHaveLength(2); // the address, the peer
});

test('an address that cannot be opened counts as a lost link', () => {
  socket.host = 'not a host';
  socket.DoConnect();
  expect(heard).toEqual(['failed']);
});
