// The field of the endless trial, and what is seen beside it.
import type { CmdIn } from '#gen/net';
import { type TblIns, TblItem, TblStatus, TplEndless } from '#gen/tables';
import { fubenshilian1UI } from '#gen/ui';
import {
  cell,
  type FightResult,
  FlowTextUtils,
  FProcMgr,
  GlobalRef,
  type IdCount,
  InsMapType,
  LT,
  MapSwitchUtils,
  Markup,
  MgrCmn,
  once,
  ResTypeEm,
  row,
  rows,
  ShowCoinStr,
  showPicture,
  sourceOf,
  summed,
} from '#kit';
import { LayChooseBuf } from './LayChooseBuf.ts';
import { MgrShiLian } from './MgrShiLian.ts';

/** What the result of a wave says of the next one. */
const Next = { Over: 0, Wave: 4, Offer: 5, NewDay: 6 };

export class MgrWuJingField extends FProcMgr {
  static getMe = once(() => new MgrWuJingField(InsMapType.IMT_WuJing, { back: () => MgrShiLian.getMe() }));
  /**
   * Decides by the code in the result how the run goes on: the next wave, an offer before it, or
   * the end. A code that is not listed here changes nothing.
   */
  override FightRet(result: FightResult, ins: TblIns) {
    const trial = MgrShiLian.getMe();
    switch (result.thecode) {
      case Next.Over:
        GlobalRef.s_FunEntry.TipWuJing(false);
        // Over comes with a lost wave as well as with the last one won, so the win tells the two
        // apart.
        if (!result.win) GlobalRef.LayFightFail.OpenLay(this.type, ins.id);
        else {
          FlowTextUtils.message('恭喜主公，已通过无尽试炼的最后一关！');
          this.CloseRelativeLay();
        }
        break;
      case Next.Wave:
        // The first wave of a run may have set this in OnBufRet. The waves after it follow in the
        // battle view, which need not be opened again.
        this.OpenWhenGetMsg = false;
        trial.next(false);
        break;
      case Next.Offer:
        trial.next(true);
        break;
      case Next.NewDay:
        // The drop forgets the offer before its window closes, so Closed finds nothing to choose
        // and sends no buff for a run that is over.
        LayChooseBuf.getMe().drop();
        GlobalRef.LayFightFail.WujingCrossDay();
    }
  }
}

/** Above the fighters. */
const ABOVE_ALL = -124;
const GOLD = 1;
const HERO_EXP = 8;
/** The wave, the buff, and what the waves have brought. */
export class LayRewardsBuf extends MgrCmn<fubenshilian1UI> {
  static getMe = once(() => new LayRewardsBuf(fubenshilian1UI));
  #wave: CmdIn['13.7'] | undefined;
  override on = this.msgs({
    '13.7': (wave) => {
      this.#wave = wave;
      this.#show();
    },
    '13.4': () => this.Redraw(),
    UIE_MapChanged: () => this.later(this.#show),
  });
  override tap = this.taps({ btnRwd: () => MgrShiLian.getMe().ShowReward() });

  /** The battle view has a place for it. */
  SetStage() {
    const box = GlobalRef.s_Combat.view?.ui.boxEndless;
    // CanOpen looks for uiStage in cfg. Without the battle view there is no box, and cfg stays as
    // it was.
    if (box) this.cfg = { uiStage: box, fixUI: true, inPos: { x: 0, y: ABOVE_ALL } };
    this.later(this.#show);
  }
  #show = () => {
    if (MapSwitchUtils.isInAct(InsMapType.IMT_WuJing)) this.TurnOn();
    else this.TurnOff();
  };
  override CanOpen() {
    return 'uiStage' in this.cfg && this.#wave !== undefined;
  }
  /**
   * Sums the daily rewards between the last wave that was paid and the one being fought, both left
   * out: with rwdIndex 5 and wave 8 these are waves 6 and 7.
   */
  get gains(): readonly IdCount[] {
    const { rwdIndex } = MgrShiLian.getMe();
    const now = this.#wave?.index ?? 0;
    const all = summed(rows(TplEndless).flatMap(({ wave, rwd }) => (wave > rwdIndex && wave < now ? rwd : [])));
    // Sorted as a copy, because the sum is read-only. With nothing won yet, gold and hero
    // experience are shown with a count of 0, so that the list is not empty.
    return all.length ? [...all].sort((a, b) => a.id - b.id) : [GOLD, HERO_EXP].map((res) => ({ id: ResTypeEm.GetResItemID(res), cnt: 0 }));
  }
  override DrawUI() {
    const { ui } = this;
    const { buff, index = 0 } = this.#wave ?? {};
    const status = buff && row(TblStatus, buff.itemid)?.[buff.itemcount];
    ui.labCurIndex.text = LT('第#100297') + index + LT('关#100330');
    ui.imgBuff.visible = status !== undefined;
    ui.imgBuff.skin = status?.icon ?? '';
    ui.buffdesc.text = status?.name ?? '';
    // White in the description's markup becomes a pale yellow here. The replacement works on the
    // source text, so it has to come before the Markup is built.
    ui.labBuffDesc.html = new Markup(sourceOf(status?.desc2 ?? '').replaceAll('ffffff', 'ffe59e'));
    ui.listRwd.array = this.gains;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTSLTRewards: IdCount;
  }
}
cell('RTSLTRewards', (k, { id, cnt }) => {
  showPicture(k.imgIcon, row(TblItem, { id })?.icon);
  k.labDesc.text = ShowCoinStr(cnt);
});
