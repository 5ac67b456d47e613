// The tip of an artifact, with its deeds: strengthening it, taking that back, and turning it into another.
import { TblFairyInten } from '#gen/tables';
import { xianqichongzhuUI, xianqiqianghuaUI } from '#gen/ui';
import {
  AttrKind,
  Cmd,
  type Cost,
  type EntityItem,
  FmtHtm2,
  GlobalID,
  GlobalRef,
  LT,
  lacks,
  once,
  richText,
  rows,
  sendOnce,
  TipsCmn,
  ToLev,
  takeOff,
  wear,
} from '#kit';
import { findPiece } from '../pieces.ts';
import { type Relic, RelicTip } from '../RelicTip.ts';
import { FindLbGodWeapon, have, levelOf, nextOf, shownHero } from './artifacts.ts';
import { LayGodWeaponList } from './LayGodWeaponList.ts';
import { TipsFairyRelist } from './TipsFairyRelist.ts';

/** As the kind of a request. */
const Strengthen = 0;
const Reset = 1;
/** The global value with the quality from which one can become another. */
const CHANGES_FROM = 149;
/**
 * The request names a hero only while the equipment manager finds the piece by its id; for one
 * that lies in the bag `cardonlyid` is 0. Strengthening and resetting share the key `piece <id>`,
 * so both count as requests about the same piece.
 */
const ask = (querytype: number, { i64Id: itemonlyid }: EntityItem) =>
  sendOnce(
    Cmd.artifact,
    { querytype, itemonlyid, cardonlyid: GlobalRef.s_CEquipMgr.GetEquipByOID(itemonlyid) ? shownHero() : 0 },
    `piece ${itemonlyid}`,
  );

