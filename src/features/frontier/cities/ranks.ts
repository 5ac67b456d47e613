// How the guilds do in the war of the towns, and the members of the player's own.
import { GlobalData, guildEntry, LT, RankWindow } from '#kit';
import { bandsOf, Ranked } from '../bands.ts';
import type { TownWar } from './TownWar.ts';

const TITLE = '争夺排行';
/** How long towns were held. */
export const heldFor = (secs: number) =>
  secs > 60 ? `${Math.floor(secs / 60)}${LT('分#100328')}${secs % 60}${LT('秒')}` : secs + LT('秒');

export function showGuildRanks(war: TownWar) {
  const ranks = war.guildRanks;
  const shown = ranks.filter(({ score, held }) => score > 0 || held > 0);
  const own = ranks.find(({ clanid }) => clanid === war.own?.clanid);
  RankWindow.getMe().open({
    title: TITLE,
    caption: '公会积分',
    tiers: bandsOf(Ranked.townGuilds),
    more: ['成员排行', () => showMemberRanks(war)],
    entries: shown.map(({ name: szName, score, held }, n) => ({
      ...guildEntry,
      rank: n + 1,
      szName,
      text: `${score}（${heldFor(held)}）`,
    })),
    own: {
      rank: 1 + shown.findIndex(({ clanid }) => clanid === own?.clanid),
      val: own?.score ?? 0,
      guild: own?.name ?? GlobalData.MyClanName,
    },
  });
}
function showMemberRanks(war: TownWar) {
  const ranks = war.memberRanks;
  RankWindow.getMe().open({
    title: TITLE,
    caption: '个人积分',
    tiers: bandsOf(Ranked.townPlayers),
    more: ['公会排行', () => showGuildRanks(war)],
    // nobody tells their heads
    entries: ranks.map(({ pname: szName, point, onlyid: guid }, n) => ({
      type: 0,
      rank: n + 1,
      szName,
      guid,
      headId: '',
      text: String(point),
    })),
    own: { rank: 1 + ranks.findIndex(({ onlyid }) => onlyid === war.me), val: war.own?.point ?? 0 },
  });
}
