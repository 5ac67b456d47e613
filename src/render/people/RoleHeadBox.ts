// The player's header on many screens: who he is, how strong, and what he owns.

import type { Cell, CellKids } from '#gen/ui';
import { GlobalRef } from '#refs';
import { ResTypeEm } from '../../define/ResTypeEm.ts';
import type { Node } from '../../engine/node.ts';
import { CellBox, fill, register } from '../../engine/scene.ts';
import { onForget } from '../../frame/once.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import { CRedDot } from '../../logic/RedDot.ts';
import { GetShopVip, LT, ShowPower, unSrvName } from '../../utils/StrUtils.ts';
import { HeadItm } from '../icons/HeadItm.ts';
import { openEntry } from '../windows/entries.ts';
import { FeatureUtils, SexKind } from './FeatureUtils.ts';

type Kids = CellKids['RoleHeadBox'];
const COIN_STEP = 180;
const GOLD = 1;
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
    const coins = Object.values(more).filter(isCoin);
    for (const node of coins) count(node, Number(node.name.replace('coin', '')));
    if (PlatformInterface.getMe().m_WX) this.#avoidMenu(coins);
    boxes.add(this);
    this.show();
    return this;
  }
  show() {
    const { ui } = this;
    const { CoinRes, name, VipLev, sex } = GlobalData;
    const known = CoinRes.Lev > 0; // he may still be on his way into the game
    ui.name.text = known ? unSrvName(name) : '';
    ui.level.text = known ? LT('&0&级', CoinRes.Lev) : '';
    ui.sex.text = LT(sex ? '男' : '女');
    ui.cp.text = LT('战力') + ShowPower(GlobalData.GetFScore());
    ui.imgExp.width = this.#full * Math.min(1, CoinRes.NowExp / CoinRes.MaxExp);
    ui.vip.text = GetShopVip(VipLev);
    SexKind.SetIconByHead(ui.head);
    FeatureUtils.setMyPortBorder(ui.imgBorder);
  }
  override destroy() {
    boxes.delete(this);
    super.destroy();
  }
  /** The mini-game shell has its own menu in the upper right corner: the counters take the second line, the power the third. */
  #avoidMenu(coins: readonly Node[]) {
    const { cp, cpBg, imgExp } = this.ui;
    const counters = this.children.filter((child) => child.scripts.some((script) => script instanceof HeadItm));
    for (const [n, node] of [...coins, ...counters].entries()) [node.x, node.y] = [cp.x + n * COIN_STEP, cp.y - 4];
    for (const node of [cp, cpBg]) {
      node.x = imgExp.x + this.#full + 10;
      node.y = imgExp.y + (imgExp.height - node.height) / 2;
      node.width = this.width - node.x;
    }
  }
}
const isCoin = (node: Node): node is Cell<'HeadCoin'> => /^coin\d+$/.test(node.name);
function count(coin: Cell<'HeadCoin'>, wealth: number) {
  const { icon, num, tip } = coin.ui;
  const resource = ResTypeEm.GetResType(wealth);
  icon.skin = ResTypeEm.GetResItemSmallIconStr(resource);
  tip.visible = false;
  if (resource === GOLD) CRedDot.DBind(tip, 'RedEm_Jinbi1');
  GlobalRef.s_SomeMgr?.AddWealth(wealth, num, coin);
}
register('RoleHeadBox', (layout) => fill(new RoleHeadBox(), layout).begin());
onForget(() => boxes.clear());
