// What lies on everybody in the running battle, and what each of it does.
import { buffUI } from '#gen/ui';
import { MgrCmn, once, RecordRole } from '#kit';
import { watched } from './Pace.ts';

/** A picture of the moment in which it opened. */
export class PanelCombatBuff extends MgrCmn<buffUI> {
  static getMe = once(() => new PanelCombatBuff(buffUI));
  override cfg = { free: true };

  override DrawUI() {
    const { ui } = this.ui.boxSides;
    const field = watched();
    const units = field?.FInfo ? [...(field.Dic?.values() ?? [])].flatMap(({ cret }) => cret ?? []).sort((a, b) => a.index - b.index) : [];
    (units.length ? this.ui.boxSides : this.ui.labNone).turnTo();
    ui.listSelf.array = units.filter((u) => u instanceof RecordRole);
    ui.listFoe.array = units.filter((u) => !(u instanceof RecordRole));
    if (!field?.FInfo) return;
    ui.labSelfName.text = field.GAttName;
    ui.labTargetName.text = field.GTarName();
  }
}
