// Offers that the server makes when something happens in play: each is there for some hours, and shows itself once.
import { ButtonIdDefine, once, provide } from '#kit';
import { EncounterWindow } from './EncounterWindow.ts';

/** Some offers come again, others never do: each kind has its window and its icon. */
export const encounters = once(() => new EncounterWindow(0, ButtonIdDefine.BID_Qiyu, 'RedEm_HRwd', '奇遇礼包'));
export const lastChances = once(() => new EncounterWindow(1, ButtonIdDefine.BID_QiangZheBaoZang, 'RedEm_R38', '强者宝藏'));

provide('s_QiYu', encounters);
provide('s_QiYuLimit', lastChances);
