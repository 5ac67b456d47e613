/*
 * Shows the statuses of units in a fight, as icons beside each unit and as a scrolling panel of
 * descriptions. A unit's cell sorts its statuses once and uses that same array for its icons and
 * for the panel that a tap opens. The panel builds one entry per status, and each entry sets its
 * own height from its text.
 */
import { buff1UI } from '#gen/ui';
import { cell, LT, once, type RecordCret, type State, set, shownStates, showState, showUnit, sorted, TipsCmn } from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    RTFelowBuf: RecordCret;
    RTPanelBufIcon: State;
    RTBufData: State;
  }
}
const WHOLE_FIGHT = 999;
/** Room below an entry, and the height from which the entries scroll. */
const BELOW = 10;
const SHOWN = 480;
/** What each status of one unit does. */
export class ManagerPanelBuffList extends TipsCmn<buff1UI, readonly State[]> {
  static getMe = once(() => new ManagerPanelBuffList(buff1UI));
  showBuffs(states: readonly State[]) {
    if (states.length) this.open(states);
  }
  /** Entries differ in height, so the list only makes them. */
  override Draw(states: readonly State[]) {
    const { boxBuffs, pBuffs, boxBuff, listBuffs } = this.ui;
    boxBuff.destroyAll();
    for (const state of states) boxBuff.add(set(listBuffs.make(), { dataSource: state }));
    boxBuff.arrange();
    // Read after arranging, when the entries have their places; a short list shrinks the panel.
    boxBuffs.height = pBuffs.height = Math.min(boxBuff.height, SHOWN);
    pBuffs.scrollBar.value = 0;
  }
}

cell('RTFelowBuf', (k, unit, self) => {
  const dead = unit.curHP <= 0;
  // The longest remaining comes first. A fallen unit gets an empty list, so tapping it opens
  // nothing.
  const states = dead ? [] : sorted(shownStates(unit), (state) => -(state.dwRestRound ?? 0));
  showUnit(k.boxGrid, unit.GetLBObj(), unit.level);
  k.boxGrid.gray = dead;
  k.listBuffs.array = states;
  self.tap = () => ManagerPanelBuffList.getMe().showBuffs(states);
});
cell('RTPanelBufIcon', showState);
cell('RTBufData', (k, { templateInfo: tpl, statusplies = 1, dwRestRound = 0 }, self) => {
  k.imgIcon.skin = tpl?.icon ?? '';
  k.labName.text = `[${tpl?.name ?? ''}]*${statusplies}`;
  k.labRestRound.text = tpl?.lastRound === WHOLE_FIGHT ? LT('整场战斗有效') : LT('剩余&0&回合', dwRestRound);
  // The line limit goes before the text is measured, as textHeight sets the entry's height.
  k.labDesc.font = { ...k.labDesc.font, lines: Number.POSITIVE_INFINITY };
  k.labDesc.html = tpl?.desc2 ?? '';
  k.labDesc.height = k.labDesc.textHeight;
  self.height = k.line.y = k.labDesc.y + k.labDesc.height + BELOW;
});
