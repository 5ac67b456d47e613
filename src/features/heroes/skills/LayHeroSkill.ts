// The page with a hero's talent skills and insights.
import type { CardJueXue, CardXinDe } from '#gen/net';
import { yingxiongjinengUI } from '#gen/ui';
import {
  affords,
  askReturns,
  Cmd,
  cell,
  type EntityCard,
  EntityCardMgr,
  EntitySkill,
  FlowTextUtils,
  GlobalRef,
  HeroPage,
  HeroTab,
  LT,
  once,
  onlyLent,
  richText,
  sendOnce,
  showSkill,
  sorted,
  ToXing,
} from '#kit';
import { type Choice, SkillChoice } from './SkillChoice.ts';
import { SkillStep, type Step } from './SkillStep.ts';
import { canFill, costs, insightPlaces, learnable, levelOf, nextOf, type Place, suits, talentPlaces } from './talents.ts';

/** What requests about a hero's talent name. */
const talentName = (hero: number, pos: number) => `talent ${pos} of ${hero}`;
/** The result codes with which the server says yes. */
const Done = { Learned: 6, Reset: 4, Raised: 5 };

/**
 * Draws four places for talents and four for insights, and turns a tap on a talent place into one
 * of two windows: SkillStep where a skill sits, SkillChoice where the place is free. Both windows
 * get closures that look the hero up again by his id, so what they show follows later changes to
 * him.
 */
