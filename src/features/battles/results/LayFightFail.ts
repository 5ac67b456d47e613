// A lost battle, with advice on how to grow stronger.
import { TplStronger } from '#gen/tables';
import { jiesuan1UI } from '#gen/ui';
import {
  cell,
  FightEnding,
  fitSnugly,
  GameAction,
  GlobalData,
  GlobalRef,
  GResPath,
  InsMapType,
  isUnlocked,
  LOST,
  LT,
  once,
  png,
  rows,
  showCrossHero,
  showSpoils,
} from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    RTBianQiangBox: TplStronger;
  }
}
const STAYS = 10_000;
const ADVICE = 4;

export class LayFightFail extends FightEnding<jiesuan1UI> {
  static getMe = once(() => new LayFightFail(jiesuan1UI));
  protected override readonly how = LOST;
  /** Back to the mode's own screen; the countdown does what the last button did. */
  m_BackHome = false;
  m_Timer = this.clock('labRestT4Close', { steps: [[0, '[s]秒后自动关闭#101287']] }, (left) => this.RunTimeClose(left));
  override tap = this.taps({
    btnConfirm: () => {
      this.m_BackHome = false;
      GlobalRef.s_HDEntry?.checkFg(false);
      this.TurnOff();
    },
    btnBack2Sys: () => {
      const fromBook = this.m_MapAcType === InsMapType.IMT_TiaoZhanShu;
      this.m_BackHome = true;
      this.TurnOff();
      if (!fromBook) return;
      GlobalRef.s_FightBook?.TurnOn();
      GlobalRef.s_HDEntry?.checkFg(false);
    },
  });

  OpenLay(type: number, ins = -1) {
    this.show(type, ins);
  }
  /** The day ended while the player was in the endless trial. */
  WujingCrossDay() {
    this.show(InsMapType.IMT_WuJing, -1);
  }
  override Opened() {
    super.Opened();
    this.m_Timer.run(STAYS);
  }
  /** Whoever follows an advice takes his time: closing leads back to the battle, and would end what he does there. */
  stay() {
    this.m_Timer.stop();
    this.ui.labRestT4Close.text = '';
  }
  RunTimeClose(left: number) {
    if (!left) this.TurnOff();
  }
  override DrawUI() {
    const { ui, ins } = this;
    ui.labMapType.text = ins ? LT('战斗场景：') + ins.typeName : '';
    this.DrawList();
    fitSnugly(this);
  }
  DrawList() {
    const open = rows(TplStronger).filter(({ funID, lev }) => (funID ? isUnlocked(funID) : GlobalData.CoinRes.Lev >= lev));
    showSpoils(this.ui.listStronger, open.sort((a, b) => a.order - b.order).slice(0, ADVICE), ADVICE);
  }
  override Closed() {
    const { field, m_MapAcType: type, m_BackHome: back } = this;
    const watched = field?.isOpen;
    this.m_MapAcType = 0;
    if (!field) return;
    field.CloseRelativeLay(back);
    if (type === InsMapType.IMT_ZhengZhan && (back || watched) && !GlobalRef.BattleSwitch?.leaving) GlobalRef.BattleSwitch?.Turn2Combat();
    if (type === InsMapType.IMT_JieShu && back) showCrossHero();
  }
}

export const RTBianQiangBox = cell('RTBianQiangBox', (k, { res, funName, gameActionID }, self) => {
  k.btnAction.skin = GResPath('uiAtlasClip', 'jiesuan', png(res));
  k.labName.text = funName;
  self.tap = () => {
    LayFightFail.getMe().stay();
    GameAction.doAction(gameActionID);
  };
});
