// A quick battle: what two hours on the idle stage bring, at once.
import { TplChoiceness, TplReCharge } from '#gen/tables';
import { zhandou6UI } from '#gen/ui';
import {
  Cmd,
  CommonColor,
  clock,
  cStr,
  EconomySrv,
  FlowTextUtils,
  fitSnugly,
  GlobalData,
  GlobalRef,
  html,
  LT,
  lacks,
  leadTo,
  MgrCmn,
  type Node,
  once,
  PlatformInterface,
  ResTypeEm,
  row,
  ShowCoinStr,
  sendOnce,
  showPicture,
  showSpoils,
  typeOut,
} from '#kit';
import { claimIncome } from './claims.ts';
import { Hunt } from './Hunt.ts';
import { Ask, QUICK_CARD, QUICK_SECS, quickBattles, type Yield } from './rules.ts';

/**
 * Both the opening check and the red dot compare the player's level with this, so the dot cannot
 * light up for a panel that refuses to open.
 */
export const QUICK_LEVEL = 15;
/** Kind of privilege: more free ones. */
const PRIV_FREE = 0;
/** What an event adds, among its extra plays. */
const PLAYS = 1;
const PACK = 71;
const YB = 2;
/**
 * As an end time it is smaller than any clock reading, so it has to be tested by itself before an
 * end is compared with the present or counted down to.
 */
const FOR_EVER = -1;
const PER_ROW = 5;
/** Milliseconds that the button rests after a tap. */
const REST = 3000;
/** Milliseconds between two looks at the red dot. */
const POLL = 500;
/** When the speech box opens, and how fast. */
const SPEAKS = { delay: 1000, ms: 250 };
const { CC_Lianglv: GREEN, CC_Brown_L: BROWN } = CommonColor;
const privilege = (kind: number) => GlobalRef.s_SpeRightShop.GetValueBySPType(kind);
/** When the player's privilege ends, in seconds. */
const privilegeEnd = () => GlobalRef.s_SpeRightShop.GetTimesBySPType(PRIV_FREE);
const timesLeft = (start: string, left: number, most: number) =>
  html`${cStr(start, BROWN)}${cStr(`${left}/${most}`, GREEN)}${cStr(LT('次#100354'), BROWN)}`;

export class MgrQFight extends MgrCmn<zhandou6UI> {
  static getMe = once(() => new MgrQFight(zhandou6UI));
  override cfg = { free: true };
  /** What the pack of the privilege is sold as. */
  _rmbTpl: TplReCharge | undefined;
  /**
   * At zero the callback runs drawSP, which offers the pack again once the privilege has run out.
   */
  readonly m_Timer = this.clock(
    'labAct',
    {
      before: '剩余 ',
      steps: [
        [86_400_000 - 1, '[day]天[hh]小时#100927'],
        [3_600_000 - 1, '[hh]小时[mm]分#100928'],
        [60_000 - 1, '[mm]分[ss]秒#100929'],
        [0, '[ss]秒#100930'],
      ],
    },
    (left) => left || this.drawSP(),
  );
  readonly #hunt = Hunt.getMe();
  /**
   * Kept outside the button because messages redraw it during the rest and would otherwise enable
   * it too early.
   */
  #rests = false;
  /** What the speech box says. */
  #said = '';
  override endsWithDay = true;
  override on = this.msgs({
    '7.16': () => {
      clock.loop(POLL, this, this.ChkTip); // privileges and events give free battles without a word
      this.ChkTip();
      this.Redraw();
    },
    '2.6': () => this.DrawHuntData(),
    UIE_VipLevChange: () => this.Redraw(),
    spchange: () => this.Redraw(),
    UIE_MainPLev: () => this.ChkTip(),
  });
  override tap = this.taps({
    btnAct: () => this.#toShop(),
    btnCharge: () => this._rmbTpl && EconomySrv.gotoPrepay(this._rmbTpl),
  });

