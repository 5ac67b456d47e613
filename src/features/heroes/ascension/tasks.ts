// Star tasks: from a star on, heroes rise by ten steps, each with a price and a gift of its own.
import { TplCardStar, TplCardStarTask } from '#gen/tables';
import { BitUtils, type Cost, type EntityCard, GlobalData, getMaxIns, type IdCount, lastLevel, levelCap, row } from '#kit';

/** From this star on. */
export const ASCENDS = 11;

export const tasksOf = (card: number) => (row(TplCardStar, { id: card })?.task ?? []).flatMap((id) => row(TplCardStarTask, { id }) ?? []);
export const currentOf = ({ CardID, Task }: EntityCard) => tasksOf(CardID)[BitUtils.getOneNum(Task)];

export const choosy = ({ itemCost3 }: TplCardStarTask) => itemCost3.filter(Boolean);
/** Where any of several items will do, what goes of each; the first also stands for what is missing. */
function anyOf(task: TplCardStarTask): Cost[] {
  const held = choosy(task).map((id) => GlobalData.GetBag.GetItemCnt(id));
  const missing = Math.max(0, task.itemCost3Num - held.reduce((sum, have) => sum + have, 0));
  let left = task.itemCost3Num - missing;
  return choosy(task).map((itemID, n) => {
    const goes = Math.min(left, held[n] ?? 0);
    left -= goes;
    return { itemID, cost: n ? goes : goes + missing };
  });
}
export const itemsOf = (task: TplCardStarTask): Cost[] => [
  ...[...task.itemCost1, ...task.itemCost2].map(({ id: itemID, cnt: cost }) => ({ itemID, cost })),
  ...anyOf(task),
];
/** Those of several that go, each as often as it does. */
export const takenOf = (task: TplCardStarTask) => anyOf(task).flatMap(({ itemID = 0, cost }) => Array<number>(cost).fill(itemID));

/** The highest level that the tasks which he has done allow him, in the last grade of his star. */
export const capOf = ({ CardID, Star, Lev, Task }: EntityCard) => levelCap({ CardID, Star, Lev, Task, GLev: getMaxIns(Star) });
/** What a task brings, "name_value|…" as rows tell it; with the cap before it, also the one that follows. */
export const giftsOf = ({ levMax, desc }: TplCardStarTask, cap = 0) => [
  ...(Number(levMax) && cap < lastLevel()
    ? [{ name: '等级上限', value: cap ? `${cap} → ${Math.min(cap + Number(levMax), lastLevel())}` : `+${levMax}` }]
    : []),
  ...(!desc ? [] : desc.split('|')).map((pair) => {
    const [name = '', value = ''] = pair.split('_');
    return { name, value };
  }),
];
/** The skills that a hero can choose among, each at the best level that any of his tasks offers; one may offer several. */
export function skillsOf(tasks: readonly TplCardStarTask[]) {
  const best = new Map<number, IdCount & { task: number }>();
  for (const { id: task, optBuff } of tasks)
    for (const skill of optBuff) if (skill.cnt > (best.get(skill.id)?.cnt ?? 0)) best.set(skill.id, { ...skill, task });
  return [...best.values()].sort((a, b) => a.id - b.id);
}
