// The expedition on the stand-in server: three floors of eleven rows, laid out anew for each run.
import type { stExpeditionStage } from '#gen/net';
import { TblHExpd, TblOperTip, TblQuanju, TplHExpdBuff, TplHExpdTavern, TplMyShop } from '#gen/tables';
import { DAY, type Draft, GlobalID, InsMapType, row, rows } from '#kit';
import { type Me, stand } from '#stand/feature';
import { guards, healthOf, type Place } from '#stand/fight/army';
import { Dice } from '#stand/fight/Dice';
import { fights } from '#stand/fights';
import { FULL, lineUps } from '#stand/lineups';
import { lines, sample, upTo } from '#stand/pack';
import { people } from '#stand/people';
import { type Player, player } from '#stand/player';
import { GEAR } from '#stand/rows/gear';
import { powerOf } from '#stand/rows/world';
import { guard } from '../guards.stand.ts';
import { isFoe, YZTypeDef as T } from './stages.ts';

const FLOORS = 3;
const ROWS = 11;
const MODELS = 3;
const BASE = 253_000;
const LINE_UP = FULL + 1;
const DAYS = 2;
const SURE_WIN = 207_001;
const Refused = { away: 1, fallen: 2, lacks: 3, offer: 4 };
/** Which places a row may have, from the second to the last but two. */
const WIDTHS = [2, 3, 2, 3, 2, 2, 3, 2];
/** How often each kind comes, and the others are soldiers. */
const KINDS: readonly (readonly [type: number, percent: number])[] = [
  [T.YD_JY, 22],
  [T.YD_ShopMall, 8],
  [T.YD_BuJi, 10],
  [T.YD_FuHuo, 7],
  [T.YD_JiuGuan, 7],
  [T.YD_BaoZang, 8],
];

const places = upTo(MODELS).flatMap((model) =>
  upTo(FLOORS * ROWS).map((n) => ({ id: (model - 1) * FLOORS * ROWS + n, model, floor: Math.ceil(n / ROWS), lev: 1 + ((n - 1) % ROWS) })),
);
guard(
  InsMapType.IMT_YuanZheng,
  places.map(({ id, model, floor, lev }) => ({
    id: BASE + id,
    name: '远征',
    chapter: 3 * (model - 1) + floor + lev / 4,
    count: 3 + (lev % 3),
    boss: lev === ROWS - 1,
  })),
);
sample(
  TblHExpd,
  ...places.map(({ id, model, floor, lev }) => {
    const worth = model * (10 * floor + lev);
    return {
      id,
      insID: BASE + id,
      floor,
      lev,
      mobRwd: `701001_${400 * worth}|701013_${200 * worth}`,
      eliteRwd: `701001_${800 * worth}|701002_${worth}|400108_${model}`,
      mobRwdLoop: `701001_${600 * worth}`,
      eliteRwdLoop: `701001_${1200 * worth}|701002_${worth}`,
    };
  }),
);
sample(
  TplHExpdBuff,
  ...lines(
    'id name quality targetType icon desc',
    `
    1 破釜沉舟 3 0 buff_勇 全体英雄攻击提高15%
    2 固若金汤 2 1 ward_守 坦克受到的伤害降低20%
    3 长驱直入 2 2 buff_锐 战士攻击提高25%
    4 神机妙算 3 3 buff_谋 法师暴击率提高20%
    5 妙手回春 2 4 buff_愈 辅助的治疗效果提高30%
    6 以逸待劳 1 0 ward_息 每场战斗后恢复少量血量
    7 兵贵神速 1 0 buff_疾 全体英雄速度提高10%
    8 众志成城 3 0 ward_众 全体英雄生命提高15%`,
  ),
);
sample(
  TplMyShop,
  ...lines(
    'id name goodsInfo costType costNum discount',
    `
    1 招募令 207015_2 2 120 8
    2 精铁矿石 400101_50 1 50000 0
    3 英雄经验 701013_20000 1 80000 0
    4 仙草 400112_5 2 60 5折
    5 高级招募令 207012_1 2 200 9
    6 续命灯 207000_1 2 50 0`,
  ),
);
/** Who waits in a tavern wears better pieces the more stars he has. */
const usual = (star: number) => GEAR[Math.min(4, Math.ceil(star / 3))]!.map((id) => `${id}_1`).join('|');
sample(
  TplHExpdTavern,
  ...[0, 1, 2, 3].flatMap((job) => upTo(15).map((star) => ({ id: 20 * job + star, job, star, equipInfo: usual(star) }))),
);
sample(TblQuanju, { id: 874, value: SURE_WIN, desc: '远征必胜道具' });
sample(TblOperTip, ...['无法前往该处', '没有可以出战的英雄', '道具不足', '请先选择锦囊'].map((desc, n) => ({ id: `2.30.${n + 1}`, desc })));

