// Practice, and the favour of the maids, on the stand-in server.
import { TblItem, TblOperTip, TplMaid, TplMaidFavor, TplRelicPrac, TplRelicPracWay } from '#gen/tables';
import { DAY, GlobalID, row, rows, set } from '#kit';
import { type Me, stand } from '#stand/feature';
import { testing } from '#stand/gm';
import { figure } from '#stand/models';
import { lines, sample } from '#stand/pack';
import { player } from '#stand/player';
import { ways } from '#stand/rows/functions';
import { thing } from '#stand/rows/items';
import { LORDS } from '#stand/rows/lords';
import { seasonings } from '#stand/seasoned';
import { favourAttrs } from './favour.ts';

/**
 * Fills the tables for maids, favour and practice with made-up rows, then answers the requests
 * that spend, reward and raise favour. The handlers share the lords and the purse of the player in
 * me, and read the same sampled tables as the client, so a changed row moves both sides together.
 * Each handler checks first, spends next, and touches the lord only when the spending returned 0.
 */
const YB = 2;
const [FLOWER, SACHET, WINE] = [207040, 207041, 207042];
const MODELS = [50002, 50003, 50001];
const HOURS = 4;
/**
 * It must equal the closing favour that favour.ts tests against, or the closing row would count as
 * a level that can be reached.
 */
const LAST = 999_999_999;
sample(
  TblItem,
  ...lines(
    'id name favour',
    `
    ${FLOWER} 海棠花/桃花 5
    ${SACHET} 沉香囊/香囊 10
    ${WINE} 桂花酿/美酒 20`,
  ).map(({ id, name, favour }) => thing({ id, name, type: 21, quality: 2, useFor: `赠予侍女，好感度提升${favour}`, getWay: ways(9) })),
);
/**
 * The same points stand in the item lines above, which only feed the description; change both
 * together.
 */
const FAVOUR: Readonly<Record<number, number>> = { [FLOWER!]: 5, [SACHET!]: 10, [WINE!]: 20 };
/**
 * Line n belongs to lord n and model n, so another maid needs an entry in LORDS and in MODELS too.
 */
const MAIDS = lines(
  'name gifts desc',
  `
  蔡文姬 ${SACHET}_1|${FLOWER}_1 愿以琴音，伴主公静心修炼
  大乔 ${FLOWER}_1|${WINE}_1 江边花开了，主公可愿同赏
  甄姬 ${WINE}_1|${SACHET}_1 夜深露重，主公莫要太过操劳`,
);
for (const [n, { name }] of MAIDS.entries()) figure(MODELS[n]!, { name, quality: 4, size: 1.2 });
sample(
  TplMaid,
  ...MAIDS.map(({ name, gifts, desc }, n) => ({
    id: n + 1,
    relic: LORDS[n]!.id,
    name,
    icon: name,
    favor: gifts,
    desc,
  })),
);
/**
 * Title n begins at 100 * n * (n + 1) favour: 0, 200, 600, 1200, 2000 and 3000. The first brings
 * neither attributes nor a reward.
 */
const TITLES = ['初识', '相知', '知己', '倾心', '莫逆', '同心'];
sample(
  TplMaidFavor,
  ...LORDS.flatMap(({ id }) => [
    ...TITLES.map((title, n) => ({
      id,
      lev: n + 1,
      exp: 100 * n * (n + 1),
      title,
      imgtitle: `title_${title}`,
      desc: `${title}之谊，主公更进一步`,
      overbuff: n ? `2_${50 * n}|5_${20 * n}` : 0,
      showbuff: `2_${50 * Math.max(1, n)}`,
      rwditem: n ? `701002_${50 * n}|207015_${n}` : 0,
    })),
    { id, lev: TITLES.length, exp: LAST, overbuff: '2_250|5_100' },
  ]),
);
const WAYS = lines(
  'name desc func',
  `
  观星 静心观星，获得主公经验 0
  论道 与隐士论道，额外获得治国策 0
  演武 校场演武，额外获得封侯印 33`,
);
sample(TplRelicPracWay, ...WAYS.map((way, n) => ({ id: n + 1, icon: way.name, ...way })));
const BRINGS = ['701016_500', '701016_300|400121_2', '701016_300|400120_2'];
/**
 * Only digits after an underscore are multiplied, so ids stay whole: times('701016_300|400121_2',
 * 2) gives '701016_600|400121_4'.
 */
const times = (items: string, by: number) => items.replace(/_(\d+)/g, (_, count: string) => `_${by * Number(count)}`);
// The lower day band must come first, as both sides take the first row that reaches today. The
// early band multiplies by 1, 2 and 3, the later one by 2, 4 and 6.
sample(
  TplRelicPrac,
  ...[7, 99999].flatMap((openDay, band) =>
    LORDS.flatMap(({ id: relic }, n) =>
      BRINGS.map((items, way) => ({
        id: 100 * band + 10 * n + way + 1,
        openDay,
        relic,
        way: way + 1,
        itemGet: times(items, 1 + band),
        itemGetMul: times(items, 2 + 2 * band),
        itemGetMul1: times(items, 3 + 3 * band),
        reqMoney: `${FLOWER}_5`,
        reqMoney1: `${FLOWER}_15`,
      })),
    ),
  ),
);
const SAID = {
  '3.153.0': '修炼成功',
  '3.153.1': '正在修炼中',
  '3.153.2': '今日加速次数已用完',
  '3.125.0': '侍女很喜欢您的礼物',
  '3.125.1': '礼物不足',
  '3.154.0': '领取成功',
  '3.154.1': '好感度不足',
};
sample(TblOperTip, ...Object.entries(SAID).map(([id, desc]) => ({ id, desc })));

