// The hero trial on the stand-in server: three chapters of stages, two levels for guilds, and one hero who helps.
import { TblCard, TblOperTip, TeamshilianTpl, TplCardPrac, TplSLBuff } from '#gen/tables';
import { ActivityDefine, DAY, InsMapType, row, rows, set } from '#kit';
import { events, hold } from '#stand/events';
import { type Me, stand } from '#stand/feature';
import { fights } from '#stand/fights';
import { wait } from '#stand/ground';
import { sample, upTo } from '#stand/pack';
import { player } from '#stand/player';
import { HEROES, heroId } from '#stand/rows/heroes';

const EVENT = 3445;
const RACE = 275;
export const CHAPTERS = ['初露锋芒', '沙场点兵', '一统天下'];
/** Of each chapter. */
export const STAGES = 6;
const GUILD_LEVELS = [350, 400, 450];
const GROUND = 35_000;
/** Lent heroes are no weaker than this, and not much weaker than whom they fight. */
const LEVEL = 40;
const lentLevel = (foe: number) => Math.max(LEVEL, Math.round(0.8 * foe));
const HELPER = 1002;
/** Percent for each level of help. */
const HELP = 5;
/** How much stronger the best hero who helps makes all others. */
const helpOf = (me: Me) => {
  const helps = ({ cardid }: TplSLBuff) =>
    me.of(player).heroes.some((own) => row(TblCard, { id: own.cardid })?.sign === HELPER && own.cardid >= cardid);
  return 1 + (HELP * (rows(TplSLBuff).findLast(helps)?.Lev ?? 0)) / 100;
};
const FIXED_AT = 3;
const Ret = { index: 3, done: 8, closed: 11 };
const FIGHTERS = HEROES.filter(({ camp }) => camp !== 6);
const name = (n: number) => HEROES[n % HEROES.length]?.name ?? '';
/** Who is lent: the first stands fixed, the others are there to choose from. */
const lent = (n: number, level: number) => {
  const cards = upTo(8).map((k) => {
    const { sign, born } = FIGHTERS[(n + 3 * k) % FIGHTERS.length]!;
    return heroId(sign, Math.max(born, 5));
  });
  const [fixed, ...pool] = cards;
  return { preCard: `${fixed}_0_${level}_${FIXED_AT}_0_0`, pCard: pool.map((card) => `${card}_0_${level}_0_0`).join('|') };
};
sample(
  TplCardPrac,
  ...CHAPTERS.flatMap((Section, chapter) =>
    upTo(STAGES).map((stage) => {
      const index = chapter * STAGES + stage;
      const level = 10 + 5 * index;
      const { insID } = wait(GROUND + index, InsMapType.IMT_HDCardPrac, { as: name(index), name: name(index), level });
      return {
        index,
        chapter: chapter + 1,
        stage,
        fightId: insID,
        txt: `${chapter + 1}-${stage}`,
        Section,
        openDay: chapter,
        ...lent(index, lentLevel(level)),
        rwd: `701002_${30 * index}|400101_${index}`,
      };
    }),
  ),
);
sample(
  TeamshilianTpl,
  ...GUILD_LEVELS.flatMap((lev, n) =>
    upTo(STAGES).map((stage) => {
      const index = n * STAGES + stage;
      const level = 30 + 10 * index;
      const { insID } = wait(GROUND + 100 + index, InsMapType.IMT_HDCardPrac, { as: name(index + 4), name: name(index + 4), level });
      return {
        index,
        lev,
        stage,
        fightId: insID,
        txt: `${lev}级 ${stage}`,
        ...lent(index + 5, lentLevel(level)),
        rwd: `701002_${50 * index}`,
      };
    }),
  ),
);
sample(
  TplSLBuff,
  ...[5, 6, 7, 8, 9, 10].map((star, n) => ({
    index: n + 1,
    Lev: n + 1,
    cardid: heroId(HELPER, star),
    desc: `试炼中全队生命、攻击与防御提升${HELP * (n + 1)}%`,
  })),
);
for (const [code, desc] of Object.entries({ 1: '活动未开启', 3: '请先通关前面的关卡', 8: '挑战开始', 11: '该章节尚未开放' }))
  sample(TblOperTip, { id: `28.108.${code}`, desc });
/** The race of its fighters leads to the limited events, new heroes have it in their own. */
for (const [mainID, type] of [
  [EVENT, ActivityDefine.AD_SOMENEWCARD],
  [RACE, ActivityDefine.AD_LIMIT],
] as const)
  hold(
    { mainID, type, subType: 72, name: '英雄试炼', btnRes: 'fun_试炼.png', rankID: type === ActivityDefine.AD_LIMIT ? 11 : 1 },
    upTo(CHAPTERS.length).map((chapter) => ({
      param1: chapter * STAGES,
      rwd0: `701002:${200 * chapter}|207012:${5 * chapter}`,
      desc: `通关第${chapter}章`,
    })),
    { count: (me) => me.of(trial).cleared },
  );
interface Trial {
  began: number;
  cleared: number;
  /** The last stage that the guild has cleared in this round, and of which level. */
  guild: number;
  guildLevel: number;
  /** Stages of the guild that have brought their prize. */
  paid: Set<number>;
}
export const trial = stand<Trial>((me: Me) => {
  me.of(events);
  return {
    state: { began: me.now, cleared: 0, guild: 0, guildLevel: 0, paid: new Set() },
    sync: {
      '28.107': ({ cleared, guild, guildLevel }) => ({ nIndex: cleared, nVer: 1, nClanIndex: guild, nClanLevel: guildLevel }),
    },
    on: {
      '28.108': ({ opttype, nIndex, setinfos, nClanLevel }, s) => {
        if (opttype === 3) {
          set(s, { guild: 0, guildLevel: 0 });
          return 0;
        }
        const strength = helpOf(me);
        const fight = ({ fightId, rwd, preCard }: TplCardPrac | TeamshilianTpl, first: boolean) => {
          const level = preCard[0]?.[2] ?? LEVEL;
          const own = setinfos.flatMap(({ itemid: card, itemcount: pos }) => (pos < 0 ? [] : { card, pos, level, strength }));
          return me.of(fights).begin(fightId, { goods: first ? rwd : [], own });
        };
        if (opttype === 1) {
          const tpl = row(TeamshilianTpl, nIndex);
          const level = s.guildLevel || nClanLevel || (GUILD_LEVELS[0] ?? 0);
          if (!tpl || tpl.lev !== level || (s.guild ? nIndex !== s.guild + 1 : tpl.stage !== 1)) return Ret.index;
          if (fight(tpl, !s.paid.has(nIndex))) {
            set(s, { guild: nIndex, guildLevel: level });
            s.paid.add(nIndex);
          }
          return Ret.done;
        }
        const tpl = row(TplCardPrac, nIndex);
        if (!tpl || nIndex > s.cleared + 1) return Ret.index;
        if (me.now - s.began < tpl.openDay * DAY) return Ret.closed;
        if (fight(tpl, nIndex > s.cleared)) s.cleared = Math.max(s.cleared, nIndex);
        return Ret.done;
      },
    },
  };
});
