import { once } from '#kit';
import { bonus, CountEvent } from './CountEvent.ts';

const EXPEDITIONS = 9;
/** Global value: whether its stages have other rewards. */
const REWARDS = 247;
export class ManagerLimitLoopExpedition extends CountEvent {
  static getMe = once(() => new ManagerLimitLoopExpedition({ type: EXPEDITIONS }));
  getExtraNeedCountByExpedition = () => bonus(EXPEDITIONS, REWARDS, 0);
}
