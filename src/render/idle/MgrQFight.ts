// A quick battle: what two hours on the idle stage bring, at once.
import { TplChoiceness, TplQuickHuntCost } from '#gen/tables';
import { zhandou6UI } from '#gen/ui';
import {
  clock,
  EconomySrv,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  html,
  LT,
  MgrCmn,
  once,
  Parse2Itm,
  PlatformInterface,
  row,
  ShowCoinStr,
  send,
  typeOut,
} from '#kit';
import { Hunt } from './Hunt.ts';

/**
 * Draws the quick battle window and decides how a press of its button is paid for. The day's
 * counters come from `Hunt`, the allowances from global values and other features, and the getters
 * turn both into plays left. `DrawHuntData` shows the result and `#fight` tests the same things in
 * the same order: a card first, then a play that is left, then the privilege shop. Server messages
 * and level events redraw the counts, and `ChkTip` sets the red dot whether or not the window is
 * open.
 */
const LEVEL = 15,
  CARD = 207021,
  PACK = 71,
  LAST_PRICE = 6,
  FREE = 0,
  BOUGHT = 5,
  VIP_BOUGHT = 7,
  PLAYS = 1,
  IDLE = 0,
  QUICK = 1,
  REST = 3000,
  GREEN = '#29794f',
  BROWN = '#5c3b38';

