// The platform's presents on the stand-in server, and what its host says of the service.
import { TblOperTip, TblPFAct } from '#gen/tables';
import { rows } from '#kit';
import { stand, webCalls } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';

// The client claims by `fun` and `index`, but what was claimed is kept and told by `id`.
sample(
  TblPFAct,
  { id: 1, fun: 1, index: 1, title: '收藏有礼', rwd: '701002_100|400101_20' },
  { id: 2, fun: 2, index: 1, title: '关注有礼', rwd: '701002_50|400102_10' },
);
sample(TblOperTip, { id: '28.95.2', desc: '没有此奖励' }, { id: '28.95.3', desc: '奖励已领取' }, { id: '28.95.4', desc: '背包空间不足' });
const Refused = { unknown: 2, got: 3, room: 4 };

export const perks = stand(() => ({
  state: { got: [] as number[] },
  sync: { '28.96': ({ got }) => ({ daytimes: 0, alltimes: 0, log: got.map((key) => ({ key, get: 1 })) }) },
  on: {
    '28.95': ({ type, order }, s, _, me) => {
      const [tpl] = rows(TblPFAct, { fun: type, index: order });
      if (!tpl) return Refused.unknown;
      if (s.got.includes(tpl.id)) return Refused.got;
      // Checked before the claim is recorded, so a player with a full bag can come back for the
      // reward.
      if (!me.of(player).hasRoom(...tpl.rwd)) return Refused.room;
      s.got.push(tpl.id);
      me.of(player).win(...tpl.rwd);
      return 0;
    },
  },
}));
// Payments are told at ten to the unit, so an amount of 100 is met by an nDayMoney of 1000. Even
// with historyRmb at 0 the icon waits for the message about payments, since the client takes
// unknown payments as -1.
webCalls.set('getInfo/getCustomService.php', () => ({
  errCode: 0,
  data: {
    qq: '800012345',
    wx: '',
    amount: 100,
    viplv: 8,
    historyRmb: 0,
    lv: 10,
    goods: '701002_200|400101_50',
    img: 'icon/head_12.png',
    content: '添加专属客服，第一时间获得活动提醒与疑难解答。',
  },
}));
