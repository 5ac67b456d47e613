// The gem dungeon: chapters of stages with three stars each, played one after the other.
import type { CmdIn } from '#gen/net';
import { TblGem, TblGemChapter, TblGemStar } from '#gen/tables';
import { geminsUI } from '#gen/ui';
import {
  alongBar,
  cell,
  clock,
  Drag,
  dayFlag,
  FlowTextUtils,
  FunctionID,
  GlobalID,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  row,
  rows,
  stepShare,
} from '#kit';
import { ChapterMap, WIDTH } from './ChapterMap.ts';
import { LayGemChallenge } from './LayGemChallenge.ts';
import { LayGemDayReward, type Reward, Tab } from './LayGemDayReward.ts';
import { ask, GemOpDef, isPassed, STARS, type Stage, starsOf } from './stages.ts';

/** The global value with the first victories that a day allows. */
const FIRSTS = 5;
const SHOP = 4;
const DONE = 1;
const SLIDE = 300;
/** How far the map is pulled to the side before the next one comes. */
const PULLED = 5;
declare module '#gen/ui' {
  interface CellRecords {
    GemChapter: { chapter: number; chosen: boolean; open: boolean; tap(): void };
  }
}
cell('GemChapter', (k, { chapter, chosen, open, tap }) => {
  k.btnChapter.label = LT('第#100297') + chapter + LT('章#100322');
  k.btnChapter.gray = !open;
  k.btnChapter.tap = tap;
  k.btnChapter.selected = chosen;
});

/**
 * The part of the server's report that is kept whole. Stars are kept apart, in #done.
 */
type Told = Pick<CmdIn['13.17'], 'firstdoneusecount' | 'chapterprizegetlog' | 'dailyprizegetlog' | 'starsprizegetlog'>;

export class MgrGemIns extends MgrCmn<geminsUI> {
  static getMe = once(() => new MgrGemIns(geminsUI));
  override fun = FunctionID.FID_GemIns;
  /**
   * From the index of a stage to its done bits. Stages without an entry count as 0, which is
   * neither passed nor starred.
   */
  readonly #done = new Map<number, number>();
  #told: Told = { firstdoneusecount: 0, chapterprizegetlog: 0, dailyprizegetlog: 0, starsprizegetlog: [] };
  /** The chapter on the screen; 0 until the first one is shown. */
  #chapter = 0;
  /** The one that was brought into sight among the others. */
  #sought = 0;
  /**
   * The first is the map on the screen, the second waits for the next turn; #go swaps them.
   */
  #maps: [ChapterMap, ChapterMap] | undefined;
  /** A defeat has the trials' hub be quiet about the dungeon until tomorrow. */
  readonly #quiet = dayFlag('gemins');
  override on = this.msgs({
    '13.17': (told) => {
      // Entries are merged in, so a stage that a report does not name keeps what was known of it.
      for (const { insindex, doneinfo } of told.leveldoneinfos) this.#done.set(insindex, Math.abs(doneinfo));
      this.#told = told;
      this.#changed();
    },
    '2.6:13.16': ({ dwRet, nParam1, nParam2 }) => dwRet === DONE && this.#given(nParam1, nParam2),
    '2.47': () => this.ChkRD(),
    '28.29': () => this.later(this.ChkRD),
    UIE_MainPLev: () => this.later(this.ChkRD),
  });
  override tap = this.taps({
    btnClose: () => GlobalRef.m_InsMgr.leave(this),
    btnDailyRwd: () => LayGemDayReward.getMe().Open(this, Tab.Day),
    imgStar: () => LayGemDayReward.getMe().Open(this, Tab.Stars),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(SHOP),
  });

  override MgrInit() {
    GlobalRef.m_InsMgr.registerSysMan(FunctionID.FID_GemIns, this, 'RedEm_BaoshiIns');
  }
  override detour = () => GlobalRef.s_GemInsField.OpenByFighting();
  /** False once a fight was lost today. */
  set tip(on: boolean) {
    // The flag has the opposite sense: setting tip to false raises it. The dots are reckoned again
    // at once, as the hub's dot depends on it.
    this.#quiet.val = !on;
    this.ChkRD();
  }

  // how far the player is

