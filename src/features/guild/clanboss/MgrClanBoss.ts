// Bosses that the members of a guild wear down together, chapter by chapter.
import type { CmdIn } from '#gen/net';
import { TblStatus, TplClanBoss, TplClanBossRwd } from '#gen/tables';
import { guildbossUI } from '#gen/ui';
import {
  Attempts,
  askAnew,
  Cmd,
  CretKind,
  cell,
  FeatureUtils,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  html,
  LT,
  mayEnter,
  once,
  paying,
  row,
  rows,
  send,
  sendOnce,
  set,
  showDamage,
  showFigure,
  showHead,
  TipBox,
  tiersOf,
  topThree,
} from '#kit';
import { GuildPanel } from '../GuildPanel.ts';

/**
 * A row of the table with the guild's progress laid over it. It is built anew whenever #chapters
 * is read, so changing one has no lasting effect.
 */
interface Chapter {
  tpl: TplClanBoss;
  lock: boolean;
  kill: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTBOSSCBox: Chapter;
  }
}
/** Global values: the status that the buff is, what its first level costs, and how much each further one more. */
const Buff = { status: 45, price: 46, dearer: 47 };
/**
 * A boss's name is shown up to the first of these: "A_1" appears as "A".
 */
const UNNAMED = '_';

export class MgrClanBoss extends GuildPanel<guildbossUI> {
  static getMe = once(() => new MgrClanBoss(guildbossUI));
  override cfg = { beside: ['s_ClanMgr'], hideSheildTip: true } as const;
  readonly attempts = new Attempts(() => ({
    free: GlobalID.getVal(11),
    forSale: GlobalID.getVal(42),
    price: GlobalID.getVal(43),
    dearer: GlobalID.getVal(44),
  }));
  /**
   * The last state told, against which #sync compares the next one. It is undefined until the
   * first arrives and again after leaving a guild.
   */
  #told: CmdIn['6.45'] | undefined;
  /** What is known of the bosses, by their creatures. */
  readonly #damage = new Map<number, CmdIn['6.84']>();
  /** The chapter that is shown, from 1. */
  #shown = 0;
  /**
   * The model drawn last, so that a redraw does not set up the same figure again.
   */
  #model = '';
  /** What follows as soon as the attempt that was bought is there: a fight, or a sweep. */
  #next: boolean | undefined;
  /**
   * At zero the buff is drawn once more; #buffLevel is 0 by then, so the panel falls back to the
   * offer of the first level.
   */
  readonly #buffEnds = this.clock('labTime', { steps: [[0, '[hh]:[mm]:[ss]#101881', '#c08a3c']] }, (left) => left > 0 || this.#drawBuff());

