// What the client asks of the machine that it runs on. The page provides it; tests bring their own.

/** Content of a loaded file, by what it is read as. */
export interface Loaded {
  text: string;
  json: unknown;
  binary: Uint8Array<ArrayBuffer>;
  picture: Bitmap;
  atlas: Atlas;
  sound: Clip;
  /** Name of the family that a font file brings: the file's own, without its ending. */
  font: string;
}
/** A picture with its pixels; in Node only its size. */
export interface Bitmap {
  width: number;
  height: number;
}
/** Where a picture lies in a common one, and where in its own frame, whose empty edges were cut off. */
export interface Cut {
  x: number;
  y: number;
  width: number;
  height: number;
  left: number;
  top: number;
  fullWidth: number;
  fullHeight: number;
  /** It lies on its side in the common picture, its head to the right. */
  turned?: boolean;
}
/** Pictures cut from a common one, in the order of their file. */
export interface Atlas {
  picture: Bitmap;
  frames: Record<string, Cut>;
}
/** A sound that is ready to be played. */
export interface Clip {
  seconds: number;
}

export interface LoadHow {
  /** Lower ones load first, 0 to 4; 1 unless told. */
  priority?: number;
  /** Keeps the content under its path until it is released. */
  keep?: boolean;
  /** Told of the part that is there, from 0 to 1. */
  progress?: (part: number) => void;
}
/** Files of the resource tree. One that fails gives nothing, is told of once, and does not stop the rest. */
export interface Loader {
  /** Where the tree stands; every path is relative to it unless it has a scheme. */
  root: string;
  /** Rewrites every relative path before it is asked for: variants, versions. */
  address: (path: string) => string;
  /** Told of each file that failed, once. */
  failed: (address: string, why: string) => void;
  /** Where a file lies, for what the page fetches by itself. */
  url(path: string): string;
  /** `done` runs once, later than this call; the function returned cancels it. */
  load<K extends keyof Loaded>(path: string, as: K, done: (content: Loaded[K] | undefined) => void, how?: LoadHow): () => void;
  /** Gives up what is on its way from a path: those who wait for it get nothing. */
  cancel(path: string): void;
  cached<K extends keyof Loaded>(path: string, as: K): Loaded[K] | undefined;
  /** Forgets what was kept of a path. */
  release(path: string): void;
}
export interface WebRequest {
  /** Becomes the query of a GET, and the form of a POST; a ready text goes as it is. */
  data?: Record<string, string | number | boolean | undefined> | string;
  post?: boolean;
  /** A ready text is said to be JSON. Other hosts must allow that. */
  json?: boolean;
}
export interface Channel {
  /** From 0 to 1. */
  volume: number;
  muted: boolean;
}
/** A sound while it plays. */
export interface Playing {
  stop(): void;
  pause(): void;
  resume(): void;
}
export interface Sounds {
  music: Channel;
  effects: Channel;
  /** One music at a time, round after round. Nothing is heard before the player's first tap. */
  playMusic(path: string): Playing;
  /** `done` runs when it has ended by itself, or could not be played; not when it was stopped. */
  playSound(path: string, done?: () => void, rounds?: number): Playing;
  stopAllSounds(): void;
}
/** Small things kept on this device between visits. */
export interface Storage {
  get(key: string): unknown;
  set(key: string, value: unknown): void;
  remove(key: string): void;
}
export interface DeviceFacts {
  system: 'ios' | 'android' | 'wp' | 'mac' | 'pc';
  browser: 'safari' | 'weixin' | 'qq' | 'mqq' | 'unknown';
  mobile: boolean;
  /** The page runs inside a native shell. */
  native: boolean;
  /** The page came over TLS, and its links are to go over it, too. */
  secure: boolean;
  /** Nobody on the way reads what the page asks its own host: it came over TLS, or from this machine. */
  trusted: boolean;
  /** Compressed pictures of that kind need no unpacking. */
  astc: boolean;
}
/** A link to a server that carries whole messages both ways: what is used of a WebSocket. */
export interface Link {
  binaryType: string;
  /** 1 while it is open; a link that closes says so before its event does. */
  readonly readyState: number;
  send(bytes: Uint8Array<ArrayBuffer>): void;
  close(): void;
  addEventListener(type: 'open' | 'error', run: () => void): void;
  addEventListener(type: 'close', run: (event: unknown) => void): void;
  addEventListener(type: 'message', run: (event: { data: unknown }) => void): void;
}
export interface Device {
  loader: Loader;
  sounds: Sounds;
  storage: Storage;
  facts: DeviceFacts;
  /** Milliseconds since 1970, counted evenly while the client runs, whatever becomes of the machine's clock. */
  now(): number;
  /** Text of an answer; fails on no answer and on error codes. */
  request(address: string, how?: WebRequest): Promise<string>;
  /** Unpacks a zlib file; fails on one that was cut or changed on its way. */
  unpack(file: Uint8Array<ArrayBuffer>): Promise<Uint8Array<ArrayBuffer>>;
  /** Opens a link to a server; throws when that is no address. */
  connect(address: string): Link;
  /** Whether the text is on the clipboard now. */
  copy(text: string): Promise<boolean>;
  /** Plays a silent film over the stage. `done` runs once: at its end, when it fails, or after a tap that skips it. */
  playVideo(path: string, done: () => void, skips?: boolean): void;
  /** Runs a script of the resource tree, if its content has that SHA-256, in base64. */
  runScript(path: string, sha: string): Promise<void>;
  /** A box of the system; everything waits until the player has read it. */
  alert(text: string): void;
  /** Loads the whole client anew. */
  reload(): void;
}
/** The machine in use; `main.ts` or a test fills it before anything else runs. */
export const device = {} as Device;
