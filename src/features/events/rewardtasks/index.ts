/*
 * On import, hands the window's getter to provide under s_KaoShang.
 */
import { provide } from '#kit';
import { MgrKaoShang } from './MgrKaoShang.ts';

provide('s_KaoShang', MgrKaoShang.getMe);
