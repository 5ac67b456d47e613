// How a friendly fight has ended: both players side by side.
import type { CmdIn } from '#gen/net';
import { pk8UI } from '#gen/ui';
import {
  FeatureUtils,
  fitSnugly,
  GlobalData,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  portrait,
  SexKind,
  sendOnce,
  stageMgr,
  ToLev,
} from '#kit';

const STAYS = 5000;
const WON = 'vqty_shengli.mp3';
const LOST = 'vqty_shibai.mp3';

export class LayFightRet extends MgrCmn<pk8UI> {
  static getMe = once(() => new LayFightRet(pk8UI));
  override cfg = { free: true, noShield: true };
  /** Other modes show theirs with the same scene. */
  override single = false;
  #fight: CmdIn['29.22'] | undefined;
  #won = false;

  override tap = this.taps({
    btnStatus: () => {
      // Cancels the timer that Opened set under this same name; otherwise the window would close
      // while the player studies the statistics.
      this.untilClosed.clear('leaves');
      if (this.#fight?.fightrecord) GlobalRef.MgrFightStatic?.OpenStatic(this.#fight.fightrecord);
    },
    btnRe: () => {
      const taronlyid = this.#fight?.tardisplayinfo?.simpleinfo?.onlyId;
      this.TurnOff();
      if (taronlyid) sendOnce('29.21', { taronlyid }, '29.22');
    },
  });
  override MgrInit() {
    stageMgr.RegFRLay(this);
  }
  /**
   * Fight and outcome are stored before TurnOn because Opened and DrawUI read them. Without a
   * fight nothing opens.
   */
  OpenLay(fight: CmdIn['29.22'] | undefined, won: boolean) {
    if (!fight) return;
    this.#fight = fight;
    this.#won = won;
    stageMgr.OffOtherFLay(this);
    this.TurnOn();
  }
  override Opened() {
    GlobalRef.s_Sound?.PlayEffVoice(this.#won ? WON : LOST);
    // The name lets btnStatus call off this closing after 5000 ms.
    this.untilClosed.once(STAYS, () => this.TurnOff(), 'leaves');
  }
  override DrawUI() {
    const { ui } = this;
    // Taken off its object and called bare, so unSrvName must work without `this`.
    const { unSrvName } = PlatformInterface.getMe();
    const rival = this.#fight?.tardisplayinfo?.simpleinfo;
    const stamps = ['胜', '败'];
    if (!rival) return;
    ui.boxSuccDesc.visible = ui.boxFailDesc.visible = false;
    SexKind.SetIconByHead(ui.imgMyIcon);
    FeatureUtils.setMyPortBorder(ui.imgMyPort);
    ui.labMyName.text = unSrvName(GlobalData.name);
    ui.labMyLev.text = ToLev(GlobalData.MyLev());
    portrait(ui.imgRivalIcon, ui.imgRivalPort, rival);
    ui.labRivalName.text = unSrvName(rival.myname) || LT('无#100398');
    ui.labRivalLev.text = ToLev(rival.lev);
    // The first stamp is the player's, the second the rival's: a win gives 胜 and 败, a loss the
    // reverse. toReversed copies, leaving `stamps` as it was.
    [ui.imgMyResult.text = '', ui.imgRivalResult.text = ''] = this.#won ? stamps : stamps.toReversed();
    fitSnugly(this);
  }
  /**
   * The fight field stays up behind the result and is put away together with it.
   */
  override Closed() {
    GlobalRef.s_FightField?.CloseRelativeLay();
  }
}
