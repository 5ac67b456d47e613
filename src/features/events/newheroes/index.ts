// Events that come with a new hero.
import { RegAct } from '#kit';
import { ManagerCardPracGift } from './ManagerCardPracGift.ts';
import { MgrHeroNewUp } from './MgrHeroNewUp.ts';
import { MgrLoginAct, MgrPreSell } from './MgrPreSell.ts';

/** A kind of our own: no event of the tables has this panel so far. */
const LOGIN_DAYS = 155;

RegAct(70, MgrPreSell.getMe);
RegAct(102, ManagerCardPracGift.getMe);
RegAct(150, MgrHeroNewUp.getMe);
RegAct(LOGIN_DAYS, MgrLoginAct.getMe);
