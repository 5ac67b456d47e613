// The story: chapters with maps to walk over, and tasks to solve there.
import { homeEntries, provide } from '#kit';
import { GXHJChooseLv } from './GXHJChooseLv.ts';
import { StoryCombatField } from './StoryCombatField.ts';
import { StoryMainManager } from './StoryMainManager.ts';
import { StoryMapManager } from './StoryMapManager.ts';

provide('m_Story', StoryMainManager.getMe);
provide('m_StoryMap', StoryMapManager.getMe);
provide('m_StoryField', StoryCombatField.getMe);
provide('GXHJChooseLv', GXHJChooseLv.getMe);
homeEntries({ btnStory: () => StoryMainManager.getMe().TurnOn() });
