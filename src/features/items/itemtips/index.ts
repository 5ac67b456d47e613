// What the tips of items offer and need.
import { type EntityItem, provide, type Shown, TipItm } from '#kit';
import { RandomBoxTip, TipExchangeBox } from './boxes.ts';
import { CmnShopTip, LayBatchUseItm, LayChooseCnt, type ShopGoods } from './counts.ts';
import { GetWayTip } from './GetWayTip.ts';
import { type Seal, SItemTips, TipsWrapper, type Told } from './TipsWrapper.ts';

declare module '#refs' {
  interface Slots {
    SItemTips: SItemTips;
    TipsWrapper: TipsWrapper;
    TipItm: TipItm;
    LayChooseCnt: LayChooseCnt;
    CmnShopTip: CmnShopTip;
    // needed of others
    TipSuiPian: TipSuiPian;
    SelectTips: SelectTips;
    RuneTips: RuneTips;
    LayGemTip: LayGemTip;
    TipLingBao: TipLingBao;
    LayGodWeapon: LayGodWeapon;
    YinZhangRunTips: YinZhangRunTips;
    s_LingBaoInten: s_LingBaoInten;
  }
  interface SItemTips {
    /** `canOper`: the player may do something with it; `hide`: a gem or a spirit stone offers no buttons of its own. */
    showTips(told: Told, canOper?: boolean, hide?: boolean): void;
    showID(item: number): void;
    getCounterItem: typeof SItemTips.getCounterItem;
  }
  interface TipsWrapper {
    OpenTip(told: Told | undefined, canOper?: boolean, hide?: boolean): void;
    OpenYZTip(seal: Seal): void;
  }
  interface TipItm {
    openId(item: number): void;
    /** With operations, unless told. */
    open(item: Shown, canOp?: boolean): void;
    /** Without operations, unless told. */
    Open(item: Shown, canOp?: boolean): void;
  }
  interface LayChooseCnt {
    Open(item: { id: number }): void;
    SetCnt(count: number): void;
  }
  interface CmnShopTip {
    open(goods: ShopGoods): void;
  }

  interface TipSuiPian {
    Open(item: EntityItem, canOp?: boolean): void;
  }
  interface SelectTips {
    open(box: EntityItem, canOp?: boolean): void;
  }
  interface RuneTips {
    open(rune: Told): void;
  }
  interface LayGemTip {
    open(gem: Told, hide: boolean): void;
  }
  interface TipLingBao {
    Open(item: EntityItem, buttons: boolean, fromBag: boolean, hero: number, hide: boolean): void;
  }
  interface LayGodWeapon {
    Open(item: EntityItem, buttons: boolean, fromBag: boolean): void;
  }
  interface YinZhangRunTips {
    open(seal: Seal): void;
  }
  /** Where spirit treasures take experience. */
  interface s_LingBaoInten {
    /** How much more the treasure can take. */
    readonly expNum: number;
    GetChooseCnt(count: number): void;
    UpdateBar(): void;
    DrawUI(): void;
  }
}
provide('SItemTips', () => SItemTips);
provide('TipsWrapper', TipsWrapper.getMe);
provide('TipItm', TipItm.getIns);
provide('GetWayTip', GetWayTip.getMe);
provide('RandomBoxTip', RandomBoxTip.getMe);
provide('TipExchangeBox', TipExchangeBox.getMe);
provide('LayBatchUseItm', LayBatchUseItm.getMe);
provide('LayChooseCnt', LayChooseCnt.getMe);
provide('CmnShopTip', CmnShopTip.getMe);
