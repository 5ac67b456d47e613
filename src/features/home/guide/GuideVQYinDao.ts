import type { TblGuide } from '#gen/tables';
import { clock, GameAction, GlobalRef, type Node, stage, stageMgr, type Touch, type View } from '#kit';
import type { Guide } from './Guide.ts';
import { GuideFinger } from './GuideFinger.ts';
import { HoleMask } from './HoleMask.ts';
import { LayGuideTalkVer2 } from './LayGuideTalkVer2.ts';
import { SkipButton } from './SkipButton.ts';
import { SmallQiPao } from './SmallQiPao.ts';
import { CHOSEN, inReach, Kind, named, seenOf, targets } from './targets.ts';

/** How long a step looks for what it is about. */
const PATIENCE = 60_000;
/** From when on that counts as long. */
const LONG = 20_000;
/** A window has opened by then. */
const SETTLED = 1000;
const BUBBLE_DELAY = 200;

/** One step of a guide: it looks for what it is about, points at it, and waits for the player. */
export class GuideVQYinDao {
  finished = false;
  /** Since when it looks for its target. */
  m_WTar: number | undefined;
  m_GotComp = false;
  /** Set while it waits for the player: tells whether what it shows is still there. */
  m_WOper: (() => boolean) | undefined;
  #ending: (() => void)[] = [];

