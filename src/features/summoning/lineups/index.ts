// Line-ups that go well together.
import { TplCardRecommTeam } from '#gen/tables';
import { zhenrongtuijianUI } from '#gen/ui';
import { cell, EntityCard, FmtHtm, once, provide, rows, TabPage } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    CardRecommBox: TplCardRecommTeam;
  }
}
const USUAL = 0,
  EDGE = 14;

/** A page of the guide. */
export class LayRecomHero extends TabPage<zhenrongtuijianUI> {
  static getMe = once(() => new LayRecomHero(zhenrongtuijianUI, { father: 's_helper', box: 'boxSub', index: 2 }));
  /** Events have lists of their own. */
  #type = USUAL;
  OpenLay(type: number) {
    this.#type = type;
    return this.TurnOn();
  }
  override DrawUI() {
    const teams = rows(TplCardRecommTeam, { type: this.#type });
    this.ui.listRecomm.array = teams;
    this.ui.listRecomm.scrollTo(0);
    this.ui.imgNull.visible = !teams.length;
  }
  override Closed() {
    this.#type = USUAL;
  }
  override InitLay() {
    this.ui.listRecomm.uneven = true;
  }
}
/** As high as its words need. */
export const CardRecommBox = cell('CardRecommBox', (k, { name, card, desc }, self) => {
  k.labName.text = name;
  k.listCard.array = card.map(({ id: cardid, cnt: lev }) => new EntityCard({ cardid, lev }));
  k.htmlDesc.html = FmtHtm(desc);
  self.height = k.htmlDesc.y + k.htmlDesc.textHeight + EDGE;
});
provide('LayRecomHero', LayRecomHero.getMe);
