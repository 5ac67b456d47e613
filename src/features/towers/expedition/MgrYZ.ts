// The expedition: a map of rows, on which the player goes up step by step. His heroes keep their wounds.
import type { CmdIn, HireHero, Id, stExpeditionStage } from '#gen/net';
import { yuanzhengUI } from '#gen/ui';
import {
  Cmd,
  CommonColor,
  countStanding,
  type EntityCard,
  EntityCardMgr,
  FlowTextUtils,
  FullFormationDef,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  hiredHeroes,
  inUsualGear,
  LT,
  MgrCmn,
  momentIn,
  ofThisTap,
  once,
  send,
  sendOnce,
  set,
} from '#kit';
import { LayYZBuf, LayYZBufSel } from './buffs.ts';
import { HExpdTavernPanel, LayYZShop } from './counters.ts';
import { crew, LayYZRelive, LayYZRestore } from './health.ts';
import { LayYZChooseLv } from './LayYZChooseLv.ts';
import { LayYZStage } from './LayYZStage.ts';
import { dropFlag, type Place } from './map.ts';
import { aside, Foe, isFoe, isNear, YZTypeDef } from './stages.ts';

const Setting = { level: 127, revives: 128 };
/** The last place of a run; behind it the player waits until all begins anew. */
const RUN = 33;
/** So many rows ahead places can be looked at. */
const SIGHT = 2;
const LAST_FLOOR = 3;
const SHOP = 1;
const GREEN = CommonColor.CC_Lv;

