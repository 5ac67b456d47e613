// Privileges: what the player holds, until when, what that is worth elsewhere, and where it is sold. The selection of the day is
// sold the same way.
import { TplChoiceness, TplReCharge, TplSPMall } from '#gen/tables';
import { chongzhizi1UI, tequanlibaoUI } from '#gen/ui';
import {
  buy,
  cell,
  DAY,
  EconomySrv,
  GameArguments,
  GlobalData,
  GlobalID,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  raise,
  row,
  rows,
  ShowLeftStrBySec,
  sendOnce,
} from '#kit';
import { RechargePage } from './MgrRechargeMain.ts';

const FOREVER = -1;
const PRIVILEGES = 3;
/** Goods that stand for a privilege, by its number. */
const LINKED: Readonly<Record<number, number>> = { 71: 1, 300: 5, 301: 7 };
/** Global values that tell from which level on each of them is sold; one always is. */
const LEVELS = [604, 605, 606, 607, 0, 629, 608];
const LATE_GOODS = 301;
const LATE_DAY = 631;
/** Roles that are older never get the quick fights for a time. */
const OLD_ROLE = 1677477084;
interface Held {
  /** In seconds; -1 for ever. */
  time: number;
  totalbuytimes: number;
}
const runs = (held: Held | undefined): held is Held => held !== undefined && (held.time === FOREVER || held.time > GlobalData.SvrSecs);
/** Not bought yet, or for the first time and still running. */
const timed = (held: Held | undefined) => !held || held.totalbuytimes < 1 || (held.totalbuytimes === 1 && runs(held));

