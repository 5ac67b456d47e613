// What using, exchanging and opening items comes to on the stand-in server.
import { TblItem, TblSummon } from '#gen/tables';
import { Parse2Itm, row } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { thing } from '#stand/rows/items';

const GOLDEN = 500004,
  KEY = 430001;
sample(TblSummon, {
  id: 900,
  type: 900,
  boxID: GOLDEN,
  itemCost: `${KEY}_1`,
  maxUse: 50,
  rwdGreat: '701002_500|500006_1',
  rwdRare: '500012_1|400103_5|400104_10|207012_1',
});
sample(
  TblItem,
  thing({
    id: 600101,
    name: '残卷碎页/兵法',
    type: 21,
    quality: 2,
    useStr: '兑换',
    isDuihuan: '206007_10_1',
    useFor: '十页可兑换一卷兵法残卷',
  }),
);

export const itemServer = stand(() => ({
  state: {},
  on: {
    '2.111': ({ srcitem, exchangecount }, _, push, me) => {
      // An item without a rate leaves target at 0, which ends in code 1 with nothing spent.
      const [target = 0, takes = 1, gives = 1] = row(TblItem, srcitem)?.isDuihuan ?? [],
        p = me.of(player),
        thecode = target && exchangecount > 0 ? p.spend({ id: srcitem, cnt: takes * exchangecount }) : 1;
      // Code 0 means that the price was paid, so the goods follow only then: three exchanges of
      // 600101 cost 30 pages and give 3.
      if (!thecode) p.win({ id: target, cnt: gives * exchangecount });
      push('2.112', { thecode });
    },
    /** The prizes take turns. */
    '3.62': ({ choukatype, counttype }, _, _push, me) => {
      const box = row(TblSummon, { type: choukatype }),
        [key] = Parse2Itm(box?.itemCost ?? '');
      // Refused before anything is spent.
      if (!box?.boxID || !key || counttype < 1 || counttype > box.maxUse) return 1;
      const p = me.of(player),
        lacking = p.spend({ id: box.boxID, cnt: counttype }, { id: key.id, cnt: key.cnt * counttype }),
        prizes = [...Parse2Itm(box.rwdRare), ...Parse2Itm(box.rwdGreat)];
      // Rare prizes come first, and a prize whose turn returns is multiplied. Eight golden boxes
      // over six prizes give the first two twice, as 8/6 and 7/6 round up to 2, and the other four
      // once.
      if (!lacking)
        p.win(...prizes.slice(0, counttype).map((prize, n) => ({ ...prize, cnt: prize.cnt * Math.ceil((counttype - n) / prizes.length) })));
      return lacking;
    },
  },
}));
