// Commands by which a tester changes what the player is and owns, and what day it is.
import { Parse2Itm, WealthDefine } from '#kit';
import { type Command, gmCommands } from '#stand/gm';
import { player } from '#stand/player';

const own = (name: string, wealth: number): Command => ({
  name,
  notice: `输入${name}的数量`,
  run: (input, me) => me.of(player).give({ wealth, cnt: Number(input) || 10000 }),
});
const commands: Record<number, Command> = {
  11: { name: '主公', notice: '改变等级与身份', run() {} },
  111: {
    name: '等级',
    notice: '输入要达到的等级',
    run: (input, me) => me.of(player).set(WealthDefine.WT_DENGJI, Number(input) || me.of(player).amount(WealthDefine.WT_DENGJI) + 1),
  },
  112: { name: '贵宾等级', notice: '输入贵宾等级', run: (input, me) => me.of(player).welcome(Number(input)) },
  113: own('经验', WealthDefine.WT_EXP1),
  12: { name: '财物', notice: '获得物品与货币', run() {} },
  121: { name: '物品', notice: '输入“物品编号_数量”，多个用“|”隔开', run: (input, me) => me.of(player).give(...Parse2Itm(input)) },
  122: own('元宝', WealthDefine.WT_YB),
  123: own('金币', WealthDefine.WT_JINBI),
  13: { name: '时间', notice: '改变日期', run() {} },
  131: { name: '明天', notice: '立刻进入第二天，或输入天数', run: (input, me) => me.nextDay(Number(input) || 1) },
  14: { name: '充值', notice: '不花钱的充值', run() {} },
  141: { name: '充值', notice: '输入金额', run: (input, me) => me.of(player).pay(Number(input) || 6) },
};
for (const [index, command] of Object.entries(commands)) gmCommands.set(Number(index), command);
