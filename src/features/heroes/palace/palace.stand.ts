// Sacrifice on the stand-in server.
import { TblCard, TblOperTip } from '#gen/tables';
import { EntityCard, row } from '#kit';
import { stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { player } from '#stand/player';
import { returnsOf } from './returns.ts';

const REFUSED = 2;
sample(TblOperTip, { id: '3.79.0', desc: '献祭成功' }, { id: '3.79.2', desc: '该英雄无法献祭' });

export const palaceServer = stand(() => ({
  state: {},
  on: {
    '3.79'({ cardonlyid }, _, __, me) {
      const p = me.of(player),
        heroes = p.heroes.filter((hero) => cardonlyid.includes(hero.cardonlyid));
      if (heroes.length < cardonlyid.length || heroes.some((h) => me.holds(h.cardonlyid) || !row(TblCard, h.cardid)?.canBack))
        return REFUSED;
      p.dismiss(cardonlyid);
      p.win(...returnsOf(heroes.map(({ cardid, lev = 1, task = 0 }) => new EntityCard({ cardid, lev, task }))));
      return 0;
    },
  },
}));
