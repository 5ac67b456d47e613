import { expect, test, vi } from 'vitest';
import { AttrUtils, EntityCardMgr, type EntityItem, GlobalData, GlobalRef, HeroTab, infoOf, LayReturns } from '#kit';
import { GEAR } from '#stand/rows/gear';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { fake, play } from '#test/play';
import '../../heroes/heroes/index.ts';
import { MgrHeroLay } from '../../heroes/heroes/MgrHeroLay.ts';
import '../../quests/dungeon/dungeon.stand.ts';
import '../../quests/dungeon/index.ts';
import '../worn/index.ts';
import './index.ts';
import { MgrHeroEquip } from '../worn/MgrHeroEquip.ts';
import { TipGemDiaoKe, TipGemTuPo } from './better.ts';
import { gemServer } from './gems.stand.ts';
import { LayGemTip } from './LayGemTip.ts';
import { MgrGem } from './MgrGem.ts';
import { MgrGemChange } from './MgrGemChange.ts';
import { gemOf, MgrGemOp } from './MgrGemOp.ts';
import { RecastPanel } from './RecastPanel.ts';

/**
 * The attribute type that is looked for in the hero's final attributes, to see what a gem adds.
 */
const ATTACK = 2;
/**
 * Given before carving, which the server refuses when the price in the gem's row cannot be spent.
 */
const CARVER = 400106;

