// One seed for many fields at once.
import { type TblFarmSeed, TblItem } from '#gen/tables';
import { farm4UI } from '#gen/ui';
import {
  affords,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  greyWhileAsked,
  type IdCount,
  LT,
  once,
  ResTypeEm,
  row,
  sorted,
  TipsCmn,
} from '#kit';
import {
  aboutSeed,
  Farm,
  isFree,
  isResting,
  landAt,
  levelsOf,
  CaiYuanOpDef as Op,
  operate,
  type Plot,
  qualityName,
  SEEDS,
} from './farm.ts';

/** What a raising item is worth that the player does not have. */
const RATE = 10;
/**
 * What one sowing or planning round would do with a single seed level, worked out without sending
 * anything. It serves both the drawing and the request, so the two follow the same rules.
 */
interface Plan {
  /** Fields that could have it. */
  able: number;
  /**
   * Can be fewer than able, which heeds neither the seeds left nor, when sowing, whether a field
   * is free.
   */
  plots: readonly Plot[];
  /**
   * The yield of all plots together. With no plot taken the count is 0, and the id still names the
   * crop.
   */
  harvest: IdCount | undefined;
  /** Items that raise the seed, how many of them he has, and the resource for the rest. */
  item: number;
  need: number;
  held: number;
  rest: { coinType: number; cost: number };
}
/** The best land comes first, until the seed runs out. */
export function planFor(seed: TblFarmSeed, plans: boolean): Plan {
  const farm = Farm.getMe();
  const left = farm.left(seed.id);
  const levels = levelsOf(seed.id);
  const plots: Plot[] = [];
  // A level without a price of its own borrows the item from the total cost; 0 means that there is
  // none.
  const item = seed.itemCost[0]?.id ?? seed.totalItemCost[0]?.id ?? 0;
  const coinType = seed.srcCost[0]?.type ?? seed.totalSrcCost[0]?.type ?? 0;
  const held = GlobalData.GetBag.GetItemCnt(item);
  let [able, need, cnt, id] = [0, 0, 0, farm.harvest(1, seed)?.id ?? 0];
  for (const plot of sorted(farm.plots, ({ fieldlandindex }) => -fieldlandindex)) {
    // Sowing counts from quality 1 for each field; planning counts from what the field has already
    // reached for this seed.
    const known = plans ? farm.quality(seed.id, plot.fieldindex) : 1;
    // A plan may be laid on resting land, but sowing may not. Both need an open field, good enough
    // land and, for seeds with pre, the card.
    const fits = !plot.lock && plot.fieldlandindex >= seed.reqQua && (!seed.pre || farm.isAct) && (plans || !isResting(plot));
    // Fields with a plan of their own are left alone, and are not counted in able either.
    if (plans && plot.prepireseed) continue;
    if (fits) able++;
    // With 2 seeds left and 3 fitting fields, able becomes 3 but only the first two are taken.
    const takes = fits && plots.length < left && (plans || isFree(plot));
    // When planning, a field for which isRaised holds comes along even if it does not fit or the
    // seeds have run out.
    if (!takes && !(plans && farm.isRaised(seed, plot.fieldindex))) continue;
    const crop = farm.harvest(plot.fieldlandindex, { id: seed.id, quality: Math.max(known, seed.quality) });
    plots.push(plot);
    // Each level's itemCost pays for the step to the next one. From known 1 to quality 3 the slice
    // is (0, 2), the prices of levels 1 and 2; a field already that far gives an empty slice and
    // adds 0.
    need += levels.slice(known - 1, seed.quality - 1).reduce((sum, { itemCost }) => sum + (itemCost[0]?.cnt ?? 0), 0);
    if (crop) [id, cnt] = [crop.id, cnt + crop.cnt];
  }
  return {
    able,
    plots,
    harvest: id ? { id, cnt } : undefined,
    item,
    need,
    held,
    rest: { coinType, cost: Math.max(0, need - held) * RATE },
  };
}
/**
 * The chosen seed and quality are the only state here. The level and the plan are worked out again
 * at each read, so Draw and #sow each take the plan once and use that copy throughout.
 */
