// Frames of heads on the stand-in server: who owns which, and until when.
import { TplPortBorder } from '#gen/tables';
import { rows, WEEK } from '#kit';
import { stand } from '#stand/feature';
import { testing } from '#stand/gm';
import { seasonings } from '#stand/seasoned';
import { frameAttrs } from './looks.ts';

export const borders = stand(() => ({
  /** The end of each, in seconds; 0 for ever. */
  state: new Map<number, number>(),
  attrs: (_, owned, me) => frameAttrs(owned, me.now),
  sync: { '2.69': (owned) => ({ infos: [...owned].map(([itemid, itemcount]) => ({ itemid, itemcount })) }) },
  on: {},
}));
seasonings.push(({ me }) => {
  me.of(borders)
    .set(1, 0)
    .set(2, me.now + WEEK);
});
testing('主公养成', {
  name: '头像框',
  notice: '获得所有头像框',
  run: (_, me) => {
    for (const { id, expireT } of rows(TplPortBorder)) me.of(borders).set(id, expireT ? me.now + WEEK : 0);
  },
});
