// Puts the loading screen on the stage. It works before the modules have started, so that a failed start can be told.
import { GlobalRef } from '#refs';
import { listenAll, notify, raise } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { StartorView } from './StartorView.ts';

export class StartorProxy {
  static getMe = once(() => new StartorProxy());
  view: StartorView | undefined;

  boot() {
    listenAll({ LoadingFailed: (text) => this.#showFault(text) });
  }
  /** Also where a channel has put the loading screen out of sight. */
  #showFault(text: string) {
    const view = this.createLoadingView();
    if (!view?.parent) return;
    view.visible = view.parent.visible = true;
    view.showFault(text);
    notify('ChangeState', 'failed');
  }
  /** The one view, on its layer; none while there is no stage. */
  createLoadingView() {
    const layer = GlobalRef.display?.getUIPoint('preloader');
    if (!layer || this.view?.parent) return this.view;
    const view = (this.view ??= new StartorView());
    layer.add(view, 0);
    raise('LoadingScreen');
    return view;
  }
  showProgressPic(show: boolean) {
    if (this.view) this.view.visible = show;
  }
}
