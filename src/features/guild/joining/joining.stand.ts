// The ways into a guild on the stand-in server: founding one, or asking the others.
import { TblClan, TblQuanju } from '#gen/tables';
import { row, set } from '#kit';
import { type Me, stand } from '#stand/feature';
import { guilds } from '#stand/guilds';
import { sample } from '#stand/pack';
import { type Guild, people } from '#stand/people';
import { player } from '#stand/player';
import { ClanResult as R } from '../results.ts';

const YB = 2;
/** Seconds until the leaders of a guild have looked at who asks. */
const THINKING = 20;
const LONGEST_NAME = 10;
sample(TblQuanju, { id: 593, desc: '1|20|30|40|50|60|80' }, { id: 594, desc: '0|10000|50000|100000|500000|1000000' });
sample(TblClan, {
  id: 1,
  reqYB: 500,
  notice: '同心协力，共襄盛举|天下大势，舍我其谁|广纳贤才，活跃者优先|以武会友，共谋大业',
});

/**
 * Keeps one player's open requests. They end together: as soon as one guild takes him, the whole
 * map is emptied.
 */
class Asked {
  /** When the player asked whom. */
  readonly guilds = new Map<Guild, number>();
  constructor(readonly me: Me) {}
  /**
   * The first check that fails decides the answer, so the order matters: the guild must be known
   * before its charter can be read, and a repeated request is told so even if the guild has filled
   * up since.
   */
  ask(id: number): number {
    const { me } = this;
    const all = me.of(guilds);
    const guild = me.of(people).guilds.find((one) => one.id === id);
    const { level, power } = me.of(people).self;
    if (all.mine) return R.EC_IS_MEMBER;
    if (!guild) return R.EC_INVALID_CLAN;
    if (all.barredUntil > me.now) return R.EC_NO_APPLY;
    const { minLevel, minPower, watched } = all.charter(guild);
    if (this.guilds.has(guild)) return R.EC_REPEAT_APPLY;
    if (all.members(guild).length >= all.room(guild)) return R.EC_MEMBER_FULL;
    if (level < minLevel) return R.EC_LEVEL_LIMIT;
    if (power < minPower) return R.EC_COMBAT;
    this.guilds.set(guild, me.now);
    me.push('6.35', { ClanId: id });
    if (!watched) this.look(0);
    return R.EC_APPLY_ISSUED_SUCC;
  }
  /** All guilds whose name has these letters, as who looks for one sees them. */
  list(letters = '') {
    const all = this.me.of(guilds);
    const byId = new Map(this.me.of(people).guilds.map((guild) => [guild.id, guild]));
    return all.list.flatMap((ClanInfo) => {
      // A row whose guild is unknown, or whose name lacks the letters, yields an empty array,
      // which `flatMap` drops.
      const guild = byId.get(ClanInfo.clanID ?? 0);
      if (!guild?.name.includes(letters)) return [];
      const { minPower: combatLimit, minLevel: levLimit } = all.charter(guild);
      return { ClanInfo, combatLimit, levLimit, apply: this.guilds.has(guild) };
    });
  }
  /** The first one that has made up its mind takes him. */
  look(thinking = THINKING) {
    const all = this.me.of(guilds);
    // A Map keeps the order of insertion, so among several ripe requests the oldest wins. With 20
    // seconds to think, one made at second 100 is ripe from second 120 on.
    const [willing] = [...this.guilds].find(([, since]) => this.me.now - since >= thinking) ?? [];
    if (!willing) return;
    this.guilds.clear();
    if (!all.mine) all.join(willing);
  }
}
/**
 * No timer runs for the requests: they are looked at when '6.29' is synced, so an answer that is
 * due waits for the next sync.
 */
export const joining = stand<Asked>((me) => ({
  state: new Asked(me),
  sync: { '6.29': (s) => void s.look() },
  on: {
    '6.2'({ szClanName, szNotice, levLimit: minLevel, scoreValLimit: minPower, bAuto }) {
      const all = me.of(guilds);
      // Spreading the name counts whole code points, so a sign made of two UTF-16 units counts
      // once.
      if (!szClanName || [...szClanName].length > LONGEST_NAME) return R.EC_NAME_SIZE;
      if (all.mine) return R.EC_IS_MEMBER;
      if (all.barredUntil > me.now) return R.EC_CREATE_WAIT;
      // Stored names carry a server prefix, as in `s1.桃园义社`, so the new name is compared with what
      // follows the dot.
      if (me.of(people).guilds.some(({ name }) => name.endsWith(`.${szClanName}`))) return R.EC_CREATE_NAME;
      // Paying comes last of the checks, so a refused founding costs nothing. A truthy result of
      // `spend` means that it was not paid.
      if (me.of(player).spend({ res: YB, cnt: row(TblClan, 1)?.reqYB ?? 0 })) return R.EC_CREATE_YB;
      set(all.charter(all.found(szClanName)), { notice: szNotice, minLevel, minPower, watched: bAuto > 0 });
      return R.EC_CREATE_SUCC;
    },
    '6.3'({ notFull }, s, push) {
      // Without `notFull` every guild passes; with it, 30 of 30 drops out and 29 of 30 stays.
      const room = ({ clanMember = 0, clanMemberMax = 0 }) => !notFull || clanMember < clanMemberMax;
      if (me.of(guilds).mine) push('6.4', { infos: me.of(guilds).list.filter(room) });
      else push('6.5', { ClanMsg: s.list().filter(({ ClanInfo }) => room(ClanInfo)) });
    },
    '6.6': ({ clanID }, s) => s.ask(clanID),
    '6.14': ({ keystring }, s, push) => push('6.22', { infos: s.list(keystring) }),
  },
}));
