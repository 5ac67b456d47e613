/*
 * Registers the film window and opens it from its home button.
 */
import { homeEntries, provide } from '#kit';
import { MgrLayADPrize } from './MgrLayADPrize.ts';

provide('MgrLayADPrize', MgrLayADPrize.getMe);
homeEntries({ btnTreaAD: () => MgrLayADPrize.getMe().TurnOn() });
