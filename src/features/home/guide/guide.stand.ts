// The tutorial's share of the stand-in: a new player's first steps, and which guides he has had.
import { TblGuide, TblItem } from '#gen/tables';
import { stand } from '#stand/feature';
import { figure } from '#stand/models';
import { type Sample, sample } from '#stand/pack';
import { player } from '#stand/player';
import { thing } from '#stand/rows/items';
import { WealthDefine } from '../../../define/WealthDefine.ts';

for (const [id, size] of [
  [500021, 0.5],
  [500022, 1.1],
] as const)
  figure(id, { name: '诸葛亮', size });

const GIFT = 206099;
const EXPERIENCE = 3;
const FIRST_STEP = 80;
sample(
  TblItem,
  thing({
    id: GIFT,
    name: '军师锦囊/心得',
    type: 2,
    quality: 4,
    useFor: '使用后获得大量经验',
    typeName: '锦囊',
    useStr: '使用',
    getResType: EXPERIENCE,
    redDot2Use: 1,
    redDotLev: 1,
  }),
);

type Step = Sample<TblGuide>;
const SPEECH = 1;
const TAP = 2;
const ITEM = 3;
const BUILDING = 8;
const SHOW = 10;
const SKIP = 4000;
const says = (words: string): Step => ({ type: SPEECH, words, dir: 1, showSkipT: SKIP });
const shows = (uiName: string, compName: string, bbWords: string, qipaoy = 0): Step => ({
  type: SHOW,
  uiName,
  compName,
  bbWords,
  qipaoy,
  showSkipT: SKIP,
});
const taps = (uiName: string, compName: string, bbWords = '0', more: Step = {}): Step => ({
  type: TAP,
  uiName,
  compName,
  bbWords,
  forceGuide: 1,
  showSkipT: SKIP,
  ...(uiName === 'zhujiemianxia' && { qipaoy: 200 }),
  ...more,
});
const guide = (guideID: number, guideType: number, steps: readonly Step[]) =>
  sample(TblGuide, ...steps.map((step, i) => ({ guideID, guideType, prog: i + 1, ...step })));

guide(2, 3, [
  says('主公远道而来，一路辛苦！在下奉命在此等候，助主公平定乱世。'),
  shows('zhujiemian1', 'head', '这里是主公的等级、战力与钱财。', -420),
  shows('zhujiemianxia', 'boxBottom', '英雄、行囊与征战，都由此处进入。', 200),
  taps('zhujiemianxia', 'btnBag', '在下备了一份见面礼，请打开行囊。', { qipaoy: 200 }),
  taps('bag', 'listItems', '就是这锦囊。', { type: ITEM, itemID: GIFT }),
  taps('daojutips', 'btnUse', '使用它，主公便能提升等级。', { qipaoy: 400 }),
  says('恭喜主公！等级越高，城中开启的楼阁便越多。'),
  taps('bag', 'btnClose', '我们回主城看看。', { close2Next: 1 }),
  taps('zhujiemian1', 'boxArena', '这里是竞技场，点一下看看何时开启。', { type: BUILDING }),
  says('行囊里还有一只锦囊，主公随时可用。乱世正待明主，请放手施展！'),
]);
guide(3, 0, [
  taps('zhujiemian1', 'btnSysGuide', '主公又有长进！不知该做什么时，就翻开手册。', { qipaoy: 100 }),
  shows('xitongshoucezhu', 'listTar', '达成这些目标，便有奖励可领。', -100),
  taps('xitongshoucezhu', 'btnClose', '0', { close2Next: 1 }),
]);
guide(4, 2, [
  taps('zhujiemian1', 'boxArena', '竞技场开启了！与同服的主公一较高下，赢取元宝与积分。', { type: BUILDING }),
  shows('PK', 'listChaPlayer', '从这里挑一位对手。先选战力低的，更有把握。', -420),
]);

/** Whoever comes in for the first time rises by that, and finds a gift. */
export const tutorial = stand<{ had: number[]; greeted: boolean }>((me) => ({
  state: { had: [], greeted: false },
  enter(s) {
    const p = me.of(player);
    if (s.greeted || p.amount(WealthDefine.WT_DENGJI) > 1) return;
    s.greeted = true;
    p.give({ id: GIFT, cnt: 2 }, { res: EXPERIENCE, cnt: FIRST_STEP });
  },
  sync: { '2.146': ({ had: guideids }) => ({ guideids }) },
  on: {
    '2.145': ({ newguideid }, s) => {
      if (!s.had.includes(newguideid)) s.had.push(newguideid);
    },
  },
}));
