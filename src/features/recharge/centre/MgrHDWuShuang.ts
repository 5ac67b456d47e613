// Rewards for so much money at once.
import { LB_WuShuang, TblCard } from '#gen/tables';
import { wushuangkuizengUI } from '#gen/ui';
import {
  type Claim,
  Cmd,
  cell,
  claim,
  claimedLast,
  FeatureUtils,
  GlobalRef,
  LeftStr,
  once,
  PlatformInterface,
  row,
  rows,
  sendOnce,
  showFigure,
} from '#kit';
import { RechargePage } from './MgrRechargeMain.ts';

/**
 * Shows what single payments of a given size earn, lets the player claim each reward, and draws
 * the hero of the selected one. Message 28.17 rebuilds the goals from the table rows of the
 * version it names, and the red dot, the tab's presence and the list follow from those goals.
 * Selecting an entry redraws the hero alone, while the countdown runs to the reset time the same
 * message brought.
 */
interface Single extends Claim {
  tpl: LB_WuShuang;
}
/** Rewards for so much money at once. */
export class MgrHDWuShuang extends RechargePage<wushuangkuizengUI> {
  static getMe = once(() => new MgrHDWuShuang(wushuangkuizengUI, 'btnWushuang'));
  #goals: readonly Single[] = [];
  #ends = 0;
  #left = this.clock('FreeCD', LeftStr);
  override on = this.msgs({
    '28.17': ({ infos, nversion: version, nextresettime }) => {
      this.#ends = nextresettime;
      // An info entry marks the goal as reached: none gives can false, hasgot 0 gives can true and
      // got false, hasgot 1 marks it claimed.
      this.#goals = rows(LB_WuShuang, { version }).map((tpl) => {
        const told = infos.find(({ nindex }) => nindex === tpl.id);
        return { tpl, can: told !== undefined, got: Boolean(told?.hasgot) };
      });
      // Must follow the new goals, since dot asks offered, which reads them.
      this.dot(
        this.#goals.some(({ got, can }) => can && !got),
        'RedEm_HD8',
      );
      this.Redraw();
    },
  });
  override tap = this.taps({ btnModel: () => GlobalRef.s_CardTujianMgr.OpenTJ(this.#shown?.cardID ?? 0) });
  get #shown() {
    return this.ui.listRecharge.selectedItem?.tpl;
  }
  override get offered() {
    // Also false while the goals are empty, so the tab stays away until 28.17 has come.
    return super.offered && this.#goals.some(({ got }) => !got);
  }
  override InitLay() {
    this.ui.listRecharge.selectHandler = this.#drawHero;
  }
  override BeforeTurnOn() {
    this.ui.listRecharge.selectedIndex = 0;
  }
  override DrawUI() {
    this.ui.listRecharge.array = claimedLast(this.#goals, (goal) => goal);
    this.#drawHero();
    this.#left.runTo(this.#ends);
  }
  /** Each reward has its own. */
  #drawHero = () => {
    const { cardID = 0, desc = '' } = this.#shown ?? {};
    const hero = row(TblCard, { id: cardID });
    this.ui.labName.text = hero?.name ?? '';
    this.ui.htmlDesc.html = desc;
    showFigure(this.ui.boxModel, hero && FeatureUtils.getUIModel(hero.uiModel));
  };
}
declare module '#gen/ui' {
  interface CellRecords {
    wskzCell: Single;
  }
}
cell('wskzCell', (k, goal) => {
  k.desc.html = `单笔充值${PlatformInterface.getMe().RmbDesc(goal.tpl.rmb)}`;
  k.rwd.array = goal.tpl.rwds;
  claim(k.btnGet, goal, () => sendOnce(Cmd.claimSingleTopUp, { nindex: goal.tpl.id }), k.tip);
});
