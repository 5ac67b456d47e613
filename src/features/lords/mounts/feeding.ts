// Who opens the pellet panel: the lords' mounts, and heroes.
import { globals } from '#gen/globals';
import { TblPellet } from '#gen/tables';
import {
  AttrUtils,
  CardUtils,
  Cmd,
  type EntityCard,
  EntityCardMgr,
  type EntityRide,
  GlobalData,
  GlobalID,
  LT,
  MgrCmn,
  notYet,
  once,
  RideType,
  row,
  sendOnce,
} from '#kit';
import { eater, gainOf, getAddAttrs, heroGain, limits, pellet, pelletAttrs } from './mounts.ts';
import { hasRoom, PelletPanel } from './PelletPanel.ts';

/**
 * Opens the shared pellet panel for the lords' mounts, handing it the texts, the item and
 * functions for counts and limits. These are functions because the panel asks again at each
 * redraw, after a pellet was eaten; plain values would freeze it at the first count.
 */
export class MgrZQDrag extends MgrCmn {
  static getMe = once(() => new MgrZQDrag());
  getAddAttrs(ride: EntityRide) {
    return getAddAttrs(ride);
  }
  openRide() {
    PelletPanel.getMe().open({
      title: LT('坐骑丹'),
      words: LT('服用坐骑丹可永久提升主公属性，坐骑等级越高，可服用的数量越多。'),
      eaten: () => eater().usedPellets,
      limits,
      gain: gainOf,
      item: pellet(),
      eat: () => sendOnce(Cmd.mount, { querytype: RideType.pbLordRideQuery_QueryType_Drag, lordid: eater().id }),
    });
  }
}
/**
 * Does the same for a hero, and adds what his pellets bring to his attributes and his tip.
 */
export class MgrDrag extends MgrCmn {
  static getMe = once(() => new MgrDrag());
  override MgrInit() {
    CardUtils.getMe().bindTip((hero) => this.ChkCardRD(hero));
    AttrUtils.bindFuncExt('hero', (id) => pelletAttrs(EntityCardMgr.getMe().FindByOnlyID(id)?.Pellet ?? []));
  }
  get itemID() {
    return GlobalID.getVal(globals.heroPellet);
  }
  #limits({ Star }: EntityCard) {
    // A star without a row has no limits, so hasRoom finds nothing left to eat.
    return row(TblPellet, { id: Star })?.attr ?? [];
  }
  /** Whether he could eat one that the player has. */
  ChkCardRD(hero: EntityCard) {
    return (
      GlobalData.GetBag.GetItemCnt(this.itemID) > 0 &&
      hero.Star >= GlobalID.getVal(globals.heroPelletStar) &&
      hasRoom(hero.Pellet, this.#limits(hero))
    );
  }
  OpenDragCard({ OnlyID: cardonlyid }: EntityCard) {
    // The hero is looked up anew on each call; once he is gone, counts and limits turn empty.
    const hero = () => EntityCardMgr.getMe().getCard(cardonlyid);
    // An item id of 0 means there is no pellet to offer, and the panel stays shut.
    if (!this.itemID) return notYet();
    return PelletPanel.getMe().open({
      title: '英雄丹药',
      words: `服用丹药可永久提升英雄属性，英雄达到${GlobalID.getVal(globals.heroPelletStar)}星后可服用，星级越高数量越多。`,
      eaten: () => hero()?.Pellet ?? [],
      limits: () => [hero()].flatMap((one) => (one ? this.#limits(one) : [])),
      gain: heroGain,
      item: this.itemID,
      eat: () => sendOnce(Cmd.eatPellet, { cardonlyid }),
    });
  }
}
