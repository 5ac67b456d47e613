// What a deputy gives to the hero whom he serves: by his own star, and by how strong he is.
import type { stSingleCardInfo } from '#gen/net';
import { TplCardFukushoCP, TplCardFukushoStar } from '#gen/tables';
import { AttrKind, type AttrPair, EntityCardMgr, row, rows } from '#kit';

export interface Deputy {
  readonly sign: number;
  readonly star: number;
  readonly score: number;
  /** From 0. */
  readonly place: number;
}
const at = (tpl: Pick<TplCardFukushoCP, 'fujiang1' | 'fujiang2' | 'fujiang3' | 'fujiang4'> | undefined, place: number) =>
  AttrKind.GetAttrStrToArray([tpl?.fujiang1, tpl?.fujiang2, tpl?.fujiang3, tpl?.fujiang4][place]);

export const byStar = ({ sign: id, star, place }: Deputy) => at(row(TplCardFukushoStar, { id, star }), place);
/** Each row holds up to its score, the first one also for whoever is stronger than all say. */
export function byScore(master: number, { score, place }: Deputy) {
  const all = rows(TplCardFukushoCP, { id: master });
  return at(all.find(({ cp }) => cp >= score) ?? all[0], place);
}
export const bonusOf = (master: number, deputies: readonly Deputy[]) =>
  deputies.reduce<AttrPair[]>((sum, one) => AttrKind.AddAttrsByArray(sum, [...byStar(one), ...byScore(master, one)]), []);

/** Those of the player's heroes who serve one of them. */
export const serving = (siscards: stSingleCardInfo['siscards']): Deputy[] =>
  siscards.flatMap(({ itemid, itemcount: place }) => {
    const hero = EntityCardMgr.getMe().FindByOnlyID(itemid);
    return hero ? { sign: hero.Sign, star: hero.Star, score: hero.Cp, place: Number(place) } : [];
  });
