// Bosses that many players fight together.
import type { pbBossTopDamageCell } from '#gen/net';
import { TblBossWorld } from '#gen/tables';
import { once } from '../../frame/once.ts';
import { row } from '../../tables/rows.ts';

const bosses = once(() => new Map<number, EntityBoss>());
/** Room for the bosses of a kind. */
const KIND = 10_000_000;
/** Those who wait for their revival come first. */
const WAITING = -100_000_000;

export class EntityBoss {
  static readonly OP_DATA = 0;
  static readonly OP_FIGHT = 1;
  static readonly OP_RANK = 2;
  static readonly OP_BUY = 3;
  static readonly EB_WORLD = 1;
  static readonly EB_MPLAYER = 2;

  /** When a dead one comes back; 0 while it lives. */
  relievetick = 0;
  nowHP = 0;
  toprank: pbBossTopDamageCell[] = [];

  constructor(
    readonly type: number,
    readonly index: number,
  ) {}
  static getId(type: number, index: number) {
    return type * KIND + index;
  }
  static Add(boss: EntityBoss) {
    bosses().set(boss.id, boss);
  }
  static Find(type: number, index: number) {
    return bosses().get(EntityBoss.getId(type, index));
  }
  static GetBossVec(type: number) {
    return [...bosses().values()].filter((b) => b.type === type).sort((a, b) => a.index - b.index);
  }
  get id() {
    return EntityBoss.getId(this.type, this.index);
  }
  get tbl() {
    return row(TblBossWorld, { type: this.type, index: this.index });
  }
  /** Bosses are shown by rising weight. */
  get weight() {
    return (this.tbl?.index ?? 0) + (this.relievetick > 0 ? WAITING : 0);
  }
}
