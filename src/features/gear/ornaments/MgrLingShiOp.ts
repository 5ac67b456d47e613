// The workshop for the ornaments that a hero wears. What refining and identifying bring waits on the server until the player keeps it.
import type { CardLingShi, CmdIn, Id } from '#gen/net';
import { TblItem } from '#gen/tables';
import { lingshiduanzaUI } from '#gen/ui';
import {
  askCost,
  Cmd,
  cell,
  costOf,
  countStanding,
  EntityCardMgr,
  EntityItem,
  FlowTextUtils,
  GlobalRef,
  greyWhileAsked,
  LT,
  MgrCmn,
  type Ornament,
  once,
  richText,
  row,
  sendOnce,
  showDesc,
  showIcon,
} from '#kit';
import { levelStars } from '../levelStars.ts';
import { CanForge, canInten, canUpgrade, heroInWork, itemOf, nextKind, PLACES } from './ornaments.ts';
import { extras, IDENTIFY, REFINE, RISE, UPGRADE, WORKS, waits } from './works.ts';

/** No attribute is locked. */
const NONE = -1;
/** Milliseconds until the first row of a result is told, and between rows. */
const SETTLE: Record<number, readonly [first: number, gap: number]> = { [REFINE.optype]: [800, 200], [IDENTIFY.optype]: [800, 500] };
/** What plays on the ornament. */
const EFFECTS: Record<number, readonly [number, string]> = {
  [UPGRADE.optype]: [11142, 'texiao1'],
  1: [11097, 'texiao2'],
  2: [11141, 'animation'],
};
const REVEAL = 11140;

interface Slot {
  index: number;
  info?: Ornament | undefined;
  dot: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    LSequipCell: Slot;
    LSmakecell: { item: EntityItem; level: number };
  }
}
cell('LSequipCell', (k, { index, info, dot }) => {
  const icon = showIcon(k.ctn, info?.data);
  if (icon) icon.mouseEnabled = false;
  k.intenLev.text = info?.intenlv ? `+${info.intenlv}` : '';
  k.tip.visible = dot;
  k.btnChange.label = info ? '更换' : '穿戴';
  k.btnChange.tap = () => GlobalRef.s_Lingshichange.open({ index, equip: info });
});
cell('LSmakecell', (k, { item, level }) => {
  const icon = showIcon(k.ctn, item);
  if (icon) icon.mouseEnabled = false;
  k.name.text = (item.baseInfo?.name ?? '') + (level ? `+${level}` : '');
});

/**
 * A tap goes through #go, which may put a question first, to #ask, which sends it. The server
 * answers with 3.159, where #changed puts the new ornament into the hero's data, and with 3.169,
 * where #answered redraws and #celebrate reveals the rows. What is shown is read afresh from the
 * hero at each redraw, so of the ornament itself only its id is kept here.
 */
export class MgrLingShiOp extends MgrCmn<lingshiduanzaUI> {
  static getMe = once(() => new MgrLingShiOp(lingshiduanzaUI));
  override cfg = { free: true };
  #hero: Id = 0;
  #stone: Id = 0;
  /**
   * Row of the attribute that refining leaves alone. Being a row number it means nothing for
   * another ornament, so choosing another one clears it.
   */
  #lock = NONE;
  /** The rows that rose by far at the last identifying of each ornament, until that is kept. */
  readonly #struck = new Map<Id, readonly number[]>();
  /** Ticked in the question whether a waiting result may go. */
  readonly #calm = { [REFINE.optype]: { val: false }, [IDENTIFY.optype]: { val: false } };
  override on = this.msgs({
    '3.159': ({ ls }) => ls && this.#changed(ls),
    '3.169': (b) => this.#answered(b),
  });
  override onOpen = this.whileOpen({
    itemCmdUpdateBagItem: () => this.Redraw(),
    '3.46': () => this.Redraw(),
    '2.6:3.166': () => this.Redraw(),
  });
  override tap = this.taps({
    btnRule: () => showDesc(this.work.rule),
    btnUpgrade: () => this.#go(),
    BtnSave: () => {
      this.#lock = NONE;
      if (this.work.keep) this.#ask(this.work.keep);
    },
  });

