// What a hero is: his level, attributes and skills, and his next levels.
import { TblCard, TplCardLev, TplCardStar } from '#gen/tables';
import { yingxiongjichuUI } from '#gen/ui';
import {
  AttrKind,
  type AttrPair,
  affords,
  Cmd,
  type Cost,
  costOf,
  type EntityCard,
  FlowTextUtils,
  GlobalRef,
  greyWhileAsked,
  HeroPage,
  HeroTab,
  LeftStr,
  LT,
  lastLevel,
  levelCap,
  nextGrade,
  nextLevels,
  once,
  ResTypeEm,
  row,
  rows,
  sendOnce,
  showWays,
  ToGrade,
  ToLev,
} from '#kit';
import { dropAll, takeAll, wearing } from './wear.ts';

/** From this star on, a hero can learn an immortal skill. */
const ASCENDED = 11;

const costs = (price: readonly AttrPair[]) => price.map(costOf);
/** The next grade, if that is what holds him; else as many levels as he can have at once. */
function nextStep(hero: EntityCard) {
  const grade = nextGrade(hero);
  if (grade) {
    const { costWealth, costItem } = grade;
    const price: Cost[] = [
      { coinType: ResTypeEm.GetResType(costWealth?.type ?? 0), cost: costWealth?.value ?? 0 },
      { itemID: costItem?.id ?? 0, cost: costItem?.cnt ?? 0 },
    ];
    return { grade: true, price, label: '', can: affords(...price) };
  }
  const { count, price } = nextLevels(hero, (sum) => affords(...costs(sum)));
  return {
    grade: false,
    price: costs(count ? price : (row(TplCardLev, { id: hero.Lev + 1 })?.cost2 ?? [])),
    label: LT(count ? '升&0&级' : '升级#100488', count),
    can: count > 0,
  };
}
/** Whoever lies in the crystal has to come out first. */
const grows = (hero: EntityCard) => nextStep(hero).can && !GlobalRef.s_Crystal.isAdded(hero.OnlyID);

export class HeroBase extends HeroPage<yingxiongjichuUI> {
  static getMe = once(() => new HeroBase(yingxiongjichuUI, HeroTab.Base));
  m_Free = this.clock('labFreeTime', { ...LeftStr, before: '试用剩余 ', end: '试用已到期' });

  override onOpen = this.whileOpen({ '2.6:3.32': ({ dwRet }) => dwRet && this.#tellWays() });
  override tap = this.taps({
    btnAttr: () => this.hero && GlobalRef.LayHeroAbi.open({ card: this.hero, title: 0 }),
    btnEquip: () => this.hero && takeAll(this.hero),
    btnDropAll: () => this.hero && dropAll(this.hero),
    btnLevUp: () => this.#rise(),
    btnQuaUp: () => this.#rise(),
    imgXs: () =>
      FlowTextUtils.messageLocal(
        this.hero && (this.hero.Star > ASCENDED || this.hero.Task)
          ? '请先在升星页选择仙术技能'
          : '英雄达到11星并完成飞升任务后解锁仙术技能',
      ),
  });

  // ~ "3.32", which raises the level, also raises the grade once that is due
  #rise() {
    const { hero } = this;
    if (hero && !GlobalRef.s_Crystal.isAdded(hero.OnlyID, true)) sendOnce(Cmd.raiseHero, { heroOnlyId: hero.OnlyID });
  }
  /** Where the player gets more of what the next level takes. */
  #tellWays() {
    const short = this.hero && nextStep(this.hero).price.find((cost) => !affords(cost));
    if (short) showWays(short);
  }
  override canDo(hero: EntityCard) {
    return wearing(hero).better || grows(hero);
  }
  override Draw(hero: EntityCard) {
    this.#drawSelf(hero);
    this.#drawGrowth(hero);
  }
  #drawSelf(hero: EntityCard) {
    const { ui } = this;
    const { FlySkill: immortal, Tpl: tpl } = hero;
    const ascends = (rows(TblCard, { sign: hero.Sign }).at(-1)?.star ?? 0) >= ASCENDED;
    ui.labLevel.text = ToLev(hero.Lev);
    ui.labMaxLev.text = this.capText(hero);
    ui.labIns.text = ToGrade(hero.GLev);
    ui.labwujiangzizhi.text = `资质 ${tpl?.zizhi ?? 0}`;
    ui.listAttrs.array = AttrKind.GetRoundAttr(hero.Attrs);
    ui.listSkill.array = [...hero.showSkills, ...(immortal.baseInfo ? [{ baseInfo: immortal.baseInfo, act: true }] : [])];
    ui.imgXs.visible = ascends && !immortal.baseInfo;
  }
  #drawGrowth(hero: EntityCard) {
    const { ui } = this;
    const { grade, price, label } = nextStep(hero);
    const own = hero.OnlyID !== 0 && !hero.isTryUse;
    const full = !grade && hero.Lev >= levelCap(hero);
    const { any, better } = wearing(hero);
    ui.boxFree.visible = hero.isTryUse;
    ui.labFreeTime.visible = hero.endtick > 0; // some are lent for good
    if (ui.labFreeTime.visible) this.m_Free.runTo(hero.endtick);
    ui.boxCost.dataSource = price;
    ui.boxCost.visible = own && !full; // what is told something shows itself
    ui.btnLevUp.visible = own && !grade && !full;
    ui.btnLevUp.label = label;
    ui.btnQuaUp.visible = own && grade;
    ui.labFull.visible = own && full;
    ui.labFull.text = row(TplCardStar, { id: hero.CardID })?.newID && hero.Lev < lastLevel() ? '请先升星' : LT('已满级#100528');
    ui.imgTipUp.visible = ui.imgTipQua.visible = own && grows(hero);
    ui.btnDropAll.visible = own && any && !better;
    ui.btnEquip.visible = own && !ui.btnDropAll.visible;
    greyWhileAsked('gear', ui.btnEquip, ui.btnDropAll);
    ui.imgTipEquip.visible = own && better;
  }
}
