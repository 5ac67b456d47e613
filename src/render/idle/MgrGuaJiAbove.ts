// What lies above the idle battle: the stage's name, the next prizes, and ways to what the player does meanwhile.
import { TplStageNoobRwd } from '#gen/tables';
import { zhandou5UI } from '#gen/ui';
import {
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  type IdCount,
  MgrCmn,
  once,
  openEntry,
  Parse2Itm,
  rows,
  send,
  showIcon,
} from '#kit';
import { Hunt } from './Hunt.ts';
import { MgrZZReward } from './MgrZZReward.ts';

/**
 * Draws the layer over the idle battle and opens the screens that its buttons stand for. Progress
 * is read from Hunt, and messages about the campaign, events or the player's level cause a redraw.
 * The newcomer prize is claimed with the same request as idle earnings, told apart by its type.
 * The reward for time online has its own path: DrawOnlineRwd picks the next one, and a countdown
 * calls it again when the wait is over.
 */
const NOOB_PRIZE = 5,
  FARM = 77,
  EVENTS = 147,
  TASK_MAP = 124,
  BELIEF = 127;

export class MgrGuaJiAbove extends MgrCmn<zhandou5UI> {
  static getMe = once(() => new MgrGuaJiAbove(zhandou5UI));
  override cfg = { fixUI: true };
  #hunt = Hunt.getMe();
  #events = 0;
  #freeHero = false;
  /**
   * Index of the online reward that can be claimed now, or -1. Since 0 is a valid index, tests use
   * >= 0.
   */
  #online = -1;
  #waits = this.clock('LabTime', { steps: [[0, '[hh]:[mm]:[ss]']] }, (left) => !left && this.DrawOnlineRwd());

  override on = this.msgs({
    '7.16': () => this.Redraw(),
    '7.15': ({ thecode, opttype, items }) => {
      // 7.15 answers idle claims as well; those have other types and are handled in MgrGuaJi.
      if (!thecode && opttype === NOOB_PRIZE) this.#won(items.map(({ itemid: id, itemcount: cnt }) => ({ id, cnt })));
    },
    '31.193': ({ base }) => {
      this.#events = base.length;
      this.Redraw();
    },
    UIE_PLevChanged: () => this.Redraw(),
  });
  override tap = this.taps({
    btnStageRwd: () => MgrZZReward.getMe().TurnOn(),
    btnNoobRwdGet: () => this.#prize && send('7.14', { opttype: NOOB_PRIZE, param: this.#prize.id }),
    btnFarm: () => openEntry('btnFarm', this.ui.btnFarm.label),
    BtnEvent: () => openEntry('BtnEvent', this.ui.BtnEvent.label),
    btnLevWorld: () => FlowTextUtils.message(`世界等级 ${GlobalData.WorldLevel}`),
    btnOrder: () => openEntry('btnOrder', this.ui.btnOrder.label),
    btnDailyTask: () => openEntry('btnDailyTask', this.ui.btnDailyTask.label),
    btnXGShop: () => openEntry('btnXGShop', this.ui.btnXGShop.label),
    btnTaskMap: () => openEntry('btnTaskMap', this.ui.btnTaskMap.label),
    BtnBelief: () => openEntry('BtnBelief', this.ui.BtnBelief.label),
    btnGiftAst: () => send('2.161', { querygot: true }),
    BtnOnlineRwd: () => {
      if (this.#online >= 0) send('28.45', { prizeindex: this.#online });
      else GlobalRef.p_OnlineRwd?.TurnOn();
    },
  });

  /** The prize that a new player fights for next. */
  get #prize() {
    // The number of prizes taken serves as the index of the next: after 3, rows[3] is due. Past
    // the last row this is undefined, which hides the prize box.
    return rows(TplStageNoobRwd)[this.#hunt.info?.newplayerprize.length ?? 0];
  }
  override Opened() {
    send('31.192');
    this.DrawOnlineRwd();
  }
  override DrawUI() {
    const { ui } = this,
      { stageTpl, info } = this.#hunt,
      prize = this.#prize,
      passed = info?.finishedroundindex ?? 0,
      opens = (fun: number) => GlobalRef.s_FOpen?.FunOK(fun) ?? false;
    ui.labStageIndex.text = stageTpl?.chapterName ?? '';
    ui.labStageName.text = stageTpl?.insName ?? '';
    ui.boxStageNoobRwd.visible = prize !== undefined;
    // The task map button appears only when no newcomer prize is left.
    ui.btnTaskMap.visible = !prize && opens(TASK_MAP);
    if (prize) {
      const can = passed >= prize.reqStage;
      showIcon(ui.boxNoobItem, Parse2Itm(prize.rwd)[0]);
      ui.labNoobRwdDesc.html = prize.rwdDesc;
      // 12 stages passed of 20 give 0.6; a requirement of 0 divides by 1.
      ui.prgNoobRwd.value = passed / (prize.reqStage || 1);
      ui.labNoobRwdReq.text = `${passed}/${prize.reqStage}`;
      ui.btnNoobRwdGet.disabled = !can;
    }
    ui.btnFarm.visible = opens(FARM);
    ui.BtnEvent.visible = opens(EVENTS) && this.#events > 0;
    ui.BtnBelief.visible = opens(BELIEF);
    ui.btnStageRwd.visible = MgrZZReward.getMe().m_Data.some((step) => !step.got);
    ui.btnGiftAst.visible = !this.#freeHero;
    ui.imgTipAst.visible = this.#hunt.stage > GlobalID.getVal(837);
    ui.boxBuff.visible = false;
  }
  /** The first reward for time online that is not taken: to claim, or with the time until then. */
  DrawOnlineRwd() {
    const online = GlobalRef.p_OnlineRwd;
    if (!this.isOpen || !online) return;
    const { ui } = this,
      { tpl, gotArr } = online.getrwdList(),
      next = tpl.find((step) => !gotArr.includes(step.index)),
      left = next ? next.time * 1000 - online.OnlineTimeMS() : 0;
    ui.BtnOnlineRwd.visible = online.canShow();
    this.#online = next && left <= 0 ? next.index : -1;
    ui.TipOnline.visible = this.#online >= 0;
    ui.LabTime.visible = left > 0;
    if (next) showIcon(ui.ImgIcon, Parse2Itm(next.rwd)[0]);
    // Started only with time left; when it runs out, this method runs again and turns the button
    // to claiming.
    if (left > 0) this.#waits.run(left);
  }
  #won(items: readonly IdCount[]) {
    // The same item can come in several entries, so 5 and 3 of one id are shown as 8.
    const sums = new Map<number, number>();
    for (const { id, cnt } of items) sums.set(id, (sums.get(id) ?? 0) + cnt);
    GlobalRef.LayGotEasy?.OpenLay([...sums].sort(([a], [b]) => a - b).map(([id, cnt]) => ({ id, cnt })));
  }
}
