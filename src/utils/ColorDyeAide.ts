// Colours that statuses give a figure.
import type { Filter } from '../engine/filters.ts';
import type { Node } from '../engine/node.ts';

const GREY = [0.3086, 0.6094, 0.082, 0, 0];
const dyes = [
  [0.8, 0, 0, 0, 0, 0, 1.5, 0, 0, 20, 0, 0, 0.8, 0, 0],
  [0.9, 0, 0, 0, 0, 0, 1.5, 0, 0, 0, 0, 0, 1.5, 0, 100],
  [1.5, 0, 0, 0, 50, 0, 0.9, 0, 0, 0, 0, 0, 0.9, 0, 0],
  [...GREY, ...GREY, ...GREY],
].map((colours): Filter => ({ colours: [...colours, 0, 0, 0, 1, 0] }));

export const ColorDyeAide = {
  ...({ DTT_Null: 0, DTT_1: 1, DTT_2: 2, DTT_3: 3, DTT_4: 4 } as const),
  /** Green, cyan, red, grey. */
  GetCFilter: (kind: number) => dyes[kind - 1],
  /** Gives it that colour alone, or its own again. */
  dye(target: Node, kind = 0) {
    const filter = dyes[kind - 1];
    target.filters = filter && [filter];
  },
};
