// Star tasks: from a star on, heroes rise by ten steps, each with a price and a gift of its own.
import { TplCardStar, TplCardStarTask } from '#gen/tables';
import { BitUtils, type Cost, type EntityCard, GlobalData, type IdCount, row } from '#kit';

/** From this star on. */
export const ASCENDS = 11;

export const tasksOf = (card: number) => (row(TplCardStar, { id: card })?.task ?? []).flatMap((id) => row(TplCardStarTask, { id }) ?? []);
export const currentOf = ({ CardID, Task }: EntityCard) => tasksOf(CardID)[BitUtils.getOneNum(Task)];

/** Everything that one of several items may pay. */
const heldOf = (ids: readonly number[]) => ids.reduce((sum, id) => sum + GlobalData.GetBag.GetItemCnt(id), 0);
export const choosy = ({ itemCost3 }: TplCardStarTask) => itemCost3.filter(Boolean);
export const itemsOf = ({ itemCost1, itemCost2 }: TplCardStarTask): Cost[] =>
  [...itemCost1, ...itemCost2].map(({ id: itemID, cnt: cost }) => ({ itemID, cost }));
/** What any of some items may pay, all of them counted together. */
export function anyOf(task: TplCardStarTask): Cost | undefined {
  const [itemID] = choosy(task);
  return itemID ? { itemID, cost: task.itemCost3Num, have: heldOf(choosy(task)) } : undefined;
}
/** One for each that goes. */
export const takenOf = (task: TplCardStarTask) =>
  choosy(task)
    .flatMap((id) => Array<number>(Math.min(task.itemCost3Num, GlobalData.GetBag.GetItemCnt(id))).fill(id))
    .slice(0, task.itemCost3Num);

/** "name_value|…", as rows tell what a task brings. */
export const giftsOf = ({ levMax, desc }: TplCardStarTask) => [
  ...(Number(levMax) ? [{ name: '等级上限', value: `+${levMax}` }] : []),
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