type Stage = Draft<stExpeditionStage> & { nType: number; nState: number };
type Step = { subId: number; pos: number };
const start = () => ({ nType: T.YD_Start, nState: 0 });
class Run {
  model = 0;
  floor = 1;
  at = 1;
  layers: Stage[][] = [[start()]];
  held: number[] = [];
  offered: number[] = [];
  /** What has been sold, by place. */
  readonly sold = new Map<string, Set<number>>();
  /** Foes who have been fought, as they were left. */
  readonly wounded = new Map<string, readonly Place[]>();
  ends: number;
  constructor(readonly me: Me) {
    this.ends = me.now + DAYS * DAY;
  }
  get id() {
    return (Math.max(1, this.model) - 1) * FLOORS * ROWS + (this.floor - 1) * ROWS + this.at;
  }
  get tpl() {
    return row(TblHExpd, this.id);
  }
  dice(...more: number[]) {
    return new Dice(more.reduce((seed, n) => seed * 31 + n, this.ends + 1000 * this.floor + this.model));
  }
  begin(model: number) {
    const { me } = this;
    const crews = me.of(lineUps);
    const level = GlobalID.getVal(127);
    const crew = me.of(player).heroes.filter(({ lev = 1 }) => lev >= level);
    const main = crews.saved.get(0);
    this.model = model;
    this.lay(1);
    if (main) {
      const heroes = main.heroes.filter(({ hero }) => crew.some(({ cardonlyid }) => cardonlyid === hero));
      if (heroes.length) crews.saved.set(LINE_UP, { ...main, heroes, assists: [] });
    }
    crews.setCrew(
      LINE_UP,
      crew.map((hero) => crews.rested(hero)),
    );
  }
  lay(floor: number) {
    [this.floor, this.at] = [floor, 1];
    this.sold.clear();
    this.wounded.clear();
    const dice = this.dice();
    const kind = () => {
      let roll = dice.between(0, 100);
      return KINDS.find(([, percent]) => (roll -= percent) < 0)?.[0] ?? T.YD_Mob;
    };
    const place = (nType: number, lev: number): Stage => ({ nType, nState: 0, nParm: isFoe(nType) ? this.power(lev) : 0 });
    this.layers = [
      [start()],
      ...WIDTHS.map((width, n) => upTo(width).map(() => place(n ? kind() : T.YD_Mob, n + 2))),
      [place(T.YD_Boss, ROWS - 1)],
      [place(T.YD_Portal, ROWS)],
    ];
  }
  insAt(lev: number) {
    return BASE + this.id - this.at + lev;
  }
  foes({ subId, pos }: Step): readonly Place[] {
    return this.wounded.get(`${subId} ${pos}`) ?? guards(this.insAt(subId));
  }
  power(lev: number) {
    return powerOf(this.insAt(lev));
  }
  /** The player stands there now: the other places of the row are gone. */
  go({ subId, pos }: Step) {
    this.at = subId;
    for (const [n, stage] of (this.layers[subId - 1] ?? []).entries()) if (n !== pos) stage.nType = T.YD_Nothing;
  }
  near({ subId, pos }: Step) {
    const side = (all: readonly Stage[], n: number) => n - (all.length - 1) / 2;
    const own = this.layers[this.at - 1] ?? [];
    const next = this.layers[subId - 1] ?? [];
    const here = own.findLastIndex(({ nType }) => nType !== T.YD_Nothing);
    return subId === this.at + 1 && Math.abs(side(next, pos) - side(own, here)) <= 0.5;
  }
  told() {
    const { model: nModel, floor: nIndex, at: nSubID, id: nID, me, ends, layers } = this;
    return { nModel, nIndex, nSubID, nID, nSecVal: Math.max(0, ends - me.now), Layers: layers.map((info) => ({ info })) };
  }
}

