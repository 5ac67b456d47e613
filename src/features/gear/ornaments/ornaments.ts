// What can be done with the ornaments that heroes wear beside their equipment.
import type { CardLingShi } from '#gen/net';
import { LingShiTpl, LSqianghuaTpl } from '#gen/tables';
import { type EntityCard, EntityCardMgr, EntityItem, GlobalData, GlobalRef, type IdCount, ornamentBonus, row, sorted } from '#kit';

export const PLACES = [0, 1, 2, 3];
export const kindOf = ({ baseid }: Pick<CardLingShi, 'baseid'>) => row(LingShiTpl, baseid);
export const itemOf = ({ baseid, onlyid }: Pick<CardLingShi, 'baseid' | 'onlyid'>) => new EntityItem(baseid, 1, onlyid);
export const scoreOf = (info: CardLingShi) => GlobalRef.s_CEquipMgr.GetScore({ info });
export const attrsOf = (stone: CardLingShi) =>
  [stone.attr?.baseattr, ...(stone.attr?.exattrs ?? [])].flatMap((a) =>
    a?.attrtype ? { type: a.attrtype, value: a.attrvalue, QHval: ornamentBonus(stone, a), order: a.order, nor: a.nor } : [],
  );

/** Who is to wear them: the hero in his window, else the one at the forge. */
export const heroInWork = () => EntityCardMgr.getMe().getCard(GlobalRef.MgrHeroLay.currID || GlobalRef.s_EquipMake.CardOid || 0);
export const suits = (hero: EntityCard | undefined, stone: CardLingShi) => (hero?.Star ?? 0) >= (kindOf(stone)?.drawstar ?? 0);

/** All that nobody wears, by place, the best first; what this hero cannot wear yet comes last. */
export const idle = (hero: EntityCard | undefined) =>
  PLACES.map((place) =>
    sorted(
      GlobalRef.s_Bag.GetLingshiBag().filter((stone) => kindOf(stone)?.pos === place),
      (stone) => Number(!suits(hero, stone)),
      (stone) => -scoreOf(stone),
    ),
  );
export const beats = (hero: EntityCard | undefined, stone: CardLingShi, worn: CardLingShi | undefined) =>
  suits(hero, stone) && (!worn || scoreOf(stone) > scoreOf(worn));

/** What the next level takes; nothing at the top. */
export const levelPrice = (stone: CardLingShi) =>
  stone.intenlv < (kindOf(stone)?.inten ?? 0) ? row(LSqianghuaTpl, stone.intenlv + 1)?.qhcost : undefined;
export const nextKind = (stone: CardLingShi) => row(LingShiTpl, kindOf(stone)?.newid ?? 0);
const firstPaid = ([first]: readonly IdCount[] = []) => first !== undefined && GlobalData.GetBag.GetItemCnt(first.id) >= first.cnt;
export const canInten = (stone: CardLingShi) => firstPaid(levelPrice(stone));
export const canUpgrade = (hero: EntityCard | undefined, stone: CardLingShi) => {
  const next = nextKind(stone);
  return next !== undefined && (hero?.Star ?? 0) >= next.drawstar && firstPaid(kindOf(stone)?.upgrade);
};
/** Whether the player can make something of a worn one. */
export const CanForge = (hero: EntityCard | undefined, stone: CardLingShi) => canInten(stone) || canUpgrade(hero, stone);
