// A hero's divine beast: which of the four is at his side, and how far it has grown.
import { shenshouUI } from '#gen/ui';
import {
  AttrKind,
  AttrUtils,
  affords,
  askReturns,
  BagUpgradeDefine,
  cell,
  countStanding,
  type EntityCard,
  EntityCardMgr,
  type EntitySkill,
  FlowTextUtils,
  FunctionID,
  GlobalID,
  GlobalRef,
  HeroPage,
  HeroTab,
  isUnlocked,
  LT,
  lacks,
  once,
  showPicture,
  summed,
  upgradeStep,
} from '#kit';
import '../NVCell.ts';
import { atCap, BEASTS, BeastPoser, beastAttrs, gradeOf, nameOf, returnsOf, type Stage, showBeast, skillsOf, topLevel } from './bonus.ts';
import { ask, Deed, toggle } from './deeds.ts';
import { MgrBeastFight } from './MgrBeastFight.ts';
import { MgrBeastGrade } from './MgrBeastGrade.ts';

/**
 * Here the grade is spelled gmgradelv, unlike gmgradelev of the player's own heroes. Mixing them
 * up would quietly yield grade 0.
 */
declare module '#refs' {
  interface ShownHero {
    selgm?: number;
    gmgradelv?: number;
    gmlv?: number;
  }
}
/** The global value that tells from which star on heroes have a beast. */
const STAR = 839;
const { BeastOrder, BeastUp } = BagUpgradeDefine;

/** The next step, if there is one: a grade where that is what holds it, else a level. */
export function stepOf(stage: Stage) {
  // The last level leaves no grade to rise to, even where the cap is reached.
  const grade = atCap(stage) && stage.gmlv < topLevel();
  const { price = [] } = (grade ? upgradeStep(BeastOrder, stage.gmgradelev) : upgradeStep(BeastUp, stage.gmlv)) ?? {};
  const full = !grade && stage.gmlv >= topLevel();
  return { grade, full, price: full ? [] : price };
}

/** The result codes that items lack, for a grade or a level: nobody else tells of them. */
const SHORT = [3, 4];

export class MgrBeast extends HeroPage<shenshouUI> {
  static getMe = once(() => new MgrBeast(shenshouUI, HeroTab.Beast));
  /**
   * The beast on view, which need not be the one that the hero has chosen.
   */
  #beast = 1;
  /**
   * The hero that was drawn last; 0 makes the next drawing start from his chosen beast.
   */
  #who = 0;
  #poser: BeastPoser | undefined;

