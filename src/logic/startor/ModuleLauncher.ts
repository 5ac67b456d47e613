// The module that opens the game: first the loading screen, then the sign-in.
import { GlobalRef } from '#refs';
import { GameArguments } from '../../frame/GameArguments.ts';
import { type Msgs, notify } from '../../frame/hub.ts';
import { CmnModuleLeader } from '../../frame/modules.ts';
import { once } from '../../frame/once.ts';
import { checkText, type LoginTokenObj, makeLoginToken } from '../logon/LoginTokenObj.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';
import { BootStartorDefine } from './BootStartorDefine.ts';
import { SpiriteHttpValue } from './SpiriteHttpValue.ts';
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
    Spe_CanDoLogin: () => {
      if (!PlatformInterface.getMe().m_ShowLogin) notify('goStart'); // else the loading screen's button does
    },
    goStart: () => {
      const panel = GameArguments.args.fontPage === 'true' && GlobalRef.PanelTestLogin;
      if (BootStartorDefine.s_ClientVerStr === BootStartorDefine.BoostOption_Default) notify('GoResetLogin');
      else if (panel) panel.open(() => this.pfLogin());
      else this.pfLogin();
    },
  };
  /** Signs in at the channel. */
  pfLogin() {
    const kept = (this.#check ??= checkText());
    PlatformInterface.getMe().SdkLogin(BootStartorDefine.s_UrlStr, (own) => notify('GoResetLogin', makeLoginToken(own || kept)));
  }
  override InitLeader() {
    notify('SpeAnalyze', { event: SpiriteHttpValue.Parm_ExeLoaded });
    notify('LoadingStep0');
  }
}
