// A lost battle, with advice on how to grow stronger.
import { TplStronger } from '#gen/tables';
import { jiesuan1UI } from '#gen/ui';
import {
  ActionID,
  cell,
  FightEnding,
  fitSnugly,
  GameAction,
  GlobalData,
  GlobalRef,
  InsMapType,
  isUnlocked,
  LOST,
  LT,
  leadTo,
  once,
  rows,
  showSpoils,
} from '#kit';

declare module '#gen/ui' {
  interface CellRecords {
    RTBianQiangBox: TplStronger;
  }
}
const ADVICE = 4;
const { IMT_GuShi, IMT_WuJing, IMT_Gem, IMT_JieShu, IMT_HDCardPrac } = InsMapType;
/** Battles whose line-up is arranged anew each time. */
const ARRANGED: readonly number[] = [IMT_GuShi, IMT_WuJing, IMT_Gem, IMT_JieShu, IMT_HDCardPrac];

export class LayFightFail extends FightEnding<jiesuan1UI> {
  static getMe = once(() => new LayFightFail(jiesuan1UI));
  protected override readonly how = LOST;
  override tap = this.taps({ btnConfirm: () => this.#read(), btnBack2Sys: () => this.#read('mode') });

  OpenLay(type: number, ins = -1) {
    this.show(type, ins);
  }
  /** The day ended while the player was in the endless trial. */
  WujingCrossDay() {
    const { m_LastFight } = GlobalRef.s_WuJingFieldMgr;
    this.show(InsMapType.IMT_WuJing, m_LastFight?.insid ?? -1);
  }
  protected override get labTime() {
    return this.ui.labRestT4Close;
  }
  /** Whoever has lost a fight of the challenge book comes home, unless he asks for it. */
  get #isOfBook() {
    return this.m_MapAcType === InsMapType.IMT_TiaoZhanShu;
  }
  #read(asked?: 'mode') {
    if (this.#isOfBook) GlobalRef.s_HDEntry.checkFg(false);
    this.leave(asked);
  }
  override DrawUI() {
    const { ui, ins } = this;
    ui.labMapType.text = ins ? LT('战斗场景：') + ins.typeName : '';
    ui.btnBack2Sys.visible = !this.field?.attended || this.#isOfBook; // all others come back by either button
    this.DrawList();
    fitSnugly(this);
  }
  /** Leads to where he grows stronger, and from there back to the mode. */
  follow(advice: number) {
    const arrange = advice === ActionID.LineUp && this.field?.mode.arrange;
    this.#read(this.#isOfBook && this.field?.isOpen ? 'mode' : undefined);
    leadTo(arrange || (() => GameAction.doAction(advice)));
  }
  /** The advice does not lead to line-ups that are only arranged as a fight begins. */
  DrawList() {
    const open = rows(TplStronger).filter(({ funID, lev }) => (funID ? isUnlocked(funID) : GlobalData.CoinRes.Lev >= lev));
    const useful = open.filter(({ gameActionID }) => gameActionID !== ActionID.LineUp || !ARRANGED.includes(this.m_MapAcType));
    showSpoils(this.ui.listStronger, useful.sort((a, b) => a.order - b.order).slice(0, ADVICE), ADVICE);
  }
}

cell('RTBianQiangBox', (k, { res, funName, gameActionID }, self) => {
  k.btnAction.skin = res;
  k.labName.text = funName;
  self.tap = () => LayFightFail.getMe().follow(gameActionID);
});
