/*
 * Offers the windows of this feature to the rest of the program by name, and ties the actions that
 * look at a player or a shared hero to them.
 */
import { ActionID, GameAction, provide } from '#kit';
import './cells.ts';
import { LayObserv } from './LayObserv.ts';
import { MgrCardInfo } from './MgrCardInfo.ts';
import { look, MgrViewOthers } from './MgrViewOthers.ts';

provide('s_RoleViewMgr', MgrViewOthers.getMe);
provide('LayObserv', LayObserv.getMe);
provide('MgrCardInfo', MgrCardInfo.getMe);
GameAction.add({
  [ActionID.Player]: look,
  [ActionID.FarPlayer]: look,
  [ActionID.SharedHero]: ({ value = '' }) => MgrViewOthers.getMe().showHero(value),
});
