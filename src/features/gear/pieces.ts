// Pieces of equipment, wherever they lie.
import type { Id } from '#gen/net';
import { type EntityItem, GlobalData, GlobalRef } from '#kit';

export const findPiece = (id: Id) => GlobalRef.s_CEquipMgr.GetEquipByOID(id) ?? GlobalData.GetBag.items.get(id);
/** A piece as it is now: what the server tells of one in the bag puts another entity in its place. */
export const latest = (piece: EntityItem) => findPiece(piece.i64Id) ?? piece;
/** Whatever uses up pieces by themselves. */
export const GEAR_LOST = '强化与宝石不会返还，可先重置、转移或取下';
