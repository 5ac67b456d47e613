// The page of the workshop that takes treasures, artifacts and ornaments apart.
import type { Id } from '#gen/net';
import { combine4UI } from '#gen/ui';
import {
  type EntityItem,
  FlowTextUtils,
  FunctionID,
  isUnlocked,
  once,
  partWith,
  raisedOf,
  richText,
  spare,
  summed,
  TabPage,
  TipBox,
  tellHeld,
} from '#kit';
import { hasExp, KINDS, kindOf } from './kinds.ts';

/**
 * The most that one request carries; picking by hand and picking all both stop here.
 */
const MOST = 15;
const VALUABLE = 4;
/**
 * The position of the ornaments in KINDS. The red dot looks only at the kinds before it, so
 * ornaments never light it.
 */
const ORNAMENTS = 2;

export class LayEquipResolve extends TabPage<combine4UI> {
  static getMe = once(() => new LayEquipResolve(combine4UI, { father: 's_CombineMgr', box: 'boxStage', index: 4 }));
  /**
   * Holds ids and not pieces, because pieces are built anew each time they are asked for.
   */
  #chosen = new Set<Id>();
  override on = this.msgs({
    '2.47': () => this.ChkRD(),
    itemCmdUpdateBagItem: () => {
      this.later(this.ChkRD);
      this.Redraw();
    },
    '3.158': () => this.Redraw(),
    '3.167': () => this.Redraw(),
  });
  override tap = this.taps({
    btnAll: () => {
      // Adds to what was picked by hand: with twelve others chosen, only the first three spare
      // ones still fit.
      for (const { id } of spare(this.#pieces(), ({ item }) => item).slice(0, MOST)) if (this.#chosen.size < MOST) this.#chosen.add(id);
      if (!this.#chosen.size) FlowTextUtils.messageLocal('没有选中可分解的道具');
      this.Redraw();
    },
    btnFenJie: () => this.#resolve(),
  });

  /** Opens with one thing chosen. */
  openItem(item: EntityItem) {
    // Opening clears the choice and goes back to the first tab, so the tab and the piece can only
    // be set afterwards.
    if (!this.TurnOn()) return;
    this.ui.tabType.selectedIndex = kindOf(item);
    // Comes after the tab, whose handler empties the choice when the tab changes.
    this.#chosen.add(item.i64Id);
    this.Redraw();
    // The list must have its new rows before it can scroll to one of them.
    this.ui.listEquip.scrollTo(this.#pieces().findIndex(({ id }) => id === item.i64Id));
  }
  override ChkRD = () => {
    this.dot(
      KINDS.slice(0, ORNAMENTS).some((kind) => kind.pieces().length > 0),
      'RedEm_Hecheng8',
    );
  };
  get #kind() {
    // With no tab selected the index is -1, which falls back to the first kind.
    return KINDS[this.ui.tabType.selectedIndex] ?? KINDS[0]!;
  }
  #pieces() {
    return this.#kind.pieces();
  }
  get #picked() {
    return this.#pieces().filter(({ id }) => this.#chosen.has(id));
  }
  override InitLay() {
    const { tabType, listEquip } = this.ui;
    tabType.selectHandler = () => {
      // A request carries ids of one kind only, so a choice does not outlive its tab.
      this.#chosen.clear();
      this.Redraw();
      listEquip.scrollTo(0);
    };
    listEquip.selectHandler = (index) => {
      const piece = this.#pieces()[index];
      // Lets the same row be tapped again. Should this call the handler once more, -1 finds no
      // piece and it ends there.
      listEquip.selectedIndex = -1;
      if (!piece) return;
      // delete tells whether the piece was chosen: if so the tap has just taken it out, if not it
      // is added while there is room.
      if (!this.#chosen.delete(piece.id)) {
        if (this.#chosen.size < MOST) this.#chosen.add(piece.id);
        else FlowTextUtils.messageLocal('已达到单次分解上限');
      }
      this.Redraw();
    };
    tellHeld(listEquip, ({ item }) =>
      this.#pieces()
        .find(({ id }) => id === item.i64Id)
        ?.tell(),
    );
  }
  override BeforeTurnOn() {
    this.view?.rewind();
    this.#chosen.clear();
    this.ui.tabType.selectedIndex = 0;
    this.ui.listEquip.scrollTo(0);
    this.ui.BtnLinshi.visible = isUnlocked(FunctionID.FID_LingShi);
  }
  override DrawUI() {
    const { ui } = this;
    const pieces = this.#pieces();
    const chosen = pieces.filter(({ id }) => this.#chosen.has(id));
    this.#chosen = new Set(chosen.map(({ id }) => id)); // what has gone leaves room
    ui.listEquip.array = pieces.map(({ id, item }) => ({ item, chosen: this.#chosen.has(id) }));
    ui.labNone.visible = !pieces.length;
    ui.btnFenJie.disabled = !chosen.length;
    ui.labFenJieCount.text = `${chosen.length}/${MOST}`;
    ui.listGains.array = summed(chosen.flatMap(({ gains }) => gains));
    ui.labGains.visible = chosen.length > 0;
  }
  #resolve() {
    const kind = this.#kind;
    const chosen = this.#picked;
    const go = () => {
      // Reads the choice again instead of using chosen, which dates from before the question.
      const ids = this.#picked.map(({ id }) => id); // some may have gone since he was asked
      if (ids.length) kind.resolve(ids);
      else FlowTextUtils.messageLocal('没有选中可分解的道具');
    };
    const raised = raisedOf(chosen.map(({ item }) => item));
    // At most one question is asked. Raised pieces come first, with all that they give back;
    // otherwise quality 4 or higher asks for a plain yes, and the rest goes at once.
    if (raised.length)
      partWith(
        raised,
        { back: summed(chosen.flatMap(({ gains }) => gains)), note: chosen.some(hasExp) ? '未满一级的强化经验不会返还' : '' },
        go,
      );
    else if (chosen.some(({ item }) => (item.baseInfo?.quality ?? 0) >= VALUABLE))
      TipBox.STip(richText('所选道具中有高品质道具，确定分解吗？'), go);
    else go();
  }
}
