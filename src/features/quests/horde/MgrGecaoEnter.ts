// The stages of the horde, and a chest for each.
import type { CmdIn } from '#gen/net';
import { GecaoTbl } from '#gen/tables';
import { gecaomainUI } from '#gen/ui';
import { Cmd, cell, FlowTextUtils, FunctionID, GetNumArr, LT, MgrCmn, once, playerValue, rows, send, sendOnce } from '#kit';
import { MgrGameCenter } from './MgrGameCenter.ts';
import { MgrGecaoGame } from './MgrGecaoGame.ts';

const GAME = 1;
const Ask = { State: 0, Claim: 1, Won: 2 };
/** What has become of a chest. */
const Chest = { Waits: 1, Claimed: 2 };
/** Stages whose victory the server has not told of yet: a link may break at the very end of a run. */
const unheard = playerValue<string>('hordeWon', '');
const nameOf = (stage: number) => LT('第#100297') + stage + LT('关#100330');

export class MgrGecaoEnter extends MgrCmn<gecaomainUI> {
  static getMe = once(() => new MgrGecaoEnter(gecaomainUI, { father: 'm_gameCenter', box: 'boxContent' }));
  override fun = FunctionID.FID_GeCao;
  override cfg = { free: true };
  /**
   * The last word of the server, replaced as a whole by 28.188 and stage by stage by 28.189.
   */
  #told: CmdIn['28.188'] = { lvInfo: [], maxLayer: 0 };
  override on = this.msgs({
    '28.188': (told) => {
      this.#told = told;
      // Forgets the wins that the server now counts: with 3 and 5 stored and a maxLayer of 4, only
      // 5 stays.
      unheard.val = this.#won.filter((stage) => stage > told.maxLayer).join('_');
      this.Redraw();
    },
    '2.47': () => this.#report(this.#won),
    '28.189': ({ state, nIndex }) => {
      if (state !== Chest.Claimed) return;
      // The old entry of this stage goes out first, so that #chest cannot find its former state.
      this.#told.lvInfo = [...this.#told.lvInfo.filter((one) => one.nIndex !== nIndex), { nIndex, isGive: state }];
      this.Redraw();
    },
  });
  override MgrInit() {
    MgrGameCenter.getMe().RegGame(GAME, this);
  }
  override Opened() {
    send(Cmd.horde, { opttype: Ask.State });
  }
  get #won() {
    return GetNumArr(unheard.val, '_').filter(Boolean);
  }
  #report(stages: readonly number[]) {
    for (const nIndex of stages) send(Cmd.horde, { opttype: Ask.Won, nIndex });
  }
  /**
   * Wins not yet confirmed count as well: told 4 and with 5 stored, it is 5, and stage 6 opens
   * without waiting for an answer.
   */
  get maxLayer() {
    return Math.max(this.#told.maxLayer, ...this.#won);
  }
  /** A run was won. */
  succRet(stage: number) {
    // Stored before it is sent, so a win outlives a broken link and can be reported again on 2.47.
    // A stage that was passed before is reported too, but not stored.
    if (stage > this.maxLayer) unheard.val = [...this.#won, stage].join('_');
    this.#report([stage]);
    this.Redraw();
  }
  #chest({ index, rwd }: GecaoTbl) {
    // Undefined while the server has not listed the chest. It can then be claimed only if the
    // stage is among the stored wins, whereas a waiting chest needs a stage up to maxLayer.
    const state = this.#told.lvInfo.find(({ nIndex }) => nIndex === index)?.isGive;
    const got = state === Chest.Claimed;
    return {
      got,
      can: state === Chest.Waits ? index <= this.maxLayer : !got && this.#won.includes(index),
      goal: nameOf(index),
      rwds: rwd,
      // Nothing is marked as claimed here; that waits for the answer 28.189.
      take: () => sendOnce(Cmd.horde, { opttype: Ask.Claim, nIndex: index }),
    };
  }
  override DrawUI() {
    const { ui, maxLayer } = this;
    const stages = rows(GecaoTbl);
    ui.Progress.value = maxLayer / stages.length;
    ui.listTask.array = stages.map((stage) => this.#chest(stage));
    for (const [n, box] of [ui.box0, ui.box1, ui.box2, ui.box3, ui.box4, ui.box5].entries()) {
      // With fewer stages than boxes this is undefined, and the box gets no record.
      const stage = stages[n];
      // With a maxLayer of 3, stages 1 to 3 are passed, 4 can be fought and 5 is still shut.
      box.dataSource = stage && { stage: stage.index, pass: stage.index <= maxLayer, canfight: stage.index <= maxLayer + 1 };
    }
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    GCLevBox: { stage: number; pass: boolean; canfight: boolean };
  }
}
cell('GCLevBox', (k, { stage, pass, canfight }, self) => {
  k.name.text = nameOf(stage);
  k.bg.gray = !canfight;
  k.imgPassed.visible = pass;
  k.imgSelectBox.visible = canfight && !pass;
  self.tap = () => (canfight ? MgrGecaoGame.getMe().openID(stage) : FlowTextUtils.messageLocal('请先通关上一关'));
});
