// The tip of a spirit treasure, and the choice of one for a hero.
import { TblCard, TplGetItem } from '#gen/tables';
import { yibaogenghuanUI } from '#gen/ui';
import { type EntityItem, GlobalRef, LT, leadTo, once, row, sorted, TipsCmn, takeOff, treasureSealed } from '#kit';
import { type Relic, RelicTip } from '../RelicTip.ts';
import { reset } from './ManagerJewel.ts';
import { MgrLingBaoInten } from './MgrLingBaoInten.ts';
import { at, attrsOf, baseOf, heroOf, isHalved, isRaisable, levelsOf, ownTreasure, scoreOf, treasures, wearer } from './treasures.ts';

/**
 * The place for a treasure among the pieces a hero wears, the same number as PLACE in
 * ManagerJewel.ts.
 */
const SLOT = 4;
/** Where treasures come from, in the table of ways. */
const WAYS = [102, 141];

/**
 * Tells about one treasure as seen from a hero, and hands each button on to the part that does the
 * work: feeding, reset, taking apart or the list for a change.
 */
export class TipLingBao extends RelicTip {
  static getMe = once(() => new TipLingBao('灵宝', '灵宝可通过吞噬材料强化，部分等级需要突破。由对应英雄佩戴时，可激活强化效果。'));
  /** The row of the hero for whom it is shown. */
  #card = 0;
  override tap = this.taps({
    btnOn: this.lastAction(() => leadTo(() => GlobalRef.s_CardBagMgr.TurnOn())),
    btnOff: this.lastAction((equip) => takeOff({ equip, owner: wearer(equip.i64Id).cardonlyid ?? 0, worn: true })),
    btnChange: this.lastAction((equip) => LayLingBaoList.getMe().open({ index: SLOT, equip })),
    btnResolve: this.lastAction((item) => GlobalRef.s_EquipResolve.openItem(item)),
    btnRedo: this.lastAction(reset),
    btnIntens: this.lastAction((item) => MgrLingBaoInten.getMe().open(item)),
  });
  override Open(item: EntityItem, buttons = true, fromBag = true, hero = 0, hide = false) {
    // Set before the tip opens, because tell reads it to choose the hero. Zero means that none was
    // given, and then the wearer counts.
    this.#card = hero;
    return super.Open(item, buttons && !hide && !GlobalRef.MgrHeroLay.card?.isTryUse, fromBag);
  }
  override tell(item: EntityItem): Relic {
    const owner = GlobalRef.EntityCardMgr.FindByOnlyID(wearer(item.i64Id).cardonlyid ?? 0)?.CardID ?? 0;
    const hero = row(TblCard, { id: this.#card || owner });
    const own = heroOf(item);
    // True only if the treasure belongs to a certain hero and the one shown has the same sign;
    // without any hero shown it is false.
    const lit = own !== undefined && hero?.sign === own.sign;
    const levels = levelsOf(item);
    // Active needs the right hero and at least one level with a text that is already reached. If
    // the first such level is 5, a treasure at level 4 with its own hero is still only ready to be
    // activated; with another hero the state names the owner.
    const active = lit && levels.some(({ level, buffDesc }) => level <= item.param1 && String(buffDesc) !== '');
    return {
      score: scoreOf(item),
      attrs: attrsOf(item, hero?.camp),
      note: isHalved(item, hero?.camp) ? LT('（阵营不符，属性减半）') : '',
      state: `(${active ? LT('已激活#100631') : lit ? LT('可激活') : (own?.name ?? '') + LT('专属')})`,
      effects: own ? levels.map(({ level: lev, buffDesc: desc }) => ({ lev, desc, lit })) : [],
      about: baseOf(item)?.idesc ?? '',
    };
  }
  override offers(item: EntityItem) {
    const closed = treasureSealed(GlobalRef.MgrHeroLay.card?.Star ?? 0) !== undefined; // who was taken back can only take it off
    return { btnIntens: isRaisable(item), btnChange: this.worn && !closed };
  }
}

interface Slot {
  index: number;
  equip: EntityItem | null;
}
export class LayLingBaoList extends TipsCmn<yibaogenghuanUI, Slot> {
  static getMe = once(() => new LayLingBaoList(yibaogenghuanUI));
  /**
   * Either answer closes the list if its code is zero; after a refusal it stays open for another
   * try.
   */
  override onOpen = this.whileOpen({
    '3.19': ({ nErrorCode }) => nErrorCode || this.TurnOff(),
    '3.16': ({ thecode }) => thecode || this.TurnOff(),
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  override Draw({ index }: Slot) {
    const { ui } = this;
    const hero = GlobalRef.MgrHeroLay.card;
    const owner = hero?.OnlyID ?? 0;
    // The worn piece is asked for again at each redraw, rather than taken from the slot that was
    // passed in, which may be out of date.
    const equip = GlobalRef.s_CEquipMgr.getEquip(owner, index);
    const own = ownTreasure(hero?.Sign ?? 0);
    // An id without a row adds nothing, so boxGetWay is hidden when none of the ways is found.
    const ways = WAYS.flatMap((id) => row(TplGetItem, { id }) ?? []);
    // The hero's own treasure comes first, since a match gives 0 and any other gives 1; then the
    // higher level, then the higher id. If the hero has no treasure of his own, all get 1 and the
    // level decides.
    const fitting = sorted(
      treasures(),
      ({ dwBaseId }) => Number(dwBaseId !== own?.id),
      ({ param1 }) => -param1,
      ({ dwBaseId }) => -dwBaseId,
    );
    ui.boxEquip.dataSource = equip ? { equip, owner, worn: true } : undefined;
    ui.listEquip.array = fitting.map((item) => ({ equip: item, owner, worn: false }));
    ui.imgNull.visible = !fitting.length;
    ui.boxOwn.visible = own !== undefined;
    ui.boxItem.dataSource = own && at(own.id);
    ui.listGetWay.array = ways;
    ui.boxGetWay.visible = ways.length > 0;
  }
}
