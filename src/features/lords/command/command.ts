// Heroes whom the lords command: the best of them strengthen every lord, and the level of the command all who fight.
import type { CmdIn, Id } from '#gen/net';
import { TblTongYu } from '#gen/tables';
import { type AttrPair, AttrUtils, BagUpgradeDefine, CardUtils, EntityCardMgr, GlobalID, once, row, sorted, upgradeStep } from '#kit';

type Record = NonNullable<CmdIn['2.152']['info']>;
/** The global value that tells how many places count for each attribute. */
const BEST = 795;
const WHOLE = 10_000;

/** As the server tells it; nothing before the player has it. */
export class Command {
  static getMe = once(() => new Command());
  info: Record | undefined;
  get lev() {
    return this.info?.lev ?? 0;
  }
  get heroes() {
    return (this.info?.syscons ?? []).map(({ cardoid }) => EntityCardMgr.getMe().getCard(cardoid) ?? null);
  }
  has(hero: Id) {
    return hero !== 0 && (this.info?.syscons.some(({ cardoid }) => cardoid === hero) ?? false);
  }
}
/** Who has come under command, or is free again. */
export function moved(before: Record | undefined, now: Record) {
  const [was, is] = [before?.syscons ?? [], now.syscons].map((places) => places.map(({ cardoid }) => cardoid));
  return [...was!, ...is!].filter((hero) => hero && was!.includes(hero) !== is!.includes(hero));
}
export const level = (lev: number) => row(TblTongYu, { level: lev });
export const step = (lev: number) => upgradeStep(BagUpgradeDefine.LordTY, lev);
/** Of each attribute the average of the best places, as far as the level lets the lords have it. */
export function lordBonus({ lev, syscons }: Pick<Record, 'lev' | 'syscons'>): AttrPair[] {
  const ratio = level(lev)?.ratio ?? 0;
  const most = GlobalID.getVal(BEST);
  const all = syscons.flatMap(({ attrs }) => attrs).filter(({ attrtype, attrvalue }) => attrtype && attrvalue);
  if (!ratio) return [];
  return [...new Set(all.map(({ attrtype }) => attrtype))].map((type) => {
    const best = sorted(
      all.filter(({ attrtype }) => attrtype === type),
      ({ attrvalue }) => -attrvalue,
    ).slice(0, most);
    const sum = best.reduce((total, { attrvalue }) => total + attrvalue, 0);
    return { type, value: Math.floor((sum / most) * (ratio / WHOLE)) };
  });
}
export function bindCommand() {
  AttrUtils.bindFuncExt('hero', (hero, { pre = false } = {}) => {
    const { lev } = Command.getMe();
    return lev && (pre || CardUtils.getMe().IsInFormation(hero)) ? (level(lev)?.attr ?? []) : [];
  });
  AttrUtils.bindFuncExt('lord', () => lordBonus(Command.getMe().info ?? { lev: 0, syscons: [] }));
  AttrUtils.bindFuncExt('shownHero', (_, { displayInfo } = {}) => level(displayInfo?.leadcardinfo?.tongyu?.lev ?? 0)?.attr ?? []);
  AttrUtils.bindFuncExt('shownLord', (_, { displayInfo } = {}) => lordBonus(displayInfo?.leadcardinfo?.tongyu ?? { lev: 0, syscons: [] }));
}
