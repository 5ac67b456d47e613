// A player on the campaign's road of the sample world, with the screens of all battles.
import { MgrFormation, WealthDefine } from '#kit';
import { lineUps } from '#stand/lineups';
import '#stand/rows/index';
import { heroId } from '#stand/rows/heroes';
import '../src/features/battles/battle/index.ts';
import '../src/features/battles/idle/index.ts';
import '../src/features/battles/results/index.ts';
import { BattleSwitch } from '../src/features/battles/battle/BattleSwitch.ts';
import { MgrFightRec } from '../src/features/battles/battle/MgrFightRec.ts';
import { FightLay } from '../src/features/battles/idle/FightLay.ts';
import { Hunt } from '../src/features/battles/idle/Hunt.ts';
import { adventure } from '../src/features/battles/idle/idle.stand.ts';
import { ManagerAutoHunting } from '../src/features/battles/idle/ManagerAutoHunting.ts';
import { MgrGuaJi } from '../src/features/battles/idle/MgrGuaJi.ts';
import { MgrGuaJiAbove } from '../src/features/battles/idle/MgrGuaJiAbove.ts';
import { MgrQFight } from '../src/features/battles/idle/MgrQFight.ts';
import { MgrZZReward } from '../src/features/battles/idle/MgrZZReward.ts';
import '../src/features/home/city/index.ts';
import { start } from './play.ts';

const HEROES = [heroId(1001, 5), heroId(1003, 5), heroId(1004, 4), heroId(2003, 5)];

/** He stands on the idle stage, and has passed three stages for every four levels. */
export function campaign({ level = 21, heroes = HEROES } = {}) {
  const p = start(adventure);
  // These are called only for what getMe() does, as the results are dropped. It happens before the
  // player enters, so the managers are there when the first messages of his entry come in.
  for (const mgr of [MgrFormation, Hunt, MgrFightRec, ManagerAutoHunting, MgrQFight, MgrZZReward, MgrGuaJiAbove]) mgr.getMe();
  const field = FightLay.getMe();
  const hud = MgrGuaJi.getMe();
  const battle = BattleSwitch.getMe();
  p.player.set(WealthDefine.WT_DENGJI, level);
  // The heroes have to be his before arrange() is called, and the line-up has to stand before
  // enter(), so that he comes in with it.
  for (const id of heroes) p.player.recruit(id, { lev: 20 });
  p.player.me.of(lineUps).arrange();
  p.enter();
  p.settle();
  // The battle is turned to only after the entry has settled, and what that sets off is settled in
  // turn before the caller gets the player.
  battle.Turn2Combat();
  p.settle();
  p.sent();
  return {
    ...p,
    battle,
    field,
    hud,
    run(ms: number, frame = 50) {
      // Time passes in whole frames and is rounded up: run(120) takes three steps of 50, which
      // makes 150 ms.
      for (let t = 0; t < ms; t += frame) p.step(frame);
    },
  };
}
