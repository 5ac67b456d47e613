// The window of the offers that the server makes when something happens in play.
import type { CmdIn } from '#gen/net';
import { TblHitRwd, TplReCharge } from '#gen/tables';
import { qylibaoUI } from '#gen/ui';
import {
  atSecond,
  ButtonIdDefine,
  buy,
  ClockStr,
  clock,
  fitSnugly,
  GlobalData,
  GlobalRef,
  hintDots,
  MgrCmn,
  moneyPack,
  once,
  PlatformInterface,
  playerValue,
  type RedType,
  row,
  rows,
  showSpoils,
  sorted,
  TipsOptBox,
  typeOut,
} from '#kit';
import '../OfferTab.ts';

interface Offer {
  tpl: TblHitRwd;
  /** Seconds since 1970. */
  ends: number;
  got: boolean;
  /** The server counts it as seen. */
  counted: boolean;
}
/** A finger that goes so far to the side turns to the next offer. */
const SWIPE = 50;
/** Milliseconds between two looks whether it could show itself. */
const LOOK = 400;
/** Choices side by side. */
const SLOTS = 3;
/** Flags of an offer. */
const COUNTED = 1;
const GOT = 2;
/** Offers that have shown themselves, by id. */
const shown = playerValue<string>('encounters', '');
const wasShown = ({ tpl }: Offer) => shown.val.split(',').includes(String(tpl.id));
function remember(offers: readonly Offer[]) {
  const ids = offers.filter((offer) => !wasShown(offer)).map(({ tpl }) => tpl.id);
  if (ids.length) shown.val = [...shown.val.split(',').filter(Boolean), ...ids].join(',');
}
const groupOf = ({ group, id }: TblHitRwd) => group || -id;

