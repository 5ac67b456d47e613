// Recruiting heroes of yin and yang: the player names one, and those who draw most are ranked.
import { TplYinyangChoice } from '#gen/tables';
import { dianjiang3UI } from '#gen/ui';
import {
  ActivityDefine,
  ButtonIdDefine,
  Draws,
  EntityCard,
  GlobalID,
  GlobalRef,
  LotteryType,
  LT,
  once,
  PanelRMBGift,
  packsIn,
  Ranking,
  rows,
} from '#kit';
import { openLadder } from '../Lottery.ts';
import { Towards } from '../Towards.ts';

/**
 * Sub-types under which the parts of this event are looked up; the draws are also the ladder that
 * the base class is given.
 */
const Kind = { draws: 91, packs: 92, ranking: 93 };
/** Those who have drawn most. */
const BOARD = 29;
/** A global value: draws for premium currency that a day has. */
const A_DAY = 494;
const LINE_UPS = 2;

export class MgrYYChoseAc extends Towards<dianjiang3UI> {
  static getMe = once(
    () =>
      new MgrYYChoseAc(dianjiang3UI, {
        big: [ActivityDefine.AD_SMXUANZE],
        dot: 'RedEm_YYXZ',
        icon: ButtonIdDefine.BID_YYZuanZe,
        ladder: Kind.draws,
        pool: LotteryType.WANTED_YY,
        kept: '.yinyangChioce',
        title: '选择英雄#100387',
        called: '阴阳英雄招募',
        rests: 0,
        // Each row pairs a hero with the number of draws after which he is promised.
        heroes: () => rows(TplYinyangChoice).map(({ heroId, PromisedNum }) => ({ item: heroId, after: PromisedNum })),
        drawn: (told) => told.oaupchoukatimes6,
      }),
  );
  readonly #ranking = new Ranking(BOARD);
  /**
   * The window is updated only by a board message that the ranking takes as its own; others pass
   * without effect.
   */
  override onOpen = this.whileOpen({ '16.2': (b) => this.#ranking.take(b) && this.#ranking.update(this.#shown) });
  override tap = this.taps({
    ...this.deeds,
    btnGift: () =>
      PanelRMBGift.getMe().open({
        title: LT('阴阳礼包'),
        desc: LT('购买次数每日0点重置'),
        packs: () => packsIn(this.part(Kind.packs)?.lines[0]?.plain),
      }),
    // The board is asked for first and shown at once with what is known. The answer arrives as
    // 16.2 and fills it in.
    btnRank: () => {
      this.#ranking.ask();
      this.#ranking.show(this.#shown);
    },
    btnRec: () => GlobalRef.LayRecomHero.OpenLay(LINE_UPS),
    imgItem: () => openLadder(this.act, () => this.drawn),
  });
  /**
   * Place and tiers are left out altogether while the ranking part or its detail is missing,
   * instead of being passed as undefined.
   */
  get #shown() {
    const { lines, detail } = this.part(Kind.ranking) ?? {};
    const tiers = lines?.map(({ param1: first, param2: last, rwd0: rwds }) => ({ first, last, rwds }));
    return {
      title: this.ui.btnRank.label,
      caption: '招募次数',
      val: this.drawn,
      ...(detail && { place: detail.rank }),
      ...(tiers && { tiers }),
    };
  }
  override DrawUI() {
    super.DrawUI();
    const { ui } = this;
    // The offer lists a line-up as id:level:main, parted by bars. From 5:100:1|7:100 come two
    // heroes of level 100, the first of them main; a missing third field means not main, and a
    // piece with id 0 is dropped.
    ui.listZSItem.array = (this.offer?.plain ?? '').split('|').flatMap((text) => {
      const [cardid = 0, lev = 0, main] = text.split(':').map(Number);
      return cardid ? { hero: new EntityCard({ cardid, lev }), main: main === 1 } : [];
    });
    // Until the server has told the count, nothing is taken off and the full allowance shows. With
    // 100 a day and 30 used it reads 70, and it stops at 0.
    ui.htmlYBTips.html =
      LT('今日元宝招募剩余次数：#101080') + Math.max(0, GlobalID.getVal(A_DAY) - (Draws.getMe().told?.oachoukaybtimes6 ?? 0));
    // Packs and ranking are events of their own, so each button shows only while its part is
    // there.
    ui.btnGift.visible = this.part(Kind.packs) !== undefined;
    ui.btnRank.visible = this.part(Kind.ranking) !== undefined;
  }
}
