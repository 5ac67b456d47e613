import { TblExp, TblGuide } from '#gen/tables';
import { Cmd, clock, GameArguments, GlobalRef, layers, MgrCmn, once, row, send } from '#kit';
import { Guide } from './Guide.ts';
import { LayGuideTalkVer2 } from './LayGuideTalkVer2.ts';
import { SmallQiPao } from './SmallQiPao.ts';
import { Kind } from './targets.ts';

const POLL = 100;
const RESUMED = 1000;
/** Guides for new players run once an account. */
const NEWCOMER = 3;

/** No other bubble points anywhere while guides run. */
function showBubble(on: boolean) {
  const { SysTipBubble } = GlobalRef;
  if (SysTipBubble) SysTipBubble.visible = on;
}

/** Leads the player by guides that tables tell step by step, one at a time. */
export class MgrGuide extends MgrCmn {
  static getMe = once(() => new MgrGuide());
  NowGuide: Guide | undefined;
  isPause = false;
  m_GuideVec: Guide[] = [];
  #running = false;
  #inGame = false;
  /** Begun before there was a game server to tell of them. */
  #unsaved: number[] = [];

  override on = this.msgs({
    '2.47': () => {
      this.#inGame = true;
      for (const newguideid of this.#unsaved.splice(0)) send(Cmd.saveGuide, { newguideid });
    },
    UIE_MainPLev: ({ finalValue, changed }) => {
      for (let level = finalValue - changed + 1; level <= finalValue; level++) this.AddGuide(row(TblExp, level)?.guideID ?? 0);
    },
  });

  /** Tells whether the player gets to see it; if so, `done` runs when it is over. */
  AddGuide(id: number, done?: () => void): boolean {
    const [first, ...more] = (id && row(TblGuide, id)) || [];
    if (!first || (first.guideType === NEWCOMER && !this.ChkCanGuide(id)) || GameArguments.args.blockGuide === 'true') return false;
    this.NowGuide?.terminate();
    this.m_GuideVec.push(new Guide([first, ...more], done));
    if (!this.#running) {
      this.#running = true;
      showBubble(false);
      clock.loop(POLL, this, this.RunTimeGuide);
      this.RunTimeGuide();
      if (first.type === Kind.story) this.RunTimeGuide(); // nothing is to be seen before it begins
    }
    return true;
  }
  /** The server keeps in mind that the player has had it; false when he had it before. */
  ChkCanGuide(id: number) {
    if (GlobalRef.s_SomeMgr.ChkPushGuid(id, true)) return false;
    if (this.#inGame) send(Cmd.saveGuide, { newguideid: id });
    else this.#unsaved.push(id);
    return true;
  }
  DelGuide(id: number) {
    if (this.NowGuide?.guideID === id) this.NowGuide.terminate();
    else {
      const dropped = this.m_GuideVec.filter((guide) => guide.guideID === id);
      this.m_GuideVec = this.m_GuideVec.filter((guide) => !dropped.includes(guide));
      for (const guide of dropped) guide.done?.();
    }
  }
  EndNowGuide() {
    this.NowGuide?.terminate();
  }
  RunTimeGuide = () => {
    const now = (this.NowGuide ??= this.m_GuideVec.shift());
    if (now?.finished) this.NowGuide = undefined;
    else if (now) now.Check();
    else {
      this.#running = false;
      clock.clear(this, this.RunTimeGuide);
      showBubble(true);
      GlobalRef.s_FOpen.ChkSysGuideAwaitting();
    }
  };

  /** The player has tapped what was said to him. */
  ChkSkip() {
    this.NowGuide?.Cur?.CloseByClick();
  }
  /** A guide to a function ends when the player opens something else. */
  panelOpens(view: object) {
    const { NowGuide: guide } = this;
    const step = guide?.Cur;
    if (!step || step.finished || !guide.IsSysGuide || step.Force || view === guide.GetNextUIComp()) return;
    if (view !== SmallQiPao.getMe().view && view !== LayGuideTalkVer2.getMe().view) guide.terminate();
  }
  /** Takes everything that guides show out of sight. */
  pause() {
    this.isPause = true;
    layers.tips.visible = false;
  }
  resume() {
    layers.tips.visible = true;
    clock.once(RESUMED, this, this.#resumed);
  }
  #resumed = () => {
    this.isPause = false;
  };
}
