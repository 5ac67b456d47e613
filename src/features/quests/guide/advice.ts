// How the power of a hero can still grow: what he has now, and what he could have.
import { TblEquip, TblItem, TblJewel, TblJewelInten, type TblSkill } from '#gen/tables';
import {
  AttrKind,
  AttrUtils,
  EntityCard,
  EntityItem,
  EntitySkill,
  GlobalRef,
  getMaxIns,
  getMaxLev,
  HeroTab,
  heroIcon,
  type IconRecord,
  row,
  rows,
  set,
} from '#kit';

export type Thing = IconRecord | { readonly skill: TblSkill } | { readonly stone: { baseId: number; level: number } } | undefined;
interface Side {
  /** Nothing stands for an empty place. */
  readonly things: readonly Thing[];
  readonly score: number;
}
export interface Advice {
  readonly title: string;
  readonly desc: string;
  readonly now: Side;
  readonly next: Side;
  /** Where the hero's own screen does it. */
  readonly tab: number;
}
const GEAR = [0, 1, 2, 3];
const TREASURE = 4;
const SKILLS = 3;
const STONES = 6;
/** Levels that are within reach. */
const TREASURE_LEVEL = 35;
const STONE_LEVEL = 10;
const LAST_STAR = 15;
const HAS_SKILLS = 6;
const HAS_TREASURE = 11;
const sum = <T>(all: readonly T[], score: (one: T) => number) => all.reduce((so, one) => so + score(one), 0);
/**
 * Gives exactly count entries, filled up with undefined: two stones and a count of 6 make two
 * stones and four empty places.
 */
const places = <T>(things: readonly T[], count: number) => Array.from({ length: count }, (_, n) => things[n]);

/**
 * Works from bare numbers, so a card that the player does not own yet is scored in the same way as
 * his own.
 */
function heroSide(cardid: number, lev: number, grade: number): Side {
  const attrs = AttrUtils.getFinalAttr('shownHero', { cardid, cardlev: lev, cardqualev: grade });
  return {
    things: [heroIcon(cardid, lev)],
    score: AttrKind.GetFightScoreByAttrArray(attrs),
  };
}
/** To his next star, with all that it allows; without one, to the last level of this one. */
function drawStarUp({ CardID, Star, Lev, GLev }: EntityCard): Advice | undefined {
  // The next star of a hero is the card with the id one higher; without a Tpl there is no such
  // card.
  const higher = new EntityCard({ cardid: CardID + 1 });
  const next = Star < LAST_STAR && higher.Tpl ? higher : undefined;
  const star = next?.Star ?? Star;
  const grade = getMaxIns(star);
  const most = getMaxLev(grade, star);
  // At star 15 there is no advice. Below it, a hero without a next card gets some only while
  // levels are left: if most is 100, level 99 still does and level 100 does not.
  if (Star >= LAST_STAR || (!next && Lev >= most)) return undefined;
  return {
    title: '英雄升星、升级',
    desc: '英雄升星和升级可大幅提升战力！',
    tab: HeroTab.Base,
    now: heroSide(CardID, Lev, GLev),
    next: heroSide(next?.CardID ?? CardID, most, grade),
  };
}
/** To the grade above the best that he wears. */
function drawEquip({ OnlyID }: EntityCard): Advice | undefined {
  const worn = GEAR.map((slot) => GlobalRef.s_CEquipMgr.getEquip(OnlyID, slot));
  // The 0 stands in for a hero without gear, who is shown grade 1. Worn grades of 3, 5 and 2 make
  // 6 the goal for all four slots.
  const grade = 1 + Math.max(0, ...worn.map((item) => item?.equipInfo?.grade ?? 0));
  // Takes for each slot the first row of that grade whose item has subType 1. A slot without one
  // adds nothing, and with no slot left there is no advice.
  const better = GEAR.flatMap((index) => rows(TblEquip, { grade, index }).find(({ id }) => row(TblItem, { id })?.subType === 1) ?? []);
  if (!better.length) return undefined;
  return {
    title: '装备提升',
    desc: '更换高品质的装备提升战力最快捷！',
    tab: HeroTab.Base,
    now: { things: worn, score: sum(worn, (item) => item?.equipInfo?.cp ?? 0) },
    next: { things: better.map(({ id }) => new EntityItem(id)), score: sum(better, ({ cp }) => cp) },
  };
}
/**
 * A skill without baseInfo is left out of the things before they are filled up to count, and adds
 * 0 to the score.
 */
