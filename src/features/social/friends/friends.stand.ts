// Friends on the stand-in server: players answer each other; the crowd says yes, and sends something each day.
import { globals } from '#gen/globals';
import type { Id, RelationInfo } from '#gen/net';
import { TblOperTip, TblQuanju } from '#gen/tables';
import { DAY, type Draft, GlobalID, WealthDefine } from '#kit';
import { chat } from '#stand/chat';
import { Deed, deeds } from '#stand/deeds';
import { type Me, stand } from '#stand/feature';
import { lines, sample } from '#stand/pack';
import { type Person, people } from '#stand/people';
import { player } from '#stand/player';
import { seasonings } from '#stand/seasoned';

/**
 * The numbers are the keys of the lists and also travel as btType, so client and server have to
 * agree on them.
 */
const Kind = { friend: 0, blocked: 1, applicant: 2, gift: 3 } as const;
const Refused = { unknown: 1, known: 2, blocked: 3, full: 5, unwanted: 6, busy: 7 };
/**
 * The id that GlobalID.getVal looks up, not the limit itself.
 */
const MOST_FRIENDS = 22;
const PROPOSED = 8;
/** Friendship that a gift is worth. */
const GIFT = 10;
const State = { here: 3, gone: 4, fresh: 5 };
sample(
  TblQuanju,
  { id: globals.giftsSent, value: 10, desc: '每日赠送次数' },
  { id: globals.giftsTaken, value: 10, desc: '每日领取次数' },
  { id: globals.applicants, value: 50, desc: '好友申请上限' },
  { id: globals.blocked, value: 50, desc: '黑名单上限' },
);
sample(
  TblOperTip,
  ...lines(
    'id desc',
    '10.3.1 找不到该玩家\n10.3.2 你们已经是好友了\n10.3.3 对方在黑名单中\n10.3.4 已屏蔽该玩家\n10.3.5 好友数量已达上限\n10.3.6 对方暂不接受您的好友申请\n10.3.7 对方好友数量已达上限\n10.3.0 好友申请已发送\n10.30.0 好友申请已发送\n10.12.1 找不到该玩家\n10.4.0 赠送成功\n10.5.0 领取成功',
  ),
);

/** Told as well, though nothing was refused. */
const NOW_BLOCKED = 4;

/**
 * Each list holds ids only; the people behind them are looked up when needed. add and remove
 * change a list and tell the client in one go, and whatever concerns the other side runs through
 * #with on that player's own Friends.
 */
