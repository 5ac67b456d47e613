// A rune devours others, and grows by levels.
import type { Id } from '#gen/net';
import { TblRuneInten } from '#gen/tables';
import { fuwenqianghuaUI } from '#gen/ui';
import {
  Cmd,
  cStr,
  FlowTextUtils,
  html,
  isPrecious,
  LT,
  once,
  partWith,
  raisedOf,
  richText,
  row,
  rows,
  type SkyBook,
  sendOnce,
  sorted,
  spare,
  TipBox,
  TipsCmn,
} from '#kit';
import { tellRunes } from './LayBookMerage.ts';
import { MgrBook } from './MgrBook.ts';
import { bonusOf, levelAt } from './runes.ts';

/** Of this quality and better, none is chosen automatically. */
const VALUABLE = 3;
/**
 * Colour of the experience that the chosen runes would add.
 */
const GAIN = '#c8f59a';
const worth = ({ tpl, exp }: SkyBook) => (tpl?.exp ?? 0) + exp;

/**
 * Keeps ids and no runes: each Redraw looks the rune and its food up in MgrBook again, which
 * replaces its SkyBook objects when the server tells of a change.
 */
export class RuneFeeding extends TipsCmn<fuwenqianghuaUI, Id> {
  static getMe = once(() => new RuneFeeding(fuwenqianghuaUI));
  /**
   * May still hold ids of runes that have left the bag; #food passes over them.
   */
  readonly #chosen = new Set<Id>();
  override onOpen = this.whileOpen({ UIE_RUNEUPDATE: () => this.Redraw() });
  override tap = this.taps({ btnAuto: () => this.#choose(), btnInten: () => this.#feed() });
  Open({ onlyid }: SkyBook) {
    return this.open(onlyid);
  }
  get #rune() {
    return MgrBook.getMe().find(this.m_Data ?? 0);
  }
  /** The whole bag but for the rune itself. */
  get #offer() {
    // Cheapest first: by quality, then kind, then level.
    return sorted(
      MgrBook.getMe().allRune.filter(({ onlyid }) => onlyid !== this.m_Data),
      ({ tpl }) => tpl?.quality ?? 0,
      ({ baseid }) => baseid,
      ({ lev }) => lev,
    );
  }
  get #food() {
    return this.#offer.filter(({ onlyid }) => this.#chosen.has(onlyid));
  }
  /** With all that is chosen. */
  get #exp() {
    // Starts from the rune's own experience: 50 of its own with food worth 100 and 30 gives 180.
    return this.#food.reduce((sum, rune) => sum + worth(rune), this.#rune?.exp ?? 0);
  }
  /** More would be wasted. */
  get #most() {
    // Takes the last row for the highest level, so the table has to be in ascending order. An
    // empty table gives 0.
    return rows(TblRuneInten).at(-1)?.reqExp ?? 0;
  }
  override InitLay() {
    const { listBag } = this.ui;
    tellRunes(listBag);
    listBag.selectHandler = (index) => {
      const rune = listBag.array[index]?.rune;
      listBag.selectedIndex = -1;
      if (!rune) return;
      // delete answers true if the rune was chosen, and has then already taken it out. The limit
      // is checked for additions alone, so a choice can be undone at any time.
      if (!this.#chosen.delete(rune.onlyid)) {
        // Checked before the rune is added, so the last one may go over: with a limit of 1000 and
        // 950 reached, a rune worth 200 is still taken, and the next one is refused.
        if (this.#exp >= this.#most) return FlowTextUtils.messageLocal('所选材料已足够升至满级');
        this.#chosen.add(rune.onlyid);
      }
      this.Redraw();
    };
  }
  override BeforeTurnOn() {
    this.#chosen.clear();
  }
  #choose() {
    if (!this.#offer.length) return FlowTextUtils.messageLocal('背包中没有可用的强化材料');
    // Replaces what was chosen by hand. It must come before #exp is read below, or the old choice
    // would count towards the limit.
    this.#chosen.clear();
    const cheap = this.#offer.filter(({ tpl }) => (tpl?.quality ?? 0) < VALUABLE);
    if (!cheap.length) FlowTextUtils.messageLocal('没有可自动选择的材料');
    let exp = this.#exp;
    for (const rune of spare(cheap, (one) => one)) {
      if (exp >= this.#most) break;
      this.#chosen.add(rune.onlyid);
      exp += worth(rune);
    }
    this.Redraw();
  }
  override Draw() {
    const { ui } = this;
    const rune = this.#rune;
    // The rune is gone, for instance merged or resolved.
    if (!rune) return this.TurnOff();
    const { lev, exp } = rune;
    const next = row(TblRuneInten, lev + 1);
    const gain = this.#exp - exp;
    // Shows at least the next level, even with too little food: at level 3 the preview is +4 until
    // the chosen food reaches level 5 or more.
    const reached = Math.max(levelAt(this.#exp), next ? lev + 1 : lev);
    const now = bonusOf(rune, lev);
    const offer = this.#offer;
    const food = this.#food;
    ui.boxItem.dataSource = rune;
    ui.htmlExp.html = next ? html`${exp}${gain ? cStr(`(+${gain})`, GAIN) : ''}/${next.reqExp}` : richText('已满级#100528');
    // Counts the chosen food too: 80 of its own and 50 chosen, with 100 required, fill the bar,
    // while the text reads 80(+50)/100.
    ui.proExp.value = next ? Math.min(1, this.#exp / next.reqExp) : 1;
    ui.listAttrs.array = [
      { now: `${LT('强化')} +${lev}`, next: next && `+${reached}` },
      ...bonusOf(rune, next ? reached : lev).map((after) => ({
        now: now.find(({ type }) => type === after.type) ?? { type: after.type, value: 0 },
        next: next && after,
      })),
    ];
    ui.listBag.array = offer.map((one) => ({ rune: one, chosen: food.includes(one) }));
    ui.labNone.visible = !offer.length;
    ui.labNote.visible = offer.length > 0;
    ui.btnAuto.disabled = ui.btnInten.disabled = !next;
    // Gray but not disabled by a lack of food, as #feed answers such a tap with a request to
    // choose some.
    ui.btnInten.gray = !food.length;
    ui.btnInten.label = LT(next ? '强化' : '已满级#100528');
  }
  #feed() {
    const amuletonlyid = this.m_Data ?? 0;
    // Food that has been raised is asked about first, then precious food; the rest is sent without
    // a question.
    const raised = raisedOf(this.#food);
    const feed = () => {
      const resAmuletonlyid = this.#food.map(({ onlyid }) => onlyid); // some may have gone since he was asked
      if (!resAmuletonlyid.length) return FlowTextUtils.messageLocal('请先选择强化材料#101635');
      // 0 stands for a rune that no hero wears.
      const cardonlyid = MgrBook.getMe().wearer(amuletonlyid)?.OnlyID ?? 0;
      sendOnce(Cmd.strengthenRune, { cardonlyid, amuletonlyid, resAmuletonlyid }, `rune ${amuletonlyid}`);
    };
    if (raised.length) partWith(raised, { note: '只有强化经验会转入' }, feed);
    else if (this.#food.some(isPrecious)) TipBox.STip('所选材料中有高品质符文，是否继续？', feed);
    else feed();
  }
}
