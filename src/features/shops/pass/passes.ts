// All passes of the window, as records.
import { TblReward } from '#gen/tables';
import {
  DAY,
  GameAction,
  GlobalData,
  GlobalID,
  GlobalRef,
  isUnlocked,
  LT,
  once,
  Pass,
  PassEvent,
  PassPage,
  type PassRecord,
  RedEm,
  ResTypeEm,
  row,
  type TaskGroup,
  tasksOf,
  WealthDefine as W,
} from '#kit';
import { HeroTasks, heroPass } from './heroes.ts';
import { pointSale } from './pointSale.ts';

const MIN_LEVEL = 10;
const SOON = 5;
/**
 * The index is the place of the tab in the window and must stay unique: 0 to 5 and 7 to 10 are
 * taken here, and 6 is the pass with prizes to choose.
 */
const at = (index: number) => ({ father: 's_ZLMgr', box: 'boxContent', tag: `item${index}` }) as const;
const enough = () => GlobalData.MyLev() >= MIN_LEVEL;

/** Those that always run; their points are for sale shortly before they begin anew. */
function own(index: number, type: number, points: number, { func = 0, ...record }: Omit<PassRecord, 'pass'> & { func?: number }) {
  // The pass and its page are built on the first call and shared from then on.
  return once(() => {
    const pass = new Pass(type, points);
    // Only the daily pass, at index 0, has a price and item of its own; the others share theirs.
    const [price, item] = index ? [340, 342] : [339, 341];
    return new PassPage(at(index), {
      pass: () => pass,
      offered: () => enough() && isUnlocked(func),
      // Worked out at each read, so the offer appears once the time to the reset has shrunk to the
      // configured span and goes when the reset moves on.
      sale: () =>
        (pass.state?.nresettime ?? 0) - GlobalData.SvrSecs <= GlobalID.getVal(343)
          ? pointSale(type, GlobalID.getVal(price), GlobalID.getVal(item))
          : undefined,
      ...record,
    });
  });
}
export const daily = own(0, 1, W.WT_DAYSCORE, {
  help: '1、完成每日目标可获得战令积分，积分达到要求即可领取奖励。2…',
  dots: ['RedEm_JLT1'],
  go: () => GlobalRef.s_DayTask.TurnOn(),
});
export const war = own(1, 2, W.WT_WARSCORE, {
  func: 35,
  help: '1、参与战斗玩法可获得战令积分，积分达到要求即可领取奖励。2…',
  dots: ['RedEm_JLT2'],
  go: () => GameAction.doAction(47),
});
export const ladder = own(3, 3, W.WT_DW_WINTIME, {
  func: 53,
  help: '1、段位赛获胜可获得战令积分，积分达到要求即可领取奖励。2、…',
  dots: ['RedEm_R5'],
  go: () => GlobalRef.s_KingRoad.TurnOn(),
  // The current day is included in days, hence the minus 1: 6 gives no warning, 5 says four days
  // are left, and 1 says that the reset is today.
  warns: (days) =>
    days > SOON
      ? ''
      : days > 1
        ? LT('本期战令将在') + (days - 1) + LT('天后重置，是否继续激活？')
        : LT('本期战令今日即将重置，是否继续激活？'),
});
export const spirits = own(7, 10, ResTypeEm.GetVctType(ResTypeEm.RTE_LSPoint), {
  func: 125,
  help: '1、培养英雄可获得战令积分，积分达到要求即可领取奖励。2、激…',
  dots: ['RedEm_R42'],
  go: () => GlobalRef.s_CardBagMgr.TurnOn(),
});

/** What runs as long as its event does, and has tasks. */
export const timed = (pass: Pass, event: PassEvent, group: TaskGroup, dots: PassRecord['dots']): PassRecord => ({
  pass: () => pass,
  help: '1、完成每日和每周任务可获得战令积分，积分达到要求即可领取奖…',
  dots,
  // These are functions because the event can change while the page lives; each drawing has to ask
  // it again.
  name: () => event.name,
  ground: () => event.picture,
  offered: () => event.opened,
  ends: () => event.ends,
  endsForGood: true,
  sale: () => event.sale,
  tasks: [tasksOf(group, 1), tasksOf(group, 2)],
});
const LEVELS = 28;
const limitedEvent = once(() => new PassEvent(8, LEVELS));
/**
 * Event and page need each other. The arrow puts off the call until both exist, and its written
 * return type keeps the type inference from going in circles.
 */
const secondEvent = once(() => new PassEvent(31, LEVELS, { id: 41, opens: (): PassPage => secondLimited() }));
export const limited = once(() => new PassPage(at(4), timed(new Pass(4, W.WT_ZLPOING), limitedEvent(), 10, ['RedEm_ZL_P1', 'RedEm_JL1'])));
export const secondLimited = once(
  () => new PassPage(at(5), timed(new Pass(7, W.WT_XIANSHI_ZL_POINT), secondEvent(), 50, ['RedEm_Zhanling11', 'RedEm_JL1'])),
);

export const heroes = once(() => {
  const tasks = HeroTasks.getMe();
  return new PassPage(at(2), {
    // Looked up at every read, since the current pass of heroes may change or be missing; while
    // there is none the tab is not offered and the other getters fall back.
    pass: () => heroPass()?.pass,
    help: '1、完成每日和每周任务可获得战令积分，积分达到要求即可领取奖…',
    dots: ['RedEm_R1'],
    ground: () => heroPass()?.pass.levels[0]?.tpl.heroBg ?? '',
    offered: () => enough() && heroPass() !== undefined,
    ends: () => heroPass()?.ends ?? 0,
    sale: () => heroPass()?.sale,
    tasks: [() => tasks.list(1), () => tasks.list(2)],
    longer: '本期任务',
    due: () => tasks.all,
  });
});

export const skinType = (n: number) => 1001 + n;
/** A level opens each day. */
const skin = (n: number) =>
  once(() => {
    const type = skinType(n);
    // Counts days from the time left: were the setting 30, then 29.5 days left give level 1 and
    // 28.5 give level 2. The type must be written out because the initializer refers to pass
    // itself.
    const pass: Pass = new Pass(type, () => Math.ceil(GlobalID.getVal(841) - ((pass.state?.nresettime ?? 0) - GlobalData.SvrSecs) / DAY), {
      cyclic: false,
    });
    return new PassPage(at(8 + n), {
      pass: () => pass,
      help: '1、每天自动达成一级奖励，达成后即可领取。2、激活战令后可额…',
      dots: [RedEm.RedEm_ZLSkin1 + n],
      // Needs both a state from the server and rewards in the table; if either is missing the tab
      // stays hidden.
      offered: () => pass.state !== undefined && row(TblReward, { type }) !== undefined,
      caption: (con) => LT('第#100297') + con + LT('天#100327'),
    });
  });
export const skins = [0, 1, 2].map(skin);
