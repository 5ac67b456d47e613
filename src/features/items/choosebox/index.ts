// Boxes whose gifts the player chooses.
import { ItemEm, itemTips, provide } from '#kit';
import { SelectTips, SelectTips1 } from './SelectTips.ts';

provide('SelectTips', SelectTips.getMe);
provide('SelectTips1', SelectTips1.getMe);
itemTips.add({ [ItemEm.ItemEm_ChooseBox]: (box) => SelectTips.getMe().open(box) });
