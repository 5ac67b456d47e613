/*
 * Lets a guide step speak through the strip that TalkStrip provides. speak() keeps the row and
 * opens the panel, DrawUI seats the speaker and starts one of two animations, and the words are
 * written once that completes. A tap goes on to the guide manager.
 */
import type { TblGuide } from '#gen/tables';
import { zhandou2UI } from '#gen/ui';
import { GlobalRef, LT, layers, once, RoleProxy } from '#kit';
import { TalkStrip } from './TalkStrip.ts';

/** The one who guides, and the only one who is seen. */
const GUIDE = '500022';

/** Somebody tells the player of the game. */
export class LayGuideTalkVer2 extends TalkStrip {
  static getMe = once(() => new LayGuideTalkVer2(zhandou2UI));
  override cfg = { uiStage: layers.tips, noShield: true, strict4Close: true };
  #row: TblGuide | undefined;

  override InitLay() {
    super.InitLay();
    const { ani2, ani3, labContent } = this.ui;
    labContent.font = { ...labContent.font, leading: 4 };
    for (const ani of [ani2, ani3]) ani.on('complete', () => this.isOpen && this.tickText(this.#row?.words ?? ''));
  }
  speak(row: TblGuide) {
    this.#row = row;
    this.TurnOn();
  }
  override DrawUI() {
    if (!this.#row) return;
    const { dir, speakerName, speakerPort } = this.#row;
    const { labContent, ani2, ani3 } = this.ui;
    const szModel = speakerPort || GUIDE;
    // Words of an earlier row would otherwise stand there until the animation completes.
    labContent.text = '';
    // A row with another speakerPort still gets its name, but no figure.
    this.seat({
      name: speakerName || LT('军师'),
      figure: szModel === GUIDE ? RoleProxy.GetPlayerUIRole({ szModel }) : undefined,
      left: dir !== 0,
    });
    (dir ? ani2 : ani3).play(0, false);
  }
  protected override tapped() {
    GlobalRef.s_YinDao.ChkSkip();
  }
}
