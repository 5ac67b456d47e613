// Music, effects and voices.
import { Button, clock, device, GResPath, layers, MgrCmn, once, ResUtils } from '#kit';
import type { Playing } from '../../engine/device.ts';

const CLICK = 'vqty_dianji.mp3',
  /** Flies up where a finger taps. */
  SPARK = 11060,
  CITY = 'vqbg_zhucheng.mp3',
  /** An effect that is asked for again this soon is heard once. */
  REPEAT = 500;
/** Bits of the player's settings. */
const NO_MUSIC = 1,
  NO_EFFECTS = 2;

/** Plays one music at a time, effects by the name of their file, and voices that take each other's place. */
export class MgrVoice extends MgrCmn {
  static getMe = once(() => new MgrVoice());
  m_BgmPath: string | undefined;
  #music: Playing | undefined;
  #voice: Playing | undefined;
  #story: Playing | undefined;
  #started = new Map<string, number>();
  #musicOn = true;
  #effectsOn = true;

  override on = this.msgs({
    Spe_SoundSeting: ({ nSetting }) => {
      this.EnableBgm = !(nSetting & NO_MUSIC);
      this.EnableSEff = !(nSetting & NO_EFFECTS);
    },
  });
  override MgrInit() {
    layers.main.stage?.on('tap', ({ target, x, y }) => {
      if (target instanceof Button) this.PlayEffVoice(CLICK);
      const spark = ResUtils.playSkEffect(layers.alert, SPARK);
      if (spark) Object.assign(spark, { x, y, scaleX: 1.05, scaleY: 1.05 });
    });
  }

  /** With `cover`, a voice: it takes the place of the one before, and may begin again at once. */
  PlayEffVoice(name: string, cover = false): Playing | undefined {
    if (!this.#effectsOn) return undefined;
    if (cover && this.#voice) {
      this.#voice.stop();
      this.#voice = undefined;
      this.#started.delete(name);
    }
    if (!name || name === '0' || clock.now - (this.#started.get(name) ?? -REPEAT) < REPEAT) return undefined;
    this.#started.set(name, clock.now);
    const playing = device.sounds.playSound(GResPath('sound', name), () => {
      if (this.#voice === playing) this.#voice = undefined;
    });
    if (cover) this.#voice = playing;
    return playing;
  }
  PlayStorySoundEff(name: string) {
    this.#story = this.PlayEffVoice(name);
  }
  ChkStorySoundStop() {
    this.#story?.stop();
    this.#story = undefined;
  }

  /** Has the music play that belongs to a map, or has a name; else that of the home city. */
  ChkPlayVoic(map?: { bgm: string }, name = map?.bgm || CITY) {
    if (!this.#musicOn || name === this.m_BgmPath) return;
    this.m_BgmPath = name;
    this.#music = device.sounds.playMusic(GResPath('sound', name));
  }
  StopBgm() {
    this.#music?.stop();
  }
  ResumBgm() {
    this.#music?.resume();
    return this.#music !== undefined;
  }
  set EnableBgm(on: boolean) {
    if (on === this.#musicOn) return;
    this.#musicOn = on;
    device.sounds.music.muted = !on;
    if (!on) this.#music?.pause();
    else if (!this.ResumBgm()) this.ChkPlayVoic();
  }
  set EnableSEff(on: boolean) {
    if (on === this.#effectsOn) return;
    this.#effectsOn = on;
    device.sounds.effects.muted = !on;
    if (!on) device.sounds.stopAllSounds();
  }
}
