// The world bosses: each opens to who has enough heroes of some stars.
import type { TblBossWorld } from '#gen/tables';
import { shijiebossUI } from '#gen/ui';
import { EntityBoss, FlowTextUtils, FunctionID, GlobalData, InsMapType, LT, once, ToXing } from '#kit';
import { type SharedBoss, SharedBosses } from './SharedBosses.ts';

/**
 * Here condi.id is the number of stars and condi.cnt the number of heroes: 5 and 3 ask for three
 * heroes of five stars. A boss without a condition gives an empty text.
 */
const needs = ({ condi }: TblBossWorld) => (condi ? LT('需获得') + condi.cnt + LT('个') + ToXing(condi.id) + LT('英雄#100577') : '');
export class MgrBossWorld extends SharedBosses<shijiebossUI> {
  static getMe = once(() => new MgrBossWorld(shijiebossUI));
  protected override readonly kind = {
    type: EntityBoss.EB_WORLD,
    fun: FunctionID.FID_WBoss,
    battle: InsMapType.IMT_ShiJieBoss,
    dot: 'RedEm_BOSS_WORLD',
  } as const;
  readonly #revival = this.clock('labTime', { steps: [[0, '[hour]:[mm]:[ss]#101882']] }, (left) => {
    this.ui.labTimeText.visible = left > 0;
  });
  /**
   * Keeps the request for all bosses to the first UIE_ConInited. Later ones just check the dot
   * again.
   */
  #asked = false;
  override on = this.msgs({
    // the red dot is right before the player has opened anything
    UIE_ConInited: () => {
      if (!this.#asked) this.QueryOp(EntityBoss.OP_DATA, 0);
      this.#asked = true;
      this.ChkRD();
    },
    '28.34': () => this.Sync(), // new heroes may open another one
  });
  override tap = this.taps({
    btnChlg: () => this.fight(),
    paihangbtn: () => this.QueryOp(EntityBoss.OP_RANK),
  });

  protected override unlocked({ condi }: TblBossWorld) {
    return !condi || GlobalData.GetCardStarNum(condi.id) >= condi.cnt;
  }
  protected override refuse(tpl: TblBossWorld) {
    FlowTextUtils.message(needs(tpl));
  }
  /** The strongest one whom he may fight. */
  protected override first(entries: readonly SharedBoss[]) {
    // Takes the place before the first locked one: with open, open, locked, locked that is 2 - 1 =
    // 1. With nothing locked it is the last place. The lower bound of 0 covers a list that is
    // empty or starts with a locked one.
    const locked = entries.findIndex(({ lock }) => lock);
    return Math.max(0, (locked < 0 ? entries.length : locked) - 1);
  }
  protected override Draw(entry: SharedBoss) {
    const { ui } = this;
    const { tpl, boss } = entry;
    ui.labName.text = tpl.name;
    ui.labChapter.text = needs(tpl);
    this.#revival.runTo(boss.relievetick);
    return super.Draw(entry);
  }
}
