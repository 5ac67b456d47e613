import { TplActivityMain } from '#gen/tables';
import { ActEntry, ActivityDefine, DAY, GlobalData, GlobalRef, ManagerActivity, type MgrCmn, once, Pass, PassPage, row, rows } from '#kit';

export const PASS = 142;
/** A pass of which a level opens each day that the event lasts. */
export class ManagerFestZhanLing extends PassPage {
  static getMe = once(() => new ManagerFestZhanLing());
  #entry: ActEntry | undefined;
  constructor() {
    const pass: Pass = new Pass(11, () => Math.ceil(this.#gone / DAY), { cyclic: false, placed: true });
    super(
      { father: 's_HD_Fest', box: 'boxContent', tag: 'pass' },
      {
        pass: () => pass,
        help: '1、每天自动达成一级奖励，达成后即可领取。2、激活战令后可额…',
        dots: [],
        ground: () => this.event?.picRes ?? '',
        caption: (day) => `第${day}天`,
        ends: () => GlobalData.SvrSecs + (this.#entry?.detail ? this.#entry.left / 1000 : (this.event?.stayTime ?? 0) * DAY - this.#gone),
      },
    );
  }
  /** The one that was opened last, or else the first that there is. */
  get event() {
    return this.#entry?.tpl ?? row(TplActivityMain, { subType: PASS });
  }
  /** Seconds since it began. */
  get #gone() {
    return this.event ? ManagerActivity.getMe().getOATime(this.event.mainID) / 1000 : 0;
  }
  override on = this.msgs({ '28.20': () => this.follow() });
  override onOpen = this.whileOpen({ '28.22': (b) => this.#entry?.take(b) && this.Redraw() });
  open(entry: TplActivityMain, father: MgrCmn) {
    this.#entry = new ActEntry(entry);
    return this.openIn(father, (father.ui as { boxContent: Parameters<MgrCmn['openIn']>[1] }).boxContent);
  }
  override Opened() {
    super.Opened();
    this.#entry?.ask();
  }
  /** Each window of a festival has a tab for it. */
  override ChkRD() {
    const { waits } = this;
    for (const { mainID, type } of rows(TplActivityMain, { subType: PASS }))
      (type === ActivityDefine.AD_FEST ? GlobalRef.s_HD_Fest : GlobalRef.s_HD_Fest2)?.setActTip(mainID, waits);
  }
}
