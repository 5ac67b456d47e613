// A fate stone in any list: tapped it tells of itself, unless the list has something else in mind.
import { cell, LT, showIcon, ToLev } from '#kit';
import { type Fate, itemOf, rowOf } from '../fateStones.ts';
import { type ShownFate, TipMingGe } from './TipMingGe.ts';

interface Listed {
  stone: Fate | ShownFate;
  way?: ShownFate['way'];
  /** In place of its level and name. */
  name?: string;
  worn?: boolean;
  chosen?: boolean;
  tap?: () => void;
}
declare module '#gen/ui' {
  interface CellRecords {
    FateGrid: Listed;
  }
}
cell('FateGrid', (k, { stone, way, name, worn = false, chosen = false, tap }, self) => {
  const { isExpProp, name: called = '' } = rowOf(stone) ?? {};
  showIcon(k.ctn, itemOf(stone));
  k.name.text = name ?? (isExpProp ? LT('经验命格#100646') : ToLev(stone.level) + called);
  k.imgisEquip.visible = worn;
  k.select.visible = chosen;
  self.tap = tap ?? (() => TipMingGe.getMe().open({ ...stone, way }));
});
