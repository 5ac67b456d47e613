// What the signed-in player needs on many screens, and no single one owns.
import type { CmdIn, Id, stNoticeCode } from '#gen/net';
import { TblExp, TblMonster, type TblVIP, type TplArenaRobot } from '#gen/tables';
import {
  arenaRobot,
  Cmd,
  device,
  FeatureUtils,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  type Image,
  type Label,
  LT,
  leadTo,
  MessageBoxNext,
  MgrCmn,
  type Node,
  once,
  PlatformInterface,
  playerFlag,
  ResTypeEm,
  RoleHeadBox,
  raise,
  richText,
  robotHead,
  row,
  type SrvSaveKey,
  send,
  TipBox,
  ToLev,
} from '#kit';
import type { UiEvents } from '#refs';
import { Followers } from './Followers.ts';

/** Results that say nothing new. */
const QUIET: Partial<Record<string, readonly number[]>> = { '3.35': [0], '3.84': [0, 6], '2.166': [3, 4] };
/** A draw from these pools shows by itself what it brings. */
const SHOWN_POOLS = [97, 98];
const saysNothing = ({ szCmdID, dwRet, nParam1 }: stNoticeCode) =>
  QUIET[szCmdID]?.includes(dwRet) || (szCmdID === '3.63' && dwRet === 0 && SHOWN_POOLS.includes(nParam1));
const WORN = 1;
const BAG = 3;

/** Answers that no screen takes for itself, amounts that labels follow, and what the server keeps for the client. */
export class MgrRoleSubFun extends MgrCmn {
  static getMe = once(() => new MgrRoleSubFun());
  m_BinderWealth = new Followers((type) => GlobalData.CoinRes.GetValue(type));
  m_BinderItmCnt = new Followers((id) => GlobalData.GetBag.GetItemCnt(id));
  #resources = new Followers((id) => ResTypeEm.GetOwnResNum(id));
  /** Small numbers that the server keeps for the account. */
  m_SvrVar = new Map<number, number>();
  /** Guides that the player has been through. */
  #guides = new Set<number>();
  /** The box that asks whether he wants to rise. */
  #question: { readonly isOpen: boolean } | undefined;

  override on = this.msgs({
    '2.6': (result) => saysNothing(result) || FlowTextUtils.StrErr(result.szCmdID, result.dwRet, result),
    '2.148': (b) => this.LoginResData(b),
    '2.147': (b) => this.ResData(b),
    '2.146': (b) => this.SyncGuide(b),
    '28.43': (b) => this.NewItmGot(b),
    '6.55': (gift) => gift && send(Cmd.addGuildItem, gift), // from the server it has no body, and is not sent back
    '1.16': () => this.OnOtherLogon(),
    Spe_AddBotCard: () => PlatformInterface.getMe().PlatEvt_Gift(),

    '2.47': RoleHeadBox.UpdateInfo,
    UIE_MainPLev: RoleHeadBox.UpdateInfo,
    UIE_VipLevChange: RoleHeadBox.UpdateInfo,
    UIE_AbiChange: RoleHeadBox.UpdateInfo,
    UIE_UName: RoleHeadBox.UpdateInfo,
    UIE_Feature: () => {
      RoleHeadBox.UpdateInfo();
      FeatureUtils.updateMyUIModel();
    },
    UIE_MainPExp: () => {
      RoleHeadBox.UpdateInfo();
      this.ChkLV();
    },

    UIE_MainPlayerAttChange: () => {
      this.ChkAllWealth();
      raise('UpdateBagWealth', { type: 0 });
    },
    UIE_URes: (changed) => this.UIE_OnURes(changed),
    UIE_ResNum: ({ type }) => this.#resources.refresh(type),

    UIE_ItemsInit: () => this.OnItmInit(),
    UIE_ItemUpdate: ({ btPosition, item: opItem, oldItem }) => {
      if (btPosition === WORN) raise('ItmUpdateEquip', { type: 'ItmSubUpdateOrAdd', opItem });
      if (btPosition === BAG) this.#bagChanged({ type: 'ItmSubUpdateOrAdd', opItem, tplID: opItem.dwBaseId, oldItem });
    },
    UIE_DeleteItemFinal: (b) => this.DelItmFinal(b),
    UIE_DelItemIcon: ({ dwBaseId: tplID, item: opItem }) => this.#bagChanged({ type: 'ItmSubDel', tplID, opItem }),
    UIE_EquipIni: () => raise('ItmUpdateEquip', { type: 'ItmSubInit' }),
    UIE_EquipItem: ({ item: opItem }) => {
      raise('ItmUpdateEquip', { type: 'ItmSubWear', opItem });
      GlobalRef.s_Bag.TurnOff();
    },
    UIE_TakeOffItem: ({ item: opItem }) => raise('ItmUpdateEquip', { type: 'ItmSubOff', opItem }),
  });

