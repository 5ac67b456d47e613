// What lies on everybody in the running battle, and what each of it does.
import { buff1UI, buffUI } from '#gen/ui';
import {
  cell,
  LT,
  MgrCmn,
  once,
  png,
  type RecordCret,
  RecordRole,
  type State,
  set,
  shownStates,
  showState,
  showUnit,
  sorted,
  TipsCmn,
} from '#kit';
import { watched } from './Pace.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RTFelowBuf: RecordCret;
    RTPanelBufIcon: State;
    RTBufData: State;
  }
}
/**
 * A status whose lastRound has this value gets the text for the whole battle in place of a count
 * of rounds.
 */
const WHOLE_FIGHT = 999;
/** Room below an entry, and the height from which the entries scroll. */
const BELOW = 10;
const SHOWN = 480;

/** A picture of the moment in which it opened. */
export class PanelCombatBuff extends MgrCmn<buffUI> {
  static getMe = once(() => new PanelCombatBuff(buffUI));
  override cfg = { free: true };

  override DrawUI() {
    const { ui } = this.ui.boxSides;
    const field = watched();
    // Slots without a unit drop out. The sort works on a fresh array, so the field's own map keeps
    // its order, and both lists below inherit the order by index.
    const units = field?.FInfo ? [...(field.Dic?.values() ?? [])].flatMap(({ cret }) => cret ?? []).sort((a, b) => a.index - b.index) : [];
    ui.listSelf.array = units.filter((u) => u instanceof RecordRole);
    ui.listFoe.array = units.filter((u) => !(u instanceof RecordRole));
    if (!field?.FInfo) return;
    ui.labSelfName.text = field.GAttName;
    ui.labTargetName.text = field.GTarName();
  }
}
/** What each status of one unit does. */
export class ManagerPanelBuffList extends TipsCmn<buff1UI, readonly State[]> {
  static getMe = once(() => new ManagerPanelBuffList(buff1UI));
  showBuffs(states: readonly State[]) {
    // A dead unit, or one without statuses, hands over an empty list, and then nothing opens.
    if (states.length) this.open(states);
  }
  /** Entries differ in height, so the list only makes them. */
  override Draw(states: readonly State[]) {
    const { boxBuffs, pBuffs, boxBuff, listBuffs } = this.ui;
    // The entries of the unit shown before must go first, or the new ones would be added below
    // them.
    boxBuff.destroyAll();
    for (const state of states) boxBuff.add(set(listBuffs.make(), { dataSource: state }));
    boxBuff.arrange();
    // The window is as high as its entries up to the limit: 300 stays 300, while 900 becomes 480
    // and scrolls.
    boxBuffs.height = pBuffs.height = Math.min(boxBuff.height, SHOWN);
    pBuffs.scrollBar.value = 0;
  }
}

export const RTFelowBuf = cell('RTFelowBuf', (k, unit, self) => {
  const dead = unit.curHP <= 0;
  // The key is negated so that the status lasting longest comes first: rounds of 1, 3 and none are
  // shown as 3, 1, none.
  const states = dead ? [] : sorted(shownStates(unit), (state) => -(state.dwRestRound ?? 0));
  showUnit(k.boxGrid, unit.GetLBObj(), unit.level);
  k.boxGrid.gray = dead;
  k.listBuffs.array = states;
  self.tap = () => ManagerPanelBuffList.getMe().showBuffs(states);
});
export const RTPanelBufIcon = cell('RTPanelBufIcon', showState);
export const RTBufData = cell('RTBufData', (k, { templateInfo: tpl, statusplies = 1, dwRestRound = 0 }, self) => {
  k.imgIcon.skin = png(tpl?.icon);
  k.labName.text = `[${tpl?.name ?? ''}]*${statusplies}`;
  k.labRestRound.text = tpl?.lastRound === WHOLE_FIGHT ? LT('整场战斗有效') : LT('剩余&0&回合', dwRestRound);
  // Has to precede the measuring below: without a limit on lines, textHeight covers the whole
  // description.
  k.labDesc.font = { ...k.labDesc.font, lines: Number.POSITIVE_INFINITY };
  k.labDesc.html = tpl?.desc2 ?? '';
  k.labDesc.height = k.labDesc.textHeight;
  // The entry ends just below its text: a description at 60 that is 45 high puts the line, and the
  // end of the entry, at 115.
  self.height = k.line.y = k.labDesc.y + k.labDesc.height + BELOW;
});
