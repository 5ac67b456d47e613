// The summon screen: three pools, each with its price, its free draws and what comes on top.
import { globals } from '#gen/globals';
import type { stNoticeCode } from '#gen/net';
import { TblCard, TblItem, TblSummon } from '#gen/tables';
import { zhaohuanUI } from '#gen/ui';
import {
  affords,
  askDraws,
  Cmd,
  CommonColor,
  clock,
  Draws,
  draw,
  drawCost,
  drawMost,
  drawPrices,
  EntityCard,
  ESoundNames,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  greyWhileAsked,
  isUnlocked,
  LayGotItm,
  LotteryType,
  LT,
  MgrCmn,
  MotionConfig,
  mostDraws,
  Node,
  once,
  PlatformInterface,
  Poser,
  playerFlag,
  playerValue,
  ResUtils,
  richText,
  row,
  ShowCoinStr,
  sendOnce,
  set,
  showIcon,
} from '#kit';
import { openPoolOdds, rarestOf } from './CardProbSummon.ts';
import { InterGralPanel } from './InterGralPanel.ts';
import { LayHeroSummon } from './LayHeroSummon.ts';
import { canSkip, SumAniPanel, skipsAll } from './SumAniPanel.ts';

const { SP_POINT, SP_YOUQING, SP_BASIC, SP_ADV, LS_WEI, LS_SHU, LS_WU, LS_QUN, LS_YY } = LotteryType;
/** By tab. */
const POOLS = [SP_BASIC, SP_YOUQING, SP_ADV];
const DOTS = ['RedEm_ZH6', 'RedEm_ZH7', 'RedEm_ZH3'] as const;
/** The altar and the lucky boxes show by themselves what was drawn. */
const APART: readonly number[] = [LS_SHU, LS_WEI, LS_WU, LS_QUN, LS_YY, 97, 98];
/** A present for so many draws of the best pool, from a level on; none where the tables do not tell which. */
export function recruitGift() {
  const id = GlobalID.given(globals.recruitGift);
  const draws = GlobalID.given(globals.recruitGiftDraws);
  return id && draws ? { id, draws, level: GlobalID.getVal(globals.recruitGiftLevel) } : undefined;
}
const TEN = 10;
/** From this star on a hero is announced. */
const GREAT = 5;
/** A result that is shown as a list. */
const PLAIN = 2;
/** The draw that is sure to bring one of the best. */
const GUARANTEED = 100;
/** Global value: what comes with every draw, and is no prize. */
const BONUS = 408;
/** Global value: beside how many draws those of the best pool are told. */
const MOST_COUNTED = 821;
const counts = () => PlatformInterface.getMe().showPR;
const GIVEN_UP = '此后招募到的四星以下英雄，将立即献祭并返还材料'; // ~ `autosacrifice` of "3.62" gives up heroes of less than four stars
const LOOK_AGAIN = 2000;
/** Whoever stands there writes down who is called; then the paper shines. */
const WRITES = 700;
const SHINES = 600;
/** On the tab of the best pool he says something, after a while and for a while. */
const SPEAKS = { after: 1000, lasts: 5000 };
const { CC_CNum2_OK: ENOUGH, CC_CNum4_NOK: SHORT } = CommonColor;

export class MgrMainSummon extends MgrCmn<zhaohuanUI> {
  static getMe = once(() => new MgrMainSummon(zhaohuanUI));
  /** The tab that the opener wants, -1 for the first. */
  m_OpenIdx = -1;
  /** Draws that count for the present. */
  RecruitPoint = 0;
  /** The same before the draw that is to come: the server may tell the count with its result, or not at all. */
  #before = 0;
  /** Hears what the server counts before this does. */
  readonly #draws = Draws.getMe();
  #autoMelt = playerFlag('AutoSaf');
  /** Draws of the best pool, where the host wants them told. */
  #counted = playerValue('fakeSumTime', 0);
  /** Who stands there: the best pool has the best of those whom it can bring. */
  #host: Poser | undefined;
  m_Timer = this.clock('labFree', { steps: [[0, '[hour]:[mm]:[ss]后免费']] }, (left) => left <= 0 && this.later(() => this.Redraw()));

