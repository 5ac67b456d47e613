// The module that opens the game: first the loading screen, then the sign-in.
import { type Msgs, notify } from '../../frame/hub.ts';
import { CmnModuleLeader } from '../../frame/modules.ts';
import { once } from '../../frame/once.ts';
import { checkText, type LoginTokenObj, makeLoginToken } from '../logon/LoginTokenObj.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';
import { BootStartorDefine } from './BootStartorDefine.ts';
import { Statics } from './statistics.ts';

declare module '#refs' {
  interface Notices {
    /** The channel has signed the player in, or has left that to the login. */
    GoResetLogin: LoginTokenObj | undefined;
  }
}
export class ModuleLauncher extends CmnModuleLeader {
  static getMe = once(() => new ModuleLauncher());
  /** Made once, before the channel's sign-in changes any of it. */
  #check: string | undefined;
  override on: Msgs = {
    SpeAnalyze: Statics,
    LoadingStage1Comp: () => {
      if (!PlatformInterface.getMe().m_ShowLogin) notify('goStart');
    },
    goStart: () => {
      const { s_ClientVerStr, s_UrlStr } = BootStartorDefine;
      if (s_ClientVerStr === 'INTERNAL') return notify('GoResetLogin');
      const kept = (this.#check ??= checkText());
      PlatformInterface.getMe().SdkLogin(s_UrlStr, (own) => notify('GoResetLogin', makeLoginToken(own || kept)));
    },
  };
  override InitLeader() {
    notify('SpeAnalyze', { event: 2 });
    notify('LoadingStep0');
  }
}
