// What stages and whole chapters of the story bring.
import type { TplStoryBase } from '#gen/tables';
import { gxhj6UI, story2UI } from '#gen/ui';
import { Cmd, cell, claim, LT, once, sendOnce, TipsCmn } from '#kit';
import { Ask, StoryProgress } from './progress.ts';

/**
 * Shows what a stage or a whole chapter pays and asks the server for it with a Prize request.
 * Nothing here marks a reward as taken: StoryProgress tells that on every drawing. The tip of a
 * stage closes after asking and is drawn anew on storyMoved while open; the list of chapters waits
 * for a call of refresh.
 */
declare module '#gen/ui' {
  interface CellRecords {
    ChapRwdCell: TplStoryBase;
  }
}
export class GXHJReward extends TipsCmn<gxhj6UI, TplStoryBase> {
  static getMe = once(() => new GXHJReward(gxhj6UI));
  override onOpen = this.whileOpen({ storyMoved: () => this.Redraw() });
  override tap = this.taps({
    btnGO: () => {
      const { chapID: parm1 = 0, stageID: parm2 = 0 } = this.m_Data ?? {};
      sendOnce(Cmd.story, { querytype: Ask.Prize, parm1, parm2 });
      this.TurnOff();
    },
  });
  override Draw(stage: TplStoryBase) {
    const { listItems, btnGO } = this.ui;
    const story = StoryProgress.getMe();
    listItems.array = stage.rwd;
    btnGO.disabled = !story.mayClaim(stage);
    btnGO.label = LT(story.hasClaimed(stage) ? '已领取#100254' : '领取#100255');
  }
}
export class ChapRwdTip extends TipsCmn<story2UI, readonly TplStoryBase[]> {
  static getMe = once(() => new ChapRwdTip(story2UI));
  refresh() {
    this.Redraw();
  }
  override Draw(chapters: readonly TplStoryBase[]) {
    this.ui.listBoss.array = chapters;
  }
}
cell('ChapRwdCell', (k, { index, chapID, chapterName, rwd }) => {
  const story = StoryProgress.getMe();
  const got = story.getInfo(chapID)?.gotchaperprize ?? false;
  k.chapterName.text = chapterName;
  k.rwds.array = rwd;
  // Without a parm2 the request means the whole chapter, so parm1 is the index of the row here,
  // not the chapID as for a stage.
  claim(k.btnDone, { got, can: !got }, () => sendOnce(Cmd.story, { querytype: Ask.Prize, parm1: index }));
  k.btnDone.visible = story.chapterPays(chapID);
  k.labLater.visible = !k.btnDone.visible;
});
