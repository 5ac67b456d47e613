// The guild's notice, as its leaders write it.
import { guild11UI } from '#gen/ui';
import { Cmd, FlowTextUtils, ModifyEscape, once, PlatformInterface, sendOnce, TextKind, translateEscapeCode } from '#kit';
import { GuildPanel } from '../GuildPanel.ts';
import { ClanResult } from '../results.ts';

export class LayClanGongGao extends GuildPanel<guild11UI> {
  static getMe = once(() => new LayClanGongGao(guild11UI));
  override cfg = { beside: ['s_ClanMgr'] } as const;
  /**
   * The notice as it stood at opening, already unescaped like the text in the field, so that #save
   * compares like with like.
   */
  #before = '';
  /**
   * Closes on the server's word and not on sending, so a refused notice stays in the field to be
   * mended.
   */
  override onOpen = this.whileOpen({ '2.6:6.1': ({ dwRet }) => dwRet === ClanResult.EC_NOTICE_SUCC && this.TurnOff() });
  override tap = this.taps({ btnEnter: () => this.#save(), btnCancel: () => this.TurnOff() });

  override InitLay() {
    this.ui.inputMsg.on('input', () => this.#count());
  }
  override Opened() {
    this.ui.inputMsg.text = this.#before = String(translateEscapeCode(this.guild.ClanDB?.szNotice ?? ''));
    this.#count();
  }
  #count() {
    const { text, maxChars } = this.ui.inputMsg;
    // Spreading counts code points: an emoji counts as 1 here, where length would give 2.
    this.ui.labNum.text = `(${[...text].length}/${maxChars})`;
  }
  #save() {
    const { text } = this.ui.inputMsg;
    const { ClanName: guildname, CalnId: guildid } = this.guild;
    // Marks this opening. The check answers later, and by then the panel may have been closed and
    // opened again; isOpen alone would not tell the two openings apart.
    const opened = this.view?.came;
    // An unchanged notice ends here, before any check or request.
    if (text === this.#before) return FlowTextUtils.messageLocal('公告内容没有修改');
    PlatformInterface.getMe().CheckForbidStr(
      text,
      (banned, checked) => {
        if (!this.isOpen || this.view?.came !== opened) return; // he has thought better of it
        if (banned) FlowTextUtils.messageLocal('公告含有敏感词，请重新输入');
        else sendOnce(Cmd.changeGuildNotice, { szNotice: ModifyEscape(checked) });
      },
      TextKind.guildNotice,
      { guildname, guildid },
    );
  }
}
