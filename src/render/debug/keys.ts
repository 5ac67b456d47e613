// Shortcuts that belong to no feature: volumes, times, marks on texts.
import { device, devKeys, FlowTextUtils, FmtDateMs, GameAction, GameArguments, GlobalData } from '#kit';
import type { Channel } from '../../engine/device.ts';

const STEP = 0.01;
/**
 * Makes the handler of a key; the channel is looked up at each press. The volume is kept within 0
 * and 1, so a step down from 0 stays at 0.
 */
const turn = (channel: 'music' | 'effects', by: number) => () => {
  const to: Channel = device.sounds[channel];
  to.volume = Math.max(0, Math.min(1, to.volume + by));
  FlowTextUtils.message(`VOL : ${to.volume.toFixed(2)}`);
};

// Adds to the shared table in place, by key code. MgrKB looks a code up there only with ctrl held
// and IsDebug set.
Object.assign(devKeys, {
  73: () => {
    const { args } = GameArguments;
    args.CHKLocal = !args.CHKLocal; // every text says its number
    device.alert(args.CHKLocal ? 'open' : 'close');
  },
  66: () => device.alert(GlobalData.name),
  48: () =>
    device.alert(
      [
        `SysTime : ${FmtDateMs('[yy]-[momo]-[dd] [hh]:[mm]:[ss]', GlobalData.SvrSecs * 1000, false)}`,
        `RoleCreateDays : ${GlobalData.CreateRole}`,
        `OpenSvrDays : ${GlobalData.SvrOpenDay}`,
      ].join('\r\n'),
    ),
  57: () => device.alert(`${GlobalData.CoinRes.NowExp}-${GlobalData.CoinRes.MaxExp}`),
  81: () => GameAction.doAction(220),
  40: turn('effects', -STEP),
  38: turn('effects', STEP),
  37: turn('music', -STEP),
  39: turn('music', STEP),
});
