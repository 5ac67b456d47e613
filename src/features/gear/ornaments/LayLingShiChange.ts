// The places for ornaments around a hero, and the list of what could go there.
import type { CardLingShi } from '#gen/net';
import { lingshigenghuanUI } from '#gen/ui';
import {
  AttrUtils,
  Cmd,
  cell,
  type EntityCard,
  EntityCardMgr,
  FunctionID,
  GlobalRef,
  LT,
  mayEnter,
  once,
  onlyLent,
  sendOnce,
  showIcon,
  showSlot,
  sorted,
  TipsCmn,
} from '#kit';
import { attrsOf, beats, CanForge, heroInWork, idle, itemOf, kindOf, suits } from './ornaments.ts';

/** As the kind of a request. */
const On = 0;
const Off = 1;
/** What a worn one adds to its hero, with its levels. */
const given = (stone: CardLingShi) => attrsOf(stone).map(({ type, value, QHval }) => ({ type, value: value + QHval }));
declare module '#refs' {
  interface ShownHero {
    lsitms?: readonly CardLingShi[];
  }
}
interface Place {
  index: number;
  /** What is worn there. */
  equip?: CardLingShi | null | undefined;
  cardid?: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTEquipOp3: { info: CardLingShi; hero: EntityCard | undefined; worn: boolean; better: boolean };
  }
}
cell('CardEquipGrid3', (k, { index, info, cardid = 0 }, self) => {
  const hero = heroInWork();
  // True if any idle ornament for this place beats the worn one; an empty place hands undefined to
  // beats.
  const better = hero !== undefined && (idle(hero)[index] ?? []).some((stone) => beats(hero, stone, info));
  const forge = hero !== undefined && info !== undefined && CanForge(hero, info);
  showSlot(k, info?.data, better || forge);
  k.intenLev.text = info?.intenlv ? `+${info.intenlv}` : '';
  // A worn ornament opens its tips. An empty place opens the list of what could go there, but only
  // for a hero in work who is not merely lent.
  self.tap = () => {
    if (!mayEnter(FunctionID.FID_LingShi)) return;
    if (info)
      GlobalRef.LingshiTips.Open({ index, info, infos: info.data, cardid, better, forge }, true, false, cardid, !hero || hero.isTryUse);
    else if (hero && !onlyLent(hero)) LayLingShiChange.getMe().open({ index, cardid });
  };
});
cell('RTEquipOp3', (k, { info, hero, worn, better }) => {
  const item = itemOf(info);
  const icon = showIcon(k.ctn, item);
  const fits = suits(hero, info);
  const ask = (optype: number) =>
    sendOnce(Cmd.wearOrnament, { optype, cardonlyid: hero?.OnlyID ?? 0, itms: [{ itemid: info.onlyid, itemcount: 0 }] });
  if (icon) icon.tap = () => GlobalRef.LingshiTips.Open({ info, infos: item }, false, true, 0, true);
  k.name.text = (item.baseInfo?.name ?? '') + (info.intenlv ? `+${info.intenlv}` : '');
  k.tip.visible = better;
  k.attrs.array = attrsOf(info).filter(({ value }) => value);
  k.use.visible = !worn;
  k.use.disabled = !fits;
  // The button of an ornament that does not suit stays visible but disabled, and names the stars
  // that the hero needs.
  k.use.label = fits ? LT('穿戴') : LT('需&0&星英雄', kindOf(info)?.drawstar ?? 0);
  k.use.tap = () => ask(On);
  k.drop.visible = worn;
  k.drop.tap = () => ask(Off);
});

export class LayLingShiChange extends TipsCmn<lingshigenghuanUI, Place> {
  static getMe = once(() => new LayLingShiChange(lingshigenghuanUI));
  override onOpen = this.whileOpen({ '3.158': () => this.Redraw(), '3.167': () => this.Redraw() });

  override MgrInit() {
    // Two sources for the same sum: here an id is looked up, and an unknown one gives no
    // attributes; the next binding gets the hero's data itself. Both add levels through given, so
    // 100 with a QHval of 20 counts as 120.
    AttrUtils.bindFuncExt('hero', (id) => EntityCardMgr.getMe().getCard(id)?.lsitms.flatMap(given) ?? []);
    AttrUtils.bindFuncExt('shownHero', ({ lsitms = [] }) => lsitms.flatMap(given));
  }
  /** The best for each place, as far as there is something. */
  takeAll() {
    // Takes the first of each place, undefined where nothing is idle, so the position still names
    // the place. Being the best rests on the order in which idle returns them.
    return this.takeAll1().map(([best]) => best);
  }
  takeAll1() {
    return idle(heroInWork()).map((stones) => stones.map((info) => ({ info })));
  }
  override Draw({ index, equip }: Place) {
    const { ui } = this;
    const hero = heroInWork();
    const worn = equip ?? undefined;
    // Keys in falling weight: those that suit the hero come first, then more levels, more stars,
    // the higher baseid. The minus signs turn ascending into descending, and a suitable +0 stands
    // before an unsuitable +9. The worn one is left out, as boxEquip shows it.
    const fitting = sorted(
      (idle(hero)[index] ?? []).filter(({ onlyid }) => onlyid !== worn?.onlyid),
      (stone) => Number(!suits(hero, stone)),
      ({ intenlv }) => -intenlv,
      (stone) => -(kindOf(stone)?.star ?? 0),
      ({ baseid }) => -baseid,
    );
    ui.boxEquip.dataSource = worn && { info: worn, hero, worn: true, better: false };
    ui.listEquip.array = fitting.map((info) => ({ info, hero, worn: false, better: beats(hero, info, worn) }));
    ui.Nullimg.visible = !worn && !fitting.length;
  }
}