  override on = this.msgs({
    '2.6:3.63': (result) => this.OnSummonRet(result),
    '3.64': () => this.#changed(),
    '2.12': ({ gaojichoukacount }) => {
      this.RecruitPoint = gaojichoukacount;
      this.Redraw();
    },
    '2.6:28.173': ({ dwRet, nParam1 }) => dwRet || this.#recruited(nParam1),
    '2.47': () => {
      this.#recruited(this.RecruitPoint);
      clock.loop(LOOK_AGAIN, this, () => this.ChkRD(), { key: 'dots' });
    },
  });
  override onOpen = this.whileOpen({
    ownedChanged: () => this.Redraw(),
    UIE_MainPLev: () => this.Redraw(),
  });
  override tap = this.taps({
    btn1: () => this.#draw(false),
    btn10: () => this.#draw(true),
    btnCrazy: () => {
      const pool = row(TblSummon, { type: this.#type });
      if (pool) drawMost(pool, { autosacrifice: this.AutoMelt });
    },
    btnIntro: () => openPoolOdds(this.#type),
    btnRecomm: () => GlobalRef.LayRecomHero.TurnOn(),
    btnIntergral: () => InterGralPanel.getMe().TurnOn(),
    BtnGift: () => this.#takeGift(),
  });

  /** Points for a draw from a pool of their own. */
  get ChouKaJiFen() {
    return this.#draws.told?.choukajifen ?? 0;
  }
  /** Whether drawn heroes of little worth are sacrificed at once. */
  get AutoMelt() {
    return this.#autoMelt.val > 0;
  }
  get vipLev() {
    return row(TblSummon, { type: SP_POINT })?.vipLev ?? 0;
  }
  get CanSummon() {
    return this.ChouKaJiFen >= this.#pointsNeeded && GlobalData.VipLev >= this.vipLev;
  }
  get #pointsNeeded() {
    return row(TblSummon, { type: SP_POINT })?.srcCost?.value ?? 0;
  }
  /** Asks before premium currency is spent on a draw that is no draw from a pool. */
  tipCost(of: { price: number; cnt: number; fun: () => void }, called?: string) {
    askDraws(of, of.fun, called);
  }
  /** The pool whose tab is open. */
  get #type() {
    return POOLS[this.ui.tabSummon.selectedIndex] ?? SP_BASIC;
  }
  #draw(ten: boolean, type: number = this.#type) {
    draw(type, ten, { autosacrifice: this.AutoMelt });
  }

