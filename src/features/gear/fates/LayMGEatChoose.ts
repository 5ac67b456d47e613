// A fate stone devours others, and gains levels by their experience.
import type { Id } from '#gen/net';
import { yunshitips1UI } from '#gen/ui';
import { Cmd, CommonColor, cStr, html, LT, once, partWith, QualityDefine, sendOnce, showIcon, sorted, TipBox, TipsCmn, ToLev } from '#kit';
import { type Fate, GetMGLb, itemOf, qualityOf, rowOf, scoreOf, wearerOf } from '../fateStones.ts';
import { MgrMingGeEquip } from './MgrMingGeEquip.ts';

/** What each box ticks: all but the red ones, those that only give experience, and four qualities of the others. */
const ALL = 0;
/**
 * This serves twice: as the number of the first quality box, and as the lowest quality that needs
 * a confirmation. Box 2 stands for quality 0, and stones of quality 2 or more are asked about.
 * Changing it for one use shifts the other.
 */
const VALUABLE = 2;
const RED = 4;
/**
 * The position of each test is the number of its box, so the order has to match that of #boxes.
 * Tests 1 to 5 never overlap, but test 0 covers stones of the others, which is why #tick does not
 * let it stay ticked beside them.
 */
const CLASSES: readonly ((stone: Fate) => boolean)[] = [
  (stone) => qualityOf(stone) < RED,
  (stone) => Boolean(rowOf(stone)?.isExpProp),
  ...[0, 1, 2, 3].map((quality) => (stone: Fate) => !rowOf(stone)?.isExpProp && qualityOf(stone) === quality),
];
/** With its level, if the player has raised it. */
const raised = (stone: Fate) => (stone.level > 1 || stone.expVal ? [`${itemOf(stone).baseInfo?.name ?? ''}·${ToLev(stone.level)}`] : []);
const { CC_Bai: PAPER, CC_Brown_L: INK } = CommonColor;
const GAIN = '#c8f59a';

/**
 * The window holds just the id of the devouring stone and the ids of the chosen ones. The stones
 * themselves are looked up anew each time, because the bag is replaced whole whenever the server
 * sends it.
 */
