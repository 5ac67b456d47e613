// The shop of skins: each is for sale for a time, and cheaper for a shorter one.
import { provide } from '#kit';
import { FashionShop } from './FashionShop.ts';

provide('s_FashionShop', FashionShop.getMe);
