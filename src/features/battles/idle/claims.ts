// Claims of what the heroes brought in, and quick battles: the player is asked before energy goes to waste.
import {
  Cmd,
  type CmdIn,
  GlobalData,
  GlobalID,
  GlobalRef,
  html,
  LT,
  PlatformInterface,
  ResTypeEm,
  richText,
  sendOnce,
  stageMgr,
  TipBox,
} from '#kit';
import { Hunt } from './Hunt.ts';
import { LayADTip } from './LayADTip.ts';
import { LayJieSuan } from './LayJieSuan.ts';
import { Ask, QUICK_SECS } from './rules.ts';

/** Kinds of resources. */
export const GOLD = 1;
export const EXP = 3;
const HERO_EXP = 8;
const ENERGY = 17;
/** The setting for the most energy that a possible prize may lead to. */
const MAX_ENERGY = 596;

/** Claims what the heroes brought in, or has them fight two hours at once. */
export function claimIncome(type: number = Ask.AOT_GETPRIZENOMAL) {
  const hunt = Hunt.getMe();
  const quick = type === Ask.AOT_GETPRIZEQUICK;
  const secs = quick ? QUICK_SECS : Math.min(hunt.elapsed, hunt.maxHuntT) / 1000;
  const energy = GlobalData.CoinRes.OrderEnergy + hunt.yieldOf('energyEff') * Math.ceil(secs / hunt.interval);
  const ask = (more?: { useggtime: boolean }) => sendOnce(Cmd.campaign, { ...more, opttype: type, param: 0 });
  const claim = () => {
    const { usedCnt, totalCnt } = hunt;
    if (quick || !PlatformInterface.getMe().CanShowAD || usedCnt >= totalCnt) return ask();
    LayADTip.getMe().AdTip({ name: LT('挂机收益') }, `${LT('观看广告可领取双倍收益，今日次数：')}${usedCnt}/${totalCnt}`, (useggtime) =>
      ask({ useggtime }),
    );
  };
  if (energy <= GlobalRef.s_SomeMgr.MaxEnergy) claim();
  else
    TipBox.STip(
      quick
        ? html`${LT('快速战斗获得的精力将超出上限')}<br/>${LT('超出部分无法获得，是否继续？')}`
        : richText('精力将超出上限，超出部分无法获得，是否继续领取？'),
      claim,
    );
}

/** The server tells what a claim may bring. */
export function checkPossiblePrize({ ntype, prizes }: CmdIn['7.19']) {
  const item = ResTypeEm.GetResItemID(ENERGY);
  const more = prizes.reduce((sum, { itemid, itemcount }) => (itemid === item ? sum + itemcount : sum), 0);
  if (GlobalData.CoinRes.OrderEnergy + more >= GlobalID.getVal(MAX_ENERGY))
    TipBox.STip(
      richText(ntype ? '精力将超出上限，超出部分无法获得，是否继续快速战斗？' : '精力将超出上限，超出部分无法获得，是否继续领取？'),
      () => sendOnce(Cmd.campaign, { opttype: ntype, param: 0 }),
    );
}

/** Tells of every refusal, whatever was asked. */
export function showClaimed({ thecode, opttype, items, addgold, addheroexp, totaltime, expdetail }: CmdIn['7.15']) {
  if (thecode || (opttype !== Ask.AOT_GETPRIZENOMAL && opttype !== Ask.AOT_GETPRIZEQUICK)) return;
  const { oldlevel = 0, oldexp = 0, addexp = 0 } = expdetail ?? {};
  const won = [...items, { id: ResTypeEm.GetResItemID(GOLD), cnt: addgold }, { id: ResTypeEm.GetResItemID(HERO_EXP), cnt: addheroexp }];
  const brought = won.filter(({ cnt }) => cnt > 0);
  const tell = () => LayJieSuan.getMe().GoOpen(totaltime, oldlevel, oldexp, addexp, brought);
  const { s_LevUpMgr } = GlobalRef;
  if (stageMgr.isTop(s_LevUpMgr)) s_LevUpMgr.ending(tell);
  else tell();
}