export const expedition = stand((me: Me) => {
  let run = new Run(me);
  const crews = me.of(lineUps);
  const tell = () => {
    me.push('2.29', run.told());
    me.push('2.40', { allItems: run.held, waitGetItems: run.offered });
  };
  const heal = (change: (one: ReturnType<typeof crews.crew>[number]) => number) =>
    crews.setCrew(
      LINE_UP,
      crews.crew(LINE_UP).map((one) => ({ ...one, hp: Math.min(one.max, Math.round(change(one))) })),
    );
  const revive = () => heal(({ hp, max }) => hp || max);
  const goods = ({ subId, pos }: Step) => {
    const dice = run.dice(subId, pos, 7);
    const from = Math.floor(dice.between(0, 3));
    return rows(TplMyShop, {})
      .filter(({ id }) => id <= 6)
      .slice(from, from + 3)
      .map(({ id }) => ({ i64Id: 100 * (10 * subId + pos) + id, nIndex: id, bBuy: run.sold.get(`${subId} ${pos}`)?.has(id) ?? false }));
  };
  const tellShop = ({ subId, pos }: Step) => me.push('2.32', { subID: subId, pos, goods: goods({ subId, pos }) });
  const lent = ({ subId, pos }: Step) => {
    const from = Math.floor(run.dice(subId, pos, 3).between(0, 20));
    return me
      .of(people)
      .near(24)
      .slice(from, from + 3)
      .flatMap((owner) => (owner.heroes[0] ? { owner: owner.onlyId, hero: owner.heroes[0] } : []));
  };
  const fight = (step: Step, stage: Stage, sure: boolean) => {
    const ins = run.insAt(step.subId);
    const tpl = row(TblHExpd, ins - BASE);
    const prize = (stage.nType === T.YD_Mob ? tpl?.mobRwd : tpl?.eliteRwd) ?? [];
    const server = me.of(fights);
    const { won } = server;
    const left = run.foes(step);
    if (sure) server.won = true;
    const win = server.begin(
      ins,
      {
        lineUp: LINE_UP,
        goods: prize,
        after: ({ foes }) => run.wounded.set(`${step.subId} ${step.pos}`, foes),
        ended: () => tell(),
      },
      { places: left },
    );
    server.won = won;
    if (!win) return undefined;
    run.go(step);
    stage.nState = 1;
    const dice = run.dice(step.subId, step.pos);
    run.offered = rows(TplHExpdBuff)
      .map(({ id }) => ({ id, at: dice.between(0, 1) }))
      .sort((a, b) => a.at - b.at)
      .slice(0, 3)
      .map(({ id }) => id);
    return undefined;
  };
  return {
    state: {
      get run() {
        return run;
      },
    },
    enter: tell,
    day() {
      if (me.now < run.ends) return;
      run = new Run(me);
      tell();
    },
    on: {
      '2.34'() {
        if (me.now >= run.ends) run = new Run(me);
        tell();
      },
      '2.118'({ nModel }) {
        if (!run.model) run.begin(nModel);
        tell();
      },
      '2.36'({ subId, pos }, _, push) {
        const stage = run.layers[subId - 1]?.[pos];
        if (!stage || !isFoe(stage.nType)) return 1;
        const infos = run.foes({ subId, pos }).map(({ hp, ...foe }) => {
          const maxHP = healthOf(foe);
          return { pos: foe.pos, _info: { cardid: foe.card, lev: foe.level }, maxHP, nowHP: hp ?? maxHP };
        });
        push('2.36', { subId, pos, id: run.insAt(subId) - BASE, szName: '远征守军', scoreVal: run.power(subId), infos });
        return undefined;
      },
      '2.30'({ subId, pos, parm, usewinitem }) {
        const step = { subId, pos };
        const stage = run.layers[subId - 1]?.[pos];
        if (!stage || !run.near(step)) return Refused.away;
        if (isFoe(stage.nType)) {
          if (!crews.crew(LINE_UP).length || !crews.fighting(LINE_UP).some(({ hp }) => hp !== 0)) return Refused.fallen;
          if (usewinitem && me.of(player).spend({ id: SURE_WIN, cnt: 1 })) return Refused.lacks;
          return fight(step, stage, usewinitem);
        }
        if (stage.nType === T.YD_ShopMall) stage.nState = 1;
        else run.go(step);
        if (stage.nType === T.YD_BuJi) heal(({ hp, max }) => hp && hp + max / 2);
        if (stage.nType === T.YD_FuHuo) revive();
        if (stage.nType === T.YD_BaoZang) me.of(player).win({ id: 701002, cnt: 30 }, { id: 207015, cnt: 1 });
        const helper = stage.nType === T.YD_JiuGuan && lent(step).find(({ hero }) => hero.cardonlyid === parm);
        if (helper) crews.setCrew(LINE_UP, [...crews.crew(LINE_UP), crews.rested(helper.hero, helper.owner)]);
        tell();
        return undefined;
      },
      '2.31'() {
        if (run.at !== ROWS - 1 || (run.id + 1) % (FLOORS * ROWS) === 0) return 1;
        run.lay(run.floor + 1);
        tell();
        return undefined;
      },
      '2.32': ({ subID: subId, pos }) => tellShop({ subId, pos }),
      '2.35'({ goodsID, giveup }) {
        const next = run.layers[run.at] ?? [];
        const pos = next.findIndex(({ nType, nState }, n) => nType === T.YD_ShopMall && nState && run.near({ subId: run.at + 1, pos: n }));
        const step = { subId: run.at + 1, pos };
        const key = `${step.subId} ${pos}`;
        if (pos < 0) return 1;
        if (!giveup) {
          const good = goods(step).find(({ i64Id }) => i64Id === Number(goodsID));
          const tpl = good && !good.bBuy && row(TplMyShop, good.nIndex);
          if (!tpl) return 1;
          const code = me.of(player).trade([{ res: tpl.costType, cnt: tpl.costNum }], tpl.goodsInfo ? [tpl.goodsInfo] : []);
          if (code) return code;
          run.sold.set(key, new Set([...(run.sold.get(key) ?? []), tpl.id]));
          tellShop(step);
        }
        if (!giveup && goods(step).some(({ bBuy }) => !bBuy)) return undefined;
        run.go(step);
        tell();
        return undefined;
      },
      '2.39'({ pos }) {
        const chosen = run.offered[pos];
        if (!chosen) return 1;
        run.held = [...run.held, chosen];
        run.offered = [];
        for (const stage of run.layers.flat()) if (stage.nState === 1 && isFoe(stage.nType)) stage.nState = 2;
        tell();
        return undefined;
      },
      '2.41': ({ subId, pos }, _, push) => push('2.41', { subId, pos, infos: lent({ subId, pos }).map(({ hero: info }) => ({ info })) }),
      '2.54': () => me.of(player).spend({ id: GlobalID.getVal(128), cnt: 1 }) || void revive(),
    },
  };
});
/** On his way, before a dealer and a tavern. */
export function sampleExpedition({ me }: Player) {
  const { run } = me.of(expedition);
  run.begin(1);
  run.layers[1] = [T.YD_ShopMall, T.YD_JiuGuan].map((nType) => ({ nType, nState: 0 }));
}
