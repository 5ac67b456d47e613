// The trial tower: it is climbed floor by floor, and floors that are passed can be swept every day.
import { globals } from '#gen/globals';
import type { CmdIn } from '#gen/net';
import { TplPracticeTower, TplPracticeTowerRwd } from '#gen/tables';
import { shilianzhitaUI } from '#gen/ui';
import {
  Attempts,
  CardFormatDefine,
  Cmd,
  cell,
  EntityCardMgr,
  FlowTextUtils,
  FProcMgr,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  InsMapType,
  LineUpEditor,
  LT,
  once,
  RankEm,
  RankWindow,
  raise,
  richText,
  rows,
  ShopKindDef,
  send,
  sendOnce,
  set,
  sorted,
  unSrvName,
} from '#kit';
import { type Floor, floorName, isNext, showFloor } from '../floors.ts';
import { LayShiLianTaRewards } from '../LayShiLianTaRewards.ts';
import { LayTrainTower } from '../LayTrainTower.ts';
import { Ask, Tower } from '../Tower.ts';

declare module '#refs' {
  interface UiEvents {
    /** The player's state in the trial tower was told anew. */
    UIEtowerChange: undefined;
  }
}
declare module '#gen/ui' {
  interface CellRecords {
    RTSLTItmCell: Floor;
  }
}
const SHOP = ShopKindDef.SK_ShiLianTa;
const LINE_UP = CardFormatDefine.CardFormatDefine_ShiLianTa;
/**
 * These are ids to look up with `GlobalID.getVal`, not amounts: `price: 86` means entry 86, not a
 * price of 86.
 */
const Setting = { price: 86, dearer: 87, dearest: 88, auto: 598 };
/** Meals give more attempts, by the number of this mode. */
const PLAYS = 2;
const ACHIEVEMENTS = 2;

/**
 * Built on first use, for `MgrShiLianTaMain` is declared further down and reading it while the
 * module loads would throw. `next` and `arrange` look the manager up at each call, so they follow
 * its current state.
 */
export const trialField = once(
  () =>
    new FProcMgr(InsMapType.IMT_Ta, {
      back: MgrShiLianTaMain.getMe,
      next: () => MgrShiLianTaMain.getMe().next,
      arrange: () => MgrShiLianTaMain.getMe().arrange(),
      ownResult: () => {}, // "16.30" tells it
    }),
);

/**
 * Requests leave through `ask`, answers come in through `on`, and `sync` takes their news into the
 * player's state. Top floor, attempts used and targets claimed come from the server's messages;
 * nothing here counts them up by itself.
 */
export class MgrShiLianTaMain extends Tower<shilianzhitaUI> {
  static getMe = once(() => new MgrShiLianTaMain(shilianzhitaUI, { father: 'm_TowerNav', box: 'boxContent', index: 0 }));
  /** The best climbers, in their order. */
  TowerInfo: CmdIn['16.28']['infos'] = [];
  #records: CmdIn['16.32']['infos'] = [];
  override fun = FunctionID.FID_Shilianta;
  protected override readonly lineUp = LINE_UP;
  protected override readonly dots = { tries: 'RedEm_ShiLian', target: 'RedEm_T2' } as const;
  protected override readonly attempts = new Attempts(() => ({
    free: GlobalID.limit(globals.towerSweeps),
    extra: GlobalRef.p_Baozi.getGamePlayTime(PLAYS),
    forSale: GlobalID.limit(globals.towerSales),
    price: GlobalID.getVal(Setting.price),
    dearer: GlobalID.getVal(Setting.dearer),
    dearest: GlobalID.getVal(Setting.dearest),
  }));
  override endsWithDay = true;
  /**
   * Messages name the same value differently: `daywipetime` in '16.34' is `donetime` in the state,
   * and `theindex` in '16.35' is `targetindex`. They are renamed here, before `sync` sees them.
   */
  override on = this.msgs({
    '16.25': ({ code, rankinfo, ...state }) => {
      // With a code other than 0, state, ranks and listeners stay as they were. `code` and
      // `rankinfo` are split off above, so `sync` gets only the rest. Without `rankinfo` the older
      // list is kept.
      if (code) return;
      if (rankinfo) this.#rank(rankinfo);
      this.sync(state);
      raise('UIEtowerChange');
    },
    '16.28': (ranks) => this.#rank(ranks),
    '16.30': (result) => this.#fought(result),
    '16.32': ({ infos }) => {
      this.#records = infos;
    },
    '16.34': ({ thecode, daywipetime: donetime, prizeitems }) => this.#got(thecode, prizeitems, { donetime }),
    '16.35': ({ thecode, theindex: targetindex, prizeitems }) => this.#got(thecode, prizeitems, { targetindex }),
    '2.6:16.24': (result) => this.answered(result),
    '28.153': () => this.later(() => this.sync({})), // whoever counts the meals hears it first
    '28.29': () => this.ask(Ask.State),
  });
  override tap = this.taps({
    btnRwdBox: () => LayShiLianTaRewards.getMe().OpenLay(this),
    btnBuy: () => this.buy(),
    btnRank: () => this.#openRanks(),
    btnXGShop: () => {
      // The dot goes out at the tap, without waiting for `ChkRD`, which asks `chkGoods` again when
      // it next runs.
      GlobalRef.s_XGShop.openType(SHOP, -1, this.myInfo);
      this.dot(false, 'RedEm_XGSHOP_SLT');
    },
  });

