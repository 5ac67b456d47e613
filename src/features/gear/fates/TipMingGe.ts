// The tip of a fate stone, with what can be done where it lies.
import type { Id } from '#gen/net';
import { yunshitipsUI } from '#gen/ui';
import { ActionTip, Cmd, GlobalRef, LT, once, sendOnce, showBlock, ToLev } from '#kit';
import { type Fate, itemOf, placeFor, rowOf, scoreOf, TOP, wearerOf } from '../fateStones.ts';
import { LayMGEatChoose } from './LayMGEatChoose.ts';
import { MgrMingGeEquip } from './MgrMingGeEquip.ts';
import { TipsFateEquip } from './TipsFateEquip.ts';

/** Where it lies: in the bag, in a hero's place, where it was divined, or in a list of all. Elsewhere nothing can be done. */
export type Way = 'bag' | 'place' | 'altar' | 'all';
/**
 * Callers usually spread a stone and add the way. Without a way the tip still tells of the stone,
 * but #drawButtons shows none of the five buttons.
 */
export interface ShownFate extends Fate {
  way?: Way | undefined;
  /** Its place among those that were divined. */
  pos?: number;
  /** A kind of stone, not one that somebody has. */
  isItem?: boolean;
}
/**
 * The opttype that makes the divining command take the stones at the places in itempos.
 */
const COLLECT = 2;

export class TipMingGe extends ActionTip<yunshitipsUI, ShownFate> {
  static getMe = once(() => new TipMingGe(yunshitipsUI));
  override tap = this.taps({
    btnTakeOn: this.lastAction((stone) => {
      // The place is worked out again at the tap instead of being kept from the drawing, since the
      // hero's places may have changed in between.
      const place = placeFor(stone, GlobalRef.MgrHeroLay.card);
      if (place !== undefined) MgrMingGeEquip.getMe().Op_TakeOn(stone.onlyId ?? 0, place);
    }),
    btnTakeOff: this.lastAction(({ onlyId = 0 }) => MgrMingGeEquip.getMe().Op_TakeOff(onlyId)),
    btnChange: this.lastAction((stone) => TipsFateEquip.getMe().open({ index: stone.cellIndex ?? 0, equip: stone })),
    btnDevour: this.lastAction(({ onlyId = 0 }) => LayMGEatChoose.getMe().open(onlyId)),
    btnGet: this.lastAction(({ pos = 0 }) => sendOnce(Cmd.divine, { opttype: COLLECT, itempos: [pos] })),
  });

  #owner(stone: Id) {
    // The player's own heroes are searched first, then MgrCardInfo, and if neither knows the stone
    // it is called unworn. Stones without an id never get here: Draw leaves their line blank.
    return wearerOf(stone)?.Name ?? GlobalRef.MgrCardInfo.FateInCard(stone)?.tpl?.name ?? LT('未佩戴');
  }
  override Draw(stone: ShownFate) {
    const { ui } = this;
    const item = itemOf(stone);
    const { name = '', desc = '' } = item.baseInfo ?? {};
    const tpl = rowOf(stone);
    showBlock({ ctn: ui.boxFate, qualityTitle: ui.imgQuality }, item);
    // A mere kind of stone goes by its name alone, though it still carries a level, which picks
    // the row for the attributes and the score.
    ui.labName.text = stone.isItem ? name : `${name}·${ToLev(stone.level)}`;
    ui.labMaster.text = stone.onlyId ? this.#owner(stone.onlyId) : '';
    ui.labCP.text = String(scoreOf(stone, 'attr3'));
    ui.boxAttr.visible = Boolean(tpl?.attr.length);
    ui.shuxing.text = LT('基础属性#101821');
    ui.listAttr1.array = tpl?.attr3 ?? [];
    ui.boxSkill.visible = Boolean(tpl?.desc);
    ui.specilimg.text = LT('特殊效果');
    ui.htmlSkill.html = tpl?.desc ?? '';
    ui.boxDesc.visible = desc !== '';
    ui.htmlDesc.html = desc;
    this.#drawButtons(stone);
  }
  #drawButtons(stone: ShownFate) {
    const { ui } = this;
    const { way, onlyId = 0, level } = stone;
    const hero = GlobalRef.MgrHeroLay.card;
    // While a hero on trial is shown, nothing can be done. Stones that only give experience can be
    // collected from the altar but neither worn nor fed.
    const able = !hero?.isTryUse && (way === 'altar' || !rowOf(stone)?.isExpProp);
    // A stone opened from a place is worn by definition. The list of all mixes worn and free ones,
    // so there the wearer has to be looked up.
    const worn = way === 'place' || (way === 'all' && wearerOf(onlyId) !== undefined);
    ui.btnTakeOn.visible = able && way === 'bag' && placeFor(stone, hero) !== undefined;
    ui.btnTakeOff.visible = able && worn;
    ui.btnChange.visible = able && way === 'place';
    // At the top level there is nothing left to gain.
    ui.btnDevour.visible = able && (way === 'bag' || way === 'place' || way === 'all') && level < TOP;
    ui.btnGet.visible = able && way === 'altar';
    // This reads the visibility set above, so it has to stay below all five buttons. The box
    // vanishes when none of them is left.
    ui.boxBtn.visible = ui.boxBtn.children.some(({ visible }) => visible);
    ui.boxBtn.renderBtns();
  }
}
