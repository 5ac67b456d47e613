// What players are asked to do: the main quest, targets of the day and the week, achievements.
import { TblAch, TblDailyTask, TblMainTask, TblTaskRwd, TplGetItem } from '#gen/tables';
import { ActionID } from '../../src/define/ActionID.ts';
import { Deed } from '../deeds.ts';
import { lines, sample } from '../pack.ts';

/** Where each deed is done. */
const WAYS: Readonly<Record<string, number>> = {
  Stage: ActionID.Campaign,
  Recruit: ActionID.FID_Chouka,
  LineUp: ActionID.LineUp,
  HeroLevel: ActionID.Heroes,
  GreatHero: ActionID.Heroes,
  FreeHero: ActionID.Campaign,
  Worn: ActionID.Heroes,
  Level: ActionID.Campaign,
  Arena: ActionID.FID_JingjiChang,
  Idle: ActionID.Campaign,
  Quick: ActionID.Campaign,
  Guild: ActionID.FID_Clan,
  Gift: ActionID.FID_HaoYou,
  Heroes: ActionID.FID_Chouka,
  Power: ActionID.Heroes,
  Stars: ActionID.FID_RKGongdian,
  Merge: ActionID.FID_Com,
  Instance: ActionID.FID_RiChangIns,
  Bounty: ActionID.FID_XS,
};
// Apart from Recharge these are targets that `WAYS` names, so the `gameactionID` of a quest finds
// its row here by id.
sample(
  TplGetItem,
  { id: ActionID.Campaign, desc: '征战', funid: 0, showBtn: 1 },
  { id: ActionID.LineUp, desc: '布阵', funid: 0, showBtn: 1 },
  { id: ActionID.Heroes, desc: '英雄', funid: 0, showBtn: 1 },
  { id: ActionID.Recharge, desc: '充值', funid: 0, showBtn: 1 },
);
/**
 * Turns the name in a quest table into the two columns that all quest rows share. The tables are
 * filled while the module loads, so a misspelt name stops the start instead of leaving a quest
 * that nothing can fulfil. A deed numbered 0 would be refused as well. Deeds without an entry in
 * `WAYS`, such as Day, get 0.
 */
function deed(name: string) {
  const type = Deed[name as keyof typeof Deed];
  if (!type) throw new Error(`No deed is called ${name}: stand/deeds.ts has them all`);
  return { type, gameactionID: WAYS[name] ?? 0 };
}
/** Heroes with so many stars can be recruited; for more they are raised. */
const FOUND = 5;

/** In the order in which things open. The first ones begin guides when they are set, and when they are done. */
const MAIN = lines(
  'desc deed condition rwd guildStart guildEnd',
  `
  通关黄巾之乱第一关 Stage 1 207015_1 2 5
  招募一名英雄 Recruit 1 701013_500 6 7
  上阵四名英雄 LineUp 4 206099_1 8 12
  通关黄巾之乱第三关 Stage 3 701001_5000 9 9
  领取一次挂机收益 Idle 1 701013_2000 13 14
  通关黄巾之乱第五关 Stage 5 701013_25000|207015_2
  将一名英雄升至12级 HeroLevel 12 110011_1|112011_1 10
  为英雄穿戴一件装备 Worn 1 207015_3 11
  招募十名英雄 Recruit 10 701013_5000
  上阵六名英雄 LineUp 6 701003_500
  通关黄巾之乱第八关 Stage 8 701003_800
  等级达到8级 Level 8 206004_2
  参加一次竞技场 Arena 1 701002_50
  通关黄巾之乱第十关 Stage 10 207012_2|701002_50
  向好友赠送三次友情点 Gift 3 701004_20
  等级达到10级 Level 10 400101_20
  完成一次日常副本 Instance 1 701013_30000
  领取一名免费英雄 FreeHero 1 701002_20
  将一名五星英雄升至20级 GreatHero 20 400107_10
  通关讨伐董卓第五关 Stage 15 207012_1
  等级达到18级 Level 18 701002_50
  进行一次快速战斗 Quick 1 207021_1 15
  加入一个公会 Guild 1 701005_100
  通关讨伐董卓第十关 Stage 20 207012_3
  拥有二十名英雄 Heroes 20 500011_1
  等级达到25级 Level 25 701002_100
  完成两次悬赏 Bounty 2 206006_2
  将一名英雄升至5星 Stars 5 400108_5
  等级达到30级 Level 30 701002_200|207013_10|400122_5
  通关徐州争夺第十关 Stage 40 207012_3
  等级达到35级 Level 35 701002_200|400122_5
  通关平定江东第十关 Stage 60 207012_5
  等级达到40级 Level 40 701002_200|110001_3
  合成一件装备 Merge 1 206007_3
  通关荆州风雨第十关 Stage 70 207012_5
  等级达到50级 Level 50 701002_500`,
);
// The chain comes from the order of `MAIN` alone: the third row has id 3, `lastTask` 2 and
// `nextTask` 4, and 0 marks both ends. A row put in the middle therefore shifts the ids of all
// that follow. `deed` is taken out as `kind` so that its name doesn't end up in the row.
sample(
  TblMainTask,
  ...MAIN.map(({ deed: kind, ...task }, i) => ({
    ...task,
    ...deed(kind),
    id: i + 1,
    name: task.desc,
    lastTask: i,
    nextTask: i + 1 < MAIN.length ? i + 2 : 0,
  })),
);

