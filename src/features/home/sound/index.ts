// What is heard.

import { provide } from '#kit';
import { MgrVoice } from './MgrVoice.ts';

declare module '#refs' {
  interface UiEvents {
    /** The player's switches: 1 turns the music off, 2 the effects. */
    Spe_SoundSeting: { nSetting: number };
  }
}
provide('s_Sound', MgrVoice.getMe);