  constructor(
    readonly m_Guide: Guide,
    readonly ProgObj: TblGuide,
  ) {}
  static panelOf({ type, uiName }: TblGuide): View | undefined {
    return type === Kind.expedition ? GlobalRef.s_YuanZhengMgr.view : stageMgr.GetOpenedLay(uiName);
  }
  Root() {
    return GuideVQYinDao.panelOf(this.ProgObj);
  }
  /** Only the thing itself can be tapped. */
  get Force() {
    return Boolean(this.ProgObj.forceGuide);
  }
  /** It shows controls, and asks for no tap on them. */
  get #shows() {
    return this.ProgObj.type === Kind.show || this.ProgObj.type === Kind.expedition;
  }

  CheckProc() {
    if (this.m_WOper) return this.m_WOper() ? undefined : this.ClickUnder();
    const searched = clock.now - (this.m_WTar ??= clock.now);
    const { type } = this.ProgObj;
    if (searched >= PATIENCE) return this.m_Guide.terminate();
    this.m_Guide.LWaiting ||= searched >= LONG;
    if (this.#isDone(searched)) return this.EndProg();
    if (type === Kind.speech) return this._Ex_Speak();
    LayGuideTalkVer2.getMe().TurnOff();
    if (this.#shows) return this._Ex_Talk();
    if (targets[type]) return this._EX_Click();
    if (type === Kind.story) GlobalRef.StoryIntro.play(); // it goes on by itself
    this.EndProg();
  }
  /** It leaves something, and the player is at home: he went by himself, or has just entered the game. */
  #isDone(searched: number) {
    const { close2Next, compName } = this.ProgObj;
    const leaves = compName === 'btnHome' || (close2Next && searched >= SETTLED);
    const city = GlobalRef.s_HDEntry.view;
    return leaves && city && inReach(city, city);
  }
  /** What is to be tapped, once it answers a finger. */
  GetComp() {
    const panel = this.Root();
    const target = panel && targets[this.ProgObj.type]?.(this.ProgObj, panel);
    if (!target || target === CHOSEN) return target;
    if (this.ProgObj.type === Kind.building && !this.m_GotComp && target.stage) GlobalRef.s_HDEntry.ChkTween2(target);
    this.m_GotComp = true;
    return inReach(target, panel) && !target.disabled ? target : undefined;
  }

  _Ex_Speak() {
    this.#wait(() => true, this.Force ? undefined : this.EndProg);
    if (this.ProgObj.bbWords) this.#bubble();
    else LayGuideTalkVer2.getMe().speak(this.ProgObj);
  }
  /** Asks for a tap: on a control, or on a cell of a list. */
  _EX_Click() {
    const target = this.GetComp();
    if (target === CHOSEN) return this.EndProg();
    if (!target) return;
    this.HilightTar(target);
    this.#ending.push(target.on('tap', this.EndProg));
    if (!this.Force && this.ProgObj.type !== Kind.hero) this.#ending.push(stage.on('tap', (touch) => this.checkClick(target, touch)));
  }
  /** Shows some controls of a panel until the player taps anywhere. */
  _Ex_Talk() {
    const { type, compName, bbWords } = this.ProgObj;
    const panel = this.Root();
    const m_HilightObj = panel
      ? compName
          .split('_')
          .flatMap((name) => named(panel, name) ?? [])
          .filter((control) => inReach(control, panel))
      : [];
    const mask = HoleMask.getMe();
    if (!m_HilightObj.length) return;
    this.#wait(() => panel?.stage !== undefined, this.EndLSpeak);
    mask.show(m_HilightObj, this.EndLSpeak, type === Kind.expedition);
    this.#ending.push(() => mask.RemoveMask());
    if (bbWords) this.#bubble();
  }

  HilightTar(target: Node) {
    const { offX, offY, bbWords } = this.ProgObj;
    const [mask, finger] = [HoleMask.getMe(), GuideFinger.getMe()];
    this.#wait(
      () => this.GetComp() === target,
      () => this.FakeClick(target),
    );
    mask.show([seenOf(target)], this.Force ? 'forced' : 'free');
    finger.HiLightTar(seenOf(target), offX, offY);
    this.#ending.push(
      () => mask.RemoveMask(),
      () => finger.StopHLightTar(),
    );
    if (bbWords) clock.once(BUBBLE_DELAY, this, () => this.#bubble(target), { key: 'bubble' });
  }
  #bubble(clearOf?: Node) {
    const { bbWords, qipaox, qipaoy } = this.ProgObj;
    SmallQiPao.getMe().ShowTip(bbWords, qipaox, qipaoy, clearOf);
  }
  /** Waits for the player while `holds`; `late` is what happens when the step's time is up. */
  #wait(holds: () => boolean, late?: () => void) {
    const { type, toNextCD, showSkipT, sound } = this.ProgObj;
    const m_Sound = sound ? GlobalRef.s_Sound.PlayEffVoice(sound, true) : undefined;
    this.m_WOper = holds;
    if (toNextCD && late) clock.once(toNextCD, this, late, { key: 'late' });
    if (showSkipT && type !== Kind.hero) clock.once(showSkipT, this, () => SkipButton.getMe().ShowSkip(), { key: 'skip' });
    this.#ending.push(
      () => m_Sound?.stop(),
      () => SkipButton.getMe().remove(),
      () => SmallQiPao.getMe().DoClose(),
    );
  }

  /** Whoever taps elsewhere knows his way. */
  checkClick(target: Node, { x, y }: Touch) {
    if (GlobalRef.s_YinDao.isPause) return;
    if (target.covers(...target.fromStage(x, y))) this.EndProg();
    else this.m_Guide.terminate();
  }
  /** The guide taps for the player, since the steps that follow count on what that opens. */
  FakeClick(target: Node) {
    HoleMask.getMe().tapThrough(target);
    this.EndProg();
  }
  /** What it showed is gone or covered. It looks for it anew, unless the player has just done what it asked for. */
  ClickUnder() {
    const { close2Next } = this.ProgObj;
    if (this.#shows) return this.m_Guide.terminate();
    if ((close2Next && !this.Root()) || this.GetComp() === CHOSEN) return this.EndProg();
    this.#clear();
    this.m_WTar = undefined;
  }
  /** The player has read what is said, and taps it away. */
  CloseByClick() {
    if (!this.m_WOper) return;
    if (this.#shows) this.EndLSpeak();
    else if (this.ProgObj.type === Kind.speech) this.EndProg();
  }

  EndProg = () => {
    if (this.finished) return;
    this.EndLSpeak();
    if (this.ProgObj.gameAct) GameAction.doAction(this.ProgObj.gameAct);
  };
  /** Ends the step without its action. */
  EndLSpeak = () => {
    this.finished = true;
    this.#clear();
  };
  #clear() {
    this.m_WOper = undefined;
    clock.clear(this);
    for (const end of this.#ending.splice(0)) end();
  }
}
