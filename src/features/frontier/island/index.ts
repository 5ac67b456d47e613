// The island of monsters.
import { ActionID, GameAction, provide } from '#kit';
import { MgrIsland } from './MgrIsland.ts';

// Provides MgrIsland under a fixed name and opens it by its action.
provide('s_XiongShouDao', MgrIsland.getMe);
GameAction.add({ [ActionID.FID_XiongShouDao]: () => MgrIsland.getMe().TurnOn() });
