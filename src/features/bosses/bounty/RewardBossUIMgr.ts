// The bounty boss, whom the players of all servers fight on some evenings of the week.
import { TblRewardBossRank, TplRewardBoss } from '#gen/tables';
import { xuanshangbossUI } from '#gen/ui';
import {
  Attempts,
  askOnce,
  CalLeftSecs,
  Cmd,
  type CmdIn,
  clock,
  FProcMgr,
  FunctionID,
  GlobalData,
  GlobalRef,
  InsMapType,
  LayJieSuan2,
  LT,
  MgrCmn,
  momentIn,
  once,
  rows,
  ShowCoinStr,
  sendOnce,
  set,
  showDamage,
  stageMgr,
  tiersOf,
  topThree,
} from '#kit';
import { besieged, bossRewards, percentLeft, showBoss } from '../BossScreen.ts';
import { Ask, attempts, DAYS, HOURS, numbers, State } from './rules.ts';

const { FID_RewardBoss: FUNCTION } = FunctionID;
const MORE_CHALLENGES = 10;
const HOUR = 3600_000;
const LOOK = 2000;

/**
 * Messages 31.4 and 31.7 replace the stored boss; his row, his share of health and the reason he
 * is closed are worked out from him on reading, so no second copy can go stale. 31.7 also brings
 * damage and ranking, 31.3 the challenge counts.
 */
