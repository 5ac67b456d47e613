// What the treasure turntable offers and needs.
import { provide } from '#kit';
import { MgrTanBao } from './MgrTanBao.ts';

provide('MgrTanBao', MgrTanBao.getMe);
