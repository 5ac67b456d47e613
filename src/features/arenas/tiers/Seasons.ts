import { type Button, type Label, LT, ToChinaNum } from '#kit';
import { Season } from './Season.ts';

interface SeasonParts {
  btnPreSeason: Button;
  btnNextSeason: Button;
  labSeason: Label;
}
export class Seasons {
  chosen = 1;
  constructor(
    readonly parts: SeasonParts,
    readonly changed: () => void,
  ) {
    parts.btnPreSeason.tap = () => this.choose(this.chosen - 1);
    parts.btnNextSeason.tap = () => this.choose(this.chosen + 1);
  }
  choose(season: number) {
    this.chosen = Math.max(1, Math.min(season, Season.getMe().number));
    this.parts.labSeason.text = LT('第#100297') + ToChinaNum(this.chosen) + LT('赛季');
    this.parts.btnPreSeason.disabled = this.chosen <= 1;
    this.parts.btnNextSeason.disabled = this.chosen >= Season.getMe().number;
    this.changed();
  }
}
