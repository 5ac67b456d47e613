// One seed for one field: its quality is raised here, and it is sown or planned.

import { type TblFarmSeed, TblItem } from '#gen/tables';
import { farm1UI } from '#gen/ui';
import { affords, askCost, costOf, GlobalRef, greyWhileAsked, LT, lacks, once, row, TipBox, TipsCmn } from '#kit';
import { aboutSeed, Farm, isFree, isResting, levelsOf, CaiYuanOpDef as Op, operate, qualityName, SEEDS, seedAt, whyNot } from './farm.ts';

interface Choice {
  /**
   * The field's number, counted from one.
   */
  plot: number;
  seed: number;
  /**
   * Decides whose quality counts: the field's own when planning, the seed's common one when
   * sowing.
   */
  plans: boolean;
}
/**
 * The choice stays in m_Data, while the level, harvest and price are read from Farm each time. A
 * raise therefore shows as soon as MgrCaiYuan has put the result into Farm and redraws this panel;
 * it also closes the panel once a sowing or plan has succeeded.
 */
export class LaySetSeed extends TipsCmn<farm1UI, Choice> {
  static getMe = once(() => new LaySetSeed(farm1UI));
  /** The quality whose yield he has asked for; else that of the present one is told. */
  #asked = 0;
  /** He has paid with items so far. */
  #inItems = false;
  override onOpen = this.whileOpen({
    '2.77': () => this.DrawUI(),
    // A change in what he owns can switch the price between items and currency.
    ownedChanged: () => this.DrawUI(),
  });
  override tap = this.taps({
    btnRefresh: () => this.#refresh(),
    btnSow: () => this.#sow(),
    labGetName: () => GlobalRef.TipItm.openId(this.#harvest?.id ?? 0),
  });
  override InitLay() {
    greyWhileAsked(SEEDS, this.ui.btnRefresh, this.ui.btnSow);
  }
  override BeforeTurnOn() {
    this.#asked = 0;
    this.#inItems = false;
  }

  get #plot() {
    return Farm.getMe().plots[(this.m_Data?.plot ?? 1) - 1]!;
  }
  get #now(): TblFarmSeed | undefined {
    const { seed = 0, plot = 0, plans = false } = this.m_Data ?? {};
    // Field numbers start at one, so 0 asks for the quality that is tied to no field.
    return seedAt(seed, Farm.getMe().quality(seed, plans ? plot : 0));
  }
  get #harvest() {
    return this.#now && Farm.getMe().harvest(this.#plot.fieldlandindex, this.#now);
  }
  /** After a lost link something may have been sown there. */
  protected override now(choice: Choice) {
    // A plan can be made whatever grows there; sowing needs the field to be free still.
    return choice.plans || isFree(this.#plot) ? choice : undefined;
  }
  override Draw({ seed, plans }: Choice) {
    const { ui } = this;
    const farm = Farm.getMe();
    const now = this.#now;
    const levels = levelsOf(seed);
    const land = this.#plot.fieldlandindex;
    // Compares row objects. A seed without levels gives undefined on both sides and so counts as
    // top, which hides the price.
    const top = now === levels.at(-1);
    const left = farm.left(seed);
    const planned = plans && this.#plot.prepireseed === seed;
    const why = now ? whyNot(now, land) : '';
    const gone = left <= 0;
    ui.labPanelTitle.text = LT(plans ? '预种植' : '种植');
    ui.listSeed.array = levels.map((level) => ({ seed: level, name: qualityName(level), gray: level !== now }));
    ui.listSeed.selectHandler = (n) => {
      // Clearing the selection below may call this handler again with -1.
      if (n < 0) return;
      this.#asked = levels[n]?.quality ?? 0;
      this.#tell(levels[n]);
      ui.listSeed.selectedIndex = -1; // the frame is for what is sown
    };
    ui.labDesc.text = aboutSeed(now);
    ui.labCount.text = left < Number.POSITIVE_INFINITY ? `剩余次数：${left}` : '';
    // No level matches an #asked of 0, so the present one is told.
    this.#tell(levels.find(({ quality }) => quality === this.#asked) ?? now);
    ui.labGetName.text = this.#harvest ? `${row(TblItem, this.#harvest.id)?.name ?? ''}*${this.#harvest.cnt}` : '';
    ui.boxCost.dataSource = top || why ? undefined : this.#price;
    ui.labTip.text = why;
    ui.btnRefresh.disabled = top || why !== '' || gone;
    ui.btnSow.label = LT(planned ? '取消预种' : plans ? '预种' : '种植');
    // A plan can be cancelled even when the seed is barred or used up.
    ui.btnSow.disabled = !planned && (why !== '' || gone);
  }
  /** What a crop of this quality brings. */
  #tell(level: TblFarmSeed | undefined) {
    this.ui.labYield.text = level ? `${qualityName(level)}　${Farm.getMe().yieldOf(this.#plot.fieldlandindex, level)}` : '';
  }
  /** Items, or currency where they lack. */
  get #price() {
    const { itemCost: [item] = [], srcCost: [res] = [] } = this.#now ?? {};
    const cost = item && costOf(item);
    // With 3 of 5 items held, the currency price is used; without a currency price the item price
    // stays, though he cannot pay it.
    return (cost && affords(cost)) || !res ? cost : costOf(res);
  }
  #refresh() {
    const { plot: parm1, seed, plans } = this.m_Data!;
    const now = this.#now;
    const cost = this.#price;
    // Level and price were read before any question. If the level has changed since, the price
    // belongs to another step, so the whole attempt starts over.
    const raise = () => {
      if (now !== this.#now) return this.#refresh();
      this.#inItems = cost?.itemID !== undefined;
      this.#asked = 0; // what it brings is told of the new quality
      if (plans) operate(Op.COP_GradePreSeeds, { parm1, parm2: seed }, SEEDS);
      else operate(Op.COP_UpSeeds, { parm1: seed }, SEEDS);
    };
    if (!cost || lacks(cost)) return;
    // He is asked once when payment turns from items to currency: after two raises with items a
    // third in currency asks, and a fourth does not, since #inItems is false by then. A first
    // raise in currency is not asked about either.
    if (this.#inItems && cost.coinType) askCost({ deed: '提升品质', cost }, raise);
    else raise();
  }
  #sow() {
    const { plot: parm1, seed, plans } = this.m_Data!;
    const quality = this.#now?.quality ?? 1;
    const plot = this.#plot;
    // The order differs from sowing: field, seed, quality here, but seed, quality, field there.
    const plan = () => operate(Op.COP_DoPreSeed, { parm1, parm2: seed, parm3: quality }, SEEDS);
    if (!plans) return operate(Op.COP_SowSeeds, { parm1: seed, parm2: quality, parm3: parm1 }, SEEDS);
    if (plot.prepireseed === seed) return operate(Op.COP_CancelPreSeed, { parm1 }, SEEDS);
    // Replacing another plan, or planning on resting land, goes through at once; otherwise he
    // confirms first.
    if (plot.prepireseed || isResting(plot)) plan();
    else TipBox.STip(LT('确定预种以下种子吗：') + this.#now?.name, plan);
  }
}
