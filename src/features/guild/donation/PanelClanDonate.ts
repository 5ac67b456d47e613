// What members give to their guild, and what they get for it.
import { TplClanLevel } from '#gen/tables';
import { guild9UI } from '#gen/ui';
import { affords, buy, type Cost, cell, cStr, FlowTextUtils, html, LT, once, ResTypeEm, row, sendOnce } from '#kit';
import { GuildPanel } from '../GuildPanel.ts';

type Donation = TplClanLevel['payGet'][number];
const GOLD = 1;
const NAMES: Readonly<Record<number, 200457 | 200458 | 200459>> = { 1: 200457, 2: 200458, 5: 200459 };
const Reward = { contribution: 701005, funds: 701006 };
const LEFT = '#2d8858';
const NONE_LEFT = '#b93434';

export class PanelClanDonate extends GuildPanel<guild9UI> {
  static getMe = once(() => new PanelClanDonate(guild9UI));
  override cfg = { beside: ['s_ClanMgr'] } as const;

  override DrawUI() {
    const { ui, guild } = this;
    const { GetClanLev: level, donationsLeft: left } = guild;
    const next = row(TplClanLevel, { id: level + 1 });
    ui.listType.array = row(TplClanLevel, level)?.payGet ?? [];
    ui.labLev.text = next ? LT(102182, level, next.limit) : '';
    ui.htmlDesc.html = html`${LT(101258)}${cStr(left, left ? LEFT : NONE_LEFT)}${LT(101259)}`;
  }
  /** The last kind of donation that was made. */
  get last() {
    return this.guild.GiveTime?.nOldType ?? 0;
  }
  give({ type: nType }: Donation, price: Cost) {
    if (affords(price)) sendOnce('6.42', { nType }, '6.90', '2.6:6.1');
    else if (nType === GOLD) FlowTextUtils.messageLocal(101247);
    else FlowTextUtils.message(LT(100967, ResTypeEm.GetResItemName(ResTypeEm.RTE_YB)));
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
  const price = { coinType: type === GOLD ? ResTypeEm.RTE_JINBI : ResTypeEm.RTE_YB, cost };
  k.uptype.text = name ? `【${LT(name)}】` : '';
  k.listRwd.array = [
    { id: Reward.contribution, cnt: contribution },
    { id: Reward.funds, cnt: funds },
  ];
  k.cost.dataSource = price;
  buy(k.btnCon, { price: LT(102195), left, none: panel.last === type ? 102194 : 102195 }, () => panel.give(donation, price));
});
