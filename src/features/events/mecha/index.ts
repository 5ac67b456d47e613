/*
 * Provides the getter of the mecha event's manager under the key s_Robotwar.
 */
import { provide } from '#kit';
import { ManagerRobotWar } from './ManagerRobotWar.ts';

provide('s_Robotwar', ManagerRobotWar.getMe);
