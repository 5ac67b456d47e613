// Which tabs of the welfare window the player has come to, by their rows in the table.
import { Tplpagecontrol } from '#gen/tables';
import { GlobalData, row } from '#kit';

export const Tabs = { leap: 3, code: 4, cards: 5, monthFunds: 6, funds: 8, recovery: 9, baozi: 20 } as const;
export function tabOffered(id: number) {
  const { level = 0, vip = 0 } = row(Tplpagecontrol, id) ?? {};
  return GlobalData.MyLev() >= level && GlobalData.VipLev >= vip;
}
