// All attributes of a hero, or of something that he has.
import { TplAttrtype } from '#gen/tables';
import { shuxingUI } from '#gen/ui';
import { AttrKind, type AttrPair, cell, type EntityCard, EntityCardMgr, LT, once, rows, showAttr, TipsCmn } from '#kit';

interface Told {
  card?: EntityCard;
  attr?: readonly AttrPair[];
  /** What they belong to: 0 a hero, 1 gems, 2 fate stones. */
  title?: number;
}
const TITLES = ['英雄属性', '宝石属性', '命格属性'];
const { s_BaseAttrKinds: BASE, GetRoundAttr } = AttrKind;
/** Whatever it has none of is told as 0. */
const whole = (kinds: readonly number[], attrs: readonly AttrPair[]) =>
  GetRoundAttr(kinds.map((type) => attrs.find((attr) => attr.type === type) ?? { type, value: 0 }));

export class LayHeroAbi extends TipsCmn<shuxingUI, Told> {
  static getMe = once(() => new LayHeroAbi(shuxingUI));
  override Draw({ card: asked, attr, title = 0 }: Told) {
    const { ui } = this;
    const card = asked && (EntityCardMgr.getMe().getCard(asked.OnlyID) ?? asked); // after a lost link each hero is made anew
    const attrs = card?.AttrFull ?? attr ?? [];
    const others = rows(TplAttrtype)
      .map((kind) => kind.enum)
      .filter((type) => !BASE.includes(type));
    ui.labTitle.text = TITLES[title] ?? '';
    ui.labCP.text = String(Math.round(card?.Cp ?? AttrKind.GetFightScoreByAttrArray(attrs)));
    ui.listBaseAttr.array = whole(BASE, attrs);
    ui.listAttr.array = whole(others, attrs);
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    /** An empty row tells that nothing is known yet. */
    RTAbiCL: AttrPair | undefined;
  }
}
cell('RTAbiCL', {
  draw(k, attr, self) {
    k.imgIcon.visible = true;
    showAttr(k, attr, self);
  },
  empty(k) {
    k.imgIcon.visible = false;
    k.labName.text = LT('未知');
    k.labAttr.text = '?';
  },
});