  get lay() {
    return this.view?.ui;
  }
  override CanOpen() {
    if (GlobalData.CoinRes.Lev >= QUICK_LEVEL) return true;
    FlowTextUtils.message(LT('快速战斗#101300') + QUICK_LEVEL + LT('级开启'));
    return false;
  }
  /**
   * Only free battles count: cards in the bag or battles for money leave the dot dark.
   */
  ChkTip = () => this.dot(GlobalData.CoinRes.Lev >= QUICK_LEVEL && this.times.freeLeft > 0, 'RedEm_R35');

  // how often, today

  get times() {
    // Until the hunt's info has arrived both counts are taken as 0. Nothing is cached, so each
    // read follows the current privilege, events and VIP level.
    const { quickdaytimes: used = 0, quickdaytimesbuy: bought = 0 } = this.#hunt.info ?? {};
    return quickBattles(
      { used, bought },
      {
        privilege,
        meals: GlobalRef.p_Baozi.getGamePlayTime(PLAYS),
        event: GlobalRef.s_LimitLoopQuick.GetExPayCnt(),
        vip: GlobalData.GetVipLB,
      },
    );
  }
  get quickCards() {
    return GlobalData.GetBag.GetItemCnt(QUICK_CARD);
  }

  // the view

  override InitLay() {
    const { btnGot, btnFreeCombat, iconCost, iconCost2 } = this.ui.boxDeeds.ui;
    btnGot.tap = () => claimIncome();
    btnFreeCombat.tap = () => this.#fight();
    showPicture(iconCost, ResTypeEm.GetResItemSmallIconStr(YB));
    showPicture(iconCost2, 'sicon_10496.png', 'icon');
  }
  override Closed() {
    // Forgetting the words lets the speech box play again at the next opening; otherwise #say
    // would find them unchanged and return.
    this.#said = '';
    clock.stop(this.ui.imgDesc);
  }
  override DrawUI() {
    const { ui } = this.ui.boxYields;
    const hunt = this.#hunt;
    // Only whole rounds count, so the division is floored before multiplying. If QUICK_SECS is
    // 7200, the interval 7 and the yield 3, that is 1028 rounds and "+3084".
    const brings = (kind: Yield) => LT('+&0&', ShowCoinStr(Math.floor(QUICK_SECS / hunt.interval) * hunt.yieldOf(kind)));
    ui.labCardExpEff.text = brings('cardExpEff');
    ui.labEngrgyEff.text = brings('energyEff');
    ui.labPrest.text = brings('prestEff');
    ui.labExpEff.text = brings('expEff');
    ui.labGoldEff.text = brings('goldEff');
    showSpoils(this.ui.listItems, hunt.preview, PER_ROW);
    this.DrawHuntData();
  }
  DrawHuntData() {
    // Messages and the end of the button's rest also call this while the panel is closed.
    if (!this.isOpen) return;
    const { btnAct, imgAct, labAct } = this.ui;
    const holds = privilege(PRIV_FREE) !== 0;
    const end = privilegeEnd();
    btnAct.visible = !holds;
    imgAct.visible = labAct.visible = holds;
    // The old countdown stops before the label is set, so it cannot write over the fixed text of a
    // privilege without end. With an end, the label starts empty and the timer fills it.
    this.m_Timer.stop();
    labAct.text = holds && end === FOR_EVER ? LT('已激活#100562') : '';
    if (holds && end !== FOR_EVER) this.m_Timer.runTo(end);
    this.#drawButton(holds);
    this.drawSP();
  }
  /** Cards are spent first, then what is free, then money. */
  #drawButton(holds: boolean) {
    const { btnFreeCombat, labCost, labQuick, iconCost, iconCost2 } = this.ui.boxDeeds.ui;
    const { quickCards: cards, times } = this;
    const { freeLeft: free, left } = times;
    // True only when neither a card nor a free battle is there but some can still be bought. With
    // 0 cards, 0 free and 3 left, the price shows and the button has no words.
    const bought = !cards && !free && left > 0;
    const priced = cards > 0 || bought;
    labCost.visible = labQuick.visible = priced;
    labCost.text = cards ? `${ShowCoinStr(cards)}/1` : String(times.price);
    iconCost.visible = bought;
    iconCost2.visible = cards > 0;
    btnFreeCombat.label = priced ? '' : free ? LT('免费战斗') : LT(holds ? '今日次数已用完#100570' : '增加次数');
    // Without the privilege the button stays enabled even when nothing is left, since the tap then
    // leads to the shop.
    btnFreeCombat.disabled = this.#rests || (!cards && !left && holds);
    if (cards) this.ui.labRestT.html = cStr(LT('优先消耗急行军令'), BROWN);
    else
      this.ui.labRestT.html = free
        ? timesLeft(LT('今日免费次数：'), free, times.free)
        : timesLeft(LT('今日剩余次数：#100568'), left, times.forSale);
  }
  /** Offers the privilege to whoever lacks it. */
  drawSP() {
    const { ui } = this;
    const holds = privilegeEnd() === FOR_EVER || privilegeEnd() > GlobalData.SvrSecs;
    // A holder gets no pack, which leaves _rmbTpl undefined: the offer is hidden and a tap on
    // btnCharge does nothing.
    const pack = holds ? undefined : row(TplChoiceness, PACK);
    this._rmbTpl = pack && row(TplReCharge, pack.rechargeid);
    ui.boxPriv.visible = this._rmbTpl !== undefined;
    ui.listPrivRwd.array = pack?.rwd ?? [];
    ui.btnCharge.label = PlatformInterface.getMe().RmbDesc(this._rmbTpl?.needMoney ?? 0);
    showPicture(ui.imgQTip, GlobalRef.s_SpeRightShop.chkQFightRes ? 'tx_myxg.png' : 'tx_yjjh.png');
    this.#say(LT(holds ? '特权生效中，每天可以进行更多次快速战斗！' : '激活快速战斗特权，每天可获得更多免费次数！'));
    fitSnugly(this);
  }
  #say(words: string) {
    const { imgDesc, labDesc } = this.ui;
    // drawSP runs with every redraw of the counts, so without this check the box would shrink and
    // type its words anew each time.
    if (words === this.#said) return;
    this.#said = words;
    labDesc.html = words; // it takes its room at once
    imgDesc.scaleX = imgDesc.scaleY = 0;
    const done = () => this.ending(typeOut(labDesc, words));
    // Hides the letters while the box grows; typing starts from done, after the tween.
    labDesc.letters = 0;
    clock.tween<Node>(imgDesc, { scaleX: 1, scaleY: 1 }, SPEAKS.ms, { delay: SPEAKS.delay, ease: 'backOut', done });
  }

  #fight() {
    const card = GlobalData.GetBag.getItemByBaseId(QUICK_CARD);
    const { left, freeLeft, price } = this.times;
    if (!card && !left) return this.#toShop();
    // Leaves before the rest begins, so a player short of money can tap again at once.
    if (!card && !freeLeft && lacks({ coinType: YB, cost: price })) return;
    const rest = (rests: boolean) => {
      this.#rests = rests;
      this.DrawHuntData();
    };
    rest(true);
    // If the panel has closed by then, the flag is still cleared and only the drawing is skipped.
    clock.once(REST, this, () => rest(false));
    // The same order as #drawButton shows: a card goes first, even if free battles remain.
    if (card) sendOnce(Cmd.useItem, { i64id: card.i64Id, dwCretTmpId: 0 });
    else claimIncome(Ask.AOT_GETPRIZEQUICK);
  }
  #toShop() {
    return leadTo(() => GlobalRef.s_SpeRightShop.TurnOn());
  }
}
