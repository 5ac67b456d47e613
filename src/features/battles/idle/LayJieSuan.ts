// What the heroes brought in while they fought by themselves; the player's experience fills level after level.
import { TblExp, TblItem } from '#gen/tables';
import { jiesuanUI } from '#gen/ui';
import {
  clock,
  dianjiRange,
  fitSnugly,
  GlobalData,
  GlobalID,
  GlobalRef,
  type IdCount,
  LT,
  lengthText,
  MgrCmn,
  once,
  row,
  set,
  shine,
  showSpoils,
  sorted,
} from '#kit';

const SOUND = 'vqty_huode.mp3';
const EFFECT = '11007';
const STEP = 1000;
const PER_ROW = 5;
/**
 * Key of a global value, not the level itself; #grow looks it up.
 */
const MAX_LEVEL = 2;

/** The bar fills from one value to another; a level that is left by hand stores more, up to a cap. */
interface ExpStep {
  level: number;
  from: number;
  to: number;
  max: number;
  capped: boolean;
}
/**
 * Splits a gain into one step per level. If level 1 needs 100, 80 plus 50 gives 80 to 100, then
 * level 2 from 0 to 30. Without a row for the level there are no steps.
 */
export function expSteps(level: number, exp: number, added: number): ExpStep[] {
  const steps: ExpStep[] = [];
  let from = exp;
  let total = exp + added;
  for (let tpl = row(TblExp, level); tpl; tpl = row(TblExp, ++level)) {
    const { lvlUpExp: max, hand, maxStore } = tpl;
    // Strictly more is needed: a total equal to the requirement ends here with a full bar.
    const rises = total > max && !hand;
    // Such a level ends the walk, and its count stops at maxStore however much was added.
    const capped = Boolean(hand) && total >= maxStore;
    steps.push({ level, from, max, capped, to: rises ? max : capped ? maxStore : total });
    if (!rises) break;
    total -= max;
    from = 0;
  }
  return steps;
}

export class LayJieSuan extends MgrCmn<jiesuanUI> {
  static getMe = once(() => new LayJieSuan(jiesuanUI));
  /** It mostly opens over the quick battle, from which the shield sets it apart. */
  override cfg = { free: true };
  /** Seconds that were settled. */
  m_Time = 0;
  m_OldLv = 0;
  m_OldExp = 0;
  m_AddExp = 0;
  m_ItemArr: readonly IdCount[] = [];
  /** Counts from one value of a step to the other. */
  readonly #shown = { exp: 0 };
  override tap = this.taps({ btnConfirm: () => this.TurnOff() });

  GoOpen(seconds: number, oldLv: number, oldExp: number, addExp: number, items: readonly IdCount[]) {
    this.TurnOff();
    [this.m_Time, this.m_OldLv, this.m_OldExp, this.m_AddExp] = [seconds, oldLv, oldExp, addExp];
    // Negated, so the highest quality comes first; an item without a row counts as 0.
    this.m_ItemArr = sorted(items, ({ id }) => -(row(TblItem, id)?.quality ?? 0));
    this.TurnOn();
  }
  override InitLay() {
    // Scaling then stretches the bar from its left edge.
    this.ui.boxExp.ui.imgProcess.anchorX = 0;
  }
  override Opened() {
    const { ui, view } = this;
    GlobalRef.s_Sound.PlayEffVoice(SOUND);
    this.ending(shine(ui.effCast, EFFECT, 1));
    ui.labHuntT.text = lengthText(LT('[hour]:[mm]:[ss]#101882'), this.m_Time * 1000);
    showSpoils(ui.listItems, this.m_ItemArr, PER_ROW);
    fitSnugly(this);
    dianjiRange(view, ui.listItems);
    this.#grow();
  }
  override Closed() {
    // Drops the steps still waiting and the running count, which would otherwise go on writing to
    // the labels.
    clock.clear(this);
    clock.stop(this.#shown);
  }
  #grow() {
    const { m_OldLv, m_OldExp, m_AddExp } = this;
    const { Lev, NowExp, MaxExp } = GlobalData.CoinRes;
    const tpl = row(TblExp, m_OldLv);
    const capped = Boolean(tpl?.hand) && NowExp >= (tpl?.maxStore ?? 0);
    const last = GlobalID.getVal(MAX_LEVEL);
    // Nothing is counted up without a gain, at the last level or with a full store; the present
    // state is then shown at once.
    const [first, ...more] = m_AddExp && !capped && m_OldLv < last ? expSteps(m_OldLv, m_OldExp, m_AddExp) : [];
    if (!first) return this.#show(Lev, `${NowExp}${capped ? LT('（已满）/') : '/'}${MaxExp}`, Lev >= last ? 0 : NowExp / MaxExp);
    this.#fill(first);
    // Each step waits for those before it: three steps start at 0, 1000 and 2000 milliseconds.
    for (const [n, step] of more.entries()) clock.once((n + 1) * STEP, this, () => this.#fill(step), { beside: true });
  }
  #fill({ level, from, to, max, capped }: ExpStep) {
    const shown = set(this.#shown, { exp: from });
    // The mark for a full store appears only when the count reaches its end.
    const update = () =>
      this.#show(level, `${Math.floor(shown.exp)}${capped && shown.exp >= to ? LT('（已满）') : ''}/${max}`, shown.exp / max);
    update();
    clock.tween(shown, { exp: to }, STEP, { update });
  }
  #show(level: number, exp: string, part: number) {
    const { labLev, labExp, imgProcess } = this.ui.boxExp.ui;
    labLev.text = `Lv.${level}`;
    labExp.text = exp;
    // Stored experience may exceed the requirement, so 250 of 100 still draws a bar of 1; NaN from
    // 0 / 0 becomes 0.
    imgProcess.scaleX = Math.min(1, part || 0);
  }
}
