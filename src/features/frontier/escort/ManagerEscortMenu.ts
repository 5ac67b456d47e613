// The carts of others: those that can be robbed come first.
import type { pbEscortSimpleInfo } from '#gen/net';
import { junxu5UI } from '#gen/ui';
import { cell, FlowTextUtils, GlobalData, LT, MgrCmn, once, ShowPower, showPerson, showPicture, sorted, unSrvName } from '#kit';
import { Ask, escort, qualityMark } from './Escort.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RTYBMenu: pbEscortSimpleInfo;
  }
}
const SECOND = 1000;

export class ManagerEscortMenu extends MgrCmn<junxu5UI> {
  static getMe = once(() => new ManagerEscortMenu(junxu5UI));
  override Opened() {
    // Carts that the main window has already fetched are shown as they are; the server is asked
    // only when none is left.
    if (!this.#carts.length) escort().ask(Ask.carts);
    // Carts arrive without a message, so they are counted every second, and the list is drawn anew
    // only when it has become shorter. New carts come with the redraw in MgrJunXu.
    this.untilClosed.loop(SECOND, () => this.#carts.length < this.ui.listSupportMe.array.length && this.DrawUI());
  }
  get #carts() {
    // Comparing objects is enough here, since own is taken from the same map.
    return [...escort().cars.values()].filter((cart) => cart !== escort().own && cart.escortendtick > GlobalData.SvrSecs);
  }
  override DrawUI() {
    const { listSupportMe, imgBg } = this.ui;
    // False sorts before true, so carts without a refusal lead; a silent refusal of 0 counts as
    // one too. Then the best quality comes first, and at equal quality the cart that arrives
    // soonest.
    listSupportMe.array = sorted(
      this.#carts,
      (cart) => escort().refusal(cart) !== undefined,
      ({ quality }) => -quality,
      ({ escortendtick }) => escortendtick,
    );
    imgBg.visible = !listSupportMe.array.length;
  }
}
cell('RTYBMenu', (k, cart) => {
  showPerson({ ...k, imgBorder: k.border }, { head: cart.headid, frame: cart.headframeid, name: cart.playername });
  k.levl.text = String(cart.playerlev);
  showPicture(k.imgQua, qualityMark(cart.quality));
  k.labCP.text = `${LT('战力：#100495')} ${ShowPower(cart.fightscore)}`;
  k.labAssistName.text = cart.assistname ? `[${unSrvName(cart.assistname)}]` : LT('无人协助');
  k.lootTime.visible = Number.isFinite(escort().robbableTimes(cart));
  k.lootCnt.text = String(escort().robbableTimes(cart));
  k.btnChoose.disabled = escort().refusal(cart) !== undefined;
  k.btnChoose.tap = () => {
    // Asked again, because time has passed since the cell was drawn: words are shown, 0 does
    // nothing, and undefined asks for the details.
    const refusal = escort().refusal(cart);
    if (refusal) FlowTextUtils.messageLocal(refusal);
    else if (refusal === undefined) escort().ask(Ask.detail, { targetonlyid: cart.playeronlyid });
  };
});
