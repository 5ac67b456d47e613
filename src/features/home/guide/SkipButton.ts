import { Button, GlobalRef, layers, once, set, type Touch } from '#kit';

/** Lets the player out of a guide that he does not need. */
export class SkipButton extends Button {
  static getMe = once(() => new SkipButton());
  constructor() {
    super();
    set<SkipButton>(this, { name: 'guideSkip', look: 'plain', label: '跳过', width: 130, height: 56, right: 22, top: 110 });
    this.tap = (touch) => this.OnQuit(touch);
  }
  OnQuit(touch: Touch) {
    touch.stop(); // it is no tap on what is said
    GlobalRef.s_YinDao.EndNowGuide();
  }
  ShowSkip() {
    layers.tips.add(this);
  }
}