  override onOpen = this.whileOpen({
    '2.167': () => this.Redraw(),
    '2.6:2.166': ({ dwRet }) => {
      // The general message comes only if nothing is missing by the client's own count; otherwise
      // the check of the price has its say.
      if (SHORT.includes(dwRet) && this.hero && !lacks(...stepOf(this.hero).price)) FlowTextUtils.messageLocal('不足');
    },
  });
  override tap = this.taps({
    // Grade and level belong to the hero, not to a beast, so any of the four can be shown with the
    // values it would have at his side.
    btnAttr: () => this.hero && GlobalRef.LayDetails.ShowMe(this.hero, beastAttrs(this.#beast, this.hero.gmgradelev, this.hero.gmlv)),
    btnChoose: () => this.hero && toggle(this.hero, this.#beast),
    btnLevUp: () => this.hero && !lacks(...stepOf(this.hero).price) && ask(this.hero, Deed.Level, this.#beast),
    btnGradeUp: () => this.hero && MgrBeastGrade.getMe().Open(this.hero, this.#beast),
    btnReburn: () => this.hero && this.#beginAnew(this.hero),
    btnFight: () => this.hero && MgrBeastFight.getMe().OpenLay(this.hero),
  });
  override InitLay() {
    super.InitLay();
    this.#poser = new BeastPoser(this.ui);
  }
  override Opened() {
    this.#who = 0;
  }
  override MgrInit() {
    const chosen = () => EntityCardMgr.getMe().Cards.flatMap(({ OnlyID, selgm }) => (selgm ? `${OnlyID} ${selgm}` : []));
    // Without the order, the same choices could make a different string and pass for a change.
    countStanding(() => chosen().sort().join()); // after a return, heroes come in any order
    // A hero who is not found adds nothing.
    AttrUtils.bindFuncExt('hero', (id) => {
      const hero = EntityCardMgr.getMe().FindByOnlyID(id);
      return hero ? beastAttrs(hero.selgm, hero.gmgradelev, hero.gmlv) : [];
    });
    AttrUtils.bindFuncExt('shownHero', ({ selgm = 0, gmgradelv = 0, gmlv = 0 }) => beastAttrs(selgm, gmgradelv, gmlv));
  }
  /** Who was taken back below its stars keeps his beast, and the way to get back what it has cost. */
  override suits({ Star, OnlyID, isTryUse, gmlv }: EntityCard) {
    // The star or an already raised level will do, but the feature must be unlocked in either
    // case.
    return OnlyID > 0 && !isTryUse && (Star >= GlobalID.getVal(STAR) || gmlv > 1) && isUnlocked(FunctionID.FID_beast);
  }
  /** Whether it can grow right now. */
  istip(hero: EntityCard) {
    // Grade 0 means that no beast was ever chosen. An empty price means that no step is left, and
    // must not pass for one that can be paid.
    const { price } = stepOf(hero);
    return hero.gmgradelev > 0 && price.length > 0 && affords(...price);
  }
  override canDo(hero: EntityCard) {
    // Three things count: no beast chosen yet, a step that can be paid, or today's reward from the
    // beast fights.
    return !hero.selgm || this.istip(hero) || MgrBeastFight.getMe().HasRed();
  }
  #beginAnew(hero: EntityCard) {
    // At level 1 nothing has been spent on levels, so there is nothing to give back and no request
    // is sent.
    if (hero.gmlv <= 1) return FlowTextUtils.messageLocal('神兽尚未升级，无需重生');
    return askReturns(
      { title: '神兽重生', words: '神兽的阶数与等级将重置，并返还以下道具：', items: summed(returnsOf(hero)), ok: '重生' },
      () => ask(hero, Deed.Anew),
    );
  }

  override Draw(hero: EntityCard) {
    const { ui } = this;
    const { gmgradelev: grade, gmlv: lev, selgm, OnlyID } = hero;
    // Another hero, or a newly opened page, starts with the chosen beast, or with 1 if there is
    // none. Any other drawing keeps the beast that the player is looking at.
    if (OnlyID !== this.#who) [this.#who, this.#beast] = [OnlyID, selgm || 1];
    const beast = this.#beast;
    const attrs = beastAttrs(beast, grade, lev);
    const step = stepOf(hero);
    const can = this.istip(hero);
    this.#poser?.show(beast);
    ui.labName.text = nameOf(beast);
    ui.labLev.text = `${grade}阶 ${lev}/${gradeOf(beast, grade)?.maxlev ?? lev}${LT('级#101841')}`;
    ui.labCP.text = String(AttrKind.GetFightScoreByAttrArray(attrs));
    // Locked skills are listed too. With skills needing grades 1, 4 and 7, grade 5 lights the
    // first two.
    ui.listSkill.array = skillsOf(beast, grade).map(({ skill, needed }) => ({ skill, needed, on: grade >= needed }));
    ui.listAttrs.array = AttrKind.GetRoundAttr(attrs, true).map(({ type, value }) => ({
      name: AttrKind.GetAttrName(type),
      value: AttrKind.GetAttrShowStr(type, value),
    }));
    ui.listBeast.array = BEASTS.map((id) => ({
      id,
      chosen: id === selgm,
      shown: id === beast,
      // Looking changes the view alone; nothing goes to the server before the choose button is
      // tapped.
      look: () => {
        this.#beast = id;
        this.Redraw();
      },
    }));
    ui.boxCost.dataSource = step.price;
    ui.boxCost.visible = !step.full;
    ui.labFull.visible = step.full;
    ui.btnChoose.label = LT(selgm === beast ? '放弃' : '选择');
    // Level and grade share one place: just one of the two buttons shows, and the hint sits on
    // that one. At the top the level button stays, disabled.
    ui.btnLevUp.visible = !step.grade;
    ui.btnLevUp.disabled = step.full;
    ui.btnGradeUp.visible = step.grade;
    ui.imgTipLev.visible = !step.grade && can;
    ui.imgTipGrade.visible = step.grade && can;
    ui.imgTipChoose.visible = !selgm;
    ui.imgTipFight.visible = MgrBeastFight.getMe().HasRed();
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    BeastSkillCell: { skill: EntitySkill; needed: number; on: boolean };
    Beastcells: { id: number; chosen: boolean; shown: boolean; look(): void };
  }
}
cell('BeastSkillCell', (k, { skill, needed, on }) => {
  const { baseInfo } = skill;
  showPicture(k.icon, baseInfo?.resID);
  k.icon.gray = !on;
  k.lock.visible = !on;
  k.level.text = on ? String(skill.dwLevel) : '';
  k.name.text = on ? (baseInfo?.name ?? '') : needed + LT('阶解锁');
  // A locked skill can be read as well; act tells the tip that it is not in force.
  k.icon.tap = () => baseInfo && GlobalRef.SkillTips.open({ baseInfo, act: on });
});
cell('Beastcells', (k, { id, chosen, shown, look }, self) => {
  showBeast(k.imgBeast, id);
  k.name.text = nameOf(id);
  k.chosen.visible = chosen;
  k.select.visible = shown;
  self.tap = look;
});
