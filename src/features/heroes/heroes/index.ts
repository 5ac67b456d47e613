// The heroes' list and the window of one hero.
import { homeEntries, provide } from '#kit';
import { HeroBase } from './HeroBase.ts';
import { HeroFrame } from './HeroFrame.ts';
import { HeroStar } from './HeroStar.ts';
import { MgrCardStore } from './MgrCardStore.ts';
import { MgrHeroLay } from './MgrHeroLay.ts';
import { MgrHeroReburn } from './reborn.ts';

// These names get the getMe function itself and not its result, so registering them builds nothing
// yet.
provide('s_CardFMgr', HeroFrame.getMe);
provide('s_CardBagMgr', MgrCardStore.getMe);
provide('MgrHeroLay', MgrHeroLay.getMe);
provide('HeroBase', HeroBase.getMe);
provide('HeroStar', HeroStar.getMe);
provide('s_CardReburn', MgrHeroReburn.getMe);
// The frame is looked up at the tap, and a second tap closes it again.
homeEntries({ btnAibo: () => HeroFrame.getMe().SwitchOnOff() });
