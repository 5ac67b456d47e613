// A floor of eggs, and an egg.
import type { GoldEggEXE } from '#gen/tables';
import { cell, type IdCount, ResUtils, showIcon, showPicture, ToChinaNum } from '#kit';

export interface Egg {
  picture: string;
  /** What was in it. */
  prize: IdCount | undefined;
  /** Another one of its floor was smashed. */
  left: boolean;
  /** One of its floor is to be smashed next. */
  next: boolean;
  chosen: boolean;
  tap(): void;
}
export interface Floor {
  tpl: GoldEggEXE;
  hammer: number;
  eggs: readonly Egg[];
}
declare module '#gen/ui' {
  interface CellRecords {
    GoldEggFloorCell: Floor;
    EggCell: Egg;
  }
}
const CALLS = 11179;

cell('GoldEggFloorCell', (k, { tpl, hammer, eggs }) => {
  k.imgFloor.text = `第${ToChinaNum(tpl.floor)}层`;
  k.FloorCostIcon.itemID = hammer;
  k.FloorCostNum.text = String(tpl.costNum);
  k.listrwd.array = eggs;
});
cell('EggCell', (k, { picture, prize, left, next, chosen, tap }, self) => {
  showPicture(k.imgegg, picture);
  k.imgegg.gray = left;
  k.ctn.visible = prize !== undefined;
  if (prize) showIcon(k.ctn, prize);
  k.ImgSelect.visible = chosen;
  k.boxGlow.visible = next;
  if (next !== k.boxGlow.children.length > 0) ResUtils.playBtnEff(k.boxGlow, next ? CALLS : 0, 'texiao', true);
  self.tap = left ? undefined : tap;
});
