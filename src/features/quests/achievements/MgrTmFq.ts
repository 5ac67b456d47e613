// The book of achievements for beginners.
import { shanghe2UI } from '#gen/ui';
import { claimedLast, once } from '#kit';
import { type Achieved, Achievements } from '../Achievements.ts';
import { Pages } from './Pages.ts';
import { waits } from './row.ts';

const BEGINNERS = 1;
/**
 * Shared with `MgrTmZl`. Empty until the store has been told, as `books` is.
 */
export const inBook = (book: number) =>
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
  override DrawUI() {
    super.DrawUI();
    // Comes after the parent's drawing, because the list must be filled before its length says
    // anything.
    this.ui.labNone.visible = !this.ui.ListAchProg.array.length;
  }
  pages() {
    const all = inBook(BEGINNERS);
    // First those begun but not reached, then the whole book. With a target of 10, a count of 3 is
    // on both pages, 0 or 10 on the second alone.
    return [all.filter(({ val, can }) => val > 0 && !can), all];
  }
}
