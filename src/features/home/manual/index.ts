// The manual, and the bubble that points at it.
import { homeEntries, provide } from '#kit';
import { BubbleShouce } from './BubbleShouce.ts';
import './cells.ts';
import { MgrSysGuideMain } from './MgrSysGuideMain.ts';

provide('sys_guide', MgrSysGuideMain.getMe);
provide('BubbleShouce', BubbleShouce.getMe);
homeEntries({ btnSysGuide: () => MgrSysGuideMain.getMe().TurnOn() });
