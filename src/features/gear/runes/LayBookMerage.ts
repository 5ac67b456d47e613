// The page of the workshop where runes of one quality become a better one, if luck will have it.
import type { CmdIn, Id } from '#gen/net';
import { TblItem, TplRuneCom } from '#gen/tables';
import { fuwenhechengUI } from '#gen/ui';
import {
  Cmd,
  cell,
  clock,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  growthOf,
  LT,
  lacks,
  once,
  partWith,
  raisedOf,
  row,
  rows,
  ShowOf,
  type SkyBook,
  sendOnce,
  showIcon,
  sorted,
  TabPage,
  TipItm,
  tellHeld,
} from '#kit';
import { MgrBook } from './MgrBook.ts';
import { MADE, RuneFreePanel, wishPrice } from './RuneFreePanel.ts';
import { RuneSkillPanel } from './RuneSkillPanel.ts';
import { resolveRunes } from './resolving.ts';
import { GROWTH_LOST } from './runes.ts';

const FEWEST = 2;
const MOST = 5;
/** Results of a merge. */
const Lucky = 0;
/**
 * This code and Lucky are told to the player; #merged shows nothing for others.
 */
const Failed = 6;
/** The good news waits for its effect. */
const GLOW = 500;

declare module '#gen/ui' {
  interface CellRecords {
    RuneForgeItem: { rune: SkyBook; chosen: boolean };
  }
}
cell('RuneForgeItem', (k, { rune, chosen }) => {
  const icon = showIcon(k.imgItem, rune);
  if (icon) icon.mouseEnabled = false;
  k.select.visible = chosen;
  k.name.text = rune.baseInfo?.name ?? '';
});
/** A rune that is held tells of itself; one that only gives experience does so as an item. */
export const tellRunes = (list: fuwenhechengUI['listBag']) =>
  tellHeld(list, ({ rune }) => {
    if (rune.tpl?.isExp) TipItm.getIns().openId(rune.data.dwBaseId);
    else GlobalRef.RuneTips.open(rune, false);
  });
/**
 * A rune without a template gets -1, which sorts before the real qualities.
 */
const qualityOf = ({ tpl }: SkyBook) => tpl?.quality ?? -1;
const recipesOf = (rune: SkyBook) => rows(TplRuneCom, { quality: qualityOf(rune) });
/** What becomes of so many. */
const recipeFor = ([first, ...others]: readonly SkyBook[]) => first && recipesOf(first).find(({ cnt }) => cnt === 1 + others.length);

/**
 * The choice is kept as ids in #chosen, and #runes turns them into runes of the present bag. The
 * list, the slots, btnAuto and callers of MerageSetting all change that one set and redraw. #merge
 * sends the ids and remembers them in #given until #merged takes them out again.
 */
export class LayBookMerage extends TabPage<fuwenhechengUI> {
  static getMe = once(() => new LayBookMerage(fuwenhechengUI, { father: 's_CombineMgr', box: 'boxStage', index: 1 }));
  /** In the order in which they were chosen. */
  readonly #chosen = new Set<Id>();
  /** What the last merge takes. */
  #given: readonly Id[] = [];
  /** So many are chosen at a time. */
  #many = MOST;
  override on = this.msgs({
    '2.6:3.84': (b) => this.#merged(b),
    UIE_RUNEUPDATE: () => {
      // The dot hangs on the score of MgrBook, so it is checked along with the runes.
      this.later(this.ChkRD);
      this.Redraw();
    },
  });
  override tap = this.taps({
    btnAuto: () => this.#choose(),
    btnAdd: () => this.#count(1),
    btnDecrease: () => this.#count(-1),
    btnSkill: () => RuneSkillPanel.getMe().TurnOn(),
    btnWish: () => RuneFreePanel.getMe().TurnOn(),
    btnResolve: () => resolveRunes(),
    btnFruitCom: () => this.#merge(),
  });