  override on = this.msgs({
    '6.45': (told) => this.#sync(told),
    '6.84': (ranking) => {
      // Kept by boss, so an answer that arrives after the player has turned to another chapter is
      // not shown under the wrong one.
      this.#damage.set(ranking.bossId, ranking);
      this.Redraw();
      this.ChkRD();
    },
    leftClan: () => {
      this.#told = undefined;
      this.#damage.clear(); // the bosses of his next guild have the same numbers
    },
    UIE_ConInited: () => this.ChkRD(),
  });
  override tap = this.taps({
    btnChlg: () => this.#attack(true),
    btnAuto: () => this.#attack(false),
    btnAdd: () => this.attempts.offer(() => this.#buy()),
    btnBuff: () => this.#askForBuff(),
    btnDetail: () => this.#showDamage(false),
    btnRwd: () => this.#showDamage(true),
  });

  override detour = () => GlobalRef.s_ClanBossField.OpenByFighting();
  override CanOpen() {
    if (!this.guild.ClanName) FlowTextUtils.messageLocal('请先加入公会#101132');
    return this.guild.ClanName !== '' && mayEnter(FunctionID.FID_CBoss);
  }
  /** The chapter that the guild has come to. */
  get #current() {
    return this.#told?.index || 1;
  }
  /**
   * With the guild at chapter 3, chapters 1 and 2 are beaten and 4 onwards are locked. Chapter 3
   * itself counts as beaten only once a ranking tells 0 health for it.
   */
  get #chapters(): Chapter[] {
    return rows(TplClanBoss).map((tpl) => ({
      tpl,
      lock: tpl.id > this.#current,
      kill: tpl.id < this.#current || this.#damage.get(tpl.bossID)?.bosshp === 0,
    }));
  }
  get #chapter() {
    return this.#chapters.find(({ tpl }) => tpl.id === this.#shown);
  }
  get #ranking() {
    return this.#damage.get(this.#chapter?.tpl.bossID ?? 0);
  }
  get #own() {
    return this.#ranking?.infos.find(({ ownerId }) => ownerId === GlobalData.Only64ID);
  }
  /** What a member should know before he looks closer. */
  get standing() {
    // This goes by position, so the table has to list its chapters in order from 1. It speaks of
    // the guild's chapter, not of the one shown.
    const { tpl: { desc = '', bossName = '' } = {}, kill } = this.#chapters[this.#current - 1] ?? {};
    return `${desc} ${bossName.split(UNNAMED)[0]}${kill ? '已被击败' : `，还可挑战${this.attempts.left}次`}`;
  }
  /** How much there is of the boss that is shown, in percent. */
  get Precent() {
    const { tpl, kill } = this.#chapter ?? {};
    // Rounded up, so a boss with a single point of health left shows 1% and not 0%. An unknown
    // ranking gives 0 as well, which is why DrawUI leaves the label empty until one is there.
    return tpl && !kill ? Math.ceil(((this.#ranking?.bosshp ?? 0) / tpl.maxhp) * 100) : 0;
  }
  #sync(told: CmdIn['6.45']) {
    // All three comparisons need the old state, so they come before #told is replaced. A purchase
    // shows as a higher count: from 1 to 2, whatever waits in #next may go ahead.
    const moved = told.index !== this.#told?.index;
    const fought = told.daily > (this.#told?.daily ?? 0);
    const next = told.buy > (this.#told?.buy ?? 0) ? this.#next : undefined;
    this.#told = told;
    set(this.attempts, { used: told.daily, bought: told.buy });
    // A waiting sweep is false, so the test is against undefined. #next is cleared before sending,
    // so that a later purchase does not start another fight.
    if (next !== undefined) {
      this.#next = undefined;
      sendOnce(Cmd.fightGuildBoss, { battle: next }, 'fight');
    }
    // #show asks for the ranking itself, hence one branch at most. On the last chapter the index
    // cannot move on, so only the ranking reveals that the boss is beaten, and the dot depends on
    // that even while the window is closed.
    if (this.isOpen && moved) this.#show(this.#current);
    else if (this.isOpen && fought) this.#askRanking();
    else if (!this.isOpen && this.#current === rows(TplClanBoss).length) this.#askRanking(this.#current); // nobody comes after him
    this.Redraw();
    this.ChkRD();
  }
  /** The one whom the guild has come to is beaten. */
  get #over() {
    return this.#chapters.find(({ tpl }) => tpl.id === this.#current)?.kill ?? false;
  }
  override ChkRD() {
    this.dot(this.belongs && this.#told !== undefined && !this.#over && this.attempts.left > 0, 'RedEm_Clan4');
  }

  override InitLay() {
    const { listBoss } = this.ui;
    listBoss.selectHandler = (index) => {
      const chosen = this.#chapters[index];
      // Also ends the call when the selection is set back to the chapter shown, as happens below
      // for a locked one.
      if (chosen?.tpl.id === this.#shown) return;
      if (chosen && !chosen.lock) return this.#show(chosen.tpl.id);
      listBoss.selectedIndex = this.#shown - 1;
      if (chosen) FlowTextUtils.messageLocal('请先击败前一章节的首领');
    };
  }
  override Opened() {
    this.#next = undefined;
    this.#show(this.#current);
  }
  /** Whoever has left by then does not want to fight any more. */
  override Closed() {
    this.#next = undefined;
  }
  /** He may have come to another one since he opened it. */
  protected override askAgain() {
    super.askAgain();
    this.#askRanking();
  }
  #show(chapter: number) {
    this.#shown = chapter;
    this.Redraw();
    // Leaves two earlier chapters in view: chapter 5 scrolls to index 2, which is chapter 3. The
    // first three stay at the top.
    this.ui.listBoss.scrollTo(Math.max(0, chapter - 3));
    this.#askRanking();
  }
  #askRanking(chapter = this.#shown) {
    const { bossID: bossId } = row(TplClanBoss, chapter) ?? {};
    if (bossId) send(Cmd.guildBossRanking, { bossId });
  }
  override DrawUI() {
    const { ui, attempts } = this;
    const { tpl, kill = false } = this.#chapter ?? {};
    const ranking = this.#ranking;
    ui.listBoss.array = this.#chapters;
    ui.listBoss.selectedIndex = this.#shown - 1;
    ui.labChlgTime.text = `${attempts}`;
    ui.labBuyTime.text = String(attempts.salesLeft);
    this.#drawBuff();
    if (!tpl) return;
    const model = CretKind.GetCardOrMonLoaderBase(tpl.bossID)?.uiModel ?? '';
    if (model !== this.#model) showFigure(ui.boxModel, FeatureUtils.getUIModel(model));
    this.#model = model;
    ui.labName.text = tpl.bossName.split(UNNAMED)[0]!;
    ui.labChapter.text = tpl.desc;
    ui.barHP.width = kill ? 0 : ui.diHP.width * Math.min(1, (this.#ranking?.bosshp ?? 0) / tpl.maxhp);
    ui.labHP.text = kill || ranking ? `${this.Precent}%` : ''; // the server has yet to tell how he is, and who has fought him
    ui.listDmg.array = ranking ? topThree(ranking.infos.slice(0, 3).map(({ szname: name, damage }) => ({ name, damage }))) : [];
    ui.listChlg.array = tpl.chlgRwds;
    ui.listKill.array = tpl.killRwds;
    ui.boxChlg.visible = !kill;
    ui.boxPass.visible = kill;
    ui.imgTip.visible = attempts.left > 0;
    ui.btnAuto.visible = Boolean(this.#own?.highestVal);
  }

  /** The player fights, or has his best fight counted once more. */
  #attack(battle: boolean) {
    const { attempts } = this;
    const best = this.#own?.highestVal ?? 0;
    // A fight starts at once, whereas a sweep first names the damage it will repeat. With no
    // attempt left, the choice travels through #buy into #next and is carried out by #sync.
    const go = () => sendOnce(Cmd.fightGuildBoss, { battle }, 'fight');
    if (attempts.left && battle) go();
    else if (attempts.left) TipBox.STip(LT('确定扫荡吗？本次造成') + best + LT('点伤害#101241'), go);
    else if (attempts.canBuy)
      attempts.offer(
        () => this.#buy(battle),
        battle ? {} : { what: html`${LT('购买&0&次挑战机会？', 1)}<br/>${LT('扫荡将造成')}${best}${LT('点伤害#101244')}` },
      );
    else FlowTextUtils.message(LT('今日') + LT(battle ? '挑战#100469' : '扫荡#100491') + LT('次数已用完#101246'));
  }
  #buy(next?: boolean) {
    // Attempts may have come back while the offer was open; then nothing is bought. This cannot go
    // round in circles, since #attack does not call #buy while attempts are left.
    if (next !== undefined && this.attempts.left) return this.#attack(next);
    this.#next = next;
    sendOnce(Cmd.buyGuildBossAttempt, {});
  }
  /**
   * Prizes can be looked at without a ranking, with an empty list and 0 damage. The bossID in the
   * prize table is the chapter's number, not the creature's as in the rankings.
   */
  #showDamage(prizes: boolean) {
    const ranking = this.#ranking;
    if (!ranking && !prizes) return FlowTextUtils.messageLocal('暂无伤害排行');
    showDamage(
      (ranking?.infos ?? []).map(({ ownerId: id, szname: name, headId: head, bodyId: body, titleId: title, damage }) => {
        return { id, name, head, body, title, damage };
      }),
      this.#own?.damage ?? 0,
      tiersOf(rows(TplClanBossRwd, { bossID: this.#shown })),
      prizes,
    );
  }

  /** 0 while there is none. */
  get #buffLevel() {
    const { buffSec = 0, buffLev = 0 } = this.#told ?? {};
    return buffSec > GlobalData.SvrSecs ? buffLev : 0;
  }
  #buffAt(level: number) {
    return row(TblStatus, GlobalID.getVal(Buff.status))?.[level];
  }
  #drawBuff() {
    const { ui } = this;
    const level = this.#buffLevel;
    // Without a buff the first level is shown as a preview of what activating brings.
    const buff = this.#buffAt(level || 1);
    ui.boxBuff.visible = buff !== undefined;
    if (!buff) return;
    ui.imgBuff.skin = buff.icon;
    ui.htmlBuff.html = String(buff.desc);
    ui.btnBuff.label = LT(level ? '升级#100488' : '激活');
    ui.btnBuff.visible = !this.#over && this.#buffAt(level + 1) !== undefined;
    if (level) this.#buffEnds.runTo(this.#told?.buffSec ?? 0);
    else this.#buffEnds.stop();
    if (!level) ui.labTime.text = '';
  }
  #askForBuff() {
    const level = this.#buffLevel;
    const next = this.#buffAt(level + 1);
    const word = LT(level ? '升级#100488' : '激活');
    // The first level costs the base price; going from level 2 to 3 costs the base plus twice the
    // increase.
    const price = GlobalID.getVal(Buff.price) + GlobalID.getVal(Buff.dearer) * level;
    if (next)
      TipBox.STip(
        html`${LT('是否花费#100853')}${price}${LT('元宝')}${word}buff<br/>${word}${LT('后效果：')}${String(next.desc)}`,
        paying(price, () => (this.#buffLevel === level ? sendOnce(Cmd.raiseGuildBossBuff, {}) : askAnew(() => this.#askForBuff()))),
        { ok: word },
      );
  }
}
cell('RTBOSSCBox', (k, { tpl, lock, kill }) => {
  showHead(k.ctn, CretKind.GetCardOrMonLoaderBase(tpl.bossID)?.icon.replace('head', 'head1'));
  k.name.text = tpl.desc;
  k.ctn.gray = k.kill.visible = kill;
  k.lock.visible = lock;
});