export class LayMGEatChoose extends TipsCmn<yunshitips1UI, Id> {
  static getMe = once(() => new LayMGEatChoose(yunshitips1UI));
  readonly #chosen = new Set<Id>();
  /** The ticked boxes: they hold until the game is loaded anew. */
  readonly #ticked = CLASSES.map(() => false);
  override onOpen = this.whileOpen({
    '3.68': () => this.refresh(),
    '3.46': () => this.refresh(),
  });
  override tap = this.taps({ btnDevour: () => this.#eat() });

  get target() {
    return MgrMingGeEquip.getMe()
      .getAllBag()
      .find(({ onlyId }) => onlyId === this.m_Data);
  }
  /** All others that nobody wears. */
  get #food() {
    // Negated keys put the highest first, beginning with the stones that only give experience. The
    // stone that is to grow is left out, so it can never be chosen as its own food.
    return sorted(
      MgrMingGeEquip.getMe().BagInfo.filter(({ onlyId }) => onlyId !== this.m_Data),
      (stone) => -(rowOf(stone)?.isExpProp ?? 0),
      (stone) => -qualityOf(stone),
      ({ level }) => -level,
      ({ baseId }) => -baseId,
    );
  }
  /**
   * Filtering the present food means that an id whose stone has left the bag is never sent, even
   * if it is still among the chosen.
   */
  get #meal() {
    return this.#food.filter(({ onlyId }) => this.#chosen.has(onlyId));
  }
  get #boxes() {
    const { radio0, radio1, radio2, radio3, radio4, radio5 } = this.ui;
    return [radio0, radio1, radio2, radio3, radio4, radio5];
  }
  override InitLay() {
    for (const [n, box] of this.#boxes.entries()) {
      // Draw sets the selection from #ticked. A tap that ends in a declined question thus leaves
      // the box as it was.
      box.toggles = false;
      box.tap = () => this.#tick(n);
    }
  }
  override BeforeTurnOn() {
    // What was chosen for the last stone is dropped, then the boxes still ticked choose afresh
    // from the present bag.
    this.#chosen.clear();
    for (const [n, on] of this.#ticked.entries()) if (on) this.#choose(n, true);
  }
  /** The server has told anew what there is: what is gone is no longer chosen. */
  refresh() {
    const held = new Set(this.#food.map(({ onlyId }) => onlyId));
    for (const id of this.#chosen) if (!held.has(id)) this.#chosen.delete(id);
    this.Redraw();
  }
  /** Of those that he has raised, the boxes choose none. */
  #choose(box: number, on: boolean) {
    // Raised stones are skipped just when choosing. Unticking also drops those of its class that
    // the player picked by hand.
    for (const stone of this.#food)
      if (CLASSES[box]?.(stone) && !(on && raised(stone).length)) this.#chosen[on ? 'add' : 'delete'](stone.onlyId);
  }
  #tick(box: number) {
    const on = !this.#ticked[box];
    // Box 5 gives quality 3, while boxes 0 and 1 give -2 and -1 and so are never asked about here.
    // What box 0 chooses is checked in #eat instead.
    const quality = box - VALUABLE;
    const go = () => {
      // The fill clears box 0 as well, so its new state has to be written after this, not before.
      if (box === ALL) this.#ticked.fill(false);
      else if (this.#ticked[ALL]) {
        this.#ticked[ALL] = false;
        // The wide choice has to go before the new box makes its own. With box 0 ticked, a tap on
        // box 2 first drops all below red and then takes back quality 0; the other order would
        // leave nothing of it.
        this.#choose(ALL, false);
      }
      this.#ticked[box] = on;
      this.#choose(box, on);
      this.Redraw();
    };
    if (on && quality >= VALUABLE) this.#ask(quality, go);
    else go();
  }
  #ask(quality: number, go: () => void) {
    const named = cStr(QualityDefine.GetQuaColorStr(quality) + LT('品质命格'), QualityDefine.GetColorBigIn(quality));
    TipBox.STip(html`${cStr(LT('所选材料中包含#101424'), INK)}${named}${cStr(LT('，是否继续？'), INK)}`, go);
  }
  #eat() {
    const food = this.#meal;
    // With no food this is -Infinity, so no question is asked and go returns without sending.
    const best = Math.max(...food.map(qualityOf));
    // Undefined for a stone that lies in the bag; the field is then left out of the message
    // altogether.
    const cardonlyid = this.target && wearerOf(this.target.onlyId)?.OnlyID;
    const go = () => {
      const fItem64Ids = this.#meal.map(({ onlyId }) => onlyId); // some may have gone since he was asked
      if (!fItem64Ids.length) return;
      sendOnce(Cmd.devourFateStones, { tItem64Id: this.m_Data ?? 0, fItem64Ids, ...(cardonlyid && { cardonlyid }) }, `fate ${this.m_Data}`);
    };
    // Raised stones have their own question, which takes the place of the one about quality, so
    // the player answers at most one.
    const grown = food.flatMap(raised);
    if (grown.length) partWith(grown, { note: '命格经验将全部转入' }, go);
    else if (best >= VALUABLE) this.#ask(best, go);
    else go();
  }
  override Draw() {
    const { ui, target } = this;
    const food = this.#food;
    if (!target) return this.TurnOff();
    // A stone passes on the experience of its level's row and all that it has gathered itself.
    const gained = food.reduce((sum, stone) => sum + (this.#chosen.has(stone.onlyId) ? (rowOf(stone)?.exp ?? 0) + stone.expVal : 0), 0);
    ui.listBag.array = food.map((stone) => ({
      stone,
      chosen: this.#chosen.has(stone.onlyId),
      tap: () => {
        // delete tells whether the id was there, so this line switches the choice either way. The
        // ticked boxes stay as they are.
        if (!this.#chosen.delete(stone.onlyId)) this.#chosen.add(stone.onlyId);
        this.Redraw();
      },
    }));
    for (const [n, box] of this.#boxes.entries()) box.selected = this.#ticked[n] ?? false;
    this.#drawLevels(target, gained);
  }
  #drawLevels(target: Fate & { expVal: number }, gained: number) {
    const { ui } = this;
    const { baseId, level, expVal } = target;
    const next = GetMGLb(baseId, level + 1);
    const after = { baseId, level: levelWith(baseId, level, expVal + gained) };
    // If the meal does not suffice for a level, the next one is shown as a preview. At the highest
    // level there is no such row, and the code below falls back on the present one.
    const shown = after.level > level ? after : { baseId, level: level + 1 };
    const name = itemOf(target).baseInfo?.name ?? '';
    const now = rowOf(target);
    // An attribute that first appears at the next level is missing here and is shown as 0 now.
    const has = new Map(now?.attr3.map(({ type, value }) => [type, value]));
    // A whole of 0 counts as full, which avoids a division by zero, and anything beyond the whole
    // is cut to 1.
    const part = (value: number, whole = 0) => (whole ? Math.min(1, value / whole) : 1);
    const width = ui.boxVal.width - 4;
    const desc = now?.desc2 ?? '';
    const icon = showIcon(ui.boxFate, itemOf(target));
    if (icon) icon.mouseEnabled = false;
    ui.labLev.text = `${name}·${ToLev(level)}`;
    ui.imgTo.visible = ui.labLev2.visible = next !== undefined;
    ui.labLev2.text = ToLev(shown.level);
    ui.barVal.width = width * (next ? part(expVal, next.upExp) : 1);
    // The second bar shows what the meal would add. With 100 held, 100 gained and an upExp of 400
    // the bars stand at a quarter and a half; once the meal raises the level, the second one is
    // full.
    ui.barVal2.width = width * (next && after.level === level ? part(expVal + gained, next.upExp) : 1);
    ui.htmlVal.html = next
      ? html`${cStr(expVal, PAPER)}${cStr(gained ? `(${gained})` : '', GAIN)}${cStr(`/${next.upExp}`, PAPER)}`
      : cStr(LT('已达最高等级'), PAPER);
    ui.listAttr1.array = [
      { now: LT('战力：#100495') + scoreOf(target, 'attr3'), next: next && LT('战力：#100495') + scoreOf(shown, 'attr3') },
      ...((next ? rowOf(shown) : now)?.attr3 ?? []).map(({ type, value }) => ({
        now: { type, value: has.get(type) ?? 0 },
        next: next && { type, value },
      })),
    ];
    ui.htmlSkill.visible = desc !== '';
    ui.htmlSkill.html = desc;
    ui.btnDevour.disabled = !next || !this.#chosen.size;
  }
}
/** How far all its experience raises a stone: each level has to be passed by it. */
export function levelWith(id: number, level: number, exp: number): number {
  // The experience is a running total that no level uses up, so each upExp is compared with the
  // same number. The comparison is strict: with an upExp of 400, 400 leaves the stone where it is
  // and 401 raises it. The recursion ends at the last row.
  const next = GetMGLb(id, level + 1);
  return next && exp > next.upExp ? levelWith(id, level + 1, exp) : level;
}
