// One hero is featured: draws bring him nearer, and are rewarded themselves.
import { TblCard, TblSummon, TplActivityMain } from '#gen/tables';
import { jrxszmUI } from '#gen/ui';
import {
  ActEntry,
  CommonColor,
  cStr,
  Draws,
  draw,
  drawCost,
  GlobalRef,
  html,
  LT,
  ladderOf,
  MgrActBase,
  once,
  row,
  rows,
  showIcon,
  showModel,
} from '#kit';
import { openLadder, openPacks } from '../Lottery.ts';

/** Events that belong to it: one names the pool, the other has packs. */
const Kind = { pool: 144, packs: 146 };
/** The draws from this pool are counted for the event alone. */
const COUNTED_APART = 48;

/**
 * The event's own lines make the ladder; its pool and its packs stand in two other events that
 * hook onto it. Pool, hero and count are looked up anew at each read, so a redraw after a message
 * is enough to show the new state.
 */
export class ManagerFestSummon extends MgrActBase<jrxszmUI> {
  static getMe = once(() => new ManagerFestSummon(jrxszmUI));
  #packs: ActEntry | undefined;
  override onOpen = this.whileOpen({
    '3.64': () => {
      this.Redraw();
      this.RedDot();
    },
    lecgiftchange: () => this.Redraw(),
    ownedChanged: () => this.Redraw(),
  });
  override tap = this.taps({
    btnOne: () => this.#draw(false),
    btnTen: () => this.#draw(true),
    btnItemOutput: () => openPacks(LT('节日招募礼包'), () => this.#packs, LT('购买次数每日0点重置')),
    btnShow: () => {
      const hero = this.#hero;
      if (hero) GlobalRef.s_CardTujianMgr.OpenTJ(hero.id);
    },
    imgItem: () =>
      openLadder(
        this.act,
        () => this.#drawn,
        LT('当前招募次数：#200425'),
        LT('累计招募达到目标次数即可领取奖励，全部达成后重新累计#200426'),
      ),
  });
  #hooked({ tpl }: ActEntry, subType: number) {
    // If several events hook on with this subType, the last row counts; with none the result is
    // undefined.
    const event = rows(TplActivityMain, { hook: tpl.mainID, subType }).at(-1);
    return event && new ActEntry(event);
  }
  protected override beside(act: ActEntry) {
    // Kept in a field because the pack window reads it later through a function; an event without
    // packs clears it.
    this.#packs = this.#hooked(act, Kind.packs);
    return this.#packs ? [this.#packs] : [];
  }
  get #pool() {
    // Without a hooked event this is Number(undefined), NaN, so pool and hero may be missing and
    // their users allow for that.
    return row(TblSummon, { type: Number(this.#hooked(this.act, Kind.pool)?.lines[0]?.param4Desc) });
  }
  get #hero() {
    return row(TblCard, { id: this.#pool?.rwdRare[0]?.id ?? 0 });
  }
  get #drawn() {
    const { told } = Draws.getMe();
    // Pool 48 has a counter of its own in what was told; the others use their total. Before
    // anything is told both give 0.
    const type = this.#pool?.type ?? 0;
    return (type === COUNTED_APART ? told?.oaupchoukatimes2 : Draws.getMe().countsOf(type)?.totalins) ?? 0;
  }
  get #free() {
    return Draws.getMe().free(this.#pool?.type ?? 0) > 0;
  }
  #draw(ten: boolean) {
    if (this.#pool) draw(this.#pool.type, ten);
  }
  override RedDot() {
    this.tabDot(this.#free || ladderOf(this.act, this.#drawn).goals.some(({ can }) => can));
  }
  override DrawUI() {
    const { ui } = this;
    const pool = this.#pool;
    const hero = this.#hero;
    if (!pool || !hero) return;
    const free = this.#free;
    // After 11 draws of 60, 49 are left; at 0 or below the text promises him for the next draw.
    const left = pool.reCount - (Draws.getMe().countsOf(pool.type)?.oainstime ?? 0);
    const name = `【${hero.name}】`;
    const { count, goals } = ladderOf(this.act, this.#drawn);
    // The first goal not yet taken that has rewards, even if it is already reached: at 11 draws
    // the text is 11/5 until 5 is claimed, then 11/20. When all are taken the last one stays.
    const next = goals.find(({ got, tpl }) => !got && tpl.rwd0.length) ?? goals.at(-1);
    showIcon(ui.imgItem, next?.tpl.rwd0[0]);
    showModel(ui.boxModel, hero.uiModel);
    ui.HtmlDesc.html =
      left > 0
        ? html`${LT('剩余：#100563')}${cStr(left, CommonColor.CC_Lianghong)}${LT('次必得#200428')}${name}`
        : LT('下次招募必得') + name;
    ui.boxCost.dataSource = free ? { cost: 0 } : (drawCost(pool) ?? { cost: 0 });
    ui.boxCost1.dataSource = drawCost(pool, true) ?? { cost: 0 };
    ui.btnOne.label = free ? LT('免费') : '招募一次';
    ui.imgTipFree.visible = free;
    ui.imgTip.visible = goals.some(({ can }) => can);
    ui.labPro.text = next ? `${count}/${next.tpl.param1}` : '';
  }
}
