// Every picture of the client, drawn: each look is the name of a recipe.
import type { Brush } from '../src/engine/picture.ts';
import { battle } from './battle.ts';
import { C, SERIF } from './brush.ts';
import { buttons } from './buttons.ts';
import { emblem, isDrawn } from './emblems.ts';
import { fields } from './fields.ts';
import { marks } from './marks.ts';
import { ornaments } from './ornaments.ts';
import type { Recipe, Subject } from './recipe.ts';
import { surfaces } from './surfaces.ts';
import { seal } from './things.ts';
import { wheel } from './wheel.ts';

export { SANS } from './brush.ts';
export type { Subject } from './recipe.ts';

export interface TextStyle {
  colour: string;
  font?: string;
  bold?: boolean;
  outline?: string;
}
/** Colours and weights of texts by style. */
export const TEXT: Record<string, TextStyle> = {
  title: { colour: C.ink, font: SERIF, bold: true },
  name: { colour: C.ink, bold: true },
  value: { colour: C.ink },
  body: { colour: C.ink },
  caption: { colour: C.soft },
  note: { colour: C.soft },
  long: { colour: '#5c463a' },
  light: { colour: C.light, bold: true },
  lit: { colour: '#ecd9b4' },
  dot: { colour: '#ffffff', bold: true },
  tag: { colour: C.light, bold: true },
  count: { colour: '#ffffff', bold: true, outline: '#1d1921' },
  medal: { colour: C.ink, bold: true, font: SERIF },
  bar: { colour: '#fff8e8', bold: true, outline: '#4a3628' },
  head: { colour: C.light, font: SERIF, bold: true },
};

const RECIPES = new Map<string, Recipe>();
for (const [look, recipe] of [surfaces, buttons, fields, marks, battle, wheel, ornaments].flatMap(Object.entries)) {
  if (RECIPES.has(look)) throw new Error(`two recipes for the look "${look}"`);
  RECIPES.set(look, recipe);
}

/** Draws a picture by the name of its look, at the context's origin. Without a recipe, it is the emblem or thing of that name, else a seal. */
export function draw(g: Brush, look: string, width: number, height: number, about: Subject = {}) {
  const recipe = RECIPES.get(look);
  const side = Math.min(width, height);
  if (recipe) recipe(g, width, height, about);
  else if (isDrawn(look)) emblem(g, (width - side) / 2, (height - side) / 2, side, look);
  else seal(g, width, height, about.text ?? about.id);
}
