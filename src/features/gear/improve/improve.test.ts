import { expect, test } from 'vitest';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { EntityCardMgr, type EntityItem, FunctionID, GlobalData, ItemPicker, set, stageMgr, WealthDefine } from '#kit';
import { FUNCTIONS } from '#stand/rows/functions';
import { GEAR } from '#stand/rows/gear';
import { heroId } from '#stand/rows/heroes';
import '#stand/rows/index';
import { play } from '#test/play';
import '../../home/gate/index.ts';
import '../forging/index.ts';
import '../worn/index.ts';
import { forge } from '../forging/forging.stand.ts';
import { LayMakeEquip } from '../forging/LayMakeEquip.ts';
import { MgrHeroEquip } from '../worn/MgrHeroEquip.ts';
import { MgrEquipIntenTrans, TipEquipGrade } from './becoming.ts';
import { MgrShenBingjinjie } from './MgrShenBingjinjie.ts';
import { ReinMaster } from './ReinMaster.ts';

/** A hero in four pieces of one quality, strengthened that far. */
function clad(levels: readonly number[]) {
  const p = play(ReinMaster.getMe, forge);
  const pieces = GEAR[2]!;
  p.player.recruit(heroId(1009, 4), { lev: 30 });
  p.player.give(...pieces.map((id) => ({ id, cnt: 1 })), { id: 400102, cnt: 99 }, { res: 1, cnt: 1e6 });
  const owner = p.player.heroes.at(-1)!.cardonlyid!;
  // Found again in the bag because levels have to be set on the server's own records, before the
  // pieces are worn and the client is told.
  const items = [...p.player.bag.items().values()].filter((i) => pieces.includes(i.dwBaseID));
  for (const [n, item] of items.entries()) set(item, { intenlev: levels[n]!, histopintenlev: levels[n]! });
  // As many pieces are worn as there are levels, so a list of three leaves the last place empty.
  p.player.worn.wear(owner, ...items.slice(0, levels.length).map((i) => i.i64ItemID));
  p.settle();
  const hero = EntityCardMgr.getMe().getCard(owner)!;
  // Looks the piece up at each call, as breaking through changes what sits in the slot.
  return Object.assign(p, { hero, at: (slot: number) => MgrHeroEquip.getMe().getEquip(owner, slot) as EntityItem });
}

