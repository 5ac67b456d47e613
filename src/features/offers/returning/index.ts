// Who comes back after a long pause finds a window of his own: rewards, packs and a pass.
import { provide } from '#kit';
import { MgrHuiGui } from './MgrHuiGui.ts';

provide('s_HuiGui', MgrHuiGui.getMe);