  open({ info, cardonlyid }: { info: { onlyid: Id }; cardonlyid?: Id }) {
    this.#hero = cardonlyid || (heroInWork()?.OnlyID ?? 0);
    this.#stone = info.onlyid;
    return this.TurnOn();
  }
  get hero() {
    return EntityCardMgr.getMe().getCard(this.#hero);
  }
  /** What is worked on; without it the next one that he wears. */
  get stone() {
    // Falls back to the first worn one when the remembered id is gone, and is undefined when the
    // hero is unknown or wears nothing; DrawUI then closes the window.
    const worn = this.hero?.lsitms ?? [];
    return worn.find(({ onlyid }) => onlyid === this.#stone) ?? worn[0];
  }
  get work() {
    return WORKS[Math.max(0, this.ui.tabStrong.selectedIndex)] ?? WORKS[0];
  }
  override MgrInit() {
    const all = () => EntityCardMgr.getMe().Cards.flatMap(({ lsitms }) => lsitms);
    // Counts ornaments, not results: one with both a refining and an identifying waiting counts
    // once.
    countStanding(() => String(all().filter((stone) => WORKS.some((work) => waits(stone, work))).length));
  }
  override InitLay() {
    const { tabStrong, listCost } = this.ui;
    tabStrong.selectHandler = () => this.Redraw();
    listCost.selectHandler = (index) => {
      const { info } = listCost.array[index] ?? {};
      // An empty place has no info, so #stone stays, and the Redraw puts the selection back on it.
      // Tapping the same ornament again keeps the lock.
      if (info && info.onlyid !== this.#stone) [this.#stone, this.#lock] = [info.onlyid, NONE];
      this.Redraw();
    };
  }
  override BeforeTurnOn() {
    this.ui.tabStrong.selectedIndex = 0;
    this.#lock = NONE;
  }
  override DrawUI() {
    const { ui, hero, stone, work } = this;
    const next = work === UPGRADE && stone ? nextKind(stone) : undefined;
    if (!hero || !stone) return this.TurnOff();
    const slots = PLACES.map((index) => ({ index, info: hero.lsitms.find(({ pos }) => pos === index) }));
    ui.listCost.array = slots.map((slot) => ({ ...slot, dot: slot.info !== undefined && CanForge(hero, slot.info) }));
    // Uses pos as list position, which holds as long as PLACES runs 0, 1, 2 and so on.
    ui.listCost.selectedIndex = stone.pos;
    ui.tip1.visible = canInten(stone);
    ui.tip4.visible = canUpgrade(hero, stone);
    ui.boxItem.dataSource = { item: itemOf(stone), level: stone.intenlv };
    ui.boxItem.x = next ? 81 : 231;
    ui.imgTo.visible = next !== undefined;
    ui.NewEquip.dataSource = next && { item: new EntityItem(next.index), level: stone.intenlv };
    ui.listLev.visible = this.work === WORKS[0];
    ui.listLev.array = levelStars(stone.intenlv);
    this.#drawWork(stone);
  }
  #drawWork(stone: Ornament) {
    const { ui, work } = this;
    const ready = waits(stone, work);
    // Rows from this number on get no lock, and outside refining it is 0, so no row has one.
    const present = work === REFINE ? extras(stone).length : 0;
    // The price can depend on whether an attribute is locked. No price means that nothing is left
    // to do: the button is disabled and labFull shown.
    const price = (work.price(stone, this.#lock !== NONE) ?? []).map(costOf);
    const struck = (work === IDENTIFY && this.#struck.get(stone.onlyid)) || [];
    [ui.labNow.text, ui.labNew.text] = work.heads ?? ['当前', `${work.verb}后`];
    ui.listAttrs.array = work.turns(stone).map((turn, n) => ({
      ...turn,
      ...(struck.includes(n) && turn.mark === RISE && { mark: 'jt_up2.png' }),
      ...(n < present && { lock: { on: n === this.#lock, tap: () => this.#toggle(n) } }),
    }));
    // A celebration sets these to alpha 0; without this line, closing the window before the reveal
    // is over could leave rows unseen at the next opening.
    for (const { ui: row } of ui.listAttrs.cells) row.next.alpha = 1;
    ui.boxCost.dataSource = price;
    ui.labFull.visible = !price.length;
    ui.labFull.text = work.full ?? LT('已满级#100528');
    // The key is the one that #ask sends under, so both buttons go grey while a request for this
    // ornament is under way, whichever work it was for.
    greyWhileAsked(`ornament ${stone.onlyid}`, ui.btnUpgrade, ui.BtnSave);
    ui.btnUpgrade.label = work.verb;
    ui.btnUpgrade.disabled = !price.length;
    // Undoes what #celebrate disabled; the Redraw at the end of the reveal relies on it.
    ui.BtnSave.disabled = false;
    ui.BtnSave.visible = ready;
  }
  /** At most one attribute stays as it is. */
  #toggle(place: number) {
    this.#lock = this.#lock === place ? NONE : place;
    this.Redraw();
  }
  #go() {
    const { work, stone, hero } = this;
    const question =
      work === REFINE ? '当前洗练结果尚未保存，继续洗练将被覆盖，是否继续？' : '当前鉴定结果尚未保存，继续鉴定将被覆盖，是否继续？';
    if (!stone || !hero) return;
    if (work === UPGRADE && hero.Star < (nextKind(stone)?.drawstar ?? 0)) return FlowTextUtils.messageLocal('英雄星级不足，无法升级该灵饰');
    if (!waits(stone, work)) return this.#ask(work.optype);
    // A waiting result would be overwritten, hence the question. #calm has entries for refining
    // and identifying alone, so waits must not be true for another work.
    askCost({ desc: richText(question), tipDesc: LT('本次登录不再提示'), skip: this.#calm[work.optype]! }, () => this.#ask(work.optype));
  }
  #ask(optype: number) {
    const { onlyid: lsoid = 0 } = this.stone ?? {};
    // Refining alone carries the lock; keeping and the other works send -1.
    const parm = optype === REFINE.optype ? this.#lock : NONE;
    sendOnce(Cmd.ornament, { optype, cardoid: this.#hero, lsoid, parm }, `ornament ${lsoid}`);
  }
  /** The server names the ornament alone: whoever wears it has it changed, else it is the one in work under another id. */
  #changed(told: CardLingShi) {
    const heroes = EntityCardMgr.getMe();
    const owner = heroes.Cards.find(({ lsitms }) => lsitms.some(({ onlyid }) => onlyid === told.onlyid));
    const hero = owner ?? this.hero;
    // Which entry to replace. If 5 is in work and the server tells of 9, which nobody wears, 5
    // gives way to 9, and #stone follows to 9 so that the window stays on it.
    const id = owner ? told.onlyid : this.stone?.onlyid;
    if (!hero) return;
    heroes.CardUpdate(hero, { ...hero.Data, lsitms: (hero.Data.lsitms ?? []).map((worn) => (worn.onlyid === id ? told : worn)) });
    if (id === this.#stone) this.#stone = told.onlyid;
    GlobalRef.MgrHeroLay.refresh();
  }
  #answered({ thecode, lackitemid, bighited, query }: CmdIn['3.169']) {
    const { optype = -1, lsoid = 0 } = query ?? {};
    if (lackitemid) FlowTextUtils.message((row(TblItem, lackitemid)?.name ?? '') + LT('不足'));
    else if (!bighited.length) FlowTextUtils.StrErr('3.169', thecode);
    if (optype === REFINE.keep || optype === IDENTIFY.keep) this.#struck.delete(lsoid);
    // The rows are kept as #drawWork counts them, from 0, and an idx lies one behind: a hit with
    // idx 1 marks row 2.
    if (!thecode && optype === IDENTIFY.optype)
      this.#struck.set(
        lsoid,
        bighited.map(({ bigrandtype, idx }) => (bigrandtype ? idx + 1 : 0)),
      );
    // Comes before #celebrate: it draws the new rows at full alpha and enables the buttons, and
    // the celebration then hides and disables them.
    this.Redraw();
    if (!thecode && this.isOpen && optype === this.work.optype) this.#celebrate(optype);
  }
  #celebrate(optype: number) {
    const { boxItem, listAttrs, btnUpgrade, BtnSave } = this.ui;
    const [effect, motion] = EFFECTS[optype] ?? [];
    const [first, gap] = SETTLE[optype] ?? [];
    if (effect) this.untilClosed.effect(boxItem, effect, motion);
    if (first === undefined || gap === undefined) return;
    const rows = listAttrs.cells.filter(({ visible }) => visible);
    btnUpgrade.disabled = BtnSave.disabled = true; // nobody keeps or overwrites what he has not seen
    // Three rows of a refining: effects at 800, 1000 and 1200, each row seen 300 later, the last
    // at 1500. This timer also falls at 1500, and its Redraw enables the buttons again.
    this.untilClosed.once(first + gap * (rows.length - 1) + 300, () => this.Redraw(), 'revealed');
    for (const [n, { ui }] of rows.entries()) {
      ui.next.alpha = 0;
      this.untilClosed.once(first + gap * n, () => this.untilClosed.effect(ui.next, REVEAL, 'animation'), `effect${n}`);
      this.untilClosed.once(first + gap * n + 300, () => (ui.next.alpha = 1), `reveal${n}`);
    }
  }
}
