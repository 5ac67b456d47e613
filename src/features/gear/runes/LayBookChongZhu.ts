// Recasts a rune. What it brings stands beside what the rune has, until the player keeps it or tries again.
import type { Id } from '#gen/net';
import type { TplRuneSkill } from '#gen/tables';
import { TblItem } from '#gen/tables';
import { fuwen1UI, fuwenshuxingUI } from '#gen/ui';
import {
  AttrKind,
  type AttrPair,
  type AttrRow,
  affords,
  Cmd,
  CommonColor,
  cell,
  costOf,
  type EntitySkill,
  FlowTextUtils,
  GlobalID,
  GlobalRef,
  greyWhileAsked,
  LHelp,
  LT,
  once,
  owned,
  QualityDefine,
  Rest,
  row,
  type SkillRecord,
  type SkyBook,
  sendOnce,
  set,
  showIcon,
  TipItm,
  TipsCmn,
  ToLev,
} from '#kit';
import { ManagerRuneSkill, raisedSkill } from './ManagerRuneSkill.ts';
import { MgrBook } from './MgrBook.ts';
import { nameOf, shownSkills } from './runes.ts';
import { REFINE, type Work, worksOf } from './works.ts';

declare module '#gen/ui' {
  interface CellRecords {
    /**
     * A string stands where there is no skill and is shown as the name.
     */
    SkillBox: SkillRecord | string;
    RuneSkillTurn: { now?: SkillRecord | undefined; next?: SkillRecord | string | undefined };
    RuneChoice: { now?: AttrRow | undefined; label: string; tap: () => void };
  }
}
cell('SkillBox', (k, skill) => {
  // Without a skill baseInfo is undefined, and each line below then falls back to an empty slot,
  // with no tap and no description.
  const { baseInfo } = typeof skill === 'string' ? { baseInfo: undefined } : skill;
  set(k.icon, { look: baseInfo ? 'skill' : 'slot', skin: baseInfo?.resID ?? '', about: { quality: baseInfo?.quality } });
  k.icon.tap = baseInfo && (() => GlobalRef.SkillTips.open({ baseInfo, act: true }));
  k.name.text = baseInfo ? `${baseInfo.name} ${ToLev(baseInfo.level)}` : String(skill);
  k.name.color = QualityDefine.GetColorBigIn(baseInfo?.quality ?? -1);
  k.desc.html = baseInfo?.effSum ?? '';
  k.desc.shrinks = false; // the tip of its picture tells all
});
cell('RuneSkillTurn', (k, { now, next }) => {
  k.now.dataSource = now;
  k.next.dataSource = next;
  // The sign between the two shows only when there is something to turn into.
  k.to.visible = next !== undefined;
});
cell('RuneChoice', (k, { now, label, tap }) => {
  k.now.dataSource = now;
  set(k.btnChoose, { label, tap });
});

/** One of several attributes, by a tap. */
export class AttrOptions extends TipsCmn<fuwenshuxingUI, { options: readonly AttrPair[]; done: (chosen: AttrPair) => void }> {
  static getMe = once(() => new AttrOptions(fuwenshuxingUI));
  override InitLay() {
    const { listSelAttr1 } = this.ui;
    listSelAttr1.selectHandler = (index) => {
      // What was asked is taken before the window closes, and done runs last, when the caller's
      // window can be redrawn without this one over it.
      const { m_Data: asked } = this;
      const chosen = asked?.options[index];
      // Frees the selection, so the same line can be chosen again the next time.
      listSelAttr1.selectedIndex = -1;
      this.TurnOff();
      if (chosen) asked.done(chosen);
    };
  }
  override Draw({ options }: { options: readonly AttrPair[] }) {
    this.ui.listSelAttr1.array = options;
  }
}

/** Which of its two skills a rune raises by a level. */
const raisedBy = ({ tpl }: SkyBook) => [Boolean(tpl?.upSkill1 || tpl?.upSkill2), Boolean(tpl?.upSkill2)] as const;

/** Between two recasts, in milliseconds. */
const REST = 1000;
/**
 * Works in two ways. By chance, btnRoll asks for an outcome that waits beside the present state
 * until btnSave keeps it. By decision, the player first fills #attrs or #skills; then btnRoll
 * sends them under REFINE, and btnSave under the other works. Both ways end in #ask, and the
 * answer 3.88 clears the choices and redraws.
 */
