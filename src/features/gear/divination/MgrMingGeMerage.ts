// Two fate stones are laid opposite each other, and become a third.
import type { CardFateItem, Id } from '#gen/net';
import type { TplDivineFuse } from '#gen/tables';
import { yunshi1UI, yunshi2UI, yunshi4UI } from '#gen/ui';
import {
  Cmd,
  CRedDot,
  cell,
  costOf,
  FlowTextUtils,
  GlobalID,
  GlobalRef,
  LayGotItm,
  LT,
  MgrCmn,
  once,
  richText,
  sendOnce,
  showIcon,
  sorted,
  TipBox,
  TipsCmn,
  ToLev,
} from '#kit';
import { type Fate, GetMGLb, itemOf, qualityOf, scoreOf, TOP, wearerOf } from '../fateStones.ts';
import { canFuse, firsts, hasStuff, levelBy, owned, partners, recipeOf, recipes } from './fusion.ts';

/** The global value that names the material shown before a target is chosen. */
const STUFF = 613;

/**
 * One row of the list of things to be made. `possible` only switches a mark on in the cell;
 * `choose` works without it, so a target can be chosen before its stones or material are there.
 */
interface Choice {
  recipe: TplDivineFuse;
  possible: boolean;
  choose: (target: number) => void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTBookCell: Choice;
  }
}
// Draws the stone as it would be at `TOP`, so name, score and attributes show the best it can
// reach and not what the stones at hand would give. A kind without a row at that level gets an
// empty name and no attributes.
cell('RTBookCell', (k, { recipe: { fuseID }, possible, choose }) => {
  const stone = { baseId: fuseID, level: TOP };
  const tpl = GetMGLb(fuseID, TOP);
  const icon = showIcon(k.ctn, itemOf(stone));
  if (icon) icon.mouseEnabled = false;
  k.name.text = `${tpl?.name ?? ''}·${ToLev(TOP)}`;
  k.rank.text = LT('战力：#100495') + scoreOf(stone);
  k.attrs.array = tpl?.attr ?? [];
  k._useImg.visible = possible;
  k.use.tap = () => choose(fuseID);
});
/** What is to be made. */
class MgrMingGeChoose extends TipsCmn<yunshi4UI, (target: number) => void> {
  static getMe = once(() => new MgrMingGeChoose(yunshi4UI));
  override Draw(choose: (target: number) => void) {
    // Read once, so that every recipe in the list is judged by the same stones.
    const stones = owned();
    this.ui.listEquip.array = recipes().map((recipe) => ({
      recipe,
      possible: canFuse(recipe, stones),
      // The cell hands over only the target; closing this window comes first, then the caller's
      // own function redraws the window beneath.
      choose: (target) => {
        this.TurnOff();
        choose(target);
      },
    }));
  }
}
/** A stone for one of the two places. */
export class MgrFuseBagGift extends TipsCmn<yunshi2UI, { stones: () => readonly CardFateItem[]; choose: (stone: CardFateItem) => void }> {
  static getMe = once(() => new MgrFuseBagGift(yunshi2UI));
  override onOpen = this.whileOpen({ '3.68': () => this.Redraw(), '3.46': () => this.Redraw() });
  override Draw({ stones, choose }: NonNullable<this['m_Data']>) {
    this.ui.FateList.array = stones().map((stone) => ({
      stone,
      worn: wearerOf(stone.onlyId) !== undefined,
      tap: () => choose(stone),
    }));
  }
}

/**
 * Keeps only the chosen target and two stone ids. Stones, result and level are worked out anew at
 * each reading from the bag, so a stone that leaves the bag empties its place without any clean-up
 * here.
 */
