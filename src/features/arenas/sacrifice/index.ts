/*
 * Provides the altar as `s_WSjisi` and opens it for `FarWorship`.
 */
import { ActionID, GameAction, provide } from '#kit';
import { Mgrwsjisi } from './Mgrwsjisi.ts';

provide('s_WSjisi', Mgrwsjisi.getMe);
GameAction.add({ [ActionID.FarWorship]: () => Mgrwsjisi.getMe().TurnOn() });
