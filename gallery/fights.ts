// A battlefield by itself, for fights between line-ups that a number picks.
import { fight } from '#stand/fight/Fight';
import { sides } from '#stand/fight/sides';
import { HEROES } from '#stand/rows/heroes';
import '#stand/rows/index';
import type { pbFightResult } from '#gen/net';
import messageFile from '../gen/messages.json?url';
import { InsMapType } from '../src/define/BattleDefine.ts';
import { layouts } from '../src/engine/layout.ts';
import { provide, type Slots } from '../src/frame/GlobalRef.ts';
import { Codec } from '../src/net/codec.ts';
import { FProcMgr } from '../src/render/fight/FProcMgr.ts';
import '../src/net/fight.ts';
import { loadFonts, loadJson } from './start.ts';

const INS = 10002;
const WORDS = '暴击闪避格挡复活还阳元素免疫控制无敌普通攻击追击复仇天雷甘霖箭雨铁壁第回合愈战力桃园盟主乱世枭雄';

/**
 * Loads the message table and the fonts first, then hands out the field and a `begin` that starts
 * fights on it. `BattleSwitch` is provided here so that a call of its `Turn2Combat` turns on this
 * very field.
 */
export async function battlefield() {
  const codec = new Codec((await loadJson(messageFile)) as string[]);
  const field = new FProcMgr(InsMapType.IMT_ZhengZhan);
  await loadFonts(JSON.stringify([layouts.scenes.zhandou, HEROES, WORDS]));
  provide('BattleSwitch', () => ({ Turn2Combat: () => field.TurnOn() }) as unknown as Slots['BattleSwitch']);
  // The seed picks both sides and goes into the fight as well. The result is encoded and decoded
  // again before the field gets it, so the field plays what the codec reads from bytes, not the
  // object that `fight` returned.
  const begin = (seed: number) => {
    const record = codec.encode('pbFightResult', fight(...sides(seed), { ins: INS, seed }));
    field.fight(codec.decode('pbFightResult', record) as pbFightResult, { replay: true });
  };
  return { field, begin };
}
