// The victory on a stage; the campaign and the guild war each have their own kind of it.
import { jiesuan2UI } from '#gen/ui';
import { InsMapType } from '../../../define/BattleDefine.ts';
import { fitSnugly } from '../../logic/TipsCmn.ts';
import type { IconRecord } from '../icon.ts';
import { FightEnding, WON } from './FightEnding.ts';
import { showSpoils } from './spoils.ts';

const STAYS = 10_000;
const PER_ROW = 5;

/** Shows what the stage brought, and closes by itself after a while. */
export class LayFightZhengZhan extends FightEnding<jiesuan2UI> {
  protected override readonly how = WON;
  m_Items: readonly IconRecord[] = [];
  /** Back to the mode's own screen; the countdown does what the last button did. */
  m_BackHome = true;
  m_Timer = this.clock('labCloseCD', { steps: [[0, '[s]秒后自动关闭#101289']] }, (left) => this.RunTimeTurnOff(left));
  override tap = this.taps({
    btnBack: () => this.#leave(true),
    btnClose: () => this.#leave(true),
    btnConfirm: () => this.#leave(false),
  });

  constructor() {
    super(jiesuan2UI);
  }
  /** Callers tell the experience as well, but only the screen of idle rewards draws it. */
  showInfo(
    _oldLv: number,
    _oldExp: number,
    _addExp: number,
    items: readonly IconRecord[],
    ins = -1,
    type: number = InsMapType.IMT_ZhengZhan,
  ) {
    this.m_Items = items;
    this.show(type, ins);
  }
  override Opened() {
    super.Opened();
    this.setTimer();
  }
  setTimer() {
    this.m_Timer.run(STAYS);
  }
  RunTimeTurnOff(left: number) {
    if (!left) this.TurnOff();
  }
  override DrawUI() {
    const { ui } = this;
    ui.labMapType.text = this.ins?.typeName ?? '';
    showSpoils(ui.listItems, this.m_Items, PER_ROW);
    fitSnugly(this);
  }
  override Closed() {
    const { field } = this;
    this.m_MapAcType = 0;
    field?.CloseRelativeLay(this.m_BackHome);
  }
  #leave(back: boolean) {
    this.m_BackHome = back;
    this.TurnOff();
  }
}
