// Chooses the grand prize of a turn.
import type { CmdIn } from '#gen/net';
import { TplOptionFanPai } from '#gen/tables';
import { huodongzi141UI } from '#gen/ui';
import { Cmd, cell, FlowTextUtils, type IdCount, LT, once, rows, sendOnce, showIcon, TipsCmn, ToChinaNum } from '#kit';

interface Option {
  prize: IdCount;
  /** None while its turn has not begun. */
  left?: { now: number; of: number };
  chosen: boolean;
  choose(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTBFP: { loop: number; begun: boolean; options: readonly Option[] };
    RTBFPGrid: Option;
  }
}
/**
 * Opened with the board as it stands. A tap only moves #choice and redraws; the server hears of it
 * when btnSure is tapped, and the window closes without waiting for the answer.
 */
export class PanelOptionFanPai extends TipsCmn<huodongzi141UI, CmdIn['28.121']> {
  static getMe = once(() => new PanelOptionFanPai(huodongzi141UI));
  /** What is marked: the prize of this turn, until the player taps another. */
  #choice: IdCount | undefined;
  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnSure: () => {
      const prize = this.#choice;
      if (!prize) return FlowTextUtils.messageLocal('请先选择大奖');
      sendOnce(Cmd.flipCards, { optype: 0, bigprize: { itemid: prize.id, itemcount: prize.cnt } });
      this.TurnOff();
    },
  });
  override BeforeTurnOn() {
    const { bigprize, round = 0 } = this.m_Data ?? {};
    // Only the prizes of rounds that have begun can be marked.
    const offered = rows(TplOptionFanPai).flatMap(({ loop, bigRwds }) => (loop <= round ? bigRwds : []));
    // Must be the very object from the table, as Draw compares by identity; where the same prize
    // stands in several rounds, the latest one alone is marked.
    this.#choice = offered.findLast(({ id, cnt }) => id === bigprize?.itemid && cnt === bigprize.itemcount);
  }
  override Draw({ round, existprize }: CmdIn['28.121']) {
    const choice = this.#choice;
    this.ui.btnSure.gray = !choice;
    this.ui.lisgRwd.array = rows(TplOptionFanPai).map(({ loop, bigRwds }) => ({
      loop,
      begun: loop <= round,
      options: bigRwds.map((prize) => {
        // The third part of the entry tells how often it can be had, 1 if it is missing.
        const of = Number(prize.tplArgs?.[2] ?? 1);
        // existprize is searched by item id alone, and its index is what is left; with no entry
        // the full number stands.
        return {
          prize,
          chosen: prize === choice,
          ...(loop <= round && { left: { now: existprize.find((one) => one.prize?.itemid === prize.id)?.index ?? of, of } }),
          choose: () => {
            this.#choice = prize;
            this.DrawUI();
          },
        };
      }),
    }));
  }
}
cell('RTBFP', (k, { loop, begun, options }) => {
  k.labLoop.text = LT('第#100267') + ToChinaNum(loop) + LT(begun ? '轮#100365' : '轮（未开启）');
  k.listItem.array = options;
});
cell('RTBFPGrid', (k, { prize, left, chosen, choose }, self) => {
  showIcon(k.imgIcon, prize);
  // Zero left greys the prize out, while no left at all means a locked round; neither can be
  // chosen.
  const gone = left?.now === 0;
  k.imgLock.visible = !left;
  k.labLoop.text = left ? `剩余${left.now}/${left.of}` : '';
  k.check.visible = left !== undefined && !gone;
  k.check.selected = chosen;
  self.gray = gone;
  k.check.tap = self.tap = left && !gone ? choose : undefined;
});