  /** Those that are chosen; whatever leaves the bag is not. */
  get #runes() {
    const { runeBag } = MgrBook.getMe();
    // Keeps the order of choosing and drops ids that the bag no longer has. The set itself may
    // still hold them, so count with this and not with the size of the set.
    return [...this.#chosen].flatMap((id) => runeBag.find(({ onlyid }) => onlyid === id) ?? []);
  }
  selected(id: Id) {
    // Undefined when the rune is not chosen or has left the bag.
    return this.#runes.find(({ onlyid }) => onlyid === id);
  }
  MerageSetting({ onlyid }: SkyBook, remove: boolean) {
    if (remove) this.#chosen.delete(onlyid);
    else this.#chosen.add(onlyid);
    this.Redraw();
  }
  override ChkRD = () => {
    const due = MgrBook.getMe().score >= wishPrice();
    this.dot(due, 'RedEm_Shenshi3');
  };
  override InitLay() {
    const { ui } = this;
    for (const [n, slot] of this.#slots.entries())
      slot.tap = () => {
        // Read at the tap, as the slots are set up once while the choice changes.
        const rune = this.#runes[n];
        if (rune) GlobalRef.RuneTips.open(rune);
      };
    tellRunes(ui.listBag);
    ui.listBag.selectHandler = (index) => {
      const rune = ui.listBag.array[index]?.rune;
      // Frees the selection, so a second tap on the same rune is noticed and takes it out.
      ui.listBag.selectedIndex = -1;
      if (rune) this.#toggle(rune);
    };
  }
  get #slots() {
    const { ui } = this;
    return [ui.imgItem0, ui.imgItem1, ui.imgItem2, ui.imgItem3, ui.imgItem4];
  }
  #toggle(rune: SkyBook) {
    const [first, ...others] = this.#runes;
    const known = this.selected(rune.onlyid) !== undefined;
    // A chosen rune can always be taken out; the limit and the quality bind only a new one. The
    // first one chosen sets the quality for the rest.
    if (!known && others.length + 1 >= MOST && first) return FlowTextUtils.messageLocal('最多放入5个符文');
    if (!known && first && qualityOf(first) !== qualityOf(rune)) return FlowTextUtils.messageLocal('只能放入相同品质的符文');
    this.MerageSetting(rune, known);
  }
  #count(by: number) {
    // Stays within 2 and 5.
    this.#many = Math.min(MOST, Math.max(FEWEST, this.#many + by));
    this.Redraw();
  }
  /** What could be merged, the least valuable first; of a quality, the raised ones last. */
  get #offer() {
    return sorted(
      MgrBook.getMe().runeBag.filter((rune) => recipesOf(rune).length),
      qualityOf,
      (rune) => growthOf(rune) !== '',
    );
  }
  /** As many as told, of the lowest quality that has them; raised ones only where no quality has enough others. */
  #choose() {
    // The list is sorted by quality, so the first group that is large enough is the lowest. With
    // three wanted, two of quality 1 and four of quality 2, it is quality 2.
    const alikeOf = (runes: readonly SkyBook[]) =>
      runes.map((rune) => runes.filter((other) => qualityOf(other) === qualityOf(rune))).find(({ length }) => length >= this.#many);
    // In the second try raised runes join in, but they come last within their quality, so the
    // slice below takes the others first.
    const alike = alikeOf(this.#offer.filter((rune) => !growthOf(rune))) ?? alikeOf(this.#offer);
    // The earlier choice goes even when no quality has enough.
    this.#chosen.clear();
    for (const { onlyid } of alike?.slice(0, this.#many) ?? []) this.#chosen.add(onlyid);
    if (!alike) FlowTextUtils.messageLocal('没有足够的同品质符文');
    this.Redraw();
  }
  override DrawUI() {
    const { ui } = this;
    const { score } = MgrBook.getMe();
    const runes = this.#runes;
    // Found by quality and exact number, so three runes need a recipe for three. Without one the
    // price, the rate and the button are off.
    const recipe = recipeFor(runes);
    const [coinType = 0, cost = 0] = (recipe?.cost ?? []).map(Number);
    const { width } = ui.imgPro;
    for (const [n, slot] of this.#slots.entries()) {
      const icon = showIcon(slot, runes[n], { circleBg: true });
      if (icon) icon.mouseEnabled = false;
    }
    showIcon(ui.imgItem, recipe && { id: Number(recipe.sucItems), cnt: 1 }, { circleBg: true });
    ui.boxRate.visible = recipe !== undefined;
    ui.labTip.visible = !recipe;
    // The rate is in hundredths of a percent: 2500 shows as 25%.
    ui.labSucRate.text = `${(recipe?.rate ?? 0) / 100}%`;
    ui.boxCost.dataSource = recipe && { coinType, cost };
    ui.btnFruitCom.disabled = !recipe;
    ui.labFruitCnt.text = `${this.#many}个`;
    ui.btnDecrease.disabled = this.#many === FEWEST;
    ui.btnAdd.disabled = this.#many === MOST;
    ui.labWish.text = ShowOf(score, wishPrice());
    ui.imgPro.visible = score > 0;
    ui.imgPro.mask = {
      shapes: [{ pie: { x: width / 2, y: width / 2, radius: width / 2, from: 90, to: 90 + 360 * Math.min(1, score / wishPrice()) } }],
    };
    // Compares the runes as objects and not by id, so both lists have to come from the same
    // objects in runeBag.
    ui.listBag.array = this.#offer.map((rune) => ({ rune, chosen: runes.includes(rune) }));
    ui.imgNull.visible = !ui.listBag.array.length;
  }
  #merge() {
    const runes = this.#runes;
    const recipe = recipeFor(runes);
    if (!recipe) return;
    if (GlobalData.MyLev() < Number(recipe.reqLev))
      return FlowTextUtils.message(LT('玩家') + recipe.reqLev + LT('级可合成') + (row(TblItem, Number(recipe.sucItems))?.name ?? ''));
    const [coinType = 0, cost = 0] = recipe.cost.map(Number);
    // The level comes first, then the price; the question about raised runes comes only when both
    // are met.
    if (lacks({ coinType, cost })) return;
    partWith(raisedOf(runes), { note: GROWTH_LOST }, () => {
      // Fixed in this list, so a later change of the choice does not alter what is removed on the
      // answer.
      const amulets = runes.map(({ onlyid }) => onlyid);
      // Remembered only if the request went out, or else the next answer would take out the wrong
      // ones.
      if (sendOnce(Cmd.mergeRunes, { amulets }, MADE)) this.#given = amulets;
    });
  }
  #merged({ code, items }: CmdIn['2.6']) {
    const tell = () => GlobalRef.LayGotEasy.OpenLay(items, code === Failed ? { desc: '合成失败，返还部分材料' } : {});
    for (const id of this.#given) this.#chosen.delete(id); // what was chosen meanwhile stays
    this.Redraw();
    if (code === Failed) tell();
    if (code !== Lucky) return;
    // With the page closed there is nowhere to play the effect, so the gain is told at once.
    if (!this.isOpen) return void tell();
    this.untilClosed.effect(this.ui.SucEff, 11120, 'texiao2');
    clock.once(GLOW, this, tell);
  }
  override Closed() {
    // The number chosen at a time is kept; only the runes are forgotten.
    this.#chosen.clear();
  }
}
