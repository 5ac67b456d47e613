import { provide } from '#kit';
import { TykBox } from './TykBox.ts';

provide('TykBox', TykBox.getMe);
