// Statuses that come, work and go.
import type { pbStatusChangeDetail } from '#gen/net';
import { TblStatus } from '#gen/tables';
import { BattleDmgDefine as Dmg, ActionBuffUpdateKind as Kind, LT, logger, row } from '#kit';
import { given, leave, type Scene, ShowDmg } from './scene.ts';

/** Shows changes one after the other. Who dies of one holds up the rest: returns how long. */
export function ProcBuf(scene: Scene, changes: readonly pbStatusChangeDetail[] | undefined, at: number) {
  let wait = 0;
  for (const change of changes ?? []) {
    const { tmpid, statusid, statuslv, changetype, changehp, finalhp } = change,
      troop = scene.troops.onField(tmpid),
      levels = row(TblStatus, statusid);
    if (!levels) logger.error(`${LT(101293)}${statusid}`);
    if (!troop || !levels) continue;
    const comes = changetype === Kind.ActionBuffUpdateKind_Add || changetype === Kind.ActionBuffUpdateKind_Merage,
      quiet = changetype === Kind.ActionBuffUpdateKind_RoundChange || (comes && Boolean(levels[statuslv]?.noAtkRet)),
      early = changetype === Kind.ActionBuffUpdateKind_Delete;
    if (!quiet) ExecBufRet(scene, at + wait, change, early);
    if (changetype !== Kind.ActionBuffUpdateKind_Update) scene.cues.add(at + wait, 'status', { who: tmpid, change });
    if (!quiet && !early && changehp && !finalhp) wait += scene.troops.lengthOf(troop, 'siwang');
  }
  return wait;
}
/** What a status does to somebody; one that is taken away early shows only what is left. */
function ExecBufRet(scene: Scene, at: number, change: pbStatusChangeDetail, early: boolean) {
  const { tmpid, shield, xsenergy: energy, changehp, finalhp, relive, statusid } = change,
    troop = scene.troops.onField(tmpid);
  if (!troop) return;
  leave(scene, at, troop, { shield, energy });
  if (early || !changehp) return;
  const list = given(row(TblStatus, statusid)?.[1]?.beatEff);
  if (list) scene.cues.add(at, 'effect', { who: tmpid, place: 'hit', list });
  ShowDmg(scene, at, troop, Dmg.BattleDmgDefine_ZHUANGTAI, changehp, relive ? 0 : finalhp);
  if (relive) ShowDmg(scene, at, troop, Dmg.GetReliveDamageType(relive), finalhp, finalhp);
}
