// The god of fortune: who spends premium currency is rewarded, and who buys some may begin anew.
import { TplLuckGod } from '#gen/tables';
import { fushenUI, tishi4UI } from '#gen/ui';
import {
  ActivityDefine,
  ButtonIdDefine,
  type CmdIn,
  cStr,
  GlobalID,
  html,
  LT,
  MgrCmn,
  MgrSingleActBase,
  once,
  PanelIntro,
  provide,
  rows,
  sendOnce,
} from '#kit';
import { idsOf } from '../Lottery.ts';

/** Premium currency that has to be bought for a reset. */
const PRICE = 1000;
/** Global value: the most resets. */
const MOST = 463;
const RESET = 1;
const WAIT = 3000;
const INK = '#5c3b38';
const MARK = '#b93434';

interface Resets {
  price: number;
  /** What the player has bought, and the resets that he has used. */
  charge: number;
  count: number;
}
const most = () => GlobalID.getVal(MOST);
const earned = (charge: number) => Math.min(Math.floor(charge / PRICE), most());

/** Has the player think before he begins anew. */
export class PanelLuckGold extends MgrCmn<tishi4UI> {
  static getMe = once(() => new PanelLuckGold(tishi4UI));
  override cfg = { free: true, hideSheildTip: true };
  #resets: Resets = { price: PRICE, charge: 0, count: 0 };
  readonly #wait = this.clock('btnReset', { steps: [[0, '[s]秒']], end: '确定#100287' }, (left) => {
    this.ui.btnReset.disabled = left > 0 || this.#resets.count >= most();
  });
  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnReset: () => {
      sendOnce('28.65', { opttype: RESET });
      this.TurnOff();
    },
  });
  Open(resets: Resets) {
    this.#resets = resets;
    this.TurnOn();
  }
  override DrawUI() {
    const { htmlTip, htmlCnt, htmlCzt } = this.ui;
    const { price, charge, count } = this.#resets;
    const mark = (value: number) => cStr(value, MARK, 22);
    const ink = (words: string) => cStr(words, INK, 22);
    htmlTip.html = html`${ink(LT('每充值'))}${mark(price / 10)}${ink(LT('元可获得'))}${mark(1)}${ink(LT('次重置机会'))}`;
    htmlCnt.html = html`${ink(LT('已充值#101033'))}${mark(charge / 10)}${ink(LT('元，剩余重置'))}${mark(earned(charge) - count)}${ink(LT('次#100354'))}`;
    htmlCzt.html = LT('重置后可重新领取全部奖励，请先领完本轮奖励再重置。');
    this.#wait.run(WAIT);
  }
}

export class MgrLuckGod extends MgrSingleActBase<fushenUI> {
  static getMe = once(
    () => new MgrLuckGod(fushenUI, { big: [ActivityDefine.AD_LUCKYGOD], dot: 'RedEm_LG', icon: ButtonIdDefine.BID_LuckGod }),
  );
  #told: CmdIn['28.64'] | undefined;
  override on = this.msgs({
    '28.64': (b) => {
      this.#told = b;
      this.light();
      this.Redraw();
    },
  });
  override tap = this.taps({
    btnIntro: () => this.act && PanelIntro.getMe().showDescStr(this.act.tpl.desc),
    btnReset: () => {
      const { rechargeyb: charge = 0, resettimes: count = 0 } = this.#told ?? {};
      PanelLuckGold.getMe().Open({ price: PRICE, charge, count });
    },
  });
  get #steps() {
    const { costyb: nowcost = 0, gotprizes = [], version = 0 } = this.#told ?? {};
    const event = this.act?.tpl.mainID ?? version;
    const all = rows(TplLuckGod).filter(({ mainid }) => idsOf(mainid).includes(event));
    return all.map(({ id, cost, rwd }) => {
      const got = gotprizes.includes(id);
      return {
        id,
        cost,
        rwd,
        nowcost,
        got,
        can: !got && nowcost >= cost,
      };
    });
  }
  /** The rewards alone call for it. */
  protected override light() {
    super.light(this.#steps.some(({ can }) => can));
  }
  override DrawUI() {
    const { ui } = this;
    const { rechargeyb = 0, costyb = 0, resettimes = 0 } = this.#told ?? {};
    const steps = this.#steps;
    ui.labYb.text = String(costyb);
    ui.labYb2.text = String(rechargeyb);
    ui.listRwd.array = steps;
    ui.tipReset.visible = earned(rechargeyb) > resettimes && steps.every(({ got }) => got);
  }
}
provide('MgrLuckGod', MgrLuckGod.getMe);
