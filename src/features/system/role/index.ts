// What every screen asks of the signed-in player.
import type { CmdIn, Id, stClanAddItem } from '#gen/net';
import type { TblVIP, TplArenaRobot } from '#gen/tables';
import { type Draft, type EntityItem, type IdCount, type Image, type Label, provide } from '#kit';
import { MgrRoleSubFun } from './MgrRoleSubFun.ts';

declare module '#refs' {
  interface Slots {
    s_SomeMgr: s_SomeMgr;
    s_VipMgr: s_VipMgr;
    LayGotEasy: LayGotEasy;
    LayGotItm: LayGotItm;
    m_TowerMgr: m_TowerMgr;
  }
  interface s_SomeMgr {
    DelWealth(type: number, label?: Label, then?: () => void): void;
    BAddItmCnt(item: number, label?: Label, then?: (count: number) => void): void;
    RDelItmCnt(item: number, label?: Label, then?: () => void): void;
    bindResEmLab(resource: number, label: Label): void;
    delResEmLab(resource: number, label: Label): void;
    GetSvrVar(key: number): number;
    SaveSvrVar(key: number, value: number): void;
    ChkPushGuid(guide: number, mark?: boolean): boolean;
    GetVCnt(privilege: number, vip?: TblVIP): number;
    readonly MaxEnergy: number;
    getValByType(type: number): number;
    GetFmtRoundValue(value: number): number;
    ToPlatName(name: string): string;
    QueryTarDetail(player: Id): void;
    QueryHandUpLv(): void;
    PlayFightGJS(answer: CmdIn['16.52']): void;
    BotIcon(bot: number): string;
    SetBotBorder(image: Image, bot: number, robot?: TplArenaRobot): void;
  }
  // needed of others
  interface s_YBShopMgr extends Panel {
    ChkRD(): void;
  }
  interface s_VipMgr extends Panel {
    ChkRD(): void;
  }
  interface LayGotEasy {
    OpenLay(items: readonly IdCount[]): void;
  }
  interface LayGotItm {
    OpenLay(items: readonly IdCount[]): void;
  }
  interface m_TowerMgr {
    /** Nothing before the tower has been heard of. */
    readonly myInfo: { readonly topfloor: number } | undefined;
  }
  interface UiEvents {
    /** The lord wears something else. */
    ItmUpdateEquip: { type: 'ItmSubInit' | 'ItmSubUpdateOrAdd' | 'ItmSubDel' | 'ItmSubWear' | 'ItmSubOff'; opItem?: EntityItem };
    UpdateBagWealth: { type: number };
    /** The player has taken another name. */
    UIE_UName: { name: string };
    UIE_EquipIni: undefined;
    UIE_EquipItem: { item: EntityItem };
    UIE_TakeOffItem: { item: EntityItem };
    /** An item is no longer shown in the bag. */
    UIE_DelItemIcon: { dwBaseId: number; item: EntityItem };
  }
  interface Notices {
    /** Items for the guild's treasury. */
    '6.55': Draft<stClanAddItem> | undefined;
    /** The player has got a gift that his channel is to hear of. */
    Spe_AddBotCard: undefined;
  }
}
provide('s_SomeMgr', MgrRoleSubFun.getMe);
