// The lucky cat: a slot machine that pays out premium currency. The more the player buys, the more often he may pull its lever.
import { Cmd } from '#gen/net';
import { FatCatTpl } from '#gen/tables';
import { zhaocaimaoUI } from '#gen/ui';
import { ActivityDefine, askOnce, ButtonIdDefine, clock, GlobalRef, LT, leadTo, once, ResTypeEm, rows, ShowCoinStr, ShowPrice } from '#kit';
import { Lottery, showLog } from '../Lottery.ts';
import type { Scene } from '../Show.ts';

/** Milliseconds until the reels turn. */
const BEGINS = 450;
/** The first one, at the left, stops after so many. */
const FIRST_STOP = 1250;
/** From one stop to the next. */
const BETWEEN = 100;
/** What was won has been looked at. */
const OVER = 2600;
/** A reel shows the next picture. */
const TURN = 50;

export class FatCat extends Lottery<zhaocaimaoUI> {
  static getMe = once(
    () =>
      new FatCat(zhaocaimaoUI, {
        big: [ActivityDefine.AD_FEIMAO],
        listed: true,
        dot: 'RedEm_ZHAOCAIMAO_MAIN',
        icon: ButtonIdDefine.BID_ZHAOCAIMAO,
      }),
  );
  /** Pulls, and premium currency bought since the event began. */
  num = 0;
  costNum = 0;
  override on = this.msgs({
    '28.39': ({ playedcount, rechargeyb }) => {
      [this.num, this.costNum] = [playedcount, rechargeyb];
      this.light();
      this.Redraw();
    },
    '2.6:28.38': ({ code, parm1 }) => {
      if (code) return;
      const won = { id: ResTypeEm.GetResItemID(ResTypeEm.RTE_YB), cnt: Number(parm1) };
      this.show.play([won], this.#turn(won.cnt));
    },
  });
  override onOpen = this.whileOpen({ '28.40': ({ mylogs, svrlogs }) => showLog(mylogs, svrlogs) });
  override tap = this.taps({
    Gift: () => this.show.ask(Cmd.playCat, {}),
    Showlog: () => askOnce(Cmd.catLog, {}),
    recharge: () => leadTo(() => GlobalRef.s_DayJingXuan.TurnOn()),
  });
  /** The nth row tells both how much has to be bought for the nth tier, and what the nth pull costs. */
  get #tiers() {
    return rows(FatCatTpl);
  }
  get #reached() {
    return this.#tiers.filter(({ term }) => this.costNum >= Number(term));
  }
  /** Pulls that are left; the first one needs no purchase. */
  get remain() {
    const { num, costNum } = this;
    if (num >= this.#tiers.length) return 0;
    if (!num && !costNum) return 1;
    return Math.max(0, (this.#reached.at(-1)?.num ?? 0) - num);
  }
  protected override light() {
    super.light(this.remain > 0);
  }
  override DrawUI() {
    const { ui, num, costNum } = this;
    const tiers = this.#tiers;
    const next = tiers[this.#reached.length];
    const pull = tiers[num] ?? tiers.at(-1);
    const gold = LT('元宝');
    ui.Totalcoin.text = ShowCoinStr(costNum) + gold;
    ui.remain.text = String(this.remain);
    ui.Gift.disabled = !this.remain;
    ui.Needcoin.text = ShowPrice(next ? Number(next.term) - costNum : 0) + gold;
    ui.chance.text = next ? '1' : '0';
    ui.cost0.text = String(pull?.neednum ?? 0);
    ui.boxTop.visible = this.remain > 0 || num < tiers.length;
    ui.labTop.text = this.remain ? '本次最高可得' : '下次最高可得';
    ui.Topget.text = `${pull?.maxnum ?? 0}${gold}!`;
    ui.result.visible = !next || num >= tiers.length;
    ui.totalbox.visible = !ui.result.visible;
  }
  #turn(won: number): Scene {
    return (over) => {
      const { img1, img2, img3, img4, img5, lagan } = this.ui;
      const reels = [img1, img2, img3, img4, img5];
      const digits = String(won).padStart(reels.length, '0').slice(-reels.length);
      const began = clock.now;
      this.untilClosed.tween(lagan, { rotation: 150 }, 330, {
        done: () => {
          lagan.rotation = 0;
          this.untilClosed.tween(lagan, { rotation: 150 }, 330, { from: true });
        },
      });
      this.untilClosed.loop(
        TURN,
        () => {
          const gone = clock.now - began;
          for (const [n, reel] of reels.entries())
            if (gone >= FIRST_STOP + n * BETWEEN) reel.text = digits[n] ?? '0';
            else if (gone >= BEGINS) reel.text = String((Math.floor(gone / TURN) * 3 + n) % 10);
          if (gone < OVER) return;
          this.untilClosed.clear('reels');
          over();
        },
        'reels',
      );
    };
  }
}
