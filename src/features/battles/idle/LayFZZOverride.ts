// The victory on a stage of the campaign.
import { TblAutoHunting } from '#gen/tables';
import { jiesuan2UI } from '#gen/ui';
import { FightEnding, fitSnugly, GlobalRef, type IconRecord, InsMapType, LT, once, row, showSpoils, WON } from '#kit';
import { Hunt } from './Hunt.ts';

const PER_ROW = 5;
/** Where the deeds begin: beside the statistics, or in the middle. */
const [BESIDE, ALONE] = [207, 107];

/** A stage is won: the next one waits, or the heroes fight on by themselves. */
export class LayFZZOverride extends FightEnding<jiesuan2UI> {
  static getMe = once(() => new LayFZZOverride(jiesuan2UI));
  protected override readonly how = WON;
  m_Items: readonly IconRecord[] = [];
  override on = this.msgs({
    '7.16': () => this.Redraw(),
    '9.2': () => this.later(() => this.Redraw()), // the quest may be done by this victory
  });
  override tap = this.taps({
    btnBack: () => this.TurnOff(),
    btnClose: () => this.TurnOff(),
    btnConfirm: () => {
      if (this.#callsHome) return this.leave('mode');
      const { lacksLevel, stageTpl } = Hunt.getMe();
      if (lacksLevel || stageTpl?.guideBegin) return this.#turnBack();
      GlobalRef.s_Combat.ReqZhengZhan();
      this.leave('next');
    },
  });

  showInfo(items: readonly IconRecord[], ins = -1) {
    this.show(InsMapType.IMT_ZhengZhan, ins, () => {
      this.m_Items = items;
    });
  }
  override InitLay() {
    this.ui.btnClose.label = LT('确定#100287');
  }
  protected override get labTime() {
    return this.ui.labCloseCD;
  }
  /** After some stages it waits for the player. */
  protected override get stays() {
    return row(TblAutoHunting, { id: Hunt.getMe().stage - 1 })?.jump ? super.stays : 0;
  }
  /** Whoever goes from stage to stage hears of new levels and of what he has done for his quest where it waits for him. */
  get #callsHome() {
    const { s_LevUpMgr, s_MainTask } = GlobalRef;
    return !this.stays && (Boolean(s_LevUpMgr.m_PreLv) || s_MainTask.isComplete);
  }
  /** What has to be said first is said where the heroes fight by themselves. */
  #turnBack() {
    const { BattleSwitch, s_Combat } = GlobalRef;
    this.TurnOff();
    BattleSwitch.Turn2Combat();
    s_Combat.challenge();
  }
  override DrawUI() {
    const { finished, lacksLevel } = Hunt.getMe();
    const { labMapType, listItems, btnStatistics, btnBack, boxHuntInfo, btnConfirm } = this.ui;
    labMapType.text = this.ins?.typeName ?? '';
    showSpoils(listItems, this.m_Items, PER_ROW);
    (finished ? btnBack : boxHuntInfo).turnTo();
    btnBack.x = boxHuntInfo.x = btnStatistics.visible ? BESIDE : ALONE;
    const home = this.#callsHome;
    btnConfirm.gray = !home && lacksLevel > 0;
    btnConfirm.label = home
      ? GlobalRef.s_MainTask.isComplete
        ? '回城领赏'
        : '返回主城'
      : lacksLevel
        ? lacksLevel + LT('级开启')
        : '下一关';
    fitSnugly(this);
  }
}
