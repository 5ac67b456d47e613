// What the platform gives once, and which of it the player has; and the service for those who have paid much.
import type { CmdIn } from '#gen/net';
import type { TblPFAct } from '#gen/tables';
import { wechat1UI, wechat8UI } from '#gen/ui';
import {
  answerOf,
  asCode,
  askService,
  asNumber,
  asText,
  BootStartorDefine,
  Cmd,
  FlowTextUtils,
  FmtHtm,
  fitSnugly,
  GlobalData,
  LoginDefine,
  MgrCmn,
  once,
  Parse2Itm,
  PlatformInterface,
  sendOnce,
} from '#kit';

/** The contact, and who is shown it; money counts in units, 0 is no condition. */
interface Service {
  qq: string;
  wx: string;
  /** What was paid today, or the VIP level: either reveals it. */
  amount: number;
  viplv: number;
  /** Paid ever, and the level, for the window itself. */
  historyRmb: number;
  lv: number;
  content: string;
  goods: string;
  img: string;
}
const HOME_ICON = 47;
/** Premium currency for a unit of money: payments are told in that. */
const RATE = 10;
const HIDDEN = 'xxxxxxxxxx';
const service = answerOf({
  qq: asText,
  wx: asText,
  content: asText,
  goods: asText,
  img: asText,
  amount: asNumber,
  viplv: asNumber,
  historyRmb: asNumber,
  lv: asNumber,
});
const answer = answerOf({ errCode: asCode, data: (told) => (told ? service(told) : undefined) }, 'errCode');

export class MgrHDVipService extends MgrCmn<wechat1UI> {
  static getMe = once(() => new MgrHDVipService(wechat1UI));
  #perks: Partial<CmdIn['28.96']> = {};
  #service: Service | undefined;
  #paid: Pick<CmdIn['9.10'], 'nMoney' | 'nDayMoney'> | undefined;
  #revealed = false;
  override on = this.msgs({
    '2.47': () => void this.#ask(),
    '28.96': (b) => {
      this.#perks = b;
    },
    '9.10': (b) => {
      this.#paid = b;
      this.#check();
    },
    '28.29': () => {
      this.#revealed = false;
      this.Redraw();
    },
    UIE_MainPLev: () => this.#check(),
    UIE_VipLevChange: () => this.#check(),
  });
  override tap = this.taps({
    btnGet: () => {
      this.#revealed = this.#mayKnow;
      if (!this.#revealed) FlowTextUtils.messageLocal('未达到查看条件');
      this.Redraw();
    },
    btnCopy: () => PlatformInterface.getMe().ClipCopy(this.#contact),
  });

  GotedReward(id: number) {
    return Boolean(this.#perks.log?.find(({ key }) => key === id)?.get);
  }
  /** Claims a reward of the platform. */
  Op_Query({ fun: type, index: order }: TblPFAct, addtimes = 0) {
    sendOnce(Cmd.claimPerk, { type, order, addtimes });
  }
  async #ask() {
    const data = {
      cmd: 'get_customservice',
      cver: BootStartorDefine.s_ClientVerStr,
      channelid: LoginDefine.s_TheChannel,
      sid: LoginDefine.sid,
    };
    try {
      const address = `${LoginDefine.getPfApiHost}/getInfo/getCustomService.php`;
      const { errCode, data: told } = await askService(address, { data: JSON.stringify(data), post: true }, answer);
      this.#service = errCode !== 0 || !told ? undefined : { ...told, qq: told.qq === '0' ? '' : told.qq, goods: told.goods || '0' };
      this.#check();
    } catch {
      // whoever was offered the service keeps it
    }
  }
  #check() {
    const { historyRmb = 0, lv = 0 } = this.#service ?? {};
    const paid = this.#paid?.nMoney ?? -1;
    this.homeBtn(HOME_ICON, this.#service !== undefined && paid >= historyRmb * RATE && GlobalData.MyLev() >= lv);
    this.Redraw();
  }
  get #contact() {
    return this.#service?.qq || this.#service?.wx || '';
  }
  /** Of the two conditions only those count that are set. */
  get #mayKnow() {
    const { amount = 0, viplv = 0 } = this.#service ?? {};
    const byMoney = amount > 0 && (this.#paid?.nDayMoney ?? 0) >= amount * RATE;
    const byRank = viplv > 0 && GlobalData.VipLev >= viplv;
    return (!amount && !viplv) || byMoney || byRank;
  }
  override DrawUI() {
    const { ui } = this;
    const it = this.#service;
    if (!it) return this.TurnOff();
    const today = (this.#paid?.nDayMoney ?? 0) / RATE;
    ui.imgPort.skin = it.img;
    ui.labCapQQ.visible = it.qq !== '';
    ui.labCapWX.visible = !it.qq;
    ui.labQQ.text = this.#revealed ? this.#contact : HIDDEN;
    ui.btnGet.visible = !this.#revealed;
    ui.btnCopy.visible = this.#revealed;
    ui.box1.visible = it.amount > 0;
    ui.labDesc1.text = `今日充值${PlatformInterface.getMe().RmbDesc(it.amount)}`;
    ui.labProg1.text = `(${Math.min(today, it.amount)}/${it.amount})`;
    ui.box2.visible = it.viplv > 0;
    ui.labEither.visible = it.amount > 0 && it.viplv > 0;
    ui.labDesc2.text = `VIP${it.viplv}`;
    ui.labProg2.text = `(${Math.min(GlobalData.VipLev, it.viplv)}/${it.viplv})`;
    ui.labDesc.html = FmtHtm(it.content.replaceAll('&nbsp;', ' '));
    ui.boxRwd.visible = it.goods !== '0';
    ui.listRwd.array = it.goods === '0' ? [] : Parse2Itm(it.goods);
    fitSnugly(this);
  }
}
/** Leads to the channel's own service. */
export class LayPlatService extends MgrCmn<wechat8UI> {
  static getMe = once(() => new LayPlatService(wechat8UI));
  override cfg = { free: true };
  override tap = this.taps({ btnService: () => PlatformInterface.getMe().N2PlatService() });
}
