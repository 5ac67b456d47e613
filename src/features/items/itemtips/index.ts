// What the tips of items offer and need.
import { ItemEm, itemUses, provide, TipItm } from '#kit';
import { RandomBoxTip, TipExchangeBox } from './boxes.ts';
import { GetWayTip } from './GetWayTip.ts';
import { LayBatchUseItm } from './LayBatchUseItm.ts';
import { SItemTips, TipsWrapper } from './TipsWrapper.ts';

// SItemTips is a plain object without getMe, so it is wrapped in a function like the others.
provide('SItemTips', () => SItemTips);
provide('TipsWrapper', TipsWrapper.getMe);
provide('TipItm', TipItm.getIns);
provide('GetWayTip', GetWayTip.getMe);
provide('RandomBoxTip', RandomBoxTip.getMe);
provide('TipExchangeBox', TipExchangeBox.getMe);
provide('LayBatchUseItm', LayBatchUseItm.getMe);
// Using a box always starts at RandomBoxTip; its open() hands a box without a pool on to
// LayBatchUseItm.
itemUses.add({ [ItemEm.ItemEm_RBox]: (box) => RandomBoxTip.getMe().open(box) });
