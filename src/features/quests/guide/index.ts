/*
 * Hands the getMe functions of the four pages to provide, each under its name, without calling
 * them here.
 */
import { provide } from '#kit';
import { MgrHelper } from './MgrHelper.ts';
import { MgrHeroHelper } from './MgrHeroHelper.ts';
import { MgrQuestion } from './MgrQuestion.ts';
import { MgrResHelper } from './MgrResHelper.ts';

provide('s_helper', MgrHelper.getMe);
provide('MgrHeroHelper', MgrHeroHelper.getMe);
provide('MgrResHelper', MgrResHelper.getMe);
provide('MgrQuestion', MgrQuestion.getMe);
