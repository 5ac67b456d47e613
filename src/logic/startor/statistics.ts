// Milestones of a player's start, told to the platform one by one.
import type { Notices } from '#refs';
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { BootStartorDefine } from './BootStartorDefine.ts';

const FRAMES = 60;

/** Every parameter is there, even an empty one. A report that gets lost is lost. */
export function Statics({ event, level = 0, param1 = '' }: Notices['SpeAnalyze']) {
  const { statisticsURL } = GameArguments,
    { system, browser } = device.facts,
    data = {
      pf: BootStartorDefine.s_ClientVerStr,
      sid: LoginDefine.srvCfg?.id ?? 0,
      qid: LoginDefine.uidOfOs,
      event,
      lv: level,
      inviter: LoginDefine.s_IntitorName,
      fps: FRAMES,
      os: system === 'mac' ? 'pc' : system,
      browser,
      clientVer: BootStartorDefine.s_CVer,
      seeintro: 0,
      param1,
    };
  if (statisticsURL) device.request(statisticsURL, { data }).catch(() => {});
}