export class LayHeroSkill extends HeroPage<yingxiongjinengUI> {
  static getMe = once(() => new LayHeroSkill(yingxiongjinengUI, HeroTab.Skill));
  override on = this.msgs({
    '3.97': ({ thecode }) => this.#answered(thecode, Done.Learned),
    '3.98': ({ thecode }) => this.#answered(thecode, Done.Reset),
    '3.99': ({ thecode }) => this.#answered(thecode, Done.Raised),
  });
  override tap = this.taps({
    btnPreview: () => GlobalRef.RuneSkillPanel.TurnOn(),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(2, 1),
  });
  /**
   * Each answer has its own code for yes: 6 closes the windows after learning, but would not after
   * a reset, which wants 4. After a refusal they stay open.
   */
  #answered(code: number, done: number) {
    if (code !== done) return;
    SkillChoice.getMe().TurnOff();
    SkillStep.getMe().TurnOff();
  }
  /**
   * One unlocked talent place is enough; insight places do not count here.
   */
  override suits(hero: EntityCard) {
    return talentPlaces(hero).some(({ lock }) => !lock);
  }
  override canDo(hero: EntityCard) {
    return talentPlaces(hero).some((place) => canFill(hero, place)) || insightPlaces(hero).some(canChoose);
  }
  override Draw(hero: EntityCard) {
    const { ui } = this;
    const talents = talentPlaces(hero);
    const insights = insightPlaces(hero);
    for (const [pos, box] of [ui.boxSkill1, ui.boxSkill2, ui.boxSkill3, ui.boxSkill4].entries()) {
      // A hero may have fewer places than there are boxes; such a box gets undefined as its data.
      const place = talents[pos];
      box.dataSource = place && { ...place, tip: !hero.isTryUse && canFill(hero, place), open: () => this.#open(hero, place) };
    }
    ui.boxXinDe.visible = GlobalRef.s_exSK !== undefined;
    for (const [pos, box] of [ui.ExSkill1, ui.ExSkill2, ui.ExSkill3, ui.ExSkill4].entries()) {
      const place = insights[pos];
      box.dataSource = place && { ...place, dot: !hero.isTryUse && canChoose(place) };
    }
  }
  /**
   * The order matters. A learned skill opens even in a locked place, with the reason why it cannot
   * rise; a locked empty place only says which star it needs; a free one leads to the choice.
   */
  #open(hero: EntityCard, { pos, info, lock, star }: Place<CardJueXue>) {
    const closed = lock ? LT('英雄达到&0&解锁该武学槽', ToXing(star)) : undefined;
    if (info) SkillStep.getMe().open(this.#step(hero, info, closed));
    else if (closed) FlowTextUtils.message(closed);
    else if (!onlyLent(hero)) SkillChoice.getMe().open(() => this.#choices(hero.OnlyID, pos));
  }
  /** None once he has one there. */
  #choices(id: number, pos: number) {
    // Runs again whenever SkillChoice asks for its list. An empty list counts there as having
    // nothing to show, which is how the window learns that the place has been filled or the hero
    // is gone.
    const hero = EntityCardMgr.getMe().getCard(id);
    if (!hero || hero.JueXue.some((one) => one.pos === pos && one.skillid)) return [];
    // Taken from all his places, so a skill learned in one place is gray and refused in the others
    // too.
    const known = new Set(hero.JueXue.map(({ skillid }) => skillid));
    const all = learnable().map(({ id, itemCost }): Choice => {
      const price = costs(itemCost);
      const can = affords(...price);
      const has = known.has(id);
      // The request carries the name of the hero and place, the same name under which SkillStep
      // greys its buttons.
      const ask = () => sendOnce(Cmd.learnTalent, { cardonlyid: hero.OnlyID, skillid: id, pos }, talentName(hero.OnlyID, pos));
      return {
        skill: new EntitySkill(id),
        price,
        deed: '领悟',
        // The button can be tapped without enough books too; then it gives the reason and sends
        // nothing.
        go: () => (can ? ask() : FlowTextUtils.messageLocal('道具不足，无法领悟')),
        gray: has,
        rec: suits(hero, id),
        tip: can && !has,
        ...(has && { refuse: () => FlowTextUtils.messageLocal('该英雄已拥有此技能') }),
      };
    });
    // Each key settles the ties of the one before: not yet learned, then affordable, then suited
    // to the hero, and last the id for a fixed order.
    return sorted(
      all,
      ({ gray }) => Boolean(gray),
      ({ tip }) => !tip,
      ({ rec }) => !rec,
      ({ skill }) => skill.dwBaseId,
    );
  }
  /** Who was taken back to fewer stars can still reset what he has learned. */
  #step({ OnlyID: cardonlyid, isTryUse: lent }: EntityCard, info: CardJueXue, closed: string | undefined): Step {
    const { skillid, lev, pos } = info;
    // Without a next level there is no price, and a locked place has none either. SkillStep tells
    // the two apart by `closed`, whose text replaces the note about the highest level.
    const next = nextOf(info);
    const level = levelOf(info);
    const about = talentName(cardonlyid, pos);
    return {
      skill: new EntitySkill(skillid, lev),
      price: closed ? undefined : next && costs(next.itemCost),
      closed,
      // Finds hero and skill again by id and place, so a raised level shows and a reset skill
      // yields nothing. The reason for being closed is carried over from when the window was
      // opened.
      now: () => {
        const hero = EntityCardMgr.getMe().getCard(cardonlyid);
        const his = hero?.JueXue.find((one) => one.pos === pos && one.skillid);
        return hero && his && this.#step(hero, his, closed);
      },
      rise: () => sendOnce(Cmd.raiseTalent, { cardonlyid, pos }, about),
      other: '重置',
      else() {
        const { srcCost = [], itemReturn: items = [] } = level ?? {};
        // The first two parts are the kind of coin and the amount: 1 and 30000 give coinType 1 and
        // cost 30000. Without a row for the level both are 0.
        const [coinType = 0, cost = 0] = srcCost.map(Number);
        const words = items.length ? richText('重置该武学？重置后返还：') : '重置该武学？';
        // The request sits in the callback, so asking the question alone resets nothing.
        askReturns({ title: '重置武学', words, items, cost: { coinType, cost } }, () =>
          sendOnce(Cmd.resetTalent, { cardonlyid, pos }, about),
        );
      },
      about,
      lent,
    };
  }
}
/** Whether there is an insight to be chosen for it. */
const canChoose = ({ info, lock }: Place<unknown>) => !info && !lock && GlobalRef.s_exSK.FreeNums > 0;

declare module '#gen/ui' {
  interface CellRecords {
    /**
     * Draw adds `tip` and `open` to what talentPlaces gives.
     */
    CardSkillBox: (Place<CardJueXue> & { tip: boolean; open(): void }) | undefined;
    /** A place for an insight. */
    ExSkillBox: (Place<CardXinDe> & { dot: boolean }) | undefined;
  }
}
// Two facts decide the look: `info` shows the skill, `lock` shows the lock and the star it needs,
// and with neither there is a plus. A learned skill in a locked place shows both skill and lock.
cell('CardSkillBox', (k, { info, lock, star, tip, open }, self) => {
  const skill = info && new EntitySkill(info.skillid, info.lev).baseInfo;
  k.icon.visible = info !== undefined;
  showSkill(k.icon, skill);
  k.skilllev.text = String(info?.lev ?? '');
  k.name.text = skill?.name ?? '';
  k.add.visible = !info && !lock;
  k.imgLock.visible = lock;
  k.tip.visible = tip;
  k.labTip.text = lock ? star + LT('星解锁') : '';
  self.tap = open;
});
