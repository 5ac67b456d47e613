// The bosses for many: each opens at a level, and there is a rest between two fights.
import { type TblBossWorld, TblMultiBossRank } from '#gen/tables';
import { duorenbossUI } from '#gen/ui';
import { EntityBoss, FlowTextUtils, FunctionID, GlobalData, GlobalID, InsMapType, LT, lacksLevel, once, row } from '#kit';
import { REST } from './records.ts';
import { type SharedBoss, SharedBosses } from './SharedBosses.ts';

export class MgrBossDuoRen extends SharedBosses<duorenbossUI> {
  static getMe = once(() => new MgrBossDuoRen(duorenbossUI));
  protected override readonly kind = {
    type: EntityBoss.EB_MPLAYER,
    fun: FunctionID.FID_MBoss,
    battle: InsMapType.IMT_DuoRenBoss,
    dot: 'RedEm_BOSS_MUL',
  } as const;
  /**
   * Counts down the rest after a fight, and labQuick shows while time is left.
   */
  readonly #rest = this.clock('labChlgCD', { steps: [[0, '[hh]:[mm]:[ss]#101881']] }, (left) => {
    this.ui.labQuick.visible = left > 0;
  });
  override tap = this.taps({
    // A locked boss goes on to fight() even without attempts, so that the player reads which level
    // he needs and not that his attempts are used up.
    btnChlg: () => (this.attempts.left || this.chosen?.lock ? this.fight() : FlowTextUtils.messageLocal('挑战次数不足')),
    btnPlusChlg: () => {
      const what = LT('购买&0&次挑战机会？', 1) + LT('（剩余购买次数：&0&）#200279', this.attempts.salesLeft);
      this.attempts.offer(() => this.QueryOp(EntityBoss.OP_BUY), { what, none: '今日购买次数已用完#101901' });
    },
    paihangbtn: () => this.QueryOp(EntityBoss.OP_RANK),
  });

  protected override unlocked({ needLevel }: TblBossWorld) {
    return GlobalData.MyLev() >= needLevel;
  }
  protected override refuse({ needLevel }: TblBossWorld) {
    lacksLevel(needLevel);
  }
  /**
   * The entries are sorted with living, unlocked bosses in front, so place 0 is one he can fight,
   * if there is one.
   */
  protected override first() {
    return 0;
  }
  /**
   * Turns the bands of places into tiers for the damage ranking: rankPre 4 and rank 10 cover
   * places 4 to 10. Gaps in the row are skipped, and a boss without a row gives an empty list.
   */
  protected override tiers(boss: number) {
    return [...(row(TblMultiBossRank, boss) ?? [])].flatMap((band) =>
      band ? { first: band.rankPre, last: band.rank, rwds: band.awards } : [],
    );
  }
  protected override Draw(entry: SharedBoss) {
    const { ui } = this;
    const { tpl, lock } = entry;
    const last = this.data.getBossData(this.kind.type)?.dwlastfighttick;
    ui.labbossName.text = tpl.name;
    ui.labRequireLevel.text = lock ? LT('需要等级&0&', tpl.needLevel) : '';
    ui.labLeftBuyCnt.text = LT('（剩余购买次数：&0&）#100222', this.attempts.salesLeft);
    // REST is the id of a global value and not the seconds themselves. With a last fight at 1000
    // and a value of 60, the clock runs to 1060. Without a fight so far it gets 0.
    this.#rest.runTo(last ? last + GlobalID.getVal(REST) : 0);
    return super.Draw(entry);
  }
}
