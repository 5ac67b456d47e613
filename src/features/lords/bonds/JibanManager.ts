// The page with the bonds: the lord amid the places for his heroes.
import type { Id } from '#gen/net';
import { type TblJiban, TblJibanZhu } from '#gen/tables';
import { zhugongjibanUI } from '#gen/ui';
import {
  AttrKind,
  type AttrPair,
  Cmd,
  cell,
  type EntityCard,
  EntityLeadroleMgr,
  FlowTextUtils,
  FunctionID,
  HeroPicker,
  isUnlocked,
  LT,
  mayEnter,
  once,
  Poser,
  raise,
  row,
  rows,
  sendOnce,
  TabPage,
  takeGold,
} from '#kit';
import { LordTab } from '../LordPage.ts';
import { activeLords, isActive, LORDS, lordOf, Shown } from '../lords.ts';
import { betterBond, bindBonds, bondOf, CRYSTAL, canBind, closedBy, FIRST, Finished, lord, places, suits } from './bonds.ts';
import { JibanAttrPreview } from './JibanAttrPreview.ts';

/**
 * A place without a hero is free when `lock` is false and closed when it is true; `open` is set in
 * both cases, so that a closed place can tell its reason.
 */
interface Slot {
  hero: EntityCard | undefined;
  lock: boolean;
  open(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    JibanSlotCell: Slot | undefined;
  }
}
/** What the kinds of bonds are called. */
const KINDS = ['同心', '并肩', '生死'];
/** So many places stand around the lord, though some may be for later. */
const SHOWN = 6;

export class JibanManager extends TabPage<zhugongjibanUI> {
  static getMe = once(() => new JibanManager(zhugongjibanUI, { father: 's_LordFrame', box: 'boxContent', index: LordTab.Bonds }));
  #poser: Poser | undefined;

