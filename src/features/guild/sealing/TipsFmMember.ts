// Has members come to the player's team.
import type { simpleClanMember } from '#gen/net';
import { guildfengmo2UI } from '#gen/ui';
import { Cmd, cell, GlobalData, MgrCmn, once, send, sorted } from '#kit';
import { showMember } from '../members.ts';
import { Ask, Sealing } from './Sealing.ts';

declare module '#gen/ui' {
  interface CellRecords {
    FmMemInvCell: simpleClanMember;
  }
}
/** Seconds between two calls to the whole guild. */
const PAUSE = 60;

export class TipsFmMember extends MgrCmn<guildfengmo2UI> {
  static getMe = once(() => new TipsFmMember(guildfengmo2UI));
  override cfg = { free: true, hideSheildTip: true };
  /**
   * Its told says who was invited today; its own messages keep that up to date.
   */
  readonly #sealing = Sealing.getMe();
  #members: readonly simpleClanMember[] = [];
  /**
   * Server time of the last call in seconds, kept after the window closes so that reopening it
   * does not cut the pause short.
   */
  #called = 0;
  /**
   * While time is left the button is disabled and shows the seconds; at zero its own label has to
   * be put back.
   */
  readonly #pause = this.clock('btnInvite', { steps: [[0, '[ss]秒#100930']] }, (left) => {
    const { btnInvite } = this.ui;
    btnInvite.disabled = left > 0;
    if (left <= 0) btnInvite.label = '公会邀请';
  });
  override onOpen = this.whileOpen({
    '6.27': ({ msg }) => {
      // Online members come first, since -1 sorts before 0, and the stronger come first within
      // both groups.
      this.#members = sorted(
        msg.filter(({ onlyId }) => onlyId !== GlobalData.Only64ID),
        ({ online }) => -Number(online),
        ({ power }) => -power,
      );
      this.Redraw();
    },
    '6.70': () => this.Redraw(),
    gradedClan: () => this.#sealing.belongs || this.TurnOff(),
  });
  override tap = this.taps({
    btnAll: () => this.#sealing.ask(Ask.invite, { taronlyids: this.#free.map(({ onlyId }) => onlyId) }),
    btnInvite: () => {
      this.#sealing.ask(Ask.inviteAll);
      this.#called = GlobalData.SvrSecs;
      // This takes a length in milliseconds, while runTo in Opened takes a moment in server
      // seconds.
      this.#pause.run(PAUSE * 1000);
    },
  });
  /** Who is there and was not invited today. */
  get #free() {
    return this.#members.filter((one) => one.online && !this.#sealing.invited(one.onlyId));
  }
  override Opened() {
    // Drops the list of the last opening, so that old online states are not shown until the answer
    // comes.
    this.#members = [];
    send(Cmd.guildMembers);
    // Reopened 20 seconds after a call, the button still waits 40.
    this.#pause.runTo(this.#called + PAUSE);
  }
  override DrawUI() {
    this.ui.listMass.array = this.#members;
    this.ui.btnAll.disabled = !this.#free.length;
  }
}
cell('FmMemInvCell', (k, member, self) => {
  const sealing = Sealing.getMe();
  showMember(k, member, self);
  k.btnOper.disabled = sealing.invited(member.onlyId);
  k.btnOper.tap = () => sealing.ask(Ask.invite, { taronlyids: [member.onlyId] });
});
