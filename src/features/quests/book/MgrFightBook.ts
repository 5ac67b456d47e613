// A ladder of bosses that lasts some days a round.
import type { CmdIn } from '#gen/net';
import { TblInsMon, TplBtnPos, TplChlgBook } from '#gen/tables';
import { guoguanzhanjiangUI } from '#gen/ui';
import {
  ButtonIdDefine,
  Cmd,
  cell,
  clock,
  DAY,
  EntityCard,
  FeatureUtils,
  FProcMgr,
  FunctionID,
  GlobalData,
  GlobalRef,
  InsMapType,
  isUnlocked,
  LT,
  lengthText,
  MgrCmn,
  momentIn,
  once,
  row,
  rows,
  ShowPower,
  send,
  sendOnce,
  showFigure,
  showHero,
} from '#kit';
import { TipFightBookRec } from './TipFightBookRec.ts';
import { TipsChlgBookFmt } from './TipsChlgBookFmt.ts';

/**
 * Derived afresh from the table and the cleared chapters; done holds for every chapter up to
 * m_Chap.
 */
interface Boss {
  tpl: TplChlgBook;
  hero: EntityCard;
  done: boolean;
}
/** New players walk through the first round in two parts, and are led through the seventh, too. */
const FIRST = 1;
/** Chapters of the first part. */
const OPENING = 2;
const SEVENTH = 7;
/**
 * Chapters after which the seventh round makes its break, and the level from which the player is
 * then reminded of it.
 */
const TURN = 3;
const TURN_LEVEL = 25;
/** With it the book ends. */
const LAST = 13;
/**
 * Seconds before the end at which the round already counts as over for the countdown.
 */
const OVER = 2;
const isHidden = (tpl: TplChlgBook) => tpl.hideBossChapter > 0 && tpl.hideBossEndTime > 0;

/**
 * The state of the round comes from '9.36' alone; bosses, the hidden one and the next are computed
 * from it on demand, so they cannot drift apart from what the server told.
 */