class Friends {
  /** By kind, the latest last. */
  readonly #lists = new Map<number, readonly Id[]>();
  names: string[] = [];
  Recieve = 0;
  /** What his friends call him. */
  #name: string;
  constructor(readonly me: Me) {
    this.#name = me.who.name;
  }
  of(kind: number): Person[] {
    // An id that people cannot find drops out here but stays in the list, where full still counts
    // it.
    return this.#ids(kind).flatMap((id) => this.me.of(people).find(id) ?? []);
  }
  #ids(kind: number) {
    return this.#lists.get(kind) ?? [];
  }
  has(kind: number, { onlyId }: Person) {
    return this.#ids(kind).includes(onlyId);
  }
  add(btType: number, who: Person) {
    // A second add changes and tells nothing, so nobody stands twice in a list and no second gift
    // waits from the same friend.
    if (this.has(btType, who)) return;
    this.#lists.set(btType, [...this.#ids(btType), who.onlyId]);
    if (btType === Kind.blocked) this.me.of(chat).silent.add(who.onlyId);
    this.me.push('10.8', { btType, friendinfo: infoOf(who, this.me) });
  }
  remove(btType: number, who: Person) {
    if (!this.has(btType, who)) return;
    this.#lists.set(
      btType,
      this.#ids(btType).filter((id) => id !== who.onlyId),
    );
    if (btType === Kind.blocked) this.me.of(chat).silent.delete(who.onlyId);
    this.me.push('10.9', { btType, szName: who.name, dwOnlyId: who.onlyId });
    // A friendship ends on both sides. His remove calls back into this one, and the check at the
    // top stops it there, because the id has left the list before #with runs.
    if (btType === Kind.friend) this.#with(who, (his, me) => his.remove(btType, me));
  }
  /** Does something in the lists of another player; nobody keeps any for the crowd. */
  #with({ role }: Person, run: (his: Friends, me: Person) => void) {
    // The other player must get the Person that his own people hold for this one; without a role,
    // or if this player is unknown there, nothing runs.
    const me = role?.of(people).find(this.me.who.onlyId);
    if (role && me) run(role.of(friends), me);
  }
  /** The crowd says yes at once, a player when he likes. New friends show by themselves, all else by its code. */
  ask(who: Person | undefined): number | undefined {
    if (!who || who.isMe || who.foreign) return Refused.unknown;
    if (this.has(Kind.friend, who)) return Refused.known;
    if (this.has(Kind.blocked, who)) return Refused.blocked;
    if (this.full) return Refused.full;
    // Whoever has already asked this player is not asked in return: the wish is mutual, so both
    // become friends at once.
    if (!who.role || this.has(Kind.applicant, who)) return this.befriend(who);
    let code = 0;
    this.#with(who, (his, me) => {
      if (his.has(Kind.blocked, me)) code = Refused.unwanted;
      else his.add(Kind.applicant, me);
    });
    return code;
  }
  befriend(who: Person): number | undefined {
    if (this.full) return Refused.full;
    // The application goes before the other side is looked at, so it is gone even if his list
    // turns out full; when one's own list is full it stays.
    this.remove(Kind.applicant, who);
    const his = who.role?.of(friends);
    if (his?.full) return Refused.busy;
    this.#welcome(who);
    this.#with(who, (his, me) => his.#welcome(me));
    return undefined;
  }
  get full() {
    return this.#ids(Kind.friend).length >= GlobalID.getVal(MOST_FRIENDS);
  }
  #welcome(who: Person) {
    this.remove(Kind.applicant, who);
    this.add(Kind.friend, who);
    this.me.push('10.27', { onlineState: State.fresh, szName: who.name });
  }
  give(name: string) {
    const who = this.find(0, name);
    if (who) this.#with(who, (his, me) => his.add(Kind.gift, me));
  }
  /** His friends hear that he comes or goes. */
  tell(onlineState: number) {
    for (const who of this.of(Kind.friend)) this.#with(who, (his, me) => his.me.push('10.27', { onlineState, szName: me.name }));
  }
  /** They hear what he is called now. */
  tellName() {
    const { name } = this.me.of(people).me.who; // looked at whenever people may have changed
    // Runs with the 10.8 sync, so without this check friends would be told the same name again and
    // again.
    if (name === this.#name) return;
    this.#name = name;
    for (const who of this.of(Kind.friend))
      this.#with(who, (his, me) => his.me.push('10.8', { btType: Kind.friend, friendinfo: infoOf(me, his.me) }));
  }
  find(id: Id, name = '') {
    const all = this.me.of(people);
    // An id of 0 means a search by name, where the part after a dot is enough: "关平" also finds
    // "s1.关平". The player himself is left out by name only; his id still finds him.
    return id ? all.find(id) : all.all.find((who) => !who.isMe && (who.name === name || who.name.endsWith(`.${name}`)));
  }
}
/**
 * away is 0 for whoever is here, which gives btState 1 and the present as his last time online; an
 * away of 600 gives 0 and now - 600.
 */
const infoOf = (who: Person, me: Me): Draft<RelationInfo> => ({
  szName: who.name,
  dwOnlyId: who.onlyId,
  dwLevel: who.level,
  dwFightScore: who.power,
  headId: who.head,
  nSex: who.sex,
  headFrameId: who.frame,
  btState: Number(!who.away),
  dwLastOnlineTime: me.now - who.away,
});

