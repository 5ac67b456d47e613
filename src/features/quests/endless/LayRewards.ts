// What the endless trial gives: for the first time, by the day, and by rank.
import { TplEndless, TplEndlessRwd } from '#gen/tables';
import { fubenshilian6UI } from '#gen/ui';
import { type Claim, Cmd, cell, claim, claimedLast, LT, MgrCmn, once, row, rows, sendOnce, type Tier, tierAt, tiersOf } from '#kit';

/**
 * One reward for reaching a wave. MgrShiLian builds these anew at each read, with best set to the
 * highest wave ever reached.
 */
export interface Milestone extends Claim {
  tpl: TplEndless;
  best: number;
}
interface Trial {
  readonly milestones: readonly Milestone[];
  readonly StartIdx: number;
  readonly DayTopIdx: number;
  readonly rankIndex: number;
}
enum Tab {
  First,
  Rank,
  Day,
}
/**
 * The table names just the last rank of a tier, and tiersOf adds where it begins: after the rows
 * 1, 2 and 3, the row 10 stands for ranks 4 to 10.
 */
export const rankTiers = (): readonly Tier[] => tiersOf(rows(TplEndlessRwd).map(({ id: rank, rwd: rwds }) => ({ rank, rwds })));

export class LayRewards extends MgrCmn<fubenshilian6UI> {
  static getMe = once(() => new LayRewards(fubenshilian6UI));
  #trial: Trial | undefined;
  Open(trial: Trial) {
    // Keeps the object itself and not a copy. MgrShiLian hands over itself, whose getters read its
    // latest data, so a Redraw is enough to show a new state.
    this.#trial = trial;
    return this.TurnOn();
  }
  override InitLay() {
    this.ui.tabRank.selectHandler = () => {
      this.DrawUI();
      // Rank and day share this list, so a position scrolled to on one tab would otherwise carry
      // over to the other.
      this.ui.listRwd.scrollTo(0);
    };
  }
  override BeforeTurnOn() {
    this.ui.tabRank.selectedIndex = Tab.First;
  }
  override DrawUI() {
    const { ui } = this;
    const trial = this.#trial;
    const tab = ui.tabRank.selectedIndex;
    if (!trial) return;
    const { StartIdx, DayTopIdx, rankIndex } = trial;
    ui.listSuper.visible = tab === Tab.First;
    ui.boxRwd.visible = tab !== Tab.First;
    ui.listSuper.array = claimedLast(trial.milestones, (one) => one);
    if (tab === Tab.First) return;
    if (tab === Tab.Rank) {
      const tiers = rankTiers();
      ui.labMyRank.text = `我的排名：${rankIndex || LT('未上榜#100430')}`;
      ui.listMine.array = tierAt(tiers, rankIndex)?.rwds ?? [];
      // lastid is the place just before the tier: ranks 4 to 10 give lastid 3 and id 10.
      ui.listRwd.array = tiers.map(({ first, last: id, rwds: rwd }) => ({ id, lastid: first - 1, rwd }));
    } else {
      const waves = rows(TplEndless).filter(({ wave }) => wave >= StartIdx);
      ui.labMyRank.text = `今日最高：${DayTopIdx}关`;
      // Before the first fight of a day DayTopIdx is 0, for which no row is found, and the list
      // stays empty.
      ui.listMine.array = row(TplEndless, { wave: DayTopIdx })?.rwd ?? [];
      ui.listRwd.array = waves.map(({ wave: id, rwd }) => ({ id, lastid: id - 1, rwd, daily: true }));
    }
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTWJRwd: Milestone;
  }
}
cell('RTWJRwd', (k, one) => {
  const { tpl, best } = one;
  k.labDesc2.text = LT('达到#100574') + tpl.wave + LT('关#100330');
  k.labDesc.text = `${best}/${tpl.wave}`;
  // Capped, since best goes on growing past the milestone: 12 of 5 would be 2.4.
  k.prog.value = Math.min(1, best / tpl.wave);
  k.listRwd.array = tpl.firstRwd;
  const back = () => LayRewards.getMe().TurnOff(); // to the trial
  claim(k.btnGo, one, () => sendOnce(Cmd.claimEndlessWave, { index: tpl.wave }), k.imgTip, back);
});