// Cell 2 is the third piece, the weakest in the first two cases. With 2 there is no tier yet and
// the first needs 3; with 4 the first is reached and the next needs 6; at 15 there is no next, so
// the goal stays.
test.each([
  ['below the first tier', [5, 9, 2, 7], ['0级', '1级'], '2/3'],
  ['between two', [5, 9, 4, 7], ['1级', '2级'], '4/6'],
  ['at the top', [15, 15, 15, 15], ['5级', ''], '15/15'],
])('the weakest of four pieces makes the master: %s', (_, levels, master, progress) => {
  const p = clad(levels);
  p.open(() => p.mgr.open(p.hero));
  const [{ value, nextValue } = { value: '', nextValue: '' }] = p.ui.listAttrs.array;
  expect([value, nextValue, p.ui.listItem.cell(2)?.ui.prog.text]).toEqual([...master, progress]);
});
test('who has just learned to strengthen finds the forge open', () => {
  const p = clad([0, 0, 0, 0]);
  const learned = FUNCTIONS.find(({ funcID }) => +funcID === FunctionID.FID_ZhuangBeiQiangHua);
  // Set to exactly the level that opens strengthening, the lowest at which the forge must let the
  // hero in without a line of refusal.
  p.player.set(WealthDefine.WT_DENGJI, Number(learned?.dwOpenLevel));
  p.settle();
  p.open(() => p.mgr.open(p.hero));
  p.tap(p.ui.btnIntro);
  expect([p.lines, LayMakeEquip.getMe().view?.shown()]).toEqual([[], true]);
});
test('three pieces make no master', () => {
  // Opening gives false and leaves one line that tells why.
  const p = clad([9, 9, 9]);
  expect([p.open(() => p.mgr.open(p.hero)), p.lines.length]).toEqual([false, 1]);
});
test('a piece breaks through and keeps its levels; they move to another piece of its kind', () => {
  const p = clad([7, 0, 0, 0]);
  const grade = TipEquipGrade.getMe();
  const move = MgrEquipIntenTrans.getMe();
  const old = p.at(0).dwBaseId;
  p.open(() => grade.open(p.at(0)));
  p.tap(grade.ui.btnBreak);
  p.step(500);
  // The higher piece has a greater base id in these tables, and the 7 levels came along.
  expect([p.at(0).dwBaseId > old, p.at(0).swlev]).toEqual([true, 7]);
  grade.TurnOff();
  p.player.give({ id: old, cnt: 1 });
  // Level 3 on the target makes the screen ask before it overwrites; with 0 there would be no
  // question to confirm.
  p.player.bag.lay(set([...p.player.bag.items().values()].find((item) => item.dwBaseID === old)!, { intenlev: 3, histopintenlev: 3 }));
  p.settle();
  p.open(() => move.open(p.at(0)));
  p.tap(move.ui.boxEquipDst);
  p.step(500);
  p.tap(ItemPicker.getMe().ui.listCost.cell(0));
  p.tap(ItemPicker.getMe().ui.btnSure);
  p.step(500);
  const confirm = () => p.tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
  // The first transfer is confirmed but unanswered when the button is tapped again, so a second
  // question opens on levels that are about to be out of date.
  p.slowly(() => {
    p.tap(move.ui.btnTrans);
    p.step(500);
    confirm();
    p.step(200);
    p.tap(move.ui.btnTrans); // as nothing has happened
    p.step(200);
  });
  p.settle();
  p.step(500);
  // By now the source has 0 and the target 7, so the confirmed question must send nothing. The 2/3
  // below shows that a single transfer was used.
  confirm(); // 0 would go where 7 is by now
  p.step(500);
  p.cut(() => {}); // all of this holds when he is back
  p.settle();
  expect([p.at(0).swlev, GlobalData.GetBag.getItemByBaseId(old)?.swlev, move.ui.labTime.text]).toEqual([
    0,
    7,
    expect.stringContaining('2/3'),
  ]);
  // The greater of 0 and 7 is what the target has already, so the button has to be locked.
  expect([move.ui.boxEquipDst.dataSource?.equip?.swhislev, move.ui.btnTrans.disabled]).toEqual([7, true]);
});
test('a divine weapon full of soul becomes a higher one, for two of a single star', () => {
  const p = clad([3]);
  const advance = MgrShenBingjinjie.getMe();
  const picker = ItemPicker.getMe();
  const [DIVINE, HIGHER, UNLIT] = [160001, 160002, 160003];
  p.player.give({ id: DIVINE, cnt: 1 }, { id: UNLIT, cnt: 1 }, { id: UNLIT, cnt: 1 }, { id: UNLIT, cnt: 1 });
  const having = (id: number) => [...p.player.bag.items().values()].find((item) => item.dwBaseID === id)!;
  const weapon = having(DIVINE);
  // One of the three possible weapons holds a gem. Two are needed, and gemmed ones are offered
  // last, so the automatic choice has to leave it.
  p.player.bag.lay(set(having(UNLIT), { gems: [{ gemitemid: 230001, gemonlyid: 9, lev: 1 }] })); // it is spared
  // Enough soul for the weapon to count as full; otherwise the screen would have nothing to show.
  p.player.bag.lay(set(weapon, { nparm: 1000 }));
  p.settle();
  p.open(() => advance.open(GlobalData.GetBag.items.get(weapon.i64ItemID)!));
  // Tapped with nothing chosen: a line appears and the price still reads 0/2.
  p.tap(advance.ui.jinjieBtn);
  expect([p.lines.length, advance.ui.cost.text]).toEqual([1, '0/2']);
  p.tap(advance.ui.CostBox);
  p.step(500);
  p.tap(picker.ui.btnAuto);
  p.tap(picker.ui.btnSure);
  p.step(500);
  // A success for some other weapon, with a wait longer than the closing effect. The screen must
  // stay open and keep both chosen weapons.
  p.push('2.6', { maincmd: 3, subcmd: 140, parm1: having(UNLIT).i64ItemID, parm2: 1, parm5: UNLIT }); // for another one
  p.step(2000);
  expect(advance.isOpen && advance.ui.cost.text).toBe('2/2');
  // The link breaks around the request, so its answer may be lost. The screen then has to learn
  // from the renewed bag that the weapon has risen, and close.
  p.cut(() => p.tap(advance.ui.jinjieBtn));
  p.step(500);
  expect([GlobalData.GetBag.items.get(weapon.i64ItemID)?.dwBaseId, having(UNLIT).gems?.length, advance.isOpen]).toEqual([HIGHER, 1, false]);
});
