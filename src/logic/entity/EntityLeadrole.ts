// The player's lords, each with his mount and the heroes bound to him.
import type { CmdIn, Id, pbSingleGodWeapon } from '#gen/net';
import { TblChar, TblRide } from '#gen/tables';
import { GlobalRef, provide } from '#refs';
import { FIRST_LORD } from '../../define/CardCommand.ts';
import { type Msgs, raise } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { type IdCount, row } from '../../tables/rows.ts';
import { EntityJiban } from './EntityJiban.ts';

declare module '#refs' {
  interface Slots {
    m_LordSkill: m_LordSkill;
    s_Ride: s_Ride;
    entityMgr: entityMgr;
  }
  interface m_LordSkill {
    readonly isOpen: boolean;
    DrawTechPoint(): void;
  }
  interface s_Ride {
    SetTipVis(): void;
    SendRDTips(): void;
  }
  interface entityMgr {
    /** The lord whose mount ate last. */
    readonly ChangeZQ: number;
  }
  interface UiEvents {
    'EntityEvent.RIDE_UPGRADE_RES': { success: boolean; entityRide?: EntityRide | undefined };
    /** `enumValue` is the kind of pellet. */
    'EntityEvent.RIDE_PELLET_RES': { success: boolean; entityRide?: EntityRide | undefined; enumValue?: number };
  }
}

export class EntityRide {
  lev = 0;
  exp = 0;
  /** What it has eaten, by kind. */
  usedPellets: IdCount[] = [];

  /** `id` is that of its lord. */
  constructor(readonly id: number) {}
  get tblRide() {
    return row(TblRide, this.lev)?.[this.id];
  }
}
export class EntityLeadrole {
  onlyid: Id = 0;
  lev = 0;
  gradelev = 0;
  exp = 0;
  /** Activation tasks that are done, a bit each; he acts with all four. */
  task = 0;
  /** The tech chosen at each place, and whatever is active there, a bit each. */
  m_ChoseSkillArr: number[] = [];
  subgradestatus: number[] = [];
  /** Techs in the order in which he uses them. */
  m_SkillOrder: number[] = [];
  m_TechPointUsed = 0;
  m_TechPointTotal = 0;
  /** His formation art, 0 for none. */
  m_ZhenFa = 0;
  maidlovevalue = 0;
  cooldowntime = 0;
  CDClearTime = 0;
  readonly ride: EntityRide;
  readonly jiban = new EntityJiban();

  constructor(readonly index: number) {
    this.ride = new EntityRide(index);
  }
  get tblChar() {
    return row(TblChar, { relicID: this.index, grade: this.gradelev });
  }
  fromMsg(info: pbSingleGodWeapon) {
    const { onlyid, lev, gradelev, exp, task, subgradestatus, maidlovevalue, cooldowntime, rideinfo, tieinfo } = info,
      { selectedskills: m_ChoseSkillArr, castorder: m_SkillOrder, zhenfatype: m_ZhenFa, cooldowndaycleartime: CDClearTime } = info,
      { techpointused: m_TechPointUsed, techpointtotal: m_TechPointTotal } = info;
    Object.assign(this, {
      onlyid,
      lev,
      gradelev,
      exp,
      task,
      subgradestatus,
      maidlovevalue,
      cooldowntime,
    } satisfies Partial<EntityLeadrole>);
    Object.assign(this, {
      m_ChoseSkillArr,
      m_SkillOrder,
      m_ZhenFa,
      CDClearTime,
      m_TechPointUsed,
      m_TechPointTotal,
    } satisfies Partial<EntityLeadrole>);
    if (rideinfo) Object.assign(this.ride, { lev: rideinfo.lev, exp: rideinfo.exp, usedPellets: rideinfo.drags });
    this.jiban.fill(tieinfo?.cellinfos ?? []);
  }
}
/** The lords by their id: 10001, 20001, 30001. */
export class EntityLeadroleMgr {
  static getMe = once(() => new EntityLeadroleMgr());
  readonly dict = new Map<number, EntityLeadrole>();
  ChangeZQ = FIRST_LORD;

  fromMsg({ infos }: Pick<CmdIn['3.27'], 'infos'>) {
    for (const info of infos) {
      const lord = this.dict.get(info.index) ?? new EntityLeadrole(info.index);
      this.dict.set(info.index, lord);
      lord.fromMsg(info);
    }
    if (GlobalRef.m_LordSkill?.isOpen) GlobalRef.m_LordSkill.DrawTechPoint();
  }
  findEntity(lord: number) {
    return this.dict.get(lord);
  }
  findEntOid(onlyid: Id) {
    return [...this.dict.values()].find((l) => l.onlyid === onlyid);
  }
  /** The place of a hero who is bound to any of them. */
  findLeadroleHeroByCardonlyid(hero: Id) {
    for (const { jiban } of this.dict.values()) {
      const bound = jiban.getTheHeroByOnlyid(hero);
      if (bound) return bound;
    }
    return undefined;
  }
  /** A mount has grown or eaten, or could not. */
  rideResult({ dwRet, nParam2: fed, nParam3: lord, nParam4: lev, nParam5: exp, nParam6: enumValue, items }: CmdIn['2.6']) {
    const entityRide = this.dict.get(lord)?.ride;
    if (dwRet) return raise(fed ? 'EntityEvent.RIDE_PELLET_RES' : 'EntityEvent.RIDE_UPGRADE_RES', { success: false });
    if (!fed) {
      if (entityRide) Object.assign(entityRide, { lev, exp });
      return raise('EntityEvent.RIDE_UPGRADE_RES', { success: true, entityRide });
    }
    if (entityRide) entityRide.usedPellets = items;
    raise('EntityEvent.RIDE_PELLET_RES', { success: true, entityRide, enumValue });
    this.ChangeZQ = lord;
    GlobalRef.s_Ride?.SetTipVis();
    GlobalRef.s_Ride?.SendRDTips();
  }
}
provide('entityMgr', EntityLeadroleMgr.getMe);
export const lordMsgs: Msgs = {
  '3.27': (b) => EntityLeadroleMgr.getMe().fromMsg(b),
  '2.6:2.139': (result) => EntityLeadroleMgr.getMe().rideResult(result),
};
