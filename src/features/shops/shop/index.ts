// Shops: other features open one by its type, or have a player buy what he lacks; he finds all of them in the city.
import { ActionID, GameAction, provide } from '#kit';
import { earnedGoods, MgrShop, quickBuy } from './MgrShop.ts';
import { ShopWindow } from './ShopWindow.ts';

declare module '#refs' {
  interface UiEvents {
    /** The player bought something, or may buy more again. */
    shopChanged: undefined;
  }
}
provide('s_ShopMgr', MgrShop.getMe);
provide('s_XGShop', () => earnedGoods);
provide('TipBuyItm', () => quickBuy);
GameAction.add({ [ActionID.FID_Shangdian]: ({ wanted }) => ShopWindow.getMe().openFor(wanted) });
