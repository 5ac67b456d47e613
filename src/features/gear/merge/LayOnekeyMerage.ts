// The page of the workshop where several pieces of equipment become a better one.
import { combine1UI } from '#gen/ui';
import {
  askAnew,
  askReturns,
  Cmd,
  cell,
  type EntityItem,
  FlowTextUtils,
  GlobalRef,
  html,
  LT,
  lacks,
  noted,
  once,
  ResTypeEm,
  raisedOf,
  richText,
  ShowPrice,
  Stepper,
  sendOnce,
  showIcon,
  TabPage,
  TipBox,
} from '#kit';
import { GEAR_LOST } from '../pieces.ts';
import { mergeAll, ownedOf, pieces, possible, type Recipe, recipes, recipesOf } from './recipes.ts';

/** One merge at a time: they use up the same pieces. */
const MERGE = 'merge';
/** The slot behind each tab: weapon, clothes, helmet, shoes. */
const SLOTS = [0, 1, 3, 2];
/**
 * Ordered by slot, not by tab: ChkRD hands the position straight to recipesOf. SLOTS swaps the
 * last two, so the third tab, helmets, is slot 3 and goes with the fourth dot here.
 */
const TAB_DOTS = ['RedEm_Equip1', 'RedEm_Equip2', 'RedEm_Equip4', 'RedEm_Equip6'] as const;
const KIND_DOTS = ['RedEm_Equip10', 'RedEm_Equip15'] as const;
const TOO_FEW = '材料不足，无法合成';
/**
 * Whole merges that the pieces allow, the strengthened ones counted in: 7 owned at 3 each make 2,
 * with one left. Gold plays no part in it.
 */
const mostOf = (recipe: Recipe) => Math.floor(ownedOf(recipe) / recipe.needs);

declare module '#gen/ui' {
  interface CellRecords {
    EquipComBox: Recipe & { dot: boolean };
  }
}
cell('EquipComBox', (k, { item, dot }) => {
  const icon = showIcon(k.ctn, item);
  if (icon) icon.mouseEnabled = false;
  k.imgTip.visible = dot;
});

export class LayOnekeyMerage extends TabPage<combine1UI> {
  static getMe = once(() => new LayOnekeyMerage(combine1UI, { father: 's_CombineMgr', box: 'boxStage', index: 0 }));
  #count: Stepper | undefined;
  /** What the count was chosen for. */
  #counted = 0;
  override on = this.msgs({
    '2.47': () => this.ChkRD(),
    '3.101': ({ thecode }) => {
      if (!thecode) GlobalRef.s_Sound.PlayEffVoice('vqty_hechengzb.mp3');
    },
    ownedChanged: () => {
      this.ChkRD();
      this.Redraw();
    },
  });
  override tap = this.taps({
    btnCom: () => this.#merge(),
    btnAll: () => this.#mergeAll(),
  });

