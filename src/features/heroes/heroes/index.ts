// The heroes' list and the window of one hero.
import { type EntityCard, homeEntries, provide } from '#kit';
import { HeroBase } from './HeroBase.ts';
import { HeroFrame } from './HeroFrame.ts';
import { HeroStar } from './HeroStar.ts';
import { MgrCardStore } from './MgrCardStore.ts';
import { MgrHeroLay } from './MgrHeroLay.ts';

declare module '#refs' {
  interface Slots {
    s_CardFMgr: Panel;
    HeroBase: Panel;
    HeroStar: Panel;
  }
  interface s_CardBagMgr extends Panel {
    /** The order in which heroes are listed. */
    SortShowArr(heroes: readonly EntityCard[]): EntityCard[];
  }
  interface MgrHeroLay extends Panel {
    refresh(): void;
  }
}
provide('s_CardFMgr', HeroFrame.getMe);
provide('s_CardBagMgr', MgrCardStore.getMe);
provide('MgrHeroLay', MgrHeroLay.getMe);
provide('HeroBase', HeroBase.getMe);
provide('HeroStar', HeroStar.getMe);
homeEntries({ btnAibo: () => HeroFrame.getMe().SwitchOnOff() });
