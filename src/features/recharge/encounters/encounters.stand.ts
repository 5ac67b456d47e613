// Offers of the stand-in server: a player who has left the first levels meets some now and then, where nothing else opens.
import { TblHitRwd } from '#gen/tables';
import { WealthDefine } from '#kit';
import { type Me, stand } from '#stand/feature';
import { sample } from '#stand/pack';
import { type Player, player } from '#stand/player';
import { sellPacks } from '#stand/sales';

const GOODS = 9650;
const HOURS = 3600;
const POOL = '207012_10|400101_10|701001_200000';
const HOME = 1;
const FIRST_LEVELS = 30;
/** Name, price, what it is worth, group, whether it never comes again, where it shows itself, hours. */
const OFFERS = [
  ['招募奇遇', 6, 300, 5, 0, 0, 2],
  ['招募奇遇', 30, 450, 5, 0, 0, 2],
  ['招募奇遇', 98, 600, 5, 0, 0, 2],
  ['自选奇遇', 30, 500, 0, 0, 0, 4],
  ['强者宝藏', 68, 1000, 0, 1, HOME, 12],
] as const;
sellPacks(
  ...OFFERS.map(([, money], n) => ({
    id: GOODS + n,
    money,
    limitCnt: 99,
    rwd: `701002_${20 * money}|207012_${money}`,
    ...(n === 3 && { items2: POOL, items3: POOL }),
  })),
);
sample(
  TblHitRwd,
  ...OFFERS.map(([name, price, percent, group, once, open], n) => ({
    id: n + 1,
    rechargeID: GOODS + n,
    name,
    price,
    percent,
    group,
    once,
    open,
    desc: `主公近日气运正盛，${name}限时相赠，过时不候！`,
  })),
);
/** At 37, 47 and so on. */
const stretch = (level: number) => Math.floor((level + 3) / 10);
const levelOf = (me: Me) => me.of(player).amount(WealthDefine.WT_DENGJI);
const meet = (me: Me) => OFFERS.map(([, , , , , , hours], n) => ({ nIndex: GOODS + n, uEndtime: me.now + hours * HOURS, bGot: 0 }));

export const encounters = stand<{ level: number; met: ReturnType<typeof meet> }>((me) => ({
  state: { level: 0, met: [] },
  sync: {
    '28.200'(s) {
      if (s.level > FIRST_LEVELS && stretch(levelOf(me)) > stretch(s.level)) s.met = meet(me);
      s.level = levelOf(me);
      return { infos: s.met };
    },
  },
  paid({ id }, _, { met }) {
    for (const offer of met) if (offer.nIndex === id) offer.bGot |= 3;
  },
}));
export const sampleOffers = ({ me }: Player) => void (me.of(encounters).met = meet(me));
