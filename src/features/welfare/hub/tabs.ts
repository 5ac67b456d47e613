// Which tabs of the welfare window the player has come to, by their rows in the table.
import { Tplpagecontrol } from '#gen/tables';
import { GameArguments, GlobalData, row } from '#kit';

/** The table says nothing of what was missed: that has its fixed place, and only its function opens it. */
export const Tabs = { recovery: 0, leap: 3, code: 4, cards: 5, monthFunds: 6, funds: 8, baozi: 20 } as const;
/** A version that is under review has none of them. */
export function tabOffered(id: number) {
  const tpl = id ? row(Tplpagecontrol, id) : { level: 0, vip: 0 };
  const reviewed = GameArguments.args.versiontype === '1';
  return !reviewed && tpl !== undefined && GlobalData.MyLev() >= tpl.level && GlobalData.VipLev >= tpl.vip;
}