/** It rises by a level at a time. */
export class LayGodWeaponInten extends TipsCmn<xianqiqianghuaUI, EntityItem> {
  static getMe = once(() => new LayGodWeaponInten(xianqiqianghuaUI));
  override onOpen = this.whileOpen({
    '3.175': ({ thecode }) => {
      // A `thecode` other than 0 is a refusal: the effect is left out, but the window is drawn
      // again all the same.
      if (!thecode) this.untilClosed.effect(this.ui.boxIcon, 11097, 'texiao2');
      this.Redraw();
    },
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  /**
   * `lacks` is asked first and with all costs at once; the request goes out only if it finds
   * nothing missing.
   */
  override tap = this.taps({
    btnIntens: this.action((item) => lacks(...this.#price(item)) || ask(Strengthen, item)),
  });
  /**
   * Finds the piece by its id instead of handing back the object given, so a piece that has since
   * moved between hero and bag can still be found.
   */
  protected override now({ i64Id }: EntityItem) {
    return findPiece(i64Id);
  }
  /**
   * The price of a step stands in the row of the present level, not of the one it leads to. `have`
   * counts for each cost, as copies of the artifact itself are counted otherwise than other items.
   * Without a row the list is empty.
   */
  #price(item: EntityItem): Cost[] {
    return (levelOf(item)?.intenCost ?? []).map(({ id: itemID, cnt: cost }) => ({ itemID, cost, have: have(itemID, item) }));
  }
  override Draw(item: EntityItem) {
    const { ui } = this;
    const now = levelOf(item);
    const next = nextOf(item);
    // Keyed by attribute type, so that the two levels are matched by kind and not by their order
    // in the rows.
    const after = AttrKind.AttrArrayToDic(next?.attr ?? []);
    ui.boxIcon.dataSource = item;
    // The level comes first, then the attributes of the present row. One of 1500 that the next row
    // lists with 1800 shows both; if the next row lacks it, 1500 stands on both sides. At the
    // highest level `next` is undefined in each entry.
    ui.listAttrs.array = [
      { now: `${LT('等级#101924')} ${ToLev(item.param1)}`, next: next && ToLev(next.lev) },
      ...(now?.attr ?? []).map(({ type, value }) => ({ now: { type, value }, next: next && { type, value: after[type]?.value || value } })),
    ];
    ui.htmlEff.visible = Boolean(next?.txt);
    ui.htmlEff.html = next?.txt ?? '';
    // `boxCost` and `labFull` exclude each other: where no next row exists, the price gives way to
    // the note.
    ui.boxCost.visible = next !== undefined;
    ui.labFull.visible = !next;
    ui.listCost.dataSource = this.#price(item);
  }
}
/** What was put into it comes back. */
export class LayGodWeaponReburn extends TipsCmn<xianqichongzhuUI, EntityItem> {
  static getMe = once(() => new LayGodWeaponReburn(xianqichongzhuUI));
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw() });
  override tap = this.taps({ btnConfirm: this.lastAction((item) => lacks(...this.#price(item)) || ask(Reset, item)) });
  /** Only what has levels can give them back. */
  protected override now({ i64Id }: EntityItem) {
    const item = findPiece(i64Id);
    // After a reset the level is 0, so this gives undefined, just as for a piece that is not
    // found.
    return item?.param1 ? item : undefined;
  }
  #price(item: EntityItem): Cost[] {
    // `recastCost` is a pair of currency and amount: 2 and 50 make a cost of 50 in currency 2. If
    // either is 0 or missing, there is no price.
    const [coinType, cost] = levelOf(item)?.recastCost ?? [];
    return coinType && cost ? [{ coinType, cost }] : [];
  }
  override Draw(item: EntityItem) {
    this.ui.htmlDesc.html = FmtHtm2(richText('重置后神器强化等级归零，并返还以下材料'));
    this.ui.listRwd.array = levelOf(item)?.recastItems ?? [];
    // Takes the first cost of the list; an empty list sets the box to undefined.
    [this.ui.boxCost.dataSource] = this.#price(item);
  }
}
export class LayGodWeapon extends RelicTip {
  static getMe = once(() => new LayGodWeapon('神器', '神器可强化提升属性，英雄拥有对应仙术时可激活强化效果。'));
  override tap = this.taps({
    btnOn: this.lastAction((equip) => wear({ equip, owner: shownHero(), worn: false })),
    btnOff: this.lastAction((equip) => takeOff({ equip, owner: shownHero(), worn: true })),
    btnChange: this.lastAction((equip) => LayGodWeaponList.getMe().OpenLay({ equip })),
    btnResolve: this.lastAction((item) => GlobalRef.s_EquipResolve.openItem(item)),
    btnRedo: this.lastAction((item) => LayGodWeaponReburn.getMe().open(item)),
    btnRedo3: this.lastAction((item) => TipsFairyRelist.getMe().open(item)),
    btnIntens: this.lastAction((item) => LayGodWeaponInten.getMe().open(item)),
  });
  override tell(item: EntityItem): Relic {
    const now = levelOf(item);
    const base = FindLbGodWeapon(item.dwBaseId);
    const hero = GlobalRef.MgrHeroLay.card;
    // With a hero in the window his own skill counts, otherwise the one that `MgrCardInfo` holds
    // for the artifact on show.
    const skill = hero ? hero.FlySkill.dwBaseId : GlobalRef.MgrCardInfo.shenqi?.skillid;
    // The check for a row comes first, since a missing skill and a missing row would otherwise
    // compare as equal. The result holds for all effects alike; the base class then compares each
    // one's level with that of the artifact.
    const lit = now !== undefined && skill === now.con;
    return {
      score: now?.cp ?? 0,
      attrs: now?.attr ?? [],
      state: lit ? LT('强化效果（已激活）') : (base?.desc ?? ''),
      effects: rows(TblFairyInten, { id: item.dwBaseId }).map(({ lev, desc }) => ({ lev, desc, lit })),
      about: base?.itemDesc ?? '',
    };
  }
  override offers({ baseInfo }: EntityItem) {
    // These two replace the usual choice, the other buttons keep it. Without a shown hero nobody
    // could put it on, and an item without base data counts as quality 0.
    return {
      btnOn: !this.worn && shownHero() !== 0,
      btnRedo3: this.worn && (baseInfo?.quality ?? 0) >= GlobalID.getVal(CHANGES_FROM),
    };
  }
}
