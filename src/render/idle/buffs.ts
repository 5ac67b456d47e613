// What lies on everybody in the running battle, and what each of it does.
import { buff1UI, buffUI } from '#gen/ui';
import {
  CretKind,
  cell,
  GlobalRef,
  LT,
  MapSwitchUtils,
  MgrCmn,
  once,
  type RecordCret,
  RecordRole,
  type State,
  showIcon,
  shownStates,
} from '#kit';

/**
 * Lists the units of the running battle on two sides, each with the states that lie on it.
 * `PanelCombatBuff` collects the units when it draws, and the cell of a unit picks and sorts its
 * states. A tap hands that same array to `ManagerPanelBuffList`, whose cells spell out each state.
 */
declare module '#gen/ui' {
  interface CellRecords {
    RTFelowBuf: RecordCret;
    RTBufData: State;
  }
}
const WHOLE_FIGHT = 999;

/** A picture of the moment in which it opened. */
export class PanelCombatBuff extends MgrCmn<buffUI> {
  static getMe = once(() => new PanelCombatBuff(buffUI));
  override cfg = { free: true };

  override DrawUI() {
    // Entries without a `cret` drop out, and sorting by `index` makes the order independent of how
    // `Dic` was filled. Without a field or its `FInfo` both lists are emptied.
    const { ui } = this,
      field = GlobalRef.s_HandleFight?.getFieldByType(MapSwitchUtils.mapActID),
      units = field?.FInfo ? [...(field.Dic?.values() ?? [])].flatMap(({ cret }) => cret ?? []).sort((a, b) => a.index - b.index) : [];
    // The class alone decides the side: a `RecordRole` goes to the player's list, anything else to
    // the foe's.
    ui.listSelf.array = units.filter((u) => u instanceof RecordRole);
    ui.listFoe.array = units.filter((u) => !(u instanceof RecordRole));
    if (!field) return;
    ui.labSelfName.text = field.GAttName;
    ui.labTargetName.text = field.GTarName();
  }
}
export class ManagerPanelBuffList extends MgrCmn<buff1UI> {
  static getMe = once(() => new ManagerPanelBuffList(buff1UI));
  override cfg = { free: true };
  #states: readonly State[] = [];

  showBuffs(states: readonly State[]) {
    // A unit without states, such as a dead one, opens no window when tapped.
    if (!states.length) return;
    // Stored before the window opens, since `DrawUI` takes no argument and reads it from here.
    this.#states = states;
    this.TurnOn();
  }
  override DrawUI() {
    this.ui.listBuffs.array = [...this.#states];
  }
}
export const RTFelowBuf = cell('RTFelowBuf', (k, unit, self) => {
  const dead = unit.curHP <= 0,
    states = dead ? [] : shownStates(unit).sort((a, b) => (b.dwRestRound ?? 0) - (a.dwRestRound ?? 0)),
    tpl = CretKind.GetCardOrMonLoaderBase(unit.typeId);
  showIcon(k.boxGrid, { baseInfo: { icon: tpl?.icon, quality: tpl?.quality }, cardInfo: { lev: unit.level } });
  k.boxGrid.gray = dead;
  k.listBuffs.array = states;
  self.tap = () => ManagerPanelBuffList.getMe().showBuffs(states);
});
export const RTBufData = cell('RTBufData', (k, { templateInfo: tpl, statusplies = 1, dwRestRound = 0 }) => {
  k.imgIcon.skin = tpl?.icon ?? '';
  k.labName.text = `[${tpl?.name ?? ''}]*${statusplies}`;
  k.labDesc.html = tpl?.desc2 ?? '';
  // A `lastRound` of 999 in the table marks a state that lasts the whole fight, so no rounds are
  // counted down for it.
  k.labRestRound.text = tpl?.lastRound === WHOLE_FIGHT ? LT(100544) : LT(100219, dwRestRound);
});
