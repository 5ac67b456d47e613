import { type Counting, CountTip, type EntityItem, LT, moveItem, once } from '#kit';

/** How many of a stack go into the vault, or out of it. */
export class TipsVault extends CountTip<EntityItem> {
  static getMe = once(() => new TipsVault());

  protected override counting(item: EntityItem): Counting {
    const deed = LT(item.vaultType ? '取出' : '存放#100536');
    return {
      title: deed,
      item,
      itemTap: () => {},
      caption: LT(item.vaultType ? '取出数量：' : '存放数量：'),
      max: item.dwCount,
      start: 1,
      ok: deed,
      done: (count) => moveItem(item, count),
    };
  }
}
