// A divine weapon that is full of soul becomes a higher one, for some others of its place.
import type { CmdIn, Id } from '#gen/net';
import { shenbing1UI } from '#gen/ui';
import {
  Cmd,
  CommonColor,
  EntityItem,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  ItemEm,
  ItemPicker,
  isAsked,
  isDivine,
  LT,
  once,
  partWith,
  raisedOf,
  sendOnce,
  set,
  sorted,
  TipsCmn,
} from '#kit';
import { findPiece, GEAR_LOST } from '../pieces.ts';
import { becoming, ownerOf } from './becoming.ts';

/**
 * Goes out as qtype and comes back as parm2, which is how the answer to this deed is told from
 * others of the same message.
 */
const ADVANCE = 1;
/**
 * Milliseconds between the effect and the closing of the screen.
 */
const EFFECT = 1200;

export class MgrShenBingjinjie extends TipsCmn<shenbing1UI, EntityItem> {
  static getMe = once(() => new MgrShenBingjinjie(shenbing1UI));
  /**
   * Kept as ids, not as entities: the food is filtered from the present offer each time, so a
   * weapon that has left the bag drops out by itself.
   */
  #chosen: readonly Id[] = [];
  override on = this.msgs({ '2.6:3.140': (b) => b.parm2 === ADVANCE && this.#answered(b) });
  override onOpen = this.whileOpen({
    itemCmdUpdateBagItem: () => this.Redraw(),
    '2.47': () => this.later(() => this.Redraw()), // whatever was asked before the link broke waits no more by then
  });
  override tap = this.taps({ jinjieBtn: this.action((weapon) => this.#ask(weapon)) });

  /** What is full of soul can rise; once it has, and the answer was lost, there is nothing left to do. */
  protected override now({ i64Id }: EntityItem) {
    const weapon = findPiece(i64Id);
    // A weapon without a known limit counts as full, since the limit then is 0.
    const isFull = weapon && weapon.nparm >= (weapon.equipInfo?.topLimit ?? 0);
    // While a request is under way the weapon is kept even if it is no longer full. The key must
    // be the same as the one in #ask.
    return isFull || isAsked(`piece ${i64Id}`) ? weapon : undefined;
  }

  override Closed() {
    this.#chosen = [];
  }
  /** Divine weapons of its place with a single star; those with gems come last. */
  #offer({ i64Id, equipInfo }: EntityItem) {
    return sorted(
      GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).filter(
        (item) => isDivine(item) && item.equipInfo?.index === equipInfo?.index && item.equipInfo?.star === 1 && item.i64Id !== i64Id,
      ),
      ({ gems }) => gems[0]?.lev ?? 0,
    );
  }
  #food(weapon: EntityItem) {
    return this.#offer(weapon).filter(({ i64Id }) => this.#chosen.includes(i64Id));
  }
  #choose(weapon: EntityItem, most: number) {
    ItemPicker.getMe().open({
      title: '选择神兵',
      // The picker gets a function, so it can ask for the offer again when the bag changes.
      offer: () => this.#offer(weapon),
      chosen: this.#food(weapon),
      most,
      refuse: (_, chosen) => (chosen.length >= most ? LT('所需神兵已选满') : undefined),
      done: (chosen) => {
        this.#chosen = chosen.map(({ i64Id }) => i64Id);
        this.Redraw();
      },
    });
  }
  override Draw(weapon: EntityItem) {
    const { ui } = this;
    // Just the first entry of the price counts here, both for the kind shown and for the number
    // needed.
    const { tupoDstEquipId = 0, tupoConsumeProp: [price] = [] } = weapon.equipInfo ?? {};
    const chosen = this.#food(weapon).length;
    ui.OldEquip.dataSource = { equip: weapon };
    // Hidden before the early return, so that a weapon which cannot rise shows neither price nor
    // button.
    ui.cost.visible = ui.jinjieBtn.visible = tupoDstEquipId > 0;
    if (!tupoDstEquipId || !price) return;
    ui.NewEquip.dataSource = { equip: becoming(tupoDstEquipId, weapon) };
    // The entity is made just to draw the icon of the price; the weapons to be given up are chosen
    // through the tap.
    ui.CostBox.dataSource = { equip: new EntityItem(price.id), tap: () => this.#choose(weapon, price.cnt) };
    ui.cost.text = `${chosen}/${price.cnt}`;
    // One of two is still marked as missing, 2/2 as enough.
    ui.cost.color = chosen === price.cnt ? CommonColor.CC_CNum2_OK : CommonColor.CC_CNum4_NOK;
  }
  #ask(weapon: EntityItem) {
    const food = this.#food(weapon);
    const cardoid = ownerOf(weapon);
    // The food is settled before the question, so what is sent is what the player was asked about.
    // The card is left out when ownerOf gives -1.
    const go = () =>
      sendOnce(
        Cmd.forgeDivineWeapon,
        { ...(cardoid !== -1 && { cardoid }), qtype: ADVANCE, srcitm: weapon.i64Id, onlyids: food.map(({ i64Id }) => i64Id) },
        `piece ${weapon.i64Id}`,
      );
    // Too few weapons end it here with a line; otherwise go is handed to partWith, together with a
    // note on what would be lost.
    if (food.length < (weapon.equipInfo?.tupoConsumeProp[0]?.cnt ?? 0)) FlowTextUtils.messageLocal('所需神兵数量不足');
    else partWith(raisedOf(food), { note: GEAR_LOST }, go);
  }
  #answered({ code, parm1, parm3, parm5 }: CmdIn['2.6']) {
    const weapon = findPiece(parm1);
    // The answer may concern another weapon than the one on screen, and then the choice made here
    // has to stay.
    const isShown = !weapon || weapon.i64Id === this.m_Data?.i64Id;
    // Done before the code is looked at, so a refused request clears the choice too and the player
    // chooses again.
    if (isShown) this.#chosen = [];
    if (code || !weapon) return this.Redraw();
    // parm5 brings the new base id and parm3 the soul that is left. The entity is changed in
    // place, so whoever holds it sees the higher weapon.
    set(weapon, { dwBaseId: Number(parm5), nparm: Number(parm3) });
    GlobalRef.MgrHeroLay.refresh();
    if (!this.isOpen || !isShown) return;
    this.m_Data = undefined; // it has risen: all is done
    this.untilClosed.effect(this.ui.NewEquip, 11097, 'texiao1');
    // Tied to this opening of the screen, so that the timer cannot close a later one.
    this.untilClosed.once(EFFECT, () => this.TurnOff());
  }
}
