// Line-ups by their type.
import type { TextId } from '#gen/texts';
import { LT } from './texts.ts';

const NAMES: Partial<Record<number, TextId>> = { 0: 100461, 2: 100408, 5: 100462, 6: 102065, 7: 100463, 8: 200483, 9: 100463, 10: 100464 };
export const CardFormatDefine = {
  /** Line-ups that have no name of their own give none. */
  getFmtName(type: number) {
    const name = NAMES[type];
    return name ? LT(name) : '';
  },
};
