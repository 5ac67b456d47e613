// What particular modes do when one of their fights is over.
import { GlobalRef } from '#refs';
import { InsMapType } from '../../../define/BattleDefine.ts';
import { GlobalID } from '../../../logic/GlobalData.ts';
import { playerValue } from '../../../utils/LHelp.ts';

/** From this floor on, the trial tower goes on by itself. */
const PRACTICE_FLOOR = 598;
const STAR_TAB = 1;

/** The floor that follows a victory in a tower; nothing at its top, or in any other mode. */
export function nextFloor(type: number): { auto: boolean; ask(): void } | undefined {
  const { m_TowerMgr: trial, m_TowerLianYu: purgatory } = GlobalRef;
  const tower = type === InsMapType.IMT_Ta ? trial : type === InsMapType.IMT_ZouQuan ? purgatory : undefined;
  if (!tower || tower.maxFloor) return undefined;
  return { auto: tower === purgatory || tower.myInfo.topfloor >= GlobalID.getVal(PRACTICE_FLOOR), ask: () => tower.QueryNextFight() };
}

/** Opens the page of the hero who went into the tribulation. */
export function showCrossHero() {
  const hero = playerValue<number>('CrossHeroId', 0).val;
  if (!hero) return;
  GlobalRef.s_CardBagMgr?.TurnOn();
  GlobalRef.MgrHeroLay?.OpenCardTabByOid(hero, STAR_TAB);
}

/** By kind of battle: what follows when the victory screen has closed. */
export const AFTER_VICTORY: Partial<Record<number, () => void>> = {
  [InsMapType.IMT_XuanShangBoss]: () => GlobalRef.RBUIMgr?.SendQueryMsg(),
  [InsMapType.IMT_YuanZheng]: () => GlobalRef.s_YuanZhengMgr?.checkBuffSelOpen(),
  [InsMapType.IMT_TiaoZhanShu]: () => GlobalRef.s_FightBook?.ChkHiden(),
  [InsMapType.IMT_JieShu]: showCrossHero,
};
