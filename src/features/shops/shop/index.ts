// The fixed shops: other features open one by its type, the player all of them from the city.
import { ActionID, GameAction, provide } from '#kit';
import './cells.ts';
import { MgrShop } from './MgrShop.ts';
import { ShopWindow } from './windows.ts';

declare module '#refs' {
  interface UiEvents {
    /** The player bought something, or may buy more again. */
    shopChanged: undefined;
  }
}
provide('s_ShopMgr', MgrShop.getMe);
GameAction.add({ [ActionID.FID_Shangdian]: () => ShopWindow.getMe().TurnOn() });
