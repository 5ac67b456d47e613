// Statuses that come, work and go.
import type { pbStatusChange, pbStatusChangeDetail } from '#gen/net';
import { TblStatus } from '#gen/tables';
import { BattleDmgDefine as Dmg, ActionBuffUpdateKind as Kind } from '../../../define/BattleDefine.ts';
import { row } from '../../../tables/rows.ts';
import { LT } from '../../../utils/StrUtils.ts';
import { MotionConfig } from '../../figures/MotionConfig.ts';
import { given } from './columns.ts';
import { type Scene, ShowDmg, UpdateEng, UpdateHP, UpdateShield } from './scene.ts';
import type { Troop } from './troops.ts';

/**
 * A kind in neither list, other than a change of rounds, still shows its effect but leaves the
 * status icons alone.
 */
const COMES: readonly number[] = [Kind.ActionBuffUpdateKind_Add, Kind.ActionBuffUpdateKind_Merage];
const GOES: readonly number[] = [Kind.ActionBuffUpdateKind_Expire, Kind.ActionBuffUpdateKind_Delete];

/** Shows changes one after the other. Whoever dies of one holds up the rest: returns when all is over. */
export function ProcBuf(scene: Scene, at: number, changes: pbStatusChange | null) {
  const { troops, cues } = scene;
  for (const change of changes?.changeInfo ?? []) {
    const { tmpid: who, statusid: status, statuslv, changetype, changehp, finalhp } = change;
    const troop = troops.onField(who);
    if (!troop) continue;
    // Only logged: a status without a row is never silent, so its health, shield and energy still
    // reach the bars.
    if (!row(TblStatus, status)) troops.fault(`${LT('找不到状态：')}${status}`);
    if (changetype === Kind.ActionBuffUpdateKind_RoundChange) {
      // For this kind statuslv holds the rounds, not a level, so it must not reach the lookup
      // below.
      cues.push({ at, do: 'changeStateRound', who, status, rounds: statuslv });
      continue;
    }
    const comes = COMES.includes(changetype);
    // A silent status skips ExecBufRet altogether, so its shield and energy are not taken over
    // either.
    const silent = comes && Boolean(row(TblStatus, status)?.[statuslv]?.noAtkRet);
    const early = changetype === Kind.ActionBuffUpdateKind_Delete;
    if (!silent) ExecBufRet(scene, at, troop, change, early);
    if (changehp && (silent || early)) UpdateHP(scene, at, troop, finalhp); // no number, but the bar follows the record
    if (comes) cues.push({ at, do: 'attachStatus', who, change });
    else if (GOES.includes(changetype)) cues.push({ at, do: 'deleteStatus', who, status });
    // Only a death shown with a number delays what follows: with a motion of 400, a change at 0
    // that leaves no health moves the next one to 400. Somebody revived has health left in finalhp
    // and delays nothing.
    if (!silent && !early && changehp && !finalhp) at += troops.lengthOf(troop, MotionConfig.DIE);
  }
  return at;
}
/** What a status does to somebody. */
function ExecBufRet(scene: Scene, at: number, troop: Troop, change: pbStatusChangeDetail, shieldOnly: boolean) {
  const { shield, xsenergy, changehp, finalhp, relive, statusid } = change;
  // Set before the return below, because an early end or a change without damage may still alter
  // shield and energy.
  UpdateShield(scene, at, troop, shield);
  UpdateEng(scene, at, troop, xsenergy);
  if (shieldOnly || !changehp) return;
  const list = given(row(TblStatus, statusid)?.[1]?.beatEff);
  if (list) scene.cues.push({ at, do: 'RBeatenEffect', who: troop.id, list });
  // A revival is told in two numbers at the same time: down to 0, then up to finalhp. Swapped, the
  // bar would stay empty.
  ShowDmg(scene, at, troop, { kind: Dmg.BattleDmgDefine_ZHUANGTAI, change: changehp, hp: relive ? 0 : finalhp });
  if (relive) ShowDmg(scene, at, troop, { kind: Dmg.GetReliveDamageType(relive), change: finalhp, hp: finalhp });
}