const HURRIES = 136;
const PRICE = 138;
/**
 * A lord whose task is not 15 is treated like one that is absent, and the handlers refuse him.
 */
const lordOn = (me: Me, id: number) => me.of(player).lords.find(({ index, task }) => index === id && task === 15);
export const maidServer = stand(() => ({
  state: {},
  // The zeros only fill fields that a lord lacks; his own values are spread last and win.
  lordAttrs: (_, __, me) => me.of(player).lords.flatMap((one) => favourAttrs({ index: 0, maidlovevalue: 0, ...one })),
  day: (_, me) => {
    // The count of hurries starts anew each day.
    for (const lord of me.of(player).lords) lord.cooldowndaycleartime = 0;
  },
  on: {
    '3.152'({ querytype, parm1, parm2, parm3 }, _, __, me) {
      const p = me.of(player);
      const lord = lordOn(me, parm1);
      const left = (lord?.cooldowntime ?? 0) - me.now;
      // The lord is read when this is called, so an answer made after a change carries the new
      // time.
      const answer = (code: number, more = {}) => ({ code, parm1: querytype, parm2: parm1, parm4: lord?.cooldowntime ?? 0, ...more });
      // Hurrying needs a practice under way and beginning needs none, so either request in the
      // wrong state gets 1.
      if (!lord || left > 0 !== (querytype === 1)) return answer(1);
      if (querytype === 1) {
        const hurried = lord.cooldowndaycleartime ?? 0;
        if (hurried >= GlobalID.getVal(HURRIES)) return answer(2);
        // Every 600 seconds begun are paid in full: 14,400 left make 24 parts, and a single second
        // still makes one.
        const code = p.spend({ res: YB, cnt: GlobalID.getVal(PRICE) * Math.ceil(left / 600) });
        if (!code) set(lord, { cooldowntime: me.now, cooldowndaycleartime: hurried + 1 });
        return answer(code, { parm3: lord.cooldowndaycleartime });
      }
      // The day of opening is day 1, not 0.
      const day = 1 + Math.floor((me.now - me.who.zone.opened) / DAY);
      const tpl = rows(TplRelicPrac, { relic: parm1, way: parm2 }).find(({ openDay }) => openDay >= day);
      const price = [undefined, tpl?.reqMoney, tpl?.reqMoney1][parm3];
      const gains = [tpl?.itemGet, tpl?.itemGetMul, tpl?.itemGetMul1][parm3] ?? [];
      // An option without gains is refused before anything is spent; one without a price costs
      // nothing.
      const code = !gains.length ? 1 : price ? p.spend(price) : 0;
      if (code) return answer(code);
      lord.cooldowntime = me.now + HOURS * 3600;
      p.give(...gains);
      return answer(0, { items: gains.map(({ id: itemid, cnt: itemcount }) => ({ itemid, itemcount })) });
    },
    '3.124'({ lordid, gifts }, _, __, me) {
      const lord = lordOn(me, lordid);
      // Gifts that she does not care for are dropped rather than refused: they are neither spent
      // nor counted.
      const given = gifts.filter(({ id }) => row(TplMaid, { relic: lordid })?.favor.some((gift) => gift.id === id));
      const code = lord && given.length ? me.of(player).spend(...given) : 1;
      if (!code && lord)
        lord.maidlovevalue = (lord.maidlovevalue ?? 0) + given.reduce((sum, { id, cnt }) => sum + cnt * (FAVOUR[id] ?? 0), 0);
      return { code, parm2: lordid, parm3: lord?.maidlovevalue ?? 0 };
    },
    '3.154'({ lordindex, awardmaidlove }, _, __, me) {
      const p = me.of(player);
      const { awardgot = [] } = p.lordAwards;
      const got = awardgot.find((one) => one.lordindex === lordindex)?.gotvals ?? [];
      const reward = row(TplMaidFavor, { id: lordindex, exp: awardmaidlove })?.rwditem ?? [];
      if (!reward.length || got.includes(awardmaidlove) || (lordOn(me, lordindex)?.maidlovevalue ?? 0) < awardmaidlove) return 1;
      // The lord's entry is replaced by one with the old claims and the new, while those of other
      // lords stay.
      p.lordAwards.awardgot = [...awardgot.filter((one) => one.lordindex !== lordindex), { lordindex, gotvals: [...got, awardmaidlove] }];
      p.win(...reward);
      return 0;
    },
  },
}));
// 120 lies below the 200 of the second title, so no reward waits at the start.
seasonings.push(({ me }) => void (me.of(player).lords[0]!.maidlovevalue = 120));
testing('主公养成', {
  name: '结束修炼',
  notice: '所有主公立刻结束修炼',
  run: (_, me) => {
    for (const lord of me.of(player).lords) lord.cooldowntime = 0;
  },
});
testing('主公养成', {
  name: '好感度',
  notice: '输入好感度',
  run: (input, me) => {
    // Empty input, words and 0 all give 1200, where the fourth title begins.
    for (const lord of me.of(player).lords) lord.maidlovevalue = Number(input) || 1200;
  },
});
