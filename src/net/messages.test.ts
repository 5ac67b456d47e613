/*
 * Sends bodies through Codec and looks at what comes back. Small message files written inline test
 * the parsing, defaults, number ranges and wire forms; the generated files test the real messages
 * and what is added to them after decoding. The imports without names matter: fight.ts, for one,
 * registers its unpacking as it loads. Where the bytes themselves are the point, they are given in
 * hex, as another encoder might send them.
 */
import { readFileSync } from 'node:fs';
import { deflateSync } from 'node:zlib';
import { expect, test } from 'vitest';
import type { Messages } from '#gen/net';
import '../logic/logon/adaptors.ts';
import './protoexDecode.ts';
import { Codec } from './codec.ts';
import './fight.ts';
import { idOf } from './kinds.ts';
import type { Draft } from './net.ts';

const files = JSON.parse(readFileSync(new URL('../../gen/messages.json', import.meta.url), 'utf8')) as string[];
const codec = new Codec(files);
const encode = <N extends keyof Messages>(message: N, body: Draft<Messages[N]>) => codec.encode(message, body);
/** What arrives of a body that was sent. */
const sent = <N extends keyof Messages>(message: N, body: Draft<Messages[N]>) =>
  codec.decode(message, encode(message, body)) as Messages[N];
const bytes = (hex: string) => new Uint8Array(Buffer.from(hex.replaceAll(' ', ''), 'hex'));

/**
 * Covers the forms a field can take. JS_NUMBER marks sum as an amount, which is read as a plain
 * number, and name is declared as bytes but read as text, since its name is not compressdata.
 */
const shapes = `syntax = "proto3"; package netData;
  message All { int64 id = 1; uint64 uid = 2; int64 sum = 3 [jstype = JS_NUMBER]; sint32 change = 4; repeated int32 many = 5;
    map<int32, string> names = 6; bytes name = 7; All sub = 8; repeated All subs = 9; bool on = 10; double part = 11; Sort sort = 12; }
  enum Sort { NONE = 0; SOME = 1; }`;
const all = new Codec([shapes]);
const nothing = { id: 0, uid: 0, sum: 0, change: 0, many: [], names: {}, name: '', sub: null, subs: [], on: false, part: 0, sort: 0 };

test('every field arrives, with its default where nothing was sent, and nothing is shared', () => {
  const empty = all.decode('All', new Uint8Array()) as { many: number[] };
  expect(empty).toEqual(nothing);
  // Changes the list of one decoded message; a list shared as default would show this 1 in the
  // next.
  empty.many.push(1);
  expect(all.decode('All', new Uint8Array())).toEqual(nothing);
});

test('a default of its own counts where nothing was sent', () => {
  const codec = new Codec([
    'message Own { int32 side = 1 [default = 2]; bool on = 2 [ default=true ]; string name = 3 [default = "无"]; }',
  ]);
  expect(codec.decode('Own', new Uint8Array())).toEqual({ side: 2, on: true, name: '无' });
  // Zero, false and empty text are written when given, so they win over the defaults 2, true and
  // 无.
  expect(codec.decode('Own', codec.encode('Own', { side: 0, on: false, name: '' }))).toEqual({ side: 0, on: false, name: '' });
});

test('message files are understood however they are written', () => {
  // Traps for the parser: slashes inside a quoted text, a message inside a comment, a closing
  // brace after //, an enum used before it is declared, a oneof whose fields belong to the message
  // around it, and a type named by its full path.
  const file = `syntax="proto3";package netData;option x = "a//b";
    /* message Old { int32 a = 1; } */
    message Outer{message Inner {oneof what { string name=1;Kind kind = 2 ; }
      enum Kind{A=0;B=1;}} // }
      reserved 3, 4; optional .netData.Outer.Inner one = 1 [ deprecated=true ]; map < string,Inner > more=2;}`;
  const codec = new Codec([file]);
  const body = { one: { name: 'x', kind: 1 }, more: { a: { name: '', kind: 0 } } };
  expect([codec.decode('Outer', codec.encode('Outer', body)), codec.has('Old')]).toEqual([body, false]);
  expect(() => new Codec(['message Cut { int32 a = 1;'])).toThrow('never ends');
});

