// Two lucky boxes: one is opened for premium currency and once a day for nothing, the other with keys.
import type { stNoticeCode } from '#gen/net';
import { TblSummon } from '#gen/tables';
import { tykBoxUI } from '#gen/ui';
import {
  ActivityDefine,
  affords,
  ButtonIdDefine,
  Draws,
  draw,
  drawPrices,
  GlobalRef,
  LotteryType,
  LT,
  once,
  Parse2Itm,
  row,
  ScoreShop,
  showIcon,
} from '#kit';
import { Lottery, openPacks } from '../Lottery.ts';
import { again, effectIn } from '../Show.ts';

const OPENS = 11114;
/** By their tabs: the pool of a box, the one that tells its odds, and which of a pool's prices it takes, whatever else its row has. */
const [LOW, HIGH] = [
  { pool: LotteryType.LUCKY_LOW, odds: 10, takes: 'coin' },
  { pool: LotteryType.LUCKY_HIGH, odds: 11, takes: 'item' },
] as const;
type Box = typeof LOW | typeof HIGH;
function priceOf({ pool: type, takes }: Box, ten = false) {
  const pool = row(TblSummon, { type });
  return pool && drawPrices(pool, ten)[takes];
}

export class TykBox extends Lottery<tykBoxUI> {
  static getMe = once(
    () => new TykBox(tykBoxUI, { big: [ActivityDefine.AD_TykBox], listed: true, dot: 'RedEm_TykBox', icon: ButtonIdDefine.BID_TykBox }),
  );
  /** Hears what the server counts before this does. */
  readonly #draws = Draws.getMe();
  readonly #renewed = this.clock(
    'FreeCD',
    { steps: [[0, '[hh]:[mm]:[ss]#101881']], before: '距下次免费 ' },
    (left) => left || this.later(() => this.#changed()),
  );
  override on = this.msgs({
    '2.6:3.63': (result) => this.#drawn(result),
    '3.64': () => this.#changed(),
    ownedChanged: () => this.#changed(),
    UIE_URes: () => this.Redraw(),
  });
  override tap = this.taps({
    btn1: () => this.#open(this.#box, false),
    btn15: () => this.#open(this.#box, true),
    BtnRwd: () => GlobalRef.PanelRule.OpenLay(this.#box.odds, LT('极品奖励'), LT('珍稀奖励')),
    BtnShop: () => this.bring(),
    BtnExchange: () => {
      const shop = this.parts[1]?.tpl;
      if (shop) ScoreShop.getMe().openType(shop.type, shop.mainID);
    },
  });
  get #box() {
    return this.ui.tabTable.selectedIndex === 1 ? HIGH : LOW;
  }
  get #free() {
    return this.#draws.free(LOW.pool) > 0;
  }
  get #hasKey() {
    const price = row(TblSummon, { type: HIGH.pool })?.itemCost;
    return price !== undefined && affords({ itemID: price.id, cost: 1 });
  }
  protected override get calls() {
    return this.#free || this.#hasKey;
  }
  #changed() {
    this.dot(this.#free, 'RedEm_TykBoxLow');
    this.dot(this.#hasKey, 'RedEm_TykBoxHigh');
    this.light();
    this.Redraw();
  }
  override InitLay() {
    this.ui.tabTable.selectHandler = () => this.Redraw();
  }
  override Opened() {
    super.Opened();
    this.ui.tabTable.selectedIndex = 0;
  }
  #open(box: Box, ten: boolean) {
    if (this.show.runs) return; // what comes next may cost something
    const keys = box === HIGH && priceOf(box, ten);
    if (!keys || !this.short(keys)) draw(box.pool, ten, {}, { called: '开箱', takes: box.takes });
  }
  protected override bring() {
    openPacks(LT('宝箱礼包'), () => this.parts[2]);
  }
  #drawn({ dwRet, nParam1: pool, nParam2: times, errItems, operItems }: stNoticeCode) {
    const ten = times > 1;
    const box = [LOW, HIGH].find((one) => one.pool === pool);
    if (dwRet || !box) return;
    this.show.play(
      errItems.map((id, n) => ({ id: Number(id), cnt: Number(operItems[n] ?? 1) })),
      this.view && effectIn(this, this.ui.Model1, OPENS),
      again(ten, () => this.#open(box, ten), priceOf(box, ten)),
    );
  }
  override DrawUI() {
    const { ui } = this;
    const box = this.#box;
    const pool = row(TblSummon, { type: box.pool });
    const line = this.act?.lines[0];
    const free = box === LOW && this.#free;
    const prizes = Parse2Itm((box === LOW ? line?.plain : line?.bgRes) ?? '');
    for (const [n, icon] of [ui.icon0, ui.icon1, ui.icon2, ui.icon3, ui.icon4].entries()) showIcon(icon, prizes[n]);
    if (!pool) return;
    ui.boxCost1.dataSource = (!free && priceOf(box)) || { cost: 0 };
    ui.boxCost15.dataSource = priceOf(box, true) ?? { cost: 0 };
    ui.btn1.label = free ? LT('免费') : '开启一次';
    ui.freeTip.visible = free;
    ui.labLev.text = `再开${pool.reCount - (this.#draws.countsOf(pool.type)?.oainstime ?? 0)}次必得大奖`;
    ui.FreeCD.visible = box === LOW && !free;
    const wait = this.#draws.freeIn(LOW.pool);
    if (wait) this.#renewed.run(wait);
    else this.#renewed.runToMidnight();
  }
}