  OnOtherLogon() {
    TipBox.STip('您的账号已在其他地方登录', () => PlatformInterface.getMe().ReloadGame(), { only: true });
  }
  NewItmGot({ infos, usebigpanel }: CmdIn['28.43']) {
    const items = infos.map((i) => ({ id: i.itemid, cnt: i.itemcount }));
    (usebigpanel ? GlobalRef.LayGotItm : GlobalRef.LayGotEasy)?.OpenLay(items);
  }
  OnItmInit() {
    this.#bagChanged({ type: 'ItmSubInit' });
  }
  DelItmFinal({ dwPos, dwBaseId: tplID, item: opItem }: UiEvents['UIE_DeleteItemFinal']) {
    if (!opItem) return;
    if (dwPos === WORN) raise('ItmUpdateEquip', { type: 'ItmSubDel', opItem });
    if (dwPos === BAG) this.#bagChanged({ type: 'ItmSubDel', tplID, opItem });
  }
  #bagChanged(change: UiEvents['itemCmdUpdateBagItem']) {
    this.m_BinderItmCnt.refresh(change.tplID);
    raise('itemCmdUpdateBagItem', change);
  }
  ChkAllWealth() {
    this.m_BinderWealth.refresh();
    this.#resources.refresh();
  }
  /** A resource may be a kind of wealth as well. */
  UIE_OnURes(changed: UiEvents['UIE_URes']) {
    const isResource = 'value' in changed;
    this.m_BinderWealth.refresh(isResource ? ResTypeEm.GetVctType(changed.type) : changed.type);
    if (isResource) this.#resources.refresh(changed.type);
  }

  /** Has a label, or else a function, follow an amount of the player; a tap on `buy` leads to more of it. */
  AddWealth(type: number, label?: Label, buy?: Node, then?: (amount: number) => void) {
    this.m_BinderWealth.add(type, label, then);
    if (buy) buy.tap = () => leadTo(() => ResTypeEm.GetResGainTip(ResTypeEm.GetResType(type)));
  }
  DelWealth(type: number, label?: Label, then?: (amount: number) => void) {
    this.m_BinderWealth.remove(type, label, then);
  }
  BAddItmCnt(item: number, label?: Label, then?: (count: number) => void) {
    this.m_BinderItmCnt.add(item, label, then);
  }
  RDelItmCnt(item: number, label?: Label, then?: (count: number) => void) {
    this.m_BinderItmCnt.remove(item, label, then);
  }
  bindResEmLab(resource: number, label: Label) {
    this.#resources.add(resource, label);
  }
  delResEmLab(resource: number, label: Label) {
    this.#resources.remove(resource, label);
  }

  /** From some level on players rise when they want to: asks once for each level, unless that is put off. */
  ChkLV() {
    const lev = GlobalData.MyLev();
    const tpl = row(TblExp, { level: lev });
    const never = playerFlag(`handUp${lev}_`);
    if (!tpl?.hand || !row(TblExp, { level: lev + 1 }) || tpl.lvlUpExp > GlobalData.CoinRes.NowExp || never.val || this.#question?.isOpen)
      return;
    const names = new Map(
      LT('60_初出茅庐|80_小有名气|100_威震一方|120_名动天下')
        .split('|')
        .map((name) => name.split('_') as [string, string]),
    );
    const later = () => {
      never.val = 1;
    };
    this.#question = MessageBoxNext.showMsg(
      richText('当前为&0&，经验已满，可手动升至下一级。不升级时，经验最多…', names.get(String(lev)) ?? ToLev(lev), tpl.maxStore),
      later,
      () => this.QueryHandUpLv(),
    );
  }

  LoginResData({ alldata }: CmdIn['2.148']) {
    this.m_SvrVar = new Map(alldata.map((v) => [v.itemid, v.itemcount]));
  }
  ResData({ key, value }: CmdIn['2.147']) {
    this.m_SvrVar.set(key, value);
    GlobalRef.s_VipMgr.ChkRD();
    GlobalRef.s_YBShopMgr.ChkRD();
  }
  GetSvrVar(key: SrvSaveKey) {
    return this.m_SvrVar.get(key) ?? 0;
  }
  /** The server tells the new value; until then the old one holds. */
  SaveSvrVar(key: SrvSaveKey, value: number) {
    send(Cmd.saveClientValue, { key, value });
  }
  SyncGuide({ guideids }: CmdIn['2.146']) {
    this.#guides = new Set([...this.#guides, ...guideids]);
  }
  /** Whether the player has been through a guide; with `mark` he has from now on. */
  ChkPushGuid(guide: number, mark = false) {
    const had = this.#guides.has(guide);
    if (mark) this.#guides.add(guide);
    return had;
  }

  /** What a VIP level allows how often a day, by the number of the privilege. */
  GetVCnt(privilege: number, vip: TblVIP | undefined = GlobalData.GetVipLB) {
    return vip?.privDic[privilege] ?? 0;
  }
  get MaxEnergy() {
    return GlobalData.GetVipLB?.maxEnergy ?? 0;
  }
  /** How far the player has come: level, stages, floors of the tower, power. */
  getValByType(type: number) {
    const { NowStageId } = GlobalData;
    return (
      { 1: GlobalData.MyLev(), 2: Math.max(0, NowStageId - 1), 3: GlobalRef.m_TowerMgr.myInfo?.topfloor ?? 0, 4: GlobalData.GetFScore() }[
        type
      ] ?? 0
    );
  }
  GetFmtRoundValue = Math.round;
  /** A name as the server sends it; the channel takes the server's mark away where that is not to be seen. */
  ToPlatName = (name: string) => name;
  /** The answer opens the view of that player; a `far` one may be of another server. */
  QueryTarDetail(onlyId: Id, far = false) {
    raise('looksAtPlayer', onlyId);
    if (far) send(Cmd.viewAcrossServers, { onlyid: onlyId });
    else send(Cmd.viewPlayer, { onlyId });
  }
  /** Raises the player's level, where that does not go by itself. */
  QueryHandUpLv() {
    send(Cmd.raiseLevel);
  }

  /** Replays a fight of the champions' race. */
  PlayFightGJS({ fightrecord }: CmdIn['16.52']) {
    if (fightrecord) GlobalRef.s_HandleFight.ParseFightMsg(fightrecord, true);
  }

  BotIcon(bot: number) {
    const robot = arenaRobot(bot);
    return robot ? robotHead(robot) : '';
  }
  /** A robot wears the frame of his first fighter. */
  SetBotBorder(image: Image, bot: number, robot: TplArenaRobot | undefined = arenaRobot(bot)) {
    if (!robot) return device.alert(LT('找不到机器人：') + bot);
    const [first] = robot.card;
    FeatureUtils.setCosPortBorder(image, first && row(TblMonster, { id: first.id })?.portBorder);
  }
}
