// A shop where goods become cheaper for everybody the more often they are bought.
import { provide } from '#kit';
import { MgrHappyShop } from './MgrHappyShop.ts';
import { MgrHSRecord } from './MgrHSRecord.ts';

provide('s_HappyShop', MgrHappyShop.getMe);
provide('s_HappyShopRecord', MgrHSRecord.getMe);
