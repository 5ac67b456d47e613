// What comes back when the event takes a hero back, as its tables tell it.
import { TplCardStarItem, TplLimitCardRecovery } from '#gen/tables';
import { CardCampType, type EntityCard, GlobalID, type IdCount, row, rows, spentOnLevels, summed } from '#kit';

/** Global values: the level to which a hero falls, and the share of what his levels have cost, in ten-thousandths. */
export const BACK_LEVEL = 313;
const SHARE = 315;

/** The rule of his star. Camps beside the four kingdoms may have one of their own. */
export function ruleOf({ Star: star, Camp }: Pick<EntityCard, 'Star' | 'Camp'>) {
  const special = CardCampType.isNor(Camp) ? undefined : rows(TplLimitCardRecovery, { star, specialCamp: 1 })[0];
  return special ?? row(TplLimitCardRecovery, { star });
}
/** A share of his levels, souls of his camp for the heroes that his stars have taken, and what the rule gives besides. */
export function returnsOf(hero: Pick<EntityCard, 'Star' | 'Camp' | 'Lev'>): IdCount[] {
  const { zoneCommonCard = [], recoveryItem = [], recoveryItem4 = [] } = ruleOf(hero) ?? {};
  const levels = spentOnLevels(GlobalID.getVal(BACK_LEVEL), hero.Lev);
  const souls = zoneCommonCard.map(({ id: star, cnt }) => ({ id: row(TplCardStarItem, { camp: hero.Camp, star })?.id ?? 0, cnt }));
  const all = [
    ...levels.map(({ id, cnt }) => ({ id, cnt: Math.floor((cnt * GlobalID.getVal(SHARE)) / 10_000) })),
    ...souls,
    ...(CardCampType.isNor(hero.Camp) ? recoveryItem4 : recoveryItem),
  ];
  return summed(all.filter(({ id, cnt }) => id && cnt));
}
