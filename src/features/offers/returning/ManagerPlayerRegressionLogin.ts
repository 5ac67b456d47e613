import { TplReCharge } from '#gen/tables';
import { hefuzi2UI } from '#gen/ui';
import { claimedLast, EconomySrv, once, PlatformInterface, row } from '#kit';
import { claimLine, HuiGui, type Line, ReturnPanel } from './ReturnPanel.ts';

const WEEK = 7;
const isPaid = ({ tpl }: Line) => tpl.subID > WEEK;
export const waits = ({ got, can }: Line) => can && !got;

/** A reward for each day that he comes; further ones are for sale. */
export class ManagerPlayerRegressionLogin extends ReturnPanel<hefuzi2UI> {
  static getMe = once(() => new ManagerPlayerRegressionLogin(hefuzi2UI, HuiGui.Login));
  /** Days for sale want attention until he has looked at them. */
  readonly #seen = new Set<number>();
  override InitLay() {
    this.ui.tabType.selectHandler = () => {
      this.Redraw();
      this.ChkRD();
    };
  }
  override Opened() {
    super.Opened();
    this.ui.tabType.selectedIndex = 0;
  }
  getClicked(day: number) {
    return this.#seen.has(day);
  }
  override ChkRD() {
    const lines = this.lines();
    const free = lines.some((line) => !isPaid(line) && waits(line));
    const paid = lines.some((line) => isPaid(line) && waits(line) && !this.getClicked(line.tpl.subID));
    this.tell(free || paid);
    if (!this.view) return;
    this.ui.imgTip0.visible = free;
    this.ui.imgTip1.visible = paid;
  }
  override DrawUI() {
    const selling = this.ui.tabType.selectedIndex === 1;
    const lines = this.lines().filter((line) => isPaid(line) === selling);
    this.showPicture(this.ui.imgAD);
    if (selling) for (const line of lines) if (line.can) this.#seen.add(line.tpl.subID);
    this.ui.listDays.array = claimedLast(lines, (line) => line).map(({ tpl, got, can }) => {
      const day = { day: ((tpl.subID - 1) % WEEK) + 1, rwds: tpl.rwd, got, can };
      const goods = selling ? row(TplReCharge, Number(tpl.recId)) : undefined;
      if (!goods) return { ...day, take: () => claimLine(tpl) };
      return { ...day, price: PlatformInterface.getMe().RmbDesc(goods.needMoney), take: () => void EconomySrv.gotoPrepay(goods) };
    });
  }
}
