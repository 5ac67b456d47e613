// The window of one hero. What can be done for him stands on its pages, most of which other features bring.
import type { Id } from '#gen/net';
import { yingxiongxinxiUI } from '#gen/ui';
import {
  CardCampType,
  CardJobDefine,
  type EntityCard,
  EntityCardMgr,
  FeatureUtils,
  HeroTab,
  once,
  raise,
  sendOnce,
  showFigure,
  showPicture,
  TabFrame,
} from '#kit';
import { MgrCardStore } from './MgrCardStore.ts';

/** As the first parameter of a lock command. */
const Lock = { On: 0, Off: 1 };

export class MgrHeroLay extends TabFrame<yingxiongxinxiUI> {
  static getMe = once(() => new MgrHeroLay(yingxiongxinxiUI, 'tabType'));
  override cfg = { free: true, noTween: true };
  card: EntityCard | undefined;
  /** The model that stands there. */
  #model = '';

  override onOpen = this.whileOpen({
    '3.46': () => this.refresh(),
    cardrefresh: () => this.Redraw(),
    bagRefresh: () => this.card?.disposed && this.TurnOff(),
  });
  override tap = this.taps({
    btnPrev: () => this.ShowCardLay(this.card?.Left),
    btnNext: () => this.ShowCardLay(this.card?.Right),
    btnLock: () =>
      this.card && sendOnce('3.122', { opttype: this.card.locked ? Lock.Off : Lock.On, param1: this.card.OnlyID }, '2.6:3.122'),
  });

  get currID() {
    return this.card?.OnlyID ?? 0;
  }
  /** Whether the page with his gems is open, where equipment is not to be changed. */
  get isGem() {
    return this.nav?.bar.selectedIndex === HeroTab.Gem;
  }
  ShowCardLay(hero: EntityCard | undefined) {
    if (!hero) return;
    this.card = hero;
    hero.isNew = false;
    if (this.isOpen) this.refresh();
    else this.TurnOn();
  }
  /** On one of `HeroTab`. */
  OpenCardTabByOid(id: Id, tab: number) {
    this.ShowCardLay(EntityCardMgr.getMe().FindByOnlyID(id));
    if (this.nav) this.nav.bar.selectedIndex = tab;
  }
  /** The hero, or something of his, has changed. */
  refresh() {
    if (!this.isOpen || !this.card) return;
    this.nav?.refresh();
    this.DrawUI();
    raise('HeroShown', this.card);
  }
  override DrawUI() {
    const { ui, card } = this;
    if (!card) return;
    const { Tpl: tpl } = card;
    showPicture(ui.imgIcon, CardCampType.getCampIconName(card.Camp));
    showPicture(ui.imgJob, CardJobDefine.getIcon(card.job));
    ui.labName.text = tpl ? `${tpl.title}·${card.Name}` : card.Name;
    ui.labProp.text = tpl?.jobName ?? '';
    ui.labProp.color = CardJobDefine.getDutyColor(tpl?.jobNameColor ?? 0);
    ui.star.Star = card.Star;
    ui.boxCP.dataSource = { cp: card.Cp };
    ui.btnPrev.visible = card.Left !== undefined;
    ui.btnNext.visible = card.Right !== undefined;
    ui.btnLock.visible = card.OnlyID !== 0 && !card.isTryUse;
    ui.btnLock.label = card.locked ? '解锁' : '锁定';
    if (card.ModelUI !== this.#model) showFigure(ui.boxModel, FeatureUtils.getUIModel(card.ModelUI));
    this.#model = card.ModelUI;
  }
  override Closed() {
    this.card = undefined;
    MgrCardStore.getMe().later(() => MgrCardStore.getMe().Redraw());
  }
}