/**
 * `panelType` 0 is the day and 1 the week. The `liveless` of the day adds up to 110 and that of
 * the week to 150, while the last chests below ask for 100 and 120. So a player may leave out one
 * target of 10 in a day, or one of 30 in a week, and still open them all. Keep the sums above
 * those limits when changing a target.
 */
const TARGETS = lines(
  'name deed panelType cnt4Cpl liveless rwd',
  `
  登录游戏 Day 0 1 10 701002_20
  领取挂机收益 Idle 0 3 15 701001_5000
  快速战斗（15级起） Quick 0 1 15 701013_2000
  招募英雄 Recruit 0 1 15 207015_1
  参加竞技场（8级起） Arena 0 3 15 206004_1
  赠送友情点（4级起） Gift 0 3 10 701004_10
  挑战日常副本（10级起） Instance 0 2 15 701001_10000
  完成悬赏（22级起） Bounty 0 2 15 206006_2
  累计登录 Day 1 5 30 701002_100
  参加竞技场（8级起） Arena 1 15 30 206004_5
  招募英雄 Recruit 1 20 30 207012_1
  挑战日常副本（10级起） Instance 1 10 30 500003_1
  完成悬赏（22级起） Bounty 1 10 30 500004_1`,
);
// The index runs on across both panels, so the first target of the week has 9.
sample(TblDailyTask, ...TARGETS.map(({ deed: kind, ...target }, i) => ({ ...target, ...deed(kind), index: i + 1 })));
const CHESTS = ['400107_10|206006_2', '207015_1|400101_20', '701002_50|207013_1', '207012_1|701002_100'];
// Indexes start at 0 here, and the 4 is the number of chests: the week has 4 to 7. Limits are 25,
// 50, 75 and 100 for the day; the factor 1 + 1 / 5 makes them 30, 60, 90 and 120 for the week.
sample(
  TblTaskRwd,
  ...[0, 1].flatMap((type) =>
    CHESTS.map((rwd, i) => ({ index: 4 * type + i, type, liveless: 25 * (i + 1) * (1 + type / 5), rwd, showItem: rwd })),
  ),
);

/** The first step of each is in the book for beginners, the others in the volumes of the other one, which open by and by. */
const ACHIEVEMENTS = lines(
  'title name deed achtype steps gives',
  `
    步步高升 等级达到&0&级 Level 1 10,20,40,60,80,100 701002
    南征北战 通关主线关卡&0&个 Stage 2 10,30,60,90,120 207012
    招贤纳士 拥有英雄&0&名 Heroes 3 5,10,20,30,40 207015
    将星闪耀 英雄星级达到&0&星 Stars 3 5,6,8,10,12 400108
    武艺超群 参加竞技场&0&次 Arena 5 1,10,50,100,300 206004
    兵强马壮 战力达到&0& Power 1 10,50,200,1000,5000 400105
    披坚执锐 穿戴装备&0&件 Worn 4 1,6,18,36 400101
    广纳英才 招募英雄&0&次 Recruit 3 1,20,100,300 701013
    礼尚往来 赠送&0&次友情点 Gift 5 1,20,100,300 701004
    日积月累 登录游戏&0&天 Day 5 2,7,30,100 701001`,
);
/**
 * One numeral for each step, so an achievement can have six steps at most before its name runs out
 * of them.
 */
const NUMERALS = '一二三四五六';
/**
 * Achievement points needed by step. The first two steps are open from the start.
 */
const LOCKS = [0, 0, 30, 80, 160, 300];
// The index holds group and step: the third step of the first achievement is 103. The override for
// Stars must follow the spread of `deed(kind)` to win over its `gameactionID`; it sends the step
// of 5 stars to recruiting, and those from 6 on to where `WAYS` leads. `achclass` and
// `achsubclass` part the first step from the rest, and reward and points grow by ten with each
// step.
sample(
  TblAch,
  ...ACHIEVEMENTS.flatMap(({ title, name, deed: kind, achtype, steps, gives }, group) =>
    steps.split(',').map((cnt4Cpl, i) => ({
      ...deed(kind),
      ...(kind === 'Stars' && +cnt4Cpl <= FOUND && { gameactionID: ActionID.FID_Chouka }),
      index: 100 * (group + 1) + i + 1,
      showType: group + 1,
      order: i + 1,
      cnt4Cpl,
      name,
      achname: `${title}·${NUMERALS[i]}`,
      rwd: `${gives}_${10 * (i + 1)}`,
      tasktype: 1,
      achtype,
      achclass: i ? 2 : 1,
      achsubclass: i,
      achpoint: 10 * (i + 1),
      pointlock: LOCKS[i] ?? 0,
    })),
  ),
);

/** What brings each lord to the player's side. */
const LORD_TASKS = lines(
  'name deed cnt4Cpl',
  `
  等级达到&0&级 Level 20
  拥有英雄&0&名 Heroes 10
  通关主线关卡&0&个 Stage 30
  参加竞技场&0&次 Arena 10`,
);
sample(
  TblAch,
  ...[10001, 20001, 30001].flatMap((lord) =>
    LORD_TASKS.map(({ name, deed: kind, cnt4Cpl }, i) => ({
      ...deed(kind),
      index: lord + i + 1,
      cnt4Cpl,
      name,
      rwd: '701002_50',
    })),
  ),
);
