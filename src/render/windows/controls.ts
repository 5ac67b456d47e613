// Controls that scenes give a habit of their own: `btnMore*MDownBtn`, `labTime*ColorfulLab`.
import { CommonColor } from '../../define/CommonColor.ts';
import { Button, Label } from '../../engine/controls.ts';
import { kinds } from '../../engine/kinds.ts';

declare module '#gen/ui' {
  interface Classes {
    MDownBtn: MDownBtn;
    ColorfulLab: ColorfulLab;
  }
}

/** A button that acts over and over while it is held; such a press is no tap. */
export class MDownBtn extends Button {
  downHandler: (() => void) | undefined;
  constructor() {
    super();
    this.on('hold', () => this.downHandler?.());
  }
}

/** A label whose colour tells whether there is enough of something, mostly of time. */
export class ColorfulLab extends Label {
  /** For enough, and for too little; an empty one leaves the colour as it is. */
  _color1: string = CommonColor.CC_CNum2_OK;
  _color2: string = CommonColor.CC_CNum4_NOK;
  #state = true;
  get state() {
    return this.#state;
  }
  set state(enough: boolean) {
    this.#state = enough;
    this.color = (enough ? this._color1 : this._color2) || this.color;
  }
}
kinds.control('MDownBtn', MDownBtn);
kinds.control('ColorfulLab', ColorfulLab);
