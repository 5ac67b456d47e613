// The tip behind every skill icon.
import { TblSkill } from '#gen/tables';
import { jinengtips1UI } from '#gen/ui';
import { LT, once, QualityDefine, row, SkillGrid, type SkillRecord, set, showStatuses, TipsCmn, ToLev } from '#kit';

/** Longer lists of status effects scroll. */
const BUFFS_HEIGHT = 260;

/** Explains a skill at one level, the status effects that it applies, and how to get or improve it. */
export class SkillTips extends TipsCmn<jinengtips1UI, SkillRecord> {
  static getMe = once(() => new SkillTips(jinengtips1UI));
  m_SkillGrid: SkillGrid | undefined;
  /** The skill whose icon that is. */
  #iconOf = 0;

  override Draw(skill: SkillRecord) {
    this.SetupBase(skill);
    this.DrawBase(skill.baseInfo);
    showStatuses(this.ui, skill.baseInfo, BUFFS_HEIGHT);
    this.#outlook(skill);
  }
  SetupBase(skill: SkillRecord) {
    const { id, resID: icon } = skill.baseInfo;
    if (id === this.#iconOf) return this.m_SkillGrid?.show({ baseInfo: { icon, quality: -1 } });
    this.#iconOf = id;
    this.m_SkillGrid?.destroy();
    this.m_SkillGrid = this.ui.imgCtn.add(set(new SkillGrid(skill), { canOperate: false, mouseEnabled: false }));
  }
  DrawBase({ name, quality, level, typeName, effDesc }: TblSkill) {
    const { labName, labLev, labType, htmlDesc } = this.ui;
    labName.text = name;
    labName.color = QualityDefine.GetColorByQua(quality);
    labLev.text = `（${ToLev(level)}）`;
    labLev.x = labName.x + labName.textWidth - 1;
    labType.text = typeName;
    htmlDesc.html = effDesc;
  }
  /** What the next level brings and asks for; of a skill that the owner lacks, what activates it. */
  #outlook({ baseInfo, act }: SkillRecord) {
    const { boxUp, nextLab, htmlUp } = this.ui;
    const words = act ? baseInfo.upDesc : baseInfo.alvieDesc;
    const next = act ? row(TblSkill, baseInfo.id)?.[baseInfo.level + 1] : undefined;
    boxUp.visible = words !== '';
    nextLab.visible = next !== undefined;
    nextLab.text = (/【.*?】/.exec(LT('【下一级】'))?.[0] ?? '') + conditionOf(String(words));
    htmlUp.html = next?.effDesc ?? words;
  }
}

/** Out of "升级条件：英雄达到7星" the words after the caption. */
const conditionOf = (words: string) => words.slice(words.indexOf('：') + 1);
