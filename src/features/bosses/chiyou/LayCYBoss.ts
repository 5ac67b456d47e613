// Chiyou, the boss of the city of all servers: tried for free, challenged by one, or chased by everybody.
import { TblCard, TplBoss, TplchiyouFmt } from '#gen/tables';
import { boss1UI } from '#gen/ui';
import {
  askOnce,
  atSecond,
  Cmd,
  type CmdIn,
  CretKind,
  EntityCard,
  EntitySkill,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  LT,
  MgrCmn,
  modelNo,
  once,
  rows,
  sendOnce,
} from '#kit';
import { bossRewards, showFigureOf } from '../BossScreen.ts';
import { LayCYBossRec } from './LayCYBossRec.ts';
import { Ask, FIGHTS, State } from './rules.ts';

const LINE_UP = 10;

/**
 * The state from message 2.106 picks an entry of FIGHTS, which tells the request, the limit, the
 * counter and the words. A state without an entry counts as one in which he cannot be fought.
 */
export class LayCYBoss extends MgrCmn<boss1UI> {
  static getMe = once(() => new LayCYBoss(boss1UI));
  override cfg = { free: true, hideSheildTip: true };
  #data: CmdIn['2.106'] | undefined;
  /**
   * At zero #drawDeed runs again, finds the time over, stops this clock and empties its label.
   */
  readonly #window = this.clock('labTime', { steps: [[0, '[hour]:[mm]:[ss]#101882']] }, (left) => left <= 0 && this.#drawDeed());
  override on = this.msgs({
    '2.106': (data) => {
      this.#data = data;
      this.ChkRD();
      this.Redraw();
    },
    '2.108': (answer) => this.OnFightRet(answer),
    UIE_ConInited: () => this.ChkRD(),
    UIE_PLevChanged: () => this.ChkRD(),
  });
  override tap = this.taps({
    btnChlg: () => this.LocalChkFight(),
    btnReport: () => askOnce(Cmd.chiyou, { optype: Ask.records }),
    btnFormat: () => GlobalRef.TipsWuShenFmt.open({ cards: this.GetFmtCards() }),
  });

  get state() {
    return this.#data?.cyfightstate ?? State.none;
  }
  /** Everybody chases him: what counts is the sum of all damage. */
  get ShowHP() {
    return this.state === State.chase;
  }
  get #level() {
    return this.#data?.cylev || 1;
  }
  get #tpl() {
    return rows(TplBoss, { lev: this.#level })[0];
  }
  /** In a challenge only one player may fight. */
  get #invited() {
    return this.state !== State.challenge || this.#data?.godonlyid === GlobalData.Only64ID;
  }
  /**
   * A limit of 3 with 1 used leaves 2, and a count beyond the limit still gives 0. Without data or
   * an entry there is nothing left.
   */
  get #left() {
    const fight = FIGHTS[this.state];
    return fight && this.#data ? Math.max(0, GlobalID.getVal(fight.most) - (this.#data.selfinfo?.[fight.used] ?? 0)) : 0;
  }
  get #ends() {
    return this.#data?.limitendtime ?? 0;
  }
  /**
   * Free tries have no end. In the other states the end itself counts as over, and so does a
   * missing end time, which is read as 0.
   */
  get #ended() {
    return this.state !== State.free && this.#ends <= GlobalData.SvrSecs;
  }
  override detour = () => GlobalRef.s_BossField.OpenByFighting();
  /** Lit while he can be fought for a prize, until the time for it has run out. */
  override ChkRD() {
    const waits = this.state !== State.free && this.#invited && !this.#ended && this.#left > 0;
    this.dot(waits, 'RedEm_WarBoss');
    // Looks again at the end of the time to put the dot out; by then #ended holds, so no further
    // look is planned.
    if (waits) atSecond(this.#ends, this, () => this.ChkRD(), 'ended');
  }

  /**
   * The first obstacle found gives the message. A player who is not invited gets none and nothing
   * is sent; in a challenge #refuses disables his button.
   */
  LocalChkFight() {
    const fight = FIGHTS[this.state];
    if (!fight || !this.#tpl) FlowTextUtils.messageLocal('当前无法挑战');
    else if (this.#ended) FlowTextUtils.messageLocal('挑战时间已结束');
    else if (!this.#left) FlowTextUtils.messageLocal(fight.words.spent);
    else if (this.#invited) sendOnce(Cmd.chiyou, { optype: fight.ask }, 'fight');
  }
  OnFightRet(answer: CmdIn['2.108']) {
    const { onlyid, thecode, optype } = answer;
    // Answers about other players are passed over. The records are shown if this screen is still
    // open when they arrive.
    if (onlyid !== GlobalData.Only64ID) return;
    FlowTextUtils.StrErr('2.108', thecode);
    if (!thecode && optype === Ask.records && this.isOpen) LayCYBossRec.getMe().PlayRec(answer);
  }
  get #lineUp() {
    const { FightInfo = [], ChaseInfo = [] } = rows(TplchiyouFmt, { index: this.#level })[0] ?? {};
    return this.ShowHP ? ChaseInfo : FightInfo;
  }
  GetFmtCards() {
    // The index is the position, so an empty position stays in the list as undefined: a unit with
    // value 3 is the fourth of ten entries.
    return Array.from({ length: LINE_UP }, (_, pos) => {
      const unit = this.#lineUp.find(({ value }) => value === pos);
      return unit && new EntityCard({ cardid: unit.type });
    });
  }
  override DrawUI() {
    const { ui } = this;
    const tpl = this.#tpl;
    this.#drawDeed();
    if (!tpl) return;
    // A card with the same model gives title and name; failing that, the first unit of the line-up
    // gives its name, and without either the label is empty.
    const hero = rows(TblCard).find(({ uiModel }) => modelNo(uiModel) === tpl.model);
    const name = hero ? `${hero.title}·${hero.name}` : CretKind.GetCardOrMonLoaderBase(this.#lineUp[0]?.type ?? 0)?.name;
    ui.BossName.text = name ?? '';
    ui.labLev.text = `（lv.${this.#level}）`;
    showFigureOf(ui.boxModel, tpl.model, false);
    ui.listSkill.array = tpl.skill.flatMap(({ type, value }) => {
      const { baseInfo } = new EntitySkill(type, value);
      return baseInfo ? { baseInfo, act: true } : [];
    });
    ui.listRwd.array = this.ShowHP ? tpl.chaseRwd : bossRewards(tpl.rwd, tpl.killRwd);
  }
  /** Where the button stays, a tap says what is missing. */
  get #refuses() {
    // In a challenge or a chase with no attempts left the button can stay live, so that
    // LocalChkFight tells the player.
    if (this.state === State.free) return !this.#left;
    return this.state === State.challenge ? this.#ended || !this.#invited : this.state === State.none;
  }
  #drawDeed() {
    const { ui } = this;
    const fight = FIGHTS[this.state];
    const { deed = '挑战#100469', left, time } = fight?.words ?? {};
    const closed = !fight || this.#ended;
    ui.btnChlg.label = LT(deed);
    ui.btnChlg.disabled = this.#refuses;
    ui.labCountType.text = left && !closed ? LT(left) : '';
    ui.labCount.text = closed ? '' : String(this.#left);
    ui.labTimeType.text = time && !closed ? LT(time) : '';
    if (time && !closed) this.#window.runTo(this.#ends);
    else {
      // Stopped before the label is emptied, or the running clock could write into it again.
      this.#window.stop();
      ui.labTime.text = '';
    }
  }
}
