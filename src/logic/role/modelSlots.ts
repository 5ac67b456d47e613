// What a figure is made of: a model for each of its slots, the body first.

/** A number, or with a colour `1001-3`; 0 for none. */
export type ModelId = number | string;
/** All slots, or the body's model alone. */
export interface Look {
  arModels?: readonly ModelId[];
  szModel?: ModelId;
}
/** A list of the figure's own: it changes without touching the one it was made from. */
export const modelSlots = ({ arModels, szModel = 0 }: Look): ModelId[] => (arModels ? [...arModels] : [szModel, 0, 0, 0, 0]);
/** The number alone, by which files, rows and records of fights know a model. */
export const modelNo = (model: ModelId = 0) => Number.parseInt(String(model), 10) || 0;
