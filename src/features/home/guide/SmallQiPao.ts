import { yindaoqipaoUI } from '#gen/ui';
import { GlobalRef, layers, MgrCmn, type Node, once, RoleProxy, set, typeOut } from '#kit';

/** Where it stands when nothing is in its way. */
const _SrcX = 50;
const _SrcY = 680;
const FIGURE = 500021;
/** Its words keep this far from the edge of the bubble. */
const PAD = 24;

/** A small helper with a speech bubble, beside what he speaks of. */
export class SmallQiPao extends MgrCmn<yindaoqipaoUI> {
  static getMe = once(() => new SmallQiPao(yindaoqipaoUI));
  override cfg = { uiStage: layers.tips, noShield: true, noTween: true, strict4Close: true, free: true };
  _Content = '';
  _PianyiX = 0;
  _PianyiY = 0;
  _tar: Node | undefined;
  /** Ends the writing of its words. */
  #hush = () => {};

  override InitLay() {
    const { boxModel, ani1, thecontent } = this.ui;
    const figure = boxModel.add(RoleProxy.GetPlayerUIRole({ szModel: FIGURE }));
    set(figure, { x: boxModel.width / 2, y: boxModel.height });
    thecontent.font = { ...thecontent.font, size: 26, lines: 5 };
    ani1.on('complete', () => {
      this.#hush = typeOut(thecontent, this._Content);
    });
    if (this.view)
      this.view.tap = (touch) => {
        touch.stop(); // it says nothing about what the player wants to do next
        this.DoClose();
        GlobalRef.s_YinDao.ChkSkip();
      };
  }
  ShowTip(words: string, x: number, y: number, target?: Node) {
    this._Content = words;
    [this._PianyiX, this._PianyiY] = [x || 0, y || 0];
    this._tar = target;
    this.TurnOn();
  }
  DoClose() {
    this._tar = undefined;
    this.TurnOff();
  }
  override BeforeTurnOn() {
    this.ending(layers.tips.on('resize', () => this.#place()));
  }
  override Opened() {
    const { view, ui } = this;
    const { boxC, thecontent, ani1 } = ui;
    if (!view) return;
    layers.tips.add(view);
    this.#hush();
    thecontent.text = this._Content;
    boxC.height = thecontent.textHeight + 2 * PAD;
    thecontent.height = thecontent.textHeight;
    thecontent.text = '';
    this.#place();
    ani1.play(0, false);
  }
  #place() {
    const lowest = layers.tips.height - this.ui.boxModel.height - PAD;
    this.standAt(_SrcX + this._PianyiX, Math.min(clearOf(this._tar, _SrcY + this._PianyiY), lowest));
  }
}
/** Above or below what it speaks of, wherever it would be nearer. */
function clearOf(target: Node | undefined, y: number) {
  if (!target) return y;
  const { tips } = layers;
  const [, top] = tips.fromStage(...target.toStage());
  if (y + 250 <= top || y >= top + 200) return y;
  const above = y < top ? y > 400 : y >= 700;
  return above ? top - 300 : top + (target.height || 300) + 100;
}
