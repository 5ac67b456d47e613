// Five faiths. Each star of theirs that the player has lit strengthens all his heroes and lords.
import type { CmdIn } from '#gen/net';
import { BeliefEXE } from '#gen/tables';
import { AttrKind, type AttrPair, AttrUtils, once, row } from '#kit';

/** On each page. */
export const STARS = 6;
export enum Ask {
  Pray = 0,
  Light = 1,
  Draw = 2,
}
type Faith = CmdIn['2.149']['data'][number];

export class Faiths {
  static getMe = once(() => new Faiths());
  /** By type, as the server told them last. */
  all: readonly Faith[] = [0, 1, 2, 3, 4].map(() => ({ lev: 0, bless: 0, gotrand: false }));
}
export const faithAt = (Type: number, Lv: number) => row(BeliefEXE, { Type, Lv });
export const sum = (faiths: readonly Faith[] = []) =>
  faiths.reduce<AttrPair[]>((all, { lev }, type) => AttrKind.AddAttrsByArray(all, (lev && faithAt(type, lev)?.AttrLv) || []), []);

export function bindFaiths() {
  for (const own of ['hero', 'lord'] as const) AttrUtils.bindFuncExt(own, () => sum(Faiths.getMe().all));
  for (const shown of ['shownHero', 'shownLord'] as const)
    AttrUtils.bindFuncExt(shown, (_, { displayInfo } = {}) => sum(displayInfo?.xydata?.data));
}
