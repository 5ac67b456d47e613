// Whom the guild takes, as its leaders want it, and the notice by which it looks for members.
import { guild5UI, guild6UI } from '#gen/ui';
import { Cmd, GlobalID, GlobalRef, LT, lacks, once, ResTypeEm, send, sendOnce } from '#kit';
import { GuildPanel } from '../GuildPanel.ts';
import { ClanResult } from '../results.ts';
import { showConditions } from './conditions.ts';

export class PanelClanJoinReq extends GuildPanel<guild5UI> {
  static getMe = once(() => new PanelClanJoinReq(guild5UI));
  override cfg = { free: true };
  #chosen: ReturnType<typeof showConditions> | undefined;
  override tap = this.taps({
    btnConfirm: () => {
      const { auto: _AutoType = 0, power: combat = 0, level = 0 } = this.#chosen?.() ?? {};
      sendOnce(Cmd.setGuildAdmission, { _AutoType, combat, level });
    },
    btnRecruit: () => PanelClanRecruit.getMe().TurnOn(),
  });
  override Opened() {
    this.#chosen = showConditions(this.ui, this.guild.ClanDB);
  }
}

const MOST = 170;
const PRICE = 171;
const RISE = 172;
export class PanelClanRecruit extends GuildPanel<guild6UI> {
  static getMe = once(() => new PanelClanRecruit(guild6UI));
  override endsWithDay = true;
  override cfg = { free: true };
  /** Who has opened it again before the answer does not want another one, which would be dearer. */
  override onOpen = this.whileOpen({ '2.6:6.1': ({ dwRet }) => dwRet === ClanResult.EC_RECRUIT_SUCC && this.TurnOff() });
  override tap = this.taps({
    btnConfirm: () => {
      if (lacks(this.#price)) return;
      sendOnce(Cmd.advertiseGuild, {});
      send(Cmd.guildMembers); // the next one is dearer, as the list of members tells
      this.TurnOff();
    },
    btnCancel: () => this.TurnOff(),
  });
  /** How many notices went out today. */
  get #published() {
    return GlobalRef.PanelClanMember.memInfo?.dailyRecruit ?? 0;
  }
  get #price() {
    return { coinType: ResTypeEm.RTE_YB, cost: GlobalID.getVal(PRICE) + GlobalID.getVal(RISE) * this.#published };
  }
  override DrawUI() {
    const { title, boxCost, labFreeTip, labRestT } = this.ui;
    const price = this.#price;
    const free = price.cost <= 0;
    title.html = (free ? '' : LT('是否花费#100853') + price.cost + LT('元宝')) + LT('发布公会招募公告？');
    boxCost.dataSource = free ? undefined : price;
    labFreeTip.visible = free;
    labRestT.text = LT('今日剩余发布次数：') + Math.max(0, GlobalID.getVal(MOST) - this.#published);
  }
}
