// What all ways of taking a hero back to an earlier star share: the picker, and the popup of what has come back.
import { type EntityCard, provide } from '#kit';
import { MgrCardHuiTuiChoose } from './MgrCardHuiTuiChoose.ts';

declare module '#refs' {
  interface Slots {
    MgrCardHuiTuiChoose: MgrCardHuiTuiChoose;
    s_CardRecovery: s_CardRecovery;
    s_NewSvrCardRecovery: s_NewSvrCardRecovery;
  }
  interface MgrCardHuiTuiChoose {
    /** The kind of hero that it lists for a hero-return item. */
    ZhuanShuSign: number;
    /** For the palace (0), the event of new servers (1) or a hero-return item (2). */
    open(type?: number): void;
  }
  interface UiEvents {
    /** A line-up has changed. */
    formatrefresh: undefined;
  }
  // needed of others; without a choice they get -1 and no hero
  interface s_CardRecovery {
    ReDrawCard(card: number, hero?: EntityCard): void;
  }
  interface s_NewSvrCardRecovery {
    UpdateShowRecovery(card: number, hero?: EntityCard): void;
  }
}
provide('MgrCardHuiTuiChoose', MgrCardHuiTuiChoose.getMe);
