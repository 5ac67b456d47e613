// What the client holds of the player, and what the stand-in server has of him: the two must be equal.
import type { Player } from '#stand/player';
import { EntityCardMgr } from '../src/logic/entity/EntityCardMgr.ts';
import { EntityLeadroleMgr } from '../src/logic/entity/EntityLeadrole.ts';
import { GlobalData } from '../src/logic/GlobalData.ts';

/**
 * Lists and tuples keep the same order as in owned, so the two can be compared whole. Amounts are
 * asked for the kinds that the player's record knows; a kind that the client alone holds does not
 * show.
 */
export const held = (player: Player) => ({
  items: [GlobalData.GetBag, GlobalData.Vault, GlobalData.treasure].map((place) =>
    [...place.items.values()].map((i) => [i.i64Id, i.dwBaseId, i.dwCount]),
  ),
  amounts: [...player.amounts.keys()].map((wealth) => [wealth, GlobalData.CoinRes.GetValue(wealth)]),
  coins: [...GlobalData.coinCotainer],
  heroes: EntityCardMgr.getMe().Cards.map((c) => [c.OnlyID, c.CardID, c.Lev]),
  lords: [...EntityLeadroleMgr.getMe().dict.values()].map((l) => [l.index, l.onlyid, l.lev]),
});
/**
 * Fields that may be absent in the record count as 0. The return type ties both shapes together,
 * so a part added to one must be added to the other.
 */
export const owned = (player: Player): ReturnType<typeof held> => ({
  items: [...player.bag.places.values()].map((items) => [...items.values()].map((i) => [i.i64ItemID, i.dwBaseID, i.dwCount])),
  amounts: [...player.amounts],
  coins: [...player.coins],
  heroes: player.heroes.map((h) => [h.cardonlyid, h.cardid, h.lev ?? 0]),
  lords: player.lords.map((l) => [l.index ?? 0, l.onlyid ?? 0, l.lev ?? 0]),
});
