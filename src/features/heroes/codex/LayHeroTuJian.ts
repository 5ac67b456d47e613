// Any hero, owned or not, to look at.
import { TblCard, TblJewel, TplCardFeature, TplCardLibra } from '#gen/tables';
import { yingxiongxinxi3UI } from '#gen/ui';
import {
  AttrKind,
  CardCampType,
  CardJobDefine,
  cell,
  type EntityCard,
  GlobalRef,
  MgrCmn,
  once,
  type Playing,
  Poser,
  row,
  showHead,
  showPicture,
  ToGrade,
  ToLev,
} from '#kit';
import { placeStars, ruleOf, wanted } from '../deputyPlaces.ts';
import { speak, speaks } from '../speak.ts';
import { LayHeroFSkill } from './LayHeroFSkill.ts';
import { TipHeroStory } from './TipHeroStory.ts';

/**
 * Preview of one hero at a time. open() keeps him and turns the window on; Opened() then draws him
 * and lets him greet. The arrows go through open() again with his neighbour, whom the codex
 * manager knows from the order it drew last.
 */
export class LayHeroTuJian extends MgrCmn<yingxiongxinxi3UI> {
  static getMe = once(() => new LayHeroTuJian(yingxiongxinxi3UI));
  override cfg = { free: true };
  #hero: EntityCard | undefined;
  #poser: Poser | undefined;
  /**
   * The line being spoken, kept so that it can be stopped when another hero comes or the window
   * closes.
   */
  #voice: Playing | undefined;

  /**
   * The answer to a claimed story reward can put out the tip on the legend button.
   */
  override onOpen = this.whileOpen({ '3.128': () => this.Redraw() });
  override tap = this.taps({
    btnPrev: () => this.#step(-1),
    btnNext: () => this.#step(1),
    btnAttr: () => this.#hero && GlobalRef.LayHeroAbi.open({ card: this.#hero, title: 0 }),
    btnFeature: () => this.#hero && GlobalRef.s_CardDisTip.open({ card: this.#hero }),
    btnJewel: () => GlobalRef.SItemTips.showID(this.#treasure?.id ?? 0),
    btnFairy: () => GlobalRef.SItemTips.showID(this.#artifact),
    btnFSkill: () => LayHeroFSkill.getMe().TurnOn(),
    btnComment: () => this.#hero && GlobalRef.LayHeroComment.open(this.#hero),
    btnLegend: () => this.#hero && TipHeroStory.getMe().open(this.#hero),
    // A tap while he still speaks does nothing, so voices do not overlap.
    boxModel: () => speaks(this.#voice) || this.#greet(),
  });
  /**
   * He must be set before TurnOn, since drawing and greeting read him.
   */
  open(hero: EntityCard) {
    this.#hero = hero;
    return this.TurnOn();
  }
  /**
   * Undefined at either end of the codex, for a hero it does not list, and while the codex is
   * closed; the arrows hide then.
   */
  #beside(by: 1 | -1) {
    return this.#hero && GlobalRef.s_CardTujianMgr.beside(this.#hero, by);
  }
  #step(by: 1 | -1) {
    const next = this.#beside(by);
    if (next) this.open(next);
  }
  /** He shows what he can and says something, unless he is at it already. */
  #greet() {
    // The pose decides: where it does not start, no voice starts either.
    if (this.#hero && this.#poser?.pose()) this.#voice = speak(this.#hero);
  }
  /**
   * Found by his sign, which is the same at each star, while the artifact below hangs on the exact
   * card.
   */
  get #treasure() {
    return row(TblJewel, { card: this.#hero?.Sign ?? 0 });
  }
  get #artifact() {
    return row(TplCardLibra, { id: this.#hero?.CardID ?? 0 })?.fairy ?? 0;
  }
  override InitLay() {
    this.#poser = new Poser(this.ui.boxModel);
  }
  override Opened() {
    // Drawing comes first, because it hands the figure to the poser that the greeting then sets in
    // motion. The old voice is stopped before the new one replaces it, or nothing could reach it
    // any more.
    this.DrawUI();
    this.#voice?.stop();
    this.#greet();
  }
  override Closed() {
    this.#voice?.stop();
  }
  override DrawUI() {
    const { ui } = this;
    const hero = this.#hero;
    const tpl = hero?.Tpl;
    if (!hero || !tpl) return;
    showPicture(ui.imgIcon, CardCampType.getCampIconName(hero.Camp));
    showPicture(ui.imgJob, CardJobDefine.getIcon(hero.job));
    ui.labName.text = hero.fullName;
    ui.labProp.text = tpl.jobName;
    ui.labwujiangzizhi.text = `资质 ${tpl.zizhi}`;
    ui.listStar.Star = hero.Star;
    ui.labLevel.text = `${hero.Lev}/${ToLev(hero.Lev)}`; // shown grown up
    ui.labIns.text = ToGrade(hero.GLev);
    ui.boxCP.dataSource = { cp: hero.Cp };
    ui.listAttrs.array = AttrKind.GetRoundAttr(hero.Attrs);
    ui.listSkill.array = hero.showSkills;
    ui.imTipLegend.visible = GlobalRef.s_CardTujianMgr.isTip(hero.CardID);
    ui.btnPrev.visible = this.#beside(-1) !== undefined;
    ui.btnNext.visible = this.#beside(1) !== undefined;
    ui.btnFeature.visible = row(TplCardFeature, { sign: hero.Sign }) !== undefined;
    ui.btnJewel.visible = this.#treasure !== undefined;
    ui.btnFairy.visible = ui.btnFSkill.visible = this.#artifact > 0;
    // Shown from the star on which the first place opens; where no places are defined the bound is
    // infinite and the box stays hidden.
    ui.boxSis.visible = hero.Star >= (placeStars()[0] ?? Number.POSITIVE_INFINITY);
    for (const [place, box] of [ui.box0, ui.box1].entries()) box.dataSource = { hero, place };
    this.#poser?.show(hero.ModelUI);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTHeroSis: { hero: EntityCard; place: number };
  }
}
/** Whom a hero would take as his deputy. */
cell('RTHeroSis', (k, { hero, place }) => {
  // If a place needed 6 stars, a hero of 5 would get no rule here, and the cell would show "6星开启"
  // with neither head nor camp.
  const needed = placeStars()[place] ?? 0;
  const rule = hero.Star < needed ? undefined : ruleOf(hero.Sign, place);
  const named = rule && 'sign' in rule ? row(TblCard, { sign: rule.sign }) : undefined;
  // A rule names either a camp or one hero; for a named hero the camp comes from his card.
  const camp = rule && 'camp' in rule ? rule.camp : (named?.camp ?? 0);
  k._imgS.visible = !rule;
  k.head.visible = named !== undefined;
  k.camp.visible = rule !== undefined;
  showHead(k.head, named?.icon, { camp });
  showPicture(k.camp, CardCampType.getCampIconName(camp));
  k.labName.text = rule ? wanted(hero.Sign, place) : `${needed}星开启`;
});
