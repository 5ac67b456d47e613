// Shortcuts of developers.
import {
  device,
  FlowTextUtils,
  FProcMgr,
  GameAction,
  GameArguments,
  GlobalData,
  GlobalRef,
  LoginDefine,
  momentText,
  notYet,
  type Panel,
  PlatformInterface,
  toggleFrames,
} from '#kit';
import { ManagerSkEditor } from './ManagerSkEditor.ts';

/**
 * Key codes of keys that bear no letter or digit; they share the table below with the codes that
 * `code` yields.
 */
const Key = { left: 37, up: 38, right: 39, down: 40, insert: 45 } as const;
/**
 * Letters must be capitals: 'K' gives 75, the key code of that key, while 'k' would give 107,
 * another key.
 */
const code = (letter: string) => letter.charCodeAt(0);
const STEP = 0.01;

/**
 * Builds the handler, so the volume is read at each press and not when the table is made. The sum
 * is held between 0 and 1: 0.995 and a step of 0.01 end at 1.
 */
const turn = (channel: 'music' | 'effects', by: number) => () => {
  const to = device.sounds[channel];
  to.volume = Math.max(0, Math.min(1, to.volume + by));
  FlowTextUtils.message(`VOL : ${to.volume.toFixed(2)}`);
};
const open = (panel: Panel | undefined) => (panel ? panel.TurnOn() : notYet());
/**
 * Undefined when no fight is on or its layer is no FProcMgr, so callers go on with `?.`.
 */
function battle() {
  const field = GlobalRef.s_HandleFight?.CurFightLay;
  return field instanceof FProcMgr ? field : undefined;
}
/**
 * JSON.stringify throws on a bigint, so the replacer writes such values as strings. Without a
 * record the clipboard stays as it is.
 */
function copyRecord() {
  const record = battle()?.FInfo;
  if (record) PlatformInterface.getMe().ClipCopy(JSON.stringify(record, (_, value) => (typeof value === 'bigint' ? String(value) : value)));
}
/** Has every text say its number, or no longer. */
function markTexts() {
  const { args } = GameArguments;
  args.CHKLocal = !args.CHKLocal;
  device.alert(args.CHKLocal ? 'open' : 'close');
}
const times = () =>
  [
    `SysTime : ${momentText('[yy]-[momo]-[dd] [hh]:[mm]:[ss]', GlobalData.SvrSecs)}`,
    `RoleCreateDays : ${GlobalData.CreateRole}`,
    `OpenSvrDays : ${GlobalData.SvrOpenDay}`,
  ].join('\r\n');

const WITH_CTRL: Record<number, () => unknown> = {
  [code('Y')]: copyRecord,
  [code('I')]: markTexts,
  [code('Z')]: toggleFrames,
  [code('B')]: () => device.alert(LoginDefine.s_LoginRoleStr),
  [code('0')]: () => device.alert(times()),
  [code('9')]: () => device.alert(`${GlobalData.CoinRes.GetValue(1)}-${GlobalData.CoinRes.GetValue(2)}`),
  [code('C')]: () => ManagerSkEditor.getMe().SwitchOnOff(),
  [code('7')]: () => GlobalRef.m_gecaoGame?.openID(1),
  [code('D')]: () => open(GlobalRef.s_Grab),
  [code('8')]: () => open(GlobalRef.m_Story),
  [code('2')]: () => open(GlobalRef.s_LieMing),
  [code('Q')]: () => GameAction.doAction(220),
  [Key.insert]: () => open(GlobalRef.hd_ChaosZi1),
  [Key.down]: turn('effects', -STEP),
  [Key.up]: turn('effects', STEP),
  [Key.left]: turn('music', -STEP),
  [Key.right]: turn('music', STEP),
};
/**
 * Ctrl keeps the two branches apart: Ctrl+K finds no entry in the table and does nothing.
 */
export function shortcut(key: number, ctrl: boolean) {
  if (ctrl) WITH_CTRL[key]?.();
  else if (key === code('K')) battle()?.CheckPlayEnd();
}
