// The two books of achievements: one for beginners, and one whose volumes open with the player's points.
import { shanghe2UI, shanghe3UI } from '#gen/ui';
import { claimedLast, once } from '#kit';
import { type Achieved, Achievements } from '../Achievements.ts';
import { Pages } from './Pages.ts';
import { waits } from './row.ts';

const BEGINNERS = 1;
const VOLUMES = 2;
/**
 * Reads the store at each call, so pages drawn after a change show it.
 */
const inBook = (book: number) =>
  claimedLast(
    Achievements.getMe().books.filter(({ tpl }) => tpl.achclass === book),
    (one) => one,
  );

export class MgrTmFq extends Pages<shanghe2UI, Achieved> {
  static getMe = once(() => new MgrTmFq(shanghe2UI, { father: 's_taskMap', box: 'boxCont', index: 1 }));
  protected readonly type = 'RedEm_TMfengqiBook';
  protected readonly waits = waits;
  protected get parts() {
    const { tabAchType: bar, ListAchProg: list, dot0, dot1 } = this.ui;
    return { bar, list, dots: [dot0, dot1] };
  }
  pages() {
    const all = inBook(BEGINNERS);
    // The first tab holds what is begun but not reached, say 3 of 10. Nothing there can be
    // claimed, so its dot stays dark and a due claim opens the second tab; with nothing begun, the
    // second opens as well.
    return [all.filter(({ val, can }) => val > 0 && !can), all];
  }
}
export class MgrTmZl extends Pages<shanghe3UI, Achieved> {
  static getMe = once(() => new MgrTmZl(shanghe3UI, { father: 's_taskMap', box: 'boxCont', index: 2 }));
  protected readonly type = 'RedEm_TMzhuluBook';
  protected readonly waits = waits;
  protected get parts() {
    const { tabType: bar, ListAchProg: list, dot0, dot1, dot2, dot3, dot4 } = this.ui;
    return { bar, list, dots: [dot0, dot1, dot2, dot3, dot4] };
  }
  pages() {
    const all = inBook(VOLUMES);
    // Volume 1 stands behind tab 0, in the same order as the dots. Locked volumes are listed too,
    // but their records do not wait.
    return [1, 2, 3, 4, 5].map((volume) => all.filter(({ tpl }) => tpl.achsubclass === volume));
  }
}