test('what is sent arrives: ids whole, amounts as numbers', () => {
  // The id is -(2 ** 53 + 1) and the uid 2 ** 64 - 1, both beyond exact numbers, so they must come
  // back as bigint. 2 ** 53 - 1 is the largest that stays a number. The keys of names travel as
  // int32 and become object keys again.
  const body = {
    id: -9007199254740993n,
    uid: 2n ** 64n - 1n,
    sum: 2 ** 40,
    change: -3,
    many: [1, -1, 300],
    names: { 7: '关羽', 8: '' },
    name: '张飞',
    sub: { ...nothing, id: -5 },
    subs: [{ ...nothing, id: 2 ** 53 - 1 }, nothing],
    on: true,
    part: 0.25,
    sort: 1,
  };
  expect(all.decode('All', all.encode('All', body))).toEqual(body);
});

test('a typed id stays whole', () => {
  // Spaces around the digits are allowed. The second is 2 ** 60 + 1 and stays a bigint; the last
  // is 2 ** 63, one past the signed range, and gives 0.
  expect(['12', ' 1152921504606846977', '', '12a', '-1', '9223372036854775808'].map(idOf)).toEqual([12, 2n ** 60n + 1n, 0, 0, 0, 0]);
});

test('what another encoder sends is understood', () => {
  // 150 in field 1, the list once packed and once not, an unknown field, a known one in another form
  expect(all.decode('All', bytes('08 9601 2a 02 0102 28 03 a201 03 616263 3a 03 e68891 20 03 52 01 00'))).toEqual({
    ...nothing,
    id: 150,
    many: [1, 2, 3],
    name: '我',
    change: -2,
  });
});

// In turn: 127 bytes claimed with one left, an inner message of one byte whose number runs past
// its end, bytes that each announce another, and a last byte that does the same.
test.each([
  ['a length beyond the end', '42 7f 08'],
  ['a message longer than its place', '42 01 08 96 01'],
  ['a number without end', '08 ffffffffffffffffffffff'],
  ['cut within a number', '08 96'],
])('%s is refused', (_, hex) => {
  expect(() => all.decode('All', bytes(hex))).toThrow();
});

test('a text takes a number by its digits', () => {
  expect(all.decode('All', all.encode('All', { name: 7 }))).toMatchObject({ name: '7' });
});
// The limits are exclusive at the top: 2 ** 31 is one past int32 and 2 ** 64 one past uint64. Text
// takes numbers but no booleans, and an id takes no digits as text.
test.each([
  [{ change: 1.5 }],
  [{ many: [Number.NaN] }],
  [{ name: true }],
  [{ on: 1 }],
  [{ id: '12' }],
  [{ many: [2 ** 31] }],
  [{ uid: 2n ** 64n }],
  [{ uid: -1 }],
])('%o is not sent as something else', (body) => {
  expect(() => all.encode('All', body)).toThrow(TypeError);
});

test('a fight record arrives unpacked, wherever it stands', () => {
  // A status id packs four numbers: 4500504 is 45, 00, 5 and 04, the type 5 being the one that
  // leaves statuslv alone.
  const status = (statusid: number, statuslv = 0) => ({ changeInfo: [{ statusid, statuslv }] });
  const cast = {
    skillid: 203_215,
    targets: [{ maineffect: { statuschange: status(4_500_504, 3) }, specialeffects: [{ statuschange: status(7_001_003) }] }],
  };
  const rounds = [
    {
      statuseffects: [{ selfstatuschange: status(4_513_205), statusactions: { actions: [{ tmpid: 70 }] } }],
      allaction: {
        actions: [
          { tmpid: 123, castskills: cast, selfstatuschange: status(100_000) },
          { tmpid: 54, castskills: cast },
        ],
      },
    },
  ];
  const compressdata = new Uint8Array(deflateSync(encode('pbFightRounds', { rounds })));
  // The plain rounds are two and the compressed ones one, so the single round expected below shows
  // that the compressed ones win. The result sits inside another message, and is expanded there as
  // well.
  const { fightrecord } = sent('pbFightRecordReplay', {
    fightrecord: { ver: 1, compressedrounds: { compressdata }, newrounds: { rounds: [{}, {}] } },
  });
  const changed = (statusid: number, statuslv: number, changetype: number, tmpid: number) => ({
    changeInfo: [expect.objectContaining({ statusid, statuslv, changetype, tmpid })],
  });
  expect(fightrecord?.rounds).toMatchObject([
    {
      statuseffects: [
        { selfstatuschange: changed(45, 13, 2, 5), statusactions: { actions: [{ tmpid: 7, actiontype: 0, castskills: null }] } },
      ],
      allaction: {
        actions: [
          {
            tmpid: 12,
            actiontype: 3,
            castskills: {
              skillid: 203,
              skilllv: 2,
              casttype: 15,
              targets: [{ maineffect: { statuschange: changed(45, 3, 5, 4) }, specialeffects: [{ statuschange: changed(70, 1, 0, 3) }] }],
            },
            selfstatuschange: changed(1, 0, 0, 0),
          },
          {
            tmpid: 5,
            actiontype: 4,
            castskills: { skillid: 203_215, targets: [{ maineffect: { statuschange: changed(4_500_504, 3, 0, 0) } }] },
          },
        ],
      },
    },
  ]);
});

