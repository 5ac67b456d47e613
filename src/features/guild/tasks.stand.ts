// How active the player is for his guild on the stand-in server: each feature tells what he did.
import { TplClanActUp, TplClanTask } from '#gen/tables';
import { row, rows } from '#kit';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { guilds } from '#stand/guilds';
import { player } from '#stand/player';

/**
 * The numbers have to match the type column of TplClanTask, by which did finds the task.
 */
export const GuildTask = { donation: 1, boss: 2, sealing: 3, fight: 4, gift: 5, help: 6 } as const;

/**
 * What the player has done today, and the level he has reached by it.
 */
class Activity {
  /** How often each was done today. */
  readonly done = new Map<number, number>();
  level = 0;
  exp = 0;
  /**
   * One bit for each level whose reward was claimed; a bigint, so that high levels fit.
   */
  prize = 0n;
  constructor(readonly me: Me) {}
  did(type: number) {
    const [task] = rows(TplClanTask, { type });
    const count = this.done.get(type) ?? 0;
    // Without a guild, without such a task, or once it was done as often as it counts today,
    // nothing is added.
    if (!this.me.of(guilds).mine || !task || count >= task.num) return;
    this.done.set(type, count + 1);
    this.exp += task.rwd;
    // One deed can bring several levels and the rest is kept: with costs of 10 and 20, 35 points
    // at level 0 give level 2 and 5 left over. At the highest level there is no next row, so
    // points just add up.
    for (let next = row(TplClanActUp, { id: this.level + 1 }); next && this.exp >= next.cost; ) {
      this.exp -= next.cost;
      next = row(TplClanActUp, { id: ++this.level + 1 });
    }
  }
}
export const guildTasks = stand<Activity>((me) => {
  me.of(fights).after.push(() => me.of(guildTasks).did(GuildTask.fight));
  return {
    state: new Activity(me),
    sync: {
      '6.116': ({ done, level, exp, prize }) => ({
        log: [...done].map(([itemid, itemcount]) => ({ itemid, itemcount })),
        val: { itemid: level, itemcount: exp },
        prize,
      }),
    },
    // Only the counts start again; level, points and claimed rewards stay.
    day: ({ done }) => done.clear(),
    attrs: (_, s) => (me.of(guilds).mine && s.level ? (row(TplClanActUp, s.level)?.attrs ?? []) : []),
    on: {
      '10.4': (_, s) => s.did(GuildTask.gift),
      '6.123'({ index }, s) {
        const rwds = row(TplClanActUp, { id: index })?.rwds;
        const bit = 1n << BigInt(index);
        // Refuses an unknown level, one not reached yet and one already claimed; for level 3 the
        // bit is 8.
        if (!rwds || index > s.level || s.prize & bit) return;
        s.prize |= bit;
        me.of(player).win(...rwds);
      },
    },
  };
});
