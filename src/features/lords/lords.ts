// The player's lords as all their screens need them, and which of them is shown.
import { EntityLeadrole, EntityLeadroleMgr, GlobalRef, MAIN, once } from '#kit';

/** In the order in which they come. */
export const LORDS = [10001, 20001, 30001];
/** The tasks that bring a lord to the player's side, a bit each. */
export const TASKS = [0, 1, 2, 3];
/** All of them. */
export const DONE = 15;

/** Who has not come yet is there as a blank record. */
export const lordOf = (id: number) => EntityLeadroleMgr.getMe().findEntity(id) ?? new EntityLeadrole(id);
export const nameOf = (id: number) => lordOf(id).tblChar?.name ?? '';
export const isActive = ({ task }: Pick<EntityLeadrole, 'task'>) => task >= DONE;
export const activeLords = () => LORDS.map(lordOf).filter(isActive);

/** Which lord a window shows: all pages of the lords' window share one. */
export class Shown {
  static getMe = once(() => new Shown());
  #lord = 0;
  /** Who leads the main line-up, until another one is chosen. */
  get lord() {
    return this.#lord || GlobalRef.s_FormationMgr.GetLord(MAIN) || LORDS[0]!;
  }
  set lord(id: number) {
    this.#lord = id;
  }
}
