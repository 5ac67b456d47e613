// Sends a cart: alone, or guarded by somebody of the player's guild.
import type { Id, simpleClanMember } from '#gen/net';
import { TplFuncOpen } from '#gen/tables';
import { junxu2UI } from '#gen/ui';
import { Cmd, type CmdIn, cell, FunctionID, GlobalData, LT, MgrCmn, once, row, ShowPower, send, showPerson, sorted } from '#kit';
import { Ask, escort } from './Escort.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RTYBHelp: simpleClanMember;
  }
}
export class ManagerEscortClanHelp extends MgrCmn<junxu2UI> {
  static getMe = once(() => new ManagerEscortClanHelp(junxu2UI));
  #members: readonly simpleClanMember[] = [];
  override onOpen = this.whileOpen({
    '6.27': (told) => this.#sync(told),
    '31.122': ({ curescortqua }) => curescortqua && this.TurnOff(), // it is on its way
  });
  override tap = this.taps({ btnChoose: () => this.send() });

  override Opened() {
    // Last time's members are dropped, for they may be guarding another cart by now. The list
    // stays empty until 6.27 comes.
    this.#members = [];
    send(Cmd.guildMembers);
  }
  /**
   * The name is kept only if ask() gives something true, and setOut() later writes it on the cart.
   * Sending alone passes '', which clears the name of an earlier guard.
   */
  send(helper = '', more: { targetonlyid?: Id } = {}) {
    if (escort().ask(Ask.start, more)) escort().helper = helper;
  }
  /** Whoever is old enough to send carts himself. */
  #sync({ msg }: CmdIn['6.27']) {
    const level = row(TplFuncOpen, FunctionID.FID_Junxu)?.dwOpenLevel ?? 0;
    // The strongest come first; being free counts only between members of equal strength. If the
    // level is not known it is 0, and everybody but the player himself passes.
    this.#members = sorted(
      msg.filter(({ onlyId, cretlevel }) => onlyId !== GlobalData.Only64ID && cretlevel >= level),
      ({ fightscore }) => -fightscore,
      ({ inescortassit }) => inescortassit,
    );
    this.Redraw();
  }
  override DrawUI() {
    this.ui.listSupportMe.array = this.#members;
    this.ui.imgBg.visible = !this.#members.length;
  }
}
cell('RTYBHelp', (k, { onlyId, cretName, cretlevel, headId, headframeId, fightscore, inescortassit }) => {
  showPerson({ ...k, imgBorder: k.border }, { head: headId, frame: headframeId, name: cretName });
  k.levl.text = String(cretlevel);
  k.labCP.text = `${LT('战力：#100495')} ${ShowPower(fightscore)}`;
  k.labJob.text = inescortassit ? '护送中' : '空闲';
  k.btnChoose.disabled = inescortassit;
  k.btnChoose.tap = () => {
    ManagerEscortClanHelp.getMe().send(cretName, { targetonlyid: onlyId });
    // Choosing a guard closes the window at once, while sending alone leaves it open until the
    // server has agreed.
    ManagerEscortClanHelp.getMe().TurnOff();
  };
});
