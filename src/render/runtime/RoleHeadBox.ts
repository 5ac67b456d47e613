// The player's header on many screens: who he is, how strong, and what he owns.
import { TblItem, TplCoin } from '#gen/tables';
import type { Cell, CellKids } from '#gen/ui';
import { GlobalRef } from '#refs';
import type { Label } from '../../engine/controls.ts';
import type { Node } from '../../engine/node.ts';
import { CellBox, fill, register } from '../../engine/scene.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { row } from '../../tables/rows.ts';
import { ResTypeEm } from '../../utils/ResTypeEm.ts';
import { GetShopVip, LT, png, unSrvName } from '../../utils/StrUtils.ts';
import { openEntry } from '../logic/entries.ts';
import { FeatureUtils, SexKind } from './FeatureUtils.ts';

declare module '#refs' {
  interface Slots {
    s_SomeMgr: s_SomeMgr;
  }
  interface s_SomeMgr {
    /** Has a label or a function follow an amount of the player; a tap on `buy` leads to more of it. */
    AddWealth(type: number, label?: Label, buy?: Node, then?: (amount: number) => void): void;
  }
}
type Kids = CellKids['RoleHeadBox'];
const boxes = new Set<RoleHeadBox>();

export class RoleHeadBox extends CellBox<Kids> {
  /** Width of the bar when the level is full. */
  #full = 0;
  /** Every header shows the player as he is now. */
  static UpdateInfo() {
    for (const box of boxes) box.show();
  }
  begin() {
    const { head, vip, imgExp, vipNum, ...more } = this.ui;
    this.#full = imgExp.width;
    vipNum.text = '';
    head.tap = () => openEntry('head');
    vip.tap = () => openEntry('vip', 'VIP');
    for (const [name, control] of Object.entries(more)) {
      const [, wealth] = /^coin(\d+)$/.exec(name) ?? [];
      if (wealth) coin(control as Cell<'HeadCoin'>, Number(wealth));
    }
    boxes.add(this);
    this.show();
    return this;
  }
  show() {
    const { ui } = this,
      { CoinRes, name, VipLev, sex } = GlobalData;
    ui.name.text = unSrvName(name);
    ui.level.text = LT(100349, CoinRes.Lev);
    ui.sex.text = LT(sex ? 100757 : 100758);
    ui.cp.text = LT(100711) + GlobalData.GetFScore();
    ui.imgExp.width = this.#full * Math.min(1, CoinRes.NowExp / CoinRes.MaxExp);
    ui.vip.text = GetShopVip(VipLev);
    SexKind.SetIconByHead(ui.head);
    FeatureUtils.setMyPortBorder(ui.imgBorder);
  }
  override destroy() {
    boxes.delete(this);
    super.destroy();
  }
}
function coin(node: Cell<'HeadCoin'>, wealth: number) {
  const { icon, num, tip } = node.ui;
  icon.skin = png(row(TblItem, { id: row(TplCoin, { id: ResTypeEm.GetResType(wealth) })?.item ?? 0 })?.smallIcon);
  tip.visible = false;
  GlobalRef.s_SomeMgr?.AddWealth(wealth, num, node);
}
register('RoleHeadBox', (layout) => fill(new RoleHeadBox(), layout).begin());
