import type { TblGuide } from '#gen/tables';
import { clock, GameAction, GlobalRef, type Node, stage, stageMgr, type Touch, type View } from '#kit';
import type { Guide } from './Guide.ts';
import { GuideFinger } from './GuideFinger.ts';
import { HoleMask } from './HoleMask.ts';
import { LayGuideTalkVer2 } from './LayGuideTalkVer2.ts';
import { SkipButton } from './SkipButton.ts';
import { SmallQiPao } from './SmallQiPao.ts';
import { CHOSEN, inReach, named, targets } from './targets.ts';

const SPEAK = 1,
  STORY = 7,
  CITY = 8,
  HERO = 9,
  SHOW = 10,
  EXPEDITION = 11;
/** How long a step looks for what it is about. */
const PATIENCE = 60_000;
const BUBBLE_DELAY = 200;
const isTold = (text: string) => text !== '' && text !== '0';

/** One step of a guide: it looks for what it is about, points at it, and waits for the player. */
export class GuideVQYinDao {
  finished = false;
  #since: number | undefined;
  /** While it waits for the player: whether what it shows is still there. */
  #holds: (() => boolean) | undefined;
  #ending: (() => void)[] = [];
  #centred = false;

  constructor(
    readonly guide: Guide,
    readonly row: TblGuide,
  ) {}
  static panelOf({ type, uiName }: TblGuide): View | undefined {
    return type === EXPEDITION ? GlobalRef.s_YuanZhengMgr?.view : stageMgr.GetOpenedLay(uiName);
  }
  /** Only the thing itself can be tapped. */
  get Force() {
    return Boolean(this.row.forceGuide);
  }

  CheckProc() {
    if (this.#holds) return this.#holds() ? undefined : this.#lost();
    this.#since ??= clock.now;
    if (clock.now - this.#since >= PATIENCE) return this.guide.terminate();
    const { type } = this.row;
    if (type === SPEAK) return this.#speak();
    if (type === STORY) GlobalRef.StoryIntro?.play(); // it goes on by itself
    LayGuideTalkVer2.getMe().TurnOff();
    if (type === SHOW || type === EXPEDITION) return this.#show();
    if (!targets[type]) return this.EndProg();
    const target = this.GetComp();
    if (target === CHOSEN) this.EndProg();
    else if (target) this.HilightTar(target);
  }
  /** What is to be tapped, once a finger can reach it. */
  GetComp() {
    const { row } = this,
      panel = GuideVQYinDao.panelOf(row),
      target = panel && targets[row.type]?.(row, panel);
    return !target || target === CHOSEN || inReach(target, panel) ? target : undefined;
  }
  HilightTar(target: Node) {
    const { row, Force } = this,
      { type, offX, offY, bbWords, qipaox, qipaoy } = row,
      [mask, finger] = [HoleMask.getMe(), GuideFinger.getMe()];
    if (type === CITY && !this.#centred) GlobalRef.s_HDEntry?.ChkTween2(target);
    this.#centred = true;
    this.#wait(() => this.GetComp() === target);
    mask.show([target], Force ? 'forced' : 'free');
    finger.HiLightTar(target, offX, offY);
    this.#ending.push(
      () => mask.hide(),
      () => finger.StopHLightTar(),
      target.on('tap', this.EndProg),
    );
    if (!Force && type !== HERO) this.#ending.push(stage.on('tap', (touch) => this.#tapped(target, touch)));
    if (isTold(bbWords))
      clock.once(BUBBLE_DELAY, this, () => SmallQiPao.getMe().ShowTip(bbWords, qipaox, qipaoy, target), { key: 'bubble' });
  }
  /** Whoever taps elsewhere knows his way. */
  #tapped(target: Node, { x, y }: Touch) {
    if (target.covers(...target.fromStage(x, y))) this.EndProg();
    else if (!GlobalRef.s_YinDao?.isPause) this.guide.terminate();
  }
  #speak() {
    const { row } = this,
      { bbWords, qipaox, qipaoy } = row;
    this.#wait(() => true);
    if (isTold(bbWords)) SmallQiPao.getMe().ShowTip(bbWords, qipaox, qipaoy);
    else LayGuideTalkVer2.getMe().speak(row);
  }
  /** Shows some controls of a panel until the player taps anywhere. */
  #show() {
    const { row } = this,
      { type, compName, bbWords, qipaox, qipaoy } = row,
      panel = GuideVQYinDao.panelOf(row),
      shown = panel ? compName.split('_').flatMap((name) => named(panel, name) ?? []) : [],
      seen = shown.filter((control) => control.stage && control.shown()),
      mask = HoleMask.getMe();
    if (!seen.length) return;
    this.#wait(() => panel?.stage !== undefined);
    mask.show(seen, this.EndProg, type === EXPEDITION);
    this.#ending.push(() => mask.hide());
    if (isTold(bbWords)) SmallQiPao.getMe().ShowTip(bbWords, qipaox, qipaoy);
  }

  #wait(holds: () => boolean) {
    const { type, toNextCD, showSkipT, sound } = this.row;
    this.#holds = holds;
    if (toNextCD && !(type === SPEAK && this.Force)) clock.once(toNextCD, this, this.EndProg);
    if (showSkipT) clock.once(showSkipT, this, () => SkipButton.getMe().show(), { key: 'skip' });
    const voice = isTold(sound) ? GlobalRef.s_Sound?.PlayEffVoice(sound, true) : undefined;
    this.#ending.push(
      () => voice?.stop(),
      () => SkipButton.getMe().remove(),
      () => SmallQiPao.getMe().DoClose(),
    );
  }
  /** What it showed is gone, or something has come over it: that is the player's first. */
  #lost() {
    const { row } = this,
      closed = !GuideVQYinDao.panelOf(row);
    if (row.type === SHOW || row.type === EXPEDITION) return this.guide.terminate();
    if (closed && row.close2Next) return this.EndProg();
    this.#clear();
    this.#since = undefined;
  }
  #clear() {
    this.#holds = undefined;
    clock.clear(this);
    for (const end of this.#ending.splice(0)) end();
  }
  /** The player has read what is said, and taps it away. */
  CloseByClick() {
    if (this.#holds && [SPEAK, SHOW, EXPEDITION].includes(this.row.type)) this.EndProg();
  }
  EndProg = () => {
    if (this.finished) return;
    this.stop();
    const { type, gameAct } = this.row;
    if (gameAct && type !== SHOW && type !== EXPEDITION) GameAction.doAction(gameAct);
  };
  stop() {
    this.finished = true;
    this.#clear();
  }
}
