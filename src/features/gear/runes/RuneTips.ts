// All that there is to tell of a rune, and what can be done with it.
import { TblItem } from '#gen/tables';
import { fuwentipsUI } from '#gen/ui';
import { ActionTip, LT, once, QualityDefine, row, type SkyBook, showBlock } from '#kit';
import { LayBookBreak } from './LayBookBreak.ts';
import { LayBookChange } from './LayBookChange.ts';
import { LayBookChongZhu } from './LayBookChongZhu.ts';
import { LayBookMerage } from './LayBookMerage.ts';
import { MgrBook, takeOff } from './MgrBook.ts';
import { RuneFeeding } from './RuneFeeding.ts';
import { RuneIntensPanel } from './RuneIntensPanel.ts';
import { RuneSkillPanel } from './RuneSkillPanel.ts';
import { resolveRunes } from './resolving.ts';
import { bonusOf, nameOf, shownSkills } from './runes.ts';

/** A rune, or a hero's place with the one that he wears there. */
type Told = SkyBook | { index: number; info: SkyBook };
/** Only those of so many stars can be refined. */
const REFINED = 5;
/**
 * The presence of info tells the two forms apart, so SkyBook must not get a member of that name.
 */
const runeOf = (told: Told) => ('info' in told ? told.info : told);

/**
 * Shows a rune and the buttons that fit its state: worn, selected for a merge, or lying in the
 * bag. The buttons lead to the windows that change it, and the answers come back through MgrBook
 * as UIE_RUNEUPDATE.
 */
export class RuneTips extends ActionTip<fuwentipsUI, Told> {
  static getMe = once(() => new RuneTips(fuwentipsUI));
  override onOpen = this.whileOpen({ UIE_RUNEUPDATE: () => this.Redraw() });
  override tap = this.taps({
    btnMelt: this.lastAction((told) => {
      const rune = runeOf(told);
      // One button with two duties, in line with refreshBtn, which shows it for worn and for
      // selected runes. The selection is asked about first; a rune outside it is taken off its
      // hero.
      if (LayBookMerage.getMe().selected(rune.onlyid)) LayBookMerage.getMe().MerageSetting(rune, true);
      else takeOff(rune.onlyid);
    }),
    btnAct: this.lastAction((told) => LayBookChange.getMe().Open(runeOf(told).pos, runeOf(told))),
    btnRoll: this.lastAction((told) => LayBookChongZhu.getMe().Open(runeOf(told))),
    btnInten: this.lastAction((told) => RuneFeeding.getMe().Open(runeOf(told))),
    btnCuiLian: this.lastAction((told) => RuneIntensPanel.getMe().Open(runeOf(told))),
    btnResolve: this.lastAction((told) => resolveRunes(runeOf(told))),
    btnCom: this.lastAction((told) => {
      const rune = runeOf(told);
      // The same condition chooses the label of btnCom in refreshBtn; the two must change
      // together.
      if (rune.tpl?.breakId) LayBookBreak.getMe().OpenLay(rune);
      else LayBookMerage.getMe().TurnOn();
    }),
    btnSkill: this.action(() => RuneSkillPanel.getMe().TurnOn()),
  });

