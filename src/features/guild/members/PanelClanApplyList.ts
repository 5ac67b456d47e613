// Who would like to join the guild: its leaders say yes or no.
import type { stInviteMsg } from '#gen/net';
import { guild7UI } from '#gen/ui';
import { Cmd, cell, FeatureUtils, GlobalData, GlobalRef, LT, once, PlatformInterface, ShowPower, send, sendOnce, ToLev } from '#kit';
import { GuildPanel } from '../GuildPanel.ts';

/**
 * Only shown beside the number of applicants; this panel does not cut the list by it.
 */
const MOST = 100;

export class PanelClanApplyList extends GuildPanel<guild7UI> {
  static getMe = once(() => new PanelClanApplyList(guild7UI));
  override cfg = { free: true, hideSheildTip: true };
  /**
   * Both buttons answer everybody in the list at once; a single applicant is answered in his own
   * row.
   */
  override tap = this.taps({ btnAgree: () => this.#all(Cmd.admitToGuild), btnRefuse: () => this.#all(Cmd.refuseGuildApplicant) });

  /**
   * What is known already can be drawn at once; this asks for the present list.
   */
  override Opened() {
    send(Cmd.guildApplicants);
  }
  /** Who was taken in is to stand in the list below. */
  override Closed() {
    send(Cmd.guildMembers);
  }
  override DrawUI() {
    const { listApply, labNoApply, labAppNum, btnAgree, btnRefuse } = this.ui;
    const { applicants } = this.guild;
    const { length } = applicants;
    listApply.array = applicants;
    labAppNum.text = `${LT('申请人数：')}${length}/${MOST}`;
    labNoApply.visible = !length;
    listApply.visible = btnAgree.visible = btnRefuse.visible = length > 0;
  }
  /**
   * Sends one answer for each applicant. Nothing is asked anew here, since the panel closes and
   * `Closed` fetches the members.
   */
  #all(answer: '6.9' | '6.34') {
    for (const { onlyid } of this.guild.applicants) send(answer, { onlyid });
    this.TurnOff();
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTBAppClan: stInviteMsg;
  }
}
cell('RTBAppClan', (k, { onlyid, headId, headframe, level, szInviteName, scoreVal }) => {
  const answer = (cmd: '6.9' | '6.34') => () => {
    // `sendOnce` keeps a double tap from answering twice. Guild and applicants are asked for after
    // the answer, so that what comes back already counts it: of four applicants three are left.
    sendOnce(cmd, { onlyid });
    send(Cmd.guild);
    send(Cmd.guildApplicants);
  };
  FeatureUtils.setHeadIcon(k.imgIcon, headId);
  FeatureUtils.setCosPortBorder(k.imgBorder, headframe);
  // The player's own portrait does not react.
  k.imgIcon.tap = () => onlyid !== GlobalData.Only64ID && GlobalRef.s_SomeMgr.QueryTarDetail(onlyid);
  k.labLev.text = ToLev(level);
  k.labName.text = PlatformInterface.getMe().unSrvName(szInviteName);
  k.labCP.text = LT('战力：#100492') + ShowPower(scoreVal);
  k.btnYes.tap = answer(Cmd.admitToGuild);
  k.btnNo.tap = answer(Cmd.refuseGuildApplicant);
});
