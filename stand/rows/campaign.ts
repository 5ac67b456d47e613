// Along the campaign's road: bosses, rewards for stages, what battles show and who may skip them, and advice for who lost.
import {
  TplActHide,
  TplQuickHuntCost,
  TplSkipBattle,
  TplStageBoss,
  TplStageNoobRwd,
  TplStageRwd,
  TplStageRwdAd,
  TplStronger,
} from '#gen/tables';
import { ActionID, actionOf } from '../../src/define/ActionID.ts';
import { sample, upTo } from '../pack.ts';
import { HEROES } from './heroes.ts';
import { bosses, powerOf } from './world.ts';

/** Battles against one boss show what is left of him, and the damage done to him; in two of them the field tells that itself. */
const SUMMED = '11|42|43|44|45|46|48|49|51';
const BOSSES = `26|34|${SUMMED}`;
sample(
  TplActHide,
  { id: 1, actList: '0', showInAct: 1 },
  { id: 2, actList: '-1|0', showInAct: 0 },
  { id: 3, actList: '0', showInAct: 1 },
  { id: 4, actList: BOSSES, showInAct: 1 },
  { id: 5, actList: '-1|0', showInAct: 0 },
  { id: 6, actList: '9', showInAct: 1 },
  { id: 10, actList: '40', showInAct: 1 },
  { id: 12, actList: SUMMED, showInAct: 1 },
);
sample(
  TplSkipBattle,
  ...[1, 2, 3, 4, 7, 9, 13, 15, 17, 19, 23, 24, 29, 31, 33, 36, 40, 41, 42, 43].map((id) => ({ id, priv: 1, cretLev: 10, vipLev: 1 })),
);
sample(
  TplStageBoss,
  ...bosses.map((name, n) => {
    const hero = HEROES.find((h) => h.name === name);
    const insID = 10_000 + 10 * (n + 1);
    return {
      id: n + 1,
      name,
      model: hero?.sign ?? 0,
      pic: `${name}.png`,
      cp: 100 * Math.round(powerOf(insID) / 100),
      chapterID: 5 * (n + 1),
      desc: `通关第${5 * (n + 1)}关后可挑战`,
      expEff: 10 * (n + 1),
      goldEff: 60 * (n + 1),
      cardExpEff: 20 * (n + 1),
      effAdd: `701001_${60 * (n + 1)}|701013_${20 * (n + 1)}`,
      rwd: `701001_${20_000 * (n + 1)}|400101_${10 * (n + 1)}`,
      insID,
    };
  }),
);
sample(TplStageRwd, ...upTo(12).map((id) => ({ id, reqStage: 10 * id, rwdInfo: `701001_${20_000 * id}|400101_${20 * id}|207015_${id}` })));
sample(
  TplStageNoobRwd,
  ...upTo(20).map((id) => ({ id, reqStage: 3 * id, rwd: `${id % 2 ? 207015 : 400101}_${5 * id}`, rwdDesc: `通关第${3 * id}关可领取` })),
);
sample(TplStageRwdAd, ...upTo(6).map((id) => ({ id, reqStage: 10 * id, rwdInfo: `701002_${50 * id}` })));
sample(TplQuickHuntCost, ...upTo(6).map((id) => ({ id, reqYB: 50 * id })));
/** What helps who has lost, once he is far enough. */
const ADVICE = [
  { funName: '升级英雄', lev: 1, res: 'helmet', gameActionID: ActionID.Heroes },
  { funName: '招募英雄', lev: 1, res: 'scroll', gameActionID: ActionID.FID_Chouka },
  { funName: '调整阵容', lev: 1, res: 'flag', gameActionID: ActionID.LineUp },
  { funName: '强化装备', lev: 6, res: 'sword', gameActionID: ActionID.FID_ZhuangBeiQiangHua },
  { funName: '培养主公', lev: 24, res: 'jade', gameActionID: actionOf(33) },
];
sample(TplStronger, ...ADVICE.map((advice, n) => ({ ...advice, id: n + 1, order: n + 1 })));
