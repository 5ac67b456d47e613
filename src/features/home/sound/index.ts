// What is heard.

import { type Playing, provide } from '#kit';
import { MgrVoice } from './MgrVoice.ts';

declare module '#refs' {
  interface s_Sound {
    PlayEffVoice(name: string, cover?: boolean): Playing | undefined;
    PlayStorySoundEff(name: string): void;
    ChkStorySoundStop(): void;
    ChkPlayVoic(map?: { bgm: string }, name?: string): void;
    StopBgm(): void;
    ResumBgm(): boolean;
  }
  // needed of others
  interface s_RoleCfgMgr {
    /** Applies the player's switches before any music starts. */
    SetLoginVoice?(): void;
  }
  interface UiEvents {
    /** The player's switches: 1 turns the music off, 2 the effects. */
    Spe_SoundSeting: { nSetting: number };
  }
}
provide('s_Sound', MgrVoice.getMe);
