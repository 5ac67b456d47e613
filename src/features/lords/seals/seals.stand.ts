// Seals on the stand-in server.
import type { SignetInfo } from '#gen/net';
import { TblOperTip, TplYinZhangBase, TplYinZhangQiangHua } from '#gen/tables';
import { row, set } from '#kit';
import { stand } from '#stand/feature';
import { resources } from '#stand/goods';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { finery } from '#stand/seasoned';
import { commandServer } from '../command/command.stand.ts';
import { Ask, heroBonus, lordBonus } from './seals.ts';

const PLACES = 6;
const OF_A_TYPE = 2;
const Code = { Done: 0, Short: 6, Many: 8, Grown: 10 };
const SAID = { 0: '操作成功', 6: '材料不足', 8: '同类印章最多佩戴两枚', 10: '升阶成功' };
sample(TblOperTip, ...Object.entries(SAID).map(([code, desc]) => ({ id: `3.192.${code}`, desc })));

const baseOf = (id: number) => row(TplYinZhangBase, { id });
/** What a seal was before it rose; one to which no other rises stays what it is. */
function firstOf(id: number): number {
  // Walks the chain backwards: if 1 rises to 2 and 2 to 3, then 3 leads to 2, then to 1, which no
  // row names as its `newid`.
  const before = row(TplYinZhangBase, { newid: id });
  return before ? firstOf(before.id) : id;
}
/**
 * One object stands in all empty places, so it must not be changed. The search among the worn
 * seals skips `oid` 0 for that reason.
 */
const NONE: SignetInfo = { oid: 0, baseid: 0, intenlev: 0 };
export const sealServer = stand<{ places: SignetInfo[] }>((me) => {
  const p = me.of(player);
  return {
    state: { places: Array<SignetInfo>(PLACES).fill(NONE) },
    attrs: ({ cardonlyid }, { places }) => heroBonus(places, me.of(commandServer).places, cardonlyid),
    lordAttrs: (_, { places }) => lordBonus(places),
    sync: {
      '3.190': () => ({ items: p.seals }),
      '3.193': ({ places }) => ({ items: places }),
    },
    on: {
      '3.191'({ optype, parm1, parm2, parm3 }, { places }) {
        const from = p.seals.findIndex(({ oid }) => oid === parm1);
        const at = places.findIndex(({ oid }) => oid === parm1 && oid !== 0);
        // A seal is either worn or in the bag, and the same object moves between the two. What is
        // changed on `seal` below therefore shows wherever it lies.
        const seal = places[at] ?? p.seals[from];
        if (!seal) return Code.Short;
        const base = baseOf(seal.baseid);
        const now = row(TplYinZhangQiangHua, { id: seal.baseid, qhlev: seal.intenlev });
        if (optype === Ask.Wear) {
          // The place to be filled is left out of the count, since its seal makes room. With two
          // of a type at 0 and 1, a third may replace the one at 1 but is refused at 2.
          const alike = places.filter(({ baseid }, place) => place !== parm2 && baseid && baseOf(baseid)?.type === base?.type);
          if (at >= 0 || parm2 >= PLACES || alike.length >= OF_A_TYPE) return Code.Many;
          const before = places[parm2] ?? NONE;
          places[parm2] = seal;
          // The seal that was worn there takes the newcomer's position in the bag; an empty place
          // leaves nothing behind. `from` is valid here, because a seal already worn was turned
          // away above.
          p.seals.splice(from, 1, ...(before.oid ? [before] : []));
          return Code.Done;
        }
        if (optype === Ask.TakeOff) {
          if (at < 0) return Code.Short;
          places[at] = NONE;
          p.seals.push(seal);
          return Code.Done;
        }
        if (optype === Ask.Raise) {
          // `spend` returns a code that is 0 on success. It is asked last, so a level without a
          // price takes nothing.
          if (!now?.qhdec || p.spend(now.qhdec)) return Code.Short;
          seal.intenlev++;
          return Code.Done;
        }
        if (optype === Ask.GradeUp) {
          const fodder = p.seals.filter(({ oid, baseid }) => {
            const { pinzhi, starlev } = baseOf(baseid) ?? {};
            // The `id` in `xiaohao` is compared with a quality, not with an item. Fodder comes
            // from the bag alone, has one star and cannot be the rising seal itself.
            return oid !== parm1 && parm3.includes(oid) && pinzhi === base?.xiaohao?.id && starlev === 1;
          });
          // The number must match exactly: one seal too many is refused like one too few. This is
          // settled before the payment, so a refusal costs nothing.
          if (!base?.newid || !base.xiaohao || fodder.length !== base.xiaohao.cnt) return Code.Short;
          if (base.ziyuan && p.spend(...resources([base.ziyuan]))) return Code.Short;
          for (const one of fodder) p.seals.splice(p.seals.indexOf(one), 1);
          seal.baseid = base.newid;
          return Code.Grown;
        }
        // Reached by `Reset`, as the other requests have returned. `now` and `base` were looked up
        // before the seal changes, so the refund is that of the level and grade it had.
        p.give(...(now?.qhbackdec ?? []), ...(base?.fanhui ?? []));
        set(seal, { intenlev: 0, baseid: firstOf(seal.baseid) });
        return Code.Done;
      },
    },
  };
});
finery.push(({ me, seals }, _, place) => {
  // Place 0 looks for type 1, place 1 for type 2 and so on; a place without a match stays empty.
  const best = seals.findLast(({ baseid }) => baseOf(baseid)?.type === place + 1);
  if (best) me.ask('3.191', { optype: Ask.Wear, parm1: best.oid, parm2: place });
});
