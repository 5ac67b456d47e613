// A festival that pays money for tasks; a floating button of the home screen leads there.
import { homeEntries, provide } from '#kit';
import { MgrQQRedPack } from './MgrQQRedPack.ts';

provide('MgrQQRedPack', MgrQQRedPack.getMe);
homeEntries({ btnQQHongbao: () => MgrQQRedPack.getMe().TurnOn() });
