// The shell of a social platform that runs the game as one of its small programs.
import { GlobalRef } from '#refs';
import { device } from '../../engine/device.ts';
import { set } from '../../engine/set.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { raise } from '../../frame/hub.ts';
import { LoginDefine } from '../logon/LoginDefine.ts';
import { BootStartorDefine } from '../startor/BootStartorDefine.ts';
import type { PlatformInterface } from './PlatformInterface.ts';

declare module '#refs' {
  interface UiEvents {
    /** The shell shows the game again. */
    sceneChange: undefined;
    /** The player has begun to stream, or has ended it. */
    liveChange: undefined;
  }
}
type Ends = { success?: () => void; fail?: (why: unknown) => void };
/** From where in the platform the player came, and with what. */
interface Launch {
  query?: Record<string, string>;
  scene?: number;
}
export interface MiniShell {
  getLaunchOptionsSync(): Launch;
  getSystemInfoSync(): { safeArea?: { top: number } };
  showToast(what: { title: string }): void;
  onShow(run: (launch?: Launch) => void): void;
  onError(run: (error: { message: string } | undefined) => void): void;
  onShareAppMessage(answer: () => { title: string; imageUrl: string | undefined }): void;
  setClipboardData(what: { data: string; success: () => void }): void;
  loadSubpackage(what: { name: string } & Ends): void;
  restartMiniProgram(how: object): void;
  // where the platform has streams
  onGameLiveStateChange?(run: (now: { state: string }) => void): void;
  getGameLiveState?(): { isLive?: boolean } | undefined;
  startGameLive?(how: Ends): void;
}
/** The shell's own start picture, which the game takes away. */
export interface BootPicture {
  close(): void;
}

/** What the machine does in a browser goes through the shell now. */
export function enterShell(shell: MiniShell, channel: PlatformInterface) {
  const { scene = 0 } = shell.getLaunchOptionsSync();
  const { safeArea } = shell.getSystemInfoSync();
  set(channel, { m_WX: true, scene });
  if (safeArea?.top) GlobalRef.display?.setSafeAreaTop(safeArea.top);
  LoginDefine.s_UseHttps = true; // shells open no other links
  device.alert = (title) => shell.showToast({ title });
  device.reload = () => shell.restartMiniProgram({});
}
/** Errors are told to the platform host, and the shell's share menu has words of ours. */
export function hearShell(shell: MiniShell, channel: PlatformInterface) {
  const { shareTitle: title, shareImg: imageUrl } = GameArguments.args;
  shell.onShow(({ scene, query } = {}) => {
    Object.assign(channel, scene !== undefined && { scene }, query && { query });
    raise('sceneChange');
  });
  shell.onGameLiveStateChange?.(({ state }) => {
    channel.isLive = state === 'start';
    raise('liveChange');
  });
  if (title) shell.onShareAppMessage(() => ({ title, imageUrl }));
  if (!GameArguments.errorLogURL) return;
  shell.onError((error) => {
    if (!error) return;
    const { s_Qid, s_MyClientIP, s_LoginRoleStr } = LoginDefine;
    const user = `/${s_Qid}${s_MyClientIP}==>`;
    const build = `isIOS:${device.facts.system === 'ios'}cver:${BootStartorDefine.s_ClientVerStr}`;
    const errorInfo = `${user}${build}${user}${s_LoginRoleStr}==>${error.message}\n`;
    device.request(GameArguments.errorLogURL, { data: { errorInfo }, post: true }).catch(() => {});
  });
}
export const copyInShell = (shell: MiniShell, data: string) => shell.setClipboardData({ data, success() {} });

/** Either outcome is told once, whatever the shell calls besides. */
export function loadPart(shell: MiniShell, name: string, done = () => {}, failed: (why: unknown) => void = () => {}) {
  shell.loadSubpackage({ name, success: done, fail: failed });
}
