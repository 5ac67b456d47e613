// Funds that are bought once, and pay out as the player gets further.
import type { CmdIn } from '#gen/net';
import { TblFund, TplReCharge } from '#gen/tables';
import { jijinUI } from '#gen/ui';
import {
  BitUtils,
  buy,
  type Claim,
  Cmd,
  cell,
  claim,
  claimedLast,
  EconomySrv,
  FunctionID,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  row,
  rows,
  ShowOf,
  sendOnce,
  showDesc,
} from '#kit';
import { Tabs, tabOffered } from './tabs.ts';

/** Kinds of funds by their tabs, with their dots and what explains them. */
const KINDS = [
  { type: 1, dot: 'RedEM_FULI_CZ1', help: '1、购买基金后，达到指定等级即可领取对应奖励。2、每档基金购买一次即可长期领取。' },
  { type: 2, dot: 'RedEM_FULI_CZ2', help: undefined },
  { type: 3, dot: 'RedEM_FULI_CZ3', help: '1、购买基金后，试炼塔通过指定层数即可领取对应奖励。2、每档…' },
  { type: 4, dot: 'RedEM_FULI_CZ4', help: '1、购买基金后，主阵容战力达到指定数值即可领取对应奖励。2、…' },
] as const;
/** Whether there are funds of a kind for a player who has come so far. The kinds that there are have their rows among the tabs one after another. */
function offered(n: number) {
  const sold = KINDS.map(({ type }) => row(TblFund, { type }) !== undefined);
  return sold[n] === true && tabOffered(Tabs.funds + sold.slice(0, n).filter(Boolean).length);
}
interface FundLine extends Claim {
  tpl: TblFund;
  val: number;
}
export class MgrJiJin extends MgrCmn<jijinUI> {
  static getMe = once(() => new MgrJiJin(jijinUI));
  override fun = FunctionID.FID_Jijin;
  #bought: CmdIn['13.33']['info'] = [];
  /** As it was when the player came in: a stage that he ends now stays to be seen. */
  #before: CmdIn['13.33']['info'] | undefined;
  /** Not looked at since the player came in. */
  #fresh = true;
  #changed = () =>
    this.later(() => {
      this.dot(this.#fresh && !this.over, 'RedEm_JJMain');
      for (const [n, { type, dot }] of KINDS.entries())
        this.dot(offered(n) && this.#stage(type).lines.some(({ got, can }) => can && !got), dot);
      this.Redraw();
    });
  override on = this.msgs({
    '13.33': ({ info }) => {
      const isTold = (fund: (typeof info)[number]) => info.some(({ type, step }) => type === fund.type && step === fund.step);
      this.#bought = [...this.#bought.filter((fund) => !isTold(fund)), ...info];
      this.#before ??= info;
      this.#changed();
    },
    '7.16': this.#changed,
    UIE_MainPLev: this.#changed,
    UIE_AbiChange: this.#changed,
    UIEtowerChange: this.#changed,
  });
  override tap = this.taps({ btnIntro: () => this.#kind.help && showDesc(this.#kind.help) });
  get #kind() {
    return KINDS[this.ui.TabChange.selectedIndex] ?? KINDS[0];
  }
  /** The first stage of which something is left, or was when the player came in; else the last. */
  #stage(type: number, before = this.#bought) {
    const all = rows(TblFund, { type });
    const val = GlobalRef.s_SomeMgr.getValByType(type);
    const stages = [...new Set(all.map(({ grade }) => grade))].map((grade) => {
      const held = this.#bought.find((one) => one.type === type && one.step === grade);
      const lines: FundLine[] = all
        .filter((tpl) => tpl.grade === grade)
        .map((tpl) => ({
          tpl,
          val,
          got: BitUtils.isIndexSet(held?.nawardlog ?? 0, tpl.order),
          can: held !== undefined && val >= tpl.req,
        }));
      return { grade, bought: held !== undefined, lines };
    });
    const left = ({ grade, lines }: (typeof stages)[number]) => {
      const log = before.find((one) => one.type === type && one.step === grade)?.nawardlog ?? 0;
      return lines.some(({ tpl, got }) => !got || !BitUtils.isIndexSet(log, tpl.order));
    };
    return stages.find(left) ?? stages.at(-1) ?? { grade: 0, bought: false, lines: [] };
  }
  /** All is paid out: its tab goes. */
  get over() {
    return KINDS.every(({ type }, n) => !offered(n) || this.#stage(type).lines.every(({ got }) => got));
  }
  override InitLay() {
    this.ui.TabChange.selectHandler = () => this.Redraw();
  }
  override Opened() {
    const { TabChange } = this.ui;
    for (const [n, item] of TabChange.items.entries()) item.visible = offered(n);
    if (!offered(TabChange.selectedIndex)) TabChange.selectedIndex = KINDS.findIndex((_, n) => offered(n));
    this.ui.listItem.scrollTo(0);
    this.#fresh = false;
    this.#changed();
  }
  override DrawUI() {
    const { ui } = this;
    const { grade, bought, lines } = this.#stage(this.#kind.type, this.#before);
    const goods = row(TplReCharge, lines[0]?.tpl.rechargeid ?? 0);
    ui.btnIntro.visible = this.#kind.help !== undefined;
    ui.imgRes.skin = lines[0]?.tpl.res ?? '';
    ui.labGrade.text = String(grade);
    ui.listItem.array = claimedLast(lines, (line) => line);
    ui.btnBuy.visible = goods !== undefined;
    const [first = '0', second = '0'] = lines.find(({ tpl }) => tpl.show.length > 1)?.tpl.show ?? [];
    ui.labWorth.text = first === '0' ? '' : second === '0' ? `共可得${first}元宝` : `立得${first}元宝，共可得${second}元宝`;
    if (goods)
      buy(ui.btnBuy, { price: PlatformInterface.getMe().RmbDesc(goods.needMoney) + LT('购买#100292'), left: Number(!bought) }, () =>
        EconomySrv.gotoPrepay(goods),
      );
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTFundRwdBox1: FundLine;
  }
}
cell('RTFundRwdBox1', (k, line) => {
  const { tpl, val } = line;
  k.name.html = tpl.desc;
  k.pro.text = ShowOf(Math.min(val, tpl.req), tpl.req);
  k.listItem.array = tpl.rwd;
  claim(k.btnGet, line, () => sendOnce(Cmd.claimFund, { type: tpl.type, step: tpl.grade, order: tpl.order }), k.tip);
});
