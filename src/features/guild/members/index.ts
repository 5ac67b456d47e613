/*
 * Draws the rows of the member list, opens the tip from them and registers the panel by name.
 */
import type { simpleClanMember } from '#gen/net';
import { cell, GlobalData, provide } from '#kit';
import { ClanDataMgr } from '../ClanDataMgr.ts';
import { showMember } from '../members.ts';
import { MemberTip, PanelClanMember } from './PanelClanMember.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RTBCShow: simpleClanMember;
  }
}
cell('RTBCShow', (k, member, self) => {
  showMember(k, member, self);
  // Strictly above: a deputy gets the button beside plain members, but not beside another deputy
  // or the leader.
  k.btnOper.visible = member.onlyId !== GlobalData.Only64ID && ClanDataMgr.getMe().ClanPower > member.power;
  k.btnOper.tap = () => MemberTip.getMe().open(member);
});
provide('PanelClanMember', PanelClanMember.getMe);
