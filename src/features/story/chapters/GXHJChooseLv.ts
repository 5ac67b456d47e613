// The three stages of a chapter.
import type { TplStoryBase } from '#gen/tables';
import { gxhj2UI } from '#gen/ui';
import { BitUtils, clock, FlowTextUtils, GResPath, type Image, LT, MgrCmn, once } from '#kit';
import { StoryProgress } from './progress.ts';
import { StoryMapManager } from './StoryMapManager.ts';
import { veil } from './veil.ts';

const FAINT = 0.6;
const GROWS = 200;

/**
 * The index #chosen counts stages and pictures alike, so picture n always stands for stage n of
 * #chapter. openChap sets both fields before TurnOn, because drawing reads them.
 */
export class GXHJChooseLv extends MgrCmn<gxhj2UI> {
  static getMe = once(() => new GXHJChooseLv(gxhj2UI));
  override cfg = { free: true };
  readonly #story = StoryProgress.getMe();
  #chapter = 1;
  #chosen = 0;
  /** A picture grows as it is chosen; until it is back, no other can be. */
  #growing = false;

  override onOpen = this.whileOpen({ storyMoved: () => this.Redraw() });
  override tap = this.taps({ btnConfirm: () => this.#enter() });

  /** On the stage that is to be done next. */
  openChap(chapter: number) {
    this.#chapter = chapter;
    const next = this.#stages.findIndex((stage) => !this.#story.hasPassed(stage));
    // With every stage passed findIndex gives -1, and the first picture is chosen instead.
    this.#chosen = Math.max(0, next);
    return this.TurnOn();
  }
  get #stages() {
    return this.#story.stagesOf(this.#chapter);
  }
  get #pictures(): readonly Image[] {
    const { img0, img1, img2 } = this.ui;
    return [img0, img1, img2];
  }
  override InitLay() {
    for (const [n, picture] of this.#pictures.entries()) picture.tap = () => this.#choose(n);
  }
  /**
   * The first tap on an open stage chooses it, the second enters it. A tap on a closed one only
   * says why.
   */
  #choose(n: number) {
    const picture = this.#pictures[n];
    if (this.#growing || !picture) return;
    // A picture without a stage passes undefined, which closedBy answers with a text, so it can
    // never be chosen.
    const closed = this.#closedBy(this.#stages[n]);
    if (closed) return FlowTextUtils.message(closed);
    if (n === this.#chosen) return this.#enter();
    this.#chosen = n;
    this.#growing = true;
    this.Redraw();
    const scaled = (to: number, done: () => void) => clock.tween<Image>(picture, { scaleX: to, scaleY: to }, GROWS, { done });
    // The lock is lifted after both tweens, 200 up to 1.1 and 200 back to 1. Until then even a tap
    // on the chosen picture is ignored, so entering takes a second tap after 400 ms.
    scaled(1.1, () => scaled(1, () => (this.#growing = false)));
  }
  override DrawUI() {
    const { hard1, hard2, hard3, lev1, lev2, lev3, done1, done2, done3, imgChosen } = this.ui;
    const locks = [hard1, hard2, hard3];
    const stamps = [done1, done2, done3];
    const words = [lev1, lev2, lev3];
    this.#pictures[this.#chosen]?.add(imgChosen);
    for (const [n, picture] of this.#pictures.entries()) {
      const stage = this.#stages[n];
      const closed = this.#closedBy(stage);
      picture.skin = GResPath('uiCommon', `storychap${this.#chapter}_${n + 1}.png`);
      picture.alpha = n === this.#chosen ? 1 : FAINT;
      // One text decides all three: a picture is grey, locked and captioned exactly when closedBy
      // gives a reason.
      picture.gray = locks[n]!.visible = closed !== '';
      stamps[n]!.visible = stage !== undefined && this.#story.hasPassed(stage);
      words[n]!.text = closed;
    }
  }
  /** Why a stage cannot be entered; nothing when it can. */
  #closedBy(stage: TplStoryBase | undefined) {
    // The order of the checks decides which reason is shown when several hold: no stage or a
    // closed one first, then the condition of the main story, then progress within the chapter.
    if (!stage || stage.closed) return LT('敬请期待#100140');
    const { chapID, stageID } = stage;
    const chapter = this.#story.getInfo(chapID);
    if (!this.#story.reached(stage)) return conditionOf(stage);
    // For stage 3 with unlocksectionid 2, a getOneNum of 2 or more tells the player to come back
    // tomorrow, and 1 tells him to finish the earlier stages.
    if (chapter && chapter.unlocksectionid < stageID)
      return LT(BitUtils.getOneNum(chapter.sectiondonebit) >= stageID - 1 ? '每日只能挑战一章，请明日再来' : '请先通关前面的关卡');
    // Without a record of the chapter only stage 1 can be open, and only if checkNowChap agrees.
    return !chapter && (stageID > 1 || !this.#story.checkNowChap(chapID)) ? LT('请先通关前面的关卡') : '';
  }
  #enter() {
    const stage = this.#stages[this.#chosen];
    const closed = this.#closedBy(stage);
    // openChap may have chosen a stage that is still closed, and the state may have moved since,
    // so the reason is worked out again here.
    if (!stage || closed) return FlowTextUtils.message(closed);
    veil.close(() => {
      StoryMapManager.getMe().open(stage);
      this.TurnOff();
    });
  }
}
const conditionOf = ({ condition }: TplStoryBase) => LT('通关主线第') + condition + LT('关后开启');
