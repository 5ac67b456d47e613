// Gems on the stand-in server: set into equipment and taken out, carved by chance, raised at their price.
import type { GemRecord, Id } from '#gen/net';
import { TblEquip, TblGemAttr, TblOperTip } from '#gen/tables';
import { ItemEm, row, summed } from '#kit';
import { Refusal } from '#stand/Bag';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { finery } from '#stand/seasoned';

/**
 * Gem ids count up from here for as long as this server state lives. The number is beyond 32 bits,
 * so ids must not go through bit operators.
 */
const FIRST_ID = 9_000_000_001;
/** A player of some standing has one of several levels for each place. */
const LEVELS = [3, 6, 8];
const PLACES = [0, 1, 2, 3];
const fresh = (gemitemid: number, gemonlyid: number): GemRecord => ({
  gemitemid,
  gemonlyid,
  lev: row(TblGemAttr, gemitemid)?.lev ?? 0,
  randomattrtype: 0,
  randomattrval: 0,
});
sample(TblOperTip, { id: '3.94.0', desc: '雕琢成功' });

export const gemServer = stand((me: Me) => {
  const gems = new Map<Id, GemRecord>();
  const pieceOf = (id: Id) => me.of(player).item(id);
  const tell = (gem: GemRecord) => {
    gems.set(gem.gemonlyid, gem);
    me.push('3.76', { geminfo: gem });
  };
  let next = FIRST_ID;
  // Twelve gems to begin with, three levels for four places: 230003, 230006, 230008, 230103 and so
  // on up to 230308. The key is read before next++ runs, so key and gemonlyid are the same number.
  for (const id of PLACES.flatMap((place) => LEVELS.map((lev) => 230000 + 100 * place + lev))) gems.set(next, fresh(id, next++));
  me.of(player).elsewhere.set(ItemEm.ItemEm_Baoshi, (id, cnt) => {
    // Gems do not stack: a count of 2 makes two records with ids of their own, each told to the
    // client by itself.
    for (let n = 0; n < cnt; n++) tell(fresh(id, next++));
  });
  /** The gem that a request names, and how it is changed where it sits. */
  const named = (piece: Id | undefined, id: Id | undefined) => {
    const holder = piece ? pieceOf(piece) : undefined;
    // Without a holder the gem is looked up among the loose ones. A gem that sits in a piece is
    // absent from that map, so it is reached through its piece.
    const gem = holder ? (holder.gems?.[0] as GemRecord | undefined) : gems.get(id ?? 0);
    const change = (more: Partial<GemRecord>) => {
      // Spreading the old record keeps what the change leaves out: a raised gem keeps its carving,
      // a carved one its level. Callers must have checked that the gem exists.
      const now = { ...gem!, ...more };
      if (holder && piece) me.of(player).change(piece, { gems: [now], gemstoneID: now.gemitemid });
      else tell(now);
    };
    return { gem, change };
  };
  const takeOut = (piece: Id) => {
    const held = pieceOf(piece)?.gems?.[0] as GemRecord | undefined;
    // An empty piece has either no record or one with gemitemid 0; both are refused. Success gives
    // 0, which the handler of 3.96 turns into undefined.
    if (!held?.gemitemid) return Refusal.impossible;
    me.of(player).change(piece, { gems: [], gemstoneID: 0 });
    tell(held);
    return 0;
  };
  return {
    state: gems,
    enter: () => me.push('3.90', { infos: [...gems.values()] }),
    on: {
      '3.95': ({ stoneonlyid, itemOnlyId }) => {
        const gem = gems.get(stoneonlyid);
        const piece = pieceOf(itemOnlyId);
        const { inlayGem, index } = row(TblEquip, piece?.dwBaseID ?? 0) ?? {};
        // The gem's pos must equal the index of the piece. An unknown piece gives an empty row, so
        // inlayGem is missing and it is refused as well.
        if (!gem || !inlayGem || row(TblGemAttr, gem.gemitemid)?.pos !== index) return Refusal.impossible;
        // What sits in the piece must go back to the loose gems first, or the change below would
        // overwrite it. The refusal for an empty piece is ignored on purpose of the swap.
        takeOut(itemOnlyId);
        gems.delete(stoneonlyid);
        me.push('3.126', { gems: [stoneonlyid] });
        me.of(player).change(itemOnlyId, { gems: [gem], gemstoneID: gem.gemitemid });
        return undefined;
      },
      '3.96': ({ itemOnlyId }) => takeOut(itemOnlyId) || undefined,
      '3.92': ({ equiponlyid, gemonlyid }, _, push) => {
        const { gem, change } = named(equiponlyid, gemonlyid);
        const { markCost: [id = 0, cnt = 0] = [], markAttr = [] } = row(TblGemAttr, gem?.gemitemid ?? 0) ?? {};
        // The price is spent last, once there is a gem and a list to draw from, so an impossible
        // request costs nothing.
        const thecode = gem && markAttr.length ? me.of(player).spend({ id, cnt }) : Refusal.impossible;
        // Math.random stays below 1, so the index stays inside the list: 0 draws the first entry.
        // The new carving replaces the old one.
        if (!thecode) change({ randomattrtype: markAttr[Math.floor(Math.random() * markAttr.length)]?.type ?? 0, randomattrval: 0 });
        push('3.94', { thecode });
      },
      '3.93': ({ stoneIds }) => {
        const melted = stoneIds.flatMap((id) => gems.get(id) ?? []);
        const gains = summed(melted.flatMap(({ gemitemid }) => row(TblGemAttr, gemitemid)?.meltItem ?? []));
        // Unknown ids drop out of melted, so a shorter list means that a gem named is not there.
        // The gains are handed over before the gems are deleted, so a refused trade leaves them in
        // place.
        const refused = !gains.length || melted.length !== stoneIds.length ? Refusal.impossible : me.of(player).trade([], gains);
        if (refused) return refused;
        for (const id of stoneIds) gems.delete(id);
        me.push('3.126', { gems: stoneIds });
        return undefined;
      },
      '3.91': ({ itemOnlyId, gemonlyid }) => {
        const { gem, change } = named(itemOnlyId, gemonlyid);
        const {
          upId = 0,
          upSrcCost: [res = 0, much = 0] = [],
          upItemCost: [id = 0, many = 0] = [],
        } = row(TblGemAttr, gem?.gemitemid ?? 0) ?? {};
        // An upId of 0 marks a gem that cannot rise further.
        if (!gem || !upId) return Refusal.impossible;
        const refused = me.of(player).spend({ res: +res, cnt: +much }, { id: +id, cnt: +many });
        if (!refused) change({ gemitemid: upId, lev: row(TblGemAttr, upId)?.lev ?? 0 });
        return refused || undefined;
      },
    },
  };
});
finery.push(({ me, worn }, { cardonlyid }) => {
  for (const { i64ItemID: itemOnlyId, dwBaseID } of worn.of(cardonlyid)) {
    const place = row(TblEquip, dwBaseID)?.index;
    // The map keeps the order of insertion and levels were added as 3, 6, 8, so the last fitting
    // gem is at first the one of level 8. The map is read anew for each piece.
    const gem = [...me.of(gemServer).values()].findLast(({ gemitemid }) => row(TblGemAttr, gemitemid)?.pos === place);
    if (gem) me.ask('3.95', { itemOnlyId, stoneonlyid: gem.gemonlyid });
  }
});
