// Music and effects in a page: silent until the player first touches it, and while nobody sees it.
import type { Channel, Clip, Loader, Playing, Sounds } from '../device.ts';
import { set } from '../set.ts';

/** Longer ones, such as voice lines, are seldom heard twice. */
const KEPT_SECONDS = 4;
const TOUCHES = ['pointerdown', 'pointerup', 'keydown'];

class Sample implements Clip {
  constructor(readonly buffer: AudioBuffer) {}
  get seconds() {
    return this.buffer.duration;
  }
}
/** Decodes a sound file; no touch is needed for that. */
export const decode = async (file: ArrayBuffer): Promise<Clip> =>
  new Sample(await new OfflineAudioContext(1, 1, 44_100).decodeAudioData(file));

/** Keeps what is wanted of a channel until there is something to be heard on. */
class Gain implements Channel {
  #node: GainNode | undefined;
  #volume = 1;
  #muted = false;
  get volume() {
    return this.#volume;
  }
  set volume(v: number) {
    this.#volume = Math.max(0, Math.min(1, v));
    this.#set();
  }
  get muted() {
    return this.#muted;
  }
  set muted(v: boolean) {
    this.#muted = v;
    this.#set();
  }
  open(context: AudioContext) {
    this.#node = new GainNode(context);
    this.#node.connect(context.destination);
    this.#set();
    return this.#node;
  }
  #set() {
    if (this.#node) this.#node.gain.value = this.#muted ? 0 : this.#volume;
  }
}

/** Decoded whole, since it has to sound at once. */
class Effect implements Playing {
  /** Takes it out of play, and gives up its file where that is still on its way. */
  drop = () => {};
  #source: AudioBufferSourceNode | undefined;
  #speed = 1;
  start(buffer: AudioBuffer, into: AudioNode, rounds: number, done: () => void) {
    this.#source = new AudioBufferSourceNode(into.context, { buffer, loop: true, playbackRate: this.#speed });
    this.#source.connect(into);
    this.#source.onended = done;
    this.#source.start(0, 0, rounds * buffer.duration);
  }
  pause() {
    this.#run(0);
  }
  resume() {
    this.#run(1);
  }
  stop() {
    this.drop();
    if (!this.#source) return;
    this.#source.onended = null;
    this.#source.stop();
  }
  #run(speed: number) {
    this.#speed = speed;
    if (this.#source) this.#source.playbackRate.value = speed;
  }
}

export class PageSounds implements Sounds {
  music = new Gain();
  effects = new Gain();
  /** Made at the first touch: browsers keep an earlier one silent, and complain. */
  #out: { context: AudioContext; effects: AudioNode } | undefined;
  /** One for all music, since phones let only those play that a touch has started. It streams: unpacked music would fill them. */
  #player = new Audio();
  #music: { paused: boolean } | undefined;
  #sounding = new Set<Effect>();
  #short = new Map<string, Sample>();

  constructor(readonly loader: Loader) {
    const player = set(this.#player, { loop: true, crossOrigin: 'anonymous' });
    player.onerror = () => loader.failed(player.src, 'no music that can be played');
    for (const touch of TOUCHES) document.addEventListener(touch, () => this.#touched(), { capture: true, passive: true });
    document.addEventListener('visibilitychange', () => this.#follow());
  }
  playMusic(path: string): Playing {
    const music = { paused: false };
    const pause = (paused: boolean) => {
      music.paused = paused;
      this.#follow();
    };
    this.#music = music;
    this.#player.src = this.loader.url(path);
    this.#follow();
    return { pause: () => pause(true), resume: () => pause(false), stop: () => pause(true) };
  }
  playSound(path: string, done = () => {}, rounds = 1): Playing {
    const effect = new Effect();
    const end = () => this.#sounding.delete(effect) && done();
    const start = (clip: Clip | undefined) => {
      if (!(clip instanceof Sample && this.#out) || document.hidden) return queueMicrotask(end); // later they would all sound at once
      if (clip.seconds < KEPT_SECONDS) this.#short.set(path, clip);
      effect.start(clip.buffer, this.#out.effects, rounds, end);
    };
    this.#sounding.add(effect);
    const short = this.#short.get(path);
    const cancel = short ? start(short) : this.loader.load(path, 'sound', start, { priority: 0 });
    effect.drop = () => {
      cancel?.();
      this.#sounding.delete(effect);
    };
    return effect;
  }
  stopAllSounds() {
    for (const effect of this.#sounding) effect.stop();
  }

  #touched() {
    this.#out ??= this.#open();
    this.#follow();
  }
  #open() {
    const context = new AudioContext();
    new MediaElementAudioSourceNode(context, { mediaElement: this.#player }).connect(this.music.open(context));
    return { context, effects: this.effects.open(context) };
  }
  /** Has the machine do what is wanted of it now. */
  #follow() {
    if (!this.#out) return;
    const { context } = this.#out;
    const sounds = !document.hidden && this.#music?.paused === false;
    if (document.hidden) this.stopAllSounds(); // half a word is of no use to whoever comes back
    (document.hidden ? context.suspend() : context.resume()).catch(() => {}); // refused during a call: the next touch tries again
    if (!sounds) this.#player.pause();
    else if (this.#player.paused) this.#player.play().catch(() => {}); // refused before a touch, too
  }
}
