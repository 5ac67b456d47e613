// The tip of a hero's fragments, and how they become heroes.
import { TblOperTip } from '#gen/tables';
import { daojutips3UI } from '#gen/ui';
import {
  ActionTip,
  Cmd,
  type Counting,
  CountTip,
  clock,
  type EntityItem,
  FlowTextUtils,
  GameArguments,
  GlobalRef,
  ItemTool,
  LT,
  once,
  openCodex,
  PlatformInterface,
  row,
  sendOnce,
  set,
} from '#kit';
import { heroesIn } from './entries.ts';

/** As `job` of a fragment: it makes one of many heroes. */
const ANY_JOB = -1;
/** The tip has slid away after this. */
const GONE = 300;

/** Asks for so many heroes of each kind of fragments. The bag hears the answer. */
export const compose = (...useinfos: { itemid: number; itemcount: number }[]) =>
  sendOnce(Cmd.composeFragments, { useinfos }, `item ${useinfos.map(({ itemid }) => itemid)}`);

/** The player's own as they are by now: after a lost link there may be fewer, or none. */
const latest = (item: EntityItem) => (item.i64Id ? GlobalRef.s_Bag.m_FragDic.get(item.dwBaseId) : item);

/** How many heroes are made of one kind of fragments. It stays open until they are there. */
export class PanelBatchCom extends CountTip<{ max: number; item: EntityItem }> {
  static getMe = once(() => new PanelBatchCom());

  OpenLay(max: number, item: EntityItem) {
    this.open({ max, item });
  }
  protected override now({ max, item }: { max: number; item: EntityItem }) {
    const now = latest(item);
    return now && heroesIn(now) ? { max, item: now } : undefined;
  }
  protected override counting({ max, item }: { max: number; item: EntityItem }): Counting {
    return {
      title: '批量合成',
      item,
      itemTap: () => {},
      caption: '合成数量：',
      max: Math.min(max, heroesIn(item)),
      ok: LT('合成'),
      stays: true,
      done: (itemcount) => compose({ itemid: item.dwBaseId, itemcount }),
    };
  }
}

/** Tells whose fragments these are, and makes heroes of them. */
export class TipSuiPian extends ActionTip<daojutips3UI, EntityItem> {
  static getMe = once(() => new TipSuiPian(daojutips3UI));
  override onOpen = this.whileOpen({ ownedChanged: () => this.Redraw() });
  override tap = this.taps({
    btnMelt: this.lastAction((item) => GlobalRef.TipSellCardSoul.open(item)),
    btnWay: this.action((item) => GlobalRef.GetWayTip.open(item)),
    btnComp: this.action((item) => this.QueryMerage(item)),
    btnDetail: this.lastAction((item) => openCodex(item.fragTpl?.products[0]?.id ?? 0)),
    btnPR: this.action((item) => this.#odds(item)),
  });
  Open(item: EntityItem, canOp = false) {
    return this.open(item, canOp);
  }
  protected override now(item: EntityItem) {
    return latest(item) ?? (this.m_CanOp ? undefined : item); // what is only looked at may be somebody else's
  }
  override Draw(item: EntityItem) {
    const { ui } = this;
    const { name = '', typeName = '', useFor = '', desc = '', canMelt } = item.baseInfo ?? {};
    const { products = [], job = ANY_JOB } = item.fragTpl ?? {};
    ui.boxItem.dataSource = item;
    set(ui.labName, { text: `${name} ${item.i64Id}`, visible: GameArguments.IsDebug });
    ui.labType.text = typeName;
    ui.htmlUse.html = useFor;
    ui.htmlDesc.html = desc;
    ui.btnDetail.visible = products.length <= 1 && job !== ANY_JOB;
    ui.btnPR.visible = !ui.btnDetail.visible && PlatformInterface.getMe().showPR;
    ui.btnMelt.visible = Boolean(canMelt);
    ui.btnWay.visible = ItemTool.getAccessList(item).length > 0;
    ui.btnComp.visible = this.m_CanOp;
    ui.boxBtn.visible = Boolean(item.i64Id);
  }
  QueryMerage(item: EntityItem) {
    const heroes = heroesIn(item);
    if (heroes > 1) PanelBatchCom.getMe().OpenLay(heroes, item);
    else if (heroes) compose({ itemid: item.dwBaseId, itemcount: 1 });
    else {
      FlowTextUtils.message(row(TblOperTip, '3.44.1')?.desc ?? '');
      this.TurnOff();
    }
  }
  #odds({ i64Id, baseInfo }: EntityItem) {
    const show = () => GlobalRef.CardProbSummon.OpenType(baseInfo?.itmshow ?? 0);
    if (i64Id) return show();
    this.TurnOff();
    clock.once(GONE, this, show, { key: 'odds' });
  }
}
