// The line-up for a fight of the story: a task may lend a hero, and say how many go.
import type { TplStoryTask } from '#gen/tables';
import { FullFormationDef, GlobalRef, genCard, saveFull } from '#kit';

const STORY = FullFormationDef.FF_Story;
const HEROES = 2;

export function arrange({ fmtParm, mainID, subID }: TplStoryTask, saved: () => void) {
  const [card = 0, most = 6] = fmtParm;
  const lent = genCard(card, -card);
  const editor = GlobalRef.s_SetFormationMgr;
  const able = editor.hired(HEROES).filter(({ ext, playerOnlyID }) => playerOnlyID || ext.hpnow);
  editor.OpenByFmt(STORY, able, saved, {
    most,
    auto: 'adds',
    stays: (hero) => (hero === lent ? '该英雄无法下阵' : undefined),
    begin(draft) {
      for (const hero of draft.all) draft.remove(hero);
      if (lent) draft.add(lent);
    },
    save: (draft) => saveFull(draft, { param1: mainID, param2: subID }),
  });
}
