// What the player gets for robbing often.
import { TplRaiderTask } from '#gen/tables';
import { duobao3UI } from '#gen/ui';
import { type Claim, cell, claim, MgrCmn, once, rows, sorted } from '#kit';
import { Ask, raid } from './Raid.ts';

interface Task extends Claim {
  tpl: TplRaiderTask;
  val: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    RobTaskCell: Task;
  }
}
/**
 * Sorting puts claimed tasks last, those ready to claim first among the rest, and equals by index,
 * so a prize that waits is at the top.
 */
export class RaiderTaskManager extends MgrCmn<duobao3UI> {
  static getMe = once(() => new RaiderTaskManager(duobao3UI));
  override DrawUI() {
    const tasks = rows(TplRaiderTask).map((tpl) => ({ tpl, ...raid().progress(tpl) }));
    this.ui.listTasks.array = sorted(
      tasks,
      ({ got }) => got,
      ({ can }) => !can,
      ({ tpl }) => tpl.index,
    );
  }
}
cell('RobTaskCell', (k, task) => {
  const { tpl, val, can } = task;
  k.htmlDesc.html = tpl.desc;
  k.rwds.array = tpl.rwds;
  // Counts can run past the goal: 7 robberies for a task of 5 give a full bar, and the label reads
  // 5/5.
  k.proTask.value = Math.min(1, val / tpl.time);
  k.labProgress.text = `${Math.min(val, tpl.time)}/${tpl.time}`;
  // `can` stays true after the claim, so btnGo does not return for a finished task.
  k.btnGet.visible = can;
  k.btnGo.visible = !can;
  claim(k.btnGet, task, () => raid().ask(Ask.task, { param1: tpl.index }), k.imgTip);
  k.btnGo.tap = () => RaiderTaskManager.getMe().TurnOff();
});
