// A skill as a row in the tip of the thing that carries it.
import { cell, GlobalRef, QualityDefine, type SkillRecord, set, ToLev } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    /** `bindTip` is the tip that makes room when the row unfolds. */
    RuneTipSkillBox: SkillRecord & { bindTip?: { Resize(): void }; unfolded?: boolean };
  }
}
const LINE_HEIGHT = 30;
const FOLDED_LINES = 2;

/** The effect text is folded to two lines behind an arrow; the icon opens the skill's own tip. */
cell('RuneTipSkillBox', ({ imgSkill, labName, htmlDesc, arrow }, skill, self) => {
  const { resID, name, level, quality, effDesc } = skill.baseInfo;
  set(imgSkill, { skin: resID, about: { quality }, tap: () => GlobalRef.SkillTips.open(skill) });
  labName.text = `${name} ${ToLev(level)}`;
  labName.color = QualityDefine.GetColorBigIn(quality);
  htmlDesc.font = { ...htmlDesc.font, lineHeight: LINE_HEIGHT };
  htmlDesc.html = effDesc;

  const foldedHeight = Math.min(htmlDesc.textHeight, FOLDED_LINES * LINE_HEIGHT);
  const fold = () => {
    const { unfolded = false } = skill;
    set(htmlDesc, { shrinks: unfolded, height: unfolded ? htmlDesc.textHeight : foldedHeight });
    self.height = Math.max(htmlDesc.y + htmlDesc.height, imgSkill.height);
    arrow.y = self.height - arrow.height;
    arrow.rotation = unfolded ? 180 : 0;
  };
  arrow.visible = htmlDesc.textHeight > foldedHeight;
  arrow.tap = () => {
    skill.unfolded = !skill.unfolded;
    fold();
    skill.bindTip?.Resize();
  };
  fold();
});
