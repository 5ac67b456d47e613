/*
 * Plays server messages into a joined client and checks what becomes of heroes, lords and bosses:
 * the lists of `EntityCardMgr`, fight scores, gear of shown heroes, the reasons that hold a hero
 * back, runes, mounts and bonds. Each test samples the table rows it needs beyond the shared ones
 * and joins anew. Heroes that are recruited get unique ids from 1001 upwards, and later pushes and
 * checks name them by these.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { TblBossWorld, TblCard, TblJewel, TblJiban, TblRide, TblRuneAttr, TblSkill, TplAttrtype, TplHExpdTavern } from '#gen/tables';
import { lineUps } from '#stand/lineups';
import { sample } from '#stand/pack';
import { join } from '#test/join';
import { fake } from '#test/play';
import { CardCampType } from '../../define/CardCampType.ts';
import { listen } from '../../frame/hub.ts';
import { sorted } from '../../utils/by.ts';
import { GlobalData } from '../GlobalData.ts';
import { EntityBoss } from './EntityBoss.ts';
import { EntityCard } from './EntityCard.ts';
import { EntityCardMgr } from './EntityCardMgr.ts';
import { EntityLeadroleMgr } from './EntityLeadrole.ts';
import { GetDisPlay } from './hero/display.ts';

// Both stars of the first hero share the sign 301. A skill entry holds id, level and the grade
// from which it is in force, so 72 needs grade 3.
sample(
  TblCard,
  { id: 30105, sign: 301, star: 5, camp: 1, skills: '71_2_0|72_1_3', showSkills: '71_2|72_1' },
  { id: 30106, sign: 301, star: 6, camp: 1 },
  { id: 40105, sign: 401, star: 5, camp: 4 },
);
sample(TblSkill, { id: 71, level: 1, name: '一' }, { id: 71, level: 2, name: '二' }, { id: 72, level: 1, name: '火' });

let client: ReturnType<typeof join>;
beforeEach(() => {
  client = join(lineUps);
  client.enter();
});

test('heroes come, rise and go', () => {
  const heroes = EntityCardMgr.getMe();
  const ids = (cards: readonly EntityCard[]) => cards.map((c) => c.OnlyID);
  const Refresh = vi.fn();
  fake('s_CardTujianMgr', { Refresh });
  for (const card of [30105, 40105, 30105]) client.player.recruit(card);
  const first = heroes.GetCardByID(30105)[0]!;
  expect([
    ids(heroes.Cards),
    first.isNew,
    ids(heroes.GetCampCards(CardCampType.CardCampType_YINJIAYANG)),
    ids(heroes.GetCampCards(CardCampType.CardCampType_NORMALFOR)),
  ]).toEqual([[1001, 1002, 1003], true, [1002], [1001, 1003]]);
  // The unique id is known, so this updates the hero in place. His row changes from 30105 to
  // 30106, which moves him to another list by card id and refreshes `s_CardTujianMgr` once.
  client.push('3.46', { cardinfo: { cardid: 30106, cardonlyid: 1001, lev: 9, insqua: 3 } });
  expect([first.Star, first.Lev, ids(heroes.GetCardByID(30105)), Refresh.mock.calls.length]).toEqual([6, 9, [1003], 1]);
  const second = heroes.FindByOnlyID(1002)!;
  client.push('3.46', { cardinfo: { cardid: 30105, cardonlyid: 1002 } }); // he was changed into one of another camp
  // He leaves the list of camp 4 for that of camp 1, but keeps his place among all heroes, since a
  // list he belongs to before and after is not touched.
  expect([heroes.GetCampCards(4), heroes.GetCampCards(1).includes(second), ids(heroes.Cards)]).toEqual([[], true, [1001, 1002, 1003]]);
  // No hero has the id 5, and it is passed over.
  client.push('3.21', { cardonlyid: [1001, 5] });
  expect([first.disposed, ids(heroes.Cards), heroes.FindByOnlyID(1001)]).toEqual([true, [1002, 1003], undefined]);
  // The list is taken before the full update and read after it: `Create` empties lists in place,
  // so a screen that holds one sees the new heroes.
  const kept = heroes.GetCampCards(1);
  client.push('3.45', { cards: [{ cardid: 30106, cardonlyid: 7 }] });
  expect([ids(kept), ids(heroes.GetCardByID(30105)), heroes.FindByOnlyID(1003)]).toEqual([[7], [], undefined]);
});

test("the player's power is that of his six strongest heroes", () => {
  sample(TplAttrtype, { enum: 303, zhanli: '2' });
  const cards = [3, 7, 1, 6, 2, 5, 4].map((n) => ({ id: 50100 + n, sign: n, attrs: `303_${n}0` }));
  sample(TblCard, ...cards);
  for (const { id } of cards) client.player.recruit(id);
  client.enter();
  // Each point of attribute 303 weighs 2, so hero n scores 20n. The six best give 20 × (7 + 6 + 5
  // + 4 + 3 + 2) = 540, and the weakest, with 20, is left out.
  expect([GlobalData.GetFScore(), EntityCardMgr.getMe().Cards.map((c) => c.Cp)]).toEqual([540, [60, 140, 20, 120, 40, 100, 80]]);
});

test("another's hero wears what is usual for his job and star, and the treasure that is his", () => {
  sample(TplHExpdTavern, { id: 1, job: 2, star: 5, equipInfo: '11_1|12_1', fateInfo: '21_3', jewel: '1_4', fairy: '41_2' });
  sample(TblJewel, { id: 31, card: 301 });
  const worn = (card: number, star: number) => GetDisPlay(card, 50, star, 2, 0).equips.map((e) => `${e.dwBaseId}:${e.param1}`);
  // Treasure 31 belongs to sign 301, so the second hero goes without it. No row is sampled for
  // star 6, and nothing is worn there.
  expect([worn(30105, 5), worn(40105, 5), worn(30105, 6)]).toEqual([['11:0', '12:0', '31:4', '41:2'], ['11:0', '12:0', '41:2'], []]);
  expect(GetDisPlay(30105, 50, 5, 2, 0).fates).toMatchObject([{ baseId: 21, level: 3, cellIndex: 0 }]);
});

test('what holds a hero back, in its order, and how it is undone', () => {
  const held = new Set<string>();
  const boxes: { text: string; confirm: () => void }[] = [];
  // The fakes look into `held` when they are called, so a tie added later takes effect at once.
  const is = (tie: string) => () => held.has(tie);
  const leave = vi.fn();
  fake('s_FormationMgr', { IsInFormation: is('line-up'), GetHeroInFmt: () => [2, 0], leave });
  fake('s_LongShen', { TransID: 0 });
  fake('MgrYYChange', { isAdded: is('change') });
  fake('s_Crystal', { isAdded: is('crystal') });
  fake('s_FJGrid', { isSISCard: is('deputy'), canHasSisCard: is('deputies') });
  fake('l_tongyu1', { isTongYu: is('command') });
  fake('TipBox', { STip: (words, confirm = () => {}) => void boxes.push({ text: String(words), confirm }) });
  const hero = new EntityCard({ cardonlyid: 7, task: 1 });
  const why = (ignore?: number) => hero.DisMiss(false, ignore);
  // The hero has a star task done, which is reported when 7 is passed and not otherwise; the other
  // numbers below do the reverse and silence their reason.
  expect([why(), why(7)]).toEqual([0, 7]);
  // From the weakest tie to the strongest: each one added outranks those before it. A tie without
  // a third entry is not tried with an ignore number.
  const order: [tie: string, code: number, ignore?: number][] = [
    ['command', 9],
    ['deputies', 8, 8],
    ['deputy', 6],
    ['crystal', 5, 5],
    ['change', -4, 4],
    ['lock', 2, 2],
    ['line-up', 1, 1],
  ];
  for (const [i, [tie, code, ignore]] of order.entries()) {
    held.add(tie);
    hero.locked = held.has('lock');
    // Ignoring the newest tie brings back the one before: with `change` held the answer is -4, and
    // 5 for the crystal once 4 is ignored.
    expect([tie, why(), ignore && why(ignore)]).toEqual([tie, code, ignore && order[i - 1]![1]]);
  }
  // Everything is held now. 101 passes over the line-up as 1 does, which leaves the lock, 2; a
  // hero without a unique id has nothing to hold him.
  expect([why(101), new EntityCard({ cardid: 30105 }).DisMiss()]).toEqual([2, 0]);

  client.sent();
  hero.DisMiss(true);
  // The lock is a field of the hero and not in `held`, so it is the one tie left for the next
  // call.
  held.clear();
  hero.DisMiss(true);
  hero.locked = false;
  const go = vi.fn();
  hero.DisMiss(true, 7, go);
  for (const box of boxes) box.confirm();
  expect([boxes[0]?.text, leave.mock.calls, client.sent(), go.mock.calls.length]).toEqual([
    '该英雄正在竞技场中上阵，是否将其下阵？',
    [[7]],
    [['3.122', { opttype: 1, param1: 7, param2: 0 }]],
    1,
  ]);
});

test('skills wait for their grade, and a rune keeps apart what is not saved yet', () => {
  sample(TplAttrtype, { enum: 301, zhanli: '0.5' }, { enum: 302, zhanli: '2' });
  sample(TblRuneAttr, { id: 5001, dwBaseId: 6001 });
  const pairs = (...all: [number, number][]) => all.map(([attrtype, attrvalue]) => ({ attrtype, attrvalue }));
  // The first entry of `dattrs` is what the rune has, the second what is not saved yet.
  client.push('3.46', {
    cardinfo: {
      cardid: 30105,
      cardonlyid: 9,
      insqua: 2,
      amulets: [
        {
          baseid: 5001,
          dattrs: [
            { attrs: pairs([301, 100], [302, 0]), attrsPlus: pairs([302, 3]), skills: [{ itemid: 71, itemcount: 2 }] },
            { attrs: pairs([301, 150]), skills: [{ itemid: 72 }] },
          ],
        },
      ],
    },
  });
  const hero = EntityCardMgr.getMe().FindByOnlyID(9)!;
  const skills = () => hero.showSkills.map((s) => [s.baseInfo?.name, s.act]);
  const [rune] = hero.rune;
  expect(skills()).toEqual([
    ['二', true],
    ['火', false],
  ]);
  // `act` is reckoned whenever the skills are read, so setting the grade is enough to bring skill
  // 72 into force.
  hero.GLev = 3;
  expect(skills()[1]).toEqual(['火', true]);
  // The score counts the saved entry with its plus: 100 × 0.5 + 3 × 2 = 56. The attribute of value
  // 0 and the unsaved skill without a level are dropped.
  expect([rune?.data.dwBaseId, rune?.attrs, rune?.tmpattrs, rune?.skills.length, rune?.tmpskills, rune?.cp]).toEqual([
    6001,
    [{ type: 301, value: 100 }],
    [{ type: 301, value: 150 }],
    1,
    [],
    56,
  ]);
});

test('lords: mounts that grow and eat, and what bound heroes give', () => {
  sample(TblRide, { lev: 1, leadroleId: 10001, name: '马' }, { lev: 2, leadroleId: 10001, name: '赤兔' });
  sample(
    TblJiban,
    { index: 1, id: 30105, type: 2, attrLeadrole: '1_10|2_5', attrCard: '3_1' },
    { index: 2, id: 40105, type: 2, attrLeadrole: '1_7' },
  );
  const lord = EntityLeadroleMgr.getMe().findEntity(10001)!;
  const heard: unknown[] = [];
  for (const name of ['EntityEvent.RIDE_UPGRADE_RES', 'EntityEvent.RIDE_PELLET_RES'])
    listen(name, (body: { success: boolean }) => heard.push([name.slice(17), body.success]));
  // `code` 0 means success, `parm2` tells an upgrade (0) from a pellet (1), and `parm3` names the
  // lord.
  const result = (code: number, parm2: number, more = {}) =>
    client.push('2.6', { maincmd: 2, subcmd: 139, code, parm2, parm3: 10001, ...more });
  result(1, 0);
  result(0, 0, { parm4: 2, parm5: 30 });
  result(0, 1, { items: [{ itemid: 4, itemcount: 6 }] });
  expect([heard, lord.ride.tblRide?.name, lord.ride.exp, lord.ride.usedPellets]).toMatchObject([
    [
      ['UPGRADE_RES', false],
      ['UPGRADE_RES', true],
      ['PELLET_RES', true],
    ],
    '赤兔',
    30,
    [{ id: 4, cnt: 6 }],
  ]);

  client.player.recruit(30105);
  client.player.recruit(40105);
  lord.jiban.place(2, 0, 1001);
  lord.jiban.place(2, 1, 1002);
  // No hero has the id 55, so this kind gives no attributes below.
  lord.jiban.place(3, 0, 55);
  // Both heroes of kind 2 add to the lord: 10 + 7 = 17 of attribute 1, and 5 of attribute 2 from
  // the first alone.
  expect([lord.jiban.getLeadroleAttrAdd(true), lord.jiban.getLeadroleAttrAdd(false, 2), lord.jiban.getLeadroleAttrAdd(true, 3)]).toEqual([
    [
      { type: 1, value: 17 },
      { type: 2, value: 5 },
    ],
    [{ type: 3, value: 1 }],
    [],
  ]);
  expect(EntityLeadroleMgr.getMe().findLeadroleHeroByCardonlyid(1002)).toMatchObject({ type: 2, pos: 1, cardid: 40105 });
  // Placing 0 empties the slot; the hero beside it stays.
  lord.jiban.place(2, 0, 0);
  expect([lord.jiban.getTheHeroTypeByOnlyid(1001), lord.jiban.getTheHeroType(40105)]).toEqual([-1, 2]);
});

test('bosses go by their kind and number, those who wait for their revival first', () => {
  const all = [
    [1, 3],
    [2, 1],
    [1, 1],
    [1, 2],
  ].map(([type = 0, index = 0], id) => ({ id, type, index }));
  sample(TblBossWorld, ...all);
  for (const { type, index } of all) EntityBoss.Add(new EntityBoss(type, index));
  // A waiting boss weighs 3 - 100,000,000, which puts him before 1 and 2. The boss of kind 2 is
  // filtered out.
  EntityBoss.Find(1, 3)!.relievetick = 60;
  expect(sorted(EntityBoss.GetBossVec(1), (b) => b.weight).map((b) => b.index)).toEqual([3, 1, 2]);
});
