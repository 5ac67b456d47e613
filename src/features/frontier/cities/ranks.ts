// How the guilds do in the war of the towns, and the members of the player's own.
import { Cmd, GlobalData, GlobalRef, guildEntry, LT, RankWindow, send } from '#kit';
import { bandsOf, Ranked } from '../bands.ts';
import type { TownWar } from './TownWar.ts';

const TITLE = '争夺排行';
/** How long towns were held. */
export const heldFor = (secs: number) => (secs > 60 ? `${Math.floor(secs / 60)}${LT('分')}${secs % 60}${LT('秒')}` : secs + LT('秒'));

/**
 * Guilds with neither score nor held time get no line, but the player's own is looked up among all
 * of them, so its score is right even then. Its rank becomes 0 in that case, as findIndex gives -1
 * and 1 is added. Without an own guild in the war the score is 0.
 */
export function showGuildRanks(war: TownWar) {
  send(Cmd.guildMembers); // the guild knows the heads of its members, the war only their names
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
      text: held ? `${score}（占城${heldFor(held)}）` : String(score),
    })),
    own: {
      rank: 1 + shown.findIndex(({ clanid }) => clanid === own?.clanid),
      val: own?.score ?? 0,
      guild: own?.name ?? GlobalData.MyClanName,
    },
  });
}
/**
 * Heads are taken from what the guild's window holds at this moment; the request sent by
 * showGuildRanks is not waited for.
 */
function showMemberRanks(war: TownWar) {
  const ranks = war.memberRanks;
  const members = GlobalRef.PanelClanMember.memInfo?.msg ?? [];
  RankWindow.getMe().open({
    title: TITLE,
    caption: '个人积分',
    tiers: bandsOf(Ranked.townPlayers),
    more: ['公会排行', () => showGuildRanks(war)],
    entries: ranks.map(({ pname: szName, point, onlyid: guid }, n) => {
      // A member who is not in that list, or a list that hasn't come, gives an empty head and
      // frame 0 instead of an error.
      const { headId = '', headframeId: headframeid = 0 } = members.find(({ onlyId }) => onlyId === guid) ?? {};
      return { type: 0, rank: n + 1, szName, guid, headId, headframeid, text: String(point) };
    }),
    own: { rank: 1 + ranks.findIndex(({ onlyid }) => onlyid === war.me), val: war.own?.point ?? 0 },
  });
}
