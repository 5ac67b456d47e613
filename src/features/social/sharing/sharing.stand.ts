// Sharing on the stand-in server: friends join by a tester's command, and pay and rise as they are told to.
import { TblOperTip, TblQuanju, TplWechatShare, TplWechatShareAttr } from '#gen/tables';
import { GlobalID, row, rows } from '#kit';
import { crowd, type Somebody } from '#stand/crowd';
import { stand } from '#stand/feature';
import { testing } from '#stand/gm';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';

const YB = 2;
const PACKET = 16;
/**
 * Ceiling for all the rebate a player ever collects, not for one claim: what can be had is the
 * smaller of `rebate` and MOST - `taken`.
 */
const MOST = 50_000;
/** So many shares of a day count. */
const A_DAY = 5;
/**
 * Answers of 28.116 when nothing is granted; 0 stands for success. A code is also the last part of
 * a TblOperTip id below, so `few` finds its text under 28.116.5.
 */
const Refused = { unknown: 2, got: 3, room: 4, few: 5, enough: 7, none: 9 };
/**
 * `type` picks the count that `shareNum` is measured against, by its place in `reached` below. Ids
 * have to stay unique, because `got` remembers claims by id alone.
 */
const REWARDS = [
  ...[1, 3, 5, 10].map((shareNum, n) => ({ id: n + 1, type: 1, shareNum, name: '累计邀请', desc: '今日邀请好友' })),
  ...[1, 3, 5].map((shareNum, n) => ({ id: n + 5, type: 2, shareNum, name: '好友升级', desc: '邀请的好友加入游戏' })),
  ...upTo(3).map((shareNum) => ({ id: shareNum + 7, type: 3, shareNum, name: '好友升级', desc: '邀请的好友达到30级' })),
  ...upTo(3).map((shareNum) => ({ id: shareNum + 10, type: 4, shareNum, name: '好友升级', desc: '邀请的好友达到60级' })),
  { id: 15, type: 5, shareNum: 1, name: '首次邀请', desc: '第一位好友加入' },
  { id: PACKET, type: 5, shareNum: 1, name: '邀请红包', desc: '邀请红包' },
  { id: 17, type: 6, shareNum: 0, name: '充值返利', desc: '邀请的好友每次充值，您都会得到元宝返利' },
  { id: 18, type: 7, shareNum: 0, name: '好友助力', desc: '邀请的好友达到60级后为您助力' },
];
// Items are written as id_count, joined by a bar. Type 1 with shareNum 3 gives
// 701002_150|400101_5; the first invitation is told apart by its name, so renaming that row
// changes its reward.
sample(
  TplWechatShare,
  ...REWARDS.map((r) => ({
    ...r,
    items: r.name === '首次邀请' ? '701002_50' : r.type < 6 ? `701002_${50 * Math.max(1, r.shareNum)}|400101_${5 * r.type}` : 0,
  })),
);
sample(
  TplWechatShareAttr,
  { id: 1, playerNum: 0, JL: '1_200|2_20' },
  ...upTo(4).map((level) => ({ id: level + 1, playerNum: 3 * level, JL: `1_${2000 * level}|2_${200 * level}` })),
);
sample(TblQuanju, { id: 487, strValue: '30' }, { id: 790, strValue: '1500' });
sample(
  TblOperTip,
  ...Object.entries({ 2: '没有此奖励', 3: '奖励已领取', 4: '背包空间不足', 5: '邀请人数不足', 9: '暂无可领取的返利' }).map(
    ([code, desc]) => ({
      id: `28.116.${code}`,
      desc,
    }),
  ),
);

interface Friend {
  who: Somebody;
  level: number;
}
export const sharing = stand(() => ({
  state: { friends: [] as Friend[], got: [] as number[], today: 0, rebate: 0, taken: 0, opened: 0 },
  // Claims, friends and rebate outlive the day. Since `opened` starts again at 0 while the friends
  // stay, each of them is good for a packet again.
  day(s) {
    s.today = s.opened = 0;
  },
  sync: {
    '2.115': ({ friends, rebate, taken, opened }) => ({
      newusercount: friends.length,
      total30count: friends.filter(({ level }) => level >= 30).length,
      total60count: friends.filter(({ level }) => level >= 60).length,
      ybcanget: Math.min(rebate, MOST - taken),
      totalgotyb: taken,
      ...(friends[0] && { firstuser: { headid: friends[0].who.head, headframe: friends[0].who.frame, szname: friends[0].who.name } }),
      unusedhongbaocount: Math.max(0, Math.min(friends.length, GlobalID.getVal(490)) - opened),
      usedhongbaocount: opened,
    }),
    '28.117': ({ got, today }) => ({
      prize: rows(TplWechatShare).map(({ id }) => ({ index: id, getprize: got.includes(id) })),
      daynum: today,
    }),
  },
  on: {
    '2.116': () => {},
    '2.114': () => {},
    '28.116': ({ index, operate }, s, _, me) => {
      const p = me.of(player);
      const tpl = row(TplWechatShare, index);
      const joined = s.friends.length;
      // Operations 0 and 2 are settled before `tpl` is looked at, so they work whatever index
      // comes with them.
      if (operate === 0) {
        if (s.today >= A_DAY) return Refused.enough;
        s.today++;
        return 0;
      }
      if (operate === 2) {
        // With 49,900 taken and a rebate of 300, cnt is 100; the rebate is then emptied whole, and
        // from 50,000 on the answer is `none`.
        const cnt = Math.min(s.rebate, MOST - s.taken);
        if (!cnt) return Refused.none;
        p.give({ res: YB, cnt });
        s.taken += cnt;
        s.rebate = 0;
        return 0;
      }
      if (!tpl) return Refused.unknown;
      // Packets can be opened repeatedly, so they are counted in `opened` and never entered in
      // `got`.
      if (index === PACKET) {
        if (s.opened >= Math.min(joined, GlobalID.getVal(490))) return Refused.few;
        s.opened++;
        p.win(...tpl.items);
        return 0;
      }
      // Indexed by reward type; place 0 only fills the gap. Friends at levels 35 and 61 with three
      // shares today give [0, 3, 2, 2, 1, 2].
      const reached = [
        0,
        Math.max(joined, s.today),
        joined,
        ...[30, 60].map((lev) => s.friends.filter(({ level }) => level >= lev).length),
        joined,
      ];
      if (s.got.includes(index)) return Refused.got;
      if ((reached[tpl.type] ?? 0) < tpl.shareNum) return Refused.few;
      // Has to come before the claim is noted: a player without room is refused and can claim the
      // same reward later.
      if (!p.hasRoom(...tpl.items)) return Refused.room;
      s.got.push(index);
      p.win(...tpl.items);
      return 0;
    },
  },
}));
testing('社交', {
  name: '好友加入',
  notice: '输入好友的等级，他将接受邀请并充值',
  run: (input, me) => {
    const s = me.of(sharing);
    // Counts back from the end of the crowd, so each new friend is another entry; the crowd must
    // be larger than the friends made. Input that is empty, 0 or no number gives level 1.
    s.friends.push({ who: crowd().at(-1 - s.friends.length)!, level: Number(input) || 1 });
    s.rebate += 300;
  },
});
