// What players say about the tournament of their own server.
import { once } from '#kit';
import { MgrBarrage } from './MgrBarrage.ts';

export class ManagerBarrageChild extends MgrBarrage {
  static override getMe = once(() => new ManagerBarrageChild());
}
