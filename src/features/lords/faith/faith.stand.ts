// The faiths on the stand-in server.
import type { CmdIn } from '#gen/net';
import { BeliefEXE, TblItem, TblOperTip } from '#gen/tables';
import { row, set } from '#kit';
import { stand } from '#stand/feature';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { ways } from '#stand/rows/functions';
import { thing } from '#stand/rows/items';
import { sum } from './faith.ts';

/**
 * Whatever is neither of these is taken as a prayer, so that needs no entry.
 */
const Ask = { Light: 1, Draw: 2 };
const PAGES = 5;
const STARS = 6;
const INCENSE = 207068;
const LAMP = 207168;
const COIN = 207169;
const WISH = 10;
/** Name, the attributes that it raises, its picture, and the figure of its stars. */
const FAITHS = [
  ['平和', [1, 3], '莲花', ''],
  ['守护', [1, 2], '头盔', '0_60 110_20 220_60 230_180 110_260 10_180'],
  ['祝福', [2, 3], '星辰', '30_0 0_90 60_170 40_270 180_360 310_290'],
  ['正义', [2, 4], '剑', '0_110 150_0 310_110 250_230 160_360 60_230'],
  ['坚毅', [1, 2, 3, 4], '铁甲', '0_350 40_170 110_230 180_0 270_160 310_350'],
] as const;
const PAGE_NAMES = ['初心', '澄明', '笃行', '通达', '圆满'];
const STAR_NAMES = ['Ⅰ', 'Ⅱ', 'Ⅲ', 'Ⅳ', 'Ⅴ', 'Ⅵ'];
const WORTH = { 1: 400, 2: 40, 3: 30, 4: 5 };
sample(
  TblItem,
  thing({ id: LAMP, name: '星灯/星辰', type: 21, quality: 4, useFor: '直接点亮下一颗信仰之星', getWay: ways(9) }),
  thing({ id: COIN, name: '许愿币/铜钱', type: 21, quality: 3, useFor: '信仰之星的回赠' }),
);
/**
 * Prizes of a page counted from 1, written as id_count and parted by bars. Page 2 has 40 INCENSE
 * and 100 COIN among them.
 */
const wheel = (page: number) =>
  `400102_${20 * page}|400101_${10 * page}|${LAMP}_1|${INCENSE}_${20 * page}|400103_${5 * page}|${COIN}_${50 * page}`;
sample(
  BeliefEXE,
  ...FAITHS.flatMap(([name, kinds, TypeBg, figure], Type) =>
    [0, ...upTo(PAGES * STARS)].map((Lv) => {
      // Levels 1 to 6 are page 0 and level 7 begins page 1; level 0 is kept on page 0.
      const page = Math.floor(Math.max(0, Lv - 1) / STARS);
      // Level 1 is star 0 and level 6 star 5. Adding STARS before the remainder keeps level 0 from
      // becoming negative.
      const star = (Lv + STARS - 1) % STARS;
      const pageName = PAGE_NAMES[page];
      // AttrLv holds the whole sum up to a level, NextLvAttr the share of one star. The first
      // faith at level 6 has 1_2400|3_180.
      const attrs = (level: number) => kinds.map((kind) => `${kind}_${WORTH[kind] * level}`).join('|');
      return {
        index: 100 * Type + Lv,
        Name: name,
        Type,
        Lv,
        Rank: page + 1,
        LightRwdRound: Math.ceil(Lv / STARS),
        RankName: `${name}·${pageName} ${STAR_NAMES[star]}`,
        NoticeRank: `${name}·${pageName}`,
        TypeName: name,
        TypeBg,
        Pos: (Lv && figure.split(' ')[star]) || 0,
        TopLimit: 100 + 20 * page,
        ShimmerVal: WISH,
        WishItem: `${INCENSE}_1`,
        LightItem: `${LAMP}_1`,
        AttrLv: Lv ? attrs(Lv) : '0',
        NextLvAttr: attrs(1),
        LightRwd: Lv && Lv % STARS === 0 ? wheel(page + 1) : `${COIN}_5`,
        ShowRwd: `${COIN}_5`,
      };
    }),
  ),
);
const Refused = { no: 1, lacking: 3 };
sample(TblOperTip, { id: `2.151.${Refused.no}`, desc: '当前无法操作' });

export const faithServer = stand<CmdIn['2.149']['data']>((me) => {
  const p = me.of(player);
  return {
    state: FAITHS.map(() => ({ lev: 0, bless: 0, gotrand: false })),
    sync: { '2.149': (data) => ({ data }) },
    attrs: (_, faiths) => sum(faiths),
    lordAttrs: (_, faiths) => sum(faiths),
    on: {
      '2.150'({ optype, selidx }, faiths) {
        const faith = faiths[selidx];
        // Prices, limit and wheel come from the row of the level reached, not of the one to come.
        const now = faith && row(BeliefEXE, { Type: selidx, Lv: faith.lev });
        const next = faith && row(BeliefEXE, { Type: selidx, Lv: faith.lev + 1 });
        if (!faith || !now) return Refused.no;
        // Settled before next is looked at, since the highest level has no next row but still has
        // a draw.
        if (optype === Ask.Draw) {
          const prize = faith.gotrand && now.LightRwd[Math.floor(Math.random() * now.LightRwd.length)];
          if (!prize) return Refused.no;
          // Cleared with the prize, so a page pays out once and the next star can be lit.
          faith.gotrand = false;
          p.give(prize);
          return { code: 0, parm3: prize.id, parm4: prize.cnt };
        }
        const price = optype === Ask.Light ? now.LightItem : now.WishItem;
        if (!next || !price || faith.gotrand) return Refused.no;
        // Payment comes before any change to the faith, so a refusal for want of items leaves it
        // as it was.
        if (p.spend(price)) return { code: Refused.lacking, parm2: price.id };
        // Lighting adds the whole limit and so fills the bar from any state. With a limit of 100,
        // prayers of 10 need ten turns.
        faith.bless += optype === Ask.Light ? now.TopLimit : now.ShimmerVal;
        if (faith.bless < now.TopLimit) return { code: 0, parm3: now.ShimmerVal };
        // What goes beyond the limit is dropped, as the bar begins again at 0.
        set(faith, { lev: next.Lv, bless: 0, gotrand: next.Lv % STARS === 0 });
        // The sixth star of a page gives no gift but the draw. The answer leaves out parm3, by
        // which the window knows that a star was lit.
        const gift = faith.gotrand ? undefined : next.ShowRwd;
        if (gift) p.give(gift);
        return { code: 0, parm5: gift?.id ?? 0, parm6: gift?.cnt ?? 0 };
      },
    },
  };
});
