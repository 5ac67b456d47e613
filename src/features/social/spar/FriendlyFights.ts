// Friendly fights: any player can be challenged for fun.
import type { CmdIn } from '#gen/net';
import {
  ActionID,
  CommonColor as C,
  CasualEnding,
  ChatDefine,
  Cmd,
  cStr,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  html,
  LT,
  linkStr,
  MgrCmn,
  once,
  PlatformInterface,
  raise,
  sendOnce,
  type TextName,
} from '#kit';

/** So many fights can still be watched from the chat. */
const KEPT = 20;

export class FriendlyFights extends MgrCmn {
  static getMe = once(() => new FriendlyFights());
  /** By the number that their line in the chat has. */
  readonly #fights = new Map<number, CmdIn['29.22']>();
  #count = 0;
  /** The one that is shown; others may challenge the player meanwhile. */
  latest: CmdIn['29.22'] | undefined;
  override on = this.msgs({ '29.22': (fight) => this.ProcQieCuoRet(fight) });

  ProcQieCuoRet(fight: CmdIn['29.22']) {
    const { thecode, attonlyid, fightrecord: record, tardisplayinfo } = fight;
    const rival = tardisplayinfo?.simpleinfo?.myname ?? '';
    if (thecode || !record) return;
    this.#fights.set(++this.#count, fight);
    this.#fights.delete(this.#count - KEPT);
    const name = (who: string) => cStr(PlatformInterface.getMe().unSrvName(who), C.CC_P_LLan);
    const said = (id: TextName) => cStr(LT(id), C.CC_Brown_L);
    const attacker = record.leftside?.playername ?? '';
    const szChatMsg = html`${[name(attacker), said('向'), name(rival), said('发起切磋战斗，由'), name(record.win ? attacker : rival), said('获得胜利')]}${linkStr(
      cStr(LT('【点击查看】#101224'), C.CC_Lv),
      `${ActionID.FriendlyFight}?${this.#count}`,
    )}`;
    const concerns = attonlyid !== GlobalData.Only64ID;
    raise('putNInChat', { notice: { btChatType: ChatDefine.ChatDefine_ClientUse_Box, szChatMsg, concerns } });
    if (concerns) return;
    this.latest = fight;
    GlobalRef.s_HandleFight.ParseFightMsg(record);
  }
  tellResult(win: boolean) {
    const { fightrecord: record, tardisplayinfo } = this.latest ?? {};
    const rival = tardisplayinfo?.simpleinfo;
    if (!record || !rival) return GlobalRef.s_FightField.CloseRelativeLay();
    CasualEnding.getMe().open({
      win,
      rival,
      record,
      again: () => sendOnce(Cmd.sparWith, { taronlyid: rival.onlyId }, 'fight'),
      closed: () => GlobalRef.s_FightField.CloseRelativeLay(),
    });
  }
  /** Shows a fight again, and then the windows that are open now. */
  watch(number: number) {
    const record = this.#fights.get(number)?.fightrecord;
    if (record) GlobalRef.s_Video.watch(record);
    else FlowTextUtils.message('该录像已失效');
  }
}
