// Gems: their bag, what they are, and the equipment that holds them.
import { ItemEm, itemTips, provide } from '#kit';
import { TipGemDiaoKe } from './better.ts';
import { LayGemTip } from './LayGemTip.ts';
import { MgrGem } from './MgrGem.ts';
import { MgrGemChange } from './MgrGemChange.ts';
import { gemOf, MgrGemOp } from './MgrGemOp.ts';
import { RecastPanel } from './RecastPanel.ts';

// The getters are handed over uncalled, under the names by which GlobalRef can reach the screens.
provide('s_GemMgr', MgrGemOp.getMe);
provide('LayGemTip', LayGemTip.getMe);
provide('MgrGem', MgrGem.getMe);
provide('MgrGemChange', MgrGemChange.getMe);
provide('RecastPanel', RecastPanel.getMe);
provide('TipGemDiaoKe', TipGemDiaoKe.getMe);
const PLAIN = { gemonlyid: 0, lev: 0, randomattrtype: 0, randomattrval: 0 };
itemTips.add({
  [ItemEm.ItemEm_Baoshi]: (item, { hide }) => {
    // An owned gem is found by its own id and so shows its level and carving. Otherwise the tip is
    // built from the base id alone, with everything else at 0.
    const kept = MgrGemOp.getMe()
      .GetGemBag()
      .find(({ gemonlyid }) => gemonlyid === item.i64Id);
    LayGemTip.getMe().open(kept ?? gemOf({ ...PLAIN, gemitemid: item.dwBaseId }), null, true, false, hide);
  },
});
