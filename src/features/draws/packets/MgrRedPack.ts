// Red packets fall from the sky twice a day; the window tells when, and lets the player take part.
import { huodongzi23UI } from '#gen/ui';
import { ActivityDefine, askOnce, ButtonIdDefine, Cmd, DAY, GlobalData, LT, MgrSingleActBase, once, ResUtils } from '#kit';
import { MgrRedPackRain } from './MgrRedPackRain.ts';
import { type Rain, rainAt } from './schedule.ts';

const GLOW = 1171;
const bitOf = ({ isAM }: Rain) => (isAM ? 1 : 2);

export class MgrRedPack extends MgrSingleActBase<huodongzi23UI> {
  static getMe = once(
    () => new MgrRedPack(huodongzi23UI, { big: [ActivityDefine.AD_HONGBAO], dot: 'RedEm_HB1', icon: ButtonIdDefine.BID_HongBao }),
  );
  /** Of today's rains a bit for each that the player took part in, the morning first. */
  #log = 0;
  /** The bit of the rain that he wants to take part in, until the server has answered. */
  #wanted = 0;
  readonly #when = this.clock(
    'labTimer',
    {
      steps: [
        [3600_000, '[hh]小时[mm]分#100941'],
        [60_000, '[mm]分[ss]秒#100933'],
        [0, '[ss]秒#100930'],
      ],
    },
    (left) => left || this.later(() => this.Redraw()),
  );
  override on = this.msgs({
    '28.138': ({ getlog, hasdot }) => {
      this.#log = getlog;
      this.light(hasdot);
      this.Redraw();
    },
    '28.137': ({ errcode, step }) => {
      if (step) return;
      this.#wanted = 0;
      if (!errcode) MgrRedPackRain.getMe().TurnOn();
    },
    '2.47': () => {
      if (this.#log & this.#wanted) MgrRedPackRain.getMe().TurnOn(); // the answer was lost with the link
      this.#wanted = 0;
    },
  });
  override tap = this.taps({ btnPlay: () => this.#play(), boxJIhuoEff: () => this.#play() });
  #play() {
    const bit = bitOf(rainAt(GlobalData.SvrSecs));
    if (askOnce(Cmd.redPacketRain, { step: false })) this.#wanted = bit & ~this.#log;
  }
  #took(rain: Rain) {
    return (this.#log & bitOf(rain)) > 0;
  }
  /** The packet calls while the player may take part. */
  #glow(on: boolean) {
    const { boxJIhuoEff: box } = this.ui;
    if (on && !box.children.length) ResUtils.playSkEffect(box, GLOW, 'loop', true);
    box.visible = on;
  }
  override DrawUI() {
    const { ui, act } = this;
    const rain = rainAt(GlobalData.SvrSecs);
    const { begintime = 0, duretime = 0 } = act?.detail ?? {};
    const over = begintime + duretime * DAY <= rain.until;
    MgrRedPackRain.getMe().QJHbEndTime = act?.lines[0]?.param1 ?? 0;
    ui.htmlStr.html = act?.tpl.desc ?? '';
    ui.labStr.text = LT(over ? '已结束' : rain.runs ? '红包雨进行中，剩余时间' : '距离下一场红包雨');
    if (over) {
      this.#when.stop();
      ui.labTimer.text = '';
    } else this.#when.runTo(rain.until);
    ui.btnPlay.disabled = over || (!rain.runs && this.#took(rain));
    ui.btnPlay.gray = !rain.runs || this.#took(rain);
    this.#glow(!over && rain.runs && !this.#took(rain));
  }
}
