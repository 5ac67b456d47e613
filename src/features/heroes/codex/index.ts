// The codex of all heroes, with the preview of each and his legend.
import { provide } from '#kit';
import { LayHeroFSkill } from './LayHeroFSkill.ts';
import { LayHeroTuJian } from './LayHeroTuJian.ts';
import { MgrTuJian } from './MgrTuJian.ts';
import { TipHeroStory } from './TipHeroStory.ts';

provide('s_CardTujianMgr', MgrTuJian.getMe);
provide('LayHeroTuJian', LayHeroTuJian.getMe);
provide('LayHeroFSkill', LayHeroFSkill.getMe);
provide('TipHeroStory', TipHeroStory.getMe);
