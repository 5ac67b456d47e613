// Donations on the stand-in server: they fill the funds by which a guild rises.
import { TblVIP, TplClanLevel } from '#gen/tables';
import { row } from '#kit';
import { stand } from '#stand/feature';
import { guilds } from '#stand/guilds';
import { player } from '#stand/player';
import { ClanResult as R } from '../results.ts';
import { GuildTask, guildTasks } from '../tasks.stand.ts';

const GOLD = 1;
const YB = 2;
const PRIVILEGE = 3;
const CONTRIBUTION = 701005;

/**
 * A function and not a constant, because the record is changed in place and each player and day
 * needs a fresh one.
 */
const none = () => ({ nTimes: 0, nTimesGold: 0, nOldType: 0 });
/** Nothing is told of them before he has given for the first time. */
export const donations = stand<{ made?: ReturnType<typeof none> }>((me) => ({
  state: {},
  sync: { '6.90': ({ made }) => made },
  // A new day clears the counts and the last kind, but only for who has given before; for others
  // the record stays absent.
  day: (s) => void (s.made &&= none()),
  on: {
    '6.42'({ nType }, s) {
      const all = me.of(guilds);
      const { mine } = all;
      const giver = me.of(player);
      const wanted = row(TplClanLevel, mine?.level ?? 0)?.payGet.find(({ type }) => type === nType);
      if (!mine || !wanted) return R.EC_NOT_CLAN_MEMBER;
      const made = s.made ?? none();
      // A VIP level without a row, or without this privilege, allows no gifts.
      if (made.nTimes >= (row(TblVIP, giver.vip)?.privDic[PRIVILEGE] ?? 0)) return R.EC_DAILY_LIMIT;
      // A truthy answer from spend means that he could not pay. It comes after the other checks
      // because it takes the money, so a refused gift costs nothing.
      if (giver.spend({ res: nType === GOLD ? GOLD : YB, cnt: wanted.cost })) return nType === GOLD ? R.EC_CONTRI_GOLD : R.EC_CONTRI_YB;
      made.nTimes++;
      if (nType === GOLD) made.nTimesGold++;
      made.nOldType = nType;
      // Stored only once paid, so a refused first gift leaves no record.
      s.made = made;
      giver.win({ id: CONTRIBUTION, cnt: wanted.contribution });
      all.raise(wanted.funds, wanted.contribution);
      me.of(guildTasks).did(GuildTask.donation);
      return undefined;
    },
  },
}));