  override InitLay() {
    const { ui } = this;
    greyWhileAsked('draw', ui.btn1, ui.btn10, ui.btnCrazy);
    ui.tabSummon.selectHandler = (tab) => {
      ui.checkCrazy.selected = false;
      if (tab >= 0) this.Redraw();
      this.#speak();
    };
    ui.checkCrazy.on('change', () => this.Redraw());
    ui.checkBack.on('change', () => {
      this.#autoMelt.val = Number(ui.checkBack.selected);
      if (this.AutoMelt) FlowTextUtils.message(GIVEN_UP);
    });
    ui.checkSkip.on('change', () => (skipsAll().val = Number(ui.checkSkip.selected)));
    ui.htmlDesc2.html = richText('招募有机会获得五星英雄，招募次数越多，惊喜越多');
    this.#host = new Poser(ui.boxModel);
  }
  override Opened() {
    const { ui } = this;
    ui.checkSkip.selected = skipsAll().val > 0;
    ui.checkBack.selected = this.AutoMelt;
    ui.tabSummon.selectedIndex = Math.max(0, this.m_OpenIdx);
    this.m_OpenIdx = -1;
    this.#speak();
    this.ChkRD();
  }
  #speak() {
    const { imgWords } = this.ui;
    const hush = () => {
      imgWords.visible = false;
    };
    const say = () => {
      imgWords.visible = true;
      this.untilClosed.once(SPEAKS.lasts, hush, 'words');
    };
    hush();
    if (this.#type === SP_ADV) this.untilClosed.once(SPEAKS.after, say, 'words');
    else this.untilClosed.clear('words');
  }
  /** Who is called is written down first, where the screen is open; until then it takes no taps. */
  DoEffSummon(then: () => void) {
    const layer = this.isOpen ? this.view?.parent : undefined;
    if (!layer) return then();
    const { ui } = this;
    const cover = layer.add(set(new Node(), { left: 0, right: 0, top: 0, bottom: 0, solid: true })); // beside the screen: guides wait, too
    GlobalRef.s_Sound.PlayEffVoice(ESoundNames.ZM_PAPER);
    this.#host?.pose(MotionConfig.WRITE);
    clock.once(WRITES, cover, () => {
      ResUtils.playSkEffect(ui.boxStage, '11080');
      ResUtils.playSkEffect(ui.boxEffPaper2, '11015');
      ResUtils.playSkEffect(ui.boxEffPaper, '11086');
    });
    clock.once(WRITES + SHINES, cover, () => {
      cover.destroy();
      then();
    });
  }
  override DrawUI() {
    const { ui } = this;
    const best = this.#type === SP_ADV;
    const host = (best && rarestOf(SP_ADV)?.uiModel) || GlobalID.given(globals.summoner) || rarestOf(this.#type)?.uiModel;
    if (host) this.#host?.show(String(host));
    ui.checkSkip.visible = canSkip();
    const left = GUARANTEED - (this.#draws.countsOf(SP_ADV)?.totalins ?? GUARANTEED);
    ui.labProcess.text = `${ShowCoinStr(this.ChouKaJiFen)}/${this.#pointsNeeded}`;
    ui.imgPro.value = Math.min(1, this.ChouKaJiFen / (this.#pointsNeeded || 1));
    ui.labLev.visible = best && left > 0;
    ui.labLev.text = `再招募${left}次必得五星英雄`;
    ui.boxFake.visible = best && counts();
    ui.labFakeTime.text = `${this.#counted.val}/${GlobalID.getVal(MOST_COUNTED)}`;
    ui.checkCrazy.visible = best && isUnlocked(FunctionID.FID_CRAZYSUMMON);
    this.#drawGift(best);
    this.#drawPrices();
  }
  #drawGift(best: boolean) {
    const { ui } = this;
    const gift = recruitGift();
    ui.GiftBox.visible = ui.TermLab.visible = best && gift !== undefined;
    if (!gift) return;
    const due = this.RecruitPoint >= gift.draws;
    showIcon(ui.itemImg, { id: gift.id, cnt: 1 });
    ui.TermLab.text = LT('高级招募每满&0&次可领取一份好礼', gift.draws);
    ui.PlanLab.text = `${this.RecruitPoint}/${gift.draws}`;
    ui.PlanLab.color = due ? ENOUGH : SHORT;
    ui.BtnGift.label = due ? '领取' : '查看';
    ui.GiftTip.visible = due;
  }
  #drawPrices() {
    const { ui } = this;
    const type = this.#type;
    const pool = row(TblSummon, { type });
    const free = this.#draws.free(type);
    const wait = this.#draws.freeIn(type);
    const mass = ui.checkCrazy.visible && ui.checkCrazy.selected;
    if (!pool) return;
    ui.btnCrazy.visible = mass;
    ui.btn10.visible = !mass;
    ui.labTipFree.visible = free > 0;
    ui.labTipFree.text = `${LT('免费')}${free}${LT('次#100354')}`;
    ui.boxCost1.dataSource = free ? undefined : drawCost(pool);
    const most = mass ? mostDraws(pool) : undefined;
    ui.btnCrazy.gray = !most; // a tap tells what lacks
    ui.boxCost10.dataSource = mass ? most?.cost : drawCost(pool, true);
    ui.labFree.visible = !free && wait > 0;
    if (ui.labFree.visible) this.m_Timer.run(wait);
    else this.m_Timer.stop();
  }

  #changed() {
    this.Redraw();
    this.ChkRD();
  }
  #recruited(points: number) {
    this.RecruitPoint = this.#before = points;
    this.Redraw();
  }
  #takeGift() {
    const { id = 0, draws = 0, level = 0 } = recruitGift() ?? {};
    if (GlobalData.MyLev() < level) FlowTextUtils.messageLocal('等级不足，暂时无法领取');
    else if (this.RecruitPoint >= draws) sendOnce(Cmd.claimRecruitGift, {});
    else GlobalRef.SItemTips.showID(id);
  }
  /** Whether a draw can be had for nothing, or for what the player has kept for it. */
  #due(type: number) {
    const pool = row(TblSummon, { type });
    const { item, coin } = pool ? drawPrices(pool) : {};
    const price = type === SP_YOUQING ? (item ?? coin) : item;
    return this.#draws.free(type) > 0 || (price !== undefined && affords(price));
  }
  override ChkRD() {
    const open = isUnlocked(FunctionID.FID_Chouka);
    const due = POOLS.map((type) => open && this.#due(type));
    const points = open && this.CanSummon;
    for (const [tab, dot] of DOTS.entries()) this.dot(due[tab] ?? false, dot);
    this.dot(points, 'RedEm_ZH2');
    this.dot(!this.isOpen && (points || due.includes(true)), 'RedEm_ZH1');
  }

  /** Every draw that is no feature's own shows here what it brought. */
  OnSummonRet(result: stNoticeCode) {
    const { dwRet, nParam1: type, nParam2: times, nParam3: kind, errItems, operItems } = result;
    const pool = row(TblSummon, { type });
    if (!dwRet && type === SP_ADV) {
      if (counts()) this.#counted.val += times;
      this.#recruited(Math.max(this.RecruitPoint, this.#before + times));
    }
    if (dwRet || APART.includes(type) || !errItems.length) return;
    const all = errItems.map((id, n) => ({ id: Number(id), cnt: Number(operItems[n] ?? 1) }));
    if (pool?.isTreasure) return GlobalRef.LayGotEasy.OpenLay(all);
    const won = pool?.playAni ? all.filter(({ id }) => id !== GlobalID.getVal(BONUS)) : all;
    const heroes = pool?.playAni ? won.flatMap(({ id }) => row(TblItem, id)?.cardID || []) : [];
    const skips = this.isOpen && canSkip() && skipsAll().val > 0;
    const mass = type === SP_ADV && times > 1 && this.isOpen && this.ui.checkCrazy.selected;
    const plain = kind === PLAIN || mass || won.length > TEN || (this.AutoMelt && !(type === SP_POINT && this.CanSummon));
    if (!plain && heroes.length && heroes.length === won.length) return SumAniPanel.getMe().open(result, { atOnce: skips });
    const ten = times > 1;
    const own = POOLS.some((pool) => pool === type);
    const again = {
      label: LT(ten ? '再来10次' : '再来一次'),
      run: () => (own ? this.#draw(ten, type) : this.#draws.again(type, ten)),
    };
    const offers = times <= TEN && (own ? type === SP_ADV && !mass : this.#draws.last.has(type)); // pools of events, too
    const list = () => LayGotItm.getMe().OpenLay(won, offers ? { again } : {});
    // what is no hero lies on no card: all of it is listed, once the best heroes have been seen
    announce(plain || skips ? [] : heroes.filter((id) => (row(TblCard, id)?.star ?? 0) >= GREAT), list);
  }
}
function announce([cardid, ...others]: readonly number[], then: () => void) {
  if (!cardid) then();
  else LayHeroSummon.getMe().show(new EntityCard({ cardid, lev: 1 }), () => announce(others, then));
}
