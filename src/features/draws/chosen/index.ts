// Summoning with a hero in mind, whom the player chooses among those whom the age of the server allows.
import { TplOption } from '#gen/tables';
import { zixuanzhaohuan3UI } from '#gen/ui';
import { ActivityDefine, affords, ButtonIdDefine, GlobalData, LotteryType, LT, once, Parse2Itm, provide, rows } from '#kit';
import { openLadder, openPacks } from '../Lottery.ts';
import { Towards } from '../Towards.ts';

export class MgrChooseSummon extends Towards<zixuanzhaohuan3UI> {
  static getMe = once(
    () =>
      new MgrChooseSummon(zixuanzhaohuan3UI, {
        big: [ActivityDefine.AD_CHOOSELOTTERY],
        dot: 'RedEm_ZiXuanZhaohuan',
        icon: ButtonIdDefine.BID_ZiXuanChouKa,
        ladder: 42,
        pool: LotteryType.WANTED,
        kept: 'opsummon',
        title: 100387,
        called: 100371,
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
    btnGift: () => openPacks(LT(100369), () => this.#gifts, LT(100323)),
    imgItem: () => openLadder(this.act, () => this.drawn, LT(100370), LT(101059)),
  });
  /** The event behind it has packs. */
  get #gifts() {
    return this.parts.find(({ tpl }) => tpl.mainID === (this.act?.tpl.mainID ?? 0) + 1);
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
provide('s_ChooseSummon', MgrChooseSummon.getMe);
