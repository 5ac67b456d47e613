// What the pools of wheels and boxes hold, by their types.
import { TplTurnTablePre } from '#gen/tables';
import { GlobalData, OddsWindow, once, rows, sorted } from '#kit';

/** The wheel whose prizes change as the server grows older: its rows tell up to which day they hold. */
const BY_DAY = 2;

export function poolOf(type: number): readonly TplTurnTablePre[] {
  const all = rows(TplTurnTablePre, { type });
  if (type !== BY_DAY) return all;
  const [last] = sorted(
    all.filter(({ kfdaynum }) => kfdaynum >= GlobalData.SvrOpenDay),
    ({ kfdaynum }) => kfdaynum,
  );
  return all.filter(({ kfdaynum }) => kfdaynum === last?.kfdaynum);
}
export class PanelRule {
  static getMe = once(() => new PanelRule());
  boot() {}
  OpenLay(pool: number, name: string, title: string) {
    const prizes = poolOf(pool).map(({ dwBaseId: id, probability }) => ({ id, chance: probability / 100 }));
    OddsWindow.getMe().open([{ name, shelves: [{ title, prizes }] }]);
  }
}
