// A look at other players and their heroes.
import { MgrCmn, once, provide } from '#kit';
import './cells.ts';
import { LayObserv } from './LayObserv.ts';
import { MgrCardInfo } from './MgrCardInfo.ts';

/** Whoever asks about somebody gets to see him. */
export class MgrViewOthers extends MgrCmn {
  static getMe = once(() => new MgrViewOthers());
  override on = this.msgs({ '2.17': (seen) => seen.displayInfo && LayObserv.getMe().OpenLay(seen) });
}
provide('s_RoleViewMgr', MgrViewOthers.getMe);
provide('LayObserv', LayObserv.getMe);
provide('MgrCardInfo', MgrCardInfo.getMe);
