// Who has the fragment that the player lacks.
import type { pbRTMatchTarget } from '#gen/net';
import { TblItem, TplRaiderRobot } from '#gen/tables';
import { duobao1UI } from '#gen/ui';
import { type CmdIn, cell, GlobalData, GlobalID, greyWhileAsked, LT, once, row, showPerson, TipsCmn } from '#kit';
import { buyEnergy } from './LayRaiderBuy.ts';
import { Ask, raid, Setting } from './Raid.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RobTarBox: pbRTMatchTarget & { fragment: number };
  }
}
/** Seconds until others can be looked for. */
const REFRESH_CD = 5;
const TICK = 200;

export class RobFragTip extends TipsCmn<duobao1UI, CmdIn['31.47']> {
  static getMe = once(() => new RobFragTip(duobao1UI));
  /**
   * Server seconds of the last refresh. From 0 the cooldown is long over, so the first refresh
   * need not wait.
   */
  #asked = 0;
  /**
   * Energy and the item count in this window come from 31.46 and the bag, not from 31.47, so both
   * have to redraw it.
   */
  override on = this.msgs({ itemCmdUpdateBagItem: () => this.Redraw(), '31.46': () => this.Redraw() });
  /** He may have robbed it as the link broke. */
  override onOpen = this.whileOpen({ '2.47': () => this.m_Data && raid().has(this.m_Data.pieceid) && this.TurnOff() });
  override tap = this.taps({
    btnBuyTime: buyEnergy,
    btnRefresh: () => {
      if (!this.m_Data) return;
      // Noted before the redraw, which reads it: the button greys at once instead of at the next
      // tick.
      this.#asked = GlobalData.SvrSecs;
      this.#drawRefresh();
      raid().ask(Ask.match, { param1: this.m_Data.pieceid });
    },
  });
  /**
   * False as long as there is no view to ask.
   */
  get skipBattle() {
    return this.view?.ui.checkSkip.selected ?? false;
  }
  override InitLay() {
    greyWhileAsked('fight', this.ui.listTar);
  }
  override Opened() {
    super.Opened();
    // Five looks a second keep the countdown close to the clock, and the loop ends with the
    // window.
    this.untilClosed.loop(TICK, () => this.#drawRefresh());
  }
  #drawRefresh() {
    const { btnRefresh } = this.ui;
    // Asked at 100, at 102 this gives 3 and the label ends in (3s); at 105 it gives 0 and the
    // button is free.
    const left = Math.ceil(REFRESH_CD - (GlobalData.SvrSecs - this.#asked));
    btnRefresh.disabled = left > 0;
    btnRefresh.label = LT('刷新') + (left > 0 ? `(${left}s)` : '');
  }
  override Draw({ pieceid: fragment, targetinfos }: CmdIn['31.47']) {
    const { ui } = this;
    const shown = GlobalID.getVal(Setting.shown);
    ui.labTitle.text = row(TblItem, fragment)?.name ?? '';
    // A cell gets nothing but its own entry, and robbing needs the fragment too, so it is copied
    // into each.
    ui.listTar.array = targetinfos.map((target) => ({ ...target, fragment }));
    ui.labFightTime.text = `${raid().energy}/${GlobalID.getVal(Setting.most)}`;
    ui.imgIconItem1.skin = row(TblItem, shown)?.icon ?? '';
    ui.labItemNum.text = String(GlobalData.GetBag.GetItemCnt(shown));
    this.#drawRefresh();
  }
}
cell('RobTarBox', (k, target) => {
  const { targetonlyid: player, robotid: robot, fragment } = target;
  // A robot's looks and strength come from the table. For a player there is no row, and the values
  // below fall back to what the server sent.
  const tpl = robot ? row(TplRaiderRobot, { index: robot }) : undefined;
  const rob = (count: number) => () => raid().rob({ fragment, player, robot }, count);
  showPerson(
    { imgHead: k.icon, imgBorder: k.imgBorder, labName: k.name, labCP: k.cp },
    {
      id: robot ? undefined : player,
      head: tpl?.headid ?? target.headid,
      frame: tpl?.headframe ?? target.headframeid,
      name: tpl?.name ?? target.name,
      cp: tpl?.cp ?? target.fightscore,
    },
  );
  k.lev.text = String(tpl?.lev ?? target.level);
  k.rob.tap = rob(1);
  k.robFive.tap = rob(5);
  // Five at once are offered against robots alone; a player is robbed one time per tap.
  k.robFive.visible = robot > 0;
});
