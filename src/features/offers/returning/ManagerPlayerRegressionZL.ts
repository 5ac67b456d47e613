// The pass of players who have come back: points for daily and weekly tasks, a reward for each level.
import { Cmd, type CmdIn } from '#gen/net';
import { GlobalRef, once, Pass, PassPage, ResTypeEm, send, tasksOf, WealthDefine } from '#kit';
import { claimLine, endOf, HuiGui, linesOf } from './ReturnPanel.ts';

const TYPE = 8;
const TASKS = 78;

/**
 * Extends PassPage and not ReturnPanel, so it does here what that base does for the other tabs: it
 * asks on opening, keeps the answer for its own type, and passes its dot on to the window.
 */
export class ManagerPlayerRegressionZL extends PassPage {
  static getMe = once(() => new ManagerPlayerRegressionZL());
  #detail: CmdIn['28.130'] | undefined;
  constructor() {
    const pass = new Pass(TYPE, WealthDefine.WT_PLAYERZHANLING);
    super(
      { father: 's_HuiGui', box: 'boxContent', tag: 'pass' },
      {
        pass: () => pass,
        help: '1、完成每日和每周任务可获得战令积分，积分达到要求即可领取奖…',
        dots: [],
        tasks: [tasksOf(TASKS, 1), tasksOf(TASKS, 2)],
        endsForGood: true,
        // Reads the field at each call, so it follows the latest answer and must not be called
        // before super has returned. Without an answer the start counts as 0, and the end lies far
        // in the past.
        ends: () => endOf(HuiGui.ZhanLing, this.#detail?.starttime),
        // The first row is the offer: param1 is the cost and its first reward the points. Without
        // either there is no sale.
        sale: () => {
          const tpl = linesOf(HuiGui.ZhanLing)[0];
          const [item] = tpl?.rwd ?? [];
          if (!tpl || !item) return undefined;
          return {
            price: { coinType: ResTypeEm.RTE_YB, cost: tpl.param1 },
            points: item,
            buy: () => claimLine(tpl),
          };
        },
      },
    );
  }
  override onOpen = this.whileOpen({
    '28.130': (b) => {
      // The other tabs are answered by the same message, so foreign types are dropped.
      if (b.type !== HuiGui.ZhanLing) return;
      this.#detail = b;
      this.Redraw();
    },
  });
  get IsPayRewardAV() {
    return this.pass?.bought === true;
  }
  override Opened() {
    super.Opened();
    send(Cmd.returnEvent, { type: HuiGui.ZhanLing });
  }
  override ChkRD() {
    GlobalRef.s_HuiGui.setSubActTip(HuiGui.ZhanLing, this.waits);
  }
}
