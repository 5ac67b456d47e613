// Who stands beside a boss.
import { guoguanzhanjiang2UI } from '#gen/ui';
import { EntityCard, type IdCount, once, TipsCmn } from '#kit';

/** Monsters with their places. */
export class TipsChlgBookFmt extends TipsCmn<guoguanzhanjiang2UI, readonly IdCount[]> {
  static getMe = once(() => new TipsChlgBookFmt(guoguanzhanjiang2UI));
  override Draw(monsters: readonly IdCount[]) {
    const { item0, item1, item2, item3, item4, item5, item6, item7, item8, item9 } = this.ui;
    for (const [place, box] of [item0, item1, item2, item3, item4, item5, item6, item7, item8, item9].entries()) {
      // The cnt of a monster is its place, not a number of monsters: one with cnt 3 stands in
      // item3.
      const monster = monsters.find(({ cnt }) => cnt === place);
      // An empty place gets undefined, which replaces whoever stood there for the boss viewed
      // before.
      box.dataSource = monster && new EntityCard({ cardid: monster.id });
    }
  }
}
