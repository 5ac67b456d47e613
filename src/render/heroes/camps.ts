// Camps: as a bar above a list of heroes, and those of a line-up.

import { TblFmt } from '#gen/tables';
import type { CellKids } from '#gen/ui';
import { GlobalRef } from '#refs';
import { CardCampType as Camps } from '../../define/CardCampType.ts';
import { FunctionID } from '../../define/FunctionID.ts';
import type { Button, Image, Tab } from '../../engine/controls.ts';
import { isUnlocked } from '../../logic/unlocked.ts';
import { rows } from '../../tables/rows.ts';

/** Its tabs: all heroes, if it has so many, then each camp. */
const TABS = [Camps.CardCampType_ALL, ...Camps.CardCampType_CAMPARRAY];

/** Whenever they come in sight, the chaos camp is there if it has a part in the game; the function returned tells the camp that is chosen. */
export function campTabs(bar: Tab, chosen: () => void) {
  const tabs = TABS.slice(-bar.items.length);
  const chaos = bar.items[tabs.indexOf(Camps.CardCampType_HUNDUN)];
  const show = () => {
    if (chaos) chaos.visible = isUnlocked(FunctionID.FID_ZhuZhan);
  };
  show();
  bar.on('display', show);
  bar.selectHandler = (index) => index >= 0 && chosen();
  return () => tabs[bar.selectedIndex] ?? Camps.CardCampType_ALL;
}

/** One hero of a line-up. */
export interface OnCamp {
  readonly camp: number;
  readonly pos: number;
}
const CHAOS: number = Camps.CardCampType_HUNDUN;
const MOST = 7;
/** So many camps there are beside it. */
const EACH = 6;
/**
 * A line-up as its bonuses count it: heroes of chaos join the camp that has most; of two, the one that comes first among the strong.
 * They complete a line-up in which each camp has one.
 */
export function countCamps(heroes: readonly OnCamp[]): readonly OnCamp[] {
  const others = heroes.filter(({ camp }) => camp !== CHAOS);
  const present = new Set(others.map(({ camp }) => camp));
  const free = Camps.CardCampType_CAMPARRAY.filter((camp) => camp !== CHAOS && !present.has(camp));
  const sizeOf = (camp: number) => others.filter((hero) => hero.camp === camp).length;
  const most = Math.max(...[...present].map(sizeOf));
  const largest = [...present].filter((camp) => sizeOf(camp) === most).sort((a, b) => a - b);
  const joined = Camps.CardCampType_SORTED_CAMPARRAY.find((camp) => largest.slice(-2).includes(camp)) ?? Camps.CardCampType_YIN;
  const completes = heroes.length === MOST && present.size === others.length;
  return heroes.flatMap((hero) => {
    const camp = hero.camp !== CHAOS ? hero.camp : completes ? free.shift() : joined;
    return camp === undefined ? [] : { ...hero, camp };
  });
}
/** What so many heroes of a camp bring; a larger camp has the largest bonus. */
// ~ zhenyingattr_vq has no row for seven of a camp, six who fight and one who assists: they have the bonus of six
export function campBonus(camp: number, size: number) {
  const all = rows(TblFmt, { camp });
  const most = Math.max(...all.map(({ reqNum }) => reqNum));
  return all.find(({ reqNum }) => reqNum === Math.min(size, most));
}
/** Which camps light the flower: where chaos joins, only those that are enough for a bonus. */
function litBy(heroes: readonly OnCamp[], counted: readonly OnCamp[]) {
  const camps = counted.map(({ camp }) => camp).sort((a, b) => a - b);
  const all = !heroes.some(({ camp }) => camp === CHAOS) || new Set(camps).size === EACH;
  return all ? camps : camps.filter((camp) => campBonus(camp, camps.filter((other) => other === camp).length));
}
/** Shows a line-up by its camps, and has the button beside it tell their bonuses. */
export function showCamps(k: CellKids['FmtIcon'], heroes: readonly OnCamp[], button: Button, mirrored = false) {
  const counted = countCamps(heroes);
  const camps = litBy(heroes, counted);
  const images = Object.values<Image>(k);
  for (const [n, image] of (mirrored ? images.reverse() : images).entries()) {
    image.visible = n < camps.length;
    image.about = { camp: camps[n] ?? 0 };
  }
  button.tap = () => GlobalRef.LayCampAbi?.OpenLay(counted);
}
