// What the server tells of the bosses whom all players fight together, and how often the player has fought them today.
import type { pbBossPlayerData } from '#gen/net';
import { type AttemptRule, EntityBoss, GlobalID, GlobalRef, MgrCmn, once, set } from '#kit';

const WORLD_PLAYS = 5;
/** By kind of boss. */
export const ATTEMPTS: Readonly<Record<number, () => AttemptRule>> = {
  [EntityBoss.EB_WORLD]: () => ({ free: GlobalID.getVal(33), extra: GlobalRef.p_Baozi.getGamePlayTime(WORLD_PLAYS) }),
  [EntityBoss.EB_MPLAYER]: () => ({ free: GlobalID.getVal(34), forSale: GlobalID.getVal(35), price: GlobalID.getVal(161) }),
};
/** Seconds of rest between two fights against bosses of the second kind. */
export const REST = 162;

/** Hears the news before any screen does. */
export class BossLogicData extends MgrCmn {
  static getMe = once(() => new BossLogicData());
  readonly #counts = new Map<number, pbBossPlayerData>();
  override on = this.msgs({
    '28.31': ({ bossInfos }) => {
      for (const { bosstype, bossindex, ...told } of bossInfos) {
        const boss = EntityBoss.Find(bosstype, bossindex) ?? new EntityBoss(bosstype, bossindex);
        EntityBoss.Add(set(boss, told));
      }
    },
    '28.33': ({ infos }) => {
      for (const info of infos) this.#counts.set(info.bosstype, info);
    },
  });
  getBossData(type: number) {
    return this.#counts.get(type);
  }
}
