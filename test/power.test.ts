// The server tells the player's power; where he arranges his line-up the client reckons it by itself. Whatever he does, both are the same.
import { expect, test, vi } from 'vitest';
import type { Id } from '#gen/net';
import { TblCard, TblEquip, TblGemAttr, TblItem, TblJiban } from '#gen/tables';
import { EntityCardMgr, GlobalData, GlobalRef, ItemEm, MAIN, row, rows } from '#kit';
import { lineUps } from '#stand/lineups';
import { fates } from '../src/features/gear/fates/fates.stand.ts';
import { gemServer } from '../src/features/gear/gems/gems.stand.ts';
import { runes } from '../src/features/gear/runes/runes.stand.ts';
import { GuildTask, guildTasks } from '../src/features/guild/tasks.stand.ts';
import { artServer } from '../src/features/lords/arts/arts.stand.ts';
import { send } from '../src/net/net.ts';
import { LineUpDraft } from '../src/render/lineups/LineUpDraft.ts';
import { LineUps } from '../src/render/lineups/LineUps.ts';
import { comer, letIn } from './game.ts';

/**
 * Two lords, as the messages number them.
 */
const [FIRST, SECOND] = [10001, 20001];
const ALL = 15;
/**
 * This and the next are places in the equipment, as the index of TblEquip gives them.
 */
const TREASURE = 4;
const ARTIFACT = 5;
const [TREASURE_EXP, FLOWER, TALENT] = [400161, 207040, 800];
const CHAOS = 6;

