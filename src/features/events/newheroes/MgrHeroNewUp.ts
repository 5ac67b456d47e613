// What a new hero needs to grow is exchanged for an item of the event.
import { xinyingxiongziUpDateUI } from '#gen/ui';
import { costOf, FeatureUtils, html, LT, lacks, MgrActBase, once, owned, pictureIn, png, set, showFigure, showIcon, take } from '#kit';

export class MgrHeroNewUp extends MgrActBase<xinyingxiongziUpDateUI> {
  static getMe = once(() => new MgrHeroNewUp(xinyingxiongziUpDateUI));
  override onOpen = this.whileOpen({ ownedChanged: () => this.Redraw() });
  override tap = this.taps({
    btnExchange: () => {
      const [line] = this.act.lines;
      const [cost] = line?.needItems ?? [];
      if (!line || (cost && lacks(costOf(cost)))) return;
      take(line, 1);
      this.tabDot(false);
    },
  });
  /** For this kind of event the server counts where it marks lines elsewhere. */
  get #taken() {
    return this.act.detail?.awardedBit ?? 0;
  }
  override RedDot() {
    const [line] = this.act.lines;
    const [cost] = line?.needItems ?? [];
    this.tabDot(Boolean(line && cost && this.#taken < line.limitCnt && owned({ itemID: cost.id, cost: 0 }) >= cost.cnt));
  }
  override DrawUI() {
    const [line] = this.act.lines;
    const { ui } = this;
    if (!line) return;
    const { plain: model, rwd0, needItems, limitCnt, bgRes } = line;
    const pictures = bgRes.split('|');
    const [cost] = needItems;
    const soldOut = this.#taken >= limitCnt;
    // ~ pictures that lines of events name lie in `ui/huodong`; those of a hero behind him, the first one lowest
    for (const [n, image] of [ui.imgBG1, ui.imgBG2, ui.imgBG3].entries()) image.skin = pictureIn('huodong', png(pictures[n]));
    showFigure(ui.ModelBox, FeatureUtils.getUIModel(model));
    const item = showIcon(ui.tarCtn, rwd0[0])?.info?.baseInfo;
    ui.htmlWhat.html = html`${item?.name ?? ''}：${item?.useFor || item?.desc || ''}`;
    ui.labLimit.text = `${LT('限购')} ${Math.min(this.#taken, limitCnt)}/${limitCnt}`;
    ui.labLimit.visible = !soldOut;
    ui.labSoldOut.visible = soldOut;
    ui.btnExchange.disabled = soldOut;
    ui.boxCost.visible = !soldOut && cost !== undefined;
    if (soldOut) ui.btnExchange.wordsAt = undefined; // no price stands beside them any more
    if (!cost) return;
    set(ui.icon, { itemID: cost.id, _tip: false });
    ui.cost.text = `${owned({ itemID: cost.id, cost: 0 })}/${cost.cnt}`;
  }
}
