// The races between servers. Each has its icon, its board and its prizes.
import { ActivityDefine as A, ButtonIdDefine as B, GlobalRef, once, provide, RankEm as R } from '#kit';
import { counted } from '../counted.ts';
import { type Race, RaceWindow } from './RaceWindow.ts';

/**
 * fresh stands before the record, so a race may still set its own value. once puts off building
 * the window until its getter is first called.
 */
const race = (record: Race) => once(() => new RaceWindow({ fresh: true, ...record }));
/** A page of the bag. */
const RUNES = 3;
/** The window of limited events. */
const LIMITED = 2;
/** The tab of the hero trial in it. */
const TRIAL = 72;

/**
 * With neither packs nor link, RaceWindow hides both of those buttons. own replaces the default
 * words before the player's value.
 */
export const spending = race({
  big: [A.AD_PAYYBRANK],
  dot: 'RedEm_YB7',
  icon: B.BID_YBCostRank,
  time: 4,
  rank: R.RankEm_KF_RengQian,
  prizes: 5,
  title: '元宝消费争霸',
  intro: '1、活动期间按元宝消费数量进行跨服排名。2、活动结束后，排行奖励将通过邮件发放。',
  unit: '元宝',
  own: '我的消费：',
  // count stores the value in the window and redraws it; this holds for each race below.
  counter: (count) => ({ '2.110': ({ num }) => count(num) }),
});
/**
 * Without own, the window falls back to 我的积分. The link is a function, so the bag is looked up at
 * the tap and not while the modules load.
 */
export const runes = race({
  big: [A.AD_ZHUBAORANK],
  dot: 'RedEm_Rank11',
  icon: B.BID_ShenShiCostRank,
  time: 2,
  rank: R.RankEm_KF_ZhuBao,
  prizes: 3,
  title: '符文争霸',
  intro: '1、活动期间按符文积分进行跨服排名。2、活动结束后，排行奖励将通过邮件发放。',
  unit: '积分#100309',
  packs: '符文礼包',
  link: { name: '前往符文', go: () => GlobalRef.s_Bag.OpenBagByType(RUNES) },
  counter: (count) => ({ '2.96': ({ num }) => count(num) }),
});
/**
 * rank and prizes together pick the rows of TplCrossActRwd, so both have to fit this race; a wrong
 * pair would show the prizes of another or none.
 */
export const wishes = race({
  big: [A.AD_XUYUANRANK],
  dot: 'RedEm_XYRank',
  icon: B.BID_KF_XuYuanRank,
  time: 3,
  rank: R.RankEm_KF_XuYuan,
  prizes: 4,
  title: '许愿争霸',
  intro: '1、活动期间按许愿次数进行跨服排名。2、活动结束后，排行奖励将通过邮件发放。',
  unit: '次#100283',
  packs: '许愿礼包',
  own: '我的许愿次数：',
  link: { name: '前往许愿', go: () => GlobalRef.s_XuYuanSummon.TurnOn() },
  // The message goes through counted first, since count takes a plain number.
  counter: (count) => ({ '2.103': (told) => count(counted(told)) }),
});
/**
 * The name under packs only heads the gift panel. Its button appears if the event's first line
 * names packs as well.
 */
export const fates = race({
  big: [A.AD_ZBRANK],
  dot: 'RedEm_YunshiRun2',
  icon: B.BID_KF_LieMingRank,
  time: 1,
  rank: R.RankEm_KF_ZhanBu,
  prizes: 2,
  title: '占卜争霸',
  intro: '1、活动期间按占卜次数进行跨服排名。2、活动结束后，排行奖励将通过邮件发放。',
  unit: '次#100270',
  packs: '占卜礼包',
  own: '我的占卜次数：',
  link: { name: '前往占卜', go: () => GlobalRef.s_LieMing.TurnOn() },
  counter: (count) => ({ '2.87': (told) => count(counted(told)) }),
});
/**
 * Packs but no link: the player can buy here, but isn't led to where the race is run.
 */
export const treasures = race({
  big: [A.AD_MOJINRANK],
  dot: 'RedEm_Kuafumijing1',
  icon: B.BID_KF_MoJin,
  time: 5,
  rank: R.RankEm_KF_MoJin,
  prizes: 6,
  title: '寻宝争霸',
  intro: '1、活动期间按积分进行跨服排名，积分相同时先达到者靠前。2、…',
  unit: '积分#100275',
  packs: '寻宝礼包#100276',
  counter: (count) => ({ '2.131': ({ value }) => count(value) }),
});
/**
 * A link but no packs, so the gift button stays hidden whatever the event's line holds.
 */
export const trials = race({
  big: [A.AD_QIANKUN],
  dot: 'RedEm_QK1',
  icon: B.BID_QianKunRank,
  time: 6,
  rank: R.RankEm_KF_Qiankun,
  prizes: 7,
  title: '乾坤争霸',
  intro: '1、活动期间按积分进行跨服排名，积分相同时先达到者靠前。2、…',
  unit: '积分#100279',
  link: { name: '前往试炼', go: () => GlobalRef.s_HD_Limit.OpenType(LIMITED, TRIAL) },
  counter: (count) => ({ '2.133': ({ value }) => count(value) }),
});
// Other code finds the windows by these names, which differ from the constants here; renaming one
// side must not change the other.
provide('MgrYBCostRank', spending);
provide('s_ZhuBaoMgr', runes);
provide('MgrXuYuan', wishes);
provide('MgrZhuBaoMaster', fates);
provide('MgrMoJinRank', treasures);
provide('ManagerQiankunDashi', trials);
