/*
 * Registers the online-reward manager's getter and loads its list cell.
 */
import { provide } from '#kit';
import { MgrOnlineRwd } from './MgrOnlineRwd.ts';
import './OnlineRwdCell.ts';

provide('p_OnlineRwd', MgrOnlineRwd.getMe);
