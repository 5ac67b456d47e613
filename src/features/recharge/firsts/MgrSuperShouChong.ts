// What the first payments of a new player bring, over some days.
import type { CmdIn } from '#gen/net';
import { TplLuxuryCharge } from '#gen/tables';
import { shouchong2UI } from '#gen/ui';
import {
  BitUtils,
  type Claim,
  Cmd,
  FeatureUtils,
  GlobalID,
  html,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  rows,
  sendOnce,
  showFigure,
} from '#kit';
import '../OfferTab.ts';
import { toPay, YB_RATE } from './toPay.ts';

/** The result of a claim that succeeded. */
const DONE = 1;
const SUPER_ICON = 11;
/** Who shows the rewards, by the tab. */
const GUESTS = [100151, 102451] as const;
/** Global value: the task before this one has the window show itself. */
const TASK = 600;

export class MgrSuperShouChong extends MgrCmn<shouchong2UI> {
  static getMe = once(() => new MgrSuperShouChong(shouchong2UI));
  #packs: CmdIn['13.43']['infos'] = [];
  /**
   * The figure that stands in the box now, kept so that a redraw does not put up the same one
   * again.
   */
  #guest = 0;
  /**
   * The last task heard of, kept to tell a new task from a repeated message.
   */
  #task = 0;
  #changed = () => {
    this.dot(
      this.#packs.some((_, n) => this.#waits(n)),
      'RedEm_CZ7',
    );
    this.homeBtn(
      SUPER_ICON,
      this.#packs.some((_, n) => this.#days(n).some(({ got }) => !got)),
    );
    this.Redraw();
  };
  override endsWithDay = true;
  override on = this.msgs({
    '13.43': ({ infos }) => {
      this.#packs = infos;
      this.#changed();
    },
    '2.6:13.42': ({ dwRet, nParam1, nParam2 }) => {
      if (dwRet !== DONE) return;
      // needyb tells the packs apart: nParam2 says which one is meant, and nParam1 is its whole
      // new log. The other packs stay as they are.
      this.#packs = this.#packs.map((pack) => (pack.needyb === nParam2 ? { ...pack, bitlog: nParam1 } : pack));
      this.#changed();
    },
    '9.1': ({ infos }) => {
      const { taskid = 0 } = infos[0] ?? {};
      // If the global value is 120, the window shows itself when the task becomes 119, but not
      // when a later message names 119 again.
      const isNext = taskid !== this.#task && taskid === GlobalID.getVal(TASK) - 1;
      this.#task = taskid;
      if (isNext) this.later(() => this.whenFree(() => this.TurnOn()));
    },
  });
  override CanOpen() {
    return PlatformInterface.getMe().canPay(true);
  }
  override tap = this.taps({ btnCharge: toPay });
  /** Days are claimed one after the other. */
  #days(n: number) {
    // For a tab without a pack the zeros stand in; with logindays 0 no day from 1 on can be
    // claimed.
    const { realyb = 0, needyb = 0, logindays = 0, bitlog = 0 } = this.#packs[n] ?? {};
    const days = rows(TplLuxuryCharge, { type: n + 1 });
    const taken = (day: number) => BitUtils.isIndexSet(bitlog, day);
    // The first day not taken, in the order of the rows. With day 1 taken and three days logged
    // in, only day 2 can be claimed; day 3 follows when the reply has marked day 2.
    const next = days.find(({ days: day }) => !taken(day))?.days;
    return days.map(({ days: day, rwds }) => ({
      day,
      rwds,
      got: taken(day),
      can: day === next && realyb >= needyb && logindays >= day,
      take: () => sendOnce(Cmd.claimLuxuryTopUp, { needyb, logindays: day }),
    }));
  }
  #waits(n: number) {
    // A day that can be claimed is by its making not taken yet, so `got` need not be asked.
    return this.#days(n).some(({ can }) => can);
  }
  #greet(guest: number) {
    if (guest !== this.#guest) showFigure(this.ui.boxModel, FeatureUtils.getUIModel(guest));
    this.#guest = guest;
  }
  override InitLay() {
    this.ui.listTab.selectHandler = () => this.Redraw();
  }
  override Opened() {
    // Gives the first pack with such a day, or -1. A claimable day wins over one merely open, and
    // with neither the first tab is chosen.
    const first = (wanted: (day: Claim) => boolean) => this.#packs.findIndex((_, n) => this.#days(n).some(wanted));
    const due = first(({ can }) => can);
    this.ui.listTab.selectedIndex = Math.max(0, due >= 0 ? due : first(({ got }) => !got));
  }
  override DrawUI() {
    const { ui } = this;
    // Nothing selected counts as the first tab.
    const n = Math.max(0, ui.listTab.selectedIndex);
    const { realyb = 0, needyb = 0 } = this.#packs[n] ?? {};
    const first = rows(TplLuxuryCharge, { type: n + 1 })[0];
    ui.listTab.array = this.#packs.map((pack, at) => ({
      name: PlatformInterface.getMe().RmbDesc(pack.needyb / YB_RATE),
      waits: this.#waits(at),
    }));
    ui.imgRes.skin = first?.pic ?? '';
    this.#greet(GUESTS[n] ?? GUESTS[1]);
    ui.htmlVal.html = first?.desc2 ?? '';
    ui.htmlVal.visible = Boolean(first?.desc2);
    // The sum paid is capped at the goal: 80 paid towards 60 reads as if it were 60.
    ui.htmlDesc.html = html`${first?.desc3 ?? ''} ${Math.min(realyb, needyb) / YB_RATE}/${needyb / YB_RATE}${LT('元')}`;
    ui.listDays.array = this.#days(n);
    ui.btnCharge.visible = realyb < needyb;
  }
}
