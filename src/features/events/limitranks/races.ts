// What limited-time races count: their names, and how far the player is in each.
import type { TplActivityMain } from '#gen/tables';
import { RankType as K, LT, MgrCmn, once, RankEm as R, type TextName } from '#kit';
import { counted } from '../counted.ts';

/** The board of a race; 0 for an event that only belongs to one. */
export const boardOf = ({ kuafuRankType, rankType }: TplActivityMain) => kuafuRankType || Math.max(0, rankType);

/** By board: the name, and the server's counter for those within one server. */
const RACES: Readonly<Record<number, readonly [name: TextName, counter?: number]>> = {
  [R.RankEm_HD_DrawCard]: ['招募排行', 92],
  [R.RankEm_HD_LieMingCost]: ['占卜排行', 93],
  [R.RankEm_HD_WxjhCost]: ['武学排行', 94],
  [R.RankEm_HD_XuYuan]: ['许愿排行', 95],
  [R.RankEm_HD_LordCost]: ['主公排行', 96],
  [R.RankEm_HD_EquipCost]: ['神兵排行', 97],
  [R.RankEm_HD_BingfaCost]: ['兵法排行', 98],
  39: ['限时排行#200218', 99],
  40: ['限时排行#200219', 100],
  41: ['限时排行#200220', 101],
  42: ['限时排行#200382', 108],
  43: ['限时排行#200383', 109],
  44: ['重铸排行', 110],
  45: ['灵饰排行', 114],
  50: ['限时排行#200551', 120],
  [K.Kf_lieming]: ['占卜排行'],
  [K.Kf_lingshi]: ['灵饰排行'],
  [K.Kf_xuyuan]: ['许愿排行'],
  [K.Kf_shenbing]: ['神兵排行'],
  [K.Kf_chongzhu]: ['重铸排行'],
};
export const getRankName = (board: number) => {
  const [name] = RACES[board] ?? [];
  return name ? LT(name) : '';
};
/** Hears from the start how far the player is. */
export class RaceCounts extends MgrCmn {
  static getMe = once(() => new RaceCounts());
  readonly #counts = new Map<number, number>();
  override on = this.msgs({
    '13.50': ({ info }) => {
      for (const [board, [, counter]] of Object.entries(RACES)) {
        const told = counter && info.find(({ type }) => type === counter);
        if (told) this.#counts.set(Number(board), told.chartnum);
      }
    },
    '2.87': (b) => this.#counts.set(K.Kf_lieming, counted(b)),
    '2.103': (b) => this.#counts.set(K.Kf_xuyuan, counted(b)),
    '2.155': (b) => this.#counts.set(K.Kf_lingshi, counted(b)),
    '2.159': (b) => this.#counts.set(K.Kf_shenbing, counted(b)),
    '2.160': (b) => this.#counts.set(K.Kf_chongzhu, counted(b)),
  });
  of(board: number) {
    return this.#counts.get(board) ?? 0;
  }
}
