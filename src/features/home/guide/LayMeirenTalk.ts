import { zhushouUI } from '#gen/ui';
import { CommonColor, cell, FmtHtm, GlobalRef, layers, MgrCmn, once, set } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    RTMMAssisent: string;
  }
}
/** What the assistant said before. */
cell('RTMMAssisent', ({ labWords, imgWords }, words, self) => {
  const edge = labWords.y - imgWords.y;
  labWords.html = FmtHtm(words, '#b98b72');
  imgWords.height = labWords.textHeight + 2 * edge;
  self.height = imgWords.y + imgWords.height;
});

/** The assistant says something, above everything else. */
export class LayMeirenTalk extends MgrCmn<zhushouUI> {
  static getMe = once(() => new LayMeirenTalk(zhushouUI));
  override cfg = { uiStage: layers.alert, strict4Close: true };
  m_TalkStr = '';
  m_name = '';
  m_bCloseClick = false;

  override InitLay() {
    const tap = () => (this.m_bCloseClick ? this.TurnOff() : GlobalRef.s_YinDao.ChkSkip());
    if (this.view) set(this.view, { solid: true, tap });
  }
  /** With `closes`, a tap has her go; else it goes on with the guide. */
  speak(words: string, name: string, closes = false) {
    [this.m_TalkStr, this.m_name, this.m_bCloseClick] = [words, name, closes];
    this.TurnOn();
  }
  override DrawUI() {
    this.ui.labCurWords.html = FmtHtm(this.m_TalkStr, CommonColor.CC_Brown_L);
    this.ui.labMyName.text = this.m_name;
  }
}