test('at home the player is as strong as in his line-up, at first and after each deed', () => {
  vi.spyOn(Math, 'random').mockReturnValue(0); // whatever may fail succeeds
  const client = letIn(comer());
  const { player } = client;
  // The list of heroes is used as it grows: those recruited later are found at its end.
  const { me, heroes, lords } = player;
  const team = me.of(lineUps).fighting();
  // The first hero of the line-up; most deeds are done to him, so that they count for its power.
  const { hero } = team[0]!;
  const cardonlyid = hero.cardonlyid;
  const { camp = 0, job = 0 } = row(TblCard, hero.cardid) ?? {};
  // An item without a row in TblEquip falls to place 0.
  const slotOf = (item: { dwBaseID: number }) => row(TblEquip, item.dwBaseID)?.index ?? 0;
  /** One for each slot of what lies in the bag. */
  const set = (subType: number) => {
    const pieces = [...player.bag.items().values()].filter(({ dwBaseID }) => {
      const tpl = row(TblItem, dwBaseID);
      return tpl?.type === ItemEm.ItemEm_Wuqi && tpl.subType === subType;
    });
    // A map keeps one entry for a key, so of several pieces for one place the last in the bag is
    // taken.
    return [...new Map(pieces.map((piece) => [slotOf(piece), piece.i64ItemID])).values()];
  };
  const wear = (subType: number, owner: Id = cardonlyid) =>
    GlobalRef.s_CEquipMgr.wearAll(
      owner,
      set(subType).flatMap((id) => GlobalData.GetBag.items.get(id) ?? []),
    );
  // The piece at this place of the hero, or 0 when nothing is worn there. Deeds that better a
  // piece need the one before them that puts it on.
  const worn = (slot: number): Id => player.worn.of(cardonlyid).find((piece) => slotOf(piece) === slot)?.i64ItemID ?? 0;
  // A hero whom nothing holds and who is not in the line-up, so that using him elsewhere takes
  // nobody out of it.
  const idle = (suits: (card: number) => unknown = () => true) =>
    heroes.find((one) => !me.holds(one.cardonlyid) && !team.some((other) => other.hero === one) && suits(one.cardid));
  // Sends the same heroes at the same places again; only the lord and the helpers change. Helpers
  // are placed in the order given, from 0.
  const arrange = (godweaponindex: number, ...helpers: number[]) =>
    send('7.2', {
      cardids: team.map(({ hero: one, pos: postype }) => ({ cardonlyid: one.cardonlyid, postype })),
      afinfos: helpers.map((helper, afpostype) => ({ cardonlyid: helper, afpostype })),
      godweaponindex,
      zhenxingindex: 1,
    });
  // Done from top to bottom on one player, each upon what the earlier ones have left. Every one
  // has to change the power, so a new deed needs its means at that moment: the piece worn, the
  // item given, the hero free.
  const deeds: Record<string, () => void> = {
    'has come in': () => {},
    'wears equipment': () => wear(ItemEm.ItemEm_Sub_Wuqi),
    'strengthens it': () => send('3.179', { itemonlyid: worn(0) }),
    'inlays a gem'() {
      // The first gem whose row names place 0, as the piece it goes into is the one worn there.
      const [fits = 0] = [...me.of(gemServer)].find(([, { gemitemid }]) => row(TblGemAttr, gemitemid)?.pos === 0) ?? [];
      send('3.95', { itemOnlyId: worn(0), stoneonlyid: fits });
    },
    'wears a treasure': () => wear(ItemEm.ItemEm_Sub_Lingbao),
    'feeds it'() {
      // Given first, as the request on the next line spends all 5000.
      player.give({ id: TREASURE_EXP, cnt: 5000 });
      send('3.106', { itemonlyid: worn(TREASURE), costgradeitemnum: 5000 });
    },
    'wears an artifact': () => wear(ItemEm.ItemEm_Sub_Xianqi),
    'raises it': () => send('3.174', { itemonlyid: worn(ARTIFACT), cardonlyid }),
    'wears an ornament': () => send('3.165', { cardonlyid, itms: [{ itemid: player.bag.stones[0]!.onlyid! }] }),
    'carries a rune': () => send('3.60', { cardonlyid, amuletonlyid: me.of(runes).bag[0]!.onlyid }),
    'bears a fate': () => send('3.70', { cardonlyid, onlyId: me.of(fates).bag[0]!.onlyId }),
    'has learnt a talent'() {
      player.give({ id: TALENT, cnt: 5 });
      send('3.97', { cardonlyid, skillid: TALENT });
    },
    'has a beast': () => send('2.165', { cardoid: cardonlyid, parm1: 1 }),
    'has eaten a pellet': () => send('3.253', { cardonlyid }),
    'has a deputy'() {
      // Of the same camp as the hero and with five stars; the next line finds him as the last of
      // the list.
      player.recruit(rows(TblCard, { camp, star: 5 })[0]!.id);
      send('2.89', { srconlyid: cardonlyid, targetonlyid: heroes.at(-1)!.cardonlyid });
    },
    grows: () => send('3.32', { heroOnlyId: cardonlyid }),
    'has a skin': () =>
      send('2.63', { itemid: [...player.bag.items().values()].find((item) => row(TblItem, item.dwBaseID)?.fashion)!.i64ItemID }),
    'raises the crystal': () => send('3.117'),
    'lights a star': () => send('2.150', { optype: 1 }),
    'learns with his guild': () => send('6.114', { jobtype: job }),
    'works for it'() {
      // Each task is done twenty times over on the server's side, without a request.
      for (const task of Object.values(GuildTask)) for (let n = 0; n < 20; n++) me.of(guildTasks).did(task);
      // The client has sent nothing here, so it has to be brought up to date by hand.
      client.sync();
    },
    'gives to the altar': () => send('2.101', { querytype: 5, job }),
    'commands a hero': () => send('2.153', { parm1: idle()!.cardonlyid }),
    'commands better': () => send('2.153', { optype: 3 }),
    'wears a seal': () => send('3.191', { parm1: player.seals[0]!.oid }),
    'binds a hero': () => send('3.250', { lordindex: FIRST, cardonlyid: idle((id) => row(TblJiban, { id, type: 0 }))!.cardonlyid }),
    'raises his lord': () => send('2.132', { lordindex: FIRST }),
    'dresses him': () => wear(ItemEm.ItemEm_Sub_LordEquip, lords[0]!.onlyid!),
    'trains his mount': () => send('2.138', { lordid: FIRST, quickgrade: true }),
    'feeds it grass': () => send('2.138', { lordid: FIRST, querytype: 1 }),
    'pleases his maid'() {
      player.give({ id: FLOWER, cnt: 200 });
      send('3.124', { lordid: FIRST, gifts: [{ id: FLOWER, cnt: 200 }] });
    },
    'fights by an art'() {
      // The art is put among the active ones directly, so that the request can give it to the
      // first lord.
      me.of(artServer).active.push(1);
      send('2.81', { querytype: 2, parm1: 1, parm2: FIRST });
    },
    'betters it': () => send('2.81', { querytype: 1 }),
    'has another lord lead': () => arrange(SECOND),
    'has somebody assist': () => arrange(SECOND, heroes.find(({ cardid }) => row(TblCard, cardid)?.camp === CHAOS)!.cardonlyid),
  };
  const differs: unknown[] = [];
  // Set for each lord before the first deed, so the deeds of lords find it so.
  for (const lord of lords) lord.task = ALL;
  // With 0 at the start, the coming in counts as a change as well.
  let before = 0;
  for (const [deed, run] of Object.entries(deeds)) {
    run();
    client.settle();
    client.step(20);
    const told = GlobalData.role.cp;
    // Reckoned anew from the main line-up and the cards that the client holds at this moment,
    // without the number that was told.
    const { power } = new LineUpDraft({ type: MAIN }, LineUps.getMe().of(MAIN), (placed) => EntityCardMgr.getMe().getCard(placed.hero));
    // A deed fails in two ways: the two numbers differ, or the power is what it was before. The
    // second shows a request that did nothing, for which the numbers would agree all the same.
    if (told !== power || told === before) differs.push([deed, before, told, power]);
    before = told;
  }
  // Gathered to the end, so one run names all deeds that fail, each with the power before, the one
  // told and the one reckoned.
  expect(differs).toEqual([]);
});
