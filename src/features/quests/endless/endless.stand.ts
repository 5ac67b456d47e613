// The endless trial on the stand-in server.
import { TblOperTip, TplEndless, TplEndlessRwd } from '#gen/tables';
import { InsMapType, RankEm, row } from '#kit';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { wait } from '#stand/ground';
import { FULL, lineUps } from '#stand/lineups';
import { lines, sample, upTo } from '#stand/pack';
import { people } from '#stand/people';
import { player } from '#stand/player';
import { boards } from '#stand/rankings';
import { HEROES } from '#stand/rows/heroes';

const WAVES = 60;
const FIRST_INS = 62_000;
const LINE_UP = FULL;
/** Before these waves there is an offer. */
const OFFERS = 3;
/**
 * The length matters to propose: 8 has no factor in common with its step of 5, which keeps the
 * three buffs of an offer different.
 */
const BUFFS = [3, 8, 10, 11, 12, 13, 14, 15];
const Next = { over: 0, wave: 4, offer: 5, newDay: 6 };
const TAKEN = 11;
const REFUSED = 1;
const ground = (wave: number) => FIRST_INS + wave;
sample(
  TplEndless,
  ...upTo(WAVES).map((wave) => {
    const { name } = HEROES[(7 * wave) % HEROES.length]!;
    const { insID } = wait(ground(wave), InsMapType.IMT_WuJing, {
      as: name,
      name,
      level: 4 + 3 * wave,
      ground: { name: `第${wave}关`, typeName: '无尽试炼', mapRes: 9, showLoad: 0 }, // one wave follows the other on the same field
    });
    return {
      wave,
      insID,
      rwd: `701001_${2000 * wave}|701013_${500 * wave}`,
      firstRwd: wave % 5 ? 0 : `701002_${10 * wave}|207015_${wave / 5}`,
    };
  }),
);
sample(
  TplEndlessRwd,
  ...lines(
    'id rwd',
    `
    1 701002,500;207012,5
    2 701002,400;207012,4
    3 701002,300;207012,3
    10 701002,200;207012,2
    50 701002,100;207012,1
    100 701002,50`,
  ),
);
sample(
  TblOperTip,
  { id: '13.9.0', desc: '首通奖励领取成功' },
  { id: '13.9.1', desc: '尚未达到该关' },
  { id: `7.13.${Next.newDay}`, desc: '新的一天已开始，本次试炼结束' },
);

/**
 * What the server knows of one player's trial. The best wave and the claimed prizes outlast a day,
 * while today and begin are set anew by it; wave, buff and offer belong to the run.
 */