  override on = this.msgs({
    '3.251': ({ infos }) => {
      const { places: finished } = Finished.getMe();
      // The message carries the whole set, so the old one goes first: a place that it no longer
      // names closes again. The key, kind and position with a space between, must stay the same as
      // the one `Finished.has` builds.
      finished.clear();
      for (const { id, cnt } of infos) finished.add(`${id} ${cnt}`);
      this.#changed();
    },
    '3.250': ({ errcode, lordindex, lordtietype, lordtiepos, cardonlyid }) => {
      // On an error the bond stays as it was, and nothing is redrawn.
      if (errcode) return FlowTextUtils.StrErr('3.250', errcode);
      // The bond is changed before the event is raised, so that whoever hears it reads the new
      // state.
      EntityLeadroleMgr.getMe().findEntity(lordindex)?.jiban.place(lordtietype, lordtiepos, cardonlyid);
      raise('cardrefresh', { onlyid: cardonlyid });
      this.#changed();
    },
    '3.27': () => this.#changed(),
    bagRefresh: () => this.#changed(),
    UIE_ConInited: () => this.ChkRD(),
  });
  override MgrInit() {
    bindBonds();
  }
  override get offered() {
    return activeLords().length > 0 && isUnlocked(FunctionID.FID_zhugongjiban);
  }
  /**
   * Unlike `offered`, which decides silently, this tells the player what is missing.
   */
  override CanOpen() {
    if (!activeLords().length) FlowTextUtils.messageLocal('请先激活主公');
    return activeLords().length > 0 && mayEnter(FunctionID.FID_zhugongjiban);
  }
  /** Whom the window is to show. */
  setWaitOpenLeadroleId(id: number) {
    Shown.getMe().lord = id;
  }
  /** The lord at whose side a hero stands, 0 for none. */
  getLordByCoid(hero: Id) {
    // Inactive lords are passed over, and the first one who has the hero is taken. The hero counts
    // as bound just when his place has a row and is open, so a place that is closed gives 0 though
    // he is still in it.
    const found = LORDS.map(lordOf).find((he) => isActive(he) && he.jiban.getTheHeroByOnlyid(hero));
    const there = found?.jiban.getTheHeroByOnlyid(hero);
    const place = there && row(TblJibanZhu, { type: there.type, pos: there.pos });
    return found && place && !closedBy(place) ? found.index : 0;
  }
  isLeaderJiban(hero: Id) {
    return this.getLordByCoid(hero) !== 0;
  }
  /** Has a hero leave all bonds, for screens that need him. */
  reqTakeoffAll(hero: Id) {
    // Goes through the places of all kinds, not just the kind on show, and sends a request for the
    // one where he stands. The bond itself changes when the answer comes.
    for (const place of rows(TblJibanZhu)) if (lord().jiban.getTheHero(place)?.cardonlyid === hero) put(place, 0);
  }
  #changed() {
    this.later(() => {
      this.ChkRD();
      this.Redraw();
    });
  }
  override ChkRD() {
    this.dot(this.offered && canBind(), 'LeadroleJiban');
  }

  #open(place: TblJibanZhu | undefined) {
    // The order of the checks matters: a position without a row has nothing to ask about, a closed
    // place tells its reason even if a hero is in it, a free one goes straight to the picker, and
    // a filled one shows the preview.
    const reason = place && closedBy(place);
    const there = place && lord().jiban.getTheHero(place)?.toEntityCard();
    if (!place) return FlowTextUtils.messageLocal('敬请期待#102119');
    if (reason) return FlowTextUtils.message(reason);
    if (!there) return this.#choose(place);
    JibanAttrPreview.getMe().open({
      hero: there,
      type: place.type,
      change: () => this.#choose(place),
      leave: () => put(place, 0),
    });
  }
  /**
   * Serves free places and replacement alike, as a new hero simply overwrites the one who is
   * there.
   */
  #choose(place: TblJibanZhu) {
    const gives = (hero: EntityCard) => {
      // Looks for the next star that has a row for this kind. For a hero of 5 stars the first line
      // tells what he gives now and the second begins with 6星; at his highest row the second line
      // is filtered out.
      const next = betterBond(hero, place.type);
      const more = next?.card && `${LT('&0&星#100030', next.card.star)}　${words(next.bond)}`;
      return [words(bondOf(hero, place.type)), more].filter(Boolean).join('\n');
    };
    // The request is sent from the callback of `takeGold`, not at once. The tie to the crystal is
    // ignored here just as `canBind` ignores it, so the red dot and the picker agree on who is
    // free.
    HeroPicker.getMe().pick(
      suits(place),
      (hero) => hero && takeGold(hero.StarCost, () => put(place, hero.OnlyID)),
      (hero) => (hero ? gives(hero) : LT('请先选择英雄#100029')),
      { best: true, ignore: () => CRYSTAL },
    );
  }
  override InitLay() {
    this.#poser = new Poser(this.ui.boxModel);
    // Kinds count from 0, so the highest one plus 1 is their number. The extra 0 keeps an empty
    // table at one kind, where `Math.max` of nothing would be minus infinity. A fourth kind has no
    // name of its own and becomes 羁绊4.
    const kinds = 1 + Math.max(0, ...rows(TblJibanZhu).map(({ type }) => type));
    this.ui.jibanType.labels = Array.from({ length: kinds }, (_, n) => KINDS[n] ?? `羁绊${n + 1}`);
    this.ui.jibanType.selectHandler = () => this.Redraw();
  }
  override BeforeTurnOn() {
    this.ui.jibanType.selectedIndex = 0;
  }
  override DrawUI() {
    const { ui } = this;
    const { tblChar: tpl, jiban } = lord();
    const rowsOf = places(ui.jibanType.selectedIndex);
    // True asks for what the lords gain, false for what the heroes under them gain.
    const [his, theirs] = [true, false].map((side) => jiban.getLeadroleAttrAdd(side));
    this.#poser?.show(String(tpl?.uiModelC ?? ''), tpl?.uiModelW);
    ui.leadroleName.text = tpl?.name ?? '';
    ui.leadroleLocation.text = tpl?.desc ?? '';
    // At least six slots are built, and more if a row lies further out: a highest position of 7
    // makes eight. Positions without a row stay in the list as locked ones, so that the index
    // remains the position.
    const slots = Array.from({ length: Math.max(SHOWN, ...rowsOf.map(({ pos }) => pos + 1)) }, (_, pos) => {
      const place = rowsOf.find((one) => one.pos === pos);
      return {
        hero: place && jiban.getTheHero(place)?.toEntityCard(),
        lock: !place || closedBy(place) !== undefined,
        open: () => this.#open(place),
      };
    });
    // Positions 0, 2 and 4 stand on the left, 1, 3 and 5 on the right; cell 0 on the right is
    // therefore position 1.
    ui.listLeft.array = slots.filter((_, pos) => pos % 2 === 0);
    ui.listRight.array = slots.filter((_, pos) => pos % 2 === 1);
    ui.lstLeadroleAttrAdd.array = his!;
    ui.labNoneLeadrole.visible = !his!.length;
    ui.lstHeroAttrAdd.array = theirs!;
    ui.labNoneHero.visible = !theirs!.length;
  }
}
/**
 * An id of 0 empties the place. The request always names the first lord, since the bonds are kept
 * at his side.
 */
const put = ({ type: lordtietype, pos: lordtiepos }: { type: number; pos: number }, cardonlyid: Id) =>
  sendOnce(Cmd.placeInBond, { lordindex: FIRST, lordtietype, lordtiepos, cardonlyid });
const told = (attrs: readonly AttrPair[] = []) => attrs.map(({ type, value }) => AttrKind.GetAttrShowDesc(type, value, '+')).join(' ');
const words = (bond: TblJiban | undefined) => bond && `主公：${told(bond.attrLeadrole)}　全队：${told(bond.attrCard)}`;

cell('JibanSlotCell', (k, slot, self) => {
  const { hero, lock, open } = slot;
  k.head.visible = hero !== undefined;
  k.head.dataSource = hero?.LB;
  // The head lets taps through, so that they reach the cell and its `open`.
  k.head.mouseEnabled = false;
  k.level.text = String(hero?.Lev ?? '');
  k.labName.text = hero?.Name ?? (lock ? '' : '选择英雄');
  k.lock.visible = lock;
  k.add.visible = !lock && !hero;
  self.tap = open;
});
