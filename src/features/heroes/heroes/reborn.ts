// A hero begins anew, or goes for good: either gives back what he has cost.
import { TplFateGrid } from '#gen/tables';
import {
  askReturns,
  Cmd,
  CommonColor,
  cStr,
  type EntityCard,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  getBackItems,
  heroIcon,
  html,
  LT,
  lostWith,
  MgrCmn,
  noted,
  once,
  ResTypeEm,
  richText,
  rows,
  sendOnce,
  TipBox,
  ToXing,
  WealthDefine,
} from '#kit';
import { formsSince } from '../spent.ts';

/** Global value: how often a day. */
const DAILY = 290;
/** Global value: from this level on it has a price. */
const DEAR_FROM = 291;
/** Global value: that price. */
const PRICE = 292;
const RUNES = 1;

export class MgrHeroReburn extends MgrCmn {
  static getMe = once(() => new MgrHeroReburn());
  #asked = 0;
  /** His insights come off when he has begun anew, and not if he may not. */
  override on = this.msgs({
    '2.6:3.129': ({ dwRet }) => {
      if (dwRet) this.#asked = 0;
    },
    '3.46': ({ cardinfo }) => {
      if (!this.#asked || cardinfo?.cardonlyid !== this.#asked || cardinfo.lev > 1) return;
      GlobalRef.s_exSK.clearEXSkillById(this.#asked);
      this.#asked = 0;
    },
  });
  /** What he wears where only levels let him comes off as well. */
  #returns(hero: EntityCard) {
    const places = rows(TplFateGrid, { type: RUNES }).filter(({ lev }) => lev > 1);
    const runes = hero.rune.filter(({ pos }) => places.some(({ gid }) => gid === pos)).map(({ baseid: id }) => ({ id, cnt: 1 }));
    return [heroIcon(hero.CardID), ...getBackItems(hero, ['grade', 'level']), ...runes];
  }
  open(hero: EntityCard) {
    if (hero.isTryUse) return FlowTextUtils.messageLocal('试用英雄无法重生');
    if (GlobalRef.s_Crystal.isAdded(hero.OnlyID, true)) return undefined; // his level is lent
    if (hero.Lev <= 1) return FlowTextUtils.messageLocal('该英雄尚未升级，无需重生');
    const most = GlobalID.getVal(DAILY);
    const left = Math.max(0, most - GlobalData.CoinRes.GetValue(WealthDefine.WT_CARDREBONE));
    const count = cStr(`${left}/${most}`, left ? CommonColor.CC_Lianglv : CommonColor.CC_Lianghong);
    const cost = hero.Lev < GlobalID.getVal(DEAR_FROM) ? 0 : GlobalID.getVal(PRICE);
    const go = () => {
      if (sendOnce(Cmd.rebornHero, { cardonlyid: hero.OnlyID })) this.#asked = hero.OnlyID;
    };
    return askReturns(
      {
        title: '重生',
        words: html`英雄回到1级，返还以下道具<br/>${LT('今日剩余重生次数：')}${count}`,
        items: this.#returns(hero),
        cost: { coinType: ResTypeEm.RTE_YB, cost },
        ok: '重生',
      },
      left ? go : undefined,
    );
  }
}
export const isResolve = ({ OnlyID, isTryUse, Tpl }: EntityCard) => OnlyID !== 0 && !isTryUse && Tpl?.resolveItem !== undefined;
/** What his stars have cost goes with him, unless he is taken back first: whoever can do that is shown the way. */
export function resolve(hero: EntityCard) {
  const { resolveItem } = hero.Tpl ?? {};
  if (!resolveItem || hero.DisMiss(true)) return;
  const risen = formsSince(hero.CardID, 0).length > 0;
  const lost = lostWith([hero], ['tasks', 'talents', 'pellets'], ...(risen ? ['升星所用的英雄'] : []));
  const ask = () =>
    askReturns(
      {
        title: LT('分解'),
        words: html`${richText('分解后英雄将消失，并返还以下道具：')}${noted([], lost)}`,
        items: [resolveItem, ...getBackItems(hero, ['grade', 'level'])],
        ok: LT('分解'),
      },
      () => sendOnce(Cmd.resolveHero, { cardonlyid: hero.OnlyID }),
    );
  const { s_CardRecovery } = GlobalRef;
  if (!risen || !s_CardRecovery.takes(hero)) return ask();
  TipBox.STip(
    `${hero.Name}已达${ToXing(hero.Star)}，直接分解不会返还升星所用的英雄。先在王宫回退，可以取回它们。`,
    () => s_CardRecovery.openFor(hero),
    {
      ok: '前往回退',
      no: '仍要分解',
      cancel: ask,
    },
  );
}
