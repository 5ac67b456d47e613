// Bosses whom each player fights alone, on the stand-in server. Those of VIP players keep their wounds.
import { TblOperTip, TplPersonBoss } from '#gen/tables';
import { Attempts, GlobalID, InsMapType, rows, WealthDefine } from '#kit';
import { type Me, stand } from '#stand/feature';
import { guards, type Place } from '#stand/fight/army';
import { fights } from '#stand/fights';
import { resources } from '#stand/goods';
import { wait } from '#stand/ground';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { Ask, PERSONAL, VIP, WHOLE } from './rules.ts';

/**
 * Level and rewards grow with the place in the list: with [28, 6] the third boss needs level 28 +
 * 6 * 2 = 40, and his first reward counts 40000, or 20000 when swept.
 */
const ladder = (type: number, battle: number, names: string, [first, step]: readonly [number, number]) =>
  names.split(' ').map((as, n) => {
    const reqLev = first + step * n;
    const reqVip = type === VIP ? 3 + n : 0;
    const { name, icon, modelId: model, insID, cp } = wait(1000 * battle + n + 1, battle, { as, name: as, level: reqLev });
    const rwd = `701001_${1000 * reqLev}|701013_${300 * reqLev}|207015_${1 + n}`;
    // Ids start at 1 in each ladder, so a boss is told apart only by type and id together.
    return {
      id: n + 1,
      type,
      name,
      icon,
      model,
      insID,
      reqLev,
      reqVip,
      cp,
      rwd,
      cleanrwd: `701001_${500 * reqLev}|701013_${150 * reqLev}`,
      desc: reqVip ? `${reqLev}级且VIP${reqVip}可挑战` : `${reqLev}级可挑战`,
      ...(type === VIP && { cleanabel: 1, cleanCost: `2_${50 * (n + 1)}` }),
    };
  });
sample(
  TplPersonBoss,
  ...ladder(PERSONAL, InsMapType.IMT_BossGeren, '张角 华雄 颜良 文丑 袁绍 公孙瓒 吕布 司马懿', [28, 6]),
  ...ladder(VIP, InsMapType.IMT_BossVip, '貂蝉 孙策 马超 典韦 周瑜 左慈', [40, 5]),
);
/**
 * Each number is the place of its text in the list below, counting the two that are appended: 11
 * is the last of them. A text put in between would shift the later ones.
 */
const Refused = { level: 2, vip: 3, sweeps: 4, beaten: 5, money: 6, nobody: 7, notBeaten: 11 } as const;
const TEXTS = [
  '',
  '功能未开启',
  '等级不足',
  'VIP等级不足',
  '今日扫荡次数已用完',
  '首领已被击败',
  '元宝不足',
  '操作失败',
  '该首领无法秒杀',
  '战斗尚未结束',
];
// Place 0 gets no row, since 0 is the answer for success; dropping it leaves the other ids as they
// are.
sample(TblOperTip, ...[...TEXTS, '背包空间不足', '尚未击败该首领'].flatMap((desc, n) => (desc ? { id: `28.47.${n}`, desc } : [])));

interface Known {
  done: boolean;
  /** As the last fight has left him. */
  place?: Place | undefined;
  left: number;
}
/**
 * Bosses are looked up by the row object itself, not by a copy with the same id. One who was never
 * fought or killed has no entry.
 */
const begin = () => ({
  known: new Map<TplPersonBoss, Known>(),
  sweeps: { [PERSONAL]: new Attempts(() => ({ free: GlobalID.getVal(31) })), [VIP]: new Attempts(() => ({ free: GlobalID.getVal(32) })) },
});
export const soloBosses = stand<ReturnType<typeof begin>>((me) => ({
  state: begin(),
  // A new day renews the sweeps only; beaten bosses stay beaten.
  day: ({ sweeps }) => {
    for (const tries of Object.values(sweeps)) tries.renew();
  },
  sync: {
    '28.48': ({ known, sweeps }) => ({
      dailysweeptimes: sweeps[PERSONAL].used,
      vipbosssweeptimes: sweeps[VIP].used,
      log: [...known].map(([{ type: bosstype, id: bossindex }, { done: isdone, left: hpper }]) => ({ bosstype, bossindex, isdone, hpper })),
    }),
  },
  on: {
    '28.47'({ opttype, bossindex, bosstype }, { known, sweeps }) {
      const tpl = rows(TplPersonBoss, { type: bosstype }).find(({ id }) => id === bossindex);
      const owner = me.of(player);
      const boss = tpl && known.get(tpl);
      if (!tpl) return Refused.nobody;
      if (owner.amount(WealthDefine.WT_DENGJI) < tpl.reqLev) return Refused.level;
      if (owner.vip < tpl.reqVip) return Refused.vip;
      if (opttype === Ask.sweep) {
        // Checked before `use`, so that a sweep refused here costs no attempt.
        if (!boss?.done) return Refused.notBeaten;
        if (!sweeps[bosstype as 1 | 2].use()) return Refused.sweeps;
        owner.win(...tpl.cleanrwd);
        return 0;
      }
      // Stands after the sweep, which needs a beaten boss, and before kill and fight, which would
      // otherwise give the full reward again.
      if (boss?.done) return Refused.beaten;
      if (opttype === Ask.kill) {
        // Any truthy result of `spend` counts as a refusal, so the boss is marked as beaten only
        // once the price is paid.
        if (!tpl.cleanCost || owner.spend(...resources([tpl.cleanCost]))) return Refused.money;
        known.set(tpl, { done: true, left: 0 });
        owner.win(...tpl.rwd);
        return 0;
      }
      // Nothing is settled yet: the entry changes in `after`, when the fight has ended.
      challenge(tpl, boss?.place, known, me);
      return undefined;
    },
  },
}));
function challenge(tpl: TplPersonBoss, wounded: Place | undefined, known: Map<TplPersonBoss, Known>, me: Me) {
  // A kept place goes back into the fight with its wounds; without one the guards are set up
  // afresh.
  const places = wounded ? [wounded] : guards(tpl.insID);
  me.of(fights).begin(
    tpl.insID,
    {
      goods: tpl.rwd,
      after({ foes: [place] }) {
        if (!place) return;
        const keeps = tpl.type === VIP;
        // Rounding up keeps a living boss above zero: 1 of 50000 health gives 0.2, told as 1.
        // Without wounds to keep, `left` is 0 even if he lives, and the client shows him whole by
        // his kind.
        known.set(tpl, {
          done: !place.hp,
          place: keeps ? place : undefined,
          left: keeps ? Math.ceil((WHOLE * place.hp) / place.max) : 0,
        });
      },
    },
    { places },
  );
}
