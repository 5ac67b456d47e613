// What the results of the mounts' commands change, and the events by which their screens hear of it.
import type { CmdIn } from '#gen/net';
import { GlobalRef, provide } from '#refs';
import { FIRST_LORD, RideType } from '../../define/CardCommand.ts';
import { set } from '../../engine/set.ts';
import { type Msgs, raise } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { EntityLeadroleMgr, type EntityRide } from './EntityLeadrole.ts';

declare module '#refs' {
  interface UiEvents {
    'EntityEvent.RIDE_UPGRADE_RES': { success: boolean; entityRide?: EntityRide | undefined };
    /** `enumValue` is the kind of pellet. */
    'EntityEvent.RIDE_PELLET_RES': { success: boolean; entityRide?: EntityRide | undefined; enumValue?: number };
  }
}
type Result = CmdIn['2.6'];
/**
 * Undefined for a lord whom EntityLeadroleMgr does not hold yet. The handlers below still report
 * success then, so listeners must cope without a ride.
 */
const rideOf = (lord: number) => EntityLeadroleMgr.getMe().findEntity(lord)?.ride;

export class EntityManager {
  static getMe = once(() => new EntityManager());
  ChangeZQ = FIRST_LORD;

  /**
   * Level and experience from the result replace those of the ride and are not added to them. Any
   * dwRet but 0 is a failure: the ride stays as it was and the event carries none.
   */
  grown({ dwRet, nParam3: lord, nParam4: lev, nParam5: exp }: Result) {
    if (dwRet) return raise('EntityEvent.RIDE_UPGRADE_RES', { success: false });
    const entityRide = rideOf(lord);
    if (entityRide) set(entityRide, { lev, exp });
    raise('EntityEvent.RIDE_UPGRADE_RES', { success: true, entityRide });
  }
  fed({ dwRet, nParam3: lord, nParam6: enumValue, items }: Result) {
    if (dwRet) return raise('EntityEvent.RIDE_PELLET_RES', { success: false });
    const entityRide = rideOf(lord);
    // The list replaces the old one whole, as in EntityRide.fromMsg.
    if (entityRide) entityRide.usedPellets = items;
    raise('EntityEvent.RIDE_PELLET_RES', { success: true, entityRide, enumValue });
    // Set before the two calls on s_Ride, so code that runs within them already finds the lord who
    // was fed.
    this.ChangeZQ = lord;
    GlobalRef.s_Ride?.SetTipVis();
    GlobalRef.s_Ride?.SendRDTips();
  }
}
provide('entityMgr', EntityManager.getMe);

export const rideMsgs: Msgs = {
  '2.6:2.139'(result) {
    // Both results come under one key and nParam2 tells them apart; other values pass without
    // effect.
    if (result.nParam2 === RideType.pbLordRideQuery_QueryType_Grade) EntityManager.getMe().grown(result);
    if (result.nParam2 === RideType.pbLordRideQuery_QueryType_Drag) EntityManager.getMe().fed(result);
  },
};
