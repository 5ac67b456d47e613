// The book of achievements whose volumes open with the player's points.
import { shanghe3UI } from '#gen/ui';
import { once } from '#kit';
import type { Achieved } from '../Achievements.ts';
import { inBook } from './MgrTmFq.ts';
import { Pages } from './Pages.ts';
import { waits } from './row.ts';

/**
 * The value of `achclass` that marks this book's achievements.
 */
const VOLUMES = 2;
export class MgrTmZl extends Pages<shanghe3UI, Achieved> {
  static getMe = once(() => new MgrTmZl(shanghe3UI, { father: 's_taskMap', box: 'boxCont', index: 2 }));
  protected readonly type = 'RedEm_TMzhuluBook';
  protected readonly waits = waits;
  protected get parts() {
    const { tabType: bar, ListAchProg: list, dot0, dot1, dot2, dot3, dot4 } = this.ui;
    return { bar, list, dots: [dot0, dot1, dot2, dot3, dot4] };
  }
  /**
   * Volume 1 is page 0, and so on up to volume 5 on page 4. Filtering keeps the order of `inBook`,
   * so within a volume the claimed ones still come last.
   */
  pages() {
    const all = inBook(VOLUMES);
    return [1, 2, 3, 4, 5].map((volume) => all.filter(({ tpl }) => tpl.achsubclass === volume));
  }
}
