// What explains skills.
import { provide } from '#kit';
import './RuneTipSkillBox.ts';
import { SkillTips } from './SkillTips.ts';

// Passes the getter uncalled, so registering does not itself ask for the tips.
provide('SkillTips', SkillTips.getMe);
