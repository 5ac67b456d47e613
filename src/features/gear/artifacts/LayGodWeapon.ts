// The tip of an artifact, with its deeds: strengthening it, taking that back, and turning it into another.
import { TblFairyInten, TblItem } from '#gen/tables';
import { xianqichongzhuUI, xianqiqianghuaUI, xianqiTipsUI } from '#gen/ui';
import {
  ActionTip,
  AttrKind,
  type Cost,
  type EntityItem,
  FlowTextUtils,
  FmtHtm,
  GlobalID,
  GlobalRef,
  html,
  ItemPicker,
  LT,
  lacks,
  once,
  rows,
  sendOnce,
  TipsCmn,
  ToLev,
  takeOff,
  wear,
} from '#kit';
import { latest } from '../pieces.ts';
import { become, FindLbGodWeapon, have, levelOf, nextOf, shownHero } from './artifacts.ts';
import { LayGodWeaponList } from './LayGodWeaponList.ts';

/** As the kind of a request. */
const Strengthen = 0,
  Reset = 1;
/** The global value with the quality from which one can become another. */
const CHANGES_FROM = 149;
const LIT = '#4bae79',
  GREY = '#9b9b9b';
const ask = (querytype: number, { i64Id: itemonlyid }: EntityItem) =>
  sendOnce('3.174', { querytype, itemonlyid, cardonlyid: GlobalRef.s_CEquipMgr?.GetEquipByOID(itemonlyid) ? shownHero() : 0 }, '3.175');

