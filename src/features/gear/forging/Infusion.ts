// The other half of the forge: divine weapons devour pieces of their place, and become more than they were.
import type { Id } from '#gen/net';
import type { shenbingUI } from '#gen/ui';
import {
  AttrKind,
  type AttrRow,
  Cmd,
  CommonColor,
  cell,
  cStr,
  type EntityItem,
  FlowTextUtils,
  GlobalID,
  GlobalRef,
  html,
  ItemPicker,
  isDivine,
  isPrecious,
  LT,
  partWith,
  raisedOf,
  sendOnce,
  showAttr,
  TipBox,
} from '#kit';
import { GEAR_LOST } from '../pieces.ts';
import { breakable, fodderOf, isFinal, isFull } from './forge.ts';

/** The global value that lists, by grade, what a full soul adds, in ten-thousandths. */
const RATIOS = 756;
/**
 * The refusal in choose spells out this number in its words, so both change together.
 */
const MOST = 10;
export const NONE = '先为英雄穿上该部位的装备';
const INK = '#3a2c27';
const GAIN = CommonColor.CC_Lianglv;

declare module '#gen/ui' {
  interface CellRecords {
    AbiC7Oth: AttrRow;
  }
}
cell('AbiC7Oth', ({ labName, labAttr, markAttr }, attr, self) => {
  showAttr({ labName, labAttr, labAddAttr: markAttr }, attr, self);
  markAttr.color = GAIN;
});

