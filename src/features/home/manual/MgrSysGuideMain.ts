// The book of the game's functions.
import type { AchievementRecord } from '#gen/net';
import { xitongshoucezhuUI } from '#gen/ui';
import { by, Cmd, clock, FunctionID, GlobalRef, isUnlocked, MgrCmn, once, type RedType, send, set, showDesc, type TextId } from '#kit';
import { BubbleShouce } from './BubbleShouce.ts';
import { chkOpSort, type Entry, opensWhen, readManual, type Target } from './entries.ts';

/** Marks of the tabs; the first one stands for all of them. */
const DOTS: readonly RedType[] = [
  'RedEm_SysGuide_ZL',
  'RedEm_SysGuide_WJ',
  'RedEm_SysGuide_YC',
  'RedEm_SysGuide_PVP',
  'RedEm_SysGuide_PVE',
];
const RECOUNT = 3;

/** Explains each function, sets targets for it, and gives a prize for each that is reached. */
export class MgrSysGuideMain extends MgrCmn<xitongshoucezhuUI> {
  static getMe = once(() => new MgrSysGuideMain(xitongshoucezhuUI));
  tbshouce: Entry[] = [];
  /** The last record of each achievement: a message tells some of them. */
  readonly pbAchInfos = new Map<number, AchievementRecord>();
  #chosen: Entry | undefined;
  /** Function of the entry to open with, 0 for the first one with a prize. */
  BubFid = 0;

  override on = this.msgs({
    '9.45': ({ infos }) => {
      for (const one of infos) this.pbAchInfos.set(one.nIndex, one);
      this.InitData();
    },
    UIE_ConInited: () => this.#progressed(), // the records may come before the player's level is known
    UIE_PLevChanged: () => this.#progressed(),
    UIE_VipLevChange: () => this.#progressed(),
    '28.29': () => this.#progressed(),
    '16.64': () => this.#recount(),
    '3.110': () => this.#recount(),
    '9.42': () => this.#recount(),
    '2.88': () => this.#recount(),
    '3.193': () => this.#recount(),
    '2.6:9.40': ({ dwRet }) => dwRet || this.#recount(),
  });
  override tap = this.taps({ btnDesc: () => this.#chosen && showDesc(this.#chosen.tpl.DetialText as TextId) });

  override CanOpen() {
    return isUnlocked(FunctionID.FID_ShouCe);
  }
  open(fun: number) {
    this.BubFid = fun;
    this.TurnOn();
  }
  /** The player has found the way to a function by himself. */
  visited(fun: number) {
    if (!this.tbshouce.some(({ tpl }) => tpl.funId === fun)) return;
    BubbleShouce.getMe().saw([fun]);
    this.#progressed();
  }
  get taskArray() {
    return this.tbshouce.flatMap((e) => e.taskArr);
  }

  InitData() {
    if (!this.pbAchInfos.size || !this.CanOpen()) return;
    if (!this.tbshouce.length) this.tbshouce = readManual();
    for (const target of this.taskArray) {
      const { nVal: val, nLog: log } = this.pbAchInfos.get(target.taskid) ?? {};
      if (val !== undefined && log !== undefined) set(target, { val, log, canget: val >= target.cnt4Cpl && !log });
    }
    this.#count();
    this.chkRd();
    this.opSysBubble();
  }
  /** The manual may be open to the player by now, or another function in it. */
  #progressed() {
    if (this.tbshouce.length) this.opSysBubble();
    else this.InitData();
  }
  /** Some targets count what the client knows itself; what the server has told as reached stays so. */
  #count() {
    GlobalRef.s_taskMap.compArr2(this.taskArray.filter(({ taskid, cnt4Cpl }) => (this.pbAchInfos.get(taskid)?.nVal ?? 0) < cnt4Cpl));
  }
  #recount() {
    clock.onceInFrames(RECOUNT, this, this.updataCompare);
  }
  updataCompare = () => {
    if (!this.tbshouce.length) return;
    this.#count();
    this.chkRd();
  };
  chkRd() {
    const due = this.taskArray.filter((t) => t.canget);
    this.dot(due.length > 0, 'RedEm_SysGuide');
    for (const [tab, type] of DOTS.entries()) this.dot(tab ? due.some((t) => t.type === tab) : due.length > 0, type);
    this.Redraw();
  }
  /** Points at what the player has not looked at yet. */
  opSysBubble() {
    if (this.CanOpen()) BubbleShouce.getMe().open(chkOpSort(this.tbshouce));
  }

  override InitLay() {
    const { ui } = this;
    ui.tabSysGuide.selectHandler = (tab) => tab >= 0 && this.refreshList(tab);
    ui.listItm.selectHandler = (index) => this.refreshTar(ui.listItm.array[index]);
  }
  override Opened() {
    const { tabSysGuide, listItm } = this.ui;
    send(Cmd.purgatory, { querytype: 0, parm1: 0 });
    tabSysGuide.selectedIndex = -1;
    tabSysGuide.selectedIndex = 0;
    const at = listItm.array.findIndex((e) => (this.BubFid ? e.tpl.funId === this.BubFid : e.taskArr.some((t) => t.canget)));
    if (at < 0) return;
    listItm.selectedIndex = at;
    listItm.scrollTo(at);
  }
  override Closed() {
    this.BubFid = 0;
    this.opSysBubble();
  }
  refreshList(tab: number) {
    const { listItm } = this.ui;
    listItm.array = chkOpSort(this.tbshouce).filter((e) => !tab || e.tpl.type === tab);
    listItm.scrollTo(0);
    listItm.selectedIndex = -1;
    listItm.selectedIndex = 0;
  }
  refreshTar(entry: Entry | undefined) {
    this.#chosen = entry;
    this.DrawUI();
  }
  override DrawUI() {
    const { ui } = this;
    const entry = this.#chosen;
    ui.listItm.refresh();
    ui.boxSysZi.visible = entry !== undefined;
    if (!entry) {
      ui.listTar.array = [];
      return;
    }
    ui.labFunName.text = entry.fun?.funcName ?? '';
    ui.btnDesc.visible = entry.tpl.DetialText > 0;
    ui.imgShow.skin = entry.tpl.showImg;
    ui.htmlLock.html = entry.isOpen ? '' : opensWhen(entry.fun);
    ui.htmlDesc.html = entry.tpl.showHtml;
    const inOrder = by<Target>(
      (t) => !t.canget,
      (t) => t.log !== 0,
    );
    ui.listTar.array = [...entry.taskArr].sort(inOrder).map((target) => ({ target, entry }));
  }
}