  protected override now(told: Told) {
    const { onlyid } = runeOf(told);
    // A rune without an id belongs to nobody and cannot be looked up, so it is shown as it was
    // told.
    if (!onlyid) return told;
    // MgrBook may hold a newer state than the one told. A rune that can be operated but is found
    // no longer gives undefined, so no stale one is offered. What is found comes without the
    // wrapper of a hero's place; runeOf takes both forms.
    return MgrBook.getMe().find(onlyid) ?? (this.m_CanOp ? undefined : told); // what is only looked at may be somebody else's
  }
  override Draw(told: Told) {
    const { ui } = this;
    const rune = runeOf(told);
    const { tpl, lev } = rune;
    const skills = shownSkills(rune.skills);
    // Below five stars the refined attributes count as none, and their box is hidden.
    const refine = tpl?.star === REFINED ? rune.refine : [];
    showBlock({ ctn: ui.imgCtn, qualityTitle: ui.imgQua }, rune);
    ui.labName.text = nameOf(rune);
    ui.labName.color = QualityDefine.GetColorByQua(tpl?.quality ?? 0);
    ui.labType.text = LT('符文');
    ui.labCPName.text = LT('评分：#101146');
    ui.labCP.text = String(tpl?.score ?? 0);
    ui.boxAttr.visible = rune.attrs.length > 0;
    ui.listAttr.array = rune.attrs;
    ui.boxIntenAttr.visible = lev > 0;
    ui.labAttrType.text = LT('强化加成');
    // At level 0 the box around this list is hidden.
    ui.listIntenAttr.array = bonusOf(rune, lev);
    ui.boxRefineAttr.visible = refine.length > 0;
    ui.listRefine.array = refine;
    ui.boxSkill.visible = skills.length > 0;
    ui.labSkillType.text = LT('符文技能');
    ui.listSkill.array = skills.map((skill) => ({ ...skill, bindTip: this }));
    ui.htmlDesc2.html = tpl?.itemDesc ?? '';
    this.refreshBtn(rune);
  }
  /**
   * Makes the buttons follow from three questions: is the rune worn, is it selected for a merge,
   * and can it gain stars. A worn rune that gains no stars but has a breakId shows 卸下, 替换 and 突破.
   * One selected for a merge loses recast, strengthening, refining, merging and resolving.
   */
  protected refreshBtn({ onlyid, tpl, pos }: SkyBook) {
    const { ui } = this;
    const book = MgrBook.getMe();
    const hero = book.wearer(onlyid);
    const worn = hero !== undefined;
    const merges = LayBookMerage.getMe().selected(onlyid) !== undefined;
    // Decides between btnCuiLian and btnCom, which never show together.
    const rises = Boolean(tpl?.upGradeItemCost || tpl?.upGradeSrcCost || tpl?.broken);
    // A rune that is neither worn by a hero of the player nor in his bag gets no buttons, even if
    // the tip was opened for operating.
    ui.boxBtn.visible = this.m_CanOp && (worn || book.exitBag(onlyid));
    ui.btnMelt.visible = worn || merges;
    ui.btnMelt.label = LT('卸下#100693');
    ui.btnAct.visible = worn;
    ui.btnAct.label = LT('替换');
    // Marks 替换 when the bag has a rune of higher quality for this place.
    ui.useTip.visible = worn && book.better(hero, pos);
    ui.btnRoll.visible = !merges;
    ui.btnInten.visible = !merges && Boolean(tpl?.canInten);
    ui.btnCuiLian.visible = !merges && rises;
    ui.btnCom.visible = !merges && !rises;
    ui.btnCom.label = LT(tpl?.breakId ? '突破' : '合成');
    // A worn rune has to be taken off before it can be resolved.
    ui.btnResolve.visible = !merges && !worn && tpl?.resolveEquips !== undefined;
    // Called last, when the buttons have their visibility and labels.
    ui.boxBtn.renderBtns();
  }
}
/** What a rune breaks through into: its name and its picture, with what the rune has now. */
export class RuneBreakTip extends RuneTips {
  /**
   * Needs an instance of its own: the inherited getMe would give the plain RuneTips.
   */
  static override getMe = once(() => new RuneBreakTip(fuwentipsUI));
  override Draw(told: Told) {
    // Fills in everything from the present rune, buttons included; the lines below then replace
    // picture, name and colour alone.
    super.Draw(told);
    const baseInfo = row(TblItem, runeOf(told).tpl?.breakId ?? 0);
    const { ui } = this;
    // With no item for breakId, the tip stays that of the rune itself.
    if (!baseInfo) return;
    showBlock({ ctn: ui.imgCtn, qualityTitle: ui.imgQua }, { baseInfo });
    ui.labName.text = baseInfo.name;
    ui.labName.color = QualityDefine.GetColorByQua(baseInfo.quality);
  }
}
