// A line-up of somebody else, each at his place.
import { type TblCard, type TblMonster, TplFmtShape } from '#gen/tables';
import { CretKind, cell, row, showUnit } from '#kit';

export interface LineUp {
  card?: readonly { tpl: TblCard | TblMonster | undefined; lev?: number; fightpos?: number }[];
  /** Levels in the order of `card`, for those who tell none. */
  cardlev?: readonly number[];
  /** The formation that places a full line-up. */
  zhenfatype?: number;
  /** Everybody tells his own place. */
  fightpos?: boolean;
  /** Units of the server, in place of all else. */
  fightobjs?: readonly { cardid: number; cardlev?: number; cardlevel?: number; fightpos: number }[];
}
declare module '#gen/ui' {
  interface CellRecords {
    LayPveBox1: LineUp;
  }
}
const FULL = 6;
const PLACES = 10;

export function placesOf({ card = [], cardlev = [], zhenfatype, fightpos, fightobjs = [] }: LineUp) {
  if (fightobjs.length)
    return fightobjs
      .slice(0, PLACES)
      .filter(({ cardid }) => cardid)
      .map((unit) => ({ place: unit.fightpos, tpl: CretKind.GetCardOrMonLoaderBase(unit.cardid), lev: unit.cardlev || unit.cardlevel }));
  const formation = !fightpos && card.length === FULL ? row(TplFmtShape, zhenfatype || 1)?.fmts : undefined;
  return card.map(({ tpl, lev, fightpos: own }, n) => ({
    place: fightpos ? own : formation ? formation[n] : n,
    tpl,
    lev: lev || (tpl && 'level' in tpl && tpl.level) || (fightpos ? 0 : cardlev[n]),
  }));
}
cell('LayPveBox1', (k, lineUp) => {
  const units = placesOf(lineUp);
  for (const [name, box] of Object.entries(k)) {
    const unit = units.findLast(({ place }) => name === `item${place}`);
    showUnit(box, unit?.tpl, unit?.lev);
  }
});
