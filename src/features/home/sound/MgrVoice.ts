// Music, effects and voices.
import { Button, clock, device, ESoundNames, GResPath, layers, MgrCmn, once, type Playing, ResUtils, set, type Touch } from '#kit';

const { ESoundNames_BtnSound: CLICK, ESoundNames_ZhuCheng: CITY } = ESoundNames;
/** Flies up where a finger taps. */
const SPARK = 11060;
/** An effect that is asked for again this soon is heard once. */
const REPEAT = 500;
/** What the player does not want to hear, as bits. */
const NO_MUSIC = 1;
const NO_EFFECTS = 2;

function showSpark({ x, y }: Touch) {
  const spark = ResUtils.playSkEffect(layers.alert, SPARK);
  if (spark) set(spark, { x, y, scaleX: 1.05, scaleY: 1.05 });
}
/** The app's shell plays its effects unpacked. */
const effectFile = (name: string) => GResPath('sound', device.facts.native ? name.replace('.mp3', '.wav') : name);

/**
 * Plays one music at a time, effects by the name of their file, and voices that take each other's place.
 * The device itself is silent while the game is in the background.
 */
export class MgrVoice extends MgrCmn {
  static getMe = once(() => new MgrVoice());
  m_BgmPath: string | undefined;
  m_InitedBgm: Playing | undefined;
  m_LastVoice: Playing | undefined;
  m_LastStorySound: Playing | undefined;
  /** When each effect was last started. */
  m_Sounds = new Map<string, number>();
  m_EnableBgm = true;
  m_EnableSE = true;

  override on = this.msgs({
    LoadingStage1Comp: () => layers.main.stage?.on('tap', showSpark), // tables tell how it looks
    Spe_SoundSeting: ({ nSetting }) => {
      this.EnableBgm = !(nSetting & NO_MUSIC);
      this.EnableSEff = !(nSetting & NO_EFFECTS);
    },
  });
  override MgrInit() {
    layers.main.stage?.on('tap', ({ target }) => target instanceof Button && this.PlayEffVoice(CLICK));
  }

  /** With `cover`, a voice: it takes the place of the one before, and may begin again at once. */
  PlayEffVoice(name: string, cover = false): Playing | undefined {
    if (!this.m_EnableSE) return undefined;
    if (cover && this.m_LastVoice) {
      this.m_LastVoice.stop();
      this.m_LastVoice = undefined;
      this.m_Sounds.delete(name);
    }
    if (!name || name === '0' || clock.now - (this.m_Sounds.get(name) ?? -REPEAT) < REPEAT) return undefined;
    this.m_Sounds.set(name, clock.now);
    const playing = device.sounds.playSound(effectFile(name), () => {
      if (this.m_LastVoice === playing) this.m_LastVoice = undefined;
    });
    if (cover) this.m_LastVoice = playing;
    return playing;
  }
  PlayStorySoundEff(name: string) {
    this.m_LastStorySound = this.PlayEffVoice(name);
  }
  ChkStorySoundStop() {
    this.m_LastStorySound?.stop();
    this.m_LastStorySound = undefined;
  }

  /** Has the music play that belongs to a map, or has a name; else that of the home city. */
  ChkPlayVoic(map?: { bgm: string }, name = map?.bgm || CITY) {
    if (!this.m_EnableBgm || name === this.m_BgmPath) return;
    this.m_BgmPath = name;
    this.m_InitedBgm = device.sounds.playMusic(GResPath('sound', name));
  }
  StopBgm() {
    this.m_InitedBgm?.stop();
  }
  ResumBgm() {
    this.m_InitedBgm?.resume();
    return this.m_InitedBgm !== undefined;
  }
  set EnableBgm(on: boolean) {
    if (on === this.m_EnableBgm) return;
    this.m_EnableBgm = on;
    device.sounds.music.muted = !on;
    if (!on) this.m_InitedBgm?.pause();
    else if (!this.ResumBgm()) this.ChkPlayVoic();
  }
  set EnableSEff(on: boolean) {
    if (on === this.m_EnableSE) return;
    this.m_EnableSE = on;
    device.sounds.effects.muted = !on;
    if (on) return;
    device.sounds.stopAllSounds();
    this.m_LastVoice = undefined;
  }
}
