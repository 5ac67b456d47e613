// What the heroes brought in, as it is or doubled by an advertisement.
import { tishi7UI } from '#gen/ui';
import { type Markup, MgrCmn, once, PlatformInterface } from '#kit';

const KIND = 1;

export class LayADTip extends MgrCmn<tishi7UI> {
  static getMe = once(() => new LayADTip(tishi7UI));
  override cfg = { free: true };
  #about: { name: string; words: string | Markup; then: (watched: boolean) => void } | undefined;
  override tap = this.taps({
    // True comes only through the callback handed to ShowPlatAD; the free button answers false.
    btnAD: () => PlatformInterface.getMe().ShowPlatAD(KIND, this.#about?.name ?? '', () => this.#choose(true)),
    btnFree: () => this.#choose(false),
  });

  /**
   * The request is stored before the window turns on, since DrawUI takes its words from it. It
   * replaces one still unanswered.
   */
  AdTip({ name }: { name: string }, words: string | Markup, then: (watched: boolean) => void) {
    this.#about = { name, words, then };
    this.TurnOn();
  }
  override DrawUI() {
    this.ui.htmlDesc.html = this.#about?.words ?? '';
  }
  /** Once, however often he taps. */
  #choose(watched: boolean) {
    // Emptied before the callback runs, so a second tap finds nothing left to call.
    const about = this.#about;
    this.#about = undefined;
    about?.then(watched);
    this.TurnOff();
  }
}
