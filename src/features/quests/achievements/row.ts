// The row of an achievement, in all lists.
import { Cmd, cell, claim, GameAction, html, inFull, LT, ShowCoinStr, StrReplaceByParm, sendOnce, showIcon } from '#kit';
import { type Achieved, lockOf } from '../Achievements.ts';

/** How far the player is, and where he is to get; large numbers are short. */
export function progress({ tpl: { type, cnt4Cpl }, val }: Pick<Achieved, 'tpl' | 'val'>) {
  return { now: ShowCoinStr(inFull(type, Math.min(val, cnt4Cpl))), goal: ShowCoinStr(inFull(type, cnt4Cpl)) };
}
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
  const { now, goal } = progress(one);
  showIcon(k.icon, tpl.rwd[0]);
  k.htmlName.html = html`【${tpl.achname}】${LT('成就点')}+${tpl.achpoint}`;
  k.htmlDesc.html = html`${StrReplaceByParm(tpl.name, goal)}（${now}/${goal}）`;
  k.valprog.value = Math.min(1, val / tpl.cnt4Cpl);
  claim(k.btnget, one, () => claimAchievement(tpl.index), undefined, GameAction.way(tpl.gameactionID));
  k.imgTip.visible = waits(one);
  k.btnget.visible = !lock || got;
  k.imglock.visible = k.labLock.visible = lock !== '' && !got;
  k.labLock.text = `${lock}\n${LT('解锁')}`;
});
