// The four divine beasts, and what the chosen one gives to his hero.
import { BeastBaseTpl, BeastLevTpl } from '#gen/tables';
import {
  AttrKind,
  type AttrPair,
  type EntityCard,
  EntitySkill,
  GResPath,
  type IdCount,
  type Image,
  LT,
  type Node,
  Poser,
  row,
  rows,
  set,
} from '#kit';

export const BEASTS = [1, 2, 3, 4] as const;
const NAMES = ['青龙', '白虎', '朱雀', '玄武'] as const;
/** What each looks like, and the file of its picture. */
const LOOKS = [
  ['dragon', 'dragon.png'],
  ['tiger', 'tiger.png'],
  ['phoenix', 'rosefinch.png'],
  ['tortoise', 'snake.png'],
] as const;
/** Who has chosen none yet is told of the first. */
export const nameOf = (beast: number) => LT(NAMES[beast - 1] ?? NAMES[0]);
export function showBeast(image: Image, beast: number) {
  const [look, file] = LOOKS[beast - 1] ?? LOOKS[0];
  set(image, { look, skin: GResPath('uiACBase', file) });
}
/** A beast that stands in a window: its figure, or its picture where it has none. */
export class BeastPoser {
  readonly #poser: Poser;
  constructor(readonly ui: { boxModel: Node; imgBeast: Image }) {
    this.#poser = new Poser(ui.boxModel);
  }
  show(beast: number) {
    const model = row(BeastBaseTpl, { id: beast })?.model;
    showBeast(this.ui.imgBeast, beast);
    this.ui.imgBeast.visible = !model;
    this.#poser.show(String(model || ''));
  }
}

export const gradeOf = (id: number, order: number) => row(BeastBaseTpl, { id, order });
export const levelOf = (id: number, lev: number) => row(BeastLevTpl, { id, lev });
/** What a beast is worth at a grade and level. */
export const beastAttrs = (beast: number, grade: number, lev: number): AttrPair[] =>
  beast ? AttrKind.AddAttrsByArray([...(gradeOf(beast, grade)?.attr ?? [])], levelOf(beast, lev)?.attr ?? []) : [];

/** Where its grade holds it, and where all of them end. */
export const atCap = ({ gmgradelev, gmlv }: Stage) => gradeOf(1, gmgradelev)?.maxlev === gmlv;
export const topLevel = () => rows(BeastBaseTpl, { id: 1 }).at(-1)?.maxlev ?? 0;
export type Stage = Pick<EntityCard, 'gmgradelev' | 'gmlv'>;

/** Its skills, each with the grade from which on it is in force. */
export const skillsOf = (beast: number, grade: number) =>
  (gradeOf(beast, Math.max(1, grade))?.showskill ?? []).map((text) => {
    const [id, level, needed = 0] = text.split('_').map(Number);
    return { skill: new EntitySkill(id, level), needed };
  });
const listed = (texts: readonly string[] = []): IdCount[] =>
  texts.flatMap((text) => {
    const [id = 0, cnt = 0] = text.split('_').map(Number);
    return id && cnt ? { id, cnt } : [];
  });
/** What a beast that begins anew gives back. */
export const returnsOf = ({ gmgradelev, gmlv }: Stage) => [
  ...listed(row(BeastBaseTpl, { order: gmgradelev })?.upOrder),
  ...listed(row(BeastLevTpl, { lev: gmlv })?.uplev),
];