export class EncounterWindow extends MgrCmn<qylibaoUI> {
  /** Some offers come again, others never do: each kind has its window and its icon. */
  static getMe = once(() => new EncounterWindow(0, ButtonIdDefine.BID_Qiyu, 'RedEm_HRwd', '奇遇礼包'));
  static lastChances = once(() => new EncounterWindow(1, ButtonIdDefine.BID_QiangZheBaoZang, 'RedEm_R38', '强者宝藏'));
  override cfg = { free: true };
  #offers: readonly Offer[] = [];
  #group = 0;
  #gears = '';
  #told: Offer | undefined;
  /** It shows itself as soon as it can. */
  #next: TblHitRwd | undefined;
  #looked = false;
  readonly #seen = new Set<number>();
  readonly #time = this.clock('labTime', ClockStr);
  constructor(
    readonly kind: number,
    readonly icon: number,
    readonly red: RedType,
    /** As its icon is called. */
    readonly title: string,
  ) {
    super(qylibaoUI);
  }
  override on = this.msgs({ '28.200': (b) => this.OnSync(b) });
  override onOpen = this.whileOpen({ lecgiftchange: () => this.Redraw() });
  override tap = this.taps({ btnLast: () => this.#turnBy(-1), btnNext: () => this.#turnBy(1) });

  OnSync({ infos }: CmdIn['28.200']) {
    const offers = infos.flatMap(({ nIndex, uEndtime, bGot }): Offer[] => {
      const [tpl] = rows(TblHitRwd, { rechargeID: nIndex, once: this.kind });
      return tpl && moneyPack(nIndex) ? [{ tpl, ends: uEndtime, got: (bGot & GOT) !== 0, counted: (bGot & COUNTED) !== 0 }] : [];
    });
    this.#offers = sorted(
      offers,
      ({ counted }) => Number(counted),
      ({ ends }) => ends,
    );
    this.ChkRD();
    this.Redraw();
    this.later(() => this.AutoChk(0));
  }
  /** Those that have not ended. */
  get live() {
    return this.#offers.filter(({ ends }) => ends > GlobalData.SvrSecs);
  }
  override ChkRD() {
    const { live } = this;
    this.homeBtn(this.icon, live.length > 0);
    this.dot(!this.#looked && live.some(({ counted }) => !counted), this.red);
    if (live.length) atSecond(Math.min(...live.map(({ ends }) => ends)), this, this.#ended);
  }
  #ended = () => {
    this.ChkRD();
    this.Redraw();
  };
  /** Has an offer show itself that never did: where `position` is 0 as it comes, where it is 1 when the player goes home. */
  AutoChk(position: number) {
    const { s_QiYu, s_QiYuLimit } = GlobalRef;
    const fresh = [s_QiYu, s_QiYuLimit].flatMap((it) => it?.live ?? []).filter((offer) => offer.tpl.open === position && !wasShown(offer));
    const [first] = sorted(
      fresh,
      ({ counted }) => Number(counted),
      ({ ends }) => -ends,
    );
    remember(fresh);
    if (!first) return;
    this.#next = first.tpl;
    clock.once(LOOK, this, () => this.whenFree(this.#appear));
  }
  /** Over nothing that the player reads, such as what the same deed has brought him. */
  #appear = () => {
    const { once: kind, id } = this.#next ?? {};
    if (kind === undefined || id === undefined) return;
    this.#next = undefined;
    this.OpenType(kind, id);
  };
  /** Opens the window of that kind on an offer. */
  OpenType(kind: number, id: number): unknown {
    if (kind !== this.kind) return (kind ? GlobalRef.s_QiYuLimit : GlobalRef.s_QiYu)?.OpenType(kind, id);
    const tpl = row(TblHitRwd, id);
    if (tpl) this.#group = groupOf(tpl);
    return this.TurnOn();
  }
  override CanOpen() {
    return this.live.length > 0;
  }
  override InitLay() {
    const { listTab, tabGear, imgTipNext, imgTipLast } = this.ui;
    hintDots(listTab, ({ waits }) => waits, imgTipNext, imgTipLast);
    listTab.selectHandler = (n) => this.#turnTo(n);
    tabGear.selectHandler = () => this.Redraw();
    let way = 0;
    if (!this.view) return;
    this.view.drags = {
      hold: () => {
        way = 0;
        return undefined;
      },
      pull: (x) => {
        way += x;
      },
      letGo: () => {
        if (Math.abs(way) >= SWIPE) this.#turnBy(way < 0 ? 1 : -1);
      },
    };
  }
  override Opened() {
    this.#looked = true;
    this.ChkRD();
    remember(this.live);
  }
  override Closed() {
    this.#told = undefined;
    this.#gears = '';
    TipsOptBox.getMe().TurnOff(); // the offer may have ended while he was choosing
  }
  /** What belongs together is one thing at several prices. */
  get #tabs() {
    const tabs = new Map<number, Offer[]>();
    for (const offer of this.live) {
      const id = groupOf(offer.tpl);
      tabs.set(id, [...(tabs.get(id) ?? []), offer]);
    }
    return [...tabs].map(([id, offers]) => ({ id, name: offers[0]?.tpl.name ?? '', offers: sorted(offers, ({ tpl }) => tpl.price) }));
  }
  #turnTo(n: number) {
    const tab = this.#tabs[n];
    if (!tab) return;
    this.#group = tab.id;
    this.Redraw();
  }
  #turnBy(step: number) {
    this.#turnTo(this.ui.listTab.selectedIndex + step);
  }
  override DrawUI() {
    const { ui } = this;
    const tabs = this.#tabs;
    const at = Math.max(
      0,
      tabs.findIndex(({ id }) => id === this.#group),
    );
    const tab = tabs[at];
    if (!tab) return this.TurnOff();
    this.#seen.add(tab.id);
    ui.labTitle.text = this.title;
    ui.boxTabs.visible = tabs.length > 1;
    ui.listTab.array = tabs.map(({ id, name }) => ({ name, waits: !this.#seen.has(id) }));
    ui.listTab.selectedIndex = at;
    const gears = tab.offers.map(({ tpl }) => row(TplReCharge, tpl.rechargeID)?.name ?? '');
    ui.tabGear.visible = gears.length > 1;
    const told = `${tab.id}/${gears}`;
    if (this.#gears !== told) {
      this.#gears = told;
      ui.tabGear.labels = gears;
      ui.tabGear.selectedIndex = 0;
    }
    const offer = tab.offers[ui.tabGear.selectedIndex] ?? tab.offers[0];
    if (offer) this.#draw(offer);
    fitSnugly(this);
  }
  #draw(offer: Offer) {
    const { ui } = this;
    const { tpl, got, ends } = offer;
    const pack = moneyPack(tpl.rechargeID);
    if (!pack) return;
    this.#time.runTo(ends);
    ui.labPercent.text = `+${tpl.percent}%`;
    ui.rwds.array = pack.choice.pack.rwd;
    const slots = pack.choice.slots.map((slot) => ({ ...slot, showChange: true }));
    showSpoils(ui.listSlots, slots, SLOTS);
    ui.listSlots.selectHandler = (slot) => {
      if (slot < 0) return;
      ui.listSlots.selectedIndex = -1; // it can be changed again
      pack.choice.ask(slot);
    };
    buy(ui.btnGet, { price: PlatformInterface.getMe().RmbDesc(tpl.price), left: got ? 0 : 1, none: '已售罄#100293' }, () => pack.buy());
    if (this.#told?.tpl === tpl) return;
    this.#told = offer;
    typeOut(ui.htmlTip, tpl.desc);
  }
}
