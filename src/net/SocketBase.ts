// The link to one server at a time. What its bytes mean is left to the subclass.
import type { Link } from '../engine/device.ts';
import { Emitter } from '../engine/events.ts';
import type { ArrayByte } from '../utils/ArrayByte.ts';
import { logger } from '../utils/log/Logger.ts';

interface EventSocket {
  /** The link is open, and what waited for it has been sent. */
  socket_bytes_connect: undefined;
  /** With the closing event of the link. */
  socket_bytes_close: unknown;
  socket_io_error: undefined;
  /** Once for each payload, in order. */
  socket_bytes_update: ArrayByte;
}
const KEPT = 100;

export abstract class SocketBase extends Emitter<EventSocket> {
  host = '';
  port = 0;
  /** TLS, as the page itself was loaded. */
  secure = false;
  #link: Link | undefined;
  #open = false;
  #kept: Uint8Array[] = [];

  constructor(private readonly make: (address: string) => Link) {
    super();
  }
  /** A payload as it travels. */
  protected abstract CreateSendByte(payload: Uint8Array): Uint8Array<ArrayBuffer>;
  /** A reader for a new link: it gives the payloads that some more bytes complete, and throws when nothing sound can follow. */
  protected abstract reader(): (bytes: Uint8Array<ArrayBuffer>) => Iterable<ArrayByte>;

  get IsConnected() {
    return this.#open;
  }
  DoConnect() {
    if (this.#open || !this.host || !this.port) return;
    this.#drop();
    const address = `${this.secure ? 'wss' : 'ws'}://${this.host}:${this.port}`;
    logger.info(this.secure ? ` connect websocket to url ${address}` : ` connect to ${this.host}:${this.port}`);
    try {
      this.#listen((this.#link = this.make(address)));
    } catch (e) {
      logger.error(`no link to ${address}: ${e}`);
      this.emit('socket_io_error');
    }
  }
  DoClose() {
    if (!this.#open) return;
    this.#open = false;
    this.#link?.close();
  }
  /** Sends a payload; while the link is down, the first hundred wait for it. */
  Write(payload: Uint8Array) {
    if (this.#open && this.#link?.readyState === 1) this.#link.send(this.CreateSendByte(payload));
    else if (this.#kept.length < KEPT) this.#kept.push(payload);
  }
  /** Forgets the link and all that waits; nobody hears of it any more. */
  reset() {
    this.#kept = [];
    this.#drop();
  }

  #drop() {
    const old = this.#link;
    this.#link = undefined;
    this.#open = false;
    old?.close();
  }
  #listen(link: Link) {
    const Resolve = this.reader();
    const current = () => this.#link === link;
    const live = () => current() && this.#open;
    link.binaryType = 'arraybuffer';
    link.addEventListener('open', () => {
      if (!current()) return;
      this.#open = true;
      for (const payload of this.#kept.splice(0)) this.Write(payload);
      this.emit('socket_bytes_connect');
    });
    link.addEventListener('message', ({ data }) => {
      if (!live() || !(data instanceof ArrayBuffer)) return;
      try {
        for (const payload of Resolve(new Uint8Array(data))) {
          this.emit('socket_bytes_update', payload);
          if (!live()) return;
        }
      } catch (e) {
        logger.error(`the link to ${this.host}:${this.port} is closed: ${e}`);
        this.DoClose();
      }
    });
    link.addEventListener('error', () => {
      if (!current()) return;
      this.#open = false;
      this.emit('socket_io_error');
    });
    link.addEventListener('close', (event) => {
      if (!current()) return;
      this.#drop();
      this.emit('socket_bytes_close', event);
    });
  }
}
