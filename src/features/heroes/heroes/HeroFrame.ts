// The window around the list of heroes and the codex.
import { kapaiUI } from '#gen/ui';
import { once, TabFrame } from '#kit';

export class HeroFrame extends TabFrame<kapaiUI> {
  static getMe = once(() => new HeroFrame(kapaiUI, 'tabCardFunc'));
}
