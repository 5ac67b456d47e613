// What the heroes brought in while they fought by themselves; the player's experience fills level after level.
import { TblExp, TblItem } from '#gen/tables';
import { jiesuanUI } from '#gen/ui';
import { clock, FmtDateMs, GlobalData, GlobalID, GlobalRef, type IdCount, LT, MgrCmn, once, ResUtils, row } from '#kit';

/**
 * Shows the result of an idle claim: the time, the items sorted by quality, and an experience bar
 * that replays the gain. GoOpen stores the figures before it opens the window, because Opened and
 * DrawUI read them from there. When experience was added, expSteps cuts the gain into one stretch
 * per level and each stretch is animated in its own second. Otherwise the bar stands still at the
 * player's present experience.
 */
const SOUND = 'vqty_huode.mp3',
  EFFECT = '11007',
  STEP = 1000,
  BAR = 477,
  MAX_LEVEL = 2;

/** The bar fills from one value to another; a level that is left by hand stores more, up to a cap. */
export interface ExpStep {
  level: number;
  from: number;
  to: number;
  max: number;
  capped: boolean;
}
/**
 * Example: level 5 needs 100 and level 6 needs 200. With 80 held and 150 added, the total of 230
 * gives 80 to 100 on level 5, then 0 to 130 on level 6, where the loop stops. A total equal to the
 * need does not rise, and a level without a row ends the list.
 */
export function expSteps(level: number, exp: number, added: number): ExpStep[] {
  const steps: ExpStep[] = [];
  let from = exp,
    total = exp + added;
  for (let tpl = row(TblExp, level); tpl; tpl = row(TblExp, ++level)) {
    const { lvlUpExp: max, hand, maxStore } = tpl,
      rises = total > max && !hand,
      capped = Boolean(hand) && total >= maxStore;
    steps.push({ level, from, max, capped, to: rises ? max : capped ? maxStore : total });
    if (!rises) break;
    total -= max;
    from = 0;
  }
  return steps;
}
export class LayJieSuan extends MgrCmn<jiesuanUI> {
  static getMe = once(() => new LayJieSuan(jiesuanUI));
  override cfg = { free: true, noShield: true };
  #told = { seconds: 0, level: 0, exp: 0, added: 0, items: [] as readonly IdCount[] };
  override tap = this.taps({ btnConfirm: () => this.TurnOff() });

  GoOpen(seconds: number, level: number, exp: number, added: number, items: readonly IdCount[]) {
    this.#told = { seconds, level, exp, added, items };
    this.TurnOn();
  }
  override Opened() {
    const { effCast } = this.ui;
    GlobalRef.s_Sound?.PlayEffVoice(SOUND);
    for (const old of [...effCast.children]) old.destroy();
    ResUtils.playSkEffect(effCast, EFFECT, 'tanchu')?.on('MComp', () => ResUtils.playSkEffect(effCast, EFFECT, 'xunhuan', true));
    this.#grow();
  }
  override Closed() {
    clock.clear(this);
    clock.stop(this);
  }
  override DrawUI() {
    const { seconds, items } = this.#told,
      quality = ({ id }: IdCount) => row(TblItem, { id })?.quality ?? 0;
    this.ui.labHuntT.text = FmtDateMs(LT(101881), seconds * 1000, true);
    this.ui.listItems.array = [...items].sort((a, b) => quality(b) - quality(a));
  }
  #grow() {
    const { level, exp, added } = this.#told,
      { Lev, NowExp, MaxExp } = GlobalData.CoinRes,
      tpl = row(TblExp, level),
      capped = Boolean(tpl?.hand) && NowExp >= (tpl?.maxStore ?? 0),
      last = GlobalID.getVal(MAX_LEVEL);
    // A limit of 0 switches the level check off.
    if (added && !capped && (!last || level < last)) {
      for (const [n, step] of expSteps(level, exp, added).entries())
        clock.once(n * STEP || 1, this, () => this.#fill(step), { beside: true });
      return;
    }
    this.#show({ level: Lev, from: NowExp, to: NowExp, max: MaxExp, capped }, NowExp);
  }
  #fill(step: ExpStep) {
    const shown = { value: step.from };
    this.#show(step, step.from);
    clock.tween(shown, { value: step.to }, STEP, { update: () => this.#show(step, shown.value) });
  }
  #show({ level, max, to, capped }: ExpStep, value: number) {
    // The mark for a full store appears only once the moving value has arrived at its end.
    const { labLev, labExp, imgProcess } = this.ui,
      full = capped && value >= to;
    labLev.text = `Lv.${level}`;
    labExp.text = `${Math.floor(value)}${full ? LT(100561) : ''}/${max}`;
    // A level left by hand can hold more than max, so 150 of 100 is still drawn as a scale of 1. A
    // max of 0 divides by 1 instead.
    Object.assign(imgProcess, { anchorX: 0, scaleX: Math.min(1, value / (max || 1)), width: BAR });
  }
}
