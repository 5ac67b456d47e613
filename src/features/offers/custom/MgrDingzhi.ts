// A pack of which the player chooses three things.
import { TplRmb } from '#gen/tables';
import { dingzhiUI } from '#gen/ui';
import {
  ActivityDefine,
  ButtonIdDefine,
  cell,
  type IdCount,
  LT,
  leftOf,
  MgrSingleActBase,
  moneyPack,
  once,
  PackChoice,
  row,
  set,
  showIcon,
  showPack,
} from '#kit';

/**
 * The subType by which this window finds its event among the open ones.
 */
const KIND = 51;
interface Option {
  item: IdCount;
  chosen: boolean;
  /** Something else was chosen. */
  gray: boolean;
  tap: (() => void) | undefined;
}
export class MgrDingzhi extends MgrSingleActBase<dingzhiUI> {
  static getMe = once(
    () => new MgrDingzhi(dingzhiUI, { big: [ActivityDefine.AD_CUS], dot: 'RedEm_CusAct', icon: ButtonIdDefine.BID_CusAct, fresh: true }),
  );
  override cfg = { free: true, hideSheildTip: true };
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  /**
   * Takes the first open event of this kind, or undefined if there is none.
   */
  protected override choose(open: Parameters<MgrSingleActBase['choose']>[0]) {
    return open.find(({ subType }) => subType === KIND);
  }
  /** It wants attention until it was opened once, whatever else the server says. */
  protected override light() {
    this.ChkRD();
  }
  override InitLay() {
    this.ChkRD();
  }
  /**
   * The first line of the event holds the id of the pack as text. Without an event the lookup is
   * made with NaN, so those who use the result check for a missing row.
   */
  get #tpl() {
    return row(TplRmb, Number(this.act?.lines[0]?.plain));
  }
  /** The next time the player chooses anew. */
  override Closed() {
    // A new PackChoice will do: the picks outlive a single instance, as DrawUI also gets a new
    // pack each time and still finds them.
    if (this.#tpl) new PackChoice(this.#tpl).forget();
  }
  override DrawUI() {
    const { ui } = this;
    const tpl = this.#tpl;
    const pack = tpl && moneyPack(tpl.id);
    if (!tpl || !pack) return;
    const { choice } = pack;
    const { slots } = choice;
    const left = leftOf(pack) > 0;
    for (const [column, list] of [ui.rwd1, ui.rwd2, ui.rwd3].entries()) {
      // Slots are matched by their column and not by their place in the array, so a pack with
      // fewer pools hides the right list. Columns count from 0.
      const slot = slots.find((one) => one.column === column);
      list.visible = slot !== undefined;
      list.array = (slot?.pool ?? []).map((item, n) => ({
        item,
        chosen: slot?.pick === n + 1,
        gray: !left || (Boolean(slot?.pick) && slot?.pick !== n + 1),
        tap: left ? () => (choice.slots = slots.map((one) => (one === slot ? { ...one, pick: n + 1 } : one))) : undefined,
      }));
    }
    showPack({ rewards: ui.listFixed, button: ui.btnbuy, left: ui.desc }, { ...pack, rwds: tpl.rwd });
    // Has to come after showPack, which sets the button for buying and would undo this. A sold-out
    // pack keeps what showPack wrote, whatever is missing.
    if (left && choice.missing >= 0) set(ui.btnbuy, { label: LT('请选择奖励'), disabled: true });
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    DingZhiListBox: Option;
  }
}
/** The first tap chooses it, another one tells what it is. */
cell('DingZhiListBox', (k, { item, chosen, gray, tap }, self) => {
  const icon = showIcon(k.ctn, item);
  k.name.text = icon?.info?.baseInfo?.name ?? '';
  k.selectBox.visible = chosen;
  k.ctn.gray = gray;
  self.tap = chosen ? undefined : tap;
});
