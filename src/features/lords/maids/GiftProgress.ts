// How far a maid's favour has come, what it gives to the lords, and the rewards on the way.
import type { TplMaidFavor } from '#gen/tables';
import { xiulian3UI } from '#gen/ui';
import { AttrKind, type Claim, Cmd, cell, claim, type EntityLeadrole, once, richText, sendOnce, TipsCmn } from '#kit';
import { Claimed, favourAttrs, levels, rewards } from './favour.ts';

interface Step extends Claim {
  tpl: TplMaidFavor;
  /** How much of the way to it is done. */
  part: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    GiftProgressCell: Step;
  }
}
export class GiftProgress extends TipsCmn<xiulian3UI, EntityLeadrole> {
  static getMe = once(() => new GiftProgress(xiulian3UI));
  /**
   * Both messages bear on what is drawn: the first brings the rewards already claimed, the second
   * a new favour.
   */
  override onOpen = this.whileOpen({ '3.27': () => this.Redraw(), '2.6:3.125': () => this.Redraw() });

  override Draw(lord: EntityLeadrole) {
    const { ui } = this;
    const { index, maidlovevalue: favour } = lord;
    const gives = favourAttrs(lord);
    // What only the highest level gives is listed as well, with 0, so that the player sees what is
    // still to come.
    const later = (levels(index).at(-1)?.overbuff ?? []).filter(({ type }) => !gives.some((one) => one.type === type));
    const got = Claimed.getMe().of(index);
    const steps = rewards(index);
    ui.Tip.html = richText('赠送礼物可提升好感度，达到要求后可领取奖励。');
    ui.attrList.array = [...gives, ...later.map(({ type }) => ({ type, value: 0 }))];
    ui.listRwd.array = steps.map((tpl, n) => {
      // Each bar runs from the step before to its own, the first from 0. With steps at 100 and
      // 300, a favour of 150 fills the first and gives the second (150 - 100) / 200 = 0.25. Where
      // two steps need the same favour, the divisor is 1 instead of 0.
      const from = steps[n - 1]?.exp ?? 0;
      return {
        tpl,
        got: got.includes(tpl.exp),
        can: favour >= tpl.exp,
        part: Math.max(0, Math.min(1, (favour - from) / (tpl.exp - from || 1))),
      };
    });
  }
}
cell('GiftProgressCell', (k, step) => {
  const { tpl, part } = step;
  // The row's id is the lord's index, and its exp both the favour needed and the name by which a
  // reward is claimed.
  const { id: lordindex, exp: awardmaidlove, showbuff } = tpl;
  k.title.text = tpl.title;
  k.Progvalue.text = `好感 ${awardmaidlove}`;
  k.desc.html = tpl.desc;
  k.value.text = showbuff ? AttrKind.GetAttrShowDesc(showbuff.type, showbuff.value, '+') : '';
  k.imgProg.value = part;
  k.rwd.array = tpl.rwditem;
  claim(k.btnLinqu, step, () => sendOnce(Cmd.claimMaidFavour, { lordindex, awardmaidlove }), k.dot);
});
