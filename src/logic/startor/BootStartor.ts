// The module that owns the loading screen.
import { type Msgs, notify } from '../../frame/hub.ts';
import { CmnModuleLeader } from '../../frame/modules.ts';
import { once } from '../../frame/once.ts';
import { NGetter } from '../loader/NGetter.ts';
import { StartorProxy } from './StartorProxy.ts';

export class BootStartor extends CmnModuleLeader {
  static getMe = once(() => new BootStartor());
  #screen = StartorProxy.getMe();
  override on: Msgs = {
    LoadingStep0: () => this.preLoading(),
    ChkResDone: () => this.#screen.createLoadingView()?.dress(), // the publisher's own pictures have versions
    // Progress told before there is a view is dropped, because this handler does not make one.
    BCShowProGress: (step) => this.#screen.view?.showProgress(step),
    BCShowProgressPic: ({ flag }) => this.#screen.showProgressPic(flag),
    // The proxy keeps hold of its view after `remove`, so a change of city brings the same one
    // back instead of laying out a second. It starts with an empty bar and no words, since the old
    // ones belong to the first loading.
    CityLoading: () => this.#screen.createLoadingView()?.clearProgress(),
    LoadingStage1Comp: () => this.#screen.view?.checkShowLoginBtn(),
    ChangeState: (state) => state === 'normal' && this.#screen.view?.remove(),
  };
  preLoading() {
    notify('ChangeState', 'preloading');
    NGetter.getMe().StartUp();
  }
}
