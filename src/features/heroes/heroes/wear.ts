// Has a hero put on the best that the player has, or take everything off.
import type { CardLingShi, Id } from '#gen/net';
import { LingShiTpl } from '#gen/tables';
import { Cmd, type EntityCard, FlowTextUtils, GlobalRef, getMaxEquip, row, send, wornIn } from '#kit';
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
/** Gems move over into a better piece that has none. */
export function takeAll(hero: EntityCard) {
  const { OnlyID: cardonlyid } = hero;
  const best = betterPieces(hero);
  const ornaments = betterOrnaments(hero);
  if (!best.length && !ornaments.length) return FlowTextUtils.message('没有更好的装备，征战可以获得');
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
  for (const { i64Id: itemid } of pieces(hero)) send(Cmd.takeOffPiece, { itemid, cardonlyid: hero.OnlyID });
  for (const { onlyid } of hero.lsitms) ornament(hero, Ornament.Off, onlyid);
}
