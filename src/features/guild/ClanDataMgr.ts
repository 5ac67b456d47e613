// The player's guild, as all features read it: its record, his post there, who would like to join, and what he gave today.
import type { CmdIn, stInviteMsg } from '#gen/net';
import {
  Cmd,
  CRedDot,
  countStanding,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  raise,
  send,
  sendOnce,
  sorted,
  WealthDefine,
  words,
} from '#kit';
import { ClanResult } from './results.ts';

/** The privilege that says how often one gives. */
const DONATIONS = 3;
/** A higher number is a higher post. */
export const ClanJobKind = {
  ...({ CJ_Normal: 0, CJ_FuTongLing: 1, CJ_TongLing: 2 } as const),
  GetNameByClanJob: words({ 0: '成员', 1: '副会长', 2: '会长' }),
};

export class ClanDataMgr extends MgrCmn {
  static getMe = once(() => new ClanDataMgr());
  #record: CmdIn['6.29'] | undefined;
  myData: CmdIn['6.36'] | undefined;
  GiveTime: CmdIn['6.90'] | undefined;
  /** Changes of the funds are told from the second one on. */
  #tellsFunds = false;
  #applicants: readonly stInviteMsg[] = [];
  /** He has asked to be out of it. */
  #leaves = false;
  /** What he is told from now on is new to him. */
  #plays = false;

  override on = this.msgs({
    '6.1': () => this.#out(),
    '2.6:6.1': ({ dwRet }) => {
      if (dwRet === ClanResult.EC_NOT_CLAN_MEMBER || (this.#leaves && !dwRet)) this.#out();
      else this.#leaves = false;
    },
    // whoever leaves by himself need not be told: he is out once the server is done with his request, and has not refused it
    '8.2': () => {
      if (!this.#leaves) return;
      this.#out();
      send(Cmd.guild); // should he be in it after all, he is told so
    },
    '6.29': (record) => {
      this.ClanData = record;
    },
    '6.36': (member) => {
      this.myData = member;
      raise('gradedClan');
    },
    // a new post may be told by the list of members alone
    '6.27': ({ msg }) => {
      const { myData } = this;
      const post = msg.find(({ onlyId }) => onlyId === GlobalData.Only64ID)?.power;
      if (!myData?.member || post === undefined || post === this.ClanPower) return;
      this.myData = { ...myData, member: { ...myData.member, btClanPower: post } };
      raise('gradedClan');
    },
    '6.8': ({ msg }) => this.#apply(msg),
    '6.37': ({ onlyId }) => this.#apply(this.#applicants.filter(({ onlyid }) => onlyid !== onlyId)),
    '2.47': () => {
      if (this.#plays && this.CalnId) send(Cmd.guild); // he may have been put out of it while he was away
      this.#plays = true;
    },
    '6.90': (times) => {
      this.GiveTime = times;
      raise('gradedClan');
    },
  });

  override MgrInit() {
    countStanding(() => {
      const { dwID, szNotice, AutoAgreeType, nLevLimit, nScoreValLimit } = this.ClanDB ?? {};
      return [dwID, szNotice, AutoAgreeType, nLevLimit, nScoreValLimit, this.ClanPower, this.MemNum, this.#applicants.length].join();
    });
  }

  get ClanData() {
    return this.#record;
  }
  set ClanData(record) {
    const id = record?.Clandb?.dwID ?? 0;
    if (this.CalnId && this.CalnId !== id) this.#out();
    const joined = !this.CalnId && id !== 0;
    const before = this.ClanDB?.i64CurrentExp;
    this.#record = record;
    this.#leaves = false;
    if (before !== undefined && record?.Clandb) this.#fundsChanged(Number(record.Clandb.i64CurrentExp) - Number(before));
    raise('gradedClan');
    if (joined) this.#enter();
  }
  get ClanDB() {
    return this.#record?.Clandb ?? undefined;
  }
  get CalnId() {
    return this.ClanDB?.dwID ?? 0;
  }
  /** Empty for a player without a guild. */
  get ClanName() {
    return this.ClanDB?.szName ?? '';
  }
  get #name() {
    return PlatformInterface.getMe().unSrvName(this.ClanName);
  }
  /** Who would like to join, the oldest first, as far as the player has a say in it. */
  get applicants() {
    return this.ClanPower === ClanJobKind.CJ_Normal ? [] : this.#applicants;
  }
  #apply(applicants: readonly stInviteMsg[]) {
    this.#applicants = sorted(applicants, ({ dwHour }) => dwHour);
    raise('gradedClan');
  }
  get GetClanLev() {
    return this.ClanDB?.dwLevel ?? 0;
  }
  get CP() {
    return this.#record?.totalScoreVal ?? 0;
  }
  get MemNum() {
    return this.#record?.nNowMember ?? 0;
  }
  get maxNum() {
    return this.#record?.nMaxMember ?? 0;
  }
  /** The player's post, -1 for none. */
  get ClanPower() {
    return this.myData?.member?.btClanPower ?? -1;
  }
  get MyContribute() {
    return GlobalData.CoinRes.GetValue(WealthDefine.WT_GONGXIAN);
  }

  /** Donations that the player may still make today. The server tells of them once he has made some. */
  get donationsLeft() {
    return Math.max(0, GlobalRef.s_SomeMgr.GetVCnt(DONATIONS) - (this.GiveTime?.nTimes ?? 0));
  }

  #fundsChanged(by: number) {
    if (!by) return;
    if (this.#tellsFunds) FlowTextUtils.message(LT(by > 0 ? '公会资金+' : '公会资金') + by);
    this.#tellsFunds = true;
  }
  /** Who waited in the list of guilds, or in the chat, sees his new one; whoever is elsewhere is told. */
  #enter() {
    const { LayClanLists, LayCreateClan, s_ChatMgr, s_ClanMgr } = GlobalRef;
    const waits = [LayClanLists, s_ChatMgr].find((panel) => panel.isOpen && panel.view?.stage);
    for (const panel of [waits, LayClanLists, LayCreateClan]) panel?.TurnOff(); // also where they wait below what they led to
    if (waits) s_ClanMgr.TurnOn();
    else if (this.#plays) FlowTextUtils.message(`您已加入公会“${this.#name}”`);
  }
  /** The player wants to be out of it, or to end it. */
  leave(dissolves: boolean) {
    if (sendOnce(dissolves ? Cmd.dissolveGuild : Cmd.leaveGuild, {})) this.#leaves = true;
  }
  #out() {
    if (this.CalnId) FlowTextUtils.message(this.#leaves ? '您已离开公会' : `您已不再是公会“${this.#name}”的成员`);
    this.dispose();
  }
  /** The player is out of his guild: its windows close when they hear of it. */
  dispose() {
    this.#record = this.myData = undefined;
    this.#applicants = [];
    this.#leaves = false;
    raise('leftClan');
    raise('gradedClan');
    GlobalRef.s_ClanMgr.TurnOff();
    GlobalRef.s_ChatMgr.ClanDispose();
    CRedDot.clearTip('RedEm_Clan1');
  }
}
