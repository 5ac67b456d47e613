// The event of the koi.
import { provide } from '#kit';
import { ManagerKoi } from './ManagerKoi.ts';

provide('s_JingLiMgr', ManagerKoi.getMe);
