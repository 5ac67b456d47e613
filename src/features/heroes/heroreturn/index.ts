// What the tip of hero-return items offers.
import { ItemEm, itemUses, provide } from '#kit';
import { HeroRetTips } from './HeroRetTips.ts';

provide('HeroRetTips', HeroRetTips.getMe);
itemUses.add({ [ItemEm.ItemEm_Ret]: (item) => HeroRetTips.getMe().open(item) });
