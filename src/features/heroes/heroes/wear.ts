// Has a hero put on the best that the player has, or take everything off.
import type { CardLingShi, Id } from '#gen/net';
import { LingShiTpl } from '#gen/tables';
import {
  AttrKind,
  Cmd,
  type EntityCard,
  EntityItem,
  FlowTextUtils,
  GlobalRef,
  gearAttrs,
  getMaxEquip,
  row,
  send,
  set,
  TipBox,
  wornIn,
} from '#kit';
import { hasOrnaments } from './worn.ts';

const SLOTS = [0, 1, 2, 3];
const Ornament = { On: 0, Off: 1 };

const pieces = (hero: EntityCard) => SLOTS.flatMap((slot) => wornIn(hero, slot) ?? []);
const betterPieces = (hero: EntityCard) =>
  SLOTS.flatMap((index) => getMaxEquip({ index, equip: wornIn(hero, index), cardid: hero.CardID }) ?? []);
/** Of each place the best one that lies in the bag, if the hero may wear it and it beats what he has there. */
function betterOrnaments({ lsitms, Star }: EntityCard) {
  const score = (info: CardLingShi) => GlobalRef.s_CEquipMgr.GetScore({ info });
  const best = GlobalRef.s_Lingshichange.takeAll();
  return best.flatMap((found, place) => {
    const worn = lsitms.find(({ pos }) => pos === place);
    const allowed = found && hasOrnaments(Star) && Star >= (row(LingShiTpl, found.info.baseid)?.drawstar ?? 0);
    return allowed && (!worn || score(found.info) > score(worn)) ? [found.info] : [];
  });
}
export const wearing = (hero: EntityCard) => ({
  any: pieces(hero).length + hero.lsitms.length > 0,
  better: !hero.isTryUse && betterPieces(hero).length + betterOrnaments(hero).length > 0,
});

const ornament = ({ OnlyID: cardonlyid }: EntityCard, optype: number, itemid: Id) =>
  send(Cmd.wearOrnament, { optype, cardonlyid, itms: [{ itemid, itemcount: 0 }] });
/** What pieces are worth to him by themselves and by their levels. */
function worthOf(worn: readonly EntityItem[], { CardID }: EntityCard) {
  const bare = worn.map(({ dwBaseId, swhislev, nparm }) => set(new EntityItem(dwBaseId), { swhislev, nparm }));
  return AttrKind.GetFightScoreByAttrArray(gearAttrs(bare, CardID));
}
/** A better piece may still be weaker than a strong one that comes off: that is his to say. */
export function takeAll(hero: EntityCard) {
  const best = betterPieces(hero);
  const ornaments = betterOrnaments(hero);
  const after = SLOTS.flatMap((slot) => best.find(({ equipInfo }) => equipInfo?.index === slot) ?? wornIn(hero, slot) ?? []);
  if (!best.length && !ornaments.length) FlowTextUtils.message('没有更好的装备，征战可以获得');
  else if (worthOf(after, hero) >= worthOf(pieces(hero), hero)) putOn(hero, best, ornaments);
  else
    TipBox.STip('新装备尚未强化，换上后战力可能下降，是否继续？', () => putOn(hero, best, ornaments), {
      note: '可先点击旧装备，将强化等级转移到新装备',
    });
}
/** Gems move over into a better piece that has none. */
function putOn(hero: EntityCard, best: readonly EntityItem[], ornaments: readonly CardLingShi[]) {
  const { OnlyID: cardonlyid } = hero;
  const gems = best.flatMap((piece) => {
    const old = wornIn(hero, piece.equipInfo?.index ?? -1);
    const [gem] = old?.gems ?? [];
    return old?.gemTpl && gem && !piece.gemTpl ? [{ old, gem, piece }] : [];
  });
  for (const { old } of gems) send(Cmd.removeGem, { itemOnlyId: old.i64Id, cardonlyid });
  for (const { onlyid } of ornaments) ornament(hero, Ornament.On, onlyid);
  GlobalRef.s_CEquipMgr.wearAll(cardonlyid, best);
  for (const { gem, piece } of gems) send(Cmd.insertGem, { stoneonlyid: gem.gemonlyid, itemOnlyId: piece.i64Id, cardonlyid });
}
export function dropAll(hero: EntityCard) {
  GlobalRef.s_CEquipMgr.dropAll(hero.OnlyID, pieces(hero));
  for (const { onlyid } of hero.lsitms) ornament(hero, Ornament.Off, onlyid);
}
