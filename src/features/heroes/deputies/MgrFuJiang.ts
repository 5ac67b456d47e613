// A hero's deputies, and what they give him.
import { TblCard } from '#gen/tables';
import { fujiangUI } from '#gen/ui';
import {
  AttrKind,
  type AttrPair,
  AttrUtils,
  CardCampType,
  cell,
  type EntityCard,
  EntityCardMgr,
  FlowTextUtils,
  FunctionID,
  GlobalRef,
  HeroPage,
  HeroTab,
  isUnlocked,
  once,
  onlyLent,
  row,
  showHead,
  showPicture,
  ToGrade,
  ToLev,
} from '#kit';
import { IN_USE, openPlaces, placeStars, wanted } from '../deputyPlaces.ts';
import { bonusOf, type Deputy, serving } from './bonus.ts';
import { candidates, DeputyChoice, deputyAt } from './DeputyChoice.ts';
import { MgrFuJiangGrid } from './MgrFuJiangGrid.ts';
import { TipFuJiang } from './TipFuJiang.ts';

interface Told {
  gridindex: number;
  cardmark: number;
  starlev: number;
  fightscore: number;
}
declare module '#refs' {
  interface ShownHero {
    siscard?: readonly Told[];
    siscards?: readonly Told[];
  }
}
/** Whoever serves him: of a lent hero as his row says. */
const deputiesOf = ({ isTryUse, TryUseLb, sisCards }: EntityCard): Deputy[] =>
  isTryUse ? (TryUseLb?.fujiang ?? []).map(([sign = 0, star = 0, score = 0], place) => ({ sign, star, score, place })) : serving(sisCards);
/**
 * A hero who serves another can have no deputies himself, and a taken place does not count, so
 * this holds only while a free candidate exists for an empty place. It does not ask whether the
 * place is open: canDo and the cell see to that.
 */
const canFill = (hero: EntityCard, place: number) =>
  !MgrFuJiangGrid.getMe().isSISCard(hero.OnlyID) &&
  !deputyAt(hero, place) &&
  candidates(hero, place).some(({ OnlyID }) => MgrFuJiangGrid.getMe().canBecomeSisCard(OnlyID));

export class MgrFuJiang extends HeroPage<fujiangUI> {
  static getMe = once(() => new MgrFuJiang(fujiangUI, HeroTab.Deputy));
  #given: readonly AttrPair[] = [];

  override tap = this.taps({
    btnAttr: () => this.hero && GlobalRef.LayDetails.ShowMe(this.hero, this.#given),
    btnShop: () => this.hero && TipFuJiang.getMe().open({ master: this.hero, place: 0, score: 0 }),
  });
  override MgrInit() {
    // Hands the bonus to AttrUtils, by id for the player's own heroes and below by the record sent
    // for shown ones. Deputies that cannot be found add nothing, as serving skips them.
    AttrUtils.bindFuncExt('hero', (id) => {
      const hero = EntityCardMgr.getMe().FindByOnlyID(id);
      return hero?.sisCards.length ? bonusOf(hero.Sign, serving(hero.sisCards)) : [];
    });
    AttrUtils.bindFuncExt('shownHero', ({ cardid, siscard = [], siscards = [] }) => {
      // siscard wins when it has entries; the two lists are not added together.
      const told = siscard.length ? siscard : siscards;
      const all = told.map(({ gridindex: place, cardmark: sign, starlev: star, fightscore: score }) => ({ place, sign, star, score }));
      // byScore looks its rows up by Sign, which the card's own row supplies; an unknown card
      // gives 0.
      return all.length ? bonusOf(row(TblCard, { id: cardid })?.sign ?? 0, all) : [];
    });
  }
  override suits({ Star, OnlyID }: EntityCard) {
    return OnlyID !== 0 && openPlaces(Star) > 0 && isUnlocked(FunctionID.FID_FuJiang);
  }
  override canDo(hero: EntityCard) {
    // Goes through the open places only, counted from 0: with two open it tries 0 and 1.
    return [...Array(openPlaces(hero.Star)).keys()].some((place) => canFill(hero, place));
  }
  override Draw(hero: EntityCard) {
    const { ui } = this;
    const deputies = deputiesOf(hero);
    // #given takes the whole bonus, for the details behind btnAttr; the filter narrows just what
    // is listed and scored here.
    const shown = (this.#given = bonusOf(hero.Sign, deputies)).filter(({ type }) => AttrKind.s_BaseAttrKinds.includes(type));
    // Deputies are matched by place, not by their position in the list, so a gap leaves its box
    // with an undefined deputy.
    for (const [place, box] of [ui.box0, ui.box1, ui.box2, ui.box3].entries())
      box.dataSource = { hero, place, deputy: deputies.find((one) => one.place === place) };
    ui.labLevel.text = ToLev(hero.Lev);
    ui.labIns.text = ToGrade(hero.GLev);
    ui.labMaxLev.text = this.capText(hero);
    ui.labCP.text = String(AttrKind.GetFightScoreByAttrArray(shown));
    // Without any base bonus the list shows each base kind at 0 rather than nothing.
    ui.listAttrs.array = shown.length ? shown : AttrKind.s_BaseAttrKinds.map((type) => ({ type, value: 0 }));
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTFJCell: { hero: EntityCard; place: number; deputy: Deputy | undefined };
  }
}
function choose(hero: EntityCard, place: number) {
  if (onlyLent(hero)) return;
  // The first refusal that fits is the one told, so a place not in use is reported as such
  // whatever the hero's stars.
  if (place >= IN_USE) FlowTextUtils.messageLocal('该副将位暂未开放');
  else if (place >= openPlaces(hero.Star)) FlowTextUtils.messageLocal('英雄星级不足，副将位未开启');
  else if (MgrFuJiangGrid.getMe().isSISCard(hero.OnlyID)) FlowTextUtils.messageLocal('该英雄已是副将，无法再配置副将');
  else DeputyChoice.getMe().open(hero, place);
}
cell('RTFJCell', (k, { hero, place, deputy }, self) => {
  const open = place < openPlaces(hero.Star);
  // Found by sign alone, as only name, camp and icon are taken from the row; the stars come from
  // the deputy himself.
  const tpl = deputy && row(TblCard, { sign: deputy.sign });
  k.head.visible = k.camp.visible = k.star.visible = tpl !== undefined;
  k.star.Star = deputy?.star ?? 0;
  showHead(k.head, tpl?.icon, { camp: tpl?.camp ?? 0 });
  showPicture(k.camp, CardCampType.getCampIconName(tpl?.camp ?? 0));
  // A deputy who is there hides both lock and add, even at a place that is not open.
  k.lock.visible = !open && !tpl;
  k.add.visible = open && !tpl;
  k.tip.visible = open && !hero.isTryUse && canFill(hero, place);
  k.labName.text = tpl?.name ?? (open ? '选择副将' : place < IN_USE ? `${placeStars()[place]}星开启` : '暂未开放');
  k.labWanted.text = place < IN_USE ? wanted(hero.Sign, place) : '';
  self.tap = () => choose(hero, place);
});
