// Founds a guild.
import { TblClan } from '#gen/tables';
import { guild0UI } from '#gen/ui';
import { Cmd, FlowTextUtils, MgrCmn, ModifyEscape, once, PlatformInterface, ResTypeEm, row, sendOnce, set, TextKind } from '#kit';
import { ClanResult } from '../results.ts';
import { showConditions } from './conditions.ts';

const LONGEST_NAME = 10;
const LONGEST_NOTICE = 200;

export class LayCreateClan extends MgrCmn<guild0UI> {
  static getMe = once(() => new LayCreateClan(guild0UI));
  override cfg = { free: true };
  /**
   * Reads what is chosen at the moment it is called. It is replaced at each opening, as the boxes
   * then get new choices.
   */
  #chosen: ReturnType<typeof showConditions> | undefined;
  /**
   * The panel closes when the server confirms the founding, so a refusal leaves the entries in
   * place.
   */
  override onOpen = this.whileOpen({
    '2.6:6.1': ({ dwRet }) => dwRet === ClanResult.EC_CREATE_SUCC && this.TurnOff(),
    ownedChanged: () => this.Redraw(),
  });
  override tap = this.taps({ btnCreate: () => this.#create() });

  override InitLay() {
    const { iName, iNotice } = this.ui;
    set(iName, { restrict: '一-龥', maxChars: LONGEST_NAME });
    set(iNotice, { multiline: true, maxChars: LONGEST_NOTICE });
  }
  override BeforeTurnOn() {
    const { iName, iNotice } = this.ui;
    const { notice = [] } = row(TblClan, 1) ?? {};
    iName.text = '';
    // A random notice is proposed: with 3 of them, 0.7 gives index 2. With none, the index is 0
    // and the field stays empty.
    iNotice.text = notice[Math.floor(Math.random() * notice.length)] ?? '';
    // Called without a guild's record, so the choices begin at their lowest.
    this.#chosen = showConditions(this.ui);
  }
  override DrawUI() {
    this.ui.boxCost.dataSource = { coinType: ResTypeEm.RTE_YB, cost: row(TblClan, 1)?.reqYB ?? 0 };
  }
  #create() {
    const szClanName = this.ui.iName.text;
    const szNotice = ModifyEscape(this.ui.iNotice.text);
    // Name, notice and conditions are all read before the check begins. What is typed or chosen
    // while it runs does not get into the request, and the name sent is the one that was checked.
    const { auto: bAuto = 0, level: levLimit = 0, power: scoreValLimit = 0 } = this.#chosen?.() ?? {};
    PlatformInterface.getMe().CheckForbidStr(
      szClanName,
      (banned) => {
        if (!this.isOpen) return; // he has thought better of it
        if (banned) FlowTextUtils.messageLocal('内容含有敏感词，请重新输入');
        else sendOnce(Cmd.createGuild, { szClanName, szNotice, clanLev: 1, scoreValLimit, levLimit, bAuto });
      },
      TextKind.guildName,
    );
  }
}
