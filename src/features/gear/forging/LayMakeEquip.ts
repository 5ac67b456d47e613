// The forge: what the heroes of the line-up wear is strengthened, or devours other pieces.
import type { CmdIn, Id } from '#gen/net';
import { combine5UI } from '#gen/ui';
import {
  askReturns,
  cell,
  type EntityCard,
  EntityCardMgr,
  type EntityItem,
  GlobalRef,
  hintDots,
  isDivine,
  notYet,
  once,
  QualityDefine,
  richText,
  sendNext,
  showDesc,
  showHero,
  showIcon,
  TabPage,
  TipBox,
} from '#kit';
import { levelStars } from '../levelStars.ts';
import { findPiece } from '../pieces.ts';
import { fighters } from './BookCombine.ts';
import {
  breakable,
  canInten,
  feedable,
  levelRows,
  levelWords,
  operate,
  ordinary,
  priceOf,
  Reset,
  Strengthen,
  stepOf,
  weakest,
} from './forge.ts';
import { Infusion, NONE } from './Infusion.ts';

/** A try that failed also tells the piece's levels. */
const TOLD = [0, 18, 21, 22];
const INFUSE = 1;
/**
 * Also the places asked of getEquip, and the positions in KINDS; ordinary in forge.ts draws the
 * same line by an index below 4.
 */
const PLACES = [0, 1, 2, 3];
/** What is worn in each of them. */
const KINDS = ['武器', '衣服', '鞋子', '头盔'];
/** Milliseconds between two steps of the quick way. */
const STEP = 100;
/** An answer that stays out for so long ends it. */
const PATIENCE = 5000;

interface Smith {
  hero: EntityCard;
  dot: boolean;
}
interface Place {
  index: number;
  hero: EntityCard;
  equip: EntityItem | undefined;
  /** There is nothing to do here with such a piece. */
  dull: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    CardMakeEquip: Smith;
    EquipComBox2: Place;
    RTBCirleEQ: EntityItem;
  }
}
cell('CardMakeEquip', (k, { hero, dot }, self) => {
  showHero({ ...k, level: k.level }, hero, self);
  k.icon.tap = undefined; // the row is chosen
  k.dot.visible = dot;
});
cell('EquipComBox2', (k, { index, hero, equip, dull }) => {
  const icon = showIcon(k.ctn, equip);
  // Without this the icon would take the touch that is meant to select the row.
  if (icon) icon.mouseEnabled = false;
  k.ctn.awaits = equip ? '' : (KINDS[index] ?? '');
  k.ctn.gray = dull;
  k.btnChange.label = equip ? '更换' : '穿戴';
  k.btnChange.tap = () => GlobalRef.LayEquipChange.open({ index, equip, cardid: hero.CardID, owner: hero.OnlyID });
});
cell('RTBCirleEQ', (k, item) => {
  const { name = '', quality = -1 } = item.baseInfo ?? {};
  const icon = showIcon(k.ctn, item, { circleBg: true });
  if (icon) icon.tap = () => GlobalRef.EquipTipTuPo.Open(item);
  k.name.text = name + levelWords(item);
  k.name.color = QualityDefine.GetColorBigIn(quality);
});

/**
 * Holds little of its own: DrawUI works out the list of heroes, the chosen one and the four places
 * afresh from the managers, then #drawPiece fills both halves for the selected place. The tab
 * decides what counts as useful, and Infusion reads the piece through the page itself.
 */
export class LayMakeEquip extends TabPage<combine5UI> {
  static getMe = once(() => new LayMakeEquip(combine5UI, { father: 's_CombineMgr', box: 'boxStage', index: 3 }));
  #hero: Id = 0;
  /** Whoever has been brought here is listed, too. */
  #guest: Id = 0;
  /** The deputies of the line-up are listed, not the heroes themselves. */
  #deputies = false;
  /** The quick way goes on, for the hero who is shown: whoever turns to something else ends it. */
  #running = false;
  readonly #infusion = new Infusion(this);

