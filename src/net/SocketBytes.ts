// The link to one server at a time: payloads go out framed, and come in whole.
import type { Link } from '../engine/device.ts';
import type { ArrayByte } from '../utils/ArrayByte.ts';
import { logger } from '../utils/log/Logger.ts';
import { FrameReader, toFrame } from './frame.ts';

export interface SocketEvents {
  opened(): void;
  /** Once for each payload, in order. */
  received(payload: ArrayByte): void;
  /** The link closed, with its event, or failed. */
  lost(event?: unknown): void;
}
const KEPT = 100;

export class SocketBytes {
  host = '';
  port = 0;
  /** TLS, as the page itself was loaded. */
  secure = false;
  #link: Link | undefined;
  #open = false;
  #kept: Uint8Array[] = [];
  #make: (address: string) => Link;
  #on: SocketEvents;

  constructor(make: (address: string) => Link, on: SocketEvents) {
    this.#make = make;
    this.#on = on;
  }
  get IsConnected() {
    return this.#open;
  }
  DoConnect() {
    if (this.#open || !this.host || !this.port) return;
    this.#drop();
    const address = `${this.secure ? 'wss' : 'ws'}://${this.host}:${this.port}`;
    logger.info(this.secure ? ` connect websocket to url ${address}` : ` connect to ${this.host}:${this.port}`);
    try {
      this.#listen((this.#link = this.#make(address)));
    } catch (e) {
      logger.error(`no link to ${address}: ${e}`);
      this.#on.lost();
    }
  }
  DoClose() {
    if (!this.#open) return;
    this.#open = false;
    this.#link?.close();
  }
  /** Sends a payload; while the link is down, the first hundred wait for it. */
  Write(payload: Uint8Array) {
    if (this.#open) this.#link?.send(toFrame(payload));
    else if (this.#kept.length < KEPT) this.#kept.push(payload);
  }
  /** Forgets the link and all that waits; nobody hears of it any more. */
  reset() {
    this.#kept = [];
    this.#drop();
  }

  /** A payload that cannot be handled costs itself, not the link. */
  #hand(payload: ArrayByte) {
    try {
      this.#on.received(payload);
    } catch (e) {
      logger.error(e);
    }
  }
  #drop() {
    const old = this.#link;
    this.#link = undefined;
    this.#open = false;
    old?.close();
  }
  #listen(link: Link) {
    const frames = new FrameReader(),
      current = () => this.#link === link,
      live = () => current() && this.#open;
    link.binaryType = 'arraybuffer';
    link.addEventListener('open', () => {
      if (!current()) return;
      this.#open = true;
      for (const payload of this.#kept.splice(0)) this.Write(payload);
      this.#on.opened();
    });
    link.addEventListener('message', ({ data }) => {
      if (!live() || !(data instanceof ArrayBuffer)) return;
      try {
        for (const payload of frames.read(new Uint8Array(data))) {
          this.#hand(payload);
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
      this.#on.lost();
    });
    link.addEventListener('close', (event) => {
      if (!current()) return;
      this.#drop();
      this.#on.lost(event);
    });
  }
}
