// Insights: skills that achievements teach, and who wears them.
import type { Id } from '#gen/net';
import { TblAchSkill, TplFateGrid } from '#gen/tables';
import { Cmd, type EntityCard, EntityCardMgr, EntitySkill, GlobalRef, HeroTab, rows, sendOnce, sorted } from '#kit';
import { Achievements } from '../Achievements.ts';

/** The places for insights, which open with a hero's stars. */
const PLACES = 5;

export interface Insight {
  tpl: TblAchSkill;
  skill: EntitySkill;
  /** How many of its achievements are claimed. */
  done: number;
  learned: boolean;
  wearer: EntityCard | undefined;
}
function insightOf(tpl: TblAchSkill): Insight {
  const store = Achievements.getMe();
  const known = store.insights.find(({ skillid }) => skillid === tpl.index);
  return {
    tpl,
    skill: new EntitySkill(tpl.index),
    done: tpl.mission.filter((index) => store.GetCJInfo(index).nLog).length,
    learned: known !== undefined,
    wearer: known?.cardonlyid ? EntityCardMgr.getMe().getCard(known.cardonlyid) : undefined,
  };
}
export const allInsights = () => (Achievements.getMe().told ? rows(TblAchSkill).map(insightOf) : []);
export const canLearn = ({ tpl, done, learned }: Insight) => !learned && done >= tpl.mission.length;
export const wear = (cardonlyid: Id, npos: number, skillid: number) =>
  sendOnce(Cmd.setInsight, { cardonlyid: Number(cardonlyid), skillid, npos });

/** The skills of the hero who wears it; else of one who has room and serves nobody: him from whom the player comes, or the first. */
export function showWearer({ wearer }: Insight) {
  const stars = rows(TplFateGrid, { type: PLACES }).map(({ star }) => star);
  const { MgrHeroLay, s_CardBagMgr } = GlobalRef;
  const before = MgrHeroLay.isOpen ? MgrHeroLay.currID : 0;
  const heroes = sorted(s_CardBagMgr.SortShowArr(EntityCardMgr.getMe().Cards), ({ OnlyID }) => OnlyID !== before);
  const hasRoom = ({ Star, XinDe }: EntityCard) =>
    stars.filter((star) => star <= Star).length > XinDe.filter(({ skillid }) => skillid).length;
  const serves = ({ OnlyID }: EntityCard) => GlobalRef.s_FJGrid.isSISCard(OnlyID);
  const hero = wearer ?? heroes.find((one) => hasRoom(one) && !serves(one)) ?? heroes[0];
  if (hero) MgrHeroLay.OpenCardTabByOid(hero.OnlyID, HeroTab.Skill);
}
