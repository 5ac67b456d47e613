// Who can be seen as a figure: a model for battlefields and maps, and a larger one for panels.
import { TblModelConfig } from '#gen/tables';
import type { Model } from '../art/figure.ts';
import { timeOf } from '../art/motions.ts';
import { sample } from './pack.ts';

export const MODELS = new Map<number, Model>();
/** Horses by their coat, other animals by their look, and who sits on them. */
export const MOUNTS = new Map<number, { coat: string; who?: Model }>();
const PANEL = 50000;
const SMALL = 0.5;
const LARGE = 1.2;
const RIDING = 0.45;

/** Makes both models of somebody, unless they are there already. */
export function model(id: number, who: Omit<Model, 'size'>) {
  const ids = { sceneModel: id, uiModel: PANEL + id };
  if (!MODELS.has(id)) {
    figure(ids.sceneModel, { ...who, size: SMALL });
    figure(ids.uiModel, { ...who, size: LARGE });
  }
  return ids;
}
/** The same models in one of their colours. */
export const dyed = ({ sceneModel, uiModel }: ReturnType<typeof model>, colour: number) => ({
  sceneModel: `${sceneModel}-${colour}`,
  uiModel: `${uiModel}-${colour}`,
});
/** Those whose length the tables tell. */
const TOLD = [
  'daiji',
  'pugong',
  'shouji',
  'siwang',
  'zhanshi',
  'xiaozhao',
  'xiaozhaoweiyi',
  'dazhao',
  'fukong1',
  'fukong2',
  'fukong3',
] as const;
const motions = Object.fromEntries(TOLD.map((motion) => [motion, timeOf(motion)]));
/** A plain blow is the most common of all: it is played faster than it is drawn. */
const attack = 560;
/** Nobody has the number of somebody else. */
const free = (id: number) => {
  if (MODELS.has(id) || MOUNTS.has(id)) throw new Error(`two figures have the number ${id}`);
};
/** A single model under a given id. */
export function figure(id: number, who: Model) {
  free(id);
  MODELS.set(id, who);
  const [height, width, chest] = [290, 120, -150].map((v) => Math.round(v * who.size));
  sample(TblModelConfig, { id, bodyHeight: height!, beatenAnchorY: chest!, hitAreaW: width!, hitAreaH: height!, attack, ...motions });
}
/** A horse or another animal that is only looked at, or a horse with somebody who fights from its back. */
export function mount(id: number, coat: string, who?: Omit<Model, 'size'>) {
  const size = who ? RIDING : 1;
  const height = who ? 340 * size : 300;
  free(id);
  MOUNTS.set(id, { coat, ...(who && { who: { ...who, size } }) });
  sample(TblModelConfig, {
    id,
    bodyHeight: height,
    beatenAnchorY: Math.round(-110 * size),
    hitAreaW: 240 * size,
    hitAreaH: height,
    ...motions,
  });
  return id;
}
