// A fight that is still to come: both line-ups, what it takes and brings, and the way into it.
import { shilianzhita1UI } from '#gen/ui';
import { GlobalData, GlobalRef, guardsOf, type IconRecord, LT, once, ShowPower, showSpoils, TipsCmn, unSrvName } from '#kit';

export interface Stage {
  readonly name: string;
  readonly ins: number;
  /** That the player should have; 0 for none. */
  readonly power?: number;
  readonly rwds: readonly IconRecord[];
  /** They are given once. */
  readonly first?: boolean;
  /** The line-up that fights. */
  readonly lineUp: number;
  /** Who was the fastest, and who did it with the least power; empty for nobody. */
  readonly records?: readonly [fastest: string, weakest: string];
  /** The button beside the challenge; without either the player can only look. */
  readonly other?: readonly [label: string, tap: () => void];
  readonly fight?: () => void;
}
const PER_ROW = 5;

export class LayTrainTower extends TipsCmn<shilianzhita1UI, Stage> {
  static getMe = once(() => new LayTrainTower(shilianzhita1UI));
  override onOpen = this.whileOpen({ formatrefresh: () => this.Redraw() });
  override tap = this.taps({
    btnWipe: () => this.m_Data?.other?.[1](),
    btnCha: () => this.m_Data?.fight?.(),
  });
  override Draw({ name, ins, power, rwds, first, lineUp, records, other, fight }: Stage) {
    const { ui } = this;
    const own = GlobalRef.s_FormationMgr;
    const able = GlobalData.GetFScore() >= (power ?? 0);
    ui.labFloor.text = name;
    ui.boxCp.visible = Boolean(power);
    ui.labRecCP.text = ShowPower(power ?? 0);
    ui.labRecCP.color = able ? '' : '#ff7373';
    ui.boxRecords.visible = records !== undefined;
    for (const [n, label] of [ui.labFastest, ui.labLowCP].entries()) label.text = unSrvName(records?.[n] ?? '') || LT('暂无#100769');
    ui.boxLeft.dataSource = {
      name: GlobalData.name,
      heroes: own.GetHerosInType(lineUp, true),
      cp: power ? own.GetScore(lineUp) : undefined,
    };
    ui.boxRight.dataSource = { ...guardsOf(ins), cp: power || undefined };
    ui.labTip.visible = Boolean(first);
    showSpoils(ui.listRwd, rwds, PER_ROW);
    ui.btnWipe.visible = other !== undefined;
    ui.btnWipe.label = other?.[0] ?? '';
    ui.btnCha.visible = fight !== undefined;
  }
}
