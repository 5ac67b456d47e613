// Which season a screen shows: one before or after it, or any from a list.
import { saijiUI } from '#gen/ui';
import { type Button, cell, LT, once, TipsCmn, ToChinaNum } from '#kit';
import { Season } from './Season.ts';

/**
 * Lets a screen step through the seasons or pick one from a list. Arrows and list all end in
 * choose, which keeps the season in range, updates the three buttons and tells the screen through
 * changed. SeasonTip gets its callback when it is opened and hands it the season picked.
 */
declare module '#gen/ui' {
  interface CellRecords {
    SeasonCell: { name: string };
  }
}
interface SeasonParts {
  btnPreSeason: Button;
  btnNextSeason: Button;
  btnSeason: Button;
}
const nameOf = (season: number) => LT('第#100297') + ToChinaNum(season) + LT('赛季');

export class Seasons {
  chosen = 1;
  constructor(
    readonly parts: SeasonParts,
    readonly changed: () => void,
  ) {
    parts.btnPreSeason.tap = () => this.choose(this.chosen - 1);
    parts.btnNextSeason.tap = () => this.choose(this.chosen + 1);
    parts.btnSeason.tap = () => SeasonTip.getMe().open((season) => this.choose(season));
  }
  choose(season: number) {
    // Kept between 1 and the present season: with 5 seasons, 6 becomes 5 and 0 becomes 1.
    this.chosen = Math.max(1, Math.min(season, Season.getMe().number));
    this.parts.btnSeason.label = nameOf(this.chosen);
    this.parts.btnPreSeason.disabled = this.chosen <= 1;
    this.parts.btnNextSeason.disabled = this.chosen >= Season.getMe().number;
    // Called even if the season stays the same, because screens use choose to send their first
    // request.
    this.changed();
  }
}
/** All seasons, the latest first. */
export class SeasonTip extends TipsCmn<saijiUI, (season: number) => void> {
  static getMe = once(() => new SeasonTip(saijiUI));
  override InitLay() {
    const { listSeason } = this.ui;
    listSeason.selectHandler = (n) => {
      if (n < 0) return;
      // Row 0 is the latest season: of 5, row 0 gives 5 and row 4 gives 1. Draw must build the
      // names by the same count.
      this.m_Data?.(Season.getMe().number - n);
      this.TurnOff();
    };
  }
  override Draw() {
    const { listSeason } = this.ui;
    // Clears the last pick so that the same row can be picked again; the handler ignores the -1.
    listSeason.selectedIndex = -1;
    listSeason.array = Array.from({ length: Season.getMe().number }, (_, n) => ({ name: nameOf(Season.getMe().number - n) }));
  }
}
cell('SeasonCell', (k, { name }) => {
  k.name.text = name;
});
