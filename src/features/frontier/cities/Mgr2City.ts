// The window of both fights over the two cities. The server says whether the player may see the war of the towns.

import { TblOperTip } from '#gen/tables';
import { shuangchengUI } from '#gen/ui';
import { askOnce, atSecond, Cmd, FunctionID, GlobalData, GlobalRef, LT, once, row, ShowLeftStrBySec, stageMgr, TabFrame } from '#kit';
import { townWar } from './schedule.ts';

/** No war, none for the player, or not now. */
const CLOSED: readonly number[] = [1, 2, 3, 4, 12, 13, 14, 15];
const NO_GUILD = 2;
const NOT_YET = 13;
/** Seconds after which the server surely knows, too. */
const MARGIN = 2;
/** With these the tab is locked; all others are about a single attack. */
export const locks = (code: number) => CLOSED.includes(code);

export class Mgr2City extends TabFrame<shuangchengUI> {
  static getMe = once(() => new Mgr2City(shuangchengUI, 'tabTable'));
  override fun = FunctionID.FID_Qdrq;
  override cfg = { noTween: true };
  /** Whether the war of the towns is open to the player, and why not. */
  CZ2 = false;
  refusal = '';
  #askedAgain = false;
  /** The player waits to be let into the war. */
  #enters: (() => void) | undefined;
  override on = this.msgs({
    '31.182': ({ thecode }) => {
      this.#decided(thecode);
      this.#enters?.();
      this.#enters = undefined;
    },
    '31.183': () => {
      if (this.#askedAgain) return;
      this.#askedAgain = true;
      this.ask();
    },
  });

  /** Whoever stays hears of its beginning and its end. */
  ask() {
    const { open, opens, closes } = townWar();
    askOnce(Cmd.townWar, {});
    if (this.isOpen) atSecond((open ? closes : opens) + MARGIN, this.untilClosed, () => this.ask(), 'war');
  }
  /** Straight to the war of the towns, or why the player may not see it. */
  enterWar() {
    this.#enters = stageMgr.uponAnswer(() => GlobalRef.s_2City.TurnOn());
    this.ask();
  }
  override Opened() {
    this.ask();
  }
  #decided(code: number) {
    if (code) {
      this.refusal =
        code === NO_GUILD && !GlobalData.MyClanName
          ? LT('您还没有加入公会，请先加入公会')
          : (row(TblOperTip, { id: `31.182.${code}` })?.desc ?? '消息待补充');
      if (!this.refusal) return;
      if (code === NOT_YET) this.refusal += `，${ShowLeftStrBySec(1000 * (townWar().opens - GlobalData.SvrSecs))}后开始`;
    }
    this.CZ2 = !locks(code);
    if (this.isOpen) this.nav?.refresh();
  }
}
