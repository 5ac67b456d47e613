// An event with a boss whom the player fights some times a day. Further challenges cost more and more.
import { TblInsMon, TplWorldBoss } from '#gen/tables';
import { bossUI } from '#gen/ui';
import { Attempts, Cmd, CretKind, GlobalRef, LT, MgrSingleActBase, ModelDefine, once, row, sendOnce, set, showFigure } from '#kit';
import { attempts } from './rules.ts';

const BIG = 18;
const ICON = 29;
/**
 * The code in the 2.6 answer to a purchase that went through. It has to match what the server
 * sends, since the fight starts on it.
 */
const BOUGHT = 9;

export class MgrWorldBoss extends MgrSingleActBase<bossUI> {
  static getMe = once(() => new MgrWorldBoss(bossUI, { big: [BIG], dot: 'NONE', icon: ICON }));
  /** His row; none while no boss is up. */
  #tpl: TplWorldBoss | undefined;
  /**
   * The rule is passed as a function because #tpl is still unset here and changes with each 28.66.
   */
  readonly #tries = new Attempts(() => attempts(this.#tpl));
  override on = this.msgs({
    '28.66': ({ dailyBattleVal: used, dailyBuyVal: bought, oakey3: id }) => {
      // The row comes before the counts and the dot: the number of attempts left is worked out
      // from it. An id of 0 clears it and closes the screen.
      this.#tpl = id ? row(TplWorldBoss, { id }) : undefined;
      set(this.#tries, { used, bought });
      this.ChkRD();
      if (id) this.Redraw();
      else this.TurnOff();
    },
    '2.6:28.66': ({ dwRet }) => dwRet === BOUGHT && this.isOpen && this.#fight(),
  });
  override tap = this.taps({
    btnChlg: () => {
      // Buying is offered when no attempt is left. The fight then follows by itself, once the
      // answer BOUGHT arrives while the screen is open.
      if (this.#tries.left) this.#fight();
      else if (this.#tpl) this.#buy();
    },
  });

  override detour = () => GlobalRef.s_WBossFieldMgr.OpenByFighting();
  override ChkRD() {
    super.ChkRD();
    this.dot(this.#tries.left > 0, 'RedEm_shijieboss');
  }
  #fight() {
    GlobalRef.s_FormationMgr.Open(0, () => sendOnce(Cmd.fightEventBoss, {}, 'fight'));
  }
  #buy() {
    const tries = this.#tries;
    tries.offer(() => sendOnce(Cmd.buyEventBossAttempt, {}), {
      before: LT('今日还可购买') + tries.salesLeft + LT('次，是否花费'),
      none: '今日挑战次数已用完',
    });
  }
  override DrawUI() {
    const { ui } = this;
    const tries = this.#tries;
    // With no boss up, each step falls back to 0, and the name below is replaced by a notice.
    const boss = row(TblInsMon, this.#tpl?.insID ?? 0)?.monInfo[0]?.id ?? 0;
    ui.labName.text = this.#tpl ? (CretKind.GetCardOrMonLoaderBase(boss)?.name ?? '') : '首领尚未现身';
    showFigure(ui.boxModel, this.#tpl && ModelDefine.GetUiModelCanSmall(boss));
    ui.listRwd.array = this.#tpl?.rwd ?? [];
    ui.boxChance.visible = this.#tpl !== undefined;
    ui.btnChlg.disabled = !this.#tpl;
    ui.labChanceType.text = LT(tries.left ? '剩余挑战次数：' : '剩余购买次数：#100382');
    // With 0 attempts left and 5 still for sale it shows 5, and the label above switches on the
    // same test.
    ui.labChance.text = String(tries.left || tries.salesLeft);
  }
}
