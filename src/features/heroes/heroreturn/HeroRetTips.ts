// The tip in which a hero-return item is used.
import { TplLimitCardRecovery } from '#gen/tables';
import { daojutips16UI } from '#gen/ui';
import {
  ActionTip,
  Cmd,
  type EntityCard,
  EntityCardMgr,
  EntityItem,
  GlobalID,
  HeroPicker,
  once,
  Parse2Itm,
  rows,
  SpiriteUtils,
  sendOnce,
  ToLev,
  ToXing,
} from '#kit';
import { formsSince, type Stage, spentSince } from '../spent.ts';
import { showReturned } from './result.ts';

/** The kind of rollback, for the server and for the picker of heroes. */
export const BY_ITEM = 2;
/** The global value that lists what is shown before a hero is chosen. */
const PREVIEW = 861;

/** Heroes above the splitting star go back to that; all others further. */
export function stageAfter(star: number): Stage {
  const m_BackToStar = GlobalID.getVal(300);
  return star > m_BackToStar
    ? { star: m_BackToStar, level: GlobalID.getVal(301) }
    : { star: GlobalID.getVal(859), level: GlobalID.getVal(860) };
}

/** "9星 100级 → 5星 10级"; nobody falls below the star that he is found with. */
function outlook({ CardID, Star, Lev }: EntityCard) {
  const { star, level } = stageAfter(Star);
  return `${ToXing(Star)} ${ToLev(Lev)} → ${ToXing(formsSince(CardID, star)[0]?.star ?? Star)} ${ToLev(Math.min(Lev, level))}`;
}

/** Takes a hero of the item's kind back to an earlier star and level, and shows what that returns. */
export class HeroRetTips extends ActionTip<daojutips16UI, EntityItem> {
  static getMe = once(() => new HeroRetTips(daojutips16UI));
  #chosen = 0;

  override on = this.msgs({ '2.6:3.130': showReturned });
  override onOpen = this.whileOpen({ '3.46': () => this.Redraw() });
  override tap = this.taps({
    ImgChoose: this.action(() => HeroPicker.getMe().pick(this.#suits, (hero) => this.ReDrawCard(hero), '选择要回退的英雄')),
    btnSure: this.action(() => {
      if (!this.RetCard) return;
      sendOnce(Cmd.takeHeroBack, { cardonlyid: this.RetCard.OnlyID, rollbacktype: BY_ITEM });
      this.TurnOff();
    }),
  });
  override InitLay() {
    const { cardinfo, listRwd, listAL, listAR } = this.ui;
    SpiriteUtils.BindLSTip(listRwd, listAR, listAL);
    cardinfo.mouseEnabled = false; // a tap on the hero chooses another
  }
  override Opened() {
    super.Opened();
    this.#chosen = 0;
  }
  /** Whoever has gone back since he was chosen is so no more. */
  get RetCard() {
    return EntityCardMgr.getMe().Cards.find((hero) => hero.OnlyID === this.#chosen && this.#suits(hero));
  }
  /** The name of the item's picture tells whom it is for. */
  #suits = (hero: EntityCard) => {
    const sign = Number.parseInt(this.m_Data?.baseInfo?.icon.split('_')[1] ?? '', 10);
    return hero.Sign === sign && hero.Star >= (rows(TplLimitCardRecovery)[0]?.star ?? 0);
  };
  ReDrawCard(hero: EntityCard | undefined) {
    this.#chosen = hero?.OnlyID ?? 0;
    this.Redraw();
  }
  getCardRet(hero: EntityCard) {
    return spentSince(hero, stageAfter(hero.Star)).map(({ id, cnt }) => new EntityItem(id, cnt));
  }
  override Draw() {
    const { ui, RetCard: hero } = this;
    ui.cardinfo.visible = hero !== undefined;
    ui.btnSure.gray = !hero;
    ui.listRwd.array = hero ? this.getCardRet(hero) : Parse2Itm(GlobalID.getStrVal(PREVIEW));
    ui.labHint.text = hero ? outlook(hero) : '点击选择要回退的英雄';
    if (hero) ui.cardinfo.dataSource = hero;
  }
}
