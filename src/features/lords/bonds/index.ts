// Heroes at the lord's side.
import { provide } from '#kit';
import { JibanManager } from './JibanManager.ts';

provide('jibanManager', JibanManager.getMe);
provide('SelectJibanPanel', JibanManager.getMe);
