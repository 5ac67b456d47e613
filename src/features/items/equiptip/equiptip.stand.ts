// A seasoned player has worked on some of his equipment: levels, gems, skills and souls.
import { GEAR_SKILLS } from '#stand/rows/gear';
import { seasonings } from '#stand/seasoned';

const gem = (gemitemid: number, randomattrtype = 0) => [{ gemitemid, gemonlyid: gemitemid, randomattrtype }];
const skill = (level: number) => 100 * GEAR_SKILLS.piece + level;
/** By item id. */
const WORK: Record<number, object> = {
  160001: { intenlev: 9, histopintenlev: 12, nparm: 600, gems: gem(230008, 13), skillinfo: skill(2) },
  161001: { intenlev: 15, histopintenlev: 15, nparm: 1000 },
  110051: { intenlev: 6, histopintenlev: 6, gems: gem(230004) },
  111051: { histopintenlev: 8 }, // it was reset
  150021: { intenlev: 3, histopintenlev: 3, skillinfo: skill(1) },
};
seasonings.push((player) => {
  for (const item of player.bag.items().values()) Object.assign(item, WORK[item.dwBaseID]);
});
