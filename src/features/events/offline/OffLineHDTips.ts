// An event that runs outside the game: what a player gets for money that he pays to the platform's own service.
import { XianXiaHdTipsUI } from '#gen/ui';
import {
  answerOf,
  askService,
  asNumber,
  asText,
  atSecond,
  BootStartorDefine,
  ButtonIdDefine,
  cell,
  EntityItem,
  GlobalData,
  GlobalID,
  type IdCount,
  ImgApeIcon,
  LoginDefine,
  LT,
  MgrCmn,
  momentText,
  once,
  Parse2Itm,
  richText,
  set,
  showPicture,
} from '#kit';

/** Whom the platform invites, and when. */
interface Service {
  /**
   * The least level, server day and total payment that a player needs; reaching the number exactly
   * is enough.
   */
  lv: number;
  opendays: number;
  /**
   * Compared with a tenth of the recharge total: 4990 there counts as 499 here.
   */
  historyRmb: number;
  /** Seconds since 1970. */
  opendate: number;
  /**
   * Seconds as well; the event is still open during this very second.
   */
  closedate: number;
  /** Address of a picture. */
  img?: string;
}
interface Tier {
  cost: string;
  rwds: readonly IdCount[];
}
/** Global value: what the first of ten tiers brings; the others follow. */
const FIRST = 618;
/** Global value: what they cost. */
const COSTS = 628;
const TENTHS = 10;
const service = answerOf(
  { lv: asNumber, opendays: asNumber, historyRmb: asNumber, opendate: asNumber, closedate: asNumber, img: asText },
  'historyRmb',
);
const answer = answerOf({ data: service });

export class OffLineHDTips extends MgrCmn<XianXiaHdTipsUI> {
  static getMe = once(() => new OffLineHDTips(XianXiaHdTipsUI));
  /**
   * Undefined until the first good answer, and CanOpen refuses until then.
   */
  #service: Service | undefined;
  override tap = this.taps({ Btnback: () => this.TurnOff() });
  /**
   * Only the first message asks the platform. The others just check again, because level, server
   * day or payments may have changed.
   */
  override on = this.msgs({
    '2.47': () => void this.#query(),
    '9.10': () => this.ChkRD(),
    '28.29': () => this.ChkRD(),
    UIE_MainPLev: () => this.ChkRD(),
    UIE_ConInited: () => this.ChkRD(),
    UIE_PLevChanged: () => this.ChkRD(),
  });
  /** An answer that stays out leaves what was known before. */
  async #query() {
    const { s_TheChannel: channelid, sid, getPfApiHost } = LoginDefine;
    const data = JSON.stringify({ cmd: 'get_coin', cver: BootStartorDefine.s_ClientVerStr, channelid, sid });
    try {
      // A failed request or an unreadable answer throws before the assignment, so the old record
      // stays. The check below runs in either case.
      this.#service = (await askService(`${getPfApiHost}/getInfo/getCoinService.php`, { data, post: true }, answer)).data;
    } catch {}
    this.ChkRD();
  }
  override CanOpen() {
    const { lv, opendays, historyRmb, opendate, closedate } = this.#service ?? {};
    const now = GlobalData.SvrSecs;
    // Tested against undefined, because 0 is a valid limit that everybody meets.
    if (lv === undefined || opendays === undefined || historyRmb === undefined) return false;
    if (GlobalData.MyLev() < lv || GlobalData.SvrOpenDay < opendays || GlobalData.ReChargeData.Total / TENTHS < historyRmb) return false;
    return opendate !== undefined && closedate !== undefined && opendate <= now && now <= closedate;
  }
  override ChkRD() {
    const { opendate = 0, closedate = 0 } = this.#service ?? {};
    // Finds the next moment at which the icon has to change. With opendate 160 and closedate 220,
    // a check at 100 waits for 160 and the check then waits for 221, the first second after the
    // end. Without a record both are 0, so no timer is set.
    const turn = [opendate, closedate + 1].find((secs) => secs > GlobalData.SvrSecs);
    if (turn) atSecond(turn, this, () => this.ChkRD(), 'turn');
    this.homeBtn(ButtonIdDefine.BID_BtnOff, this.CanOpen());
  }
  /** Behind all words. */
  override InitLay() {
    // Index 1 puts the picture low among the children, so that what is added above it stays
    // readable.
    if (this.#service?.img) this.view?.add(set(new ImgApeIcon(this.#service.img), { left: 0, centerY: 0 }), 1);
  }
  override DrawUI() {
    const { ui } = this;
    const { opendate = 0, closedate = 0, historyRmb = 0 } = this.#service ?? {};
    const day = (secs: number) => momentText(LT('[yy]年[momo]月[dd]日') + LT('[hh]:[mm]:[ss]#101881'), secs);
    ui.HDtime.html = `${day(opendate)}--${day(closedate)}`;
    ui.ScopeLab.html = richText('活动对象：累计充值满&0&元的玩家', historyRmb);
    ui.condition.html = richText('参与条件：角色历史累计充值达到&0&元', historyRmb);
    // The place of a cost picks its prizes: the first goes with value 618, the tenth with 627. A
    // longer list of costs would run into 628, which holds the costs themselves.
    ui.ListCost.array = GlobalID.getStrVal(COSTS)
      .split('_')
      .map((cost, n) => ({ cost: `${cost}(RMB)`, rwds: Parse2Itm(GlobalID.getStrVal(FIRST + n)) }));
  }
}
/**
 * Ties the names of the cells to their data, so that the renderers below are checked against it.
 */
declare module '#gen/ui' {
  interface CellRecords {
    XianXiaTier: Tier;
    ItemCell1: IdCount;
  }
}
/** Prizes that need a single line keep to the middle. */
const [TOP, LINE] = [4, 48];
// Prizes that fill more than one line start at 4; a single line starts at 4 + 48 / 2 = 28.
cell('XianXiaTier', (k, { cost, rwds }) => {
  k.costLab.text = cost;
  k.listItem.array = rwds;
  k.listItem.y = rwds.length > k.listItem.across ? TOP : TOP + LINE / 2;
});
// An item that the tables don't know gets an empty name, but its count is still shown.
cell('ItemCell1', (k, { id, cnt }) => {
  const { baseInfo } = new EntityItem(id);
  showPicture(k.imgIcon, baseInfo?.smallIcon);
  k.nameCnt.text = `${baseInfo?.name ?? ''}*${cnt}`;
});
