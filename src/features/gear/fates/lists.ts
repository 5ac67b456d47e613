// All fate stones that the player has, and all that there are.
import { TblFate } from '#gen/tables';
import { yunshi3UI, yunshitips3UI } from '#gen/ui';
import { FunctionID, fitSnugly, isUnlocked, LT, MgrCmn, once, rows, sorted } from '#kit';
import { GetMGLb, qualityOf, TOP, wearerOf } from '../fateStones.ts';
import { MgrMingGeEquip } from './MgrMingGeEquip.ts';

/** A stone that is told by its name alone, as those that only give experience. */
const PLAIN = 600000;

export class TipMGBag extends MgrCmn<yunshitips3UI> {
  static getMe = once(() => new TipMGBag(yunshitips3UI));
  override cfg = { free: true };
  override onOpen = this.whileOpen({ '3.68': () => this.Redraw(), '3.46': () => this.Redraw() });
  override DrawUI() {
    const { BagInfo, maxsize } = MgrMingGeEquip.getMe();
    const all = MgrMingGeEquip.getMe().getAllBag();
    this.ui.listBag.array = all.map((stone) => ({ stone, way: 'all', worn: wearerOf(stone.onlyId) !== undefined }));
    this.ui.labSize.text = `${BagInfo.length}/${maxsize}`;
    fitSnugly(this);
  }
}

export class ManagerFateLibrary extends MgrCmn<yunshi3UI> {
  static getMe = once(() => new ManagerFateLibrary(yunshi3UI));
  override cfg = { free: true };
  /** Stones of two attributes are there as soon as they can be made. */
  override DrawUI() {
    const fusion = isUnlocked(FunctionID.FID_Yunshironghe);
    const lowestLast = rows(TblFate, { isLibra: 1 }).toReversed();
    const kinds = new Map(lowestLast.flatMap((tpl) => (fusion || !tpl.isRonghe ? [[tpl.fateID, tpl]] : [])));
    const stones = [...kinds.values()].map(({ fateID: baseId, level, isExpProp, name }) => ({
      stone: { baseId, level: GetMGLb(baseId, TOP) ? TOP : level, isItem: Boolean(isExpProp) || baseId === PLAIN },
      name: name + LT(isExpProp ? '经验' : '满级'),
    }));
    this.ui.FateList.array = sorted(
      stones,
      ({ stone }) => -qualityOf(stone),
      ({ stone }) => -stone.baseId,
    );
    this.ui.FateList.scrollTo(0);
    fitSnugly(this);
  }
}
