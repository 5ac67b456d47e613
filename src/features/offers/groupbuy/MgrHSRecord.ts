// What the player has bought in the group-buy shop.
import type { CmdIn } from '#gen/net';
import { happyShopRecordUI } from '#gen/ui';
import { Cmd, cell, cStr, html, infoOf, LT, MgrCmn, momentText, once, QualityDefine, send } from '#kit';

/**
 * Shares its command with the shop window, which uses the codes 0 and 1.
 */
const LOG = 2;
type Purchase = CmdIn['28.178']['mylogs'][number];

export class MgrHSRecord extends MgrCmn<happyShopRecordUI> {
  static getMe = once(() => new MgrHSRecord(happyShopRecordUI));
  /**
   * The last answer, kept when the window closes; before the first one the total shows 0 and the
   * list is empty.
   */
  #log: CmdIn['28.178'] | undefined;
  override on = this.msgs({
    '28.178': (b) => {
      this.#log = b;
      this.Redraw();
    },
  });
  /**
   * Asks anew on each opening, since purchases may have been added. The window is drawn again when
   * the answer comes.
   */
  override Opened() {
    send(Cmd.groupShop, { code: LOG });
  }
  override DrawUI() {
    this.ui.labcount.text = String(this.#log?.totalcostYB ?? 0);
    this.ui.listLog.array = this.#log?.mylogs ?? [];
    // Reads the list that was filled just above, so it has to stay after that line.
    this.ui.imgNull.visible = !this.ui.listLog.array.length;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    HSLogCell: Purchase;
  }
}
cell('HSLogCell', (k, { logtime, costYB, itemid, itemnum }) => {
  // An item without base info still gets its line, with an empty name and the colour of quality 0.
  const { name = '', quality = 0 } = infoOf({ id: itemid, cnt: itemnum }).baseInfo ?? {};
  const goods = cStr(`${name}*${itemnum}`, QualityDefine.GetColorBigIn(quality));
  k.line.html = html`${momentText(LT('[yy].[momo].[dd]'), logtime)} ${LT('花费')}${costYB}${LT('元宝')}${LT('购买#100292')}${goods}`;
});