test('a record without compressed rounds has the plain ones, and an old one none', () => {
  const newrounds = { rounds: [{}, {}] };
  // Version 1 falls back to newrounds; version 0 gets no rounds field, though newrounds was sent.
  expect([1, 0].map((ver) => sent('pbFightResult', { ver, newrounds }).rounds?.length)).toEqual([2, undefined]);
});

test('second names travel both ways; what messages bring along', () => {
  expect(sent('stBaseItemInfo', { id: 5, cnt: 2 })).toMatchObject({ itemid: 5, itemcount: 2, id: 5, cnt: 2 });
  expect(sent('stNoticeCode', { maincmd: 2, subcmd: 139, code: 5, parm1: 7, parm6: -1, thestr: 'x', deleteitems: [1, 2] })).toMatchObject({
    szCmdID: '2.139',
    dwRet: 5,
    nParam1: 7,
    nParam6: -1,
    szParam4: 'x',
    operItems: [1, 2],
    errItems: [],
  });
  // The two numbers are text, lowest byte first: 0x64636261 is 61 62 63 64, or abcd.
  expect(sent('stUserRetPreLogin', { passkey1: 0x64636261, passkey2: 0x38373635 }).passkey).toBe('abcd5678');
  // The one part sent is filled up with zeros to six; in the feature below, resfeature stays as
  // long as it came.
  expect(sent('stUserLoginRet', { players: [{ equipPart: [7] }] }).arRoles[0]?.arModels).toEqual([7, 0, 0, 0, 0, 0]);
  expect(sent('stCretFeature', { sex: 1, job: 2, resfeature: [3], level: 9, nowMP: 4 })).toMatchObject({
    dwLevel: 9,
    dwCurMP: 4,
    dwMaxMP: 0,
    Feature: { sex: 1, job: 2, arModels: [3] },
  });
});

test('a host may have a field by its second name alone', () => {
  // Renames the field in the text of the message file, so that dwRet is the declared name and code
  // the added one. A body may use either, and both are there after decoding.
  const theirs = new Codec([files.join('\n').replace(/(message stNoticeCode \{[^}]*) code =/, '$1 dwRet =')]);
  for (const body of [{ code: 5 }, { dwRet: 5 }])
    expect(theirs.decode('stNoticeCode', theirs.encode('stNoticeCode', body))).toMatchObject({ code: 5, dwRet: 5 });
});

test('a shown hero knows the levels, titles and guild of its player', () => {
  const shown = (clanname: string) =>
    sent('stDisplayInfo', {
      simpleinfo: { crystalattrlev: 3, crystalattrper: 40, clanname, guildtaskLev: 8 },
      formations: [{ equips: [{ nparm: 105 }], mingwenindex: 2 }, {}],
      mingwenPages: [{ runes: [1] }, { runes: [2] }],
      fashionlevs: [{ itemid: 5, itemcount: 1 }, { itemcount: 9 }, { itemid: 5, itemcount: 2 }],
      titles: [11],
      normalclanskillinfo: [21],
    }).formations;
  const [first, second] = shown('蜀');
  // Item 5 comes twice and the later count 2 stands; the entry without an itemid is left out.
  expect(first).toMatchObject({ cryslev: 3, crysPer: 40, titles: [11], clanskill: [21], clanTaskLev: 8, fashionlev: new Map([[5, 2]]) });
  expect([first?.equips[0]?.mark, second?.fashionlev]).toEqual([5, first?.fashionlev]);
  // mingwenindex counts from 1, so 2 picks the second page, and a formation that sent none gets no
  // page.
  expect([first?.mingwen, second?.mingwen]).toEqual([{ runes: [2] }, undefined]);
  // Without a guild name the guild skills are left off altogether, not set to an empty list.
  expect(shown('')[0]).not.toHaveProperty('clanskill');
});