export class MgrQFight extends MgrCmn<zhandou6UI> {
  static getMe = once(() => new MgrQFight(zhandou6UI));
  override cfg = { free: true };
  #hunt = Hunt.getMe();
  override on = this.msgs({
    '7.16': () => {
      this.ChkTip();
      this.DrawHuntData();
    },
    '2.6': () => this.DrawHuntData(),
    '28.29': () => this.TurnOff(),
    UIE_VipLevChange: () => this.DrawHuntData(),
    UIE_MainPLev: () => this.ChkTip(),
  });
  override tap = this.taps({
    btnAct: () => GlobalRef.s_SpeRightShop?.TurnOn(),
    btnFreeCombat: () => this.#fight(),
    btnGot: () => GlobalRef.s_Combat?.ChkEng(IDLE),
    btnCharge: () => EconomySrv.rechargeGoods(this.#pack?.rechargeid ?? 0),
  });
  #end = this.clock('labAct', { steps: [[0, '剩余[day]天[hh]小时']] });

  override CanOpen() {
    if (GlobalData.CoinRes.Lev >= LEVEL) return true;
    FlowTextUtils.message(LT(101300) + LEVEL + LT(100446));
    return false;
  }

  // how often, today

  get MaxFreeTime() {
    // Three sources add up, and a feature that is absent adds 0: a global value of 2, a privilege
    // of 1 and no `p_Baozi` make 3.
    return GlobalID.getVal(13) + this.#priv(FREE) + (GlobalRef.p_Baozi?.getGamePlayTime(PLAYS) ?? 0);
  }
  get PayTimeMax() {
    const event = GlobalRef.s_LimitLoopQuick?.GetExPayCnt() ?? 0;
    return this.#priv(BOUGHT) + GlobalID.getVal(99) + event + (GlobalRef.s_SomeMgr?.GetVCnt(VIP_BOUGHT) ?? 0);
  }
  get PayTimeUsed() {
    return this.#hunt.info?.quickdaytimesbuy ?? 0;
  }
  /**
   * The allowance can shrink after plays were used, as when a privilege ends: 2 allowed and 3 used
   * would give -1, so it stops at 0.
   */
  get LeftFreeTime() {
    return Math.max(0, this.MaxFreeTime - this.#used);
  }
  /**
   * Free and bought plays together, so it stays above 0 while a free one remains. With 2 free and
   * 3 to buy, 2 used and 1 bought leave 3 + 2 - 2 - 1 = 2.
   */
  get LeftTime() {
    return Math.max(0, this.PayTimeMax + this.MaxFreeTime - this.#used - this.PayTimeUsed);
  }
  /**
   * Reads 0 until `Hunt` has its info, so the full allowance shows until then.
   */
  get #used() {
    return this.#hunt.info?.quickdaytimes ?? 0;
  }
  #priv(kind: number) {
    return GlobalRef.s_SpeRightShop?.GetValueBySPType(kind) ?? 0;
  }
  /** When the player's privilege ends, in seconds; -1 for never. */
  get #until() {
    return GlobalRef.s_SpeRightShop?.GetTimesBySPType(FREE) ?? 0;
  }
  get #pack() {
    return row(TplChoiceness, { index: PACK });
  }

  /**
   * Yields, preview and speech are set here and not in `DrawHuntData`, so a message that redraws
   * the counts does not start the typed speech again.
   */
  override Opened() {
    const { ui } = this,
      yields = [
        [ui.labCardExpEff, 'heroExp'],
        [ui.labEngrgyEff, 'energy'],
        [ui.labPrest, 'prestige'],
        [ui.labExpEff, 'exp'],
        [ui.labGoldEff, 'gold'],
      ] as const;
    for (const [label, kind] of yields) label.text = LT(102008, this.#hunt.yieldOf(kind));
    ui.listItems.array = this.#hunt.preview;
    ui.boxItemUse.visible = false;
    const speech = typeOut(ui.labDesc, LT(this.#holds ? 102007 : 102006));
    this.ending(speech);
  }
  /**
   * -1 needs its own test, because it is smaller than any server time and would otherwise count as
   * run out. An absent shop gives 0, which means no privilege.
   */
  get #holds() {
    return this.#until === -1 || this.#until > GlobalData.SvrSecs;
  }
  override DrawUI() {
    this.DrawHuntData();
  }
  DrawHuntData() {
    // Messages and the timer of `#fight` come here even when the window is shut.
    if (!this.isOpen) return;
    const { ui } = this,
      holds = this.#holds,
      cards = GlobalData.GetBag.GetItemCnt(CARD),
      free = this.LeftFreeTime,
      left = this.LeftTime,
      told = (start: string, n: number, most: number) =>
        html`<span style="color:${BROWN}">${start}</span><span style="color:${GREEN}">${n}/${most}</span><span style="color:${BROWN}">${LT(100354)}</span>`;
    ui.btnAct.visible = ui.boxPriv.visible = !holds;
    ui.imgAct.visible = holds;
    if (this.#until === -1) ui.labAct.text = LT(100562);
    else if (holds) this.#end.run((this.#until - GlobalData.SvrSecs) * 1000);
    else ui.labAct.text = '';
    if (this.#pack) {
      ui.listPrivRwd.array = Parse2Itm(this.#pack.rwd);
      ui.btnCharge.label = PlatformInterface.getMe().RmbDesc(this.#pack.nowPrice);
    }
    // Prices go by the number of the purchase: after 2 bought plays row 3 counts. Past the end of
    // the table the price stays that of row 6. `paid` holds only when neither a card nor a free
    // play would be used first.
    const price = row(TplQuickHuntCost, { id: this.PayTimeUsed + 1 }) ?? row(TplQuickHuntCost, { id: LAST_PRICE }),
      paid = !cards && !free && left > 0;
    ui.labCost.visible = cards > 0 || paid;
    ui.iconCost.visible = paid;
    ui.iconCost2.visible = cards > 0;
    ui.labCost.text = cards ? `${ShowCoinStr(cards)}/1` : String(price?.reqYB ?? '');
    // A card hides the counts, free plays come next, and only then is `left` set against
    // `PayTimeMax`. By then no free play remains.
    ui.labRestT.html = cards ? LT(200290) : free ? told(LT(100564), free, this.MaxFreeTime) : told(LT(100568), left, this.PayTimeMax);
    ui.btnFreeCombat.label = cards || paid ? '' : free ? LT(100565) : LT(holds ? 100570 : 100569);
    // Without the privilege the button stays live even with nothing left, because the press then
    // leads to the shop.
    ui.btnFreeCombat.disabled = !cards && !left && holds;
  }
  #fight() {
    // The request needs the id of one single stack, not the kind of card, so the bag is searched
    // for it.
    const { btnFreeCombat } = this.ui,
      card = GlobalData.GetBag.GetItemCnt(CARD) ? [...GlobalData.GetBag.items.values()].find((i) => i.dwBaseId === CARD) : undefined;
    // Blocks a second press while the answer is on its way. `DrawHuntData` sets the button anew
    // from the counts, after three seconds or sooner if 7.16 arrives.
    btnFreeCombat.disabled = true;
    clock.once(REST, this, () => this.DrawHuntData(), { key: 'rest' });
    if (card) send('2.21', { i64id: card.i64Id, dwCretTmpId: 0 });
    else if (this.LeftTime) GlobalRef.s_Combat?.ChkEng(QUICK);
    else GlobalRef.s_SpeRightShop?.TurnOn();
  }
  ChkTip() {
    // Only free plays light the dot; cards and plays to be bought do not.
    this.dot(GlobalData.CoinRes.Lev >= LEVEL && this.LeftFreeTime > 0, 'RedEm_R35', 'RedEm_CJ3');
  }
}