  protected override get field() {
    return trialField();
  }
  protected override get auto() {
    return this.myInfo.topfloor >= GlobalID.getVal(Setting.auto);
  }
  protected override get floors() {
    return rows(TplPracticeTower).map(({ index: floor, insID: ins, recommandCP: power }) => ({ floor, ins, power }));
  }
  override get targets() {
    return rows(TplPracticeTowerRwd);
  }
  protected override get labLeft() {
    return this.ui.labRestCnt;
  }
  /**
   * A question for the state goes out by plain `send`. Whatever starts a fight, spends or claims
   * takes `sendOnce`. `parm1` is the floor for fights and sweeps.
   */
  override ask(querytype: Ask, parm1 = 0) {
    if (querytype === Ask.State) send(Cmd.trialTower, { querytype, parm1 });
    else sendOnce(Cmd.trialTower, { querytype, parm1 }, querytype === Ask.Fight ? 'fight' : undefined);
  }
  override DrawUI() {
    super.DrawUI();
    const { left, salesLeft } = this.attempts;
    this.ui.BottomBox.visible = Number.isFinite(left);
    this.ui.labLeftTime.text = Number.isFinite(salesLeft) ? LT('剩余购买次数：#101569') + salesLeft : '';
  }
  override ChkRD() {
    super.ChkRD();
    const { left } = this.attempts;
    // Infinity is greater than 0, so without the second test the dot would stay lit for good where
    // attempts have no limit. `DrawUI` hides the counters in that case.
    this.dot((left > 0 && Number.isFinite(left)) || this.hasTarget, 'RedEm_ZZZ');
    this.dot(GlobalRef.s_XGShop.chkGoods(SHOP, this.myInfo.topfloor), 'RedEm_XGSHOP_SLT');
  }
  /**
   * Keys count in turn, smallest first, so `-record` puts the highest floor on top. Of two players
   * on floor 20, one with 8 rounds precedes one with 11; on equal rounds the earlier time wins.
   */
  #rank({ infos }: CmdIn['16.28']) {
    this.TowerInfo = sorted(
      infos,
      ({ record }) => -record,
      ({ round }) => round,
      ({ triggertime }) => triggertime,
    );
  }
  /** The player's own on that list, 0 when he is not there. It may come without ids. */
  get ownRank() {
    return 1 + this.TowerInfo.findIndex(({ onlyid, name }) => onlyid === GlobalData.Only64ID || name === GlobalData.name);
  }
  #openRanks() {
    const entries = this.TowerInfo.map((one, n) => ({
      type: RankEm.RankEm_Tower,
      rank: n + 1,
      text: `${one.record}${LT('层#100709')} ${one.round}${LT('回合#100549')}`,
      onlyid: one.onlyid,
      guid: one.onlyid,
      szName: one.name,
      headId: one.headId,
      headframe: one.headframe,
      disInfo: { bodyId: one.bodyId, titleid: one.titleId },
    }));
    // Entries keep the order of `TowerInfo`, so rank 1 is entry 0. For a player who is not listed,
    // `ownRank` is 0 and entry -1 is undefined: he is shown with rank 0 and his top floor.
    const mine = entries[this.ownRank - 1];
    RankWindow.getMe().open({
      title: LT('试炼塔#100464'),
      entries,
      tops: entries.slice(0, 3).map((one) => ({ ...one, szName: unSrvName(one.szName) })),
      caption: '最高层数',
      own: { rank: mine?.rank ?? 0, val: mine?.text ?? this.myInfo.topfloor + LT('层#100709') },
      more: ['排行成就', () => GlobalRef.s_RankRwdMgr.openWithType(ACHIEVEMENTS)],
    });
  }
  /**
   * Top floor and attempts are taken over after a defeat as well as a victory, before the result
   * window opens. The rewards are shown for a victory only.
   */
  #fought({ iswin, topfloor, donetime, prizeitems: rwds }: CmdIn['16.30']) {
    const { type, m_LastFight } = this.field;
    this.sync({ topfloor, donetime });
    if (iswin) GlobalRef.LayJieSuan2.OpenLay({ rwds }, type, false, m_LastFight?.insid);
    else GlobalRef.LayFightFail.OpenLay(type, m_LastFight?.insid);
  }
  /**
   * Any code but 0 ends it here, with no window and no change. `news` holds just the field that
   * changed: `donetime` after a sweep, `targetindex` after a claim.
   */
  #got(code: number, items: CmdIn['16.34']['prizeitems'], news: Parameters<typeof this.sync>[0]) {
    if (code) return;
    GlobalRef.LayGotEasy.OpenLay(items);
    this.sync(news);
  }

  /** Where there is no attempt left for it, the player may buy one first. */
  sweep(floor: number) {
    const ask = () => this.ask(Ask.Sweep, floor);
    if (this.attempts.left) ask();
    else this.buy(ask);
  }
  /** The floor that comes next takes no attempt. */
  #fight(floor: number) {
    // Without a saved line-up there is nobody to fight, so the editor opens instead. It is given
    // the floor, and saving there asks for the fight directly.
    if (GlobalRef.s_FormationMgr.GetHerosInType(LINE_UP).length) return this.ask(Ask.Fight, floor);
    FlowTextUtils.messageLocal('请先选择英雄#100029');
    this.arrange(floor);
  }
  /** Heroes who are lent to the player may help him here. With a floor he goes on to fight there. */
  arrange(floor?: number) {
    // Spreading `false` or `undefined` adds nothing, so the hint appears only with lent heroes,
    // and `saved` only with a floor. Called without one, as `trialField` does, saving starts no
    // fight.
    const { Cards, lent } = EntityCardMgr.getMe();
    LineUpEditor.getMe().open({
      type: LINE_UP,
      heroes: () => [...lent, ...Cards],
      ...(lent.length > 0 && { tells: () => richText('可上阵试用英雄，试用英雄仅在本次挑战中生效') }),
      ...(floor && { saved: () => this.ask(Ask.Fight, floor) }),
    });
  }
  /** With `only`, there is nothing to do but look. */
  look({ floor, ins, power, passed }: Floor, only = false) {
    const tpl = rows(TplPracticeTower, { index: floor })[0];
    const done = floor <= passed;
    const recordOf = (kind: number) => this.#records.find((record) => record.floor === floor && record.rectype === kind);
    // Kind 0 is the record for rounds, kind 1 the one for power. A record that is missing or holds
    // 0 gives an empty name.
    const [fastest, weakest] = [recordOf(0), recordOf(1)];
    if (!tpl) return;
    LayTrainTower.getMe().open({
      name: floorName(floor),
      ins,
      power,
      lineUp: LINE_UP,
      first: !done,
      rwds: done ? tpl.rwd4Com : tpl.first4Com,
      records: [fastest?.round ? fastest.name : '', weakest?.fightscore ? weakest.name : ''],
      ...(!only && { other: [LT('布阵'), () => this.arrange(floor)], fight: () => this.#fight(floor) }),
    });
  }
}

cell('RTSLTItmCell', (k, at, self) => {
  const tower = MgrShiLianTaMain.getMe();
  const done = at.floor <= at.passed;
  // A floor whose `ins` is 0 can't be fought: it gets no guards label, no info button and no
  // challenge. On passed floors the button sweeps at once, whereas on the next floor it opens the
  // window of `look`, where the fight is started.
  const next = isNext(at) && at.ins > 0;
  showFloor(k, at, tower.doors, self);
  k.labGuards.visible = next;
  k.imgDone.visible = done;
  k.info.visible = at.ins > 0;
  k.info.tap = () => tower.look(at, true);
  k.btnCha.visible = done || next;
  set(k.btnCha, { label: LT(done ? '扫荡#100491' : '挑战#100469'), look: done ? 'plain' : 'main' });
  k.btnCha.tap = () => (done ? tower.sweep(at.floor) : tower.look(at));
});
