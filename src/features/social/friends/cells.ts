// Rows of friends, of who wants to be one, of gifts and of blocked players.
import type { RelationInfo } from '#gen/net';
import {
  Cmd,
  CommonColor,
  cell,
  FlowTextUtils,
  GlobalRef,
  getOffTStr,
  type Image,
  type Label,
  LT,
  send,
  sendOnce,
  set,
  showPerson,
} from '#kit';
import { LayAddFriend } from './LayAddFriend.ts';
import { MgrRelation, Relation } from './MgrRelation.ts';

/**
 * Merges into the generated interface, so that the record a row receives is checked by the name of
 * its cell.
 */
declare module '#gen/ui' {
  interface CellRecords {
    /** `deletes`: friends are being let go; `invites`: they are asked into the player's team. */
    RTHYBaseCell: { who: RelationInfo; deletes: boolean; invites: boolean };
    RTHYApCell: RelationInfo;
    RTHYGift: RelationInfo;
    RTHYHei: RelationInfo;
    RTHYRec: RelationInfo;
  }
}
const { CC_Lianglv: HERE, CC_Brown_L: AWAY } = CommonColor;
const INVITE = 19;
interface Parts {
  imgHead: Image;
  imgBorder: Image;
  labLev: Label;
  labName: Label;
  labCP: Label;
  labOffT?: Label;
}
function showRelation(k: Parts, who: RelationInfo) {
  const { dwOnlyId: id, headId: head, headFrameId: frame, headFrameEndTime: frameEnds } = who;
  showPerson(k, { id, head, frame, frameEnds, lev: who.dwLevel, name: who.szName, cp: who.dwFightScore });
  // Rows without this label skip the step. An offline person shows how long ago he was here
  // instead.
  if (k.labOffT)
    set(k.labOffT, who.btState ? { text: LT('在线#100660'), color: HERE } : { text: getOffTStr(who.dwLastOnlineTime), color: AWAY });
}
cell('RTHYBaseCell', (k, { who, deletes, invites }) => {
  const friends = MgrRelation.getMe();
  const { szName, dwOnlyId, dwLevel, nSex, headId, headFrameId: headframeid } = who;
  showRelation(k, who);
  // Hidden while deleting or inviting, and once this friend has got today's gift. The log knows
  // friends by name, so the name is what is compared.
  k.btnSendGift.visible = !deletes && !invites && !friends.SendGifts(szName);
  // Handlers are assigned anew at each drawing, so a row that is used again acts for the person it
  // shows now.
  k.btnSendGift.tap = () => friends.give(szName);
  k.btnSendInvite.visible = invites;
  k.btnSendInvite.tap = () => {
    sendOnce(Cmd.team, { eType: INVITE, parm1: dwOnlyId });
    send(Cmd.team); // how the team stands now: nothing answers an invitation
    FlowTextUtils.message('邀请已发出');
    friends.TurnOff(); // back to the team, where it is seen whether he comes
  };
  k.btnPM.label = deletes ? '删除' : '私聊';
  k.btnPM.tap = () => {
    if (deletes) return friends.ConfirmDel(who);
    // He is added as a target first, because OpenPm is given only his id and the name and head
    // have to be known by then.
    GlobalRef.s_ChatMgr.ChkAddPMTar({ dwOnlyId, szName, dwLevel, nSex, headId, headframeid });
    GlobalRef.s_ChatMgr.OpenPm(dwOnlyId);
  };
});
cell('RTHYApCell', (k, who) => {
  showRelation(k, who);
  k.btnAgree.tap = () => MgrRelation.getMe().QueryAddF(Relation.applicant, who.szName, who.dwOnlyId);
  k.btnReject.tap = () => MgrRelation.getMe().QueryDelR(Relation.applicant, who.szName, who.dwOnlyId);
});
cell('RTHYGift', (k, who) => {
  const friends = MgrRelation.getMe();
  const { szName, dwOnlyId } = who;
  showRelation(k, who);
  k.btnOper.tap = () => {
    // One tap does up to three things: asks a stranger to be a friend, returns a gift if he has
    // had none today, and takes his. Each has its own limit, so a full friend list does not keep
    // the gift from being taken.
    if (!friends.IsRelationType(szName)) friends.QueryAddF(Relation.friend, szName, dwOnlyId);
    if (!friends.SendGifts(szName)) friends.give(szName);
    friends.take(szName);
  };
});
cell('RTHYHei', (k, who) => {
  showRelation(k, who);
  k.btnDel.tap = () => MgrRelation.getMe().QueryDelR(Relation.blocked, who.szName, who.dwOnlyId);
});
cell('RTHYRec', (k, who) => {
  const known = MgrRelation.getMe().IsRelationType(who.szName);
  showRelation(k, who);
  const asked = LayAddFriend.getMe().hasAsked(who);
  // Being a friend already outweighs having been asked, so the label turns from asked to added
  // when the friendship comes about; the button is disabled either way.
  set(k.btnAdd, { disabled: known || asked, label: known ? '已添加' : asked ? '已申请' : '添加' });
  k.btnAdd.tap = () => LayAddFriend.getMe().ask(who);
});
