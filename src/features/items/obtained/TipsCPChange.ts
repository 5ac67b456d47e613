// The banner of power gained.
import { zhanlidonghuaUI } from '#gen/ui';
import { clock, layers, MgrCmn, once, set } from '#kit';

const COUNT = 600;
const TICK = 30;
const RISE = 40;
const MARGIN = 50;
const REST = 1000;
const FADE = 300;

/** Counts from the old power to the new one, shows the gain, and goes by itself. */
export class TipsCPChange extends MgrCmn<zhanlidonghuaUI> {
  static getMe = once(() => new TipsCPChange(zhanlidonghuaUI));
  override cfg = { uiStage: layers.alert, noTween: true, strict4Close: true, noShield: true };
  #from = 0;
  #to = 0;
  #began = 0;
  #rest = 0;

  showCPChange(old: number, now: number) {
    [this.#from, this.#to] = [old, now];
    this.TurnOn();
  }
  override InitLay() {
    this.#rest = this.ui.boxAddCP.y;
  }
  override Opened() {
    const { labAddCP, boxAddCP } = this.ui;
    const { view } = this;
    if (!view) return;
    this.#began = clock.now;
    clock.stop(view); // the banner before this one may be fading
    set(view, { alpha: 1, mouseEnabled: false });
    labAddCP.text = `+${this.#to - this.#from}`;
    this.#place(view.width);
    set(boxAddCP, { visible: false, y: this.#rest + RISE });
    this.#count();
    clock.loop(TICK, this, this.#count);
    clock.tween(boxAddCP, { y: this.#rest }, COUNT, { delay: COUNT, done: this.#fade });
  }
  /** Stands in the middle as it will be at its end, so that nothing moves while it counts. */
  #place(width: number) {
    const { imgBg, zhanlipic, labCurCP, boxAddCP, labAddCP } = this.ui;
    labCurCP.text = String(this.#to);
    const words = labCurCP.textWidth + labAddCP.textWidth;
    labCurCP.x = (width - words) / 2;
    zhanlipic.x = labCurCP.x - MARGIN;
    boxAddCP.x = labCurCP.x + labCurCP.textWidth;
    imgBg.width = words + 2 * MARGIN;
    imgBg.x = (width - imgBg.width) / 2;
  }
  #count = () => {
    const { labCurCP, boxAddCP } = this.ui;
    const gone = Math.min(clock.now - this.#began, COUNT);
    labCurCP.text = String(this.#from + Math.floor(((this.#to - this.#from) * gone) / COUNT));
    if (gone < COUNT) return;
    boxAddCP.visible = true;
    clock.clear(this, this.#count);
  };
  #fade = () => {
    if (this.view) clock.tween(this.view, { alpha: 0 }, FADE, { delay: REST, done: () => this.TurnOff() });
  };
  override Closed() {
    clock.clear(this, this.#count);
  }
}
