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

const none = () => ({ nTimes: 0, nTimesGold: 0, nOldType: 0 });
export const donations = stand<ReturnType<typeof none>>((me) => ({
  state: none(),
  sync: { '6.90': (s) => s },
  day: (s) => void Object.assign(s, none()),
  on: {
    '6.42'({ nType }, s) {
      const all = me.of(guilds);
      const { mine } = all;
      const giver = me.of(player);
      const wanted = row(TplClanLevel, mine?.level ?? 0)?.payGet.find(({ type }) => type === nType);
      if (!mine || !wanted) return R.EC_NOT_CLAN_MEMBER;
      if (s.nTimes >= (row(TblVIP, giver.vip)?.privDic[PRIVILEGE] ?? 0)) return R.EC_DAILY_LIMIT;
      if (giver.spend({ res: nType === GOLD ? GOLD : YB, cnt: wanted.cost })) return nType === GOLD ? R.EC_CONTRI_GOLD : R.EC_CONTRI_YB;
      s.nTimes++;
      if (nType === GOLD) s.nTimesGold++;
      s.nOldType = nType;
      giver.win({ id: CONTRIBUTION, cnt: wanted.contribution });
      all.raise(wanted.funds, wanted.contribution);
      me.of(guildTasks).did(GuildTask.donation);
      return undefined;
    },
  },
}));
