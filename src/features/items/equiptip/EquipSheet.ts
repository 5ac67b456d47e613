// All that the equipment tip tells of a piece.
import { TblCard, TplEquipSuit } from '#gen/tables';
import type { daojutips8UI } from '#gen/ui';
import {
  ActionTip,
  CommonColor,
  type EntityItem,
  EntitySkill,
  GameArguments,
  GetEquipScore,
  GlobalRef,
  gearRows,
  inlaidGem,
  isDivine,
  isLords,
  jobRows,
  LT,
  QualityDefine,
  row,
  rows,
  set,
  suitCount,
  type TextName,
  ToLev,
} from '#kit';

/** A piece of another player's hero knows who wears it. */
export type Piece = EntityItem & { readonly cardid?: number };

/** What stands in the type line of a piece that only one lord can wear. */
const RESERVED: Readonly<Record<number, TextName>> = { 10001: '第一主公专属', 20001: '第二主公专属' };
/** `swskillinfo` is the skill's id times this, plus its level. */
const SKILL_LEVELS = 100;

/** The sections of the equipment tip; a piece shows those that it has. */
export abstract class EquipSheet extends ActionTip<daojutips8UI, Piece> {
  /** The opener allows buttons. */
  m_bShowBtn = true;
  /** Else it is worn, or somebody else's. */
  m_bFromBag = true;
  /** Card id of the hero for whom it is shown, 0 for none. */
  m_HeroID = 0;

  override InitLay() {
    this.ui.labAttrTitle.text = LT('基础属性#100870');
  }
  override Opened() {
    super.Opened();
    this.ui.pInfo.scrollBar.value = 0;
  }
  override Draw(item: Piece) {
    const { ui } = this;
    const { desc = '', typeName = '' } = item.equipInfo ?? {};
    ui.boxItem.dataSource = item;
    ui.labType.text = (isLords(item) && this.DrawEquipTypeLord(item)) || typeName;
    ui.labCP.text = String(GetEquipScore(item));
    ui.htmlDesc2.html = desc;
    ui.boxDesc.visible = desc !== '';
    ui.listBaseAttr.array = gearRows(item);
    this.DrawEqupID(item);
    this.DrawSwLv(item);
    this.DrawJobAbi(item);
    this.DrawSuit(item);
    this.DrawGem(item);
    this.DrawSwSkill(item);
  }
  DrawEqupID({ dwBaseId, i64Id }: Piece) {
    set(this.ui.labEquipId, { text: `${dwBaseId}/${i64Id}`, visible: GameArguments.IsDebug });
  }
  DrawSwLv(item: Piece) {
    const { labName, labIntensHis } = this.ui;
    const { swlev, swhislev, baseInfo: { name = '', quality = -1 } = {} } = item;
    labName.text = swlev > 0 ? `${name}+${swlev}` : name;
    labName.color = isDivine(item) ? CommonColor.CC_P_shenbing : QualityDefine.GetColorByQua(quality);
    labIntensHis.visible = swlev > 0 && swlev < swhislev;
    labIntensHis.text = `${LT('（历史最高+')}${swhislev}）`;
    labIntensHis.x = labName.x + labName.textWidth;
  }
  DrawEquipTypeLord({ equipInfo }: Piece) {
    const lord = equipInfo?.leadroleId;
    return lord ? LT(RESERVED[lord] ?? '第三主公专属') : '';
  }
  DrawJobAbi(item: Piece) {
    const hero = this.m_HeroID || item.cardid;
    const jobs = jobRows(item, hero ? row(TblCard, hero)?.job : undefined);
    this.ui.ListJobAttr.array = jobs;
    this.ui.BoxJobAttr.visible = jobs.length > 0;
  }
  DrawSuit(item: Piece) {
    const { boxSuit, labSuit, listSuitAttr } = this.ui;
    const suitID = item.equipInfo?.suitID;
    const stages = suitID ? rows(TplEquipSuit, { suitID }) : [];
    const count = !this.m_bFromBag && (this.m_bShowBtn || GlobalRef.MgrCardInfo.isOpen) ? suitCount(item, wornIn) : 0;
    boxSuit.visible = stages.length > 0;
    labSuit.text = `【${stages[0]?.name ?? ''}】`;
    listSuitAttr.array = stages.map((stage) => ({ stage, active: stage.process <= count }));
  }
  DrawGem(item: Piece) {
    const { boxGemAttr, labGemName, listGemAttr } = this.ui;
    const gem = inlaidGem(item);
    boxGemAttr.visible = gem !== undefined;
    labGemName.text = gem ? `【${gem.name}】` : '';
    listGemAttr.array = gem?.attrs ?? [];
    this.DrawGemSkill(gem?.skill && new EntitySkill(gem.skill.id, gem.skill.cnt));
  }
  DrawGemSkill(skill: EntitySkill | undefined) {
    const { boxGemSkill, labSkillName, htmlSkillDesc, imgSkill } = this.ui;
    const baseInfo = skill?.baseInfo;
    boxGemSkill.visible = baseInfo !== undefined;
    if (!baseInfo) return;
    const { name, level, quality, effDesc, resID } = baseInfo;
    labSkillName.text = `${name} ${ToLev(level)}`;
    labSkillName.color = QualityDefine.GetColorBigIn(quality);
    htmlSkillDesc.html = effDesc;
    set(imgSkill, { skin: resID, about: { quality }, tap: () => GlobalRef.SkillTips.open({ baseInfo, act: true }) });
  }
  DrawSwSkill({ swskillinfo }: Piece) {
    const { baseInfo } = new EntitySkill(Math.floor(swskillinfo / SKILL_LEVELS), swskillinfo % SKILL_LEVELS);
    this.ui.boxSkill.visible = baseInfo !== undefined;
    if (baseInfo) this.ui.boxSkillDesc.dataSource = { baseInfo, act: true, bindTip: this };
  }
}

/** What the hero on the screen wears: another player's, or the player's own. */
function wornIn(slot: number) {
  const { MgrCardInfo, MgrHeroLay, s_CEquipMgr } = GlobalRef;
  if (MgrCardInfo.isOpen) return MgrCardInfo.FindEquip(slot);
  return MgrHeroLay.currID ? s_CEquipMgr.getEquip(MgrHeroLay.currID, slot) : undefined;
}
