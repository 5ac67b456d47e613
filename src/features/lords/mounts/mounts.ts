// The lords' mounts: what they give counts for every lord.
import { globals } from '#gen/globals';
import { TblRide, TplRidePellet } from '#gen/tables';
import {
  AttrKind,
  type AttrPair,
  AttrUtils,
  affordable,
  affords,
  BagUpgradeDefine,
  type Cost,
  type EntityLeadrole,
  type EntityRide,
  GlobalData,
  GlobalID,
  GlobalRef,
  type IdCount,
  Parse2Itm,
  row,
  summed,
  upgradeStep,
} from '#kit';
import { activeLords, isActive, LORDS, lordOf } from '../lords.ts';
import { hasRoom } from './PelletPanel.ts';

/** Global values: what a pellet of each kind adds, by its attribute. */
// ~ kinds of pellets, in `drags` and the tables: 1 health, 2 attack, 3 defence, 4 speed
const GAINS: Readonly<Record<number, number>> = { 1: 144, 2: 142, 3: 143, 4: 145 };
/** Global value: the pellet itself. */
const PELLET = 146;
export const pellet = () => GlobalID.getVal(PELLET);
export const gainOf = (kind: number) => GlobalID.getVal(GAINS[kind] ?? 0);
const fed = (eaten: readonly IdCount[]): AttrPair[] => eaten.map(({ id, cnt }) => ({ type: id, value: cnt * gainOf(id) }));
export const getAddAttrs = ({ usedPellets }: Pick<EntityRide, 'usedPellets'>) => fed(usedPellets);

/** What a hero gains by a pellet of each kind. */
export const heroGain = (kind: number) => Parse2Itm(GlobalID.getStrVal(globals.heroPelletGains)).find(({ id }) => id === kind)?.cnt ?? 0;
export const pelletAttrs = (eaten: readonly IdCount[]): AttrPair[] => eaten.map(({ id, cnt }) => ({ type: id, value: cnt * heroGain(id) }));

/** The mount that eats for all. */
export const eater = () => lordOf(GlobalRef.entityMgr.ChangeZQ).ride;
/** Each mount of a lord who acts has room for some more. */
export const limits = () => summed(activeLords().flatMap(({ ride }) => row(TplRidePellet, { id: ride.lev })?.attr ?? []));
const CheckMax = () => hasRoom(eater().usedPellets, limits());
export const canFeed = () => GlobalData.GetBag.GetItemCnt(pellet()) > 0 && CheckMax();

export const rideStep = ({ index, ride }: EntityLeadrole) => upgradeStep(BagUpgradeDefine.RIDE, ride.lev, index);
/** At the highest level there is nothing to pay. */
export const canGrade = (lord: EntityLeadrole) => {
  const { price = [] } = rideStep(lord) ?? {};
  return isActive(lord) && price.length > 0 && affords(...price);
};
/** What it takes to the next level, or as far towards it as the player can pay. */
export function quickPrice({ ride }: EntityLeadrole, { tpl, price }: NonNullable<ReturnType<typeof rideStep>>): Cost[] {
  const steps = Math.min(Math.ceil((tpl.reqExp - ride.exp) / (tpl.exp || 1)), ...price.map(affordable));
  return price.map((cost) => ({ ...cost, cost: cost.cost * Math.max(1, steps) }));
}
/** What all of them give, with what each has eaten. */
export const total = () =>
  AttrKind.AddAttrsByArray(
    [],
    LORDS.map((id) => lordOf(id).ride).flatMap((ride) => [...(ride.tblRide?.attrs ?? []), ...getAddAttrs(ride)]),
  );

export function bindMounts() {
  AttrUtils.bindFuncExt('lord', () => [...LORDS.flatMap((id) => lordOf(id).ride.tblRide?.attrs ?? []), ...getAddAttrs(eater())]);
  AttrUtils.bindFuncExt('shownLord', (_, { displayInfo } = {}) => {
    const rides = (displayInfo?.leadcardinfo?.godweapons ?? []).flatMap(({ index, rideinfo }) => {
      const { attrs = [] } = (rideinfo && row(TblRide, { lev: rideinfo.lev, leadroleId: index })) ?? {};
      return rideinfo && attrs.length ? [{ attrs, drags: rideinfo.drags }] : [];
    });
    return [...rides.flatMap(({ attrs }) => attrs), ...fed(rides[0]?.drags ?? [])];
  });
}
