// Summoning with a hero in mind, whom the player chooses among those whom the age of the server allows.
import { TplActivityMain, TplOption } from '#gen/tables';
import { zixuanzhaohuan3UI } from '#gen/ui';
import { type ActEntry, ActivityDefine, affords, ButtonIdDefine, GlobalData, LotteryType, LT, once, Parse2Itm, rows } from '#kit';
import { openLadder, openPacks } from '../Lottery.ts';
import { Towards } from '../Towards.ts';

export class MgrChooseSummon extends Towards<zixuanzhaohuan3UI> {
  static getMe = once(
    () =>
      new MgrChooseSummon(zixuanzhaohuan3UI, {
        big: [ActivityDefine.AD_CHOOSELOTTERY],
        listed: true,
        dot: 'RedEm_ZiXuanZhaohuan',
        icon: ButtonIdDefine.BID_ZiXuanChouKa,
        ladder: 42,
        pool: LotteryType.WANTED,
        kept: 'opsummon',
        title: '选择英雄#100387',
        called: '自选英雄招募',
        rests: -1,
        heroes: () =>
          rows(TplOption)
            .filter(({ OpenSvr }) => OpenSvr < GlobalData.SvrOpenDay)
            .map(({ id, reqCnt }) => ({ item: id, after: reqCnt })),
        drawn: (told) => told.oaupchoukatimes3,
      }),
  );
  override tap = this.taps({
    ...this.deeds,
    btnGift: () => openPacks(LT('自选招募礼包'), () => this.#gifts, LT('购买次数每日0点重置')),
    imgItem: () =>
      openLadder(
        this.act,
        () => this.drawn,
        LT('当前招募次数：#100370'),
        LT('累计招募达到目标次数即可领取奖励，全部达成后重新累计#101059'),
      ),
  });
  /** The event behind it has packs, whether it is listed or not. */
  protected override others({ tpl }: ActEntry) {
    return rows(TplActivityMain, { mainID: tpl.mainID + 1 });
  }
  get #gifts() {
    return this.parts[1];
  }
  /** Whoever has something to draw with is called. */
  protected override get calls() {
    const token = this.opened && this.pool?.itemCost;
    return super.calls || Boolean(token && affords({ itemID: token.id, cost: 1 }));
  }
  override DrawUI() {
    super.DrawUI();
    this.ui.ListRwd.array = Parse2Itm(this.offer?.plain ?? '');
    this.ui.btnGift.visible = this.#gifts !== undefined;
  }
}
