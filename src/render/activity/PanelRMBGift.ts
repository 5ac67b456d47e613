// The popup in which all events sell their packs.
import { xianshizi14UI } from '#gen/ui';
import { once } from '../../frame/once.ts';
import { LT } from '../../utils/StrUtils.ts';
import { fitSnugly } from '../dialogs/TipsCmn.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';
import { type Pack, soldLast } from './packs.ts';

interface Shelf {
  title: string;
  /** Asked again whenever something was bought. */
  packs: () => readonly Pack[];
  /** Words above the packs; whether they may be bought again each day, unless told. */
  desc?: string;
}
export class PanelRMBGift extends MgrCmn<xianshizi14UI> {
  static getMe = once(() => new PanelRMBGift(xianshizi14UI));
  override cfg = { free: true, hideSheildTip: true };
  #shelf: Shelf | undefined;
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw(), '28.22': () => this.Redraw() });
  open(shelf: Shelf) {
    this.#shelf = shelf;
    return this.TurnOn();
  }
  override DrawUI() {
    const { title = '', packs, desc } = this.#shelf ?? {};
    const all = packs?.() ?? [];
    this.ui.labPanelTitle.text = title;
    this.ui.labDesc.text = desc || LT(all[0]?.reset ? '购买次数每日0点重置' : '活动期间购买次数不重置');
    this.ui.listGift.array = soldLast(all);
    fitSnugly(this);
  }
}
