// Formation arts: a lord's art strengthens all who fight under him. All arts have one level.
import { TplCircleLev, type TplRelicCircle } from '#gen/tables';
import {
  AttrKind,
  type AttrPair,
  AttrUtils,
  BagUpgradeDefine,
  CardUtils,
  EntityLeadroleMgr,
  GlobalRef,
  LT,
  MAIN,
  once,
  row,
  ToGrade,
  upgradeStep,
} from '#kit';

/** What the player has made of his arts. */
export class Arts {
  static getMe = once(() => new Arts());
  lev = 1;
  exp = 0;
  actzhenfatype: readonly number[] = [];
}
export const artAt = (art: number, lev: number) => row(TplCircleLev, { id: art, lev });
export const artStep = (lev: number) => upgradeStep(BagUpgradeDefine.ZHENFA, lev);
/** How many steps of a level are done. */
export const stepsIn = (lev: number, exp: number) => Math.floor(exp / (artStep(lev)?.tpl.exp || Number.POSITIVE_INFINITY));
/** What an art gives at a level, after some steps towards the next one. */
export const CalcAbis = ({ attr, attrProg }: TplCircleLev, steps: number) =>
  AttrKind.AddAttrsByArray([...attr], AttrKind.GetScaledAttrArray(attrProg, steps));
/** The last level has no steps. */
export function artAttrs(art: number, lev: number, exp: number) {
  const now = artAt(art, lev);
  return now ? CalcAbis(now, artAt(art, lev + 1) ? stepsIn(lev, exp) : 0) : [];
}
/** With the rank of the skill that comes with it. */
export function fullName({ id, name }: TplRelicCircle, lev: number) {
  const { skillCard, skillLord } = artAt(id, lev) ?? {};
  const rank = (skillCard ?? skillLord)?.cnt;
  return rank ? `${name}·${ToGrade(rank)}` : name;
}
export const useLabel = (worn: number) => LT(worn ? '更换' : '使用');

export function bindArts() {
  AttrUtils.bindFuncExt('hero', (hero, { fmt = MAIN, lordID, pre = false } = {}): readonly AttrPair[] => {
    const lord = lordID || GlobalRef.s_FormationMgr.GetLord(fmt) || 0;
    const { m_ZhenFa = 0 } = EntityLeadroleMgr.getMe().findEntity(lord) ?? {};
    const { lev, exp } = Arts.getMe();
    return m_ZhenFa && (pre || CardUtils.getMe().IsInFormation(hero, fmt)) ? artAttrs(m_ZhenFa, lev, exp) : [];
  });
  AttrUtils.bindFuncExt('shownHero', (_, { displayInfo } = {}): readonly AttrPair[] => {
    const leading = displayInfo?.formationgws[0]?.godweaponindex;
    const { zhenfatype = 0 } = displayInfo?.leadcardinfo?.godweapons.find(({ index }) => index === leading) ?? {};
    return displayInfo?.zhenfalev && zhenfatype ? artAttrs(zhenfatype, displayInfo.zhenfalev, displayInfo.zhenfaexp) : [];
  });
}
