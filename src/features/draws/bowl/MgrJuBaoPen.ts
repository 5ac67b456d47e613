// The treasure bowl: premium currency gathers in it, and once in a while the player may buy all of it.
import { TplReCharge } from '#gen/tables';
import { jubaopenUI } from '#gen/ui';
import { ButtonIdDefine, EconomySrv, FunctionID, GlobalData, isUnlocked, LT, MgrCmn, once, playerValue, ResTypeEm, rows } from '#kit';
import { effectIn, Show } from '../Show.ts';

const KIND = 37;
const FILLS = 11184;

export class MgrJuBaoPen extends MgrCmn<jubaopenUI> {
  static getMe = once(() => new MgrJuBaoPen(jubaopenUI));
  override fun = FunctionID.FID_JuBaoPen;
  NumYB = 0;
  Got = false;
  readonly #show = new Show(this);
  /** The day on which it was bought, as the server only tells that it was; 0 while it is for sale. */
  readonly #bought = playerValue<number>('bowlBought', 0);
  m_Timer = this.clock('labTime', { steps: [[0, '[hour]:[mm]:[ss]#101882']] });
  override endsWithDay = true;
  override on = this.msgs({
    UIE_ConInited: () => this.ChkRD(),
    UIE_PLevChanged: () => this.ChkRD(),
    '28.29': () => this.ChkRD(),
    '28.164': ({ numYB, isBuy }) => {
      this.NumYB = numYB;
      this.Got = isBuy;
      this.#bought.val = isBuy ? this.#bought.val || GlobalData.dayNumber : 0;
      this.Redraw();
    },
    '2.6:28.165': ({ code, parm1 }) => {
      if (code || !this.view) return;
      const won = { id: ResTypeEm.GetResItemID(ResTypeEm.RTE_YB), cnt: Number(parm1) };
      this.#show.play([won], effectIn(this, this.ui.OnceEff, FILLS));
    },
  });
  override ChkRD() {
    this.homeBtn(ButtonIdDefine.BID_JuBaoPen, isUnlocked(FunctionID.FID_JuBaoPen));
  }
  override DrawUI() {
    const { LabNum, Btn0, Btn1, Btn2 } = this.ui;
    const { NumYB, Got } = this;
    const goods = rows(TplReCharge, { chargeType: KIND });
    LabNum.text = String(NumYB);
    this.m_Timer.runToMidnight(Number(Got && this.#bought.val === GlobalData.dayNumber)); // the next one comes a day later
    for (const [n, button] of [Btn0, Btn1, Btn2].entries()) {
      const sold = goods[n];
      button.label = Got ? LT('已购买') : (sold?.name ?? '');
      button.disabled = Got || !NumYB || !sold;
      button.tap = () => sold && EconomySrv.gotoPrepay(sold);
    }
  }
}
