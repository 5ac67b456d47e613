// The page where a lord practises, and his maid keeps him company.
import type { CmdIn } from '#gen/net';
import { xiulianUI } from '#gen/ui';
import {
  atSecond,
  ClockStr,
  Cmd,
  clock,
  type EntityLeadrole,
  EntityLeadroleMgr,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  LayGotItm,
  LT,
  MessageBoxTime,
  mayEnter,
  once,
  type Playing,
  Poser,
  paying,
  sendOnce,
  set,
} from '#kit';
import { LordPage } from '../LordPage.ts';
import { activeLords, isActive, LORDS, lordOf, nameOf, Shown } from '../lords.ts';
import { bindFavour, Claimed, isLoved, levelAt, levels, maidOf } from './favour.ts';
import { GiftProgress } from './GiftProgress.ts';
import { LordMaidGift } from './LordMaidGift.ts';
import { practises, TipMaidXiuLian } from './TipMaidXiuLian.ts';

/** Global value: how often a day a practice may be hurried. */
const HURRIES = 136;
/** Global value: what ten minutes cost. */
const PRICE = 138;
/** Seconds of that. */
const UNIT = 600;
/**
 * The querytype that is sent; the reply brings it back as nParam1.
 */
const Ask = { Begin: 0, Hurry: 1 };
/** Figures of the maids, by the places of their lords. */
const MAIDS = [50002, 50003, 50001];
const CURTAIN = '11095';
/**
 * Milliseconds for which the winnings wait behind the curtain effect.
 */
const FALLS = 700;

