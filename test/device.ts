// The machine as tests see it: files from a map or a folder, answers a frame later, sounds that are only noted down.
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { inflateSync } from 'node:zlib';
import { WebSocket } from 'ws';
import { clock } from '../src/engine/clock.ts';
import { Files, type Read } from '../src/engine/device/Files.ts';
import { KeptJson } from '../src/engine/device/storage.ts';
import type { Channel, Device, DeviceFacts, Link, Loaded, Playing, Sounds, WebRequest } from '../src/engine/device.ts';

/** By path: text, bytes, or what the file holds as it is to arrive. A file that is not there fails. */
export type FilesByPath = Record<string, unknown>;
type Bytes = Uint8Array<ArrayBuffer>;

const soon = (run: () => void) => clock.once(1, {}, run);
const bytes = (content: unknown): Bytes =>
  content instanceof Uint8Array
    ? new Uint8Array(content)
    : new TextEncoder().encode(typeof content === 'string' ? content : JSON.stringify(content));
const text = (content: unknown) => (typeof content === 'string' ? content : new TextDecoder().decode(bytes(content)));
const size = (content: unknown) => {
  if (content instanceof Uint8Array && content[0] === 0x89) {
    const head = new DataView(content.buffer, content.byteOffset);
    return { width: head.getUint32(16), height: head.getUint32(20) }; // of a PNG
  }
  return { width: 100, height: 100, ...(typeof content === 'object' && content) };
};
const INTO: { [K in Parameters<Read>[1]]: (content: unknown, address: string) => Loaded[K] } = {
  text,
  json: (content) => (typeof content === 'string' || content instanceof Uint8Array ? JSON.parse(text(content)) : content),
  binary: bytes,
  picture: size,
  sound: () => ({ seconds: 1 }),
  font: (_, address) => address.replace(/.*\/|\.\w+$/g, ''),
};

class NotedSounds implements Sounds {
  music: Channel = { volume: 1, muted: false };
  effects: Channel = { volume: 1, muted: false };
  /** The music that was asked for last, and whether it is to be heard. */
  track = { path: '', on: false };
  /** Every effect that was started. */
  started: string[] = [];
  #sounding = new Set<Playing>();
  playMusic(path: string): Playing {
    const track = { path, on: true };
    const turn = (on: boolean) => () => {
      track.on = on;
    };
    this.track = track;
    return { stop: turn(false), pause: turn(false), resume: turn(true) };
  }
  /** Each takes a second. */
  playSound(path: string, done = () => {}, rounds = 1): Playing {
    const sound: Playing = { stop: () => void this.#sounding.delete(sound), pause() {}, resume() {} };
    this.started.push(path);
    this.#sounding.add(sound);
    clock.once(1000 * rounds, sound, () => {
      if (this.#sounding.delete(sound)) done();
    });
    return sound;
  }
  stopAllSounds() {
    this.#sounding.clear();
  }
}

export class TestDevice implements Device {
  /** Addresses of all files that were read, in order. */
  loaded: string[] = [];
  /** Paths that do not load even though they are there. */
  broken = new Set<string>();
  failures: string[] = [];
  copied = '';
  videos: string[] = [];
  scripts: string[] = [];
  alerts: string[] = [];
  reloads = 0;

  loader = new Files((address, as, answer) => {
    answer(this.#read(address, as));
    return () => {};
  }, soon);
  sounds = new NotedSounds();
  #kept = new Map<string, string>();
  storage = new KeptJson(() => ({
    getItem: (key) => this.#kept.get(key) ?? null,
    setItem: (key, value) => this.#kept.set(key, value),
    removeItem: (key) => this.#kept.delete(key),
  }));
  facts: DeviceFacts = { system: 'pc', browser: 'unknown', mobile: false, native: false, secure: false, trusted: true, astc: false };
  now = Date.now;

  /** The files by path, or the folder that holds them. */
  constructor(readonly files: FilesByPath | string = {}) {
    this.loader.failed = (address) => this.failures.push(address);
  }
  // all of it own properties, so that `Object.assign(device, it)` takes them over
  /** Put the web server's answers here. */
  request = async (address: string, _how?: WebRequest): Promise<string> => {
    throw new Error(`nobody answers ${address}`);
  };
  unpack = async (file: Bytes) => new Uint8Array(inflateSync(file));
  /** Real links, also to a server in the test itself. */
  connect = (address: string): Link => new WebSocket(address);
  copy = async (words: string) => {
    this.copied = words;
    return true;
  };
  playVideo = (path: string, done: () => void) => {
    this.videos.push(path);
    soon(done);
  };
  runScript = async (path: string) => void this.scripts.push(path);
  alert = (words: string) => void this.alerts.push(words);
  reload = () => void this.reloads++;

  #read<K extends Parameters<Read>[1]>(address: string, as: K): Loaded[K] | Error {
    const path = address.replace(/\?.*/, '');
    this.loaded.push(address);
    try {
      const found = typeof this.files === 'string' ? readFileSync(join(this.files, path)) : this.files[path];
      return found === undefined || this.broken.has(path) ? new Error('not there') : INTO[as](found, path);
    } catch (e) {
      return new Error(String(e));
    }
  }
}
