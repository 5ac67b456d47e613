// The tutorial's share of the stand-in: what guides tell, and which ones a player has had.
import { TblGuide, TblItem } from '#gen/tables';
import { stand } from '#stand/feature';
import { figure } from '#stand/models';
import { type Sample, sample } from '#stand/pack';
import { thing } from '#stand/rows/items';
import { ActionID } from '../../../define/ActionID.ts';

for (const [id, size] of [
  [500021, 0.5],
  [500022, 1.1],
] as const)
  figure(id, { name: '诸葛亮', size });

/**
 * The id ties the row below to guide 9, whose second step has the bag searched for an item with
 * this id. If the two differed, that step would find no record to point at.
 */
const BOOK = 206099;
const EXPERIENCE = 3;
sample(
  TblItem,
  thing({
    id: BOOK,
    name: '军师锦囊',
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
/**
 * These numbers have to agree with Kind in targets.ts, which decides by them how a thing is found:
 * 3 compares itemID, 5 takes the entry at selectIndex, 2 and 8 look up a control by its name.
 */
const SPEECH = 1;
const TAP = 2;
const ITEM = 3;
const ENTRY = 5;
const BUILDING = 8;
const SHOW = 10;
const SKIP = 4000;
/** Such a guide runs once an account. */
const NEWCOMER = 3;
const says = (words: string): Step => ({ type: SPEECH, words, dir: 1, showSkipT: SKIP });
const shows = (uiName: string, compName: string, bbWords: string, qipaoy = 0): Step => ({
  type: SHOW,
  uiName,
  compName,
  bbWords,
  qipaoy,
  showSkipT: SKIP,
});
/**
 * The order of the spreads matters. A step on zhujiemianxia gets qipaoy 200, and elsewhere
 * spreading false adds nothing. Since more comes last it can replace whatever stands before it, as
 * when ENTRY takes the place of TAP while forceGuide stays 1.
 */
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
/**
 * The place of a step in the array becomes its prog, counted from 1, so the three steps of guide 5
 * get 1, 2 and 3.
 */
const guide = (guideID: number, guideType: number, steps: readonly Step[]) =>
  sample(TblGuide, ...steps.map((step, i) => ({ guideID, guideType, prog: i + 1, ...step })));

const home = taps('zhujiemianxia', 'btnHome', '回主城领赏吧。');
const claim = taps('task', 'imgBack', '任务完成，点这里领取奖励！', { qipaoy: -160 });
const hero = (button: string, words: string) => [
  taps('zhujiemianxia', 'btnAibo', '众将都在这里。'),
  taps('kapaibeibao', 'listItems', '选一位英雄。', { type: ENTRY }),
  taps('yingxiongjichu', button, words),
];
// Lessons of the main quest. They come again until what they teach is done.
guide(2, 0, [
  says('主公远道而来，正赶上黄巾作乱！在下诸葛亮，愿助主公平定乱世。'),
  taps('zhujiemianxia', 'btnAutoHuting', '众将已经整装待发，出征吧！'),
  taps('zhandou3', 'btnChlg', '贼首就在前方，向他挑战！'),
]);
guide(5, 0, [
  { ...shows('zhandou3', 'boxHuntTreasure', '首战告捷！将士们会在此日夜征战，记得常来领取收益。'), close2Next: 1 },
  home,
  claim,
]);
guide(6, 0, [
  taps('zhujiemian1', 'boxSummon', '有了招募令，就去招募一位英雄。', { type: BUILDING }),
  taps('zhaohuan', 'btn1', '看看是谁来投奔主公！'),
]);
/**
 * With close2Next the step falls away where the panel is closed already, so the claim that follows
 * it is still reached.
 */
const leave = (panel: string) => taps(panel, 'btnClose', '回主城领赏吧。', { close2Next: 1 });
guide(7, 0, [leave('zhaohuan'), claim]);
guide(8, 0, [
  { ...says('新将到了，该让他一同上阵。'), gameAct: ActionID.LineUp },
  taps('yingxiongbuzhen', 'btnAuto', '一键布阵，让队伍满员出战。'),
  taps('yingxiongbuzhen', 'btnSave', '保存之后才会生效。'),
]);
guide(12, 0, [leave('yingxiongbuzhen'), claim]);
guide(13, 0, [
  taps('zhujiemianxia', 'btnAutoHuting', '众将日夜征战，去看看他们带回了什么。'),
  taps('zhandou3', 'boxHuntTreasure', '收益都在宝箱里：经验、铜钱和材料。'),
]);
guide(14, 0, [taps('jiesuan', 'btnConfirm', '记得常来领取。', { close2Next: 1 }), home, claim]);
guide(15, 0, [
  taps('zhujiemianxia', 'btnAutoHuting', '有一种战斗，能立刻得到两小时的收益。'),
  taps('zhandou3', 'btnQuickHunt', '快速战斗每天都有免费次数，升级最快。'),
]);
guide(9, NEWCOMER, [
  taps('zhujiemianxia', 'btnBag', '刚才的奖励是一只锦囊，打开背包看看。'),
  taps('bag', 'listItems', '就是这只锦囊。', { type: ITEM, itemID: BOOK }),
  taps('daojutips', 'btnUse', '使用它，主公便能获得大量经验。', { qipaoy: -280 }),
  taps('bag', 'btnClose', '等级越高，城中开启的楼阁便越多。再去征战吧！', { close2Next: 1 }),
]);
guide(10, 0, hero('btnLevUp', '用英雄经验升级，他会更强。'));
guide(11, 0, hero('btnEquip', '一键装备，把最好的都穿上。'));
// What is said before and after the first great battle.
guide(16, NEWCOMER, [says('张角就在阵中！拿下他，黄巾便群龙无首。')]);
guide(17, 0, [says('黄巾已破！可天下的乱局，才刚刚开始。')]);
// What has opened shows itself once the player is at home.
guide(3, 2, [
  taps('zhujiemian1', 'btnSysGuide', '主公又有长进！不知该做什么时，就翻开手册。', { qipaoy: 100 }),
  shows('xitongshoucezhu', 'listTar', '达成这些目标，便有奖励可领。', 560),
]);
guide(4, 2, [
  taps('zhujiemian1', 'boxArena', '竞技场开启了！与同服的主公一较高下，赢取元宝与积分。', { type: BUILDING }),
  shows('PK', 'listChaPlayer', '从这里挑一位对手。先选战力低的，更有把握。', -420),
]);

/**
 * One list serves both directions: 2.145 adds to had, and 2.146 hands it out under the name
 * guideids.
 */
export const tutorial = stand(() => ({
  state: { had: [] as number[] },
  sync: { '2.146': ({ had: guideids }) => ({ guideids }) },
  on: {
    '2.145': ({ newguideid }, s) => {
      // A guide that is reported twice is kept once: 9 and then 9 again leave [9].
      if (!s.had.includes(newguideid)) s.had.push(newguideid);
    },
  },
}));
