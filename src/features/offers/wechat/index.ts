// Exclusive top-up gifts: the manager listens from the start, and brings its own icon to the home screen.
import { provide } from '#kit';
import { MgrHDWcZhuanShu } from './MgrHDWcZhuanShu.ts';

provide('MgrHDWcZhuanShu', MgrHDWcZhuanShu.getMe);
