// What a figure is made of: a model for each of its slots, the body first.

/** All slots, or the body's model alone. */
export interface Look {
  arModels?: readonly number[];
  szModel?: number | string;
}
/** A list of the figure's own: it changes without touching the one it was made from. */
export const modelSlots = ({ arModels, szModel = 0 }: Look): number[] => (arModels ? [...arModels] : [Number(szModel), 0, 0, 0, 0]);