export class RewardBossUIMgr extends MgrCmn<xuanshangbossUI> {
  static getMe = once(() => new RewardBossUIMgr(xuanshangbossUI));
  override fun = FUNCTION;
  override cfg = { free: true, hideSheildTip: true };
  readonly #tries = new Attempts(() => attempts(GlobalRef.s_SomeMgr.GetVCnt(MORE_CHALLENGES)));
  #boss: CmdIn['31.4'] | undefined;
  /** The player has used some of his challenges. */
  #used = false;
  #damage = 0;
  #ranked: NonNullable<CmdIn['31.7']['rankdata']>['players'] = [];
  /** What the last fight has brought, and how much there was of the boss before. */
  #won: CmdIn['31.11'] | undefined;
  #before = 0;
  /** The player waits for it to open. */
  #enters: (() => unknown) | undefined;
  /** What was last announced: when it opens, 0 while it is open. */
  #announced: number | undefined;
  readonly #field = once(
    () =>
      new FProcMgr(
        InsMapType.IMT_XuanShangBoss,
        besieged(() => this.#before, { back: () => ({ TurnOn: () => this.#comeBack() }), over: () => this.#showPrize() }),
      ),
  );
  readonly #returns = this.clock('htmlEff', { steps: [[0, '[hh]:[mm]:[ss]#101881']], end: '次数已恢复' }, (left) => {
    if (left > 0) this.ui.htmlEff.text += `${LT('后恢复#102013')}1${LT('次#102014')}`;
  });
  override on = this.msgs({
    '31.3': ({ buytimes: bought, jointimes: used, deltanext }) => {
      // The server sends a span until the next return, which momentIn turns into a moment; 0 means
      // that none is due and stays 0.
      set(this.#tries, { bought, used, backAt: deltanext && momentIn(deltanext) });
      // Stays true once set, even after all challenges have come back, so that DrawUI can go on
      // showing the closing text of the countdown.
      this.#used ||= used > 0;
      this.#changed();
    },
    '31.4': (boss) => {
      this.#boss = boss;
      this.#changed();
    },
    '31.7': (told) => this.RefreshMainUI(told),
    '31.11': (told) => this.ProcessFightRet(told),
    UIE_ConInited: () => {
      clock.loop(LOOK, this, this.#announce);
      this.ChkRD();
    },
    UIE_PLevChanged: () => this.ChkRD(),
  });
  override tap = this.taps({
    btnChlg: () => sendOnce(Cmd.bountyBoss, { querytype: Ask.fight }, 'fight'),
    btnPlusChlg: () => this.#tries.offer(() => sendOnce(Cmd.bountyBoss, { querytype: Ask.buy })),
    paihangbtn: () => this.showRankDetail(),
  });

  override MgrInit() {
    this.#field();
  }
  get #tpl() {
    const { bossgroupindex: groupid, bosssubgroupindex: subgroupid } = this.#boss ?? {};
    return rows(TplRewardBoss).find((tpl) => tpl.groupid === groupid && tpl.subgroupid === subgroupid);
  }
  /**
   * A share of the full health: 3,000,000 left of 4,000,000 gives 0.75. Without a boss or a row he
   * counts as unhurt.
   */
  get #left() {
    const tpl = this.#tpl;
    return tpl && this.#boss ? this.#boss.currenthp / tpl.maxhp : 1;
  }
  #changed() {
    this.ChkRD();
    this.Redraw();
  }
  /** Why nobody can fight him now, as far as the server has told. */
  get #over() {
    // Before the first message the defaults make him open and alive, which keeps the button
    // usable; ChkRD asks for a known boss as well. State 0 gives 已结束, while state 2 or 3 with no
    // health left gives 已击败.
    const { state = State.open, currenthp = 1 } = this.#boss ?? {};
    if (state !== State.open && state !== State.fallen) return '已结束';
    return currenthp > 0 ? undefined : '已击败';
  }
  override ChkRD() {
    this.dot(this.#boss !== undefined && !this.#over && this.#tries.left > 0, 'RedEm_BOSS_OFFER');
  }
  override detour = () => this.#field().OpenByFighting();
  /** It opens with the answer: on most days there is none to fight. */
  OpenLast() {
    if (this.detour() || !this.CanOpen()) return;
    // Stored before the question goes out, so that the answer finds it. RefreshMainUI takes it and
    // runs it if the screen is not open yet.
    this.#enters = stageMgr.uponAnswer(() => this.TurnOn());
    this.SendQueryMsg();
  }
  #comeBack() {
    // The screen opens with what is known already; the answer redraws it once isOpen holds.
    this.SendQueryMsg();
    return this.TurnOn();
  }
  SendQueryMsg() {
    askOnce(Cmd.bountyBoss, { querytype: Ask.state });
  }
  RefreshMainUI({ thecode, svrinfo, damage, rankdata }: CmdIn['31.7']) {
    const enters = this.#enters;
    // Cleared ahead of the check for a refusal: otherwise a refused opening would stay behind, and
    // a later answer would open the screen unasked.
    this.#enters = undefined;
    if (thecode) return this.TurnOff();
    this.#boss = svrinfo ?? this.#boss;
    this.#damage = damage;
    this.#ranked = rankdata?.players ?? [];
    this.ChkRD();
    if (this.isOpen) this.DrawUI();
    else enters?.();
  }
  ProcessFightRet(told: CmdIn['31.11']) {
    const { thecode, rec } = told;
    if (thecode || !rec) return;
    this.#won = told;
    // Taken before the fight starts, from the last health the server told; besieged gets at it
    // through the closure in #field.
    this.#before = percentLeft(this.#left);
    this.#field().fight(rec);
  }
  /** Whatever is left of him, the fight has brought something. */
  #showPrize() {
    const { infos: rwds = [], rec } = this.#won ?? {};
    LayJieSuan2.getMe().OpenLay({ rwds }, InsMapType.IMT_XuanShangBoss, false, rec?.insid);
  }
  showRankDetail() {
    // Entries without a player are dropped here, while the short list in DrawUI keeps them under
    // an empty name.
    const fighters = this.#ranked.flatMap(({ simpleinfo: who, damage }) =>
      who ? { id: who.onlyId, name: who.myname, head: who.headId, frame: who.headframeid, body: who.bodyId, damage } : [],
    );
    showDamage(fighters, this.#damage, tiersOf(rows(TblRewardBossRank).map(({ rank, prize: rwds }) => ({ rank, rwds }))));
  }
  override DrawUI() {
    const { ui } = this;
    const tpl = this.#tpl;
    const tries = this.#tries;
    ui.listDmg.array = topThree(this.#ranked.map(({ simpleinfo, damage }) => ({ name: simpleinfo?.myname ?? '', damage })));
    ui.labChlgCD.text = ShowCoinStr(this.#damage);
    ui.labChlgTime.text = `${tries}`;
    ui.labLeftBuyCnt.text = `（${LT('剩余购买次数：#200204')}${tries.salesLeft}）`;
    ui.btnPlusChlg.visible = !this.#over && tries.canBuy;
    ui.btnChlg.label = this.#over ?? '挑战';
    ui.btnChlg.disabled = this.#over !== undefined;
    this.#returns.runTo(tries.backAt);
    ui.htmlEff.visible = this.#used;
    // Without a row for the boss the counts, ranking and button are already drawn; what follows
    // needs the row.
    if (!tpl) return;
    ui.bossname.text = tpl.name;
    ui.numdesc.text = LT('第&0&轮#100003', tpl.subgroupid);
    showBoss(ui, { model: tpl.model, left: this.#left, rwds: bossRewards(tpl.fightprize, tpl.killprize) });
  }

  /** The home screen tells of it from an hour before it opens until it closes. */
  #announce = () => {
    const [opens = 0, closes = 0] = numbers(HOURS);
    const until = (hour: number) => numbers(DAYS).map((day) => CalLeftSecs(day, hour));
    // With hours 20 and 21 on a listed day, at 19:30 the opening is 1,800,000 ms away, so time is
    // the server's second plus 1800. At 20:15 the closing is 2,700,000 ms away, within the one
    // hour he is open, so time is 0. Outside both spans it is undefined and SetVis gets false.
    const ahead = until(opens).find((left) => left > 0 && left < HOUR);
    const runs = until(closes).some((left) => left > 0 && left <= (closes - opens) * HOUR);
    const time = runs ? 0 : ahead && Math.round(GlobalData.SvrSecs + ahead / 1000);
    if (time === this.#announced) return;
    this.#announced = time;
    GlobalRef.LayACPreview.SetVis(time !== undefined, this, FUNCTION, time);
  };
}
