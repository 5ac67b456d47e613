// What members give to their guild, and what they get for it.
import { TplClanLevel } from '#gen/tables';
import { guild9UI } from '#gen/ui';
import { buy, Cmd, CommonColor, type Cost, cell, cStr, html, LT, lacks, once, ResTypeEm, row, sendOnce, type TextName } from '#kit';
import { GuildPanel } from '../GuildPanel.ts';

type Donation = TplClanLevel['payGet'][number];
const GOLD = 1;
const NAMES: Readonly<Record<number, TextName>> = { 1: '铜钱捐献', 2: '元宝捐献', 5: '双倍元宝捐献' };
const Reward = { contribution: 701005, funds: 701006 };
const { VIVID: LEFT, CC_Lianghong: NONE_LEFT } = CommonColor;

export class PanelClanDonate extends GuildPanel<guild9UI> {
  static getMe = once(() => new PanelClanDonate(guild9UI));
  override cfg = { beside: ['s_ClanMgr'] } as const;
  /**
   * The cells show what the player owns beside the price, so they go stale when he gains or spends
   * something with the panel open.
   */
  override onOpen = this.whileOpen({ ownedChanged: () => this.Redraw() });

  override DrawUI() {
    const { ui, guild } = this;
    const { GetClanLev: level, donationsLeft: left } = guild;
    // There is no row above the highest level, and then the line about the next level stays empty.
    const next = row(TplClanLevel, { id: level + 1 });
    // A level without a row, such as 0 for a player without a guild, gives an empty list.
    ui.listType.array = row(TplClanLevel, level)?.payGet ?? [];
    ui.labLev.text = next ? LT('公会等级：&0&级（下一级成员上限&1&人）', level, next.limit) : '';
    ui.htmlDesc.html = html`${LT('今日剩余捐献次数：')}${cStr(left, left ? LEFT : NONE_LEFT)}${LT('次#101259')}`;
  }
  /** The last kind of donation that was made. */
  get last() {
    // 0 stands for no gift yet. It is no key of NAMES, so none of the kinds named there is marked
    // as given.
    return this.guild.GiveTime?.nOldType ?? 0;
  }
  give({ type: nType }: Donation, price: Cost) {
    // The price is checked here first, so a gift that cannot be paid sends nothing to the server.
    if (!lacks(price)) sendOnce(Cmd.donateToGuild, { nType });
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    RTBJuan: Donation;
  }
}
cell('RTBJuan', (k, donation) => {
  const { type, cost, contribution, funds } = donation;
  const panel = PanelClanDonate.getMe();
  const name = NAMES[type];
  const left = panel.guild.donationsLeft;
  // Kind 1 is paid in RTE_JINBI, every other kind in RTE_YB.
  const price = { coinType: type === GOLD ? ResTypeEm.RTE_JINBI : ResTypeEm.RTE_YB, cost };
  k.uptype.text = name ? `【${LT(name)}】` : '';
  k.listRwd.array = [
    { id: Reward.contribution, cnt: contribution },
    { id: Reward.funds, cnt: funds },
  ];
  k.cost.dataSource = price;
  // With no gifts left, the kind given last reads 已捐献 and the others keep 捐献.
  buy(k.btnCon, { price: LT('捐献'), left, none: panel.last === type ? '已捐献' : '捐献' }, () => panel.give(donation, price));
});
