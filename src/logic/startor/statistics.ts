// Milestones of a player's start, told to the platform one by one.
import type { Notices } from '#refs';
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { BootStartorDefine } from './BootStartorDefine.ts';
import { SpiriteHttpValue } from './SpiriteHttpValue.ts';

/** The frame rate that the game is made for. */
const FRAMES = 60;

/** A report that gets lost is lost. */
export function Statics({ event, level = 0, param1 = '' }: Notices['SpeAnalyze']) {
  if (!GameArguments.statisticsURL) return;
  const { system, browser } = device.facts;
  const report = Object.assign(new SpiriteHttpValue(), {
    parm_platstr: BootStartorDefine.s_ClientVerStr,
    parm_svrname: String(LoginDefine.srvCfg?.id ?? 0),
    parm_onlyid: LoginDefine.uidOfOs,
    s_EventType: event,
    s_ParmLev: level,
    s_SomeParm: param1,
    s_Invitor: LoginDefine.s_IntitorName,
    s_ParmFps: FRAMES,
    s_RuntimeOS: system === 'mac' ? 'pc' : system,
    s_RunTimeBrowser: browser,
  } satisfies Partial<SpiriteHttpValue>);
  device.request(report.getResult()).catch(() => {});
}
