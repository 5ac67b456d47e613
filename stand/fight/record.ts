// Parts of a fight record, with their numbers packed as the client unpacks them.
import type { pbSingleCardAction, pbSkillEffectDetail, pbStatusChangeDetail } from '#gen/net';
import { BattleDmgDefine as D } from '../../src/define/BattleDefine.ts';
import type { Draft } from '../../src/net/net.ts';

/**
 * Gives the parts of a fight record their types and numbers, and packs several values into one
 * decimal integer. Each packed part has its own digits, so one that outgrows them spills into its
 * neighbour.
 */
export type Action = Draft<pbSingleCardAction>;
export type Effect = Draft<pbSkillEffectDetail>;
export type Change = Draft<pbStatusChangeDetail>;

/**
 * These become the last digit in actor, so each must stay below ten.
 */
export const ACTION = { normal: 0, before: 1, death: 2, spell: 3, replaces: 4 } as const;
export const EFFECT = {
  normal: 0,
  guards: 1,
  reflected: 2,
  statusOnly: 3,
  leech: 4,
  killHeal: 5,
  revives: 6,
  puppet: 7,
  splash: 8,
} as const;
/**
 * Takes the hundreds digit in statusCode, so these too must stay below ten.
 */
export const CHANGE = { works: 0, added: 1, ended: 2, removed: 3, stacked: 4, rounds: 5 } as const;
/** Signed, as the wire has it. */
export const MASK = {
  normal: D.BattleDmgDefine_Normal,
  dodged: D.BattleDmgDefine_SHANBI,
  critical: D.BattleDmgDefine_BAOJI,
  criticalHeal: D.BAOJIZHILIAO,
  blocked: D.BattleDmgDefine_ZUDANG,
  leech: D.BattleDmgDefine_XI,
  immune: D.BattleDmgDefine_Invaild_Ctrl,
  untouched: D.BattleDmgDefine_NOD_WUDI,
  spared: D.BattleDmgDefine_NOD_MYSH,
  reflected: D.BattleDmgDefine_FANSHE,
  revived: D.BattleDmgDefine_FUHUO,
} as const;

/**
 * Unit 12 with type 3 gives 123.
 */
export const actor = (unit: number, type: number) => unit * 10 + type;
export const skillCode = (skill: number, level: number) => skill * 1000 + level * 100;
/**
 * Status 7, change 2 and unit 41 give 701241; the unit must stay below 100.
 */
export const statusCode = (status: number, change: number, unit: number) => status * 100_000 + 1000 + change * 100 + unit;
/** The unit stands in the last two digits. */
export const energyCode = (energy: number, unit: number) => Math.floor(energy / 100) * 100 + unit;