/** It rises by a level at a time. */
export class LayGodWeaponInten extends TipsCmn<xianqiqianghuaUI, EntityItem> {
  static getMe = once(() => new LayGodWeaponInten(xianqiqianghuaUI));
  override onOpen = this.whileOpen({
    '3.175': ({ thecode }) => {
      if (!thecode) this.untilClosed.effect(this.ui.boxIcon, 11097, 'texiao2');
      this.Redraw();
    },
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  override tap = this.taps({
    btnIntens: () => this.m_Data && !lacks(...this.#price(latest(this.m_Data))) && ask(Strengthen, this.m_Data),
  });
  #price(item: EntityItem): Cost[] {
    return (levelOf(item)?.intenCost ?? []).map(({ id: itemID, cnt: cost }) => ({ itemID, cost, have: have(itemID, item) }));
  }
  override Draw(told: EntityItem) {
    const { ui } = this,
      item = latest(told),
      now = levelOf(item),
      next = nextOf(item),
      after = AttrKind.AttrArrayToDic(next?.attr ?? []);
    ui.boxIcon.dataSource = item;
    ui.listAttrs.array = [
      { now: `${LT(101924)} ${ToLev(item.param1)}`, next: next && ToLev(next.lev) },
      ...(now?.attr ?? []).map(({ type, value }) => ({ now: { type, value }, next: next && { type, value: after[type]?.value || value } })),
    ];
    ui.htmlEff.visible = next !== undefined && now?.txt !== '0';
    ui.htmlEff.html = FmtHtm(next?.txt ?? '');
    ui.boxCost.visible = next !== undefined;
    ui.labFull.visible = !next;
    ui.listCost.array = this.#price(item);
  }
}
/** What was put into it comes back. */
export class LayGodWeaponReburn extends TipsCmn<xianqichongzhuUI, EntityItem> {
  static getMe = once(() => new LayGodWeaponReburn(xianqichongzhuUI));
  override tap = this.taps({
    btnConfirm: () => {
      const { m_Data: item } = this;
      this.TurnOff();
      if (item && !lacks(...this.#price(item))) ask(Reset, item);
    },
  });
  #price(item: EntityItem): Cost[] {
    const [coinType, cost] = levelOf(item)?.recastCost ?? [];
    return coinType && cost ? [{ coinType, cost }] : [];
  }
  override Draw(item: EntityItem) {
    this.ui.htmlDesc.html = FmtHtm(LT(100187));
    this.ui.listRwd.array = levelOf(item)?.recastItems ?? [];
    [this.ui.boxCost.dataSource] = this.#price(item);
  }
}
/** Another one of its quality takes its place and its level. */
function change(item: EntityItem) {
  const { quality = 0, type = 0, subType = 0 } = item.baseInfo ?? {},
    others = rows(TblItem, { quality, type, subType }).filter(({ id }) => id !== item.dwBaseId);
  ItemPicker.getMe().open({
    title: '神器转换',
    offer: () => others.map(({ id }) => Object.assign(become(id, item), { i64Id: id })),
    chosen: [],
    most: 1,
    done: ([target]) => {
      if (!target) FlowTextUtils.messageLocal(200386);
      else sendOnce('3.183', { cardonlyid: shownHero(), targetitemid: target.dwBaseId, srcitemonlyid: item.i64Id }, '3.184');
    },
  });
}

export class LayGodWeapon extends ActionTip<xianqiTipsUI, EntityItem> {
  static getMe = once(() => new LayGodWeapon(xianqiTipsUI));
  #fromBag = true;
  #buttons = true;
  override tap = this.taps({
    btnOn: this.lastAction((equip) => wear({ equip, owner: shownHero(), worn: false })),
    btnOff: this.lastAction((equip) => takeOff({ equip, owner: shownHero(), worn: true })),
    btnChange: this.lastAction((equip) => LayGodWeaponList.getMe().OpenLay({ equip })),
    btnResolve: this.lastAction((item) => GlobalRef.s_EquipResolve?.openItem(item)),
    btnRedo: this.lastAction((item) => LayGodWeaponReburn.getMe().open(item)),
    btnRedo3: this.lastAction(change),
    btnIntens: this.lastAction((item) => LayGodWeaponInten.getMe().open(item)),
  });
  Open(item: EntityItem, buttons = true, fromBag = true) {
    this.#buttons = buttons;
    this.#fromBag = fromBag;
    return this.open(item);
  }
  override Draw(item: EntityItem) {
    const { ui } = this,
      now = levelOf(item),
      base = FindLbGodWeapon(item.dwBaseId),
      hero = GlobalRef.MgrHeroLay?.card,
      skill = hero ? hero.FlySkill.dwBaseId : GlobalRef.MgrCardInfo?.shenqi?.skillid,
      lit = now !== undefined && skill === now.con,
      effects = rows(TblFairyInten, { id: item.dwBaseId }).filter(({ desc }) => desc && desc !== '0');
    ui.boxItem.dataSource = item;
    ui.labType.text = item.baseInfo?.typeName ?? '';
    ui.labIntens.text = item.param1 ? `+${item.param1}` : '';
    ui.labCP.text = String(now?.cp ?? 0);
    ui.listBaseAttr.array = now?.attr ?? [];
    ui.listBaseAttr.visible = Boolean(now?.attr.length);
    ui.labEff.visible = ui.htmlEff.visible = effects.length > 0;
    ui.labEff.text = lit ? LT(101993) : (base?.desc ?? '');
    ui.htmlEff.html = effects.reduce(
      (all, { lev, desc }) => html`${all}${FmtHtm(`${LT(101148)}${lev}] ${desc}<br/>`, lit && lev <= item.param1 ? LIT : GREY)}`,
      html``,
    );
    ui.htmlDesc.html = FmtHtm(base?.itemDesc ?? '');
    this.#drawButtons(item);
  }
  #drawButtons({ i64Id, param1, baseInfo }: EntityItem) {
    const { ui } = this,
      worn = !this.#fromBag;
    ui.btnOn.visible = !worn && shownHero() !== 0;
    ui.btnResolve.visible = !worn;
    ui.btnOff.visible = ui.btnChange.visible = worn;
    ui.btnRedo.visible = param1 > 0;
    ui.btnRedo3.visible = worn && (baseInfo?.quality ?? 0) >= GlobalID.getVal(CHANGES_FROM);
    ui.boxBtn.visible = Boolean(i64Id) && this.#buttons;
    ui.boxBtn.renderBtns();
  }
}
