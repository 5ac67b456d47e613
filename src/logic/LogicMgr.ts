// The module that keeps the player's record in step with the server.
import { Cmd, type CmdIn, results } from '#gen/net';
import { TblExp, TblVIP } from '#gen/tables';
import { GlobalRef } from '#refs';
import { ESoundNames } from '../define/ClientDefine.ts';
import { ResTypeEm } from '../define/ResTypeEm.ts';
import { BASE_WEALTH, WealthDefine as W } from '../define/WealthDefine.ts';
import { clock } from '../engine/clock.ts';
import { set } from '../engine/set.ts';
import { emit, listen, type Msgs, raise } from '../frame/hub.ts';
import { CmnModuleLeader } from '../frame/modules.ts';
import { once } from '../frame/once.ts';
import { net, send } from '../net/net.ts';
import { row } from '../tables/rows.ts';
import { heroMsgs } from './entity/EntityCardMgr.ts';
import { lordMsgs } from './entity/EntityLeadrole.ts';
import { rideMsgs } from './entity/EntityManager.ts';
import { WEALTH_EVENTS } from './events.ts';
import { FlowTextUtils } from './FlowText.ts';
import { GlobalData, newRecord } from './GlobalData.ts';
import { itemMsgs } from './items.ts';
import { LoginDefine } from './logon/LoginDefine.ts';
import { PlatformInterface } from './plat/PlatformInterface.ts';
import { serverTime } from './serverTime.ts';

/** Kind of creature that players are. */
const PLAYER = 1;

/** However much changes at once, it is told once, at the end of the frame. */
const owns = () => clock.later(LogicMgr, tellOwned);
const tellOwned = () => raise('ownedChanged');

/** Applies what the server tells of the player, then raises the events by which the screens hear of it. */
export class LogicMgr extends CmnModuleLeader {
  static getMe = once(() => new LogicMgr());
  /** The role stands in the world; its features were told once. */
  m_bRoleAdded = false;
  /** The channel knows who plays. */
  m_RepedRole = false;
  /** The link that he was told by last, and the day of the server that he has heard of. */
  #link = 0;
  #day = Number.POSITIVE_INFINITY;
  /** The level that the screens have heard of; 0 before his role is known. */
  #level = 0;

