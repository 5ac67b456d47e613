// Rewards for watching the channel's films: a chest each time, and one for each step of the campaign.
import { TplStageRwdAd } from '#gen/tables';
import { maidian1UI } from '#gen/ui';
import { Cmd, GlobalRef, LT, MgrCmn, once, PlatformInterface, rows, sendOnce, showIcon, sorted } from '#kit';

const CHEST = 206058;
const KIND = 4;
export class MgrLayADPrize extends MgrCmn<maidian1UI> {
  static getMe = once(() => new MgrLayADPrize(maidian1UI));
  override cfg = { free: true };
  #then: (() => void) | undefined;
  override tap = this.taps({
    btnPlay: () =>
      PlatformInterface.getMe().ShowPlatAD(KIND, LT('宝箱奖励'), () => {
        sendOnce(Cmd.claimFilmPrize, {});
        this.#then?.();
        this.#then = undefined;
      }),
  });
  /** `then` runs once, after the next film that opened a chest. */
  Open(then?: () => void) {
    this.#then = then;
    return this.TurnOn();
  }
  get #steps() {
    const { s_WCStepRwd: campaign } = GlobalRef;
    return rows(TplStageRwdAd).map((tpl) => ({
      tpl,
      got: campaign.stageData(tpl.id)?.got ?? false,
      adGot: campaign.GotedReward(tpl.id),
    }));
  }
  /** The step that comes next; 0 when all are taken. */
  get AdIdx() {
    return this.#steps.find(({ adGot }) => !adGot)?.tpl.id ?? 0;
  }
  /** Whether a step can be taken now. */
  get open() {
    const passed = GlobalRef.s_WCStepRwd.insInfo?.finishedroundindex;
    return passed !== undefined && this.#steps.some(({ tpl, adGot }) => !adGot && passed >= tpl.reqStage);
  }
  UpdateLay() {
    this.dot(this.open, 'RedEm_AD2');
    this.Redraw();
  }
  override InitLay() {
    const { tabType, ctn } = this.ui;
    tabType.selectHandler = () => this.Redraw();
    tabType.selectedIndex = 0;
    showIcon(ctn, { id: CHEST, cnt: 1 });
  }
  override DrawUI() {
    const { tabType, boxAct, boxRwd, btnPlay, listRwds } = this.ui;
    boxAct.visible = tabType.selectedIndex === 0;
    boxRwd.visible = !boxAct.visible;
    btnPlay.disabled = !GlobalRef.s_HDEntry.ADCntOK;
    listRwds.array = sorted(this.#steps, ({ adGot }) => Number(adGot));
  }
}
