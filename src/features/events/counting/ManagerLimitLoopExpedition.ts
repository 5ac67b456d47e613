import { once } from '#kit';
import { CountEvent } from './CountEvent.ts';
import { bonus } from './MgrLoopQFight.ts';

const EXPEDITIONS = 9;
/** Stages of the expedition have other rewards. */
export class ManagerLimitLoopExpedition extends CountEvent {
  static getMe = once(() => new ManagerLimitLoopExpedition({ type: EXPEDITIONS }));
  getExtraNeedCountByExpedition = () => bonus(EXPEDITIONS, 247, 0);
}
