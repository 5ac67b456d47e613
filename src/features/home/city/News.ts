// What a player hears at home, one thing after the other, as soon as he sees the city and nothing lies on it.
import { clock, GlobalRef, InsMapType, MapSwitchUtils, stageMgr } from '#kit';

const LOOK_AGAIN_MS = 1000;
/** By then he has read the one before. */
const READ_MS = 5000;

export class News {
  /** By name: each waits only once. */
  readonly #waiting = new Map<string, () => void>();
  constructor(readonly isHome: () => boolean) {}

  add(name: string, tell: () => void) {
    this.#waiting.set(name, tell);
    clock.once(LOOK_AGAIN_MS, this, this.#next);
  }
  #next = () => {
    const [first] = this.#waiting;
    const sees = this.isHome() && MapSwitchUtils.isInAct(InsMapType.IMT_ZhuCheng) && !stageMgr.isCovered && !GlobalRef.s_YinDao.NowGuide;
    if (!first) return;
    if (sees) this.#waiting.delete(first[0]);
    clock.once(sees ? READ_MS : LOOK_AGAIN_MS, this, this.#next);
    if (sees) first[1]();
  };
}
