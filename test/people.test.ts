// Two players on one stand-in: each is told what the other does.
import { expect, test } from 'vitest';
import { chat } from '#stand/chat';
import { people } from '#stand/people';
import { player } from '#stand/player';
import { boards, rankings } from '#stand/rankings';
import { replays } from '#stand/replays';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { ChatDefine } from '../src/define/ChatDefine.ts';
import { friends } from '../src/features/social/friends/friends.stand.ts';
import { profile } from '../src/features/social/profile/profile.stand.ts';
import { spar } from '../src/features/social/spar/spar.stand.ts';
import { send } from '../src/net/net.ts';
import { join } from './join.ts';

const { ChatDefine_GameSvr: WORLD, ChatDefine_KuaFu: SERVERS, ChatDefine_SiLiao: PRIVATE } = ChatDefine;
/**
 * Kinds of lists, as btType gives them in the messages.
 */
const [FRIEND, APPLICANT, GIFT] = [0, 2, 3];

function two() {
  const shares = [player, chat, friends, profile, spar, people, replays, rankings];
  // Asks for the player's share of every feature listed above while joining.
  const p = join((me) => ({ state: shares.map((share) => me.of<unknown>(share as never)) }));
  const other = p.meet('关兴');
  for (const { me } of [p.player, other]) me.of(player).recruit(heroId(1001, 5));
  p.enter();
  p.settle();
  other.me.sync();
  // Takes away what the other heard while both came in; each test begins with nothing heard.
  other.heard();
  return {
    p,
    other,
    me: p.player.me,
    /** The player does something; what the other hears of it. */
    does(...[cmd, body]: Parameters<typeof send>) {
      // Settled before listening, so that answers which take a few steps are heard as well.
      send(cmd, body);
      p.settle();
      return other.heard();
    },
  };
}

test('what a player says reaches whom it concerns, and he can be found, looked at and fought', () => {
  const { p, other, me, does } = two();
  const { onlyId: dwDestOnlyId } = other.me.who;
  for (const btChatType of [WORLD, SERVERS, PRIVATE])
    expect(does('2.9', { btChatType, szChatMsg: '在吗', dwDestOnlyId })).toMatchObject([
      ['2.9', { btChatType, szChatMsg: '在吗', dwSrcOnlyId: me.who.onlyId, szName: 's1.主公' }],
    ]);
  // A private word to a third player does not reach the other one.
  expect(does('2.9', { btChatType: PRIVATE, szChatMsg: '在吗', dwDestOnlyId: me.of(people).others[0]!.onlyId })).toEqual([]);
  expect(me.of(chat).lines.filter(({ dwSrcOnlyId }) => dwSrcOnlyId === dwDestOnlyId)).toEqual([]); // nobody answers for him
  // Three messages are expected for two requests, in this order; the one in the middle stands for
  // the refusals, and an empty one is enough.
  other.send('10.12', { szName: '主公' });
  other.send('2.16', { onlyId: me.who.onlyId });
  expect(other.heard()).toMatchObject([
    ['10.13', { results: [{ dwOnlyId: me.who.onlyId, btState: 1 }] }],
    ['2.6', {}], // nothing was refused
    ['2.17', { displayInfo: { simpleinfo: { myname: 's1.主公' } } }],
  ]);
  expect(does('29.21', { taronlyid: dwDestOnlyId })).toMatchObject([['29.22', { attonlyid: me.who.onlyId }]]);
  p.player.recruit(heroId(2007, 4));
  // The hero recruited on the line above, who is the last of the list.
  const idle = p.player.heroes.at(-1)!.cardonlyid;
  other.send('10.37', { targetonlyId: me.who.onlyId, cardonlyid: idle });
  const [[, { owner }]] = other.heard() as [[string, { owner: { formations: { cardonlyid: number }[] } }]];
  // The other asked about this one hero, so he must be among those shown, although he has only
  // just come.
  expect(owner.formations.map(({ cardonlyid }) => cardonlyid)).toContain(idle);
  // A board made for this test, under a number of its own.
  const heroes = 9998;
  // Here p is whoever is ranked, not the player from above. Those who are no real players get 0.
  boards.set(heroes, (p, m) => (p.isMe ? m.of(player).heroes.length : 0));
  other.send('16.1', { _type: heroes });
  // The player has two heroes by now, the other one. The lists must be equally long, so nobody
  // with 0 is on the board.
  expect(other.heard()).toMatchObject([['16.2', { info: [{ szName: 's1.主公', dwValue: 2 }, { dwValue: 1 }] }]]);
  // The first record in the player's own list; it is the other who then asks to watch it. With an
  // empty list 0 would be asked for.
  const [{ fightindex = 0 } = {}] = me.of(replays).list(18);
  other.send('2.70', { opttype: 1, recordindex: fightindex });
  expect(other.heard()).toMatchObject([['2.72', { errcode: 0 }]]);
});

test('friends are those who have said yes; they hear of gifts, of new names, and of who comes and goes', () => {
  const { p, other, me, does } = two();
  const [mine, his] = [me, other.me].map((one) => one.of(friends));
  const { onlyId: dwOnlyId } = other.me.who;
  expect(does('10.3', { btType: FRIEND, dwOnlyId })).toMatchObject([['10.8', { btType: APPLICANT }]]);
  // Asking alone makes no friend: the player's list is still empty, and only the other has an
  // applicant.
  expect([mine!.of(FRIEND), his!.of(APPLICANT).length]).toEqual([[], 1]);
  other.send('10.32', { nType: 1 });
  // One yes puts each into the list of the other and takes the applicant away.
  expect([mine!.of(FRIEND).map(({ name }) => name), his!.of(FRIEND).length, his!.of(APPLICANT)]).toEqual([['s1.关兴'], 1, []]);
  // Drops what the yes brought, so that the next check sees the gift alone.
  other.heard();
  expect(does('10.4', { sznames: ['s1.关兴'] })).toMatchObject([['10.8', { btType: GIFT, friendinfo: { szName: 's1.主公' } }]]);
  // The new name is sent bare; the friend hears it with the s1. of the server before it.
  expect(does('2.55', { newname: '汉寿亭侯' })).toMatchObject([['10.8', { btType: FRIEND, friendinfo: { szName: 's1.汉寿亭侯' } }]]);
  p.enter();
  expect(other.heard()).toMatchObject([['10.27', { onlineState: 3, szName: 's1.汉寿亭侯' }]]);
  // What the other hears of the parting is not looked at, only that both lists are empty again.
  does('10.23', { btType: FRIEND, dwOnlyId });
  expect([mine!.of(FRIEND), his!.of(FRIEND)]).toEqual([[], []]);
});