  CanMerage(source: number) {
    return recipes().some((r) => r.source === source);
  }
  /**
   * TurnOn comes first because BeforeTurnOn sets tabs and row back to 0. The tabs come next, since
   * #shown reads them, and the row last. The indexOf works by identity: recipes() builds its
   * objects once, and recipesOf filters them without copying.
   */
  openItem(item: EntityItem) {
    const recipe = recipes().find(({ source }) => source === item.dwBaseId);
    if (!this.TurnOn() || !recipe) return;
    const { tabTypeTop, tabType, listEquip } = this.ui;
    tabTypeTop.selectedIndex = recipe.kind;
    tabType.selectedIndex = SLOTS.indexOf(recipe.slot);
    listEquip.selectedIndex = this.#shown.indexOf(recipe);
    listEquip.scrollTo(listEquip.selectedIndex);
  }
  get #shown() {
    const { tabTypeTop, tabType } = this.ui;
    return recipesOf(Math.max(0, tabTypeTop.selectedIndex), SLOTS[tabType.selectedIndex] ?? 0);
  }
  /**
   * A copy with the dot added, made by DrawUI, so compare it by source and not by identity with an
   * entry of recipes().
   */
  get #recipe() {
    return this.ui.listEquip.selectedItem;
  }
  /**
   * Also works before the page has a view, and then takes kind 0 as chosen. The slot dots speak of
   * the chosen kind alone, the kind dots of all slots. A dot needs pieces and gold for at least
   * one merge.
   */
  override ChkRD = () => {
    const kind = this.view ? Math.max(0, this.ui.tabTypeTop.selectedIndex) : 0;
    for (const [slot, dot] of TAB_DOTS.entries()) this.dot(recipesOf(kind, slot).some(possible), dot);
    for (const [k, dot] of KIND_DOTS.entries())
      this.dot(
        recipes().some((r) => r.kind === k && possible(r)),
        dot,
      );
  };
  override InitLay() {
    const { tabTypeTop, tabType, listEquip, sliderCnt: slider, btnDecrease: less, btnAdd: more } = this.ui;
    const other = () => {
      listEquip.selectedIndex = 0;
      this.ChkRD();
      this.Redraw();
      listEquip.scrollTo(0);
    };
    this.#count = new Stepper({ slider, less, more }, (count) => this.#drawCount(count));
    tabTypeTop.selectHandler = tabType.selectHandler = other;
    listEquip.selectHandler = () => this.#drawRecipe();
  }
  override BeforeTurnOn() {
    this.view?.rewind();
    const { tabTypeTop, tabType, listEquip } = this.ui;
    tabTypeTop.selectedIndex = tabType.selectedIndex = listEquip.selectedIndex = 0;
    listEquip.scrollTo(0);
    // Forgets the recipe of the last visit, so that #drawRecipe does not carry its count over.
    this.#counted = 0;
  }
  override DrawUI() {
    const { tabTypeTop, tabType, listEquip, imgItem, imgItem1 } = this.ui;
    const names = LT(tabTypeTop.selectedIndex === 1 ? '兵器|战袍|头冠|战靴' : '武器|衣服|头盔|鞋子').split('|');
    for (const [n, tab] of tabType.items.entries()) tab.label = names[n] ?? '';
    imgItem.awaits = imgItem1.awaits = names[tabType.selectedIndex] ?? '';
    listEquip.array = this.#shown.map((recipe) => ({ ...recipe, dot: possible(recipe) }));
    if (listEquip.selectedIndex < 0) listEquip.selectedIndex = 0;
    this.#drawRecipe();
  }
  #drawRecipe() {
    const { ui } = this;
    const recipe = this.#recipe;
    const most = recipe ? mostOf(recipe) : 0;
    showIcon(ui.imgItem, recipe && { id: recipe.source, cnt: 1 });
    showIcon(ui.imgItem1, recipe?.item);
    ui.labPro.text = recipe ? `${ownedOf(recipe)}/${recipe.needs}` : '';
    ui.labMaxCnt.text = `/ ${most}`;
    ui.btnCom.gray = !most;
    // The chosen count survives a redraw only for the same recipe. With 30 pieces at 3 each and 2
    // chosen, the merge leaves 24, the limit falls from 10 to 8, and the count stays 2. #counted
    // is renewed only afterwards, because this line compares with the old value.
    this.#count?.reset({ max: most, ...(recipe?.source === this.#counted && { start: this.#count.value }) });
    this.#counted = recipe?.source ?? 0;
  }
  #drawCount(count: number) {
    this.ui.labCnt.text = String(count);
    this.ui.labSrc.text = `${ResTypeEm.GetResItemName(ResTypeEm.RTE_JINBI)} ${ShowPrice(count * (this.#recipe?.gold ?? 0))}`;
  }
  #merge() {
    const recipe = this.#recipe;
    const count = this.#count?.value ?? 0;
    if (!recipe || !count) return FlowTextUtils.messageLocal(TOO_FEW);
    const { source: srcequipid, slot: equippos, kind: meragetype } = recipe;
    // May run long after the count was chosen, so it sends the smaller of that and what is
    // possible now: 5 chosen with pieces left for 3 sends 3.
    const go = () => {
      const targetnum = Math.min(count, mostOf(recipe)); // some pieces may have gone since he was asked
      if (targetnum) sendOnce(Cmd.mergePieces, { isbatch: false, srcequipid, targetnum, equippos, meragetype }, MERGE);
      else FlowTextUtils.messageLocal(TOO_FEW);
    };
    // Looks at all owned pieces of the source, not just as many as would be used, so one
    // strengthened piece among 30 brings the question even for a single merge.
    const raised = raisedOf(pieces(recipe.source));
    if (raised.length) TipBox.STip(html`${richText('材料中有已强化的装备，确定合成吗？')}${noted(raised, GEAR_LOST)}`, go);
    else go();
  }
  #mergeAll() {
    const chain = this.#shown;
    const [{ slot: equippos = 0, kind: meragetype = 0 } = {}] = chain;
    const all = mergeAll(chain);
    const { results, gold } = all;
    // Reckons again at the moment of consent. If 3 more pieces came meanwhile and the result grew
    // from 1 to 2, the texts differ and the player is asked anew with the new numbers.
    const isStillSo = () => JSON.stringify(mergeAll(chain)) === JSON.stringify(all);
    if (!results.length) return FlowTextUtils.messageLocal('没有可以合成的装备');
    const cost = { coinType: ResTypeEm.RTE_JINBI, cost: gold };
    if (lacks(cost)) return;
    askReturns({ title: '装备合成', words: richText('是否合成以下装备？'), items: results, cost }, () =>
      isStillSo() ? sendOnce(Cmd.mergePieces, { isbatch: true, equippos, meragetype }, MERGE) : askAnew(() => this.#mergeAll()),
    );
  }
}