export const friends = stand<Friends>((me) => ({
  state: new Friends(me),
  enter: (s) => s.tell(State.here),
  leave: (s) => s.tell(State.gone),
  sync: {
    '10.7': ({ names, Recieve }) => ({ names, Recieve }),
    '10.8': (s) => void s.tellName(),
  },
  day(s) {
    s.names = [];
    s.Recieve = 0;
    for (const who of s.of(Kind.friend)) if (!who.role && who.some(31, 2)) s.add(Kind.gift, who);
    // The second argument changes by the day and starts over after 50: on day 123, 123 % 50 = 23
    // makes it 24000.
    const [stranger] = s.me.of(people).near(1, 1000 * (1 + (Math.floor(s.me.now / DAY) % 50)));
    if (stranger && !s.has(Kind.friend, stranger)) s.add(Kind.applicant, stranger);
  },
  on: {
    '10.1': ({ btType }, s, push) => push('10.2', { btType, friendlist: s.of(btType).map((who) => infoOf(who, me)) }),
    '10.3'({ btType, szName, dwOnlyId }, s) {
      const who = s.find(dwOnlyId, szName);
      if (btType !== Kind.blocked) return s.ask(who);
      if (!who) return Refused.unknown;
      // Blocking ends the friendship on his side too, through remove, and drops his application
      // and his gift.
      for (const kind of [Kind.friend, Kind.applicant, Kind.gift]) s.remove(kind, who);
      s.add(Kind.blocked, who);
      return NOW_BLOCKED;
    },
    '10.23'({ btType, szName, dwOnlyId }, s) {
      const who = s.find(dwOnlyId, szName);
      if (who) s.remove(btType, who);
      return who ? 0 : Refused.unknown;
    },
    '10.4'({ sznames }, s) {
      // Whoever had his gift today is dropped, so the same request sent again gives nothing and
      // counts 0 for the deed.
      const fresh = sznames.filter((name) => !s.names.includes(name));
      s.names.push(...fresh);
      for (const name of fresh) s.give(name);
      me.of(deeds).did(Deed.Gift, fresh.length);
      return 0;
    },
    '10.5'({ sznames }, s) {
      for (const name of sznames) {
        const who = s.of(Kind.gift).find((one) => one.name === name);
        if (!who) continue;
        s.remove(Kind.gift, who);
        s.Recieve++;
        me.of(player).give({ wealth: WealthDefine.WT_FEXP, cnt: GIFT });
      }
      return 0;
    },
    '10.12'({ szName, onlyid }, s, push) {
      const who = s.find(onlyid, szName);
      if (!who || who.isMe) return Refused.unknown;
      push('10.13', { results: [infoOf(who, me)] });
      return 0;
    },
    '10.28'(_, s, push) {
      const all = me.of(people);
      const strangers = (among: readonly Person[]) =>
        among.filter((who) => !who.foreign && !s.has(Kind.friend, who) && !s.has(Kind.blocked, who));
      const crowd = strangers(all.near(40));
      // With 30 strangers in the crowd the start is drawn from 0 to 21, so eight can always
      // follow; with 8 or fewer it is 0. Players come first and push the crowd out of the eight.
      const from = Math.floor(Math.random() * Math.max(1, crowd.length - PROPOSED));
      const proposed = [...strangers(all.players), ...crowd.slice(from, from + PROPOSED)].slice(0, PROPOSED);
      push('10.29', { _infos: proposed.map((who) => infoOf(who, me)) });
    },
    '10.30'({ names }, s) {
      // ask gives undefined for a new friend, 0 for an application sent and a code above 0 for a
      // refusal. One 0 decides the answer; otherwise the first refusal does: [undefined, 5, 2]
      // answers 5.
      const codes = names.map((name) => s.ask(s.find(0, name)));
      return codes.includes(0) ? 0 : codes.find(Boolean);
    },
    '10.32'({ nType }, s) {
      // befriend refuses once the list is full, so with one place left and three applicants from
      // the crowd the first is taken and two stay.
      for (const who of [...s.of(Kind.applicant)])
        if (nType === 1) s.befriend(who);
        else s.remove(Kind.applicant, who);
      return 0;
    },
  },
}));
seasonings.push(({ me }) => {
  const known = me.of(friends);
  const near = me.of(people).near(9);
  for (const who of near.slice(0, 5)) known.add(Kind.friend, who);
  for (const who of near.slice(5, 7)) known.add(Kind.applicant, who);
  for (const who of [near[0]!, near[2]!, near[7]!]) known.add(Kind.gift, who);
});
