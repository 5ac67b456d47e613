// The three techs of a rank, around the one that is used.

import { keji1UI } from '#gen/ui';
import { type EntityLeadrole, once, TipsCmn } from '#kit';
import { isChosen, isLearnt, skillIn, techsAt } from '../techs.ts';

interface Rank {
  lord: EntityLeadrole;
  rank: number;
}
const CHANGED = '11003';
const SWING = 500;

export class RSSelector extends TipsCmn<keji1UI, Rank> {
  static getMe = once(() => new RSSelector(keji1UI));
  /** As it was drawn last: what is new since then lights up. */
  #seen: { learnt: ReadonlySet<number>; chosen: number } | undefined;

  override onOpen = this.whileOpen({ '3.27': () => this.Redraw() });
  override Opened() {
    const { imgAni } = this.ui;
    // Forgets the former visit, so that the next draw takes the present state as seen and does not
    // light up techs of another rank or lord.
    this.#seen = undefined;
    imgAni.rotation = -180;
    this.untilClosed.tween(imgAni, { rotation: 0 }, SWING, { ease: 'expoOut' });
  }
  override Draw({ lord, rank }: Rank) {
    const { ui } = this;
    const techs = techsAt(lord.index, rank);
    const used = techs.find((tech) => isChosen(lord, tech));
    const learnt = new Set(techs.filter((tech) => isLearnt(lord, tech)).map(({ id }) => id));
    // Without an earlier draw the state is compared with itself, and no tech counts as fresh.
    const seen = this.#seen ?? { learnt, chosen: used?.id };
    for (const [pos, box] of [ui.boxSkill0, ui.boxSkill1, ui.boxSkill2].entries()) {
      const tpl = techs[pos];
      // Fresh is a tech whose learnt state has changed either way, or the one that has just come
      // into use. Going from the first tech to the second lights the second, not the one left
      // behind.
      const fresh = tpl !== undefined && (learnt.has(tpl.id) !== seen.learnt.has(tpl.id) || (tpl === used && tpl.id !== seen.chosen));
      box.dataSource = tpl && { tpl, relicIns: lord, fresh };
    }
    // A tech that only brings attributes has no skill, and its icon is left out in the middle.
    ui.imgIcon.skin = used && skillIn(used) ? used.icon : '';
    if (used?.id !== seen.chosen) this.untilClosed.effect(ui.effBox, CHANGED);
    this.#seen = { learnt, chosen: used?.id ?? 0 };
  }
}