export class MgrLordLv extends LordPage<xiulianUI> {
  static getMe = once(() => new MgrLordLv(xiulianUI, { father: 's_XiuLian', box: 'boxContent', index: 0 }));
  protected override readonly lords = 'tabMaid';
  /** This window lies over that of the lords, which shows its own. */
  protected override readonly shown = new Shown();
  m_Timer = this.clock('labTime', ClockStr);
  /** His tab tells how long each lord still practises. */
  readonly #states = LORDS.map((id, nth) =>
    this.clock(
      ({ tabMaid }) => [tabMaid?.items[nth]],
      {
        ...ClockStr,
        // A getter, so the name is looked up when the clock text is made and not when the window
        // is built.
        get before() {
          return `${nameOf(id)} `;
        },
      },
      (left) => left <= 0 && this.later(() => this.Redraw()),
    ),
  );
  #lord: Poser | undefined;
  #maid: Poser | undefined;
  #voice: Playing | undefined;
  /** The voice that each maid used last. */
  readonly #said = new Map<number, string>();
  /** While he practises, his maid is looked at. */
  #aside = false;

  /**
   * A refused practice only ends the waiting that SendOp began, and a refused gift changes
   * nothing.
   */
  override on = this.msgs({
    '3.27': ({ awardgot }) => {
      // Has to come before #changed, whose dots and page both read what has been claimed.
      Claimed.getMe().sync(awardgot);
      this.#changed();
    },
    '2.6:3.153': (b) => (b.dwRet ? LayGotItm.getMe().asyncWait(false) : this.#practised(b)),
    '2.6:3.125': ({ dwRet, nParam2, nParam3 }) => !dwRet && this.#given(nParam2, nParam3),
    UIE_ConInited: () => this.ChkRD(),
    itemCmdUpdateBagItem: () => this.Redraw(),
  });
  override tap = this.taps({
    boxM: () => this.greet(),
    btnGift: () => (isLoved(this.lord) ? FlowTextUtils.message('好感已满，无需再赠礼') : LordMaidGift.getMe().open(this.lord)),
    heart: () => GiftProgress.getMe().open(this.lord),
    btnHurry: () => this.#hurry(),
    btnUpgrade: () => (practises(this.lord) ? FlowTextUtils.messageLocal('正在修炼中') : TipMaidXiuLian.getMe().open(this.lord)),
    btnState: () => {
      // Turns the view between the practice and the maid; it matters only while he practises,
      // since the maid is seen anyway otherwise.
      this.#aside = !this.#aside;
      this.Redraw();
    },
  });
  override MgrInit() {
    bindFavour();
  }
  override get offered() {
    return true;
  }
  override CanOpen() {
    // Lords come in order, so without the first one there is nobody who could practise.
    if (!isActive(lordOf(LORDS[0]!))) FlowTextUtils.messageLocal('请先激活主公');
    return isActive(lordOf(LORDS[0]!)) && mayEnter(FunctionID.FID_Xiulian);
  }

  // what happens

  #changed() {
    this.ChkRD();
    this.Redraw();
  }
  #hurry() {
    const { cooldowntime, CDClearTime, index: parm1 } = this.lord;
    // Begun units count in full: 1,500 seconds left make 3 units, so the question speaks of 30
    // minutes and of three times the price.
    const units = Math.ceil((cooldowntime - GlobalData.SvrSecs) / UNIT);
    const price = GlobalID.getVal(PRICE);
    const left = Math.max(0, GlobalID.getVal(HURRIES) - CDClearTime);
    const words = LT('每10分钟花费&0&元宝，剩余&1&分钟，共需&2&元宝，是否立即加速？', price, 10 * units, price * units);
    // The lord's index was taken above, when the question was put, so a yes still concerns him if
    // another tab has been chosen meanwhile.
    MessageBoxTime.showMsg(
      words,
      `${LT('今日剩余次数：#101964')}${left}`,
      undefined,
      paying(price * units, () => this.SendOp(Ask.Hurry, parm1)),
    );
  }
  /** Begins a practice in one of the ways, with one of the rewards; or hurries the one that runs. */
  SendOp(querytype: number, parm1 = 0, parm2 = 0, parm3 = 0) {
    // An answer given after the window has closed sends nothing.
    if (!this.isOpen) return;
    // Begins the waiting for the reward. A refusal ends it, or the delayed call in #practised, or
    // closing the window, so each of these has to stay.
    if (querytype === Ask.Begin) LayGotItm.getMe().asyncWait();
    sendOnce(Cmd.trainMaid, querytype === Ask.Begin ? { querytype, parm1, parm2, parm3 } : { querytype, parm1 });
  }
  #practised({ nParam1: what, nParam2, nParam3: hurries, nParam4: cooldowntime, items }: CmdIn['2.6']) {
    const lord = EntityLeadroleMgr.getMe().findEntity(nParam2);
    // Stored before #changed, which reads the new end for the clocks and dots. The count of
    // hurries is taken over only from the reply to a hurry.
    if (lord) set(lord, what === Ask.Hurry ? { cooldowntime, CDClearTime: hurries } : { cooldowntime });
    TipMaidXiuLian.getMe().TurnOff();
    this.#aside = false;
    if (what === Ask.Begin) {
      LayGotItm.getMe().OpenLay(items);
      if (this.isOpen) this.untilClosed.effect(this.ui.boxEff, CURTAIN, 'texiao2');
      // The winnings are handed to the layer first and released once the curtain has had its time;
      // with the window closed there is no curtain, so the delay is 0.
      clock.once(this.isOpen ? FALLS : 0, this, () => LayGotItm.getMe().asyncWait(false), { key: 'won' });
    }
    this.#changed();
  }
  #given(id: number, maidlovevalue: number) {
    const lord = EntityLeadroleMgr.getMe().findEntity(id);
    // The new favour has to stand before given is called, which closes the gift windows by it when
    // it is full.
    if (lord) lord.maidlovevalue = maidlovevalue;
    LordMaidGift.getMe().given(id);
    this.#changed();
    // Only the maid on view answers a gift; one for another lord changes the records in silence.
    if (id === this.lord.index) this.greet();
  }
  protected override isDue(lord: EntityLeadrole) {
    return (isActive(lord) && !practises(lord)) || Claimed.getMe().waits(lord);
  }
  /** Lit while a lord who acts is idle, or a maid has a present: asked anew when the first of them has done. */
  override ChkRD() {
    const busy = activeLords().filter(practises);
    this.dot(
      LORDS.some((id) => this.isDue(lordOf(id))),
      'RedEM_LordDev',
    );
    // Takes away the alarm of an earlier call, so that one at most is pending however often this
    // runs.
    clock.clear(this, 'idle');
    // Set for the earliest end alone, and each call sets the next: with ends at 1000 and 1600 it
    // wakes at 1000 and then waits for 1600. Nobody busy means no alarm, as the least of nothing
    // would be infinite.
    if (busy.length) atSecond(Math.min(...busy.map(({ cooldowntime }) => cooldowntime)), this, () => this.ChkRD(), 'idle');
  }

  // what is seen

  /** The maid of the lord who is shown says something else than last time, if she can. */
  PlayHeroSound() {
    const { id = 0, sound = [] } = maidOf(this.lord.index) ?? {};
    // With several voices the last one is left out; a single one may repeat, or she would speak
    // once and then fall silent.
    const others = sound.filter((voice) => sound.length === 1 || voice !== this.#said.get(id));
    const voice = others[Math.floor(Math.random() * others.length)];
    // The old voice stops first, so two never overlap; a maid without voices leaves nothing
    // playing.
    this.#voice?.stop();
    this.#voice = voice ? GlobalRef.s_Sound.PlayEffVoice(voice, true) : undefined;
    if (voice) this.#said.set(id, voice);
  }
  protected override greet() {
    // The voice goes with the pose: where the figure does not take one, she says nothing.
    if (this.isOpen && this.#maid?.pose()) this.PlayHeroSound();
  }
  override InitLay() {
    super.InitLay();
    // The figures need their boxes, which the page has only now; until then both fields are
    // undefined, hence the optional calls elsewhere.
    this.#lord = new Poser(this.ui.boxDanceEff);
    this.#maid = new Poser(this.ui.model);
  }
  override BeforeTurnOn() {
    // The choice of the last visit is dropped, so the window opens with the first lord.
    this.shown.lord = LORDS[0]!;
  }
  override Opened() {
    this.#aside = false;
    this.greet();
  }
  override Closed() {
    // A reply may still be on its way when the window closes, and the waiting must not outlast it.
    LayGotItm.getMe().asyncWait(false);
    TipMaidXiuLian.getMe().TurnOff();
    LordMaidGift.getMe().TurnOff();
    this.#voice?.stop();
  }
  override Draw(lord: EntityLeadrole) {
    const { ui } = this;
    const { index, maidlovevalue: favour, tblChar } = lord;
    const maid = maidOf(index);
    const busy = practises(lord);
    // A favour below the lowest level still shows that level's title.
    const level = levelAt(index, favour) ?? levels(index)[0];
    ui.labmeiren.text = maid?.desc ?? '';
    set(ui.imgTitle, { text: level?.title ?? '', skin: level?.imgtitle ?? '' });
    ui.labName.text = maid?.name ?? '';
    ui.labRelation.text = `好感 ${favour}`;
    // MAIDS is matched by place to LORDS, so a new lord needs an entry at the same place in both.
    this.#maid?.show(String(MAIDS[LORDS.indexOf(index)] ?? ''));
    this.#lord?.show(String(tblChar?.uiModelC ?? ''), tblChar?.uiModelW);
    ui.boxIng.visible = busy && !this.#aside;
    ui.boxM.visible = !ui.boxIng.visible;
    ui.btnHurry.visible = ui.btnState.visible = ui.labTime.visible = busy;
    ui.btnState.label = this.#aside ? '查看修炼' : '查看侍女';
    ui.btnUpgrade.gray = busy;
    ui.upTip.visible = !busy;
    ui.btnGift.gray = isLoved(lord);
    ui.GiftTip.visible = !isLoved(lord) && (maid?.favor ?? []).some(({ id }) => GlobalData.GetBag.GetItemCnt(id) > 0);
    this.dot(Claimed.getMe().waits(lord), 'RedEm_MeiRenAward');
    // Each tab is brought up to date at every drawing, not just that of the lord on view.
    for (const [nth, state] of this.#states.entries()) {
      const one = lordOf(LORDS[nth]!);
      if (practises(one)) state.runTo(one.cooldowntime);
      else state.stop();
      // While a lord practises his clock writes the label, so the word for idle or not active is
      // set only after it has stopped.
      if (!practises(one)) ui.tabMaid.items[nth]!.label = `${nameOf(one.index)} ${isActive(one) ? '空闲' : '未激活'}`;
    }
    if (busy) this.m_Timer.runTo(lord.cooldowntime);
    else this.m_Timer.stop();
  }
}
