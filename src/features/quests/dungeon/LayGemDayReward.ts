// What the gem dungeon gives: each day, for chapters without a missing star, and for stars in all.
import { guanfuxuanshang3UI } from '#gen/ui';
import { type Claim, cell, claim, claimedLast, type IdCount, MgrCmn, once } from '#kit';

export interface Reward extends Claim {
  name: string;
  rwds: readonly IdCount[];
  have: number;
  need: number;
  take(): void;
}
/**
 * Only what this window reads of the dungeon. MgrGemIns hands itself over, and as these are
 * getters there, each draw sees the present state.
 */
interface Dungeon {
  readonly dayReward: readonly Reward[];
  readonly chapterRewards: readonly Reward[];
  readonly starRewards: readonly Reward[];
  readonly CurStarCnt: number;
}
/**
 * The values are positions of the tabs, and DrawUI picks its list by the same numbers, so the
 * order here, there and on the screen must agree.
 */
export enum Tab {
  Day,
  Chapters,
  Stars,
}
declare module '#gen/ui' {
  interface CellRecords {
    GemReward: Reward;
  }
}
cell('GemReward', (k, reward) => {
  const { name, rwds, have, need, take } = reward;
  k.name.text = name;
  k.labProg.text = `${have}/${need}`;
  // The bar is capped because have may exceed need: 18 stars for a reward at 6 would give 3.
  k.prog.value = Math.min(1, have / need);
  k.listRwd.array = rwds;
  claim(k.btn, reward, take);
});

export class LayGemDayReward extends MgrCmn<guanfuxuanshang3UI> {
  static getMe = once(() => new LayGemDayReward(guanfuxuanshang3UI));
  override cfg = { free: true, hideSheildTip: true };
  #dungeon: Dungeon | undefined;
  Open(dungeon: Dungeon, tab: Tab) {
    this.#dungeon = dungeon;
    if (this.TurnOn()) this.ui.tabRwd.selectedIndex = tab;
  }
  override InitLay() {
    this.ui.tabRwd.selectHandler = () => {
      this.Redraw();
      this.ui.listRwd.scrollTo(0);
    };
  }
  override DrawUI() {
    const { ui } = this;
    const dungeon = this.#dungeon;
    // No list is found before Open has set the dungeon or when no tab is chosen, and then nothing
    // is drawn.
    const rewards = dungeon && [dungeon.dayReward, dungeon.chapterRewards, dungeon.starRewards][ui.tabRwd.selectedIndex];
    if (!dungeon || !rewards) return;
    ui.labCount.text = `累计星数：${dungeon.CurStarCnt}`;
    // The daily list keeps its order, since its first entry is the one for today; the other two go
    // through claimedLast.
    ui.listRwd.array = ui.tabRwd.selectedIndex === Tab.Day ? rewards : claimedLast(rewards, (one) => one);
  }
}
