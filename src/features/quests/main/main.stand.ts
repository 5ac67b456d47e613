// The main quest on the stand-in server.
import { TblMainTask } from '#gen/tables';
import { row, rows } from '#kit';
import { Deed, deeds } from '#stand/deeds';
import { stand } from '#stand/feature';
import { player } from '#stand/player';
import { seasonings } from '#stand/seasoned';

const MAIN = 1;
const UNDONE = 1;
/** Where the player is: the task's number, 0 when none is left. */
export const mainQuest = stand<{ task: number }>((me) => {
  const done = me.of(deeds);
  const count = (task: number) => done.ever(row(TblMainTask, task)?.type ?? 0);
  const entry = (taskid: number) => ({ id: taskid, taskid, tasktype: MAIN, insnum: count(taskid) });
  return {
    state: { task: 1 },
    sync: {
      '9.1': ({ task }) => ({ infos: task ? [{ id: task, taskid: task, tasktype: MAIN }] : [] }),
      '9.2': ({ task }) => (task ? { infos: [entry(task)] } : undefined),
    },
    on: {
      '9.3'({ taskid }, s) {
        const tpl = row(TblMainTask, taskid);
        if (!tpl || taskid !== s.task || count(taskid) < tpl.condition) return UNDONE;
        me.of(player).give(...tpl.rwd);
        s.task = tpl.nextTask;
        return { code: 0, parm1: taskid };
      },
    },
  };
});
/** A seasoned player has the last of the stages ahead of him. */
seasonings.push(({ me }) => {
  me.of(mainQuest).task = rows(TblMainTask).findLast(({ type }) => type === Deed.Stage)?.id ?? 0;
});
