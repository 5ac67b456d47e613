import { expect, test } from 'vitest';
import type { tongyongquerenkuang1UI } from '#gen/ui';
import { GlobalData, type ManagerActFrame, stageMgr } from '#kit';
import '#stand/rows/index';
import { play } from '#test/play';
import { limitedEvents, newHeroes } from '../../events/hubs/index.ts';
import '../../system/role/index.ts';
import '../worn/index.ts';
import './index.ts';
import { treasureEvents } from './exchange.stand.ts';
import { MgrLBZhiHuan, MgrLingBaoZhiHuanAC } from './exchange.ts';
import { TreasurePicker } from './TreasurePicker.ts';

const [FAN, ZITHER, HALBERD] = [400178, 400175, 400177];
const SWAP = 400042;
const LEVEL = 5;

/** A player whose fan has a level, before an event. */
function begin<U extends object>(hub: () => ManagerActFrame<U>, big: number, kind: number) {
  const p = play(hub, treasureEvents);
  // Pairs of kind and level as the client knows them; param1 here is what the server keeps as
  // gemstoneID.
  const levels = () => GlobalData.GetBag.getItemsByType(1).map(({ dwBaseId, param1 }) => [dwBaseId, param1]);
  p.player.give({ id: FAN, cnt: 1 }, { id: HALBERD, cnt: 1 });
  // The fan was given first, so it is the first entry in the bag. The level is set on the server,
  // and settle comes after it.
  p.player.change([...p.player.bag.items().values()][0]!.i64ItemID, { gemstoneID: LEVEL });
  p.settle();
  p.open(() => p.mgr.OpenType(big, kind));
  p.step(500);
  return {
    ...p,
    levels,
    // Taps a slot, waits for the picker, then taps the cell of that kind. The pauses let the
    // windows open and close.
    pick(side: Parameters<typeof p.tap>[0], id: number) {
      p.tap(side);
      p.step(500);
      p.tap(TreasurePicker.getMe().ui.listBag.cells.find((cell) => cell.dataSource?.item.dwBaseId === id));
      p.step(500);
    },
  };
}
test('a treasure becomes another of the same level, if the price is there', () => {
  const p = begin(limitedEvents, 2, 46);
  const { ui } = MgrLBZhiHuan.getMe();
  const exchange = () => {
    p.tap(ui.btnTrans);
    p.step(500);
  };
  p.pick(ui.from, FAN);
  p.pick(ui.into, FAN); // the same again
  exchange();
  p.pick(ui.into, ZITHER);
  exchange();
  // Neither the same treasure as target nor an exchange without SWAP may change a level; three
  // lines have been shown by now.
  expect([p.lines.length, p.levels()]).toEqual([
    3,
    [
      [FAN, LEVEL],
      [HALBERD, 0],
    ],
  ]);
  p.player.give({ id: SWAP, cnt: 10 });
  p.settle();
  exchange();
  // The answer to the confirmed exchange is cut off, yet the bag must still show the zither at
  // level 5 and the price as paid.
  p.cut(() => p.tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm));
  p.step(500);
  expect([p.levels(), p.player.count(SWAP), ui.from.dataSource?.item]).toEqual([
    [
      [ZITHER, LEVEL],
      [HALBERD, 0],
    ],
    0,
    undefined,
  ]);
});
test('what has become another treasure since the question is not exchanged', () => {
  const p = begin(limitedEvents, 2, 46);
  const { ui } = MgrLBZhiHuan.getMe();
  p.player.give({ id: SWAP, cnt: 10 });
  p.settle();
  p.pick(ui.from, FAN);
  p.pick(ui.into, ZITHER);
  p.tap(ui.btnTrans);
  // Changes the kind on the server while the question is open: the item keeps its id but is no
  // longer a fan. Confirming must then bring the hint and leave all 10 of SWAP.
  p.player.change(GlobalData.GetBag.getItemByBaseId(FAN)!.i64Id, { dwBaseID: HALBERD });
  p.step(500);
  p.tap((stageMgr.GetOpenedLay('tongyongquerenkuang1')?.ui as tongyongquerenkuang1UI | undefined)?.btnConfirm);
  expect([p.lines, p.player.count(SWAP)]).toEqual([['请先选择灵宝和目标灵宝'], 10]);
});
test.each([
  ['is there', false],
  ['is lost', true],
])('a treasure gives its level to a fresh copy of the one that the event names, whether the answer %s', (_, lost) => {
  const p = begin(newHeroes, 34, 1);
  const { ui } = MgrLingBaoZhiHuanAC.getMe();
  p.pick(ui.from, FAN);
  if (lost) p.cut(() => p.tap(ui.btnTrans));
  else p.tap(ui.btnTrans);
  p.step(500);
  // Level 5 has moved from the fan to the halberd, and the slot is empty, with or without the
  // answer.
  expect([p.levels(), ui.from.dataSource?.item]).toEqual([
    [
      [FAN, 0],
      [HALBERD, LEVEL],
    ],
    undefined,
  ]);
});
