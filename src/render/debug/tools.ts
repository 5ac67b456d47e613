// The tools of developers.
import { provide } from '#kit';
import './keys.ts';
import { MgrXiaoFeiGun } from './MgrXiaoFeiGun.ts';

declare module '#refs' {
  interface Slots {
    MgrXiaoFeiGun: object;
  }
}
provide('MgrXiaoFeiGun', MgrXiaoFeiGun.getMe);
