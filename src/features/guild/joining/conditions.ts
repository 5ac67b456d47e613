// Whom a guild takes: whether somebody looks at those who ask, their level, and their power.
import type { stClanDB } from '#gen/net';
import { TblQuanju } from '#gen/tables';
import { type CellBox, cell, GetNumArr, LT, row, ToLev } from '#kit';

/** One of several, which the player changes by the arrows beside it: behind the last comes the first. */
interface Choice {
  readonly shown: readonly string[];
  index: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTFlip: Choice;
  }
}
cell('RTFlip', (k, choice) => {
  const { length } = choice.shown;
  const turn = (by: number) => () => {
    choice.index = (choice.index + by + length) % length;
    show();
  };
  const show = () => {
    k.labTxt.text = choice.shown[choice.index] ?? '请选择';
  };
  k.btnPre.tap = turn(-1);
  k.btnNext.tap = turn(1);
  show();
});

const LEVELS = 593;
const POWERS = 594;
const choices = (id: number) => GetNumArr(row(TblQuanju, id)?.desc, '|');
type Boxes = Record<'boxVerify' | 'boxLevel' | 'boxCP', CellBox<object, Choice | undefined>>;

/** Shows the conditions as they are, or the least; gives back how to read what was chosen. */
export function showConditions({ boxVerify, boxLevel, boxCP }: Boxes, now?: stClanDB | null) {
  const levels = choices(LEVELS);
  const powers = choices(POWERS);
  const choose = (box: Boxes[keyof Boxes], shown: readonly string[], index: number) => {
    const choice = { shown, index: Math.max(0, index) };
    box.dataSource = choice;
    return choice;
  };
  const verify = choose(boxVerify, [LT('无需验证'), LT('需要验证')], now?.AutoAgreeType ? 1 : 0);
  const level = choose(
    boxLevel,
    levels.map(ToLev),
    levels.findLastIndex((one) => one <= (now?.nLevLimit ?? 0)),
  );
  const power = choose(
    boxCP,
    powers.map(String),
    powers.findLastIndex((one) => one <= (now?.nScoreValLimit ?? 0)),
  );
  return () => ({ auto: verify.index, level: levels[level.index] ?? 0, power: powers[power.index] ?? 0 });
}
