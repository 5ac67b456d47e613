// Prizes in a ring, and a light that runs over them and stops on one that was won.
import type { Cell } from '#gen/ui';
import { BlingForYY, cell, type IdCount, type MgrCmn, ShowCoinStr, showIcon } from '#kit';
import { runLight } from './Show.ts';

/** `text` stands where others have their count. */
export interface RingPrize extends IdCount {
  text?: string;
}
declare module '#gen/ui' {
  interface CellRecords {
    ShakeCell: RingPrize;
  }
}
cell('ShakeCell', (k, { id, cnt, text = cnt > 1 ? ShowCoinStr(cnt) : '' }) => {
  showIcon(k.icon, { id, cnt: 1 });
  k.num.text = text;
  k.SelectBox.visible = k.SelectBox1.visible = false;
});

/** The marks of a run stay until the next one. */
export class Ring {
  #prizes = '';
  readonly cells: readonly Cell<'ShakeCell'>[];
  constructor(
    readonly window: MgrCmn<{ Box0: Cell<'ShakeCell'> }>,
    count: number,
  ) {
    this.cells = Array.from({ length: count }, (_, n) => window.ui[`Box${n}` as 'Box0']);
  }
  show(prizes: readonly RingPrize[]) {
    const now = JSON.stringify(prizes);
    if (now === this.#prizes) return;
    this.#prizes = now;
    for (const [n, box] of this.cells.entries()) box.dataSource = prizes[n];
  }
  /** Marks what was won, by places, and has it blink; nothing but that. */
  mark(won: readonly number[]) {
    for (const [n, box] of this.cells.entries()) {
      const { SelectBox, SelectBox1 } = box.ui;
      SelectBox.visible = false;
      SelectBox1.visible = won.includes(n);
      BlingForYY.unregister(box);
      if (SelectBox1.visible) this.window.untilClosed.blink(box);
    }
  }
  /** Stops on the first of them; the others are marked as the light passes them by. */
  run([goal = -1, ...others]: readonly number[], pace: (nth: number) => number, stopped: () => void) {
    const shown = this.cells.filter(({ dataSource }) => dataSource);
    const cells = shown.length;
    const light = (at: number, nth: number) => {
      for (const [n, { ui }] of shown.entries()) {
        ui.SelectBox.visible = n === at;
        if (nth > cells && n < at && others.includes(n)) ui.SelectBox1.visible = true;
      }
    };
    this.mark([]);
    runLight(this.window, { cells, goal, pace, light }, () => {
      this.mark([goal, ...others]);
      stopped();
    });
  }
}
