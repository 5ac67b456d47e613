// What players are asked to do: the main quest, targets of the day and the week, achievements.
import { TblAch, TblDailyTask, TblMainTask, TblTaskRwd } from '#gen/tables';
import { actionOf } from '../../src/define/ActionID.ts';
import { lines, sample } from '../pack.ts';

/** What counts is told by its number, which the server raises. */
const MAIN = lines(
  'name type condition rwd func',
  `
  通关黄巾之乱第一关 1 1 701001_1000 0
  招募一名英雄 2 1 207015_1 26
  上阵两名英雄 3 2 701013_500 0
  将一名英雄升至5级 4 5 701013_1000 0
  通关黄巾之乱第五关 1 5 207015_1 0
  为英雄穿戴一件装备 5 1 500005_1 0
  主公达到10级 6 10 701002_50 0
  参加一次竞技场 7 1 206004_2 15
  领取一次挂机奖励 8 1 701001_5000 0
  击败张角 1 10 207012_1 0
  将一名英雄升至20级 4 20 701013_5000 0
  强化装备三次 9 3 400101_20 123
  加入一个公会 10 1 701005_100 1
  挑战试炼塔第五层 11 5 400105_5 14
  主公达到20级 6 20 701002_100 0
  击败华雄 1 20 207012_2 0
  拥有十名英雄 12 10 500011_1 26
  合成一名英雄 13 1 207015_5 0
  主公达到30级 6 30 701002_200 0
  击败董卓 1 30 500011_1 0`,
);
sample(
  TblMainTask,
  ...MAIN.map(({ func, ...task }, i) => ({
    ...task,
    id: i + 1,
    desc: task.name,
    lastTask: i,
    nextTask: i + 1 < MAIN.length ? i + 2 : 0,
    gameactionID: func === '0' ? 0 : actionOf(+func),
  })),
);

const TARGETS = lines(
  'name type week cnt4Cpl liveless rwd func',
  `
  登录游戏 1 0 1 10 701002_20 0
  领取挂机奖励 2 0 3 10 701001_5000 0
  快速战斗 3 0 1 10 701013_2000 0
  招募英雄 4 0 1 10 207015_1 26
  参加竞技场 5 0 3 15 206004_1 15
  强化装备 6 0 2 10 400101_10 123
  赠送友情点 7 0 3 10 701004_10 5
  挑战日常副本 8 0 2 15 701001_10000 12
  扫荡试炼塔 9 0 1 10 400105_3 14
  完成悬赏 10 0 2 10 206006_2 51
  累计登录 1 1 5 30 701002_100 0
  竞技场获胜 11 1 10 30 206004_5 15
  招募英雄 4 1 10 30 207012_1 26
  挑战首领 12 1 5 30 500003_1 116
  消耗元宝 13 1 1000 30 500004_1 9`,
);
sample(
  TblDailyTask,
  ...TARGETS.map(({ week, func, ...target }, i) => ({
    ...target,
    index: i + 1,
    panelType: week,
    gameactionID: func === '0' ? 0 : actionOf(+func),
  })),
);
const CHESTS = ['701001_20000|206006_2', '207015_1|400101_20', '701002_50|500003_1', '207012_1|701002_100'];
sample(
  TblTaskRwd,
  ...[0, 1].flatMap((type) =>
    CHESTS.map((rwd, i) => ({ index: 4 * type + i, type, liveless: 25 * (i + 1) * (1 + type / 2), rwd, showItem: rwd })),
  ),
);

const ACHIEVEMENTS = lines(
  'name type steps gives func',
  `
  主公达到&0&级 6 10,20,40,60,80,100 701002 0
  通关&0&个主线关卡 1 10,30,60,90,120 207012 0
  拥有&0&名英雄 12 5,10,20,30,40 207015 26
  英雄最高达到&0&星 14 5,6,8,10,12 400108 0
  竞技场获胜&0&次 11 10,50,100,300 206004 15
  试炼塔达到&0&层 15 10,30,60,100 400105 14
  强化装备&0&次 9 10,50,200,500 400101 123
  结交&0&名好友 16 1,5,10,20 701004 5`,
);
sample(
  TblAch,
  ...ACHIEVEMENTS.flatMap(({ name, type, steps, gives, func }, group) =>
    steps.split(',').map((count, i) => ({
      index: 100 * (group + 1) + i + 1,
      showType: group + 1,
      order: i + 1,
      type,
      cnt4Cpl: count,
      name: name.replace('&0&', count),
      achname: name.replace('&0&', count),
      rwd: `${gives}_${10 * (i + 1)}`,
      panelType: 1,
      achpoint: 10 * (i + 1),
      gameactionID: func === '0' ? 0 : actionOf(+func),
    })),
  ),
);
// what brings each lord to the player's side
sample(
  TblAch,
  ...[10001, 20001, 30001].flatMap((lord) =>
    ['主公达到20级', '拥有十名英雄', '通关讨伐董卓', '竞技场获胜十次'].map((name, i) => ({
      index: lord + i + 1,
      type: i + 1,
      cnt4Cpl: 1,
      name,
      rwd: '701002_50',
    })),
  ),
);
