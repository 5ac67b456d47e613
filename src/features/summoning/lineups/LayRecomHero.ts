// Line-ups that go well together.
import { TblCard, TplCardRecommTeam } from '#gen/tables';
import { zhenrongtuijianUI } from '#gen/ui';
import { cell, EntityCard, notify, once, row, rows, SpiriteHttpValue, TabPage } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    CardRecommBox: { team: TplCardRecommTeam; full: boolean; turn(): void };
  }
}
const USUAL = 0;
const MAIN = 1;
const EDGE = 14;
/** Longer descriptions are cut until they are asked for. */
const SHORT = 21;
const SEEN = 19;

/** A page of the guide. One line-up at a time tells all about itself. */
export class LayRecomHero extends TabPage<zhenrongtuijianUI> {
  static getMe = once(() => new LayRecomHero(zhenrongtuijianUI, { father: 's_helper', box: 'boxSub', index: 2 }));
  /** Events have lists of their own. */
  #type = USUAL;
  #full: number | undefined;
  OpenLay(type: number) {
    this.#type = type;
    return this.TurnOn();
  }
  override Opened() {
    notify('SpeAnalyze', { event: SpiriteHttpValue.EVENT_SHOW_REC_FMT });
  }
  override DrawUI() {
    this.#full = undefined;
    this.#draw();
    this.ui.listRecomm.scrollTo(0);
  }
  override Closed() {
    this.#type = USUAL;
  }
  override InitLay() {
    this.ui.listRecomm.uneven = true;
  }
  UpdateLists(index: number) {
    this.#full = this.#full === index ? undefined : index;
    this.#draw();
  }
  #draw() {
    const teams = rows(TplCardRecommTeam, { type: this.#type });
    this.ui.imgNull.visible = !teams.length;
    this.ui.listRecomm.array = teams.map((team) => ({
      team,
      full: team.index === this.#full,
      turn: () => this.UpdateLists(team.index),
    }));
  }
}
const briefly = (text: string) => (text.length > SHORT ? `${text.slice(0, SEEN)}...` : text);

/** As high as its words need. */
cell('CardRecommBox', (k, { team: { name, card, desc }, full, turn }, self) => {
  k.labName.text = name;
  k.listCard.array = card.map(([cardid = 0, lev = 1, mark]) => ({
    hero: new EntityCard({ cardid, lev, insqua: row(TblCard, cardid)?.star ?? 0 }), // a grade for each star
    main: mark === MAIN,
  }));
  k.htmlDesc.font = { ...k.htmlDesc.font, lines: Number.POSITIVE_INFINITY };
  k.htmlDesc.html = full ? desc : briefly(String(desc));
  k.htmlDesc.height = k.htmlDesc.textHeight;
  k.imgClick.rotation = full ? 180 : 0;
  k.imgClick.tap = turn;
  self.height = k.htmlDesc.y + k.htmlDesc.height + EDGE;
});
