// Gems of the bag are taken apart, several at once.
import type { Id } from '#gen/net';
import { TblItem } from '#gen/tables';
import { chongzhuUI } from '#gen/ui';
import {
  askReturns,
  Cmd,
  cell,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalRef,
  html,
  LT,
  MgrCmn,
  noted,
  once,
  richText,
  row,
  sendOnce,
  showIcon,
  sorted,
  summed,
  tellHeld,
} from '#kit';
import { carvedOf, type Gem, MgrGemOp } from './MgrGemOp.ts';

/**
 * The two messages about the limit have the number 15 written in their text, so they must change
 * together with this.
 */
const MOST = 15;
/** From this level on only the player himself chooses them. */
const VALUABLE = 7;

declare module '#gen/ui' {
  interface CellRecords {
    RecastBox: { gem: Gem; chosen: boolean };
  }
}
cell('RecastBox', (k, { gem, chosen }) => {
  const icon = showIcon(k.ctn, gem.data);
  // Lets the tap through to the cell, which is what chooses the gem.
  if (icon) icon.mouseEnabled = false;
  k.name.text = gem.tpl?.name ?? '';
  k.imgMask.visible = chosen;
});

export class RecastPanel extends MgrCmn<chongzhuUI> {
  static getMe = once(() => new RecastPanel(chongzhuUI));
  override fun = FunctionID.FID_SysGem;
  override cfg = { free: true };
  /**
   * Ids and not gems, because a gem's record is replaced when it changes. `DrawUI` drops ids that
   * have left the bag, and closing empties the set.
   */
  readonly #chosen = new Set<Id>();
  override onOpen = this.whileOpen({ gemsChanged: () => this.Redraw() });
  override tap = this.taps({ btnAuto: () => this.#fill(), btnOper: () => this.#resolve() });

  /** Opens with one gem chosen. */
  OpenLay({ gemonlyid }: Gem) {
    if (!this.TurnOn()) return;
    // The gem is added only once the window is open. The redraw has to come before `#reveal`,
    // which finds the chosen row in the list's array.
    this.#chosen.add(gemonlyid);
    this.Redraw();
    this.#reveal();
  }
  /** Brings the first that is chosen in sight. */
  #reveal() {
    const { listGem } = this.ui;
    listGem.scrollTo(listGem.array.findIndex(({ chosen }) => chosen));
  }
  override InitLay() {
    const { listGem } = this.ui;
    listGem.selectHandler = (index) => {
      const gem = listGem.array[index]?.gem;
      // Clears the selection so that the same cell can be tapped again to undo the choice. The gem
      // is read before this, and an index without a gem, such as -1, toggles nothing.
      listGem.selectedIndex = -1;
      if (gem) this.#toggle(gem.gemonlyid);
    };
    tellHeld(listGem, ({ gem }) => GlobalRef.LayGemTip.isOpen || GlobalRef.LayGemTip.open(gem, null, false, false, true));
  }
  override Closed() {
    this.#chosen.clear();
  }
  #gems() {
    return sorted(
      MgrGemOp.getMe().GetGemBag(),
      ({ tpl }) => -(tpl?.lev ?? 0),
      ({ tpl }) => -(tpl?.id ?? 0),
    );
  }
  #toggle(id: Id) {
    // `delete` tells whether the id was chosen, so one call both tests and removes. The limit is
    // checked only when adding; a full choice can still be reduced.
    if (!this.#chosen.delete(id)) {
      if (this.#chosen.size >= MOST) return FlowTextUtils.messageLocal('单次最多分解15颗宝石');
      this.#chosen.add(id);
    }
    this.Redraw();
  }
  /** The rest of what costs little and was never carved, the best of it first. */
  #fill() {
    const left = this.#gems().filter(({ gemonlyid }) => !this.#chosen.has(gemonlyid));
    const cheap = left.filter((gem) => (gem.tpl?.lev ?? 0) < VALUABLE && !carvedOf(gem));
    // With 12 chosen there is room for 3, and only the first three of the cheap ones are added. A
    // full choice is reported before a lack of cheap gems.
    const room = MOST - this.#chosen.size;
    if (!room) return FlowTextUtils.messageLocal('单次最多分解15颗宝石');
    // Two different reasons: gems are left but none is cheap and uncarved, or there is nothing
    // left to choose.
    if (!cheap.length) return FlowTextUtils.messageLocal(left.length ? '没有可一键选择的宝石' : '已选择全部宝石');
    for (const { gemonlyid } of cheap.slice(0, room)) this.#chosen.add(gemonlyid);
    this.Redraw();
    this.#reveal();
  }
  get #picked() {
    return this.#gems().filter(({ gemonlyid }) => this.#chosen.has(gemonlyid));
  }
  #resolve() {
    const gems = this.#picked;
    const items = sorted(summed(gems.flatMap(({ tpl }) => tpl?.meltItem ?? [])), ({ id }) => id);
    const carved = gems.filter(carvedOf).map(({ tpl }) => `${tpl?.name ?? ''}（已雕琢）`);
    const words = html`${richText('分解后宝石将消失，并获得以下道具：')}${noted(carved, carved.length ? '雕琢不会返还' : '')}`;
    if (!gems.length) return FlowTextUtils.messageLocal('请选择要分解的宝石');
    if (!GlobalData.GetBag.leftGrid) return FlowTextUtils.messageLocal('背包空间不足');
    askReturns({ title: LT('宝石分解'), words, items, ok: LT('分解') }, () => {
      const stoneIds = this.#picked.map(({ gemonlyid }) => gemonlyid); // some may have gone since he was asked
      // Must come after the ids are collected above, because closing clears the choice.
      this.TurnOff();
      if (stoneIds.length) sendOnce(Cmd.resolveGems, { stoneIds });
    });
  }
  override DrawUI() {
    const { ui } = this;
    const gems = this.#gems();
    const ids = new Set(gems.map(({ gemonlyid }) => gemonlyid));
    // Gems that are gone must not count towards the limit or the label. Deleting from a Set while
    // looping over it is allowed.
    for (const id of this.#chosen) if (!ids.has(id)) this.#chosen.delete(id);
    ui.listGem.array = gems.map((gem) => ({ gem, chosen: this.#chosen.has(gem.gemonlyid) }));
    ui.labCount.text = `${this.#chosen.size}/${MOST}`;
    // Gray but not disabled here; a tap without a choice is answered with a message in `#resolve`.
    ui.btnOper.gray = !this.#chosen.size;
    // Goes by all gems in the bag, not just the chosen ones. `summed` brings equal items together,
    // so a name is not repeated for every gem.
    const gains = summed(gems.flatMap(({ tpl }) => tpl?.meltItem ?? [])).flatMap(({ id }) => row(TblItem, id)?.name ?? []);
    if (gains.length) ui.labMelt.text = `分解宝石可获得${gains.join('或')}`;
  }
}
