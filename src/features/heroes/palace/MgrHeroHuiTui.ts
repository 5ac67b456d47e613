// Takes a hero back to the star from which on he was made of others, and returns what that had cost.
import type { CmdIn } from '#gen/net';
import { yingxiongshendianzi3UI } from '#gen/ui';
import {
  askReturns,
  Cmd,
  costOf,
  type EntityCard,
  EntityCardMgr,
  FeatureUtils,
  FunctionID,
  GlobalID,
  GlobalRef,
  greyWhileAsked,
  HeroPicker,
  isUnlocked,
  LT,
  lacks,
  once,
  sendOnce,
  showFigure,
  TabPage,
  ToLev,
  ToXing,
} from '#kit';
import { formsSince, spentSince } from '../spent.ts';
import { givenForStars, ruleOf } from './returns.ts';

/** Kind of rollback, for the server. */
const PALACE = 0;
/** While one is on his way, nobody else is asked for: it may have been the last for nothing. */
const FALL = 'rollback';
/** Global value: the star to which a hero falls. */
const BACK_STAR = 300;
/** Global value: the level to which he falls. */
const BACK_LEVEL = 301;
/** Global value: from this star on he can. */
const LEAST_STAR = 602;
/** Global value: how often a month for nothing. */
const FREE_A_MONTH = 835;

const canFall = ({ isTryUse, Star }: EntityCard) => !isTryUse && Star >= GlobalID.getVal(LEAST_STAR);

export class MgrHeroHuiTui extends TabPage<yingxiongshendianzi3UI> {
  static getMe = once(() => new MgrHeroHuiTui(yingxiongshendianzi3UI, { father: 's_ShenDian', box: 'boxContent', index: 3 }));
  override fun = FunctionID.FID_Huitui;
  freecount = 0;
  MouthCnt = 0;
  #chosen = 0;
  /** Who is taken back as soon as the server agrees. */
  #asked = 0;

  override on = this.msgs({
    '2.12': ({ rollbackfreecount, monthbacktime }) => this.#count(rollbackfreecount, monthbacktime),
    '2.6:3.130': ({ dwRet, nParam3, nParam4, nParam6 }) => {
      if (!dwRet) {
        GlobalRef.s_exSK.clearEXSkillById(this.#asked); // he no longer has the places for his insights
        this.#count(nParam4, nParam3 ? this.MouthCnt : nParam6);
      }
      this.#asked = 0;
    },
  });
  override onOpen = this.whileOpen({ cardrefresh: () => this.Redraw(), itemCmdUpdateBagItem: () => this.Redraw() });
  override tap = this.taps({
    btnClickCard: () => this.#choose(),
    btnChange: () => this.#choose(),
    btnRecovery: () => this.hero && this.#takeBack(this.hero),
  });
  override InitLay() {
    greyWhileAsked(FALL, this.ui.btnRecovery);
  }
  override Closed() {
    this.#chosen = 0;
  }
  /** Whether it is open to the player, for this hero. */
  takes(hero: EntityCard) {
    return canFall(hero) && isUnlocked(this.fun);
  }
  openFor({ OnlyID }: EntityCard) {
    if (!this.TurnOn()) return;
    this.#chosen = OnlyID;
    this.Redraw();
  }
  #count(free: CmdIn['2.12']['rollbackfreecount'], month: number) {
    [this.freecount, this.MouthCnt] = [free, month];
    this.Redraw();
  }
  get hero() {
    return EntityCardMgr.getMe().Cards.find((hero) => hero.OnlyID === this.#chosen && canFall(hero));
  }
  #choose() {
    HeroPicker.getMe().pick(
      canFall,
      (hero) => {
        this.#chosen = hero?.OnlyID ?? 0;
        this.Redraw();
      },
      '选择要回退的英雄',
    );
  }
  get #free() {
    return this.freecount > 0 || this.MouthCnt < GlobalID.getVal(FREE_A_MONTH);
  }
  #cost(hero: EntityCard) {
    return this.#free ? [] : (ruleOf(hero)?.needItem ?? []).map(costOf);
  }
  #returned(hero: EntityCard) {
    return spentSince(hero, { star: GlobalID.getVal(BACK_STAR), level: GlobalID.getVal(BACK_LEVEL) }, givenForStars(hero));
  }
  #takeBack(hero: EntityCard) {
    const cost = this.#cost(hero);
    const ask = { title: '英雄回退', words: `${hero.Name}将回到${this.#star(hero)}星，并返还：`, items: this.#returned(hero), ok: '回退' };
    if (hero.DisMiss(true) || lacks(...cost)) return;
    askReturns({ ...ask, cost }, () => {
      if (sendOnce(Cmd.takeHeroBack, { cardonlyid: hero.OnlyID, rollbacktype: PALACE }, FALL)) this.#asked = hero.OnlyID;
    });
  }
  /** Nobody falls below the star that he is found with. */
  #star({ CardID, Star }: EntityCard) {
    return formsSince(CardID, GlobalID.getVal(BACK_STAR))[0]?.star ?? Star;
  }
  override DrawUI() {
    const { ui, hero } = this;
    ui.btnClickCard.visible = ui.labNone.visible = !hero;
    ui.boxOld.visible = ui.boxNew.visible = ui.btnChange.visible = ui.btnRecovery.visible = hero !== undefined;
    ui.labFree.text = this.#free ? `本次回退${LT('免费')}` : '';
    ui.labCardName.text = hero?.Name ?? '';
    ui.boxCost.dataSource = hero ? this.#cost(hero) : [];
    ui.listItems.array = hero ? this.#returned(hero) : [];
    ui.labRwd.visible = ui.listItems.visible = hero !== undefined;
    showFigure(ui.boxModel, hero && FeatureUtils.getUIModel(hero.ModelUI));
    if (!hero) return;
    ui.listStar0.Star = hero.Star;
    ui.listStar2.Star = this.#star(hero);
    ui.labNow.text = `现在 ${ToXing(hero.Star)}`;
    ui.labAfter.text = `回退后 ${ToXing(this.#star(hero))}`;
    ui.labCurrLvl.text = ToLev(hero.Lev);
    ui.labRecLvl.text = ToLev(Math.min(hero.Lev, GlobalID.getVal(BACK_LEVEL)));
  }
}
