// What lies on everybody in the running battle, and what each of it does.
import { buffUI } from '#gen/ui';
import { MgrCmn, once, RecordRole } from '#kit';
import { ManagerPanelBuffList } from './ManagerPanelBuffList.ts';
import { watched } from './Pace.ts';

/** Milliseconds to look whether the battle still goes on. */
const LOOKS = 50;
/** Whoever stands on the battlefield. */
const fighters = () => {
  const field = watched();
  return field?.FInfo ? [...(field.Dic?.values() ?? [])].flatMap(({ cret }) => cret ?? []).sort((a, b) => a.index - b.index) : [];
};

/** A picture of the moment in which it opened, or in which the fighters came; it closes with the fight. */
export class PanelCombatBuff extends MgrCmn<buffUI> {
  static getMe = once(() => new PanelCombatBuff(buffUI));
  override cfg = { free: true };

  override Opened() {
    let fights = fighters().length > 0;
    this.untilClosed.loop(LOOKS, () => {
      const fought = fights;
      fights = fighters().length > 0;
      if (fought && !fights) this.TurnOff();
      else if (fights && !fought) this.Redraw();
    });
  }
  override Closed() {
    ManagerPanelBuffList.getMe().TurnOff();
  }
  override DrawUI() {
    const { ui } = this.ui.boxSides;
    const field = watched();
    const units = fighters();
    (units.length ? this.ui.boxSides : this.ui.labNone).turnTo();
    ui.listSelf.array = units.filter((u) => u instanceof RecordRole);
    ui.listFoe.array = units.filter((u) => !(u instanceof RecordRole));
    if (!field?.FInfo) return;
    ui.labSelfName.text = field.GAttName;
    ui.labTargetName.text = field.GTarName();
  }
}