export class MgrMingGeMerage extends MgrCmn<yunshi1UI> {
  static getMe = once(() => new MgrMingGeMerage(yunshi1UI));
  override cfg = { free: true };
  /**
   * 0 means that no target was chosen; the two stones then decide what is made.
   */
  #target = 0;
  /** One that is still worn lies there as soon as its hero has given it away. */
  #picked: [Id, Id] = [0, 0];
  override on = this.msgs({
    '3.172': ({ thecode, newfate }) => {
      // A refusal leaves the window open with both stones in place; only success shows the gain
      // and closes it.
      if (thecode) return;
      if (newfate) LayGotItm.getMe().OpenLay([{ id: newfate.baseId, cnt: 1 }], { desc: ToLev(newfate.level) });
      this.TurnOff();
    },
  });
  override onOpen = this.whileOpen({
    '3.68': () => this.Redraw(),
    '3.46': () => this.Redraw(),
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  override tap = this.taps({
    imgRune: () => this.#preview(),
    imgSkill1: () => this.#choose(0),
    imgSkill2: () => this.#choose(1),
    btnComp: () => this.#fuse(),
  });
  override BeforeTurnOn() {
    // `getMe` hands out one shared instance, so the choices of the last visit would otherwise
    // still lie here.
    this.#target = 0;
    this.#picked = [0, 0];
  }
  #at(place: 0 | 1) {
    // Finds nothing for the id 0, for a stone that has left the bag and for one that is still
    // worn. All other methods go through here, so none of them can use a worn stone.
    return owned().find(({ onlyId }) => onlyId === this.#picked[place] && !wearerOf(onlyId));
  }
  /** What was chosen to be made, or what the two stones come to. */
  get #made() {
    const [a, b] = [this.#at(0), this.#at(1)];
    // A chosen target wins even while places are empty. Without one, both stones are needed:
    // 610001 and 610002 come to 610014 by the first sample recipe. 0 stands for nothing yet.
    return this.#target || (a && b && recipeOf(a.baseId, b.baseId)?.fuseID) || 0;
  }
  get #level() {
    const [a, b] = [this.#at(0), this.#at(1)];
    // 0 has two meanings, a place still empty or too little experience for any level; those who
    // show a level have to cover both.
    return a && b ? levelBy(this.#made, a.expVal + b.expVal) : 0;
  }
  #pick(stone: Id, place: 0 | 1) {
    this.#picked[place] = stone;
    MgrFuseBagGift.getMe().TurnOff();
    this.Redraw();
  }
  #choose(place: 0 | 1) {
    const here = this.#at(place);
    const other = this.#at(place ? 0 : 1);
    // A function and not a list, because the open bag window calls it again at each redraw and
    // must see the stones as they are then. The opposite stone, if there is one, narrows the
    // choice to its partners.
    const fitting = () => (other ? partners(other, this.#target) : firsts(this.#target));
    // A filled place shows its stone and does not offer another one.
    if (here) return GlobalRef.TipMingGe.open(here);
    if (!fitting().length) return FlowTextUtils.messageLocal(other ? '没有可与其融合的命格' : '没有可融合的10级命格');
    // Smaller keys come first: a worn stone gives 0 and stands before the others with 1, and the
    // minus signs put higher quality, level and id ahead.
    const stones = () =>
      sorted(
        fitting(),
        ({ onlyId }) => Number(!wearerOf(onlyId)),
        (stone) => -qualityOf(stone),
        ({ level }) => -level,
        ({ baseId }) => -baseId,
      );
    return MgrFuseBagGift.getMe().open({ stones, choose: (stone) => this.#take(stone, place) });
  }
  /** What a hero wears comes off first. */
  #take({ onlyId }: CardFateItem, place: 0 | 1) {
    if (!wearerOf(onlyId)) return this.#pick(onlyId, place);
    TipBox.STip(richText('该命格正在被英雄佩戴，是否卸下？'), () => {
      GlobalRef.s_MingGe.Op_TakeOff(onlyId);
      this.#pick(onlyId, place);
    });
  }
  #preview() {
    const choose = (target: number) => {
      this.#target = target;
      this.Redraw();
    };
    // Nothing happens when one stone lies there and no target was chosen: the result is still
    // open, and the list of targets is offered only while both places are empty.
    if (this.#made) GlobalRef.TipMingGe.open({ baseId: this.#made, level: this.#level || TOP });
    else if (!this.#at(0) && !this.#at(1)) MgrMingGeChoose.getMe().open(choose);
  }
  override DrawUI() {
    const { ui } = this;
    const level = this.#level;
    const made = this.#made;
    const target = made ? { baseId: made, level: level || TOP } : undefined;
    // The check of `made` matters, since `recipes(0)` would return all recipes and the material of
    // the first would be shown. Where several recipes make the same stone, the first one gives the
    // material.
    const [stuff] = (made && recipes(made)[0]?.fuseStuff) || [];
    for (const [n, [box, words]] of (
      [
        [ui.imgSkill1, ui.labName1],
        [ui.imgSkill2, ui.labName2],
      ] as const
    ).entries()) {
      const stone = this.#at(n as 0 | 1);
      const icon = showIcon(box, stone && itemOf(stone));
      if (icon) icon.mouseEnabled = false;
      words.text = stone ? ToLev(stone.level) + (itemOf(stone).baseInfo?.name ?? '') : '';
    }
    const icon = showIcon(ui.imgRune, target && itemOf(target));
    if (icon) icon.mouseEnabled = false;
    const isFree = !this.#at(0) && !this.#at(1); // what he lays there first decides it
    // The level is left out while it is 0, though the icon is then drawn for `TOP`.
    ui.labName3.text = target ? (level ? ToLev(level) : '') + (itemOf(target).baseInfo?.name ?? '') : isFree ? '选择融合目标' : '';
    // Before anything is to be made, the material named by the global value is shown with a cost
    // of 0.
    ui.boxCost.dataSource = stuff ? costOf(stuff) : { itemID: GlobalID.getVal(STUFF), cost: 0 };
    ui.btnComp.gray = !this.#at(0) || !this.#at(1);
    CRedDot.DBind(ui.tips, this.#target || this.#at(0) ? 'NONE' : 'RedEm_Yunshi5'); // it calls for a beginning
  }
  #fuse() {
    const [a, b] = [this.#at(0), this.#at(1)];
    // The target is passed on, so two stones that fuse into something else are refused when a
    // target was chosen.
    const recipe = a && b && recipeOf(a.baseId, b.baseId, this.#target);
    if (!a || !b) return FlowTextUtils.messageLocal('请先放入两颗命格');
    if (!recipe) return FlowTextUtils.messageLocal('没有可与其融合的命格');
    if (!hasStuff(recipe)) return FlowTextUtils.messageLocal('融合材料不足');
    // The request names the stones in the order of the recipe, not of the places: with 610002 in
    // the first place and 610001 in the second, they are swapped.
    const [first, second] = recipe.fateID_1 === a.baseId ? [a, b] : [b, a];
    const named = (stone: Fate) => ToLev(stone.level) + (itemOf(stone).baseInfo?.name ?? '');
    const made = named({ baseId: recipe.fuseID, level: Math.max(1, levelBy(recipe.fuseID, a.expVal + b.expVal)) });
    // Nothing is taken away here. The window waits for 3.172, which closes it or leaves it as it
    // is.
    TipBox.STip(`${named(a)}、${named(b)}和材料将被消耗，融合为${made}，是否继续？`, () =>
      sendOnce(Cmd.fuseFateStones, { index: recipe.id, fate1onlyid: first.onlyId, fate2onlyid: second.onlyId }),
    );
  }
}
