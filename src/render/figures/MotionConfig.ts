// What figures do, by the names that skeleton files have for it, and the kinds of figures.

export const MotionConfig = {
  /** Thrown into the air, and what comes after. */
  FLOAT: 'fukong',
  FLOAT1: 'fukong1',
  FLOAT2: 'fukong2',
  FLOAT3: 'fukong3',
  FLOAT4: 'fukong4',
  COMBAT: 'hold',
  EFF: 'texiao',
  ATTACK: 'attack',
  /** The small skill, and the great one. */
  CAST: 'xiaozhao',
  SKILL: 'dazhao',
  RUN: 'yidong',
  IDLE: 'daiji',
  BEATEN: 'shouji',
  DIE: 'siwang',
  TIAO_YUE: 'tiaoyue',
  FAN_GUN: 'fangun',
  XUAN_ZHUAN: 'xuanzhuan',
  SHOW: 'zhanshi',
  WRITE: 'huibi',
  /** Whether another motion may break it off. */
  checkCanChangeMotion: (motion: string) => ['yidong', 'daiji', 'shouji', 'hold'].includes(motion),
  /** Whether a figure gets on while it does that. */
  checkCanMove: (motion: string) => ['yidong', 'xuanzhuan'].includes(motion),
} as const;

export const RoleType = {
  BASE: 'base',
  PLAYER: 'player',
  MASTER: 'master',
  MONSTER: 'monster',
  PET: 'pet',
  STUFF: 'stuff',
  PLAYER_UI: 'playerUI',
  MONSTER_UI: 'monsterUI',
  CHILD: 'child',
  ROLE_INFO: 'roleInfo',
} as const;
export type RoleType = (typeof RoleType)[keyof typeof RoleType];
