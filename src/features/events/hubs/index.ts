// The windows of events: each is a record. An event has its tab in the window that serves its big type.
import { chaozhileichongUI, HefuzhuUI, jierihdzhu2UI, jierihdzhuUI, kaifuzhuUI, xianshizhuUI, xinyingxiongzhuUI } from '#gen/ui';
import { ActivityDefine as A, ButtonIdDefine as B, GoalList, type Hub, ManagerActFrame, once, provide, RegAct } from '#kit';
import { CultivateGift } from './CultivateGift.ts';
import { ManagerUpStarReturn } from './ManagerUpStarReturn.ts';

const hub = <U extends object>(scene: ConstructorParameters<typeof ManagerActFrame<U>>[0], record: Hub) =>
  once(() => new ManagerActFrame(scene, record));
/** The label below its icon that tells when the events of merged servers end. */
const MERGE_ENDS = 8;
/** Kind of exchanges: a player should see each of them once. */
const EXCHANGE = 3;
/** An event that is easily overlooked: he should see it once, too. */
const OVERLOOKED = 520;

export const limitedEvents = hub(xianshizhuUI, {
  big: [A.AD_LIMIT],
  dot: 'RedEm_Limit',
  icon: B.BID_XianShiHuoDong,
  news: ({ subType, mainID }) => subType === EXCHANGE || mainID === OVERLOOKED,
});
export const newServer = hub(kaifuzhuUI, { big: [A.AD_KAIFU], dot: 'RedEm_Kaifuhuodong', icon: B.BID_XinFu, fresh: true });
export const mergedServers = hub(HefuzhuUI, { big: [A.AD_MERAGESVR], dot: 'RedEm_Jineng8', icon: B.BID_HeFuAC, time: MERGE_ENDS });
export const festival = hub(jierihdzhuUI, { big: [A.AD_FEST], dot: 'RedEm_Fest', icon: B.BID_Fest });
export const secondFestival = hub(jierihdzhu2UI, { big: [A.AD_FEST3], dot: 'FEST_ACT2', icon: B.BID_Fest23 });
export const newHeroes = hub(xinyingxiongzhuUI, { big: [A.AD_SOMENEWCARD], dot: 'RedEm_NewFellow', icon: B.BID_BtnNewCards });

provide('s_HD_Limit', limitedEvents);
provide('s_HD_NewSvr', newServer);
provide('s_HD_Hefu', mergedServers);
provide('s_HD_Fest', festival);
provide('s_HD_Fest2', secondFestival);
provide('s_NewCardsHD', newHeroes);

/** A ladder for what was paid. */
RegAct(
  4,
  once(() => new GoalList(chaozhileichongUI)),
);
RegAct(18, ManagerUpStarReturn.getMe);
RegAct(120, CultivateGift.getMe);
