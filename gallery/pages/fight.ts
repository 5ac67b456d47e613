// A fight between two line-ups, another one for each number: `?fight=7&speed=2`. With `film`, it moves only when `film(100)` is called.
import { fight } from '#stand/fight/Fight';
import { sides } from '#stand/fight/sides';
import { HEROES } from '#stand/rows/heroes';
import '#stand/rows/index';
import type { pbFightResult } from '#gen/net';
import { GlobalRef, makeAll, provide, type Slots } from '#refs';
import messageFile from '../../gen/messages.json?url';
import { clock, combatTimer } from '../../src/engine/clock.ts';
import { layouts } from '../../src/engine/layout.ts';
import { LogicMgr } from '../../src/logic/LogicMgr.ts';
import { Codec } from '../../src/net/codec.ts';
import { net } from '../../src/net/net.ts';
import '../../src/render/battle/index.ts';
import '../../src/render/idle/index.ts';
import { stage } from '../../src/render/logic/MgrStage.ts';
import { loadFonts, loadJson, loadLayouts, openScreen } from '../start.ts';

export default async function showFight(_: string, at: URLSearchParams) {
  const seed = Number(at.get('fight')) || 1,
    [messages] = await Promise.all([loadJson(messageFile), loadLayouts()]);
  net.codec = new Codec(messages as string[]);
  net.write = () => {};
  LogicMgr.getMe();
  const entry: Partial<Slots['s_FunEntry']> = { HomeMode: false, Turn2Combat: (field) => void field?.TurnOn(), Change2Home() {} };
  provide('s_FunEntry', () => entry as Slots['s_FunEntry']);
  makeAll();
  await loadFonts(
    JSON.stringify([layouts.scenes.zhandou, HEROES, '暴击闪避格挡复活还阳元素免疫控制普通攻击追击复仇天雷甘霖箭雨铁壁第回合愈']),
  );
  const screen = await openScreen(stage),
    record = net.codec.encode('pbFightResult', fight(...sides(seed), { ins: 10002, seed }));
  combatTimer.scale = Number(at.get('speed')) || 1;
  GlobalRef.s_HandleFight?.ParseFightMsg(net.codec.decode('pbFightResult', record) as pbFightResult, true);
  if (at.has('film'))
    screen.frame = () => {
      if (!GlobalRef.s_FightFieldMgr?.m_Ready2Play || 'film' in window) return;
      clock.paused = true;
      Object.assign(window, { film });
    };
  const film = (ms: number) => {
    clock.paused = false;
    for (let t = 0; t < ms; t += 20) clock.step(20);
    clock.paused = true;
    screen.draw();
  };
  return screen;
}
