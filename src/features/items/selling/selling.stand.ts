// The lords' equipment goes all at once.
import { TblItem } from '#gen/tables';
import { ItemEm, row } from '#kit';
import { Refusal } from '#stand/Bag';
import { stand } from '#stand/feature';
import { resources } from '#stand/goods';
import { player } from '#stand/player';

const SELL_ALL = 3;

export const sellingServer = stand(() => ({
  state: {},
  on: {
    '3.179': ({ optype }, _, push, me) => {
      if (optype !== SELL_ALL) return;
      const p = me.of(player);
      const sold = [...p.bag.items().values()].flatMap((item) => {
        const tpl = row(TblItem, item.dwBaseID);
        return tpl?.type === ItemEm.ItemEm_Wuqi && tpl.subType === ItemEm.ItemEm_Sub_LordEquip ? { item, tpl } : [];
      });
      for (const { item, tpl } of sold) {
        p.give(...resources(tpl.meltMat).map((gain) => ({ ...gain, cnt: gain.cnt * item.dwCount })));
        p.bag.take(item, item.dwCount);
      }
      // what is returned would go out as "3.180", the answer of the forge, which has this command as well
      push('2.6', { maincmd: 3, subcmd: 179, code: sold.length ? 0 : Refusal.impossible });
    },
  },
}));
