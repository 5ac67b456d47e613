// The welfare window and its event tabs.
import { TplBtnPos, Tplpagecontrol } from '#gen/tables';
import { fuliUI } from '#gen/ui';
import {
  ActivityDefine,
  type ActPage,
  ButtonIdDefine,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  isUnlocked,
  LT,
  ManagerActFrame,
  once,
  row,
} from '#kit';
import { ManagerActivationCode } from './ManagerActivationCode.ts';
import { ManagerResRecovery } from './ManagerResRecovery.ts';
import { MgrBaozi } from './MgrBaozi.ts';
import { MgrJiJin } from './MgrJiJin.ts';
import { MgrJiJinFanLi } from './MgrJiJinFanLi.ts';
import { MgrJiTianLeiChong } from './MgrJiTianLeiChong.ts';
import { MgrMonthCards } from './MgrMonthCards.ts';
import { Tabs, tabOffered } from './tabs.ts';

/** Before all events, in the order of the table; `func` is the function that opens it. */
const page = (id: number, tag: string, tab: Omit<ActPage, 'rankID' | 'offered'> & { func?: number; offered?: () => boolean }) => ({
  ...tab,
  tag,
  // Less 1000, any order below that turns negative: 3 becomes -997. An id of 0 stands for no row
  // and gets -1, and a missing row falls back to the id.
  get rankID() {
    return (id ? (row(Tplpagecontrol, id)?.order ?? id) : LAST) - FIRST;
  },
  offered() {
    // The function has to be unlocked in either case. An `offered` of the tab's own replaces the
    // check by `tabOffered` and is not added to it. It is read from `tab`, since this method
    // covers the copy made by the spread.
    return isUnlocked(tab.func ?? 0) && (tab.offered?.() ?? tabOffered(id));
  },
});
const FIRST = 1000;
const LAST = 999;
/**
 * `panel` holds the getter and not the window, so building this list creates none of them.
 */
const PAGES = [
  page(Tabs.cards, 'moncard', { name: '月卡', btnRes: 'fun_月卡.png', panel: MgrMonthCards.getMe, dot: 'RedEm_Yueka2' }),
  page(Tabs.funds, 'fund0', {
    name: '成长基金',
    btnRes: 'fun_成长基金.png',
    panel: MgrJiJin.getMe,
    dot: 'RedEm_JJMain',
    func: 50,
    offered: () => !MgrJiJin.getMe().over,
  }),
  page(Tabs.monthFunds, 'indulgence', { name: '月卡基金', btnRes: '元宝.png', panel: MgrJiJinFanLi.getMe, dot: 'RedEm_Jijin2' }),
  page(Tabs.leap, 'leap', { name: '累充豪礼', btnRes: '宝箱.png', panel: MgrJiTianLeiChong.getMe, dot: 'RedEm_R49' }),
  page(Tabs.baozi, 'baozi', { name: '包子铺', btnRes: 'fun_包子铺.png', panel: MgrBaozi.getMe, dot: 'RedEm_FuliBaozi', func: 111 }),
  page(Tabs.recovery, 'resrecovery', {
    name: '资源找回',
    btnRes: 'fun_资源找回.png',
    panel: ManagerResRecovery.getMe,
    dot: 'RedEm_Ziyuanzhaohui',
    func: 93,
  }),
  page(Tabs.code, 'code', { name: '兑换码', btnRes: '令牌.png', panel: ManagerActivationCode.getMe }),
];

/** The welfare window. */
export class MgrFuLi extends ManagerActFrame<fuliUI> {
  static getMe = once(() => new MgrFuLi(fuliUI, { big: [ActivityDefine.AD_FULI], dot: 'RedEm_FULI_MAIN', icon: ButtonIdDefine.BID_Fuli }));
  override MgrInit() {
    super.MgrInit();
    // Calling each getter creates its panel now. Their message handlers are set up on creation, so
    // dots can be lit before the window is first opened.
    for (const { panel } of PAGES) panel();
    this.addPages(...PAGES);
  }
  override CanOpen() {
    // Without a row the level is 0, which keeps nobody out.
    const { level = 0 } = row(TplBtnPos, { id: ButtonIdDefine.BID_Fuli }) ?? {};
    if (GlobalData.MyLev() >= level) return super.CanOpen();
    FlowTextUtils.message(LT('福利将于') + level + LT('级开启'));
    return false;
  }
  /** Opens on one of its own pages; limited packs have a window of their own. */
  openTag(tag: string) {
    if (['oneday', 'week', 'limitmonth'].includes(tag)) return GlobalRef.s_LimitShop.openByTag(tag);
    // Tabs of events may carry no `tag`, so its presence is tested before it is compared.
    return this.openTab((tab) => 'tag' in tab && tab.tag === tag);
  }
}
