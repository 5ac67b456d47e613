/*
 * Offers the flower manager as s_Rose and opens the rose panel for the Flowers action.
 */
import { ActionID, GameAction, provide } from '#kit';
import { MgrFlower, PanelRosePal } from './MgrFlower.ts';

provide('s_Rose', MgrFlower.getMe);
GameAction.add({ [ActionID.Flowers]: () => PanelRosePal.getMe().TurnOn() });
