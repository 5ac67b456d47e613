// Before some waves the player takes one of three buffs; who does not is given one.
import type { CmdIn, stBaseItemInfo } from '#gen/net';
import { TblStatus } from '#gen/tables';
import { fubenshilian5UI } from '#gen/ui';
import { Cmd, cell, clock, type EntityCard, FullFormationDef, GlobalRef, LT, lengthText, MgrCmn, once, row, send, showHero } from '#kit';

export const TIME_MS = 20_000;
const WHOLE = 10_000;

/** Each offer gets one answer, wherever the player is by then. */
export class LayChooseBuf extends MgrCmn<fubenshilian5UI> {
  static getMe = once(() => new LayChooseBuf(fubenshilian5UI));
  override cfg = { free: true, strict4Close: true, hideSheildTip: true };
  #offer: CmdIn['13.5'] | undefined;
  #ends = 0;
  #answered = false;

  override on = this.msgs({ '2.47': () => this.#askAgain() });
  /** A lost link may have taken the choice along. */
  #askAgain() {
    if (!this.#offer) return;
    this.#answered = false;
    clock.loop(500, this, this.#tick);
  }
  /** An offer has had no answer yet. */
  get waits() {
    return this.#offer !== undefined && !this.#answered;
  }
  OpenLay(offer: CmdIn['13.5']) {
    this.AutoSel(offer);
    this.TurnOn();
  }
  /** The time runs, also while nobody looks at the offer. */
  AutoSel(offer: CmdIn['13.5']) {
    if (offer === this.#offer) return;
    this.#offer = offer;
    this.#answered = false;
    this.#ends = clock.now + TIME_MS;
    clock.loop(500, this, this.#tick);
    this.#tick();
  }
  /** It counts no longer. */
  drop() {
    this.#offer = undefined;
    clock.clear(this, this.#tick);
    this.TurnOff();
  }
  /** The server would not have that choice: tells whether there is time for another one. */
  refused() {
    this.#answered = false;
    return clock.now < this.#ends;
  }
  override CanOpen() {
    return this.#offer !== undefined;
  }
  ChooseBuf(buffid: number) {
    if (!this.waits) return;
    this.#answered = true;
    send(Cmd.chooseEndlessBuff, { buffid });
  }
  #chance() {
    const all = this.#offer?.buff ?? [];
    const buff = all[Math.floor(Math.random() * all.length)];
    if (buff) this.ChooseBuf(buff.itemid);
  }
  #tick = () => {
    const left = Math.max(0, this.#ends - clock.now);
    const bar = GlobalRef.s_FunEntry.view?.ui;
    if (bar?.btnTipEndless.visible) bar.labTime.text = lengthText(LT('[ss]秒#100930'), left);
    if (this.isOpen) this.ui.htmlTime.html = LT('将在#101954') + Math.floor(left / 1000) + LT('秒后自动选择');
    if (left) return;
    clock.clear(this, this.#tick);
    this.#chance();
    this.TurnOff();
  };
  /** Closed without a choice. */
  override Closed() {
    this.#chance();
  }
  override Opened() {
    this.#tick();
  }
  override DrawUI() {
    const { ui } = this;
    const { buff = [], nextIndex = 0 } = this.#offer ?? {};
    ui.labNextIndex.text = LT('第#101952') + nextIndex + LT('关增益');
    ui.listPartner.array = GlobalRef.s_SetFormationMgr.GetHerosInType(FullFormationDef.FF_UnEnd);
    ui.listBuff.array = buff;
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    RTWJBufCell: stBaseItemInfo;
    RTWJParBox: EntityCard;
  }
}
cell('RTWJBufCell', (k, { itemid, itemcount }) => {
  const status = row(TblStatus, itemid)?.[itemcount];
  k.labName.text = status?.name ?? '';
  k.imgBuff.skin = status?.bigIcon ?? '';
  k.htmlDesc.html = status?.desc ?? '';
  k.btnChoose.tap = () => LayChooseBuf.getMe().ChooseBuf(itemid);
});
cell('RTWJParBox', (k, hero, self) => {
  const { hpnow = 0, hpMax, hprate = WHOLE } = hero.ext;
  const health = Math.min(1, hpMax ? hpnow / hpMax : hprate / WHOLE);
  showHero(k, hero, self);
  k.icon.tap = undefined; // there are twenty seconds to choose a buff
  k.proHp.value = health;
  self.gray = !health;
});
