// What the tips of items offer and need.
import { type EntityItem, type IconInfo, provide } from '#kit';
import {
  CmnShopTip,
  LayBatchUseItm,
  LayChooseCnt,
  type Offer,
  RandomBoxTip,
  TipExchangeBox,
  TipSellCardSoul,
  TipsVault,
} from './counts.ts';
import { GetWayTip } from './GetWayTip.ts';
import { SItemTips, type Told } from './SItemTips.ts';
import { TipItm } from './TipItm.ts';

/**
 * Adds to Slots the names by which other code reaches these tips through GlobalRef. This is types
 * alone: a slot holds something only once provide has been called for it, so a new name needs
 * both. Inside this block a name such as SItemTips means the interface below, not the import.
 */
declare module '#refs' {
  interface Slots {
    SItemTips: SItemTips;
    TipItm: TipItm;
    GetWayTip: GetWayTip;
    RuneTips: RuneTips;
    LayGemTip: LayGemTip;
    TipSuiPian: TipSuiPian;
    SelectTips: SelectTips;
    TipLingBao: ItemTip;
    LayGodWeapon: ItemTip;
    TipEquips: ItemTip;
    LingshiTips: LingshiTips;
    Lingshitip: Lingshitip;
    YinZhangRunTips: YinZhangRunTips;
    s_CardTujianMgr: s_CardTujianMgr;
    s_Lingshidazao: ItemTip;
    /**
     * The object behind this takes the item alone, so a canOp passed through ItemTip is dropped.
     */
    TipSellCardSoul: ItemTip;
    TipsVault: ItemTip;
    TipExchangeBox: TipExchangeBox;
    LayBatchUseItm: LayBatchUseItm;
    RandomBoxTip: ItemTip;
    HeroRetTips: ItemTip;
    LayChooseCnt: LayChooseCnt;
    CmnShopTip: CmnShopTip;
    s_LingBaoInten: s_LingBaoInten;
  }
  interface SItemTips {
    /** `canOp`: the player may do something with it; `hide`: not even what each of its kind allows. */
    showTips(told: Told, canOp?: boolean, hide?: boolean): void;
    showID(item: number): void;
  }
  interface TipItm {
    openId(item: number): void;
    /**
     * For an item that can be used, canOp false leaves only the way to get it, and forVault puts
     * the vault button in place of use.
     */
    open(item: EntityItem, canOp?: boolean, forVault?: boolean): void;
  }
  interface GetWayTip {
    openID(item: number, message?: string): void;
  }
  // needed of others
  interface ItemTip {
    open(item: EntityItem, canOp?: boolean): void;
  }
  interface RuneTips {
    open(rune: Told): void;
  }
  interface LayGemTip {
    open(gem: Told, hide: boolean): void;
  }
  interface TipSuiPian extends ItemTip {}
  interface SelectTips extends ItemTip {}
  interface LingshiTips {
    open(stone: Told): void;
  }
  interface Lingshitip extends ItemTip {}
  interface YinZhangRunTips {
    open(seal: { yzwupinInfo: IconInfo['baseInfo']; yzinfo: { intenlev: number } }): void;
  }
  interface s_CardTujianMgr {
    OpenTJ(hero: number): void;
  }
  // The flag changes only the label of the button; the message sent is the same.
  interface TipExchangeBox {
    /** `composes`: it was reached as a way to make something. */
    openLay(item: EntityItem, composes: boolean): void;
  }
  interface LayBatchUseItm {
    BatchUse(item: EntityItem): void;
  }
  interface LayChooseCnt {
    Open(item: { id: number }): void;
    /**
     * Below 0 counts as 0. Open starts from this count, or from 1 if it is 0.
     */
    SetCnt(count: number): void;
  }
  interface CmnShopTip {
    open(offer: Offer, buy: (index: number, count: number) => void): void;
  }
  /** Where spirit treasures take experience. */
  interface s_LingBaoInten {
    /** How much more the treasure can take. */
    readonly expNum: number;
    /**
     * Despite its name it is told the count, and told the earlier one again when the player leaves
     * the dialog.
     */
    GetChooseCnt(count: number): void;
    UpdateBar(): void;
    DrawUI(): void;
  }
}
// A slot is given a function that yields its object. Plain objects are wrapped in one, while
// getIns and getMe are handed over uncalled.
provide('SItemTips', () => SItemTips);
provide('TipItm', TipItm.getIns);
provide('GetWayTip', GetWayTip.getMe);
provide('TipsVault', () => TipsVault);
provide('TipSellCardSoul', () => TipSellCardSoul);
provide('LayBatchUseItm', () => LayBatchUseItm);
provide('LayChooseCnt', () => LayChooseCnt);
provide('RandomBoxTip', () => RandomBoxTip);
provide('TipExchangeBox', () => TipExchangeBox);
provide('CmnShopTip', () => CmnShopTip);