  override on: Msgs = {
    '2.2': (b) => this.ResCoinChange(b),
    '2.3': (b) => this.OnVipChange(b),
    '2.22': ({ viplevel, vipexp }) => {
      GlobalData.VipExp = vipexp;
      this.OnVipChange({ dwVipLevel: viplevel });
    },
    '2.10': (b) => this.OnUpdateAbi(b),
    '2.12': (b) => this.SyncBaseInfo(b),
    '2.13': (b) => this.OnSvrSync(b),
    '2.15': (b) => this.OnSvrFeature(b),
    /** The server holds back what follows until the client is ready for it. */
    '2.47': () => {
      send(Cmd.enterGame);
      this.#catchUp();
    },
    '7.16': ({ curroundindex }) => {
      GlobalData.NowStageId = curroundindex;
    },
    '28.29': () => {
      if (serverTime.dayNumber === this.#day) serverTime.newDay();
      this.#day = serverTime.dayNumber;
    },
    // ~ `servertime` of "28.20" goes by the same clock as `dwSvrTime` of "2.12"
    '28.20': ({ servertime }) => {
      if (servertime > serverTime.now) serverTime.now = servertime; // the device's clock stands still while it sleeps
    },
    '28.34': ({ infos }) => GlobalData.UpdateStarDic(infos),
    '9.10': (b) => {
      set(GlobalData.ReChargeData, { Total: b.nMoney, Today: b.nDayMoney });
      raise('Spe_ChongZhiGengxin', b);
    },
    '13.40': ({ infos }) => {
      for (const { resid: type, value } of infos) {
        const wealth = ResTypeEm.GetVctType(type);
        if (wealth) GlobalData.CoinRes.sv(wealth, value);
        else GlobalData.coinCotainer.set(type, value);
        raise('UIE_URes', { type, value });
      }
    },
    '3.42': owns,
    UIE_URes: owns,
    UIE_MainPlayerAttChange: owns,
    UIE_ItemsInit: owns,
    UIE_ItemUpdate: owns,
    UIE_DeleteItemFinal: owns,
    ...itemMsgs,
    ...heroMsgs,
    ...lordMsgs,
    ...rideMsgs,
  };
  override InitLeader() {
    newRecord();
    for (const [cmd, field] of Object.entries(results))
      listen(cmd, (answer: Record<string, number>) => FlowTextUtils.StrErr(cmd, answer[field] ?? 0));
  }

  SyncBaseInfo(b: CmdIn['2.12']) {
    const { CoinRes } = GlobalData;
    for (const [field, type] of Object.entries(BASE_WEALTH)) CoinRes.sv(type, b[field as keyof typeof BASE_WEALTH]);
    CoinRes.sv(W.WT_YUANZHENGPOING2, b.EPVal);
    serverTime.now = b.dwSvrTime;
    serverTime.running.value = b.i64SvrRunT;
    Object.assign(GlobalData, {
      PlatStr: { platform: b.platform, zoneid: b.zoneid },
      HefuTime: b.nSvrMergeT,
      Only64ID: b.onlyid,
      ReNameTime: b.changenametime,
      BagSize: b.finalherobagsize,
      BagBuyTime: b.buyherobagcount,
      WorldLevel: b.worldlev,
      ActPGoldOpen: b.oamidasisopen,
      CreateRole: b.rolecreatetime,
      arenaWorT: b.arenamobaitime,
      CSGJSWorT: b.csgjsmobai,
    } satisfies Partial<typeof GlobalData>);
    LoginDefine.s_LoginRoleCT = b.rolecreatets;
    LoginDefine.s_DQID = b.platformid;
    if (GlobalRef.s_CardBagMgr) GlobalRef.s_CardBagMgr.maxStar = b.histopstar;
    raise('UIE_MainPlayerAttChange', b);
    if (!this.m_RepedRole) PlatformInterface.getMe().PlatEvt_PlayerInfo();
    this.m_RepedRole = true;
    this.#wake();
  }
  /** The server tells of a new day only those who are there. Whoever comes back on a later one hears of it before he is told what he has today. */
  #wake() {
    const isBack = this.#link !== net.link;
    this.#link = net.link;
    if (isBack && serverTime.dayNumber > this.#day) emit('28.29');
    this.#day = serverTime.dayNumber;
  }

  OnSvrSync(b: CmdIn['2.13']) {
    GlobalData.HefuTime = b.meragezonetime;
    GlobalData.IsHefu = b.isMeragedZone;
    GlobalData.PlatFormID = b.platid;
    serverTime.opened = b.svropendate;
  }

  /** Only the player's own role walks about in this client. */
  OnSvrFeature({ dwTmpId, feature }: CmdIn['2.15']) {
    if (!feature || feature.dwOnlyID !== LoginDefine.s_LoginOnlyID) return;
    const { role } = GlobalData;
    const before = role.feature;
    role.tmpID = dwTmpId;
    role.feature = feature;
    role.level = feature.level;
    GlobalData.CoinRes.sv(W.WT_DENGJI, feature.level);
    raise('UIE_Feature', feature);
    if (!this.m_bRoleAdded) {
      this.#level = feature.level;
      role.roleClass = feature.job;
      role.name = LoginDefine.s_LoginRoleStr;
      GlobalData.GetVipLB = row(TblVIP, feature.VIPLevel);
      raise('Spe_CreateMainRole');
      raise('UIE_VipLevChange');
      this.m_bRoleAdded = true;
    } else if (before?.btCretType === PLAYER)
      for (const [type, model] of feature.resfeature.entries())
        if (model !== before.resfeature[type]) raise('SpeChangeFeature', { id: dwTmpId, type, model, job: before.job });
  }

  ResCoinChange(b: CmdIn['2.2']) {
    const { type, finalValue } = b;
    const event = WEALTH_EVENTS[type as keyof typeof WEALTH_EVENTS];
    const resource = ResTypeEm.GetResType(type);
    GlobalData.CoinRes.sv(type, finalValue);
    if (type === W.WT_DENGJI) this.#levelUp(b);
    if (type === W.WT_GONGXIAN) raise('gradedClan');
    raise('UIE_URes', b);
    if (resource) raise('UIE_ResNum', { type: resource, value: finalValue });
    if (type === W.WT_EXP1 || type === W.WT_EXP2) raise('UIE_MainPExp', b);
    if (event) raise(event, b);
    if (type === W.WT_DENGJI) GlobalRef.s_Sound?.PlayEffVoice(ESoundNames.ESoundNames_LevUp);
    if (b.doFlyNum) FlowTextUtils.messageWealth(type, b.changed);
  }
  /** What he has risen while the link was lost is told as any other new level. */
  #catchUp() {
    const { level } = GlobalData.role;
    const changed = level - this.#level;
    if (this.#level && changed > 0) this.ResCoinChange({ type: W.WT_DENGJI, finalValue: level, changed, doFlyNum: false });
  }
  #levelUp({ finalValue: curLv, changed }: CmdIn['2.2']) {
    this.#level = curLv;
    const need = row(TblExp, curLv)?.lvlUpExp;
    GlobalData.role.level = curLv;
    if (need !== undefined) {
      GlobalData.CoinRes.sv(W.WT_EXP2, need);
      raise('UIE_MainPExp', { type: W.WT_EXP2, finalValue: need });
    }
    raise('UIE_PLevChanged', { oldLv: curLv - changed, curLv });
    PlatformInterface.getMe().PlatEvt_LevUp();
  }

  OnUpdateAbi(b: CmdIn['2.10']) {
    const { role } = GlobalData;
    GlobalData.Ability = b;
    role.cp = b.FightScore;
    role.ability = b.Ability;
    raise('UIE_AbiChange', { role });
  }
  OnVipChange({ dwVipLevel }: CmdIn['2.3']) {
    if (GlobalData.GetVipLB?.level === dwVipLevel) return;
    GlobalData.GetVipLB = row(TblVIP, dwVipLevel);
    const { role } = GlobalData;
    if (role.feature) role.feature = { ...role.feature, VIPLevel: dwVipLevel, btVipLev: dwVipLevel };
    raise('UIE_VipLevChange', { value: dwVipLevel });
  }
}
