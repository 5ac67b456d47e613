// Talents, insights and assist skills of heroes.
import { provide } from '#kit';
import { LayAssistStageOdds, LayAssistStageSK } from './assist.ts';
import { LayHeroSkill } from './LayHeroSkill.ts';

provide('LayHeroSkill', LayHeroSkill.getMe);
provide('as_sktip', LayAssistStageSK.getMe);
provide('as_oddsup', LayAssistStageOdds.getMe);
