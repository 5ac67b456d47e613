// What the client asks of the machine that it runs on. The page provides it; tests bring their own.

/** Content of a loaded file, by what it is read as. */
export interface Loaded {
  text: string;
  json: unknown;
  binary: Uint8Array<ArrayBuffer>;
  picture: Bitmap;
  atlas: Atlas;
  sound: Clip;
  /** Name of the family that a font file brings. */
  font: string;
}
/** A picture with its pixels; in Node only its size. */
export interface Bitmap {
  width: number;
  height: number;
}
/** Pictures cut from a common one. */
export interface Atlas {
  picture: Bitmap;
  frames: Record<
    string,
    { x: number; y: number; width: number; height: number; left: number; top: number; fullWidth: number; fullHeight: number }
  >;
}
/** A sound that is ready to be played. */
export interface Clip {
  seconds: number;
}

export interface LoadHow {
  /** Lower ones load first, 0 to 4. */
  priority?: number;
  /** Keeps the content under its path until it is released. */
  keep?: boolean;
  progress?: (part: number) => void;
}
/** Files of the resource tree. One that fails gives nothing, is logged once, and does not stop the rest. */
export interface Loader {
  /** Where the tree stands; every path is relative to it unless it has a scheme. */
  root: string;
  /** Rewrites every relative path before it is asked for: variants, versions. */
  address: (path: string) => string;
  /** Tells of each file that failed. */
  failed: ((address: string) => void) | undefined;
  /** `done` runs once, later than this call; the function returned cancels it. */
  load<K extends keyof Loaded>(path: string, as: K, done: (content: Loaded[K] | undefined) => void, how?: LoadHow): () => void;
  cached<K extends keyof Loaded>(path: string, as: K): Loaded[K] | undefined;
  release(path: string): void;
}
export interface WebRequest {
  /** Becomes the query of a GET, and the form of a POST; a ready text goes as it is. */
  data?: Record<string, string | number | boolean | undefined> | string;
  post?: boolean;
}
/** A sound while it plays. */
export interface Playing {
  volume: number;
  stop(): void;
  pause(): void;
  resume(): void;
}
export interface Sounds {
  musicVolume: number;
  soundVolume: number;
  musicMuted: boolean;
  soundMuted: boolean;
  /** One music at a time, round after round. Nothing is heard before the player's first tap. */
  playMusic(path: string): Playing;
  stopMusic(): void;
  playSound(path: string, done?: () => void, rounds?: number): Playing;
  stopAllSounds(): void;
}
/** Small things kept on this device between visits. */
export interface Storage {
  get(key: string): unknown;
  set(key: string, value: unknown): void;
  remove(key: string): void;
}
/** Facts that do not change while the page lives. */
export interface DeviceFacts {
  system: 'ios' | 'android' | 'wp' | 'mac' | 'pc';
  mobile: boolean;
  /** The page runs inside a native shell. */
  native: boolean;
  astc: boolean;
  /** Height of the notch, in stage pixels. */
  safeTop: number;
}
export interface Device {
  loader: Loader;
  sounds: Sounds;
  storage: Storage;
  facts: DeviceFacts;
  /** Milliseconds since 1970. */
  now(): number;
  /** Text of an answer; fails on no answer and on error codes. */
  request(address: string, how?: WebRequest): Promise<string>;
  copy(text: string): Promise<boolean>;
  /** Loads the whole client anew. */
  reload(): void;
}
/** The machine in use; `main.ts` or a test fills it before anything else runs. */
export const device = {} as Device;
