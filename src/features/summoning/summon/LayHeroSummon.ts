// Drawn heroes, one at a time, the best ones as they arrive.
import { zhaohuan2UI } from '#gen/ui';
import {
  CardCampType,
  CardJobDefine,
  type EntityCard,
  FeatureUtils,
  GlobalRef,
  MgrCmn,
  once,
  ResUtils,
  showFigure,
  showPicture,
} from '#kit';

/** Names may say more behind a stroke. */
export const nameOf = ({ Name }: EntityCard) => Name.split('|')[0] ?? '';
const GREAT = 5;
const GROWS = 200;

/**
 * Shows one hero and goes on with a callback once it is closed. The row of cards passes the turn
 * of its next card, and `announce` passes the next hero.
 */
export class LayHeroSummon extends MgrCmn<zhaohuan2UI> {
  static getMe = once(() => new LayHeroSummon(zhaohuan2UI));
  override cfg = { free: true, noTween: true, strict4Close: true };
  #hero: EntityCard | undefined;
  #then = () => {};

  override tap = this.taps({
    btnShare: () => this.#hero && GlobalRef.LayHeroComment.open(this.#hero),
    btnReborn: () => this.#hero && GlobalRef.TipHeroStory.open(this.#hero),
  });
  /** A tap anywhere else goes on with `then`. */
  show(hero: EntityCard, then: () => void) {
    // Both are set before `TurnOn`, because `DrawUI` reads the hero and `Closed` takes the
    // callback.
    this.#hero = hero;
    this.#then = then;
    this.TurnOn();
  }
  override InitLay() {
    if (this.view) this.view.tap = () => this.TurnOff();
  }
  override DrawUI() {
    const { ui } = this;
    const hero = this.#hero;
    const tpl = hero?.Tpl;
    if (!hero || !tpl) return;
    ui.labSuperName.text = nameOf(hero);
    showPicture(ui.imgType, CardCampType.getCampIconName(hero.Camp));
    showPicture(ui.imgJob, CardJobDefine.getIcon(hero.job));
    ui.labPos.text = tpl.jobName;
    ui.labwujiangzizhi.text = String(tpl.zizhi);
    ui.listStar.Star = hero.Star;
    ui.imgSR.visible = tpl.rare > 0 && hero.Star === GREAT;
    ui.listSkill.array = hero.showSkills.map((skill) => ({ ...skill, act: true }));
    showFigure(ui.boxModel, FeatureUtils.getUIModel(hero.ModelUI));
    // With `from`, the figure starts at 0.8 of its size and grows to its own.
    this.untilClosed.tween(ui.boxModel, { scaleX: 0.8, scaleY: 0.8 }, GROWS, { ease: 'backOut', from: true });
    ResUtils.playBtnEff(ui.boxRareEff, '11079', 'texiao2', true);
  }
  override Closed() {
    // The callback is taken out before it is called, since it may call `show` for the next hero
    // and set a new one. Clearing it afterwards would wipe that one and break the chain.
    const then = this.#then;
    this.#then = () => {};
    then();
  }
}
