// Friends on the stand-in server: those who are asked say yes, and send something each day.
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

const Kind = { friend: 0, blocked: 1, applicant: 2, gift: 3 } as const;
const Refused = { unknown: 1, known: 2, blocked: 3, sent: 4, full: 5 };
const MOST_FRIENDS = 22;
const PROPOSED = 8;
/** Friendship that a gift is worth. */
const GIFT = 10;
const NEW = 5;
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
    '10.3.1 找不到该玩家\n10.3.2 你们已经是好友了\n10.3.3 对方在黑名单中\n10.3.4 已屏蔽该玩家\n10.3.5 好友数量已达上限\n10.12.1 找不到该玩家\n10.4.0 赠送成功\n10.5.0 领取成功',
  ),
);

/** Told as well, though nothing was refused. */
const NOW_BLOCKED = 4;

class Friends {
  /** By kind, the latest last. */
  readonly lists = new Map<number, Person[]>(Object.values(Kind).map((kind) => [kind, []]));
  names: string[] = [];
  Recieve = 0;
  constructor(readonly me: Me) {}
  of(kind: number) {
    return this.lists.get(kind) ?? [];
  }
  add(btType: number, who: Person) {
    if (this.of(btType).includes(who)) return;
    this.of(btType).push(who);
    if (btType === Kind.blocked) this.me.of(chat).silent.add(who.onlyId);
    this.me.push('10.8', { btType, friendinfo: infoOf(who, this.me) });
  }
  remove(btType: number, who: Person) {
    const list = this.of(btType);
    if (!list.includes(who)) return;
    list.splice(list.indexOf(who), 1);
    if (btType === Kind.blocked) this.me.of(chat).silent.delete(who.onlyId);
    this.me.push('10.9', { btType, szName: who.name, dwOnlyId: who.onlyId });
  }
  befriend(who: Person | undefined) {
    if (!who || who.isMe || who.foreign) return Refused.unknown;
    if (this.of(Kind.friend).includes(who)) return Refused.known;
    if (this.of(Kind.blocked).includes(who)) return Refused.blocked;
    if (this.of(Kind.friend).length >= GlobalID.getVal(MOST_FRIENDS)) return Refused.full;
    this.remove(Kind.applicant, who);
    this.add(Kind.friend, who);
    this.me.push('10.27', { onlineState: NEW, szName: who.name });
    return 0;
  }
  find(id: Id, name = '') {
    const all = this.me.of(people);
    return id ? all.find(id) : all.others.find((who) => who.name === name || who.name.endsWith(`.${name}`));
  }
}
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
  sync: { '10.7': ({ names, Recieve }) => ({ names, Recieve }) },
  day(s) {
    s.names = [];
    s.Recieve = 0;
    for (const who of s.of(Kind.friend)) if (who.some(31, 2)) s.add(Kind.gift, who);
    const [stranger] = s.me.of(people).near(1, 1000 * (1 + (Math.floor(s.me.now / DAY) % 50)));
    if (stranger && !s.of(Kind.friend).includes(stranger)) s.add(Kind.applicant, stranger);
  },
  on: {
    '10.1': ({ btType }, s, push) => push('10.2', { btType, friendlist: s.of(btType).map((who) => infoOf(who, me)) }),
    '10.3'({ btType, szName, dwOnlyId }, s) {
      const who = s.find(dwOnlyId, szName);
      if (btType !== Kind.blocked) return s.befriend(who);
      if (!who) return Refused.unknown;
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
      const fresh = sznames.filter((name) => !s.names.includes(name));
      s.names.push(...fresh);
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
      return who && !who.isMe ? push('10.13', { results: [infoOf(who, me)] }) : Refused.unknown;
    },
    '10.28'(_, s, push) {
      const strangers = me
        .of(people)
        .near(40)
        .filter((who) => !s.of(Kind.friend).includes(who) && !s.of(Kind.blocked).includes(who));
      const from = Math.floor(Math.random() * Math.max(1, strangers.length - PROPOSED));
      push('10.29', { _infos: strangers.slice(from, from + PROPOSED).map((who) => infoOf(who, me)) });
    },
    '10.30': ({ names }, s) => void names.map((name) => s.befriend(s.find(0, name))),
    '10.32'({ nType }, s) {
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