class Trial {
  top = 0;
  today = 0;
  begin = 1;
  wave = 0;
  buff = 0;
  offer: number[] = [];
  prizes: number[] = [];
  /** Waves follow until one is lost, or the day ends. */
  runs = false;
  constructor(readonly me: Me) {}
  get told() {
    const all = this.me.of(people).ranked((p) => (p.isMe ? this.top : p.some(RankEm.RankEm_WuJing, WAVES)));
    const tops = all.slice(0, 3);
    return {
      rankName: tops.map(({ person }) => person.name),
      rankBodyId: tops.map(({ person }) => person.body),
      rankIndex: tops.map(({ value }) => value),
      myrank: all.find(({ person }) => person.isMe)?.place ?? 0,
      TopIndex: this.top,
      firstdoneprize: this.prizes,
      dailyBeginIndex: this.begin,
      dailyTopIndex: this.today,
    };
  }
  /** The first run is fought by those who fight everywhere. */
  prepare() {
    const { saved } = this.me.of(lineUps);
    const main = saved.get(0);
    // Copied just once, without the assists, so that a line-up saved for the trial later on is not
    // overwritten.
    if (main && !saved.has(LINE_UP)) saved.set(LINE_UP, { ...main, assists: [] });
  }
  start() {
    const crews = this.me.of(lineUps);
    this.wave = this.begin;
    this.buff = 0;
    this.runs = false;
    // Read before setCrew replaces the crew, or the hired heroes would be lost. Own heroes have no
    // owner here and are added afresh from the player.
    const hired = crews.crew(LINE_UP).flatMap(({ hero, owner }) => (owner ? crews.rested(hero, owner) : []));
    crews.setCrew(LINE_UP, [...this.me.of(player).heroes.map((hero) => crews.rested(hero)), ...hired]);
  }
  propose() {
    // For wave 1 the sums 8, 13 and 18 leave 0, 5 and 2, which offers the buffs 3, 12 and 10.
    this.offer = upTo(3).map((n) => BUFFS[(3 * this.wave + 5 * n) % BUFFS.length]!);
    return { buff: this.offer.map((itemid) => ({ itemid, itemcount: 1 })), nextIndex: this.wave };
  }
  fight() {
    const { me, wave } = this;
    const tpl = row(TplEndless, { wave });
    if (!tpl) return REFUSED;
    const told = () => {
      // The record counts even when the day has changed during the fight. The lines below the
      // check do not run then, so today stays at 0 for the new day.
      this.top = Math.max(this.top, wave);
      if (!this.runs) return { thecode: Next.newDay };
      this.wave++;
      this.today = Math.max(this.today, wave);
      this.runs = this.wave <= WAVES;
      if (!this.runs) return { thecode: Next.over };
      // The wave is already the next one: after wave 3 it is 4, which leaves 1, and an offer comes
      // first.
      return { thecode: this.wave % OFFERS === 1 ? Next.offer : Next.wave };
    };
    const ended = (_: Me, won: boolean) => {
      // Can end a run but not revive it: where the day has set runs to false during the fight, a
      // win leaves it so.
      this.runs &&= won;
    };
    this.runs = true;
    me.push('13.7', { index: wave, ...(this.buff && { buff: { itemid: this.buff, itemcount: 1 } }) });
    me.of(fights).begin(tpl.insID, { goods: tpl.rwd, lineUp: LINE_UP, told, ended });
    return undefined;
  }
}
export const endless = stand<Trial>((me) => ({
  state: new Trial(me),
  day(s) {
    // Has to come before today is cleared. Who reached wave 12 starts at 7 the next day, who
    // reached 3 starts at 1.
    s.begin = Math.max(1, s.today - 5);
    s.today = 0;
    s.runs = false;
  },
  enter: ({ runs, wave, offer }) =>
    runs && me.push('13.49', { curchallengeindex: wave, nextRandomBuffIndex: offer.length ? wave : wave + 1 }),
  sync: { '13.4': (s) => s.told },
  on: {
    '13.4'(_, s, push) {
      s.prepare();
      push('13.4', s.told);
    },
    '13.8': (_, s) => s.start(),
    '13.5': (_, s, push) => push('13.5', s.propose()),
    '13.6'({ buffid }, s) {
      if (!s.offer.includes(buffid)) return REFUSED;
      // Emptied at once, so that a second answer to the same offer is refused, and enter no longer
      // reports it as open.
      s.offer = [];
      s.buff = buffid;
      s.runs = true;
      return TAKEN;
    },
    '13.10': (_, s) => s.fight(),
    '13.9'({ index }, s) {
      const tpl = row(TplEndless, { wave: index });
      // Refused where the wave has no first-time prize, where it was claimed before, and where it
      // has not been reached.
      if (!tpl?.firstRwd.length || s.prizes.includes(index) || s.top < index) return REFUSED;
      s.prizes.push(index);
      me.of(player).win(...tpl.firstRwd);
      return 0;
    },
  },
}));
// Reads the same values as told does, so the ranking window and the podium agree.
boards.set(RankEm.RankEm_WuJing, (p, me) => (p.isMe ? me.of(endless).top : p.some(RankEm.RankEm_WuJing, WAVES)));
