// Before a fight of the expedition: both sides with their wounds, and the ways into it.
import type { CmdIn } from '#gen/net';
import { TblHExpd } from '#gen/tables';
import { yuanzheng6UI } from '#gen/ui';
import {
  type Asked,
  Cmd,
  device,
  EntityCard,
  FProcMgr,
  FULL,
  FullFormationDef,
  GlobalData,
  GlobalID,
  GlobalRef,
  html,
  InsMapType,
  LineUpEditor,
  LT,
  once,
  row,
  ShowCoinStr,
  ShowPower,
  send,
  set,
  showSpoils,
  TipBox,
  TipsCmn,
  unSrvName,
} from '#kit';
import { YZTypeDef } from './stages.ts';

const LINE_UP = FullFormationDef.FF_YuanZheng;
const SURE_WIN = 874;
const PER_ROW = 5;
/** One setting for all who play on this device. */
const skips = {
  get val() {
    return device.storage.get('hexpd_skipCombat') === '1';
  },
  set val(on) {
    device.storage.set('hexpd_skipCombat', on ? '1' : '0');
  },
};

export class LayYZStage extends TipsCmn<yuanzheng6UI, CmdIn['2.36']> {
  static getMe = once(() => new LayYZStage(yuanzheng6UI));
  override onOpen = this.whileOpen({ formatrefresh: () => this.Redraw() });
  override tap = this.taps({
    btnChlg: () => GlobalRef.s_YuanZhengMgr.canGo() && this.#fight(),
    // The heroes are handed over as a function, because the map drops its list and builds it anew
    // after changes; an array taken now could go stale.
    btnFmt: () =>
      GlobalRef.s_YuanZhengMgr.canGo() &&
      GlobalRef.s_SetFormationMgr.OpenByFmt(
        LINE_UP,
        () => GlobalRef.s_YuanZhengMgr.CardsVec,
        () => this.#fight(),
      ),
    btnKill: () => GlobalRef.s_YuanZhengMgr.canGo() && this.#win(),
  });
  override InitLay() {
    const { checkSkip } = this.ui;
    // Set before the listener is attached, so that showing the stored value does not write it
    // back.
    checkSkip.selected = skips.val;
    checkSkip.on('change', () => {
      skips.val = checkSkip.selected;
    });
  }
  #fight(sureWin = false) {
    const { subId = 0, pos = 0 } = this.m_Data ?? {};
    GlobalRef.s_YuanZhengMgr.SengMoveMsg(subId, pos, 0, sureWin);
  }
  /** An item wins without a fight. */
  #win() {
    const held = GlobalData.GetBag.GetItemCnt(GlobalID.getVal(SURE_WIN));
    const words = html`${LT('是否使用必胜道具直接获胜？')}<br/>${LT('(当前拥有：')}<span style="color:#29794f">${ShowCoinStr(held)}</span>)`;
    // Closes the stage first, then wins or opens the shop. The count was taken when the question
    // was put, so the label of the button and what it does agree even if the bag changes
    // meanwhile.
    const go = () => {
      this.TurnOff();
      if (held) this.#fight(true);
      else GlobalRef.s_ShopMgr.OpenType(0);
    };
    TipBox.STip(words, go, held ? {} : { ok: LT('购买#100292') });
  }
  override Draw({ subId, pos, id, szName, scoreVal, infos }: CmdIn['2.36']) {
    const { ui } = this;
    const own = GlobalRef.s_SetFormationMgr;
    const map = GlobalRef.s_YuanZhengMgr;
    const tpl = row(TblHExpd, { id });
    // Any type but YD_Mob gets the elite spoils, and so does a place the map does not know. With
    // `mob` false and `more` true the field read is eliteRwdLoop.
    const mob = map.GetStageInfo(subId, pos)?.nType === YZTypeDef.YD_Mob;
    const more = Boolean(GlobalRef.s_LimitLoop_Exped.getExtraNeedCountByExpedition());
    const rwds = tpl?.[mob ? (more ? 'mobRwdLoop' : 'mobRwd') : more ? 'eliteRwdLoop' : 'eliteRwd'] ?? [];
    const foes: EntityCard[] = [];
    // Each foe sits at the index of his own `pos`, so the array may have gaps: foes at 0 and 3
    // leave 1 and 2 empty. Entries without `_info` are passed over.
    for (const foe of infos) if (foe._info) foes[foe.pos] = set(new EntityCard(foe._info), { ext: foe });
    ui.labMyName.text = unSrvName(GlobalData.name);
    ui.labMyCP.text = LT('战力：#100303') + ShowPower(own.GetScore(LINE_UP));
    ui.fmtBox1.dataSource = { heroes: own.GetHerosInType(LINE_UP, true) };
    ui.labStageName.text = unSrvName(szName);
    ui.labFoeCP.text = LT('战力：#100303') + ShowPower(scoreVal);
    ui.fmtBox2.dataSource = { heroes: foes, foes: true };
    showSpoils(ui.listRwds, rwds, PER_ROW);
    // A stage can be looked at two rows ahead but entered only from the row just before it:
    // standing in row 4, the player can open one in row 6 and finds all three buttons disabled.
    for (const button of [ui.btnChlg, ui.btnFmt, ui.btnKill]) button.disabled = !map.ChkCanMoveTo(subId, pos);
  }
}

export class FLayYZ extends FProcMgr {
  static getMe = once(
    () =>
      new FLayYZ(InsMapType.IMT_YuanZheng, {
        back: () => GlobalRef.s_YuanZhengMgr,
        arrange: () => LineUpEditor.getMe().open({ type: FULL + LINE_UP, heroes: () => GlobalRef.s_YuanZhengMgr.CardsVec }),
      }),
  );
  override fight(...[fights, how]: Parameters<FProcMgr['fight']>) {
    LayYZStage.getMe().TurnOff();
    GlobalRef.s_SetFormationMgr.TurnOff();
    // `how` is spread last, so a `skip` given by the caller outweighs the setting of the device.
    super.fight(fights, { skip: skips.val, ...how });
  }
  /** A map that stayed open does not ask how things stand. There the player chooses among the buffs that he has won. */
  override CloseRelativeLay(asked?: Asked) {
    const map = GlobalRef.s_YuanZhengMgr;
    if (map.isOpen) send(Cmd.expedition);
    super.CloseRelativeLay(asked);
    // Asked anew and not remembered from above, since the call to super may change whether the map
    // is open.
    if (map.isOpen) map.checkBuffSelOpen();
  }
}