const skillSide = (skills: readonly EntitySkill[], count = skills.length): Side => ({
  things: places(
    skills.flatMap(({ baseInfo: skill }) => (skill ? { skill } : [])),
    count,
  ),
  score: sum(skills, ({ baseInfo }) => baseInfo?.bonusCP ?? 0),
});
function drawSkill({ Star, JueXue, Tpl }: EntityCard): Advice | undefined {
  const suggested = Tpl?.suggestWx ?? [];
  const skills = JueXue.map(({ skillid, lev }) => new EntitySkill(skillid, lev));
  // A skill that has no baseInfo one level up cannot rise, so only those that can are kept.
  const higher = skills.map(({ dwBaseId, dwLevel }) => new EntitySkill(dwBaseId, dwLevel + 1)).filter(({ baseInfo }) => baseInfo);
  // The suggested skills are all shown at one level. Skills at 5 and 3 that can both rise give 6;
  // if none can rise, the highest present level counts, and 1 is the least.
  const level = Math.max(1, ...(higher.length ? higher : skills).map(({ dwLevel }) => dwLevel));
  // A free place is room to grow as well, so skills that cannot rise end the advice only once
  // three are learnt.
  if (Star < HAS_SKILLS || !suggested.length || (!higher.length && skills.length >= SKILLS)) return undefined;
  return {
    title: '武学提升',
    desc: '升级武学技能可大幅提升英雄实战能力！',
    tab: HeroTab.Skill,
    now: skillSide(skills, SKILLS),
    next: skillSide(suggested.map((id) => new EntitySkill(id, level))),
  };
}
/** To the spirit treasure that is his own. */
function drawLb({ OnlyID, Star, Sign }: EntityCard): Advice | undefined {
  const [own] = rows(TblJewel, { card: Sign });
  const worn = GlobalRef.s_CEquipMgr.getEquip(OnlyID, TREASURE);
  const score = (item: EntityItem | undefined) => (item && GlobalRef.s_LingBaoInten.GetLingBaoScore(item)) ?? 0;
  if (Star < HAS_TREASURE || !own) return undefined;
  // With his own treasure on, he is advised only while the table has a step after param1. Another
  // treasure, or none, passes this line.
  if (worn?.dwBaseId === own.id && !row(TblJewelInten, own.id)?.[worn.param1 + 1]) return undefined;
  const best = set(new EntityItem(own.id), { param1: TREASURE_LEVEL });
  return {
    title: '灵宝提升',
    desc: '升级灵宝将使英雄发生质变！',
    tab: HeroTab.Base,
    now: { things: [worn], score: score(worn) },
    next: { things: [best], score: score(best) },
  };
}
function drawMg({ Fates, Tpl }: EntityCard): Advice | undefined {
  const at = (id: number, level: number) => GlobalRef.s_MingGe.GetMGLb(id, level);
  const side = (stones: readonly { baseId: number; level: number }[], count = stones.length): Side => ({
    things: places(
      stones.map((stone) => ({ stone })),
      count,
    ),
    score: sum(stones, ({ baseId, level }) => {
      // A stone that the table lacks at this level scores 0.
      const { attr = [], exCP = 0 } = at(baseId, level) ?? {};
      return AttrKind.GetFightScoreByAttrArray(attr) + exCP;
    }),
  });
  const worn = Fates.map(({ baseId, level }) => ({ baseId, level }));
  const suggested = (Tpl?.suggestMg ?? [])
    .map((baseId) => ({ baseId, level: STONE_LEVEL }))
    .filter(({ baseId, level }) => at(baseId, level));
  // Nothing is left to advise when all six places are taken and no stone has a level above its
  // own. One free place or one stone that can rise is enough.
  if (worn.length >= STONES && !worn.some(({ baseId, level }) => at(baseId, level + 1))) return undefined;
  return {
    title: '命格提升',
    desc: '升级命格可全面提升英雄属性！',
    tab: HeroTab.Fate,
    now: side(worn, STONES),
    next: side(suggested),
  };
}
/**
 * The order here is the order of the advice on the page. A function that returns undefined adds
 * nothing, so the list can be empty.
 */
export const adviceFor = (hero: EntityCard) => [drawStarUp, drawEquip, drawSkill, drawLb, drawMg].flatMap((draw) => draw(hero) ?? []);
