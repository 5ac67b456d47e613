// Commands by which a tester changes what the player is and owns, and what day it is.
import { Parse2Itm, WealthDefine } from '#kit';
import { type Command, testing } from '#stand/gm';
import { player } from '#stand/player';

/**
 * Makes a command that gives one kind of wealth; the name also goes into the hint.
 */
const own = (name: string, wealth: number): Command => ({
  name,
  notice: `输入${name}的数量`,
  // Empty, zero or unreadable input gives 10000, while "250" gives 250.
  run: (input, me) => me.of(player).give({ wealth, cnt: Number(input) || 10000 }),
});
const commands: Record<string, readonly Command[]> = {
  主公: [
    {
      name: '等级',
      notice: '输入要达到的等级',
      // Without a usable number the level rises by one: from 12 to 13.
      run: (input, me) => me.of(player).set(WealthDefine.WT_DENGJI, Number(input) || me.of(player).amount(WealthDefine.WT_DENGJI) + 1),
    },
    { name: 'VIP等级', notice: '输入VIP等级', run: (input, me) => me.of(player).welcome(Number(input)) },
    own('经验', WealthDefine.WT_EXP1),
  ],
  财物: [
    { name: '物品', notice: '输入“物品编号_数量”，多个用“|”隔开', run: (input, me) => me.of(player).give(...Parse2Itm(input)) },
    own('元宝', WealthDefine.WT_YB),
    own('铜钱', WealthDefine.WT_JINBI),
  ],
  时间: [{ name: '明天', notice: '立刻进入第二天，或输入天数', run: (input, me) => me.nextDay(Number(input) || 1) }],
  充值: [{ name: '充值', notice: '输入金额', run: (input, me) => me.of(player).pay(Number(input) || 6) }],
};
// Runs on import, so a test needs only to import this module for its commands to be registered
// under their groups.
for (const [group, all] of Object.entries(commands)) for (const command of all) testing(group, command);