test('a gem is put in, raised, carved and taken out; the hero has what it gives, and only this gem changes', () => {
  const p = play(MgrGemChange.getMe, gemServer);
  const sword = GEAR[3]![0]!;
  p.player.recruit(heroId(1009, 4), { lev: 30 });
  p.player.give({ id: sword, cnt: 1 }, { id: CARVER, cnt: 3 }, { id: 206087, cnt: 80 }, { res: 1, cnt: 1e6 });
  const owner = p.player.heroes.at(-1)!.cardonlyid!;
  p.player.worn.wear(owner, [...p.player.bag.items().values()].find((i) => i.dwBaseID === sword)!.i64ItemID);
  p.settle();
  const hero = EntityCardMgr.getMe().getCard(owner)!;
  // These are functions because pushes change the state between two expectations; a value read
  // once would show the old gem.
  const piece = () => MgrHeroEquip.getMe().getEquip(owner, 0) as EntityItem;
  const gem = () => piece().gems[0];
  const attack = () => AttrUtils.getFinalAttr('hero', owner).find(({ type }) => type === ATTACK)?.value ?? 0;
  const page = MgrGem.getMe();
  const bag = () => MgrGemOp.getMe().GetGemBag().length;
  // Taken before the first gem goes in. Once it is out again, attack and bag must be back at
  // exactly these numbers.
  const bare = attack();
  const all = bag();

  // The mark is lit while the bag has something for this hero to put in; after the gem is set it
  // has to go out.
  expect(page.ChkGemRD(hero)).toBe(true);
  p.open(() => MgrHeroLay.getMe().OpenCardTabByOid(owner, HeroTab.Gem));
  p.step(500);
  p.tap(page.ui.btnIns);
  p.step(500);
  GlobalRef.s_GemIns?.TurnOff(); // back to the hero
  p.step(500);
  p.tap(page.ui.boxGem0);
  p.step(500);
  p.tap(p.ui.listBag.cell(0)?.ui.btnOper);
  p.step(500);
  const set = attack();
  // 230008 is 230000 + 100 * 0 + 8, the highest starting gem for place 0. It has left the bag, so
  // the bag counts one less.
  expect([gem()?.gemitemid, bag(), set > bare, page.ChkGemRD(hero)]).toEqual([230008, all - 1, true, false]);
  expect(page.ui.labLev0.text).toBe('红宝石+8');

  const rise = TipGemTuPo.getMe();
  const carve = TipGemDiaoKe.getMe();
  p.open(() => rise.open(gemOf(gem()!)));
  p.tap(rise.ui.box2);
  // The second box opens the tip for the gem one step up, 230009, and without buttons, since
  // nobody owns it yet.
  expect([LayGemTip.getMe().m_Data?.gemitemid, LayGemTip.getMe().ui.boxBtn.visible]).toEqual([230009, false]); // what it would be
  LayGemTip.getMe().TurnOff();
  p.step(500);
  p.tap(rise.ui.btnUp);
  p.step(500);
  // The gem is changed where it sits, so its id and the attack rise while the bag keeps its size.
  expect([gem()?.gemitemid, attack() > set, bag(), p.lines.at(-1)]).toEqual([230009, true, all - 1, '宝石突破成功']);
  // With 0 the server draws the first entry of the carving list, which is kind 13 for this gem.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  p.open(() => carve.open(gemOf(gem()!)));
  p.tap(carve.ui.btnDone);
  p.step(500);
  expect([gem()?.randomattrtype, carve.ui.labNil.visible, p.lines.at(-1)]).toEqual([13, false, '雕琢成功']);
  carve.TurnOff();

  const tip = LayGemTip.getMe();
  const told = vi.fn();
  fake('SkillTips', { open: told });
  p.step(500);
  p.tap(page.ui.boxGem0);
  p.step(500);
  p.tap(tip.ui.listSkill.cell(0)?.ui.name);
  expect(told).toHaveBeenCalledOnce();
  p.tap(tip.ui.btnOff);
  p.step(500);
  expect([gem(), attack(), bag()]).toEqual([undefined, bare, all]);
  // This record has a gemitemid but no gemonlyid. The client must treat the piece as empty: no gem
  // is shown and no attack is added.
  p.push('3.28', { theitem: { i64ItemID: piece().i64Id, dwBaseID: sword, dwCount: 1, gems: [{ gemitemid: 230008 }] } }); // a trace of one
  p.step();
  expect([gem(), attack()]).toEqual([undefined, bare]);

  const id = piece().i64Id;
  const lying = () => GlobalData.GetBag.items.get(id)!;
  p.player.worn.takeOff(owner, id); // nobody wears it: gems go in and out all the same
  // First round puts a gem in, second takes it out. The number held is 1 and then 0, and the bag
  // has all - 1 and then all.
  for (const held of [1, 0]) {
    p.step(500);
    p.open(() => p.mgr.Open(lying()));
    p.tap((held ? p.ui.listBag.cell(0) : p.ui.boxEquip)?.ui.btnOper);
    p.step(500);
    expect([lying().gems.length, bag()]).toEqual([held, all - held]);
  }
  // A won gem takes the way of the server's handler for gems, which makes two records out of this
  // count of 2.
  p.player.give({ id: 230001, cnt: 2 }); // what is won can be put in, too
  p.settle();
  expect(bag()).toBe(all + 2);
});
test('a gem that has risen while its next rise is asked about is asked about as it is now', () => {
  const p = play(TipGemTuPo.getMe, gemServer);
  p.player.give({ id: 206087, cnt: 500 }, { res: 1, cnt: 1e6 });
  p.settle();
  const [low] = MgrGemOp.getMe().GetGemBag();
  const rise = () => {
    // Opens with the entity read at the start each time, even after the gem has risen; the screen
    // has to find the present state by itself.
    p.open(() => p.mgr.open(low!));
    p.step(500);
  };
  const shown = () => infoOf(p.ui.box1.dataSource!).dwBaseId;
  rise();
  // Answers are still on their way in here, so the screen opened again shows the old gem. Once
  // settled, it must show the id one higher without being opened anew.
  p.slowly(() => {
    p.tap(p.ui.btnUp);
    p.step(500);
    rise();
    expect(shown()).toBe(low!.gemitemid);
  });
  p.settle();
  expect(shown()).toBe(low!.gemitemid + 1);
});
test('a gem of the bag shows what was carved into it, time and again', () => {
  const p = play(TipGemDiaoKe.getMe, gemServer);
  p.player.give({ id: CARVER, cnt: 2 });
  p.settle();
  const gems = MgrGemOp.getMe().GetGemBag();
  p.open(() => p.mgr.open(gems.find(({ tpl }) => tpl?.canMark)!));
  // The server takes floor(chance * length) as the index, so 0 gives the first kind, 13, and 0.9
  // one near the end, 19.
  for (const [chance, kind] of [
    [0, 13],
    [0.9, 19],
  ] as const) {
    vi.spyOn(Math, 'random').mockReturnValue(chance);
    p.tap(p.ui.btnDone);
    p.step(500);
    expect([p.ui.labNil.visible, p.mgr.m_Data?.randomattrtype, p.ui.btnDone.disabled]).toEqual([false, kind, true]); // he has to see it
    // The button is locked for a while after a result; without this wait the second tap would come
    // too early.
    p.step(600);
  }
});
test('gems are taken apart for what was announced: one may be valuable, the others are cheap', () => {
  const p = play(RecastPanel.getMe, gemServer);
  const gems = () => MgrGemOp.getMe().GetGemBag();
  // Of the starting levels 3, 6 and 8 this leaves the eights, one for each of four places.
  const valuable = gems().filter(({ tpl }) => tpl!.lev > 6);
  p.open(() => p.mgr.OpenLay(valuable[0]!));
  // Adds the cheap gems to the valuable one that the screen was opened with. With the starting
  // twelve that makes 8 + 1, so 9/15.
  p.tap(p.ui.btnAuto);
  const rest = gems().length - valuable.length;
  expect(p.ui.labCount.text).toBe(`${rest + 1}/15`);
  p.tap(p.ui.btnAuto); // only valuable ones are left
  expect([p.lines.length, p.ui.labCount.text]).toEqual([1, `${rest + 1}/15`]);
  const held = p.ui.listGem.cell(0)!;
  p.finger.down(...held.toStage(held.width / 2, held.height / 2));
  // Long enough to count as holding, which opens the tip; the count of chosen gems must stay as it
  // was.
  p.step(1100);
  p.finger.up(); // it was looked at, not chosen
  expect([LayGemTip.getMe().isOpen, p.ui.labCount.text]).toEqual([true, `${rest + 1}/15`]);
  LayGemTip.getMe().TurnOff();
  p.step(500);
  p.tap(p.ui.btnOper);
  p.step(500);
  // Read before the window is closed, to be compared with what the player really has afterwards.
  const returned = LayReturns.getMe().ui.listItems.array.map(infoOf);
  p.tap(LayReturns.getMe().ui.btnDone);
  expect([gems().length, p.mgr.isOpen]).toEqual([valuable.length - 1, false]);
  expect(returned.map(({ dwBaseId }) => p.player.count(dwBaseId!))).toEqual(returned.map(({ dwCount }) => dwCount));
  // More than the fifteen that go at once, so the automatic choice fills up and one more tap
  // brings a line instead of a sixteenth gem.
  p.player.give({ id: 230001, cnt: 20 });
  p.settle();
  p.open();
  p.tap(p.ui.btnAuto);
  p.tap(p.ui.listGem.cell(0));
  expect([p.ui.labCount.text, p.lines.at(-1)]).toEqual(['15/15', '单次最多分解15颗宝石']);
});
