// The row of an achievement, in all lists.

import type { TblAch } from '#gen/tables';
import { Cmd, cell, claim, GameAction, html, inFull, LT, ShowOf, ShowPrice, StrReplaceByParm, sendOnce, showIcon } from '#kit';
import { type Achieved, lockOf } from '../Achievements.ts';

/** What it asks for, with its number. */
export const asked = ({ type, cnt4Cpl, name }: TblAch) => StrReplaceByParm(name, ShowPrice(inFull(type, cnt4Cpl)));
/** How much of that the player has. */
export const progress = ({ tpl: { type, cnt4Cpl }, val }: Achieved) => ShowOf(inFull(type, Math.min(val, cnt4Cpl)), inFull(type, cnt4Cpl));
/**
 * A reached achievement in a locked volume does not wait, so no dot lures the player to something
 * he cannot claim. The books use the same test for their tabs.
 */
export const waits = (one: Achieved) => one.can && !one.got && !lockOf(one);
export const claimAchievement = (nIndex: number) => sendOnce(Cmd.claimAchievement, { nIndex });

declare module '#gen/ui' {
  interface CellRecords {
    AchListBox: Achieved;
  }
}
cell('AchListBox', (k, one) => {
  const { tpl, val, got } = one;
  const lock = lockOf(one);
  showIcon(k.icon, tpl.rwd[0]);
  k.htmlName.html = html`【${tpl.achname}】${LT('成就点')}+${tpl.achpoint}`;
  k.htmlDesc.html = html`${asked(tpl)}（${progress(one)}）`;
  // Progress can exceed the goal, so 30 of 10 is held at a full bar.
  k.valprog.value = Math.min(1, val / tpl.cnt4Cpl);
  claim(k.btnget, one, () => claimAchievement(tpl.index), undefined, GameAction.way(tpl.gameactionID));
  k.imgTip.visible = waits(one);
  // The button and the lock exclude each other: a claimed achievement keeps its button even under
  // a lock, any other locked one shows the lock.
  k.btnget.visible = !lock || got;
  k.imglock.visible = k.labLock.visible = lock !== '' && !got;
  k.labLock.text = `${lock}\n${LT('解锁')}`;
});
