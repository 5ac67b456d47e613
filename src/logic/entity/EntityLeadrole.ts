// The player's lords, each with his mount and the heroes bound to him.
import type { CmdIn, Id, LordRideInfo, pbSingleGodWeapon } from '#gen/net';
import { TblChar, TblRide } from '#gen/tables';
import { provide } from '#refs';
import type { Msgs } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { type IdCount, row } from '../../tables/rows.ts';
import { EntityJiban } from './EntityJiban.ts';

export class EntityRide {
  lev = 0;
  exp = 0;
  /** What it has eaten, by kind. */
  usedPellets: IdCount[] = [];

  /** `id` is that of its lord. */
  constructor(readonly id: number) {}
  get tblRide() {
    return row(TblRide, { lev: this.lev, leadroleId: this.id });
  }
  fromMsg({ lev, exp, drags }: LordRideInfo) {
    this.lev = lev;
    this.exp = exp;
    this.usedPellets = drags;
  }
}
export class EntityLeadrole {
  onlyid: Id = 0;
  lev = 0;
  gradelev = 1;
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
    this.onlyid = info.onlyid;
    this.lev = info.lev;
    this.gradelev = info.gradelev || 1; // whoever has not come yet is told without
    this.exp = info.exp;
    this.task = info.task;
    this.m_ChoseSkillArr = info.selectedskills;
    this.subgradestatus = info.subgradestatus;
    this.m_SkillOrder = info.castorder;
    this.m_TechPointUsed = info.techpointused;
    this.m_TechPointTotal = info.techpointtotal;
    this.m_ZhenFa = info.zhenfatype;
    this.maidlovevalue = info.maidlovevalue;
    this.cooldowntime = info.cooldowntime;
    this.CDClearTime = info.cooldowndaycleartime;
    if (info.rideinfo) this.ride.fromMsg(info.rideinfo);
    this.jiban.fill(info.tieinfo?.cellinfos ?? []);
  }
}
/** The lords by their id: 10001, 20001, 30001. */
export class EntityLeadroleMgr {
  static getMe = once(() => new EntityLeadroleMgr());
  readonly dict = new Map<number, EntityLeadrole>();

  fromMsg({ infos }: Pick<CmdIn['3.27'], 'infos'>) {
    for (const info of infos) {
      const lord = this.dict.get(info.index) ?? new EntityLeadrole(info.index);
      this.dict.set(info.index, lord);
      lord.fromMsg(info);
    }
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
}
provide('EntityLeadroleMgr', EntityLeadroleMgr.getMe);
export const lordMsgs: Msgs = { '3.27': (b) => EntityLeadroleMgr.getMe().fromMsg(b) };
