// What the signed-in player needs on many screens, and no single one owns.
import type { Id, stNoticeCode } from '#gen/net';
import { TblExp, TblMonster, type TblVIP, TplArenaRobot, TplCoin } from '#gen/tables';
import {
  device,
  FeatureUtils,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  type Image,
  type Label,
  LT,
  MessageBoxNext,
  MgrCmn,
  type Node,
  notYet,
  once,
  Parse2Itm,
  PlatformInterface,
  playerFlag,
  ResTypeEm,
  RoleHeadBox,
  raise,
  row,
  send,
  TipBox,
  ToLev,
} from '#kit';
import { Followers } from './Followers.ts';

/** Results that say nothing new. */
const QUIET: Partial<Record<string, readonly number[]>> = { '3.35': [0], '3.84': [0, 6], '2.166': [3, 4] },
  QUIET_PARAMETERS = [97, 98];
const WORN = 1,
  BAG = 3;
const GOLD = 1,
  YB = 2;

/** Answers that no screen takes for itself, amounts that labels follow, and what the server keeps for the client. */
export class MgrRoleSubFun extends MgrCmn {
  static getMe = once(() => new MgrRoleSubFun());
  #wealth = new Followers((type) => GlobalData.CoinRes.GetValue(type));
  #items = new Followers((id) => GlobalData.GetBag.GetItemCnt(id));
  #resources = new Followers((id) => ResTypeEm.GetOwnResNum(id));
  /** Small numbers that the server keeps for the account. */
  m_SvrVar = new Map<number, number>();
  /** Guides that the player has been through. */
  #question: { readonly isOpen: boolean } | undefined;
  #guides: ReadonlySet<number> = new Set();

  override on = this.msgs({
    '2.6': (result) => this.#result(result),
    '2.148': ({ alldata }) => {
      this.m_SvrVar = new Map(alldata.map((v) => [v.itemid, v.itemcount]));
    },
    '2.147': ({ key, value }) => this.m_SvrVar.set(key, value),
    '2.146': ({ guideids }) => {
      this.#guides = new Set(guideids);
    },
    '28.43': ({ infos, usebigpanel }) => {
      const items = infos.map((i) => ({ id: i.itemid, cnt: i.itemcount }));
      (usebigpanel ? GlobalRef.LayGotItm : GlobalRef.LayGotEasy)?.OpenLay(items);
    },
    '1.16': () => TipBox.STip('您的账号已在其他地方登录', () => PlatformInterface.getMe().ReloadGame(), { only: true }),
    '2.47': RoleHeadBox.UpdateInfo,
    UIE_MainPLev: RoleHeadBox.UpdateInfo,
    UIE_VipLevChange: RoleHeadBox.UpdateInfo,
    UIE_AbiChange: RoleHeadBox.UpdateInfo,
    UIE_Feature: RoleHeadBox.UpdateInfo,
    UIE_MainPExp: () => {
      RoleHeadBox.UpdateInfo();
      this.#askLevelUp();
    },

    UIE_MainPlayerAttChange: () => {
      this.#wealth.refresh();
      raise('UpdateBagWealth', { type: 0 });
    },
    UIE_URes: (changed) => {
      this.#wealth.refresh(changed?.type);
      this.#resources.refresh();
    },
    UIE_ItemsInit: () => {
      this.#items.refresh();
      raise('itemCmdUpdateBagItem', { type: 'ItmSubInit' });
    },
    UIE_ItemUpdate: ({ btPosition, item: opItem, oldItem }) => {
      if (btPosition === WORN) raise('ItmUpdateEquip', { type: 'ItmSubUpdateOrAdd', opItem });
      if (btPosition !== BAG) return;
      this.#items.refresh(opItem.dwBaseId);
      raise('itemCmdUpdateBagItem', { type: 'ItmSubUpdateOrAdd', opItem, tplID: opItem.dwBaseId, oldItem });
    },
    UIE_DeleteItemFinal: ({ dwPos, dwBaseId, item: opItem }) => {
      if (!opItem) return;
      if (dwPos === WORN) raise('ItmUpdateEquip', { type: 'ItmSubDel', opItem });
      if (dwPos !== BAG) return;
      this.#items.refresh(dwBaseId);
      raise('itemCmdUpdateBagItem', { type: 'ItmSubDel', tplID: dwBaseId, opItem });
    },
  });

