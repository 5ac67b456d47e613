// One cart of somebody else: who defends it, and what robbing it brings.
import { TblEscort } from '#gen/tables';
import { junxu1UI } from '#gen/ui';
import { type CmdIn, EntityCard, fitSnugly, LT, MgrCmn, once, row, ShowPower, showPerson, showPicture, showVip, unSrvName } from '#kit';
import { Ask, escort, qualityMark } from './Escort.ts';

type Detail = NonNullable<CmdIn['31.121']['detailInfo']>;

export class ManagerEscortDetai extends MgrCmn<junxu1UI> {
  static getMe = once(() => new ManagerEscortDetai(junxu1UI));
  #target: Detail | undefined;
  override tap = this.taps({
    btnCha: () => {
      // The window closes without waiting: the fight arrives with the answer 31.119, which
      // MgrJunXu handles.
      if (this.#target) escort().ask(Ask.rob, { targetonlyid: this.#target.playeronlyid });
      this.TurnOff();
    },
  });

  open(target: Detail) {
    this.#target = target;
    // It is stored with the escort and not here because the screen after a won robbery needs it
    // when this window has long been closed. Both it and the target must be set before TurnOn(),
    // as DrawUI reads them.
    escort().tpl = row(TblEscort, { quality: target.quality });
    this.TurnOn();
  }
  override DrawUI() {
    const { ui } = this;
    const who = this.#target;
    // Before the first cart was opened there is nothing to draw.
    if (!who) return;
    showPerson(
      { imgHead: ui.imgIcon, imgBorder: ui.imgPortBorder, labName: ui.labName },
      { head: who.headid, frame: who.headframeid, name: who.playername },
    );
    ui.labLev.text = String(who.playerlev);
    ui.labCP.text = ShowPower(who.fightscore);
    ui.labClan.text = who.clanname ? unSrvName(who.clanname) : LT('无#100485');
    showVip(ui.imgVip, who.viplev);
    showPicture(ui.imgQua, qualityMark(who.quality));
    ui.boxHelper.visible = Boolean(who.assistname);
    ui.labAssistName.text = unSrvName(who.assistname);
    ui.labAssistCp.text = who.assistfightscore ? `(${LT('战力：#100495')} ${ShowPower(who.assistfightscore)})` : '';
    // A cardid of 0 is an empty place in the formation and gets no card.
    ui.listCard.array = who.cardinfos.flatMap(({ cardid, cardlev: lev }) => (cardid ? new EntityCard({ cardid, lev }) : []));
    ui.listItem.array = escort().lootOf(escort().tpl);
    // Without a daily limit the number left is infinite; both labels are hidden then, or they
    // would read "Infinity".
    ui.labTip.visible = ui.labTipCnt.visible = Number.isFinite(escort().robberiesLeft);
    ui.labTip.text = LT('今日剩余掠夺次数：');
    ui.labTipCnt.text = String(escort().robberiesLeft);
    fitSnugly(this);
  }
}
