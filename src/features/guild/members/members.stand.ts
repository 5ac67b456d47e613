// What the leaders of a guild decide on the stand-in server, and who would like to join it.
import type { Id } from '#gen/net';
import { GlobalID, set } from '#kit';
import { type Me, stand } from '#stand/feature';
import { guilds, Post } from '#stand/guilds';
import { type Person, people } from '#stand/people';
import { player } from '#stand/player';
import { seasonings } from '#stand/seasoned';
import { ClanResult as R } from '../results.ts';

const YB = 2;
const DEPUTIES = 174;
const LONGEST_NOTICE = 200;
/** Seconds that pass before somebody may be in a guild again, from the second one on that he has left. */
const COOLDOWN = 175;
/**
 * Keys of settings, read through `GlobalID.getVal`; none of them is an amount.
 */
const Recruit = { most: 170, price: 171, rise: 172 };
/** So many are drawn by a notice. */
const DRAWN = 4;

/**
 * Keeps who asks to join the player's guild and checks each decision against his post. Posts and
 * limits live in the guild's charter, which the joining side reads as well.
 */
class Leading {
  /** Who would like to join the player's guild. */
  asking: Person[] = [];
  constructor(readonly me: Me) {}
  get post() {
    // `post` is taken off its object here and must be given it back with `call`. Without a guild
    // the result is -1, which fails every test for deputy or leader.
    const { mine, post } = this.#all;
    return mine ? post.call(this.#all, mine, this.me.who.onlyId) : -1;
  }
  get #all() {
    return this.me.of(guilds);
  }
  /** Only the leaders hear of them. */
  get told() {
    const asked = ({ onlyId: onlyid, name: szInviteName, level, power: scoreVal, head: headId, frame: headframe }: Person, n: number) => {
      return { onlyid, szInviteName, level, scoreVal, headId, headframe, dwHour: n + 1 };
    };
    // Undefined for plain members, so that the handler of '6.7' sends them nothing.
    return this.post < Post.deputy ? undefined : { msg: this.asking.map(asked) };
  }
  /** Players without a guild hear of the player's. */
  draw(count = DRAWN) {
    // Who asks already is left out, so drawing twice never lists anybody double. If fewer are free
    // than wanted, just those come.
    const free = this.me.of(people).neighbours.filter((one) => !one.guild && !this.asking.includes(one));
    this.asking.push(...free.slice(0, count));
  }
  /** Answers one who asked. */
  decide(id: Id, takes: boolean): number {
    const { mine } = this.#all;
    const who = this.asking.find(({ onlyId }) => onlyId === id);
    if (!mine || this.post < Post.deputy) return R.EC_ADD_MEMBER_POWER;
    if (!who) return R.EC_APPLY_EXPRI;
    // Tested only for a yes: a full guild can still refuse, and an applicant who finds no room
    // stays in the list.
    if (takes && this.#all.members(mine).length >= this.#all.room(mine)) return R.EC_CANT_ADD_FULL;
    this.asking = this.asking.filter((one) => one !== who);
    if (takes) who.guild = mine;
    this.me.push('6.37', { onlyId: id });
    return 0;
  }
  /** A member of the player's guild, if he stands below him. */
  #below(id: Id) {
    const { mine } = this.#all;
    const who = this.me.of(people).find(id);
    // Strictly below, so neither the player himself nor anybody of equal post qualifies. It gives
    // back the guild, which the callers need for its charter.
    return mine && who?.guild === mine && this.#all.post(mine, id) < this.post ? mine : undefined;
  }
  remove(id: Id): number {
    const guild = this.#below(id);
    const who = this.me.of(people).find(id);
    if (!guild || !who) return R.EC_CANT_KICK_OUT_POWER;
    who.guild = undefined;
    // The post goes with the member; otherwise he would have it again on coming back.
    this.#all.charter(guild).posts.delete(id);
    return 0;
  }
  appoint(id: Id, post: number): number {
    const guild = this.#below(id);
    if (!guild || this.post < Post.leader) return R.EC_CANT_CHANGE_PWOER;
    const { posts } = this.#all.charter(guild);
    if (this.#all.post(guild, id) === post) return R.EC_CANT_CHANGE_PWOER_IS;
    // Counted before anything is written: with a limit of 2 and two deputies named, a third is
    // refused.
    if (post === Post.deputy && [...posts.values()].filter((one) => one === post).length >= GlobalID.getVal(DEPUTIES))
      return R.EC_CANT_CHANGE_PWOER_FULL;
    // Handing over takes the player's own entry away first, which leaves him a plain member and
    // the guild with one leader.
    if (post === Post.leader) posts.delete(this.me.who.onlyId);
    // A plain member is one without an entry, so post 0 is stored by deleting.
    if (post) posts.set(id, post);
    else posts.delete(id);
    return R.EC_CHANGE_POWER_SUCC;
  }
}
export const leading = stand<Leading>((me) => {
  // Undefined without a guild, which the handlers below test before they write.
  const charter = () => {
    const all = me.of(guilds);
    return all.mine && all.charter(all.mine);
  };
  return {
    state: new Leading(me),
    sync: {
      '6.8': (s) => s.told,
    },
    day(s) {
      // With the new day both counters start from 0, so the price of a notice falls back to its
      // base as well.
      me.of(guilds).published = me.of(guilds).gave.today = 0;
      if (s.post >= Post.deputy) s.draw(1);
    },
    on: {
      '6.7': (_, s, push) => void (s.told && push('6.8', s.told)),
      '6.9': ({ onlyid }, s) => s.decide(onlyid, true),
      '6.34': ({ onlyid }, s) => s.decide(onlyid, false),
      '6.16': ({ onlyId, btClanPower }, s) => s.appoint(onlyId, btClanPower),
      '6.18': ({ onlyId }, s) => s.remove(onlyId),
      '6.19'() {
        const all = me.of(guilds);
        all.leave();
        // The count goes up before the test: after the first leaving it is 1 and nothing is
        // barred, from the second one on the waiting time starts now.
        if (++all.left > 1) all.barredUntil = me.now + GlobalID.getVal(COOLDOWN);
      },
      '6.53'(_, s) {
        if (s.post < Post.leader) return R.EC_DISPOSE_POWER;
        me.of(guilds).dissolve();
      },
      '6.13'({ szNotice }, s) {
        const now = charter();
        if (!now || s.post < Post.deputy) return R.EC_NOTICE_POWER;
        if (!szNotice) return R.EC_NOTICE_EMPTY;
        // Notices arrive escaped, and each entity counts as one sign: `&lt;b&gt;` has nine
        // characters but counts as three.
        if (szNotice.replace(/&\w+;/g, '&').length > LONGEST_NOTICE) return R.EC_NOTICE_SIZE;
        now.notice = szNotice;
        return R.EC_NOTICE_SUCC;
      },
      '6.51'({ _AutoType, level: minLevel, combat: minPower }, s) {
        const now = charter();
        if (!now || s.post < Post.deputy) return R.EC_CHANGE_ENTER_LIMIT;
        // These are the limits that `ask` in the joining part holds against the next applicant.
        set(now, { watched: _AutoType > 0, minLevel, minPower });
        return R.EC_SET_SUCC;
      },
      '6.31'(_, s) {
        const { most, price, rise } = Recruit;
        if (s.post < Post.deputy) return R.EC_CHANGE_ENTER_LIMIT;
        if (me.of(guilds).published >= GlobalID.getVal(most)) return R.EC_ENOUGH_VAL_R;
        // Each notice of the day costs more than the one before: with a price of 50 and a rise of
        // 10, the third costs 70.
        if (me.of(player).spend({ res: YB, cnt: GlobalID.getVal(price) + GlobalID.getVal(rise) * me.of(guilds).published }))
          return R.EC_ENOUGH_YB_R;
        // Counted only once it is paid, so a refused notice does not raise the next price.
        me.of(guilds).published++;
        s.draw();
        return R.EC_RECRUIT_SUCC;
      },
    },
  };
});
// Gives a seasoned player some applicants from the start.
seasonings.push(({ me }) => me.of(leading).draw());