class Holdings extends MgrCmn {
  static getMe = once(() => new Holdings());
  privileges = new Map<number, Held>();
  packs = new Map<number, Held>();
  override on = this.msgs({
    '28.56': ({ infos }) => {
      this.privileges = new Map(
        infos.map(({ tequanmallid, endtime, totalbuytimes }) => [tequanmallid, { time: endtime || FOREVER, totalbuytimes }]),
      );
      raise('spchange');
    },
    '13.35': ({ infos }) => {
      this.packs = new Map(infos.map(({ itemid, endtime, itemcount }) => [itemid, { time: endtime, totalbuytimes: itemcount }]));
      raise('mrjxchange');
      raise('spchange');
    },
  });
  of(goods: number) {
    const linked = LINKED[goods];
    return linked ? this.privileges.get(linked) : (this.packs.get(goods) ?? this.privileges.get(goods));
  }
}
declare module '#refs' {
  interface UiEvents {
    /** The player's privileges have changed. */
    spchange: undefined;
    /** Packs of the daily selection were bought. */
    mrjxchange: undefined;
  }
}
export class MgrPrivilegeShop extends RechargePage<tequanlibaoUI> {
  static getMe = once(() => new MgrPrivilegeShop(tequanlibaoUI, 'btnTequan'));
  #follow = () => {
    this.ChkRD();
    this.Redraw();
  };
  override on = this.msgs({ spchange: this.#follow, UIE_URes: () => this.later(this.#follow) });
  override MgrInit() {
    Holdings.getMe();
  }
  /** A version that is under review does without it. */
  override get offered() {
    return super.offered && GameArguments.args.versiontype !== '1';
  }
  override CanOpen() {
    return PlatformInterface.getMe().canPay(true);
  }
  get #goods() {
    return rows(TplChoiceness, { type: PRIVILEGES }).filter(({ index }, n) => {
      const level = LEVELS[n];
      return (
        level !== undefined &&
        GlobalData.MyLev() >= (level && GlobalID.getVal(level)) &&
        (index !== LATE_GOODS || GlobalData.SvrOpenDay >= GlobalID.getVal(LATE_DAY))
      );
    });
  }
  override ChkRD() {
    const affordable = this.#goods.some(
      ({ rechargeid, nowPrice, index }) => !rechargeid && nowPrice <= GlobalData.CoinRes.YB && !runs(Holdings.getMe().of(index)),
    );
    this.dot(affordable, 'RedEm_SMShop');
  }
  override DrawUI() {
    this.ui.listItem.array = this.#goods.map((tpl) => ({ tpl, held: Holdings.getMe().of(tpl.index), sold: false }));
  }

  get PrivilegeData(): Readonly<Record<number, Held>> {
    return Object.fromEntries(Holdings.getMe().privileges);
  }
  chkPrivilege(id: number) {
    return runs(Holdings.getMe().privileges.get(id));
  }
  /** Holds for good what he has bought twice. */
  checkJiHuo(id: number) {
    const held = Holdings.getMe().privileges.get(id);
    return held !== undefined && (held.totalbuytimes === 2 || runs(held));
  }
  /** What all running privileges add of a kind. */
  GetValueBySPType(type: number) {
    return rows(TplSPMall).reduce((sum, { id, privs }) => (this.chkPrivilege(id) ? sum + (privs[type] ?? 0) : sum), 0);
  }
  /** When the first privilege of a kind ends; -1 for never, 0 for none. */
  GetTimesBySPType(type: number) {
    const tpl = rows(TplSPMall).find(({ id, privs }) => privs[type] !== undefined && Holdings.getMe().privileges.has(id));
    return tpl ? (tpl.time ? (Holdings.getMe().privileges.get(tpl.id)?.time ?? 0) : FOREVER) : 0;
  }
  /** Whether a privilege is still sold for a time only. */
  checkForever(id: number) {
    return timed(Holdings.getMe().privileges.get(id));
  }
  get chkQFightRes() {
    return GlobalData.SvrSecs - GlobalData.CreateRole * DAY > OLD_ROLE && this.checkForever(1);
  }
  get checkSta() {
    return this.checkForever(5);
  }
}
/** Packs that are picked anew each day; one of them holds the others. */
export class DailySelection extends RechargePage<chongzhizi1UI> {
  static getMe = once(() => new DailySelection(chongzhizi1UI, 'btnDaily'));
  override on = this.msgs({ mrjxchange: () => this.Redraw() });
  /** How often each was bought, by its row. */
  get jxInfo(): Readonly<Record<number, { index: number; count: number }>> {
    return Object.fromEntries([...Holdings.getMe().packs].map(([index, { totalbuytimes: count = 0 }]) => [index, { index, count }]));
  }
  get #goods() {
    return rows(TplChoiceness).filter(({ type, day }) => type !== PRIVILEGES && (!day || day >= GlobalData.SvrOpenDay));
  }
  get #bundle() {
    return this.#goods.find(({ contain }) => contain.length > 1);
  }
  override DrawUI() {
    const bundle = this.#bundle;
    const bought = ({ index, limit }: TplChoiceness) => (Holdings.getMe().packs.get(index)?.totalbuytimes ?? 0) >= (limit || 1);
    const listed = this.#goods.filter((tpl) => tpl !== bundle);
    this.ui.listItem.array = listed.map((tpl) => ({ tpl, held: undefined, sold: bought(tpl) }));
    this.ui.boxAll.visible = bundle !== undefined;
    if (!bundle) return;
    const single = listed.some(bought);
    this.ui.listAll.array = bundle.rwd;
    buy(this.ui.btnAll, { price: `${bundle.name} ${priceOf(bundle)}`, left: Number(!single && !bought(bundle)) }, () => order(bundle));
    if (single && !bought(bundle)) this.ui.btnAll.label = '今日已单独购买';
  }
}
function priceOf({ rechargeid, nowPrice }: TplChoiceness) {
  const goods = rechargeid ? row(TplReCharge, rechargeid) : undefined;
  return goods ? PlatformInterface.getMe().RmbDesc(goods.needMoney) : nowPrice + LT('元宝');
}
const leftOf = ({ time }: Held) => (time === FOREVER ? '永久' : ShowLeftStrBySec((time - GlobalData.SvrSecs) * 1000));
/** How long it would last: what is bought for the second time stays. */
const termOf = ({ time }: TplSPMall, held: Held | undefined) =>
  !time || held?.totalbuytimes ? '购买后永久有效' : `有效期${time}天，再次购买则永久有效`;
function order({ rechargeid, index }: TplChoiceness) {
  if (rechargeid) EconomySrv.rechargeGoods(rechargeid);
  else sendOnce('13.48', { index });
}
declare module '#gen/ui' {
  interface CellRecords {
    SPMallBox: { tpl: TplChoiceness; held: Held | undefined; sold: boolean };
  }
}
cell('SPMallBox', (k, { tpl, held, sold }) => {
  const has = sold || runs(held);
  const privilege = tpl.type === PRIVILEGES ? row(TplSPMall, LINKED[tpl.index] ?? tpl.index) : undefined;
  k.name.text = tpl.name;
  k.time.text = runs(held) ? leftOf(held) : privilege ? termOf(privilege, held) : '';
  k.desc.html = tpl.desc;
  k.rwds.array = tpl.rwd;
  k.tip.visible = !has && !tpl.rechargeid && tpl.nowPrice <= GlobalData.CoinRes.YB;
  buy(k.btnBuy, { price: priceOf(tpl), left: Number(!has) }, () => order(tpl));
});
