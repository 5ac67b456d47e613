/*
 * Hands the preview getters to the kit under fixed names, still uncalled.
 */
import { provide } from '#kit';
import './cells.ts';
import { BtnFunPre, FunPre } from './FunPre.ts';
import { LayACPreview } from './LayACPreview.ts';

provide('f_FunPre', FunPre.getMe);
provide('f_FunEnter', BtnFunPre.getMe);
provide('LayACPreview', LayACPreview.getMe);
