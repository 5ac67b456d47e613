// The button of a task.
import { type Button, type Claim, claim, FlowTextUtils, GameAction, type Image, LT, set } from '#kit';

/** Claims the prize, or leads to where the task is done. */
export function taskButton(button: Button, task: Claim, take: () => void, action: number, dot?: Image) {
  claim(button, task, take, dot);
  if (task.got || task.can) return;
  const go = () => (action ? GameAction.doAction(action) : FlowTextUtils.messageLocal('无#100398'));
  set(button, { label: LT('前往#100265'), disabled: false, tap: go });
}