export class LayBookChongZhu extends TipsCmn<fuwen1UI, Id> {
  static getMe = once(() => new LayBookChongZhu(fuwen1UI));
  /** A super recast, at the price of its item. */
  #super = false;
  /** The player says himself what it becomes: which attribute in which place, or which skills. */
  #decides = false;
  /**
   * By place, with gaps for places not chosen yet; types go out in this order.
   */
  #attrs: (AttrPair | undefined)[] = [];
  /**
   * The position matters: raisedBy tells by it which skill gets a level more.
   */
  #skills: readonly TplRuneSkill[] = [];
  readonly #rest = new Rest(this, REST);
  override onOpen = this.whileOpen({
    '3.88': ({ thecode }) => {
      const { rune, work } = this;
      // On a failure the choices stay, so the player can try again without choosing anew.
      if (thecode) return;
      if (this.#decides) this.#super = false; // it was for this one
      this.#clear();
      if (rune && work && this.#waits(rune, work)) this.#rest.begin(); // he has to see what it has brought
      this.Redraw();
    },
    UIE_RUNEUPDATE: () => this.Redraw(),
    ownedChanged: () => this.Redraw(),
  });
  override tap = this.taps({
    btnRoll: () => this.#roll(),
    btnSave: () => this.#keep(),
    checkItem: () => {
      // Only switching it on needs the item; switching it off is free.
      if (!this.#super && !this.#affordsSuper)
        FlowTextUtils.messageLocal('&0&不足#200250', LHelp.TipNeedRes(this.rune?.tpl?.superitem?.id ?? 0));
      else this.#super = !this.#super;
      this.Redraw();
    },
    checkItem1: () => this.#decide(),
    labCostName: () => this.#decide(),
  });

  Open(rune: SkyBook) {
    return this.open(rune.onlyid);
  }
  get rune() {
    // Looked up by id each time, so after an update the new state is seen. It is undefined once
    // the rune is gone, and Draw then closes the window.
    return this.m_Data === undefined ? undefined : MgrBook.getMe().find(this.m_Data);
  }
  get work(): Work | undefined {
    const works = this.rune ? worksOf(this.rune) : [];
    // Falls back to the first work when the selected tab has none; undefined only if the rune has
    // no works at all.
    return works[this.ui.tabChange.selectedIndex] ?? works[0];
  }
  get #affordsSuper() {
    const { superitem } = this.rune?.tpl ?? {};
    return superitem !== undefined && affords(costOf(superitem));
  }
  #decide() {
    this.#decides = !this.#decides;
    // Choices made in one way mean nothing in the other, so they go at each switch.
    this.#clear();
    this.Redraw();
  }
  #clear() {
    this.#attrs = [];
    this.#skills = [];
  }
  #begin() {
    this.#clear();
    // Neither the tick for the super recast nor the decision carries over to another tab or
    // another opening.
    this.#super = this.#decides = false;
    this.Redraw();
  }
  override InitLay() {
    this.ui.tabChange.selectHandler = () => this.#begin();
  }
  override BeforeTurnOn() {
    this.ui.tabChange.selectedIndex = 0;
    this.#begin();
  }
  override Draw() {
    const { ui, rune, work } = this;
    const works = rune ? worksOf(rune) : [];
    if (!rune || !work) return this.TurnOff();
    // Unticks it when the item has been spent meanwhile, so that #ask does not send a super recast
    // that cannot be paid.
    this.#super &&= this.#affordsSuper;
    showIcon(ui.imgIcon, rune);
    ui.labName.text = nameOf(rune);
    ui.htmlDesc.html = rune.tpl?.itemDesc2 ?? '';
    ui.tabChange.visible = works.length > 1;
    // With two works the tabs 0 and 1 show and the others hide.
    for (const [n, tab] of ui.tabChange.items.entries()) tab.visible = n < works.length;
    this.#drawAttrs(rune, work);
    this.#drawSkills(rune, work);
    this.#drawPrice(rune, work);
    // The same key as in #ask, so both buttons are grey while a request for this rune is under
    // way.
    greyWhileAsked(`rune ${rune.onlyid}`, ui.btnRoll, ui.btnSave);
    // Outside REFINE a decision goes out by btnSave, so there is nothing to roll.
    ui.btnRoll.disabled = (this.#decides && work !== REFINE) || this.#rest.on;
    const isDecided = () => this.#decided(rune, work) && !this.#isSo(rune, work);
    // A decision can be saved once it is complete and differs from what the rune has; an outcome
    // of chance, as soon as one waits.
    ui.btnSave.disabled = this.#decides && work !== REFINE ? !isDecided() : !this.#waits(rune, work);
  }
  #waits(rune: SkyBook, { attrs, skills }: Work) {
    // The second list of attrs is what the recast brought. Waiting skills count only if this work
    // deals with skills.
    return Boolean(attrs?.(rune)[1].length || (skills && rune.tmpskills.length));
  }
  /** Whether each place has what the player wants there. */
  #decided(rune: SkyBook, { chosen }: Work) {
    const places = chosen?.options?.(rune);
    // With places each one needs an attribute, and an empty list of places is never decided.
    // Without places one skill is enough.
    return places ? places.length > 0 && places.every((_, n) => this.#attrs[n]) : this.#skills.length > 0;
  }
  /** Whether it is as the player wants it: he may have saved that as the link broke. */
  #isSo(rune: SkyBook, { skills }: Work) {
    // Written out as text to compare: skills 11 at level 3 and 12 at level 1 give 11,3,12,1. The
    // same skills in another order count as different.
    const named = (all: readonly EntitySkill[]) => all.map(({ dwBaseId, dwLevel }) => [dwBaseId, dwLevel]).join();
    const told = (all: readonly (AttrPair | undefined)[]) => all.map((attr) => [attr?.type, attr?.value]).join();
    return skills ? named(this.#wanted(rune)) === named(rune.skills) : told(this.#attrs) === told(rune.attrs);
  }
  /** The skills that he has chosen, as the rune would have them. */
  #wanted(rune: SkyBook) {
    return this.#skills.map((skill, n) => raisedSkill(skill, raisedBy(rune)[n]));
  }
  #drawAttrs(rune: SkyBook, work: Work) {
    const { ui } = this;
    const { attrs, chosen } = work;
    const [now, next] = attrs?.(rune) ?? [[], []];
    const places = (this.#decides && chosen?.options?.(rune)) || [];
    const wanted = places.length ? this.#attrs : [];
    // When the player decides outside REFINE, the list of choices takes the place of this one.
    ui.listAttrs.visible = attrs !== undefined && (!places.length || work === REFINE); // what it brings waits there
    ui.listSelAttr.visible = places.length > 0;
    // As many rows as the longest list has, and at least one. Two present attributes, none waiting
    // and three places give three rows, the third without a present value.
    ui.listAttrs.array = Array.from({ length: Math.max(now.length, next.length, places.length, 1) }, (_, n) => ({
      now: now[n] ?? LT('暂无#100817'),
      next:
        next[n] ??
        (next.length ? undefined : wanted[n] ? AttrKind.GetAttrShowDesc(wanted[n].type, wanted[n].value, ' ') : `${LT('随机属性')} ?`),
    }));
    ui.listSelAttr.array = places.map((options, n) => ({
      now: work === REFINE ? { type: 0, value: 0, words: `属性${n + 1}` } : now[n],
      label: this.#attrs[n] ? AttrKind.GetAttrShowDesc(this.#attrs[n].type, this.#attrs[n].value, ' ') : '选择',
      tap: () =>
        AttrOptions.getMe().open({
          options,
          done: (attr) => {
            // Fills this place alone; places may be filled in any order.
            this.#attrs[n] = attr;
            this.Redraw();
          },
        }),
    }));
  }
  #drawSkills(rune: SkyBook, work: Work) {
    const { ui } = this;
    const now = shownSkills(rune.skills);
    const picks = this.#decides && work.skills;
    // Shows the wished skills, already raised, in the way of decision, and otherwise what waits on
    // the rune.
    const next = shownSkills(picks ? this.#wanted(rune) : rune.tmpskills);
    ui.listSkills.visible = Boolean(work.skills);
    ui.listSkills.array = Array.from({ length: Math.max(now.length, next.length) }, (_, n) => ({
      now: now[n],
      next: next[n] ?? (picks ? LT('暂无#100817') : '随机技能 ?'),
    }));
    ui.btnPick.visible = Boolean(picks);
    // Set at each drawing, so that it opens with the levels of the rune now shown.
    ui.btnPick.tap = () =>
      ManagerRuneSkill.getMe().open({
        raised: raisedBy(rune),
        done: (skills) => {
          this.#skills = skills;
          this.Redraw();
        },
      });
  }
  #drawPrice({ tpl }: SkyBook, { skills, chosen, price }: Work) {
    const { ui } = this;
    const costs = tpl ? price(tpl) : [];
    const { superitem, superCnt = 0, lev = 0 } = tpl ?? {};
    const done = MgrBook.getMe().GetCntByQua(lev);
    ui.boxCost.dataSource = costs;
    // Under a decision the usual price is shown only for REFINE, since #roll asks for it there as
    // well; the others take just the item of the decision.
    ui.boxCost.visible = costs.length > 0 && (!this.#decides || chosen === REFINE.chosen);
    ui.boxNewItem.visible = chosen !== undefined && GlobalID.given(chosen.item) !== undefined;
    ui.checkItem1.selected = this.#decides;
    ui.labuseTip.visible = chosen !== REFINE.chosen;
    ui.labCostName.text = chosen ? LT(chosen.caption) : '';
    ui.boxItem1.dataSource = chosen && { itemID: GlobalID.getVal(chosen.item), cost: 1 };
    ui.boxSuper.visible = Boolean(skills && (superitem || superCnt));
    ui.boxTip.visible = superCnt > 0;
    // With superCnt 10 and 7 done, 3 remain; the count does not fall below 0.
    ui.labCnt.text = this.#super ? '本次直接进行超级重铸' : `再重铸${Math.max(0, superCnt - done)}次必定超级重铸`;
    ui.labPro.text = `${done}/${superCnt}`;
    // The 1 in place of a zero superCnt avoids a division by zero. 7 of 10 fill 0.7.
    ui.proVal.value = this.#super ? 1 : Math.min(1, done / (superCnt || 1));
    for (const part of [ui.checkItem, ui.imgItem, ui.labItem]) part.visible = superitem !== undefined;
    // The lines below need the item; its parts have just been hidden.
    if (!superitem) return;
    const cost = costOf(superitem);
    ui.checkItem.selected = this.#super;
    ui.imgItem.skin = row(TblItem, superitem.id)?.smallIcon ?? '';
    ui.imgItem.tap = () => TipItm.getIns().openId(superitem.id);
    ui.labItem.text = `${owned(cost)}/${cost.cost}`;
    ui.labItem.color = affords(cost) ? CommonColor.CC_CNum2_OK : CommonColor.CC_CNum4_NOK;
  }

  /** Whether all is there that the player's own decision takes; if not, he is told what lacks. */
  #mayDecide(rune: SkyBook, work: Work) {
    const itemID = GlobalID.getVal(work.chosen?.item ?? 0);
    // The choice is checked before the item, so an unfinished choice is named first.
    if (!this.#decided(rune, work)) FlowTextUtils.messageLocal('请先选择全部指定属性');
    else if (affords({ itemID, cost: 1 })) return true;
    else if (work.skills) FlowTextUtils.message(LHelp.TipNeedRes(itemID) + LT('不足'));
    else FlowTextUtils.messageLocal('指定属性道具不足');
    return false;
  }
  #roll() {
    const { rune, work } = this;
    if (!rune?.tpl || !work || this.#rest.on) return;
    // Only REFINE is checked for its price here; the other works go straight to the request.
    if (work === REFINE) {
      if (this.#decides && !this.#mayDecide(rune, work)) return;
      const short = work.price(rune.tpl).find((cost) => !affords(cost));
      // The first cost that cannot be met decides the message; one without an itemID is a
      // resource.
      if (short) return FlowTextUtils.messageLocal(short.itemID ? '所需道具不足' : '所需资源不足');
    }
    // Begun before the redraw, so that btnRoll is already disabled in it and a second tap ends at
    // the check above.
    this.#rest.begin();
    this.#ask(work.roll);
    this.Redraw();
  }
  #keep() {
    const { rune, work } = this;
    if (!rune || !work) return;
    // Under REFINE the decision went out with the roll, so saving only keeps what came of it.
    if (!this.#decides || work === REFINE) this.#ask(work.keep);
    else if (this.#mayDecide(rune, work)) this.#ask(work.chosen?.optype ?? 0);
  }
  #ask(optype: number) {
    const { rune, work } = this;
    const book = MgrBook.getMe();
    if (!rune || !work) return;
    const { onlyid: amuletonlyid } = rune;
    const cardonlyid = book.wearer(amuletonlyid)?.OnlyID ?? 0;
    // The choices go along only with the request that is meant for them, not when an outcome is
    // kept under another optype.
    const decides = this.#decides && optype === work.chosen?.optype;
    // Attributes go by type and skills by index, in one list: types 3 and 8 give 3, 8. Gaps are
    // left out.
    const customAttrIndex = decides ? [...this.#attrs.flatMap((attr) => attr?.type ?? []), ...this.#skills.map(({ index }) => index)] : [];
    // One field with two meanings: under REFINE it says that the player decides, elsewhere that
    // the super recast is ticked.
    const usesuperitem = work === REFINE ? decides : this.#super;
    sendOnce(
      Cmd.recastRune,
      { optype, cardonlyid, amuletonlyid, inbag: book.exitBag(amuletonlyid), usesuperitem, customAttrIndex },
      `rune ${amuletonlyid}`,
    );
  }
}
