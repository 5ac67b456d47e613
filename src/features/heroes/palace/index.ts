/*
 * Makes the palace's pages known under the names by which other code asks for them, and ties an
 * action to opening the palace. It passes on each getMe without calling it. It exports nothing and
 * is imported for this effect.
 */
import { ActionID, GameAction, provide } from '#kit';
import { ManagerCardPalace } from './ManagerCardPalace.ts';
import { ManagerCardTrans } from './ManagerCardTrans.ts';
import { MgrHeroHuiTui } from './MgrHeroHuiTui.ts';
import { MgrHeroXianJi } from './MgrHeroXianJi.ts';
import { MgrPalaceGradeStar } from './MgrPalaceGradeStar.ts';
import { TipBasicHeroInfo } from './TipBasicHeroInfo.ts';

provide('s_ShenDian', ManagerCardPalace.getMe);
provide('s_ShenDianUStar', MgrPalaceGradeStar.getMe);
provide('ManagerCardTrans', ManagerCardTrans.getMe);
provide('TipBasicHeroInfo', TipBasicHeroInfo.getMe);
provide('s_CardBack', MgrHeroXianJi.getMe);
provide('s_CardRecovery', MgrHeroHuiTui.getMe);
GameAction.add({ [ActionID.FID_RKGongdian]: () => ManagerCardPalace.getMe().TurnOn() });