  /**
   * Heard while the page is closed, too, because the levels of the piece must be written down
   * either way; #answered stops short of the screen if the page is not open.
   */
  override on = this.msgs({ '3.180': (b) => this.#answered(b) });
  override onOpen = this.whileOpen({
    '3.19': ({ nErrorCode, btPos }) => {
      if (!nErrorCode) this.ui.listEquip.selectedIndex = btPos;
      this.Redraw();
    },
    '3.16': () => this.Redraw(),
    '3.28': () => this.Redraw(),
    '2.6:3.140': () => this.#infusion.done(),
    ownedChanged: () => this.Redraw(),
  });
  override tap = this.taps({
    btnUp: () => this.piece && operate(this.piece, Strengthen),
    btnQuickUp: () => TipBox.STip(richText('确定消耗材料一键强化该英雄的装备吗？'), () => this.quickUp()),
    btnReset1: () => this.#reset(),
    reinforce: () => {
      const hero = EntityCardMgr.getMe().getCard(this.CardOid);
      if (hero) GlobalRef.ReinMaster.open(hero);
      else notYet('强化大师');
    },
    btnGrade: () => this.piece && GlobalRef.TipEquipGrade.open(this.piece),
    btnHeroSwitch: () => {
      this.#deputies = !this.#deputies;
      this.#stop();
    },
    btnRule: () =>
      showDesc(
        this.ui.tabChange.selectedIndex === INFUSE
          ? '选择同部位的装备作为材料，可提升神兵的铸灵进度；进度满后可突破为更高阶的神兵。'
          : '消耗材料可提升装备强化等级，重置后返还材料，属性保留历史最高等级。',
      ),
    btnfixsoul: () => this.#infusion.choose(),
    btnbreak: () => this.#infusion.go(),
  });

  /** Opens with a hero chosen, who need not stand in the line-up. */
  openFor(hero: Id) {
    // Both are set before anything is drawn: the guest gets a place in the list, the hero gets the
    // selection. Closed clears them, so the next plain visit chooses for itself.
    this.#guest = this.#hero = hero;
    this.#stop();
    return this.TurnOn();
  }
  get CardOid() {
    return this.#hero;
  }
  /**
   * Undefined when the selected place is empty; the taps and Infusion check for that.
   */
  get piece() {
    return this.ui.listEquip.selectedItem?.equip;
  }
  override InitLay() {
    const { tabChange, listHero, listEquip, tipleft, tipright } = this.ui;
    tabChange.selectHandler = () => this.#stop();
    listHero.selectHandler = (index) => {
      const hero = listHero.array[index]?.hero.OnlyID ?? 0;
      // DrawUI sets #hero before the list's index, so a selection made by a redraw ends here.
      // Without this it would stop the quick way and draw again.
      if (hero === this.#hero) return;
      this.#hero = hero;
      this.#stop();
    };
    hintDots(listHero, ({ dot }) => dot, tipright, tipleft);
    listEquip.selectHandler = () => this.#drawPiece();
  }
  /**
   * The hero is not touched here, or openFor would lose the one it was given.
   */
  override BeforeTurnOn() {
    this.ui.tabChange.selectedIndex = 0;
    this.#deputies = false;
    this.#infusion.begin();
  }
  override Closed() {
    this.#running = false;
    this.#hero = this.#guest = 0;
  }
  override DrawUI() {
    const { ui } = this;
    const soul = ui.tabChange.selectedIndex === INFUSE;
    const useful = (piece: EntityItem) => (soul ? feedable(piece) || breakable(piece) : canInten(piece));
    const all = [...fighters(), ...GlobalRef.s_FormationMgr.GetAssistsInType(0)];
    const deputies = all.flatMap(({ sisCards }) => sisCards.flatMap(({ itemid }) => EntityCardMgr.getMe().getCard(itemid) ?? []));
    const guest = EntityCardMgr.getMe().getCard(this.#guest);
    // Deputies are shown if they are asked for and there are some, otherwise the line-up, with the
    // guest in front if he is not in it. The identity of the array then tells the label below
    // which list it is.
    const listed = this.#deputies && deputies.length ? deputies : guest && !all.includes(guest) ? [guest, ...all] : all;
    const heroes = listed.map((hero) => ({ hero, dot: ordinary(hero.OnlyID).some(useful) }));
    const wears = ({ hero }: (typeof heroes)[number]) => ordinary(hero.OnlyID).length > 0;
    // Whoever was chosen stays, as long as he is listed; then comes the first with something to
    // improve, then the first who wears anything, and at last the top of the list.
    const chosen = heroes.find(({ hero }) => hero.OnlyID === this.#hero) ?? heroes.find(({ dot }) => dot) ?? heroes.find(wears);
    const index = chosen ? heroes.indexOf(chosen) : 0;
    const hero = heroes[index]?.hero;
    // Written back before the lists are filled, since #drawLevels and the select handler go by it.
    this.#hero = hero?.OnlyID ?? 0;
    ui.btnHeroSwitch.visible = deputies.length > 0;
    ui.btnHeroSwitch.label = listed === deputies ? '英雄' : '副将';
    ui.listHero.array = heroes;
    ui.listHero.selectedIndex = index;
    ui.listEquip.array = hero
      ? PLACES.map((place) => {
          const equip = GlobalRef.s_CEquipMgr.getEquip(hero.OnlyID, place);
          return { index: place, hero, equip, dull: Boolean(equip && !(soul ? equip.equipInfo?.topLimit : stepOf(equip))) };
        })
      : [];
    if (ui.listEquip.selectedIndex < 0) ui.listEquip.selectedIndex = 0;
    ui.boxEquipUP.visible = !soul;
    ui.boxZhuL.visible = soul;
    this.#drawPiece();
  }
  /**
   * Draws both halves, whichever tab is in front. A tap on a place comes here without rebuilding
   * the lists, so the dots stay as they were.
   */
  #drawPiece() {
    const { ui, piece } = this;
    ui.boxEqInfo.dataSource = piece;
    ui.btnGrade.visible = Boolean(piece && !isDivine(piece) && piece.equipInfo?.tupoDstEquipId);
    this.#drawLevels(piece);
    this.#infusion.draw(piece);
  }
  #drawLevels(piece: EntityItem | undefined) {
    const { ui } = this;
    // Three cases: no step for an empty place or a piece that cannot be strengthened, a step
    // without next at the top level, and a step with both.
    const step = piece && stepOf(piece);
    const price = piece ? priceOf(piece) : [];
    ui.listLev.visible = ui.listAttrs.visible = ui.boxCost.visible = Boolean(step);
    ui.labCost2.visible = !step;
    ui.labCost2.text = piece ? '该装备无法强化' : NONE;
    ui.labCost.visible = Boolean(step && !step.next);
    ui.boxCost.visible = price.length > 0;
    [ui.boxCost1.dataSource, ui.boxCost2.dataSource] = price;
    ui.btnReset1.disabled = this.#running || !piece?.swlev;
    ui.btnUp.disabled = this.#running || !step?.next;
    ui.tipUp.visible = !ui.btnUp.disabled && Boolean(piece && canInten(piece));
    const last = weakest(ordinary(this.#hero));
    ui.btnQuickUp.disabled = this.#running || !last;
    ui.tipQuickUp.visible = !ui.btnQuickUp.disabled && Boolean(last && canInten(last));
    if (!piece || !step) return;
    ui.listLev.array = levelStars(piece.swlev, piece.swhislev);
    ui.listAttrs.array = levelRows(piece);
  }
  /**
   * The returns listed are those of the level that the piece has now; the request goes out once he
   * agrees.
   */
  #reset() {
    const { piece } = this;
    if (piece)
      askReturns({ words: richText('重置后强化等级归零，并返还以下道具，确定重置吗？'), items: stepOf(piece)?.now.backItem ?? [] }, () =>
        operate(piece, Reset),
      );
  }
  /** Strengthens whatever is lowest, again and again, until the server refuses or nothing is left to do. */
  quickUp() {
    // With affordable pieces at +3, +1 and +2 the one at +1 is next. If none can be paid for,
    // weakest still names one, and the server's refusal ends the run.
    const piece = weakest(ordinary(this.#hero));
    this.#running = piece !== undefined;
    if (piece) {
      operate(piece, Strengthen, sendNext);
      // The wait for an answer and the pause before the next step share the name 'quick', so that
      // #stop can clear either.
      this.untilClosed.once(PATIENCE, () => this.#stop(), 'quick');
    }
    this.Redraw();
  }
  #stop() {
    this.#running = false;
    this.untilClosed.clear('quick');
    this.Redraw();
  }
  #answered({ thecode, optype, itemonlyid, itemintenlev, itemhistoplev, itemnewbaseid }: CmdIn['3.180']) {
    const piece = findPiece(itemonlyid);
    if (piece && TOLD.includes(thecode)) {
      // Strengthening and reset change the levels and keep the base id; anything else brings a new
      // base id and leaves the levels alone.
      if (optype === Strengthen || optype === Reset) [piece.swlev, piece.swhislev] = [itemintenlev, itemhistoplev];
      else piece.dwBaseId = itemnewbaseid;
      GlobalRef.MgrHeroLay.refresh();
    }
    if (!this.isOpen) return;
    if (!thecode && optype === Strengthen) this.untilClosed.effect(this.ui.EffboxOnce, 11120, 'texiao2');
    const isStep = this.#running && optype === Strengthen; // he may break a piece through meanwhile
    // The loop closes here: an answer of 0 calls quickUp again after 100 milliseconds, while any
    // other code ends it, also that of a failed try.
    if (isStep && !thecode) this.untilClosed.once(STEP, () => this.quickUp(), 'quick');
    else if (isStep) this.#stop();
    this.Redraw();
  }
}
