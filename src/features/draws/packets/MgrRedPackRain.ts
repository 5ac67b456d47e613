// A rain of red packets: those that the player touches are his.
import { huodongzi231UI } from '#gen/ui';
import { Box, Cmd, clock, GlobalID, MgrCmn, net, once, ResUtils, sendOnce, set } from '#kit';

/** A global value: so many end the rain. */
const MOST = 539;
const PACKET = 1172;
const COUNTDOWN = 3;
/** Milliseconds between two packets. */
const EVERY = 500;
/** Milliseconds on their way down. */
const FALL = 3250;
const SIZE = { width: 180, height: 250 };
const SCALES = [0.8, 0.6, 1];

export class MgrRedPackRain extends MgrCmn<huodongzi231UI> {
  static getMe = once(() => new MgrRedPackRain(huodongzi231UI));
  override cfg = { free: true, hideSheildTip: true };
  /** How long it rains, in seconds. */
  QJHbEndTime = 20;
  m_HBCnt = 0;
  m_IsEnd = false;
  /** What was caught, until the server has taken it. */
  #owed: number | undefined;
  readonly #left = this.clock('labTimer', { steps: [[0, '[hh]:[mm]:[ss]#101881']], end: '已结束', rests: true }, (left) => {
    if (left <= 0) this.m_IsEnd = true;
  });
  override on = this.msgs({
    '28.137': ({ step }) => {
      if (step) this.#owed = undefined;
    },
    '2.47': () => this.later(() => this.#handIn()),
  });
  get #most() {
    return GlobalID.getVal(MOST);
  }
  /** Only a full catch, the end of the rain or another window ends it. */
  override click2Close() {}
  override BeforeTurnOn() {
    const { boxCntDown, boxHbProBar, labCntDown } = this.ui;
    this.m_HBCnt = 0;
    this.m_IsEnd = false;
    boxCntDown.visible = true;
    boxHbProBar.visible = this.ui.labTimer.visible = false;
    labCntDown.text = String(COUNTDOWN);
    let left = COUNTDOWN;
    this.untilClosed.loop(
      1000,
      () => {
        if (--left) labCntDown.text = String(left);
        else this.#begin();
      },
      'count',
    );
  }
  #begin() {
    const { boxCntDown, boxHbProBar, labTimer } = this.ui;
    this.untilClosed.clear('count');
    boxCntDown.visible = false;
    boxHbProBar.visible = labTimer.visible = true;
    this.#left.run(this.QJHbEndTime * 1000);
    this.#drop();
    this.untilClosed.loop(EVERY, () => this.#drop(), 'drop');
    this.Redraw();
  }
  override DrawUI() {
    const { proBarHbCnt, labHongbaoCnt } = this.ui;
    proBarHbCnt.value = this.m_HBCnt / this.#most;
    labHongbaoCnt.text = `${this.m_HBCnt} / ${this.#most}`;
  }
  #drop() {
    const { boxHb } = this.ui;
    if (this.m_IsEnd) {
      this.untilClosed.clear('drop');
      return this.#closeIfOver();
    }
    const scale = SCALES[Math.floor(Math.random() * SCALES.length)] ?? 1;
    const rotation = Math.floor(Math.random() * 60) - 30;
    const packet = boxHb.add(set(new Box(), SIZE));
    set(packet, { x: Math.random() * (boxHb.width - SIZE.width), y: -SIZE.height, scaleX: scale, scaleY: scale, rotation });
    ResUtils.playSkEffect(packet, PACKET, 'texiao', true);
    packet.on('press', () => this.#catch(packet));
    clock.tween(packet, { y: boxHb.height, rotation: rotation + Math.sign(rotation || 1) * 30 }, FALL, { done: () => this.#gone(packet) });
  }
  #catch(packet: Box) {
    this.m_HBCnt++;
    if (this.m_HBCnt >= this.#most) return this.TurnOff();
    this.Redraw();
    this.#gone(packet);
  }
  #gone(packet: Box) {
    packet.destroy();
    this.#closeIfOver();
  }
  #closeIfOver() {
    if (this.m_IsEnd && !this.ui.boxHb.children.length) this.TurnOff();
  }
  override Closed() {
    this.ui.boxHb.destroyAll();
    this.#owed = this.m_HBCnt;
    if (net.isUp()) this.#handIn();
  }
  #handIn() {
    if (this.#owed !== undefined) sendOnce(Cmd.redPacketRain, { hbnum: this.#owed, step: true });
  }
}
