// Gifts for each chapter of the hero trial: one is free, one is for sale.
import type { TplActivitySub } from '#gen/tables';
import { huodongzi21UI } from '#gen/ui';
import { buy, type Claim, cell, claim, claimedLast, leftOf, MgrActBase, moneyPack, once, type Pack, showIcon, take } from '#kit';

/** Stages of a chapter. */
const CHAPTER = 6;
interface Gift extends Claim {
  tpl: TplActivitySub;
  /** It is there as soon as the free gift is open. */
  pack: Pack | undefined;
  open: boolean;
}
export class ManagerCardPracGift extends MgrActBase<huodongzi21UI> {
  static getMe = once(() => new ManagerCardPracGift(huodongzi21UI));
  #chapter = 0;
  /** Of packs without a limit nobody else counts at once what was bought; here they are bought once. */
  #bought = new Set<number>();
  override on = this.msgs({
    '28.107': ({ nIndex }) => {
      this.#chapter = Math.floor(nIndex / CHAPTER);
      this.Redraw();
    },
    '28.14': () => this.#bought.clear(),
    '28.15': ({ packinfo }) => {
      if (packinfo?.boughttimes) this.#bought.add(packinfo.rechargeindex);
      this.Redraw();
    },
  });
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  /** Only the free gifts want attention. */
  override goals() {
    return this.act.goals().map((goal) => ({ ...goal, can: !goal.got && this.#chapter >= goal.tpl.param2 }));
  }
  override DrawUI() {
    const gifts = this.goals().map((goal) => {
      const id = goal.tpl.param1;
      const pack = moneyPack(id);
      const bought = pack?.bought || Number(this.#bought.has(id));
      return { ...goal, pack: pack && { ...pack, bought, limit: 1 }, open: goal.got || goal.can };
    });
    this.ui.listRwd.array = claimedLast(gifts, ({ got, can, pack }) => ({ got: got && !(pack && leftOf(pack)), can }));
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTHeroGift: Gift;
  }
}
cell('RTHeroGift', (k, gift) => {
  const { tpl, got, pack, open } = gift;
  const left = pack ? leftOf(pack) : 0;
  k.labDesc.html = tpl.desc;
  showIcon(k.imgIcon, tpl.rwd0[0]);
  k.imgIcon.gray = got;
  claim(k.btnFree, gift, () => take(tpl), k.tip);
  k.btnRmb.visible = pack !== undefined;
  k.listRmb.array = pack?.rwds ?? [];
  k.listRmb.gray = !left;
  if (!pack) return;
  buy(k.btnRmb, { price: String(pack.price), left }, () => pack.buy());
  k.btnRmb.disabled ||= !open;
});
