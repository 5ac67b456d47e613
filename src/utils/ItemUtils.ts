// From what tables and messages say of items and skills to the records that screens show.
import type { GemRecord, stItem } from '#gen/net';
import { TblItem, TblSkill } from '#gen/tables';
import { set } from '../engine/set.ts';
import { EntityItem } from '../logic/entity/EntityItem.ts';
import { type IdCount, row } from '../tables/rows.ts';
import { logger } from './log/Logger.ts';

export const ItemUtils = {
  /** So many of an item, with all its rows. One that the tables lack has none: lists pass it over, and go on. */
  GetItemData({ id, cnt = 1, tplArgs }: Partial<IdCount> & { id: number }): EntityItem {
    if (!row(TblItem, { id })) logger.error(`物品表中不存在:${id}`);
    return set(new EntityItem(id, cnt), { tplArgs });
  },
  /** A skill's row at a level. */
  GetSkillLB: ({ dwBaseId, dwLevel }: { readonly dwBaseId: number; readonly dwLevel: number }) =>
    dwBaseId ? row(TblSkill, dwBaseId)?.[dwLevel] : undefined,
  /** A gem of the player's as the bag lists it. */
  GetGemLB(gem: GemRecord) {
    const data = new EntityItem(gem.gemitemid, 1, gem.gemonlyid);
    return { ...gem, isGem: true, dwBaseId: gem.gemitemid, gemLev: gem.lev, data, tpl: data.gemTpl };
  },
};

export const ItemCopy = {
  /** An item that the server tells of. */
  Copy(told: stItem): EntityItem {
    const item = new EntityItem(told.dwBaseID, told.dwCount, told.i64ItemID);
    const { btLocation, btTableID, btIndex } = told;
    item.Location = { btLocation, btTableID, btIndex };
    item.endtime = told.endtime;
    item.nparm = told.nparm;
    item.swlev = told.intenlev;
    item.swhislev = told.histopintenlev;
    item.swskillinfo = told.skillinfo;
    item.swrefinepreview = told.swrefinepreview;
    item.gemstoneID = item.param1 = told.gemstoneID;
    item.gems = told.gems[0]?.gemonlyid ? told.gems : []; // one that was taken out may still be named
    item.btBinding = told.btBinding;
    item.arAffix = told.arAffix;
    item.arAffixAttr = told.arAffixAttr;
    return item;
  },
};
