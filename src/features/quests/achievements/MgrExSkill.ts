// An insight for one of a hero's places.
import type { Id } from '#gen/net';
import { shanghe8UI } from '#gen/ui';
import {
  cell,
  type EntityCard,
  EntityCardMgr,
  EntitySkill,
  FlowTextUtils,
  GlobalRef,
  MgrCmn,
  once,
  onlyLent,
  richText,
  showSkill,
  sorted,
  TipBox,
  ToXing,
} from '#kit';
import { allInsights, type Insight, wear } from './insights.ts';
import { MgrTmXd } from './MgrTmXd.ts';

/** Recommended ones come first, those that somebody wears last. */
const learned = () =>
  sorted(
    allInsights().filter((one) => one.learned),
    ({ wearer }) => wearer !== undefined,
    ({ tpl }) => tpl.res !== '1',
  );

/**
 * The place comes from `OpenNpos`, while the hero is read from `MgrHeroLay` at every use, so it
 * follows whatever card is shown there. Changes go out through `wear`, where skill 0 empties a
 * place.
 */
export class MgrExSkill extends MgrCmn<shanghe8UI> {
  static getMe = once(() => new MgrExSkill(shanghe8UI));
  override cfg = { free: true };
  #place = 0;
  #chosen = 0;
  override on = this.msgs({
    '2.6:3.131': ({ dwRet }) => dwRet || FlowTextUtils.messageLocal('心得配置成功'),
    UChengJiuInfo: () => {
      GlobalRef.MgrHeroLay.refresh();
      this.Redraw();
    },
  });
  override tap = this.taps({
    btnSet: () => this.#set(),
    btnRemove: () => this.#wear(0),
    btnTaskMap: () => this.#toBook(),
  });

  /**
   * Learned insights that nobody wears yet.
   */
  get FreeNums() {
    return learned().filter(({ wearer }) => !wearer).length;
  }
  clearEXSkill() {
    if (this.#hero) this.clearEXSkillwCard(this.#hero);
  }
  clearEXSkillById(id: Id) {
    const hero = EntityCardMgr.getMe().getCard(id);
    if (hero) this.clearEXSkillwCard(hero);
  }
  /** Before a hero is used up or changes his form. */
  clearEXSkillwCard({ OnlyID, XinDe }: EntityCard) {
    // Places with skill 0 are empty already and need no request.
    for (const { skillid, npos } of XinDe) if (skillid) wear(OnlyID, npos, 0);
  }

  OpenNpos(place: number) {
    // With nothing learned there is nothing to choose from, so the book of insights opens instead.
    if (!learned().length) return void MgrTmXd.getMe().TurnOn();
    this.#place = place;
    // An empty place leaves 0 here, and `#current` then looks for a fitting insight itself.
    this.#chosen = this.#worn(place)?.skillid ?? 0;
    this.TurnOn();
  }
  get #hero() {
    return GlobalRef.MgrHeroLay.card;
  }
  #worn(place: number) {
    return this.#hero?.XinDe.find(({ npos, skillid }) => npos === place && skillid);
  }
  /** Why the hero cannot have it here. */
  #refusal({ tpl: { index } }: Insight) {
    // Wearing it in this very place is no refusal, or the insight worn here could not be shown as
    // the current one.
    if (this.#hero?.XinDe.some(({ skillid, npos }) => skillid === index && npos !== this.#place)) return '该英雄已装备此心得';
    return this.#hero?.JueXue.some(({ skillid }) => skillid === index) ? '该英雄已拥有此技能' : undefined;
  }
  /**
   * What was chosen comes first, then the first insight that the hero may have, then simply the
   * first. It is undefined only when nothing is learned.
   */
  get #current() {
    const all = learned();
    return all.find(({ tpl }) => tpl.index === this.#chosen) ?? all.find((one) => !this.#refusal(one)) ?? all[0];
  }
  #choose(insight: Insight) {
    const why = this.#refusal(insight);
    if (why) return FlowTextUtils.messageLocal(why);
    this.#chosen = insight.tpl.index;
    this.Redraw();
  }
  #set() {
    const insight = this.#current;
    // `#current` can fall back on an insight that is refused, so `#choose` having checked is not
    // enough.
    const why = insight && this.#refusal(insight);
    if (!insight) return;
    if (why) return FlowTextUtils.messageLocal(why);
    if (!insight.wearer) return this.#wear(insight.tpl.index);
    // Both are kept before the window closes: the answer to the question comes later, when another
    // hero or place may be current.
    const hero = this.#hero;
    const place = this.#place;
    this.TurnOff();
    TipBox.STip(
      richText('该心得正由&0&装备，是否卸下并装备给当前英雄？', insight.wearer.Name),
      () => hero && wear(hero.OnlyID, place, insight.tpl.index),
    );
  }
  /**
   * Takes the skill for the current place, or 0 to take off what is there; the window closes
   * either way.
   */
  #wear(skill: number) {
    if (this.#hero) wear(this.#hero.OnlyID, this.#place, skill);
    this.TurnOff();
  }
  #toBook() {
    this.TurnOff();
    GlobalRef.MgrHeroLay.TurnOff();
    MgrTmXd.getMe().TurnOn();
  }
  override DrawUI() {
    const { ui } = this;
    const current = this.#current;
    const isWorn = current !== undefined && this.#worn(this.#place)?.skillid === current.tpl.index;
    ui.listSkill.array = learned().map((insight) => ({
      skill: insight.skill,
      gray: insight.wearer !== undefined,
      rec: insight.tpl.res === '1',
      wearer: insight.wearer,
      chosen: insight.tpl.index === current?.tpl.index,
      choose: () => this.#choose(insight),
    }));
    // Without any learned insight the list is emptied and the details stay untouched.
    if (!current) return;
    showSkill(ui.icon, current.skill.baseInfo);
    ui.labSkill.text = current.skill.baseInfo?.name ?? '';
    ui.htmlDesc.html = current.skill.baseInfo?.effSum ?? '';
    // At least as high as the panel; a longer text makes it grow, so that it can be scrolled to
    // its end.
    ui.htmlDesc.height = Math.max(ui.PanelList.height, ui.htmlDesc.textHeight);
    ui.PanelList.scrollBar.value = 0;
    ui.btnRemove.visible = isWorn;
    ui.btnSet.visible = !isWorn;
  }
}

const HIGHEST = 16;
// A place can be locked and filled at once, so the lock and the icon are set apart from each
// other; the plus sign needs a place that is neither.
cell('ExSkillBox', (k, { pos, info, lock, star, dot }, self) => {
  k.icon.visible = info !== undefined;
  if (info) showSkill(k.icon, new EntitySkill(info.skillid, info.level).baseInfo);
  k.imglock.visible = lock;
  k.imgadd.visible = !lock && !info;
  k.imgTip.visible = dot;
  // A locked, empty place only explains itself: with `star` at 15 the message names the level,
  // from 16 on it speaks of higher ones in general.
  self.tap = () => {
    if (onlyLent(GlobalRef.MgrHeroLay.card)) return;
    if (!lock || info)
      MgrExSkill.getMe().OpenNpos(pos); // who was taken back can still take it off
    else if (star >= HIGHEST) FlowTextUtils.messageLocal('英雄飞升至更高星级后解锁');
    else FlowTextUtils.messageLocal('英雄达到&0&解锁该心得槽', ToXing(star));
  };
});