  #result(result: stNoticeCode) {
    const { szCmdID, dwRet, nParam1 } = result;
    if (!QUIET_PARAMETERS.includes(nParam1) && !QUIET[szCmdID]?.includes(dwRet)) FlowTextUtils.StrErr(szCmdID, dwRet, result);
  }

  /** Has a label, or else a function, follow an amount of the player; a tap on `buy` leads to more of it. */
  AddWealth(type: number, label?: Label, buy?: Node, then?: (amount: number) => void) {
    this.#wealth.add(type, label, then);
    if (buy) buy.tap = () => this.GetResGainTip(ResTypeEm.GetResType(type));
  }
  DelWealth(type: number, label?: Label, then?: () => void) {
    this.#wealth.remove(type, label, then);
  }
  BAddItmCnt(item: number, label?: Label, then?: (count: number) => void) {
    this.#items.add(item, label, then);
  }
  RDelItmCnt(item: number, label?: Label, then?: () => void) {
    this.#items.remove(item, label, then);
  }
  bindResEmLab(resource: number, label: Label) {
    this.#resources.add(resource, label);
  }
  delResEmLab(resource: number, label: Label) {
    this.#resources.remove(resource, label);
  }
  /** Shows where more of a resource comes from. */
  GetResGainTip(resource: number) {
    const item = row(TplCoin, { id: resource })?.item,
      { s_GoldMgr, s_YBShopMgr, GetWayTip } = GlobalRef,
      shop = { [GOLD]: s_GoldMgr, [YB]: s_YBShopMgr }[resource];
    if (shop) shop.TurnOn();
    else if (item && GetWayTip) GetWayTip.openID(item);
    else notYet(ResTypeEm.GetResItemName(resource));
  }

  /** From some level on players rise when they want to: asks once for each level, unless that is put off. */
  #askLevelUp() {
    const lev = GlobalData.MyLev(),
      tpl = row(TblExp, { level: lev }),
      never = playerFlag(`handUp${lev}_`);
    if (!tpl?.hand || tpl.lvlUpExp > GlobalData.CoinRes.NowExp || never.val || this.#question?.isOpen) return;
    const names = new Map(
        LT(100210)
          .split('|')
          .map((name) => name.split('_') as [string, string]),
      ),
      later = () => {
        never.val = 1;
      };
    this.#question = MessageBoxNext.showMsg(LT(100209, names.get(String(lev)) ?? ToLev(lev), tpl.maxStore), later, () =>
      this.QueryHandUpLv(),
    );
  }

  GetSvrVar(key: number) {
    return this.m_SvrVar.get(key) ?? 0;
  }
  /** The server tells the new value; until then the old one holds. */
  SaveSvrVar(key: number, value: number) {
    send('2.147', { key, value });
  }
  /** Whether the player has been through a guide. */
  ChkPushGuid(guide: number) {
    return this.#guides.has(guide);
  }

  /** What an honoured guest of a level may do how often a day, by the number of the privilege. */
  GetVCnt(privilege: number, vip: TblVIP | undefined = GlobalData.vipTpl) {
    return vip?.privDic[privilege] ?? 0;
  }
  get MaxEnergy() {
    return GlobalData.vipTpl?.maxEnergy ?? 0;
  }
  /** How far the player has come: level, stages, floors of the tower, power. */
  getValByType(type: number) {
    const { NowStageId } = GlobalData;
    return (
      { 1: GlobalData.MyLev(), 2: NowStageId - 1, 3: GlobalRef.m_TowerMgr?.myInfo?.topfloor ?? 0, 4: GlobalData.GetFScore() }[type] ?? 0
    );
  }
  GetFmtRoundValue = Math.round;
  ToPlatName(name: string) {
    return name;
  }
  /** The answer opens the view of that player. */
  QueryTarDetail(onlyId: Id) {
    send('2.16', { onlyId });
  }
  /** Raises the player's level, where that does not go by itself. */
  QueryHandUpLv() {
    send('2.135');
  }

  BotIcon(bot: number) {
    return row(TplArenaRobot, { id: bot })?.head ?? '';
  }
  /** A robot wears the frame of his first fighter. */
  SetBotBorder(image: Image, bot: number, robot: TplArenaRobot | undefined = row(TplArenaRobot, { id: bot })) {
    if (!robot) return device.alert(LT(101100) + bot);
    const [first] = Parse2Itm(robot.card);
    FeatureUtils.setCosPortBorder(image, first && row(TblMonster, { id: first.id })?.portBorder);
  }
}
