// What a player sees before he has a role: pictures, a fight that is told, and pictures again.
import { juqing2UI, juqingUI } from '#gen/ui';
import { GlobalRef, LoginDefine, notify, onForget, provide, SpiriteHttpValue, stageMgr } from '#kit';
import { JuQingField } from './JuQingField.ts';
import { LayJuQing } from './LayJuQing.ts';

const STORY = 100;
let told = false;
onForget(() => (told = false));
/** Role creation follows in any case, also where a part of the story is missing. */
export const StoryIntro = {
  play() {
    if (told) return; // who comes back from a lost link is in the middle of it, or makes his role
    told = true;
    const { s_FunEntry, s_FightFieldMgr } = GlobalRef;
    const field = JuQingField.getMe();
    const last = new LayJuQing(juqing2UI, () => {
      stageMgr.SetLayShield(false);
      if (LoginDefine.road !== 'playing') GlobalRef.LayCreatePlayer?.TurnOn(); // who lost his link meanwhile has made his role by now
    });
    notify('SpeAnalyze', { event: SpiriteHttpValue.EVENT_SHOW_INTRO_STORY });
    if (s_FightFieldMgr) s_FunEntry?.HideByOrder(s_FightFieldMgr, true);
    stageMgr.SetLayShield(true);
    new LayJuQing(juqingUI, () => {
      field.Lay2OpenOnEnd = last;
      if (!field.play(STORY)) last.TurnOn();
    }).TurnOn();
  },
};
provide('JuQingField', JuQingField.getMe);
provide('StoryIntro', () => StoryIntro);