export class MgrYZ extends MgrCmn<yuanzhengUI> {
  static getMe = once(() => new MgrYZ(yuanzhengUI));
  override fun = FunctionID.FID_YuanZheng;
  info: CmdIn['2.29'] | undefined;
  buffInfo: CmdIn['2.40'] = { allItems: [], waitGetItems: [] };
  /** What the server has told last of the heroes' health. */
  #told: CmdIn['2.33'] | undefined;
  /** Who they are with that: made once somebody wants to know, for there may be hundreds. */
  #crew: readonly EntityCard[] | undefined;
  /** The player has chosen how hard it is to be, and the server has not answered yet. */
  #begins = false;
  /** When all begins anew, in seconds of server time. */
  #ends = 0;
  m_Timer = this.clock(
    'labResetCD',
    {
      steps: [
        [86_400_000 - 1, '[day]天[hh]小时#101429', GREEN],
        [3_600_000 - 1, '[hh]小时[mm]分#101228', GREEN],
        [0, '[mm]分[ss]秒#101229', GREEN],
      ],
    },
    (left) => !left && this.#over(),
  );
  override endsWithDay = true;
  override on = this.msgs({
    '2.29': (info) => this.#sync(info),
    '2.33': (told) => {
      if (told.funcType) return;
      this.#told = told;
      GlobalRef.s_SetFormationMgr.SetDic(FullFormationDef.FF_YuanZheng, () => this.CardsVec);
      this.#changed();
    },
    '3.46': () => this.later(this.#changed),
    bagRefresh: () => this.later(this.#changed),
    '2.40': (buffs) => {
      this.buffInfo = buffs;
    },
    '2.41': (offer) => this.isOpen && HExpdTavernPanel.getMe().open(offer),
    '2.32': (goods) => this.isOpen && LayYZShop.getMe().SyncData(goods),
    '2.36': (enemy) => this.isOpen && LayYZStage.getMe().open(enemy),
    UIE_MainPLev: () => this.ChkRD(),
    UIE_ConInited: () => this.ChkRD(),
  });
  override tap = this.taps({
    btnClose: () => GlobalRef.m_InsMgr.leave(this),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(SHOP, SHOP),
    btnHeroList: () => this.canGo() && GlobalRef.PanelHeroList.showHeros(crew()),
    btnRevive: () => this.canGo() && LayYZRelive.getMe().TurnOn(),
    btnSkills: () => LayYZBuf.getMe().TurnOn(),
  });

  override MgrInit() {
    GlobalRef.m_InsMgr.registerSysMan(FunctionID.FID_YuanZheng, this, 'RedEm_Yuanzheng2');
    countStanding(() => `${this.info?.nID} ${this.curLev}`);
  }
  /** Who has not chosen how hard it is to be does so first. */
  override detour = () => GlobalRef.s_YuanZhengFieldMgr.OpenByFighting() || (this.#isNew && LayYZChooseLv.getMe().TurnOn());
  get #isNew() {
    return this.info?.nModel === 0 && !this.#begins;
  }
  /** A new expedition, as hard as that; its map comes with the answer. */
  begin(nModel: number) {
    this.#begins = true;
    sendOnce(Cmd.chooseExpeditionMode, { nModel });
    this.TurnOn();
  }
  override Opened() {
    this.#crew = undefined; // they may wear something else by now
    set(this.ui.boxStages, { scaleX: 1, scaleY: 1, alpha: 1 }); // he may have left while it was drawn into a portal
    send(Cmd.expedition);
    this.ChkRD();
    this.#lookUp();
    dropFlag();
  }

  // what the server tells

  #sync(info: CmdIn['2.29']) {
    this.info = info;
    this.#begins = false;
    this.#ends = info.nSecVal && momentIn(info.nSecVal);
    this.ChkRD();
    if (this.isOpen && this.#isNew) LayYZChooseLv.getMe().TurnOn();
    this.Redraw();
    if (this.isOpen) this.#lookUp();
  }
  #changed = () => {
    this.#crew = undefined;
    this.ChkRD();
    for (const panel of [LayYZRelive, LayYZRestore]) panel.getMe().Redraw();
  };
  #able() {
    const level = GlobalID.getVal(Setting.level);
    return hiredHeroes(this.#told)
      .filter(({ Lev, playerOnlyID }) => playerOnlyID || Lev >= level)
      .map((hero) => (hero.isCopy ? hero : inUsualGear(hero)));
  }
  /** Whoever has nobody to send is told whom it takes. */
  canGo() {
    const able = this.CardsVec.length > 0;
    if (!able) FlowTextUtils.message(`英雄达到${GlobalID.getVal(Setting.level)}级方可出征`);
    return able;
  }
  /** Everybody who can go along, with what he has left of his health; until the server tells of wounds, all are well. */
  get CardsVec() {
    return (this.#crew ??= this.#able());
  }
  /** Whether any of them can fight, or be revived. */
  get #isFit() {
    const level = GlobalID.getVal(Setting.level);
    const revives = GlobalData.GetBag.GetItemCnt(GlobalID.getVal(Setting.revives)) > 0;
    const { myHeros = [], hireHrros = [] } = this.#told ?? {};
    const lives = ({ hpnow }: HireHero) => revives || hpnow !== 0;
    const dead = new Set(myHeros.flatMap((one) => (one.hireOnlyId || lives(one) ? [] : one.hero?.cardonlyid)));
    return (
      [...myHeros.filter((one) => one.hireOnlyId), ...hireHrros].some(lives) ||
      EntityCardMgr.getMe().Cards.some(({ Lev, OnlyID }) => Lev >= level && !dead.has(OnlyID))
    );
  }
  /** The time is up: the server tells what comes next, and is asked once. */
  #over() {
    if (!this.#ends) return;
    this.#ends = 0;
    send(Cmd.expedition);
  }
  override ChkRD() {
    if (!this.info) return;
    const { nModel, nIndex, nSubID, Layers } = this.info;
    const goesOn = !nModel || nIndex < LAST_FLOOR || nSubID < Layers.length - 1;
    this.dot(goesOn && this.#isFit, 'RedEm_Yuanzheng2');
  }

  // the map

  /** The row in which the player stands, from 1. */
  get curLev() {
    return this.info?.nSubID ?? 0;
  }
  #row(row: number): readonly stExpeditionStage[] {
    return this.info?.Layers[row - 1]?.info ?? [];
  }
  GetStageInfo(row: number, pos: number) {
    return this.#row(row)[pos];
  }
  /** How far from the middle the player stands: in his row no other place is left. */
  get #side() {
    const row = this.#row(this.curLev);
    return aside(
      row.findLastIndex(({ nType }) => nType !== YZTypeDef.YD_Nothing),
      row.length,
    );
  }
  ChkCanMoveTo(row: number, pos: number) {
    return row === this.curLev + 1 && isNear(aside(pos, this.#row(row).length), this.#side);
  }
  override DrawUI() {
    const { info, ui } = this;
    if (!info) return;
    ui.labFloor.text = LT('第#100297') + info.nIndex + LT('层#100709');
    if (this.#ends) this.m_Timer.runTo(this.#ends);
    ui.listStages.array = info.Layers.map(({ info: stages }, n) => stages.map((stage, pos) => this.#place(stage, n + 1, pos))).reverse();
  }
  #place(stage: stExpeditionStage, row: number, pos: number): Place {
    const here = row === this.curLev && stage.nType !== YZTypeDef.YD_Nothing;
    const near = this.ChkCanMoveTo(row, pos) && !(stage.nType === YZTypeDef.YD_Portal && this.#isEnd);
    const way = this.#side - aside(pos, this.#row(row).length);
    return { stage, here, near, way, passed: row < this.curLev, far: row > this.curLev + SIGHT, tap: () => this.#look(stage, row, pos) };
  }
  /** The row of the player stands in the middle; no row is cut. */
  #lookUp() {
    const { listStages } = this.ui;
    const { scrollBar, pitch, height } = listStages;
    const fromTop = (this.info?.Layers.length ?? 0) - this.curLev + 0.5;
    scrollBar.stopScroll();
    const wanted = Math.floor(fromTop - height / pitch / 2) * pitch;
    scrollBar.value = Math.max(0, Math.min(wanted, (this.info?.Layers.length ?? 0) * pitch - height));
  }

  // what the player does there

  /** Goes to a place, and does what there is to do. */
  SengMoveMsg(subId: number, pos: number, parm: Id = 0, usewinitem = false) {
    sendOnce(Cmd.enterExpeditionStage, { subId, pos, parm: Number(parm), usewinitem }, 'fight');
  }
  /** Offers wait after a victory; closing them changes nothing. */
  checkBuffSelOpen() {
    if (this.buffInfo.waitGetItems.length) LayYZBufSel.getMe().TurnOn();
  }
  #look({ nType, nState }: stExpeditionStage, subId: number, pos: number) {
    const { YD_Nothing, YD_ShopMall, YD_JiuGuan, YD_Portal, YD_FuHuo, YD_BuJi } = YZTypeDef;
    const far = subId > this.curLev + SIGHT;
    if (isFoe(nType) && nState === Foe.beaten) return LayYZBufSel.getMe().TurnOn();
    if (nType === YD_Nothing || subId === this.curLev) return;
    if (isFoe(nType)) {
      if (nState === Foe.waits && !far) sendOnce(Cmd.expeditionFoe, { subId, pos }); // behind a veil: he fights whom he sees
    } else if (far) FlowTextUtils.messageLocal('距离太远，无法前往');
    else if (nType === YD_ShopMall) LayYZShop.getMe().ask(subId, pos);
    else if (nType === YD_JiuGuan) sendOnce(Cmd.expeditionHeroesForHire, { subId, pos });
    else if (nType === YD_Portal) this.#pass(subId);
    else if (nType === YD_FuHuo || nType === YD_BuJi) LayYZRestore.getMe().open({ row: subId, pos, revives: nType === YD_FuHuo });
    else this.SengMoveMsg(subId, pos);
  }
  /** Only the last portal is left, which leads nowhere. */
  get #isEnd() {
    return ((this.info?.nID ?? 0) + 1) % RUN === 0;
  }
  #pass(row: number) {
    if (this.#isEnd) FlowTextUtils.messageLocal('已到达最后一层，请等待重置');
    else if (row === this.curLev + 1) this.scaleUI();
  }
  /** The map is drawn into the portal, and comes back as the next floor. */
  scaleUI() {
    const { untilClosed } = this;
    const { boxStages } = this.ui;
    GlobalRef.s_Sound.PlayEffVoice('vqty_xuanwo.mp3');
    untilClosed.tween(boxStages, { scaleX: 1.08, scaleY: 1.08, alpha: 0 }, 500);
    const arrive = ofThisTap(() => {
      sendOnce(Cmd.descendExpedition, {});
      untilClosed.tween(boxStages, { scaleX: 1, scaleY: 1, alpha: 1 }, 200);
    });
    untilClosed.once(700, arrive);
  }
}
