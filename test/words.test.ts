// One thing has one name, whoever writes of it.
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import type { CmdOut } from '#gen/net';
import { type Draft, send } from '#kit';
import { comer, letIn } from './game.ts';

/** The name that counts, and what the thing was called besides. */
const NAMES: Readonly<Record<string, RegExp>> = {
  铜钱: /金币/,
  挑战令: /挑战券/,
  急行军令: /快速战斗卡/,
  等级: /主公(等级)?达到[\d&]+级|主公等级|主角达到|角色等级/,
  命格: /运势|命宫/,
  符文: /兵书|神石(?!技能)/,
  武学: /天赋|绝学/,
  神器: /仙器/,
  灵饰: /灵石/,
  人物志: /传记/,
  升阶丹: /进阶丹/,
  VIP: /贵宾/,
  兑换码: /激活码|礼包(兑换)?码/,
  夺宝令: /掠夺令/,
  改名帖: /改名卡/,
  公会贡献: /个人贡献/,
  编号: /玩家ID/,
  段位赛: /排位赛|超凡段位/,
  膜拜: /大神殿|冠军殿/,
  护送粮草: /军需|押运/,
  宝石副本: /宝石秘境/,
  过关斩将: /挑战书/,
  神兽斗武: /神兽斗舞/,
  武神争霸: /战神赛/,
  城池争夺: /双城攻略/,
  英雄封印: /将印/,
  王宫: /英雄神殿/,
  信仰: /星图/,
  自选招募: /自选召唤/,
  录像大厅: /战报馆/,
  系统手册: /游戏手册/,
  每日目标: /日常(任务|目标)/,
  悬赏: /悬赏订单/,
  许愿争霸: /许愿竞赛/,
  探宝铲: /寻宝铲/,
  免费招募: /自选十连/,
  答题大逃杀: /绝地求生/,
  夺旗: /战旗求生/,
  活动首领: /世界BOSS/,
  时装: /皮肤/,
  挑战关卡: /挑战首领/,
  爬塔基金: /试炼基金/,
};

test('texts, scenes and sample rows call a thing by its one name', () => {
  const files = ['src', 'stand'].flatMap((folder) =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' })
      .filter((file) => /\.(ts|ui)$/.test(file))
      .map((file) => `${folder}/${file}`),
  );
  const faults = ['sample/texts.tsv', ...files].flatMap((file) =>
    readFileSync(file, 'utf8')
      .split('\n')
      .flatMap((line, n) =>
        Object.entries(NAMES).flatMap(([name, others]) => {
          // Finds the first wrong word for each name in a line; a second one shows up once the
          // first is mended. Without a match the empty array leaves `other` undefined. The
          // patterns have no `g` flag, so exec starts afresh on each line.
          const [other] = others.exec(line) ?? [];
          return other ? `${file}:${n + 1}: ${name}, not ${other}` : [];
        }),
      ),
  );
  expect(faults).toEqual([]);
});

// All requests go through one client in turn, so each meets what the earlier ones have changed.
test('whoever claims what he has had already, or cannot have yet, reads why', () => {
  const client = letIn(comer());
  const asked: { [C in keyof CmdOut]?: Draft<CmdOut[C]> } = {
    '2.157': { querytype: 1, parm2: 1 },
    '8.3': { dwMailID: 999 },
    '9.11': { theindex: 1 },
    '9.13': { tasktype: 0 },
    '9.44': { nIndex: 101 },
    '13.20': { type: 1 },
    '13.23': { ntype: 1 },
    '13.32': { type: 1, step: 1, order: 1 },
    '13.42': { needyb: 60, logindays: 1 },
    '13.44': { index: 1 },
    '13.45': { heroid: 1 },
    '13.54': { cardtype: 1 },
    '13.59': { type: 1, getday: 0 },
    '28.16': { recharindex: 10_009_900 },
    '28.18': { nindex: 1 },
    '28.131': { index: 101 },
    '28.132': { type: 2, order: 1 },
    '28.144': { index: 1 },
    '28.152': { awardbegintime: 11 * 3600 },
    '28.176': { code: 1, type: 1, no: 1 },
  };
  const silent = Object.entries(asked).filter(([cmd, body]) => {
    // Sent twice because the first may be granted; the second then claims what has been had
    // already.
    for (const _ of [1, 2]) {
      // Emptied before each sending, so that after the loop only the answer to the second is left.
      // A line from the first would hide a silent refusal.
      client.lines.length = 0;
      send(cmd as keyof CmdOut, body as never);
      client.settle();
    }
    return !client.lines.length;
  });
  expect(silent).toEqual([]);
});
