// The page of the hero window for the gems in his equipment.
import { baoshixinxiUI } from '#gen/ui';
import {
  AttrKind,
  type EntityCard,
  type EntityItem,
  FlowTextUtils,
  FunctionID,
  GlobalRef,
  HeroPage,
  HeroTab,
  inlaidGem,
  isUnlocked,
  LT,
  leadTo,
  once,
  onlyLent,
  sorted,
  ToLev,
  wornIn,
} from '#kit';
import { gemOf, MgrGemOp } from './MgrGemOp.ts';

/**
 * The equipment slots that have a box on this page. The numbers are also part of the names
 * `boxGem0` to `boxGem3` and of the red dots, so they must stay in step with the layout.
 */
const PLACES = [0, 1, 2, 3] as const;
const HIGHEST = 10;
/** These come first in the list of what the gems give. */
const FIRST = [6, 5, 30, 31];
const SHOP = 4;

/**
 * Draws the four slots with their gems and the sum of what these give, and sets the red dots.
 * Changing a gem is left to the gem tip and the window of fitting gems.
 */
export class MgrGem extends HeroPage<baoshixinxiUI> {
  static getMe = once(() => new MgrGem(baoshixinxiUI, HeroTab.Gem));
  override fun = FunctionID.FID_SysGem;
  /**
   * The four box handlers are built from `PLACES`. `Object.fromEntries` loses the exact keys, so
   * the cast names them again for the type check.
   */
  override tap = this.taps({
    btnAttr: () => this.hero && GlobalRef.LayDetails.ShowMe(this.hero, this.#sum(this.hero)),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(SHOP),
    btnIns: () => leadTo(() => GlobalRef.s_GemIns.TurnOn()),
    ...(Object.fromEntries(PLACES.map((place) => [`boxGem${place}`, () => this.#choose(place)])) as Record<
      `boxGem${0 | 1 | 2 | 3}`,
      () => void
    >),
  });
  get #open() {
    return isUnlocked(FunctionID.FID_SysGem);
  }
  override canDo(hero: EntityCard) {
    return this.ChkGemRD(hero);
  }
  /** Whether a piece could hold a better gem. */
  ChkEquipGem(item: EntityItem | undefined) {
    if (!item?.equipInfo?.inlayGem || !this.#open) return false;
    // An empty place counts as level 0, so any fitting gem of level 1 or more is better. With a
    // gem of level 3 inside, another of level 3 does not count and one of level 4 does. At level
    // 10 the bag is not searched at all.
    const level = item.gems[0]?.gemitemid ? (item.gemTpl?.lev ?? 0) : 0;
    return (
      level < HIGHEST &&
      MgrGemOp.getMe()
        .GetGemBag()
        .some(({ tpl }) => tpl !== undefined && tpl.pos === item.equipInfo?.index && tpl.lev > level)
    );
  }
  ChkGemRD(hero: EntityCard) {
    return PLACES.some((place) => this.ChkEquipGem(wornIn(hero, place)));
  }
  /**
   * Adds up the attributes over the four slots; a slot without a piece or a gem adds nothing, so
   * the result may be empty.
   */
  #sum(hero: EntityCard) {
    return PLACES.reduce(
      (sum, place) => {
        const item = wornIn(hero, place);
        return AttrKind.AddAttrsByArray(sum, (item && inlaidGem(item)?.attrs) ?? []);
      },
      [] as { type: number; value: number }[],
    );
  }
  /**
   * The first case that fits wins: no piece, a piece that takes no gems, a gem to show, and last
   * an empty place to fill. For a hero who is only lent an empty place does nothing.
   */
  #choose(place: number) {
    const item = this.hero && wornIn(this.hero, place);
    const [gem] = item?.gems ?? [];
    if (!item) FlowTextUtils.messageLocal('该部位没有装备');
    else if (!item.equipInfo?.inlayGem) FlowTextUtils.messageLocal('该装备无法镶嵌宝石');
    else if (gem?.gemitemid) GlobalRef.LayGemTip.open(gemOf(gem));
    else if (!onlyLent(this.hero)) GlobalRef.MgrGemChange.Open(item);
  }
  /** What he wears is drawn above, too, and calls for nothing better meanwhile. */
  override Opened() {
    GlobalRef.MgrHeroLay.refresh();
  }
  override Closed() {
    GlobalRef.MgrHeroLay.refresh();
  }
  override Draw(hero: EntityCard) {
    const { ui } = this;
    const sum = this.#sum(hero);
    const levels = [ui.labLev0, ui.labLev1, ui.labLev2, ui.labLev3];
    const slots = [ui.boxEquip0, ui.boxEquip1, ui.boxEquip2, ui.boxEquip3];
    for (const place of PLACES) {
      const equip = wornIn(hero, place);
      // The gem's row is used only if a gem is really inside; otherwise the label falls to the
      // word for inlaying, or to a dash where the piece takes none.
      const gem = equip?.gems[0]?.gemitemid ? equip.gemTpl : undefined;
      slots[place]!.dataSource = { index: place, equip, cardid: hero.CardID };
      levels[place]!.text = gem ? `${gem.typeName}+${gem.lev}` : equip?.equipInfo?.inlayGem ? LT('镶嵌') : '—';
      this.dot(!hero.isTryUse && this.ChkEquipGem(equip), `RedEm_Baoshi${place}`);
    }
    const geared = PLACES.some((place) => wornIn(hero, place));
    ui.labNone.text = geared ? '镶嵌宝石后，英雄获得属性加成' : '先为英雄穿戴装备，再镶嵌宝石';
    ui.labNone.visible = !sum.length;
    ui.listAttrs.visible = sum.length > 0;
    ui.labCP.text = String(AttrKind.GetFightScoreByAttrArray(sum));
    ui.labLevel.text = ToLev(hero.Lev);
    ui.labMaxLev.text = this.capText(hero);
    // Turns the position in `FIRST` into a sort key from 0 to 4. Type 6 is at index 0, and (0 + 5)
    // % 5 is 0; type 31 is at index 3 and gets 3. A type not listed has index -1, so it gets 4 and
    // comes after them.
    ui.listAttrs.array = sorted(
      AttrKind.GetRoundAttrNotSort(sum, true),
      ({ type }) => (FIRST.indexOf(type) + FIRST.length + 1) % (FIRST.length + 1),
    );
  }
}