export class LayOneKeyPlant extends TipsCmn<farm4UI, { plans: boolean }> {
  static getMe = once(() => new LayOneKeyPlant(farm4UI));
  override onOpen = this.whileOpen({ ownedChanged: () => this.Redraw() });
  /**
   * 0 until the first opening; afterwards the choice is kept from one opening to the next.
   */
  #seed = 0;
  #quality = 1;
  override tap = this.taps({
    btnSow: () => this.#sow(),
    labGetName: () => GlobalRef.TipItm.openId(this.#plan?.harvest?.id ?? 0),
  });
  get #plans() {
    return this.m_Data?.plans ?? false;
  }
  /**
   * Undefined if the seed has no such level. Then there is no plan either, and Draw and #sow both
   * stop early.
   */
  get #tpl() {
    return levelsOf(this.#seed)[this.#quality - 1];
  }
  get #plan() {
    return this.#tpl && planFor(this.#tpl, this.#plans);
  }
  /**
   * Locked fields count as 0, so their land cannot make a seed available.
   */
  get #best() {
    return Math.max(...Farm.getMe().plots.map(({ lock, fieldlandindex }) => (lock ? 0 : fieldlandindex)));
  }
  #barred({ reqQua, pre }: TblFarmSeed) {
    return reqQua > this.#best || (pre > 0 && !Farm.getMe().isAct);
  }
  override BeforeTurnOn() {
    const seeds = (landAt(1)?.type ?? []).map(Number);
    // The last seed in the list that has some left and is not barred.
    const good = seeds.findLast((id) => Farm.getMe().left(id) > 0 && levelsOf(id)[0] && !this.#barred(levelsOf(id)[0]!));
    // An earlier choice stays, even if it is barred by now. Otherwise the good seed is taken, then
    // the first one, then 0.
    this.#seed ||= good ?? seeds[0] ?? 0;
  }
  override InitLay() {
    const { listSeed, listQua, btnSow } = this.ui;
    greyWhileAsked(SEEDS, btnSow);
    listSeed.selectHandler = () => this.#choose(listSeed.selectedItem?.seed.id ?? 0, this.#quality);
    listQua.selectHandler = (n) => this.#choose(this.#seed, n + 1);
  }
  #choose(seed: number, quality: number) {
    // Draw sets selectedIndex on both lists. Should that fire their handlers, the unchanged choice
    // ends here instead of drawing again without end.
    if (seed === this.#seed && quality === this.#quality) return;
    [this.#seed, this.#quality] = [seed, quality];
    this.DrawUI();
  }
  override Draw({ plans }: { plans: boolean }) {
    const { ui } = this;
    const tpl = this.#tpl;
    const plan = this.#plan;
    const seeds = (landAt(1)?.type ?? []).flatMap((id) => levelsOf(+id)[0] ?? []);
    const left = Farm.getMe().left(this.#seed);
    if (!tpl || !plan) return;
    const { able, harvest, item, need, held, rest } = plan;
    const barred = this.#barred(tpl);
    ui.labPanelTitle.text = ui.btnSow.label = LT(plans ? '一键预种' : '一键种植');
    ui.listSeed.array = seeds.map((seed) => ({ seed, gray: this.#barred(seed) }));
    ui.listSeed.selectedIndex = seeds.findIndex(({ id }) => id === this.#seed);
    // The rows are compared as objects, so each level but the chosen one is grey.
    ui.listQua.array = levelsOf(this.#seed).map((seed) => ({ seed, name: qualityName(seed), gray: seed !== tpl }));
    ui.listQua.selectedIndex = this.#quality - 1;
    ui.labDesc.text = aboutSeed(levelsOf(this.#seed)[0]);
    // Characters 1 and 2 of con are cut out: 'ABCDEF' becomes 'ADEF'. Poor land is named before a
    // missing card.
    if (tpl.reqQua > this.#best) ui.labTip.text = tpl.con.slice(0, 1) + tpl.con.slice(3);
    else ui.labTip.text = barred ? LT('激活农场卡后才能种植该种子') : LT(plans ? '可预种' : '可种植') + LT('的土地数量：');
    ui.canShowLand.text = barred ? '' : String(able);
    ui.labCount.text = left < Number.POSITIVE_INFINITY ? `剩余次数：${left}` : '';
    ui.labGetName.text = harvest ? `${row(TblItem, harvest.id)?.name ?? ''}${harvest.cnt ? `*${harvest.cnt}` : ''}` : '';
    // With 12 needed and 5 held, 5 items are shown, and rest asks 7 * 10 = 70 of the resource.
    const items = { itemID: item, cost: Math.min(need, held) };
    ui.boxCost.dataSource = need ? [items, rest] : undefined;
  }
  /**
   * Draw does not disable the button for a barred or used-up seed, so each hindrance is told here,
   * and the first that applies ends the attempt.
   */
  #sow() {
    const tpl = this.#tpl;
    const plan = this.#plan;
    const plans = this.#plans;
    if (!tpl || !plan) return;
    if (tpl.reqQua > this.#best) return FlowTextUtils.message(LT('需要#101395') + tpl.con.slice(0, 3) + LT('土地才能种植'));
    if (this.#barred(tpl)) return FlowTextUtils.messageLocal('激活农场卡后才能种植该种子');
    if (!Farm.getMe().left(tpl.id)) return FlowTextUtils.message(LT('该种子的') + LT(plans ? '预种' : '种植') + LT('次数已用完#100630'));
    if (!plan.plots.length) return FlowTextUtils.messageLocal(plans ? '没有可预种的土地' : '没有可种植的土地');
    if (plan.rest.cost && !affords(plan.rest))
      return FlowTextUtils.messageLocal(
        plans ? '&0&不足，无法一键预种' : '&0&不足，无法一键种植',
        ResTypeEm.GetResItemName(plan.rest.coinType),
      );
    const entries = plan.plots.map(({ fieldindex: val3 }) => ({ val1: tpl.id, val2: tpl.quality, val3 }));
    // Planned entries travel in parm5, sown ones in parm6. The panel closes only if operate
    // reports that the request was made.
    const asked = plans ? operate(Op.COP_UpAll, { parm5: entries }, SEEDS) : operate(Op.COP_PlatAll, { parm6: entries }, SEEDS);
    if (asked) this.TurnOff();
  }
}