  /** The next stage to play: behind the furthest that he has passed. */
  get curIns() {
    // Only the highest passed index matters, gaps do not: with 1, 2 and 5 passed, the next is 6.
    // The 0 covers a player who has passed nothing and gets stage 1.
    const passed = [...this.#done].flatMap(([index, done]) => (isPassed({ done }) ? index : []));
    const next = Math.max(0, ...passed) + 1;
    // Behind the last stage there is no row, so a player who has passed everything stays at the
    // last one.
    return row(TblGem, { index: next }) ? next : next - 1;
  }
  /**
   * The chapter of the next stage is the furthest open one; every lower number counts as open too.
   */
  get #openChapters() {
    return row(TblGem, this.curIns)?.chapter ?? 1;
  }
  /**
   * Joins the table rows of a chapter with the player's results. The next stage itself is open, so
   * with stage 7 next, 1 to 7 can be played.
   */
  #stagesOf(chapter: number): Stage[] {
    const next = this.curIns;
    return rows(TblGem, { chapter }).map((tpl) => ({ tpl, done: this.#done.get(tpl.index) ?? 0, open: tpl.index <= next }));
  }
  get CurStarCnt() {
    return [...this.#done.values()].reduce((sum, done) => sum + starsOf({ done }), 0);
  }

  // rewards

  get dayReward(): readonly Reward[] {
    const stars = this.CurStarCnt;
    const all = rows(TblGemStar);
    // Below the first threshold findLastIndex gives -1, and the 0 makes the list start at the
    // first reward all the same. With thresholds 6, 12 and 18, 13 stars give position 1, the
    // reward at 12.
    const reached = Math.max(
      0,
      all.findLastIndex(({ index }) => stars >= index),
    );
    // The list begins with the highest reward reached. Only this first entry can be claimed or
    // count as claimed; the later ones show what more stars would bring.
    return all.slice(reached).map(({ index, dailyRwd }, n) => ({
      name: LT('累计达到') + index + LT('星#100686'),
      rwds: dailyRwd,
      have: stars,
      need: index,
      got: !n && this.#told.dailyprizegetlog !== 0,
      can: !n && stars >= index,
      take: () => ask(GemOpDef.GOP_DayRwd),
    }));
  }
  /**
   * Each reward is known by its star count: that number goes to the server with the claim and is
   * looked up in starsprizegetlog. The tier is added for #tier, which groups by it.
   */
  get starRewards(): readonly (Reward & { tier: number })[] {
    const stars = this.CurStarCnt;
    return rows(TblGemStar).map(({ index, lev, stageRwd }) => ({
      tier: lev,
      name: LT('获得#100697') + index + LT('颗星'),
      rwds: stageRwd,
      have: stars,
      need: index,
      got: this.#told.starsprizegetlog.includes(index),
      can: stars >= index,
      take: () => ask(GemOpDef.GOP_RushRwd, index),
    }));
  }
  get chapterRewards(): readonly Reward[] {
    return rows(TblGemChapter).map(({ chapter, showRwd }) => {
      const stages = this.#stagesOf(chapter);
      // A chapter is complete when all its stages have three stars: six stages need 18.
      const [have, need] = [stages.reduce((sum, stage) => sum + starsOf(stage), 0), STARS * stages.length];
      return {
        name: LT('第#100267') + chapter + LT('章#100684'),
        rwds: showRwd,
        have,
        need,
        got: ((this.#told.chapterprizegetlog >>> chapter) & 1) === 1,
        can: have >= need,
        take: () => ask(GemOpDef.GOP_ChapRwd, chapter),
      };
    });
  }
  /** Those of the first tier that still has something to give. */
  get #tier() {
    const all = this.starRewards;
    // Once all is claimed the last tier stays on show. With an empty table the tier is undefined
    // and the list is empty.
    const tier = (all.find(({ got }) => !got) ?? all.at(-1))?.tier;
    return all.filter((one) => one.tier === tier);
  }
  /**
   * Notes a confirmed claim in #told right away, without waiting for the next full report. A
   * chapter is one bit at its own number, so chapter 1 adds 2. The daily log only has to differ
   * from 0, hence the 1 when no number comes back.
   */
  #given(what: number, which: number) {
    const told = this.#told;
    if (what === GemOpDef.GOP_DayRwd) this.#told = { ...told, dailyprizegetlog: which || 1 };
    if (what === GemOpDef.GOP_RushRwd) this.#told = { ...told, starsprizegetlog: [...told.starsprizegetlog, which] };
    if (what === GemOpDef.GOP_ChapRwd) this.#told = { ...told, chapterprizegetlog: told.chapterprizegetlog | (1 << which) };
    this.#changed();
  }
  /**
   * To be called after each change of #done or #told: the dots, this screen and the reward window
   * all draw from them.
   */
  #changed() {
    this.ChkRD();
    this.Redraw();
    LayGemDayReward.getMe().Redraw();
  }
  get #firstsLeft() {
    return Math.max(0, GlobalID.getVal(FIRSTS) - this.#told.firstdoneusecount);
  }
  override ChkRD = () => {
    const waits = (rewards: readonly Reward[]) => rewards.some(({ got, can }) => can && !got);
    const day = waits(this.dayReward);
    const chapter = waits(this.chapterRewards);
    // A fight is worth a dot while first victories are left today and the stars are still below
    // the highest threshold in the table.
    const fight = this.#firstsLeft > 0 && this.CurStarCnt < (rows(TblGemStar).at(-1)?.index ?? 0);
    this.dot(day, 'RedEm_Baoshi31');
    this.dot(chapter, 'RedEm_Baoshi33');
    // The quiet flag silences only this dot; those for the daily and the chapter rewards stay as
    // they are. Star rewards count here by the current tier alone.
    this.dot(!this.#quiet.val && (day || chapter || waits(this.#tier) || fight), 'RedEm_BaoshiIns');
  };

  // the screen

  override InitLay() {
    const { boxMaps, boxMap1, boxMap2, map1, map2, listIns } = this.ui;
    this.#maps = [new ChapterMap(boxMap1, map1, () => listIns.make()), new ChapterMap(boxMap2, map2, () => listIns.make())];
    boxMaps.drags = new Drag(boxMaps, [-WIDTH / 4, boxMaps.y, WIDTH / 2, 0]);
    boxMaps.on('dragEnd', () => {
      // Read before the tween starts, as that moves the same x back to 0.
      const { x } = boxMaps;
      clock.tween(boxMaps, { x: 0 }, SLIDE);
      // Pulling to the left leads onward: in chapter 3 with x at -40, 3 - (-1) gives 4. Pulls of 5
      // or less only spring back.
      if (Math.abs(x) > PULLED) this.#go(this.#chapter - Math.sign(x));
    });
  }
  /**
   * The chapter last looked at is kept when the screen opens again; only the first time is it the
   * furthest open one. Clearing #sought makes the next draw bring it into sight.
   */
  override BeforeTurnOn() {
    this.#chapter ||= this.#openChapters;
    this.#sought = 0;
  }
  #go(chapter: number) {
    const [shown, next] = this.#maps ?? [];
    const way = Math.sign(chapter - this.#chapter);
    // Nothing happens for the chapter already shown or for a number outside the table, so a pull
    // beyond either end is silent. Only an existing chapter that is still closed gets the message
    // below.
    if (!shown || !next || !way || !row(TblGemChapter, { chapter })) return;
    if (chapter > this.#openChapters) return FlowTextUtils.messageLocal('请先通关前面的关卡');
    // The swap must come before Redraw, because DrawUI fills whichever map is first. The old one
    // keeps its stages while it slides out.
    this.#maps = [next, shown];
    this.#chapter = chapter;
    this.Redraw();
    // The new map starts one width away on the side it comes from. From chapter 2 to 3 it goes
    // from 750 to 0 while the old one goes from 0 to -750.
    next.box.x = way * WIDTH;
    next.box.visible = true;
    clock.tween(next.box, { x: 0 }, SLIDE);
    clock.tween(shown.box, { x: -way * WIDTH }, SLIDE, { done: () => (shown.box.visible = false) }); // or it would still take taps
  }
  override DrawUI() {
    const { ui } = this;
    const open = this.#openChapters;
    const chapter = row(TblGemChapter, { chapter: this.#chapter });
    const stars = this.CurStarCnt;
    const tier = this.#tier;
    ui.labStage.text = LT('第#100297') + this.#chapter + LT('章#100322');
    ui.labLeft.text = String(this.#firstsLeft);
    // The chosen mark compares row objects, so it relies on row and rows handing out the same
    // object for a chapter.
    ui.listSelect.array = rows(TblGemChapter).map((one) => ({
      chapter: one.chapter,
      chosen: one === chapter,
      open: one.chapter <= open,
      tap: () => this.#go(one.chapter),
    }));
    // Scrolls only when the chapter has changed since the last draw; otherwise each message from
    // the server would pull the list away from where the player left it. It searches the array
    // filled just above.
    if (this.#sought !== this.#chapter) ui.listSelect.reveal(ui.listSelect.array.findIndex(({ chosen }) => chosen));
    this.#sought = this.#chapter;
    if (chapter)
      this.#maps?.[0].show(
        chapter,
        this.#stagesOf(chapter.chapter).map((stage) => ({ ...stage, tap: () => this.#challenge(stage) })),
      );
    ui.labStar.text = String(stars);
    ui.proStar.value = stepShare(
      stars,
      tier.map(({ need }) => need),
    );
    // The cells of this list read goal and desc, so the reward's own fields are given under these
    // names too.
    ui.listStar.array = tier.map((reward) => ({ ...reward, goal: reward.need, desc: reward.name }));
    alongBar(ui.listStar, ui.proStar);
  }
  /**
   * Closed stages keep their tap, so that the player is told why they do not open.
   */
  #challenge(stage: Stage) {
    if (stage.open) LayGemChallenge.getMe().open(stage);
    else FlowTextUtils.messageLocal('请先通关前面的关卡');
  }
}
