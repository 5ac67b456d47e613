// The module that owns the loading screen.
import { GlobalRef } from '#refs';
import { type Msgs, notify, raise } from '../../frame/hub.ts';
import { CmnModuleLeader } from '../../frame/modules.ts';
import { once } from '../../frame/once.ts';
import { NGetter } from '../loader/NGetter.ts';
import { StartorView } from './StartorView.ts';

export class BootStartor extends CmnModuleLeader {
  static getMe = once(() => new BootStartor());
  #view: StartorView | undefined;
  override on: Msgs = {
    LoadingStep0: () => {
      notify('ChangeState', 'preloading');
      NGetter.getMe().StartUp();
    },
    ChkResDone: () => this.#show(),
    BCShowProGress: (step) => this.#view?.showProgress(step),
    LoadingFailed: (text) => this.fail(text),
    LoadingStage1Comp: () => this.#view?.checkShowLoginBtn(),
    ChangeState: (state) => {
      if (state === 'normal') this.#view?.remove();
    },
  };
  /** Nothing goes on; it works before the modules have started, too. */
  fail(text: string) {
    this.#show()?.showFault(text);
  }
  /** Versions come first, since the screen's own pictures have some. */
  #show() {
    const layer = GlobalRef.display?.getUIPoint('preloader');
    if (!layer || this.#view) return this.#view;
    const view = (this.#view = new StartorView());
    layer.add(view);
    layer.flow = () => view.fit(layer);
    layer.flow();
    raise('LoadingScreen');
    return view;
  }
}
