/*
 * Registers three window getters under names and ties two actions to the boss's window and the way
 * into the war.
 */
import { ActionID, GameAction, provide } from '#kit';
import { Mgr2City } from './Mgr2City.ts';
import { Mgr2CityZi1 } from './Mgr2CityZi1.ts';
import { Mgr2CityZi2 } from './Mgr2CityZi2.ts';

provide('s_SCZZ', Mgr2City.getMe);
provide('s_QDRQ', Mgr2CityZi1.getMe);
provide('s_2City', Mgr2CityZi2.getMe);
GameAction.add({
  [ActionID.FID_Qdrq]: () => Mgr2CityZi1.getMe().TurnOn(),
  [ActionID.FID_Yxzz]: () => Mgr2City.getMe().enterWar(),
});
