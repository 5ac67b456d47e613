// The story's chapters, and what the server says of them.
import { TplStoryBase } from '#gen/tables';
import { gxhj1UI } from '#gen/ui';
import { appear, cell, countStanding, FlowTextUtils, GResPath, LT, MgrCmn, once, raise, row, rows, ToChinaNum } from '#kit';
import { GXHJChooseLv } from './GXHJChooseLv.ts';
import { Ask, HARDEST, StoryProgress } from './progress.ts';
import { ChapRwdTip } from './rewards.ts';

/**
 * Ties the cell name to its data, so the list's rows and the cell function below are checked
 * against the same type.
 */
declare module '#gen/ui' {
  interface CellRecords {
    StoryChapBox: TplStoryBase;
  }
}
declare module '#refs' {
  interface UiEvents {
    /** The player has come further in the story. */
    storyMoved: undefined;
  }
}
/** A row for each chapter: its first stage, at the first difficulty. */
export const chapters = () => rows(TplStoryBase, { diff: 1, stageID: 1 });

export class StoryMainManager extends MgrCmn<gxhj1UI> {
  static getMe = once(() => new StoryMainManager(gxhj1UI));
  override cfg = { free: true, noTween: true };
  readonly #story = StoryProgress.getMe();

  /**
   * Both answers change the progress first and only then the dot and the drawing, which are worked
   * out from it.
   */
  override on = this.msgs({
    '2.140': (b) => {
      this.#story.updateInfo(b);
      this.ChkRD();
      // The choice of stages and the map listen to this while they are open, so the progress must
      // be up to date before it is raised.
      raise('storyMoved');
      this.Redraw();
    },
    '2.144': ({ thecode, querymsg }) => {
      // Only a granted prize with parm2 at 0 goes on, the one for a whole chapter. Its parm1 is
      // the key of a stage row, from which the chapter is taken.
      if (thecode || querymsg?.querytype !== Ask.Prize || querymsg.parm2) return;
      const chapter = this.#story.getInfo(row(TplStoryBase, querymsg.parm1)?.chapID ?? 0);
      if (chapter) chapter.gotchaperprize = true;
      ChapRwdTip.getMe().refresh();
      this.ChkRD();
      this.Redraw();
    },
  });
  override tap = this.taps({ btnChapRwd: () => ChapRwdTip.getMe().open(chapters()) });

  override MgrInit() {
    countStanding(() => this.#story.standing);
  }
  override ChkRD() {
    // The dot lights for a stage's prize as well as a chapter's, while imgTipChap in DrawUI heeds
    // only the chapter's.
    const waits = chapters().some(({ chapID }) => this.#story.stagesOf(chapID).some((stage) => this.#story.mayClaim(stage)));
    this.dot(waits || this.#chapterWaits, 'RedEm_Story');
  }
  get #chapterWaits() {
    return chapters().some(({ chapID }) => this.#story.mayClaimChapter(chapID));
  }
  override Opened() {
    this.ui.listRifts.scrollTo(0);
    this.Redraw();
    appear(this.ui.listRifts);
  }
  override DrawUI() {
    this.ui.listRifts.array = chapters();
    this.ui.imgTipChap.visible = this.#chapterWaits;
  }
}
/** Why a chapter cannot be entered, as a text; 0 when it can. */
function closedBy(chapter: number) {
  const story = StoryProgress.getMe();
  // Comes before the daily limit, so a player who is held back by both is told to finish the
  // chapter before.
  if (!story.checkNowChap(chapter)) return '请先通关上一章节';
  return story.chkTimeCanFight(chapter) ? 0 : '每日只能挑战一章，请明日再来';
}
cell('StoryChapBox', (k, { chapID, chapterName }, self) => {
  const closed = closedBy(chapID);
  const story = StoryProgress.getMe();
  const stages = story.stagesOf(chapID);
  k.imgBg.skin = GResPath('uiCommon', `storychap${chapID}.png`);
  k.labName.text = `${LT('第&0&章', ToChinaNum(chapID))} ${chapterName}`;
  // Both a missing record and a currentmode of 0 count as round 1.
  const round = story.getInfo(chapID)?.currentmode || 1;
  // With three stages and two of them passed this reads '2/3'.
  const passed = `${stages.filter((stage) => story.hasPassed(stage)).length}/${stages.length}`;
  k.star.Star = round;
  k.labDesc.text = closed ? LT(closed) : `第${round}/${HARDEST}轮　已通关 ${passed}`;
  k.imgMask.visible = closed !== 0;
  self.gray = closed !== 0;
  // A grey box still takes taps, to say why it is closed. The reason is the one found at the last
  // drawing, so a change of progress needs a Redraw to reach the tap.
  self.tap = () => (closed ? FlowTextUtils.messageLocal(closed) : GXHJChooseLv.getMe().openChap(chapID));
});