export class MgrFightBook extends MgrCmn<guoguanzhanjiangUI> {
  static getMe = once(() => new MgrFightBook(guoguanzhanjiangUI));
  override fun = FunctionID.FID_Tiaozhanshu;
  m_MainRound = 0;
  /** Chapters of the round that are cleared. */
  m_Chap = 0;
  /**
   * The end is a moment on the server's clock, compared with SvrSecs; the begin is the base from
   * which clearing times are measured.
   */
  #ends = 0;
  #begin = 0;
  #log: CmdIn['9.36']['logs'] = [];
  /** Whose figure stands there. */
  #figure = 0;
  /** The icon was there, and stays until the round is over. */
  #shown = false;
  /** How his last fight has ended. */
  #won = false;
  /** Whoever has lost comes home, unless he asks for the book. */
  readonly field: FProcMgr = new FProcMgr(InsMapType.IMT_TiaoZhanShu, {
    // The result is looked up when the player comes back, not when the field is made, so the fight
    // handler has set it by then.
    back: (asked) => ({ TurnOn: () => (this.#won ? this.ChkHiden() : asked && this.TurnOn()) }),
  });
  /**
   * Records that arrive after the book was closed are dropped instead of popping up elsewhere.
   */
  override on = this.msgs({
    '9.36': (b) => this.#sync(b),
    '9.38': (records) => this.isOpen && TipFightBookRec.getMe().open(records),
    UIE_ConInited: () => this.#showEntry(),
    UIE_MainPLev: () => this.#showEntry(),
  });
  /**
   * The challenge names no boss, so the server decides which chapter is fought; that is why
   * drawBoss enables the button for the next chapter only.
   */
  override tap = this.taps({
    btnChlg: () => sendOnce(Cmd.fightBookBoss, {}, 'fight'),
    btnFmt: () => this.#boss && TipsChlgBookFmt.getMe().open(row(TblInsMon, this.#boss.tpl.mapID)?.monInfo ?? []),
    btnRec: () => this.#boss && send(Cmd.bookRecords, { roundVal: this.#boss.tpl.round, indexVal: this.#boss.tpl.chapter }),
  });
  override MgrInit() {
    this.field.boot();
    GlobalRef.s_HandleFight.RegHandler(this.field.type, this, ({ win }) => {
      this.#won = win;
    });
  }
  override detour = () => this.field.OpenByFighting();

  /**
   * All fields are set before anything is drawn from them. The loop is started at each message,
   * because RunTimeEntry ends it when a round runs out.
   */
  #sync({ info, secVal, beginSec, logs }: CmdIn['9.36']) {
    this.m_MainRound = info?.itemid ?? 0;
    this.m_Chap = info?.itemcount ?? 0;
    this.#ends = momentIn(secVal);
    this.#begin = beginSec;
    this.#log = logs;
    clock.loop(1000, this, this.RunTimeEntry);
    this.#showEntry();
    this.RunTimeEntry();
    this.Redraw();
  }
  get #round() {
    return rows(TplChlgBook, { round: this.m_MainRound });
  }
  /** The round's hidden boss, once the player was quick enough for him. */
  get hidden() {
    // The hidden boss appears if the chapter he depends on was cleared in time. With a begin of
    // 1000 and a limit of 100, a clearing at 1090 brings him and one at 1101 does not.
    const boss = this.#round.find(isHidden);
    const cleared = boss && this.#log.find(({ itemid }) => itemid === boss.hideBossChapter);
    return boss && cleared && cleared.itemcount - this.#begin <= boss.hideBossEndTime ? boss : undefined;
  }
  get bosses(): Boss[] {
    const all = this.#round;
    const { hidden, m_Chap } = this;
    // In the first round chapters 1 and 2 are shown until both are cleared, then 3 to 5.
    const part = this.m_MainRound === FIRST ? (m_Chap < OPENING ? all.slice(0, OPENING) : all.slice(OPENING, 5)) : all;
    // Once the hidden boss is earned he is the only one listed; until then he is left out.
    return part
      .filter((tpl) => (hidden ? isHidden(tpl) : !isHidden(tpl)))
      .map((tpl) => ({ tpl, hero: new EntityCard({ cardid: tpl.bossID }), done: tpl.chapter <= m_Chap }));
  }
  /** Whom the player can challenge now; nobody while he waits for the next round. */
  get next() {
    return this.bosses.find(({ done }) => !done)?.tpl;
  }

  /** Its icon goes when all that the player could reach is cleared, or with the round. */
  #showEntry() {
    const { BID_TiaoZhanShu, BID_CHLG2 } = ButtonIdDefine;
    const [entry, spare] = this.hidden ? [BID_CHLG2, BID_TiaoZhanShu] : [BID_TiaoZhanShu, BID_CHLG2];
    // The last chapter that had started when the role was created, which relies on the table being
    // in order of time. Having cleared exactly that one means nothing further is within reach.
    const last = rows(TplChlgBook).findLast(({ startTime }) => startTime <= GlobalData.CreateRole);
    const all = last?.round === this.m_MainRound && last.chapter === this.m_Chap;
    // Both icons stay as they are when the round is fully cleared. Before the first message this
    // holds too, as round 0 has no rows and 0 chapters are cleared.
    if (!last || this.m_Chap === this.#round.length) return;
    const open = this.m_MainRound > 0 && !all && isUnlocked(FunctionID.FID_Tiaozhanshu);
    this.#shown ||= open;
    this.homeBtn(entry, this.#shown);
    this.homeBtn(spare, false);
  }
  /**
   * An arrow kept in a field, so that the loop and its clearing get the same function.
   */
  RunTimeEntry = () => {
    const left = this.#ends - GlobalData.SvrSecs;
    const text = lengthText(left >= DAY ? '[day]天[hh]小时' : '[hh]:[mm]:[ss]', 1000 * left);
    const home = GlobalRef.s_HDEntry.view?.ui;
    for (const label of [home?.labTimeChlgBook, home?.labTimeChlgBook2, this.view?.ui.labTime]) if (label) label.text = text;
    if (left > OVER) return;
    clock.clear(this, this.RunTimeEntry);
    this.TurnOff();
    // After an earlier round the icons are left alone, since another round can follow; after the
    // last one none does.
    if (this.m_MainRound === LAST) for (const id of [ButtonIdDefine.BID_TiaoZhanShu, ButtonIdDefine.BID_CHLG2]) this.homeBtn(id, false);
  };

  get #boss() {
    return this.ui.listBoss.selectedItem;
  }
  override InitLay() {
    this.ui.listBoss.selectHandler = () => this.#drawBoss();
  }
  override BeforeTurnOn() {
    // Drops the choice of the last visit; Opened picks anew from the bosses listed then.
    this.ui.listBoss.selectedIndex = -1;
  }
  override Opened() {
    const { listBoss } = this.ui;
    const next = this.bosses.findIndex(({ done }) => !done);
    listBoss.array = this.bosses;
    // The list must be filled first, as the index refers to it. With every boss done the last one
    // is chosen.
    listBoss.selectedIndex = next < 0 ? listBoss.array.length - 1 : next;
    listBoss.scrollTo(Math.max(0, next));
    GlobalRef.HdRemindTips.TurnOff();
    this.RunTimeEntry();
  }
  override DrawUI() {
    const { ui } = this;
    const all = this.#round;
    // The seventh round takes its name from the fourth row once three chapters are cleared.
    const named = this.m_MainRound === SEVENTH && this.m_Chap >= TURN ? all[TURN] : all[0];
    ui.listBoss.array = this.bosses;
    ui.labRound.text = named?.roundName ?? '';
    ui.chlgBg2.visible = ui.labHidden.visible = this.hidden !== undefined;
    this.#drawBoss();
  }
  #drawBoss() {
    const { ui } = this;
    const boss = this.#boss;
    if (!boss) return;
    const { tpl, hero, done } = boss;
    ui.listRwds.array = tpl.rwds;
    // With 2 chapters cleared only chapter 3 can be fought; earlier and later ones are disabled.
    ui.btnChlg.disabled = tpl.chapter !== this.m_Chap + 1;
    ui.btnChlg.label = LT(done ? '已通关#100468' : '挑战#100469');
    ui.labName.text = tpl.nameBoss;
    ui.labCP.text = `推荐战力 ${ShowPower(tpl.cp)}`;
    // Redraws come often, so the figure is built again only when another boss is chosen.
    if (this.#figure === hero.CardID) return;
    this.#figure = hero.CardID;
    showFigure(ui.boxModel, FeatureUtils.getUIModel(hero.LB?.uiModel ?? 0));
  }
  /** A victory has been celebrated: the book opens again while the player is to go on. */
  ChkHiden() {
    const { hidden, m_MainRound: round, m_Chap: done } = this;
    const isTurn = (round === FIRST && done === OPENING) || (round === SEVENTH && done === TURN);
    // If a guide to the hidden boss starts, the book makes way for it and nothing below is done.
    if (hidden && this.view && GlobalRef.s_YinDao.AddGuide(hidden.hideChlgGuide)) return this.TurnOff();
    // In a round of five the book returns after chapters 1 to 4, except at a break.
    if (done && done < this.#round.length && !isTurn) this.TurnOn();
    const level = GlobalData.MyLev();
    const next = !done && level >= (row(TplBtnPos, ButtonIdDefine.BID_TiaoZhanShu)?.level ?? 0);
    // Reminds of the book at a new round, if the level suffices for its button, at the break of
    // the first round, and at that of the seventh from level 25 on.
    if (next || (round === FIRST && isTurn) || (isTurn && level >= TURN_LEVEL)) GlobalRef.HdRemindTips.open(GlobalRef.s_HDEntry.Flag());
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    RTFBookBox: Boss;
  }
}
cell('RTFBookBox', (k, { hero, done }, self) => {
  showHero(k, hero, self);
  // Comes after showHero, so that no tap set while filling the icon remains.
  k.icon.tap = undefined;
  k.imgComp.visible = done;
  k.ctn.gray = k.icon.gray = done;
});