/** A screen that shows it. */
interface Forge {
  readonly ui: Pick<shenbingUI, Exclude<keyof shenbingUI, 'btnClose' | 'btnRule' | 'boxItem'>>;
  readonly piece: EntityItem | undefined;
  Redraw(): void;
}
export class Infusion {
  readonly #forge: Forge;
  /**
   * Ids of bag items, one entry for each piece: two pieces out of stack 7 stand here as 7, 7.
   */
  #chosen: readonly Id[] = [];
  /** The piece that they were chosen for. */
  #eater: Id = 0;
  constructor(forge: Forge) {
    this.#forge = forge;
  }
  /**
   * Turns the ids back into items by what the bag holds now. With 7 chosen twice and three in the
   * stack, min(3, 2) gives it two times; if the stack has shrunk to one, once; a stack that has
   * gone drops out.
   */
  #fodder(piece: EntityItem) {
    return fodderOf(piece).flatMap((item) =>
      Array<EntityItem>(Math.min(item.dwCount, this.#chosen.filter((id) => id === item.i64Id).length)).fill(item),
    );
  }
  /** A visit begins with nothing chosen. */
  begin() {
    this.#chosen = [];
  }
  /** They are on their way, or devoured. */
  done() {
    this.#chosen = [];
    this.#forge.Redraw();
  }
  choose() {
    const { piece } = this.#forge;
    if (!piece) return;
    const soul = (items: readonly EntityItem[]) => piece.nparm + soulOf(items);
    ItemPicker.getMe().open({
      title: '选择吞噬',
      offer: () => fodderOf(piece),
      apiece: true,
      chosen: this.#fodder(piece),
      most: MOST,
      // The soul is checked before the new piece is added, so the last one may overshoot: at 95 of
      // 100 another is still let in, and draw caps the sum at 100.
      refuse: (item, chosen) => {
        if (item.gems[0]?.gemitemid) return LT('镶嵌有宝石的装备无法吞噬');
        if (soul(chosen) >= limitOf(piece)) return LT('铸灵进度已满');
        return chosen.length >= MOST ? LT('最多选择10件装备') : undefined;
      },
      sum: (chosen) => `+${soulOf(chosen)}`,
      done: (chosen) => {
        this.#chosen = chosen.map(({ i64Id }) => i64Id);
        // Must be set before the redraw, since draw throws the choice away when the eater is
        // another piece.
        this.#eater = piece.i64Id;
        this.#forge.Redraw();
      },
    });
  }
  /** Devours what was chosen; one that is full becomes something higher. */
  go() {
    const { piece } = this.#forge;
    if (!piece) return;
    if (isFull(piece)) {
      GlobalRef.s_shenbingjinjie.open(piece);
      return;
    }
    const food = this.#fodder(piece);
    const cardoid = GlobalRef.s_CEquipMgr.GetOidByEquip(piece.i64Id);
    // ~ "3.139" names a stack once for each piece of it
    const devour = () => {
      const onlyids = this.#fodder(piece).map(({ i64Id }) => i64Id); // some may have gone since he was asked
      const meal = { ...(cardoid !== -1 && { cardoid }), qtype: 0, srcitm: piece.i64Id, onlyids };
      if (!onlyids.length) return FlowTextUtils.message(LT('请选择要吞噬的装备'));
      if (sendOnce(Cmd.forgeDivineWeapon, meal, `piece ${piece.i64Id}`)) this.done(); // of a stack there may be more
    };
    // Raised pieces come first, with a question of their own, then precious ones; a meal with
    // neither goes at once. Each way ends in the same devour.
    if (raisedOf(food).length) partWith(raisedOf(food), { note: GEAR_LOST }, devour);
    else if (food.some(isPrecious)) TipBox.STip('所选装备中有高品质装备，是否继续？', devour);
    else devour();
  }
  draw(piece: EntityItem | undefined) {
    const { ui } = this.#forge;
    if (piece?.i64Id !== this.#eater) this.#chosen = [];
    this.#eater = piece?.i64Id ?? 0;
    // The limit above zero matters beyond the display: share and both bar widths divide by it
    // further down, and the early return keeps a zero from getting there.
    const divine = piece !== undefined && isDivine(piece) && limitOf(piece) > 0;
    const full = divine && isFull(piece);
    ui.labZL.visible = !divine;
    ui.labZL.text = piece ? '该装备无法铸灵' : NONE;
    ui.boxZLInfo.visible = divine;
    ui.labcastfull.visible = full;
    ui.boxfixsel.visible = divine && !full;
    ui.btnfixsoul.disabled = !divine || full;
    // One button for two deeds: a full weapon needs no food to break through, one that is not full
    // needs some chosen, and a final one can do neither.
    ui.btnbreak.disabled = !divine || isFinal(piece) || (!full && !this.#fodder(piece).length);
    ui.btnbreak.label = LT(full && !isFinal(piece) ? '突破' : '吞噬');
    ui.tipFix.visible = divine && !full && fodderOf(piece).length > 0;
    ui.tipBreak.visible = divine && breakable(piece);
    if (!divine) return;
    const limit = limitOf(piece);
    const food = this.#fodder(piece);
    // At 80 of 100 with food worth 30, min(100, 110) makes 100, and the gain shown is 20.
    const after = Math.min(limit, piece.nparm + soulOf(food));
    const gain = after - piece.nparm;
    const ratio = AttrKind.GetAttrStrToObj(GlobalID.getStrVal(RATIOS))[piece.equipInfo?.grade ?? 0] ?? 0;
    // With value 200, ratio 5000, soul 50 and limit 100 this is 200 × 5000 × 50 / 1000000 = 50; a
    // full soul would give 100, the whole of the ratio.
    const share = (value: number, soul: number) => Math.floor((value * ratio * soul) / (10000 * limit));
    ui.labSNum.text = food.length + LT('件');
    ui.ProgY.width = (ui.ProgBar.width * Math.min(piece.nparm, limit)) / limit;
    ui.ProgW.width = (ui.ProgBar.width * after) / limit;
    ui.Exp.visible = !isFinal(piece);
    ui.expfull.visible = isFinal(piece);
    ui.Exp.html = html`${cStr(piece.nparm, INK)}${cStr(gain ? `+${gain}` : '', GAIN)}${cStr(`/${limit}`, INK)}`;
    ui.SoulAttr.array = (piece.equipInfo?.attrs ?? []).map(({ type, value }) => ({
      type,
      value: share(value, piece.nparm),
      nextValue: gain ? share(value, after) : 0,
    }));
  }
}
/**
 * Zero for what has no equipment data or no limit, which draw takes as not fit for infusion.
 */
const limitOf = (item: EntityItem) => item.equipInfo?.topLimit ?? 0;
const soulOf = (items: readonly EntityItem[]) => items.reduce((sum, { equipInfo }) => sum + (equipInfo?.addprogress ?? 0), 0);
