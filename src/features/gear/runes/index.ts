// Runes: books with attributes and skills of their own, two to a hero. The player recasts, merges and raises them.
import { ItemEm, itemTips, provide, SkyBook } from '#kit';
import { LayBookChange } from './LayBookChange.ts';
import { LayBookMerage } from './LayBookMerage.ts';
import { MgrBook } from './MgrBook.ts';
import { RuneSkillPanel, RuneSkillPanelLeadrole } from './RuneSkillPanel.ts';
import { RuneBreakTip, RuneTips } from './RuneTips.ts';

provide('s_BookMgr', MgrBook.getMe);
provide('s_BookMerage', LayBookMerage.getMe);
provide('RuneTips', RuneTips.getMe);
provide('RuneBreakTip', RuneBreakTip.getMe);
provide('LayBookChange', LayBookChange.getMe);
provide('RuneSkillPanel', RuneSkillPanel.getMe);
provide('RuneSkillPanelLeadrole', RuneSkillPanelLeadrole.getMe);
itemTips.add({ [ItemEm.ItemEm_Tianshu]: (item, { canOper }) => item instanceof SkyBook && RuneTips.getMe().open(item, canOper) });
